namespace Drovnik;

/// <summary>
/// Painted art for the interface, used where its files exist; icons and plain shapes drawn in code stand in for the rest.
/// Everything is loaded or drawn on first use and kept.
/// </summary>
public static partial class UISkin
{
    private const string Folder = "Drovnik/UI/";

    /// <summary>Art is drawn at this many pixels a unit.</summary>
    public const float Density = 2f;

    /// <summary>What is missing is remembered as null.</summary>
    private static readonly Dictionary<string, Sprite?> Cache = new(64);

    /// <summary>Whether there is any art at all. Without it the whole interface is drawn in code.</summary>
    public static bool Rendered => Has("plate_panel");

    public static Sprite Panel => Get("plate_panel") ?? Kit.CardSprite;
    public static Sprite Raised => Get("plate_raised") ?? Kit.BevelSprite;
    public static Sprite Inset => Get("plate_inset") ?? Kit.CardSprite;
    public static Sprite Row => Get("plate_row") ?? Kit.CardSprite;
    public static Sprite Header => Get("plate_header") ?? Kit.ButtonSprite;
    public static Sprite Paper => Get("plate_paper") ?? Kit.CardSprite;
    public static Sprite CardPlate => Get("plate_card") ?? Kit.CardSprite;
    public static Sprite TabOn => Get("tab_on") ?? Kit.ButtonSprite;
    public static Sprite TabOff => Get("tab_off") ?? Kit.ButtonSprite;
    public static Sprite ChipPlate => Get("chip") ?? Kit.PillSprite;
    public static Sprite BadgeDisc => Get("badge") ?? Kit.PillSprite;
    public static Sprite BarTrack => Get("bar_track") ?? Kit.PillSprite;
    public static Sprite BarFill => Get("bar_fill") ?? Kit.PillSprite;
    public static Sprite HudStrip => Get("hud_strip") ?? Kit.CardSprite;
    public static Sprite HudRail => Get("hud_rail") ?? Kit.ButtonSprite;
    public static Sprite HudCard => Get("hud_card") ?? Kit.CardSprite;
    public static Sprite ButtonDisabled => Get("btn_disabled") ?? Kit.ButtonSprite;
    public static Sprite? HudBezel => Get("hud_bezel");
    public static Sprite? Backdrop => Get("backdrop_table");
    public static Sprite? StampFrame => Get("stamp_frame");

    public static Sprite? Get(string? name)
    {
        if (string.IsNullOrEmpty(name))
            return null;
        if (!Cache.TryGetValue(name, out Sprite? sprite))
            Cache[name] = sprite = Assets.Sprite(Folder + name) ?? ColourIcons.Paint(name);
        return sprite;
    }

    public static bool Has(string? name) => Get(name) != null;

    public static Sprite ButtonFor(Kit.Tone tone) => Get(tone switch
    {
        Kit.Tone.Primary => "btn_amber",
        Kit.Tone.Ally or Kit.Tone.Ghost => "btn_steel",
        Kit.Tone.Danger => "btn_red",
        Kit.Tone.Good => "btn_green",
        _ => "btn_olive",
    }) ?? Kit.ButtonSprite;

    /// <summary>What can be read on a tone's painted button.</summary>
    public static Color InkFor(Kit.Tone tone) => tone == Kit.Tone.Primary ? Theme.InkOnSignal : Theme.Ink;

    public static Sprite? Icon(string name) => Get("icon_" + name);

    public static Sprite? RewardIcon(RewardKind kind, string? id) => kind switch
    {
        RewardKind.Xp => Icon("xp"),
        RewardKind.PassXp => Icon("pass"),
        RewardKind.Medals => Icon("medal"),
        RewardKind.Stars => Icon("star"),
        RewardKind.Chest => Icon("crate_" + (string.IsNullOrEmpty(id) ? "common" : id)) ?? Icon("crate_common"),
        RewardKind.Booster => Icon(id == "booster.medals" ? "booster_medals" : "booster_xp"),
        RewardKind.Cosmetic => CosmeticIcon(id),
        RewardKind.Unlock => Icon("lock"),
        _ => null,
    };

    public static Sprite? CosmeticIcon(string? id)
    {
        const string family = "cosmetic.", title = family + "title.";
        if (string.IsNullOrEmpty(id))
            return Icon("medal");
        if (id.StartsWith(title, StringComparison.Ordinal))
            return RankIcon(id[title.Length..]);
        return Get("emblem_" + id.Replace(family, "").Replace('.', '_')) ?? Icon("medal");
    }

    /// <summary>The badge of a rank, by how its title begins.</summary>
    public static Sprite? RankIcon(string? title)
    {
        string rank = (title ?? "").ToLowerInvariant();
        bool Begins(string start) => rank.StartsWith(start, StringComparison.Ordinal);
        return Icon(
            Begins("gen") ? "rank_general" :
            Begins("col") ? "rank_colonel" :
            Begins("cap") || rank == "cpt" ? "rank_captain" :
            Begins("ser") || rank == "sgt" ? "rank_sergeant" : "rank_recruit");
    }

    /// <summary>Whether this is painted art rather than a shape drawn in code.</summary>
    public static bool IsKit(Sprite? sprite) => sprite != null && !sprite.Name.StartsWith("Dvk_", StringComparison.Ordinal);

    /// <param name="untinted">Art keeps its own colours; shapes keep the image's.</param>
    public static UiImage? Apply(UiImage? image, Sprite? sprite, bool untinted)
    {
        if (image == null)
            return null;
        bool art = IsKit(sprite);
        image.Sprite = sprite;
        image.Mode = UIFactory.ModeOf(sprite);
        image.PixelDensity = art ? Density : 1f;
        image.KeepAspect = art && image.Mode == ImageMode.Plain;
        if (untinted && art)
            image.Color = Color.White.WithAlpha(image.Color.A);
        return image;
    }

    public static UiImage NewImage(UiRect? parent, string name, Sprite? sprite, float alpha)
    {
        UiImage image = UIFactory.CreateImage(parent, name, sprite, Color.White.WithAlpha(alpha));
        Apply(image, sprite, untinted: false);
        return image;
    }

    public static UiImage IconImage(UiRect? parent, string name, Sprite? sprite)
    {
        UiImage image = UIFactory.CreateImage(parent, name, sprite, Color.White);
        image.Mode = ImageMode.Plain;
        image.KeepAspect = true;
        return image;
    }
}
