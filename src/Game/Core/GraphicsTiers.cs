namespace Drovnik;

/// <summary>Finds the machine's graphics tier and sets what a picture may cost in it.</summary>
public static class GraphicsTiers
{
    /// <summary>Metres. Without them, trees and units seem to float once the player looks from far above.</summary>
    private const float FarShadows = 190f;

    private static readonly string[] Weak =
    [
        "mali-4", "mali-t", "mali-g31", "mali-g51", "mali-g52", "mali-g57 mc1", "mali-g57 mc2", "powervr",
        "adreno (tm) 3", "adreno (tm) 504", "adreno (tm) 505", "adreno (tm) 506", "adreno (tm) 508", "adreno (tm) 509",
        "adreno (tm) 510", "adreno (tm) 512", "adreno (tm) 530", "adreno (tm) 540", "adreno (tm) 610",
        "adreno (tm) 612", "adreno (tm) 613", "videocore", "vivante", "tegra", "sgx",
    ];

    private static readonly string[] Strong =
    [
        "immortalis", "adreno (tm) 7", "adreno (tm) 8", "apple", "mali-g715", "mali-g720", "mali-g925", "xclipse",
    ];

    /// <summary>What the player asked for, else what the machine can do.</summary>
    public static GraphicsTier Detect()
    {
        string? asked = CommandLine.Value("-dvkTier")?.ToLowerInvariant();
        if (string.IsNullOrEmpty(asked))
            asked = Preferences.GetText("Dvk.Tier");

        switch (asked)
        {
            case "low": return GraphicsTier.Low;
            case "mid" or "medium": return GraphicsTier.Medium;
            case "high": return GraphicsTier.High;
            case "": break;
            default:
                Log.Warning($"[Drovnik] No graphics tier is called '{asked}': low, medium or high");
                break;
        }

        if (Device.IsPhone)
            return ClassifyDevice(Device.GpuName, Device.MemoryMegabytes, Device.Processors);

        // Without a graphics card the game must stay playable; a picture shows what a player's machine shows.
        bool isSlow = Device.IsSoftwareRenderer && CommandLine.Value("-dvkShot") == null && CommandLine.Value(DevStage.PicturesOption) == null;
        return isSlow ? GraphicsTier.Low : GraphicsTier.High;
    }

    /// <summary>By the graphics chip's name first; memory and processors count where they are known (above 0).</summary>
    public static GraphicsTier ClassifyDevice(string? gpu, int memoryMegabytes, int cores)
    {
        string name = (gpu ?? "").ToLowerInvariant();
        if (Weak.Any(name.Contains) || memoryMegabytes is > 0 and < 3700 || cores is > 0 and < 5)
            return GraphicsTier.Low;

        return Strong.Any(name.Contains) ? GraphicsTier.High : GraphicsTier.Medium;
    }

    public static float StartScale(GraphicsTier tier) => tier switch
    {
        GraphicsTier.Low => 0.78f,
        GraphicsTier.Medium => 0.92f,
        _ => 1f,
    };

    public static float MinScale(GraphicsTier tier) => tier == GraphicsTier.Low ? 0.55f : 0.65f;

    public static int TargetFrameRate(GraphicsTier tier) => tier == GraphicsTier.Low ? 30 : 60;

    /// <summary>In the highest tier all that the farthest view shows has its shadow.</summary>
    public static void Apply(GraphicsTier tier, GameConfig? config, SunLight? sun, Material? terrain)
    {
        Quality.FrameRate = TargetFrameRate(tier);
        if (tier != GraphicsTier.High)
        {
            bool low = tier == GraphicsTier.Low;
            Quality.Samples = low ? 1 : 2;
            Quality.ShadowMapSize = low ? 768 : 1024;
            Quality.ShadowCascades = low ? 1 : 2;
            Quality.ShadowDistance = low ? 85f : 110f;
            Quality.LightLimit = low ? 2 : 3;
        }
        else
        {
            (Quality.ShadowMapSize, Quality.ShadowCascades) = (4096, 2);
            Quality.ShadowDistance = MathF.Max(Quality.ShadowDistance, FarShadows);
        }

        if (config != null)
        {
            config.TargetFrameRate = TargetFrameRate(tier);
            config.CloudShadows = tier != GraphicsTier.Low;
            config.EffectLimit = tier == GraphicsTier.Low ? 150 : 0;
            config.PopupLimit = tier == GraphicsTier.Low ? 12 : 0;
        }

        if (sun != null)
        {
            sun.Shadows = tier == GraphicsTier.High ? ShadowMode.Soft : ShadowMode.Hard;
            sun.Cookie = config == null || config.CloudShadows ? SurfaceTextures.Cloud : null;
        }

        terrain?.SetFloat(MaterialLibrary.TerrainLite, tier == GraphicsTier.Low ? 1f : 0f);
    }
}
