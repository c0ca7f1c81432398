/*
 * Lays out one card for each name in ColourIcons.Names, nine to a row, with the icon large and
 * small and its name below.
 */
namespace Drovnik;

/// <summary>Every icon in colour, over a bright, a middle and a dark ground, and small as in a list.</summary>
public sealed class IconsScene : StagedScene
{
    private const int Columns = 9;

    protected override void Build()
    {
        AddGround(Color.Hex(0x768058));
        UiCanvas canvas = UiCanvas.Create("Icons", Owner);
        CanvasFit.On(canvas);
        UIFactory.Stretch(UIFactory.CreateImage(canvas.Rect, "Back", null, Theme.Backdrop).Rect);

        int i = 0;
        foreach (string name in ColourIcons.Names)
        {
            // Steps are the 170 card plus gaps, and y runs downwards as negative: card 10 is at x
            // = 184, y = -230.
            float x = 8f + 176f * (i % Columns), y = -8f - 222f * (i / Columns);
            // Nine divides by 3, so each column keeps one ground all the way down.
            UiImage ground = Kit.Card(canvas.Rect, name, new(Anchors.TopLeft, x, y, 170, 170), i % 3 == 0 ? Theme.SurfaceRaised : i % 3 == 1 ? Theme.SurfaceSunken : Theme.Ink);
            Kit.Place(UISkin.IconImage(ground.Rect, "Icon", UISkin.Get(name)), new(Anchors.TopLeft, 4, -4, 132, 132));
            Kit.Place(UISkin.IconImage(ground.Rect, "Small", UISkin.Get(name)), new(Anchors.BottomRight, -4, 4, 36, 36));
            Kit.Raw(canvas.Rect, "Name", name, 14, Theme.InkDim, TextAlign.MiddleCenter, new(Anchors.TopLeft, x, y - 170, 170, 24));
            i++;
        }
    }
}
