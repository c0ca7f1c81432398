/*
 * Draws one kind of chest as a card, with its catalogue entry fixed by index when the card is
 * built. The constructor lays out the parts and ties the button to that chest's id; Fill then
 * writes the texts and sets colours and button from the held count alone.
 */
using static Drovnik.PagePieces;

namespace Drovnik;

/// <summary>A kind of chest: how many the player holds, what it pays, and the button that opens one.</summary>
internal sealed class ChestCard
{
    private static readonly Color NoneHeld = new(0.55f, 0.55f, 0.52f, 0.9f);

    private readonly ChestDef _chest;
    private readonly UiImage _icon;
    private readonly UiText _name, _held, _info;
    private readonly TouchButton _open;

    public ChestCard(ProgressScreen screen, UiRect page, int index)
    {
        _chest = MetaCatalog.Chests[index];
        // Cards are 364 wide on a pitch of 378, which leaves a gap of 14: index 2 starts at 26 +
        // 756 = 782.
        UiRect root = Kit.Card(page, "Crate" + index, new(Anchors.TopLeft, 26 + 378 * index, -22, 364, 530), Theme.SurfaceRaised).Rect;
        Kit.IconWell(root, "Well", null, null, out _icon, Color.White, new(Anchors.Top, 0, -18, 326, 250), 0.95f);
        // A chest with no picture of its own under "crate_" and its id gets the general box icon.
        SetSprite(_icon, UISkin.Icon("crate_" + _chest.Id) ?? UIIcons.Box);
        _name = Title(root, "Name", 28, Theme.Rarity(_chest.Rarity), TextAlign.MiddleCenter, new(Anchors.Top, 0, -296, 340, 40));
        _held = Line(root, "Held", 22, Theme.Signal, TextAlign.MiddleCenter, new(Anchors.Top, 0, -338, 340, 32));
        _info = Paragraph(root, "Info", 15, Theme.InkDim, TextAlign.UpperCenter, new(Anchors.Top, 0, -372, 320, 60), heavy: false);
        _open = screen.ClaimButton(root, "Open", "pg.open", new(Anchors.Bottom, 0, 18, 300, 66), 22, () => screen.OpenChest(_chest.Id));
    }

    public void Fill(int held)
    {
        _icon.Color = held > 0 ? Color.White : NoneHeld;
        Kit.SetRaw(_name, Names.Chest(_chest.Id));
        Kit.SetKey(_held, "hq.held", held);
        _held.Color = held > 0 ? Theme.Signal : Theme.InkFaint;
        Kit.SetRaw(_info, Loc.F("pg.chest.rolls", _chest.Rolls, Names.Reward(_chest.Guaranteed)) + "\n" + Names.Rarity(_chest.Rarity));
        // With none held the button keeps its place but is disabled and captioned "pg.none".
        SetClaim(_open, held > 0, held > 0 ? "pg.open" : "pg.none");
    }
}
