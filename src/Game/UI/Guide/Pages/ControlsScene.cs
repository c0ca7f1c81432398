namespace Drovnik;

/// <summary>What the pages about the controls share.</summary>
public abstract class ControlsScene(string title, string subtitle, string english, string englishSubtitle) :
    GuideScene(GuideScreen.ControlsChapter, title, subtitle, english, englishSubtitle)
{
    protected static readonly Vector2 FieldSize = new(1380f, 470f);

    protected UiRect Field() => Kit.Field(Page, Vector2.Zero, FieldSize);

    /// <summary>The ring that lies around a selected unit.</summary>
    protected UiImage Ring(UiRect field, Vector2 position, float width, float height) =>
        Kit.Image(field, "Ring", GuideArt.Ring, UIFactory.SelectionGreen, position, new(width, height));

    protected UiImage Tank(UiRect field, Vector2 position, float size) => Kit.Unit(field, UnitKind.Vanguard, Team.Player, position, size);

    /// <summary>An enemy that looks to the left.</summary>
    protected UiImage Enemy(UiRect field, Vector2 position, float size)
    {
        UiImage enemy = Kit.Unit(field, UnitKind.Vanguard, Team.Enemy, position, size);
        enemy.Rect.Scale = new(-1f, 1f);
        return enemy;
    }
}
