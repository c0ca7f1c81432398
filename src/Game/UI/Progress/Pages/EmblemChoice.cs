/*
 * Lays out a button for each emblem in Progression.Emblems and keeps its icon, mark and lock for
 * later fills. A tap asks the screen to change the profile; the tapped card itself is not touched
 * there, and the mark moves when Fill next compares the ids with the profile's emblem.
 */
using static Drovnik.PagePieces;

namespace Drovnik;

/// <summary>The emblems that the player can show, and those that he has yet to earn.</summary>
internal sealed class EmblemChoice
{
    private static readonly Color OutOfReach = new(0.3f, 0.3f, 0.3f, 0.7f);

    /// <summary>
    /// Entry i belongs to Progression.Emblems[i]; Build order and Fill both rely on that pairing.
    /// </summary>
    private readonly (UiImage Icon, UiImage Mark, UiImage Lock)[] _emblems = new (UiImage, UiImage, UiImage)[Progression.Emblems.Count];

    public EmblemChoice(ProgressScreen screen, UiRect page)
    {
        Kit.Title(page, "EmblemTitle", "hq.emblem", 22, Theme.Ink, TextAlign.MiddleLeft, new(Anchors.TopLeft, 624, -306, 500, 34));
        for (int i = 0; i < _emblems.Length; i++)
        {
            // Declared inside the loop so that each click handler keeps its own id.
            string id = Progression.Emblems[i];
            TouchButton button = Kit.CardButton(page, "Emblem" + i, new(Anchors.TopLeft, 624 + 126 * i, -346, 112, 112), UISkin.CardPlate);
            button.Clicked += () => screen.Change(progress => progress.SetEmblem(id));
            screen.AddTarget(button);

            UiImage mark = Glow(button.Face, "Mark", new(Anchors.Middle, 0, 0, 150, 150));
            // Glow creates its image with zero alpha, so the mark needs a colour here; after that
            // only its owner is switched on and off.
            mark.Color = new Color(1f, 0.7f, 0.25f, 0.9f);
            _emblems[i] = (Icon(button.Face, "Icon", IconOf(id), new(Anchors.Middle, 0, 0, 90, 90)), mark,
                Icon(button.Face, "Lock", UISkin.Icon("lock"), new(Anchors.BottomRight, -4, 4, 44, 44)));
        }
        Kit.Label(page, "EmblemHint", "hq.emblem.tap", 15, Theme.InkDim, TextAlign.MiddleLeft, new(Anchors.TopLeft, 624, -474, 880, 26));
    }

    /// <summary>
    /// The star has its own sprite name, while other ids go through the cosmetic icons. A null
    /// result hides the image, both here through Icon and on the profile page through SetSprite.
    /// </summary>
    public static Sprite? IconOf(string emblem) => emblem == "emblem.star" ? UISkin.Get("emblem_star") : UISkin.CosmeticIcon(emblem);

    public void Fill(Progression progress)
    {
        for (int i = 0; i < _emblems.Length; i++)
        {
            string id = Progression.Emblems[i];
            bool available = progress.EmblemAvailable(id);
            _emblems[i].Icon.Color = available ? Color.White : OutOfReach;
            _emblems[i].Lock.Owner.Active = !available;
            _emblems[i].Mark.Owner.Active = id == progress.Emblem;
        }
    }
}
