/*
 * Builds the upper edge of the main menu and fills it, along with the tags in the room, from the
 * player's progress. BuildTopBar creates the identity card, the logo, the two counters and the
 * small buttons, whose clicks leave as events or switch the language. SetProfile then writes the
 * values and can be repeated at will, since it only overwrites what is there. It also writes to
 * the hint, the warning plate and the tags, so all of these must exist before its first call with
 * a profile.
 */
namespace Drovnik;

// Who plays, what they own, and the small buttons.
public sealed partial class MainMenu
{
    private UiImage _avatar = null!;
    private UiText _name = null!, _rank = null!, _level = null!, _medals = null!, _stars = null!, _hint = null!;
    /// <summary>Behind the hint while it warns: red can't be read over the room's red carpet.</summary>
    private SceneObject _warningPlate = null!;
    private Bar _experience = null!;
    private TouchButton _language = null!;

    private void BuildTopBar()
    {
        BuildIdentityCard();
        Kit.Display(Kit.Raw(Safe, "Logo", "DROVNIK", 44, TagInk, TextAlign.MiddleCenter, new(Anchors.Top, 0, -18, 420, 52), heavy: true));
        UiText strap = Kit.Label(Safe, "Strap", "home.strap", Theme.Micro, Theme.Signal, TextAlign.MiddleCenter, new(Anchors.Top, 0, -70, 520, 20));
        // On a wide screen it stands before the evening sky, which is as orange as itself.
        (strap.ShadowOffset, strap.ShadowColor) = (new Vector2(1, -2), Color.Black.WithAlpha(0.9f));
        _medals = Counter("Medals", "medal", UIIcons.Credits, Theme.Signal, -392, 160);
        _stars = Counter("Stars", "star", UIIcons.Supply, new Color(0.72f, 0.86f, 1f), -222, 150);

        _language = Kit.Button(Safe, "Lang", "", Kit.Tone.Secondary, new(Anchors.TopRight, -164, -22, 70, 64), 18, Loc.Toggle);
        // It names the other language in that language's own letters.
        _language.Label.Owner.Get<LocText>()!.Destroy();
        (_language.Label.BestFit, _language.Label.Wrap, _language.Label.CutOverflow) = (false, false, false);
        // The label was cut off from the translated texts above, so it has to be painted by hand,
        // now and after each change of language.
        PaintLanguageButton();
        TouchButton settings = Symbol("Settings", UIIcons.Menu, -94, () => SettingsRequested?.Invoke());
        TouchButton quit = Symbol("Quit", UIIcons.Cancel, -24, () => QuitRequested?.Invoke());
        // Goes to the front of the list, before the identity card that BuildIdentityCard has
        // appended and whatever else was there: quit, settings, language.
        Targets.InsertRange(0, [quit, settings, _language]);
    }

    private void BuildIdentityCard()
    {
        UiRect card = Kit.Card(Safe, "Identity", new(Anchors.TopLeft, 24, -14, 470, 96), TagFace).Rect;
        Kit.Panel(card, "Edge", TagEdge, Kit.PillSprite, new(Anchors.Left, 0, 0, 5, 70));
        UiRect avatar = Kit.Card(card, "Avatar", new(Anchors.Left, 14, 0, 78, 78), TagIconPlate).Rect;
        _avatar = UISkin.IconImage(avatar, "Picture", null);
        UIFactory.Stretch(_avatar.Rect, 4, 4, 4, 4);
        // With its pivot in the middle the level plate straddles the picture's lower right corner,
        // 14 beyond it to the right and 8 below.
        UiRect level = Kit.Card(avatar, "Level", new(Anchors.BottomRight, -6, 6, 40, 28) { Pivot = Anchors.Middle }, Theme.Signal).Rect;
        _level = Kit.Raw(level, "Number", "1", 18, Theme.InkOnSignal, TextAlign.MiddleCenter, heavy: true);

        // The name and the level 1 above are only shown until SetProfile writes the real ones.
        _name = Kit.Raw(card, "Name", "COMMANDER", 28, TagInk, TextAlign.MiddleLeft, new(Anchors.TopLeft, 106, -8, 350, 36), heavy: true);
        _rank = Kit.Raw(card, "Rank", "", Theme.Small, Theme.Signal, TextAlign.MiddleLeft, new(Anchors.TopLeft, 107, -44, 350, 22));
        _experience = Kit.Bar(card, "XP", new(Anchors.TopLeft, 108, -72, 340, 12), Theme.Signal);

        // An invisible button with the card's exact size of 470 by 96, created last so that it
        // lies over the card's contents and the whole card can be touched.
        TouchButton whole = new(card, "Open", "", null, 18, new(Anchors.Middle, 0, 0, 470, 96), Color.Clear, Color.Clear, Color.Clear);
        whole.Clicked += () =>
        {
            AudioDirector.CueFlat(SoundId.UiTab);
            ProgressTabRequested?.Invoke(0);
        };
        Targets.Add(whole);
    }

    private UiText Counter(string name, string art, Sprite drawn, Color tint, float x, float width)
    {
        // Art from the skin is shown in its own colours, hence white; only the drawn sprite that
        // replaces missing art takes the tint.
        Sprite? icon = UISkin.Icon(art);
        return Kit.Chip(Safe, name, icon ?? drawn, icon != null ? Color.White : tint, new(Anchors.TopRight, x, -26, width, 56));
    }

    /// <summary>
    /// The button has no caption; its icon of 32 sits on the face. The x is counted from the right
    /// edge of the safe area, so it is negative.
    /// </summary>
    private TouchButton Symbol(string name, Sprite icon, float x, Action clicked)
    {
        TouchButton button = Kit.Button(Safe, name, "", Kit.Tone.Secondary, new(Anchors.TopRight, x, -22, 62, 62), 18, clicked);
        UiImage image = UISkin.IconImage(button.Face, "Icon", icon);
        image.Color = Theme.Ink;
        UIFactory.Anchor(image.Rect, new(Anchors.Middle, 0, 0, 32, 32));
        return button;
    }

    /// <summary>
    /// Offers the language that is not in use: "EN" while the text runs from right to left,
    /// otherwise the Arabic word. Text, font and size are set together because each script has its
    /// own font and size.
    /// </summary>
    private void PaintLanguageButton() => (_language.Label.Text, _language.Label.Font, _language.Label.Size) =
        Loc.Rtl ? ("EN", Loc.LatinHeavy, 18) : (ArabicText.Shape("عربي"), ArabicText.Bold, 22);

    /// <summary>To be called again whenever it or the language has changed.</summary>
    public void SetProfile(Progression? progress)
    {
        // Without a profile everything stays as it was last painted.
        if (progress == null)
            return;
        ProgressState state = progress.State;
        Army army = GameBootstrap.ChosenArmy;
        string rank = Names.Rank(progress.Title) ?? "";

        // Text, colour and plate follow the same flag and must change together, or the warning
        // would lose its background or leave it behind.
        Kit.SetKey(_hint, progress.IsKept ? "home.hint" : "home.unkept");
        _hint.Color = progress.IsKept ? TagSub : Theme.Bad;
        _warningPlate.Active = !progress.IsKept;
        // The star has a sprite of its own, and other emblems come from the cosmetics. If that
        // gives nothing, the picture is the special ground unit of the chosen army.
        _avatar.Sprite = (progress.Emblem == "emblem.star" ? UISkin.Get("emblem_star") : UISkin.CosmeticIcon(progress.Emblem))
            ?? UIThumbnails.Unit(ArmyProfile.For(army).GroundSpecial, Team.Player);
        // If even that is missing, the image is switched off so that no blank square shows.
        _avatar.Enabled = _avatar.Sprite != null;
        // Set as raw text, because a player's name is not a key to translate.
        Kit.SetRaw(_name, progress.DisplayName(NetSession.DeviceName()));
        if (progress.HasCallsign)
            Kit.SetRaw(_rank, $"{rank}  ·  {Names.Army(army)}");
        else
            Kit.SetKey(_rank, "home.callsign.set");
        Kit.SetRaw(_level, state.Level.ToString());
        // The cast keeps the fraction: 150 of 600 fills a quarter. At the highest level the bar is
        // full and XpToNext isn't asked, as there is no next level to reach.
        _experience.Set(state.Level >= MetaCatalog.MaxLevel ? 1f : (float)state.Xp / progress.XpToNext, instant: false);
        // N0 writes no decimals and groups the digits as the current culture does.
        Kit.SetRaw(_medals, state.Medals.ToString("N0"));
        Kit.SetRaw(_stars, state.Stars.ToString("N0"));

        // Without an icon for this rank the tag keeps the one it already has.
        if (UISkin.RankIcon(progress.Title) is { } badge)
            TagOf(CommandPost.Item.Ranks).SetIcon(badge, isArt: true);
        TagOf(CommandPost.Item.Ranks).SetSub("home.ranks.level", rank, state.Level);
        TagOf(CommandPost.Item.Season).SetSub("home.season.tier", MetaCatalog.PassSeason, progress.PassTier, MetaCatalog.PassTiers);
        TagOf(CommandPost.Item.Orders).SetBadge(progress.MissionsClaimable);
        // The streak is either claimable or not, so its badge shows 1 or nothing.
        TagOf(CommandPost.Item.Profile).SetBadge(progress.StreakClaimable ? 1 : 0);
        TagOf(CommandPost.Item.Season).SetBadge(progress.PassClaimableCount);
        // Adds up the chests of all kinds: 4 of one and 7 of another make 11, which the badge
        // shows as "9+".
        TagOf(CommandPost.Item.Crates).SetBadge(MetaCatalog.Chests.Sum(chest => progress.ChestCount(chest.Id)));
        TagOf(CommandPost.Item.Army).SetBadge(progress.AchievementsClaimable);
    }

    /// <summary>The menu shows no such line; whoever has one may offer it.</summary>
    public void SetStrapline(string text) { }

    /// <summary>
    /// The item's number is the index, so _tags has to hold one tag for each item in the order of
    /// the enum.
    /// </summary>
    private Tag TagOf(CommandPost.Item item) => _tags[(int)item];
}
