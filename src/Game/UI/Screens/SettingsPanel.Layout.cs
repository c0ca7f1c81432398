/*
 * Builds the panel's three columns: the game with its languages, the picture, and the sound with
 * its volumes. Each setting adds its buttons to Targets and an action to _rows that reads the
 * current value and paints it. The controls are created without their values; Refresh runs those
 * actions when the panel opens, after each change and when the language changes. A new kind of row
 * must add such an action, or it would keep showing its first state.
 */
namespace Drovnik;

public sealed partial class SettingsPanel
{
    private const float ColumnWidth = 456f;

    private TouchButton _back = null!;

    public void Build(GameConfig config)
    {
        // Has to be set before the columns are filled, because GameSwitches reads StartWithForces
        // at once to decide whether its third row exists.
        _config = config;
        BuildShell("Settings", 320, 0.82f);
        UiRect card = Kit.Card(Safe, "Card", new(Anchors.Middle, 0, 20, 1500, 700), Theme.Surface).Rect;
        Kit.Stripe(card, Theme.Signal, vertical: true, 6f);
        Kit.Label(card, "Title", "settings.title", 40, Theme.Ink, TextAlign.MiddleLeft, new(Anchors.TopLeft, 36, -20, 600, 56), heavy: true);

        UiRect game = Column(card, 0, "settings.game"), picture = Column(card, 1, "settings.graphics"), sound = Column(card, 2, "settings.audio");
        AddLanguages(game);
        // Starts at slot 1, as the languages take slot 0.
        AddSwitches(game, 1, GameSwitches);
        AddSwitches(picture, 0, PictureSwitches);
        AddSwitches(sound, 0, SoundSwitch);
        // The single sound switch takes slot 0, so the four volumes fill slots 1 to 4.
        for (int i = 0; i < Volumes.Length; i++)
            AddVolume(sound, i + 1, Volumes[i]);

        _back = Kit.Button(card, "Back", "ui.back", Kit.Tone.Primary, new(Anchors.BottomLeft, 36, 28, 300, 72), 22, () => BackRequested?.Invoke());
        Targets.Add(_back);
        // A language button only calls Loc.Set; its mark moves when this watch runs Refresh.
        Root.Owner.Add<LanguageWatch>().Changed = Refresh;
    }

    private static UiRect Column(UiRect card, int index, string key)
    {
        // A step of 486 is the column's 456 and a gap of 30, which puts the left edges at 36, 522
        // and 1008.
        UiRect column = Kit.Rect(card, "Column" + index, new(Anchors.TopLeft, 36 + 486 * index, -96, ColumnWidth, 480));
        Kit.Label(column, "Header", key, 15, Theme.Signal, TextAlign.MiddleLeft, new(Anchors.TopLeft, 0, 0, ColumnWidth, 26), heavy: true);
        Kit.Panel(column, "Rule", Theme.Stroke, Kit.PillSprite, new(Anchors.TopLeft, 0, -30, ColumnWidth, 2));
        return column;
    }

    /// <summary>
    /// Offsets run downwards from the column's top: slot 0 is at -52, slot 1 at -156, slot 4 at
    /// -468.
    /// </summary>
    private static float RowY(int slot) => -52 - 104 * slot;

    private static void AddLabel(UiRect column, string key, float y, float width) =>
        Kit.Label(column, key, key, 18, Theme.Ink, TextAlign.MiddleLeft, new(Anchors.TopLeft, 0, y - 8, width, 30), heavy: true);

    private void AddLanguages(UiRect column)
    {
        AddLabel(column, "ui.language", RowY(0), 200);
        UiRect pair = Kit.Rect(column, "Languages", new(Anchors.TopRight, 0, RowY(0), 224, 56));
        AddLanguage(pair, Lang.English, "EN", Anchors.Left);
        AddLanguage(pair, Lang.Arabic, "عربي", Anchors.Right);
    }

    private void AddLanguage(UiRect pair, Lang language, string name, Vector2 side)
    {
        TouchButton button = Kit.Button(pair, name, "", Kit.Tone.Secondary, new(side, 0, 0, 108, 56), 18, () => Loc.Set(language));
        // The language's own name is set as raw text, not looked up by key, so it reads the same
        // in either language.
        Kit.CaptionRaw(button, name);
        Kit.Ltr(button.Rect);
        Targets.Add(button);
        _rows.Add(() => button.SetOn(Loc.Current == language));
    }

    private void AddSwitches(UiRect column, int slot, params Switch[] rows)
    {
        foreach (Switch row in rows)
        {
            // The slot moves on after use, so the rows of one call go one under another from the
            // slot given.
            float y = RowY(slot++);
            AddLabel(column, row.Key, y, 300);
            Kit.Label(column, row.Key + "Hint", row.Key + ".hint", 13, Theme.InkDim, TextAlign.UpperLeft, new(Anchors.TopLeft, 0, y - 40, 300, 52), wrap: true);
            TouchButton button = Kit.Button(column, row.Key + "Button", row.On, Kit.Tone.Secondary, new(Anchors.TopRight, 0, y, 140, 56), 18, () => Flip(row));
            Targets.Add(button);
            // Caption and colours are both taken from IsOn at each refresh, so the button shows
            // the setting itself and not a count of clicks.
            _rows.Add(() =>
            {
                bool on = row.IsOn();
                Kit.Caption(button, on ? row.On : row.Off);
                button.SetFace(on ? Theme.GoodDeep : Theme.Neutral, on ? Theme.Good : Theme.InkDim);
            });
        }
    }

    private void AddVolume(UiRect column, int slot, Volume volume)
    {
        float y = RowY(slot);
        AddLabel(column, volume.Key, y, 180);
        UiText value = Kit.Raw(column, volume.Key + "Value", "", 15, Theme.InkDim, TextAlign.MiddleRight, new(Anchors.TopRight, 0, y - 8, 90, 30), heavy: true);
        // The bar fits between the two buttons below the label: it spans 76 to 380, and they take
        // 0 to 64 and 392 to 456, leaving 12 on each side.
        Bar bar = Kit.Bar(column, volume.Key + "Bar", new(Anchors.TopLeft, 76, y - 58, 304, 18), Theme.Signal);
        Targets.Add(Kit.Button(column, volume.Key + "Less", "-", Kit.Tone.Secondary, new(Anchors.TopLeft, 0, y - 40, 64, 56), 28, () => Nudge(volume, -VolumeStep)));
        Targets.Add(Kit.Button(column, volume.Key + "More", "+", Kit.Tone.Secondary, new(Anchors.TopRight, 0, y - 40, 64, 56), 28, () => Nudge(volume, VolumeStep)));
        _rows.Add(() =>
        {
            bar.Set(volume.Get(), instant: false);
            // Rounding hides the float's remainder: a level of 0.7 reads 70%.
            Kit.SetRaw(value, Numbers.Round(volume.Get() * 100f) + "%");
        });
    }
}
