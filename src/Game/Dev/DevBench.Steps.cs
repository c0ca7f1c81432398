namespace Drovnik;

/// <summary>What is switched off, one thing after the other. The last ten stay off: each adds to those before it.</summary>
public sealed partial class DevBench
{
    private readonly record struct Step(string Name, Action? On = null, Action? Off = null);

    private readonly List<SceneObject> _hidden = [];
    private readonly List<MeshRenderer> _hiddenRenderers = [];
    private readonly List<MeshRenderer> _shadowOff = [];
    private readonly List<UiCanvas> _hiddenCanvases = [];

    private List<Step> BuildSteps(GameBootstrap game)
    {
        GameConfig config = game.Config;
        Camera camera = Camera.Main!;
        SunLight? sun = game.Atmosphere.Sun;
        float scale = Quality.RenderScale, distance = Quality.ShadowDistance;
        int samples = Quality.Samples, mapSize = Quality.ShadowMapSize, cascades = Quality.ShadowCascades, lights = Quality.LightLimit, rate = Quality.FrameRate;
        Texture? cookie = sun?.Cookie;
        ShadowMode shadows = sun?.Shadows ?? ShadowMode.None;

        static void Scale(float to) => Quality.RenderScale = Math.Clamp(to, 0.3f, 1f);
        void Cookie(Texture? texture) { if (sun != null) sun.Cookie = texture; }
        void Shadows(ShadowMode mode) { if (sun != null) sun.Shadows = mode; }
        void Post(bool on) => camera.PostProcessing = on;
        void Tier(GraphicsTier tier, float to)
        {
            GraphicsTiers.Apply(tier, config, sun, game.TerrainMaterial);
            Scale(to);
        }
        Step Without(string name, params string[] objects) => new(name, () => Hide(game, objects), Restore);

        return
        [
            new("base"),
            new("scale0.85", () => Scale(scale * 0.85f), () => Scale(scale)),
            new("scale0.7", () => Scale(scale * 0.7f), () => Scale(scale)),
            new("scale0.5", () => Scale(scale * 0.5f), () => Scale(scale)),
            new("msaa1", () => Quality.Samples = 1, () => Quality.Samples = samples),
            new("noShadows", () => camera.Shadows = false, () => camera.Shadows = true),
            new("shadowHard", () => Shadows(ShadowMode.Hard), () => Shadows(shadows)),
            new("shadow1024", () => Quality.ShadowMapSize = 1024, () => Quality.ShadowMapSize = mapSize),
            new("cascade1", () => Quality.ShadowCascades = 1, () => Quality.ShadowCascades = cascades),
            new("shadowDist40", () => Quality.ShadowDistance = 40f, () => Quality.ShadowDistance = distance),
            new("noUnitShadow", () => SwitchShadowsOff(UnitRenderers(game)), SwitchShadowsOn),
            new("noPropShadow", () => SwitchShadowsOff(Below(game, "Scenery", "Vegetation", "Rocks", "GroundDetail", "Meadow")), SwitchShadowsOn),
            new("aniso0", () => SetAniso(0), () => SetAniso(4)),
            new("noFog", () => RenderSettings.Fog = false, () => RenderSettings.Fog = true),
            new("noPost", () => Post(false), () => Post(config.PostProcessing)),
            new("noCookie", () => Cookie(null), () => Cookie(cookie)),
            Without("noGrass", "Meadow"),
            Without("noShroud", "Shroud"),
            Without("noWater", "Sea", "Surf", "SeaFloor"),
            Without("noProps", "Scenery", "Vegetation", "Rocks", "GroundDetail"),
            Without("noTerrain", "Terrain"),
            new("noUnits", () => HideRenderers(UnitRenderers(game)), RestoreRenderers),
            new("noFx", () => HideRenderers([.. RenderersOf(game.Effects.Owner), .. RenderersOf(game.Projectiles.Owner)]), RestoreRenderers),
            new("noHud", () => HideCanvases(game.UI.Owner), ShowCanvases),
            new("noLights", () => SetLights(game, 0, false), () => SetLights(game, lights, true)),
            new("fps30", () => Quality.FrameRate = 30, () => Quality.FrameRate = rate),
            new("cheap", () =>
            {
                Scale(scale * 0.85f);
                Quality.Samples = 1;
                Cookie(null);
                Post(false);
            }, () =>
            {
                Scale(scale);
                Quality.Samples = samples;
                Cookie(cookie);
                Post(config.PostProcessing);
            }),
            new("lowCookie", () => Cookie(null)),
            new("lowEffects", () => config.EffectLimit = 150),
            new("lowPopups", () => config.PopupLimit = 12),
            new("lowShadow", () => Quality.ShadowDistance = 38f),
            new("lowPost", () => Post(false)),
            new("lowScale.7", () => Scale(0.7f)),
            new("tierLow", () => Tier(GraphicsTier.Low, 0.78f)),
            new("tierLow.65", () => Scale(0.65f)),
            new("tierLow.55", () => Scale(0.55f)),
            new("tierMid", () => Tier(GraphicsTier.Medium, 0.92f)),
        ];
    }

    private static void SetLights(GameBootstrap game, int limit, bool on)
    {
        Quality.LightLimit = limit;
        game.Lights.Owner.Active = on;
    }

    private static void SetAniso(int level)
    {
        List<Texture> textures = [];
        AssetRegistry.CopyTo(textures);
        foreach (Texture texture in textures)
            if (texture.Name.StartsWith("T_Ground", StringComparison.Ordinal) || texture.Name.StartsWith("Dvk_Ground", StringComparison.Ordinal))
                texture.Anisotropy = level;
    }

    // ---- objects and renderers

    private void Hide(GameBootstrap game, string[] names)
    {
        foreach (SceneObject found in Named(game, names))
        {
            if (!found.Active)
                continue;
            found.Active = false;
            _hidden.Add(found);
        }
    }

    private void Restore()
    {
        foreach (SceneObject hidden in _hidden)
            if (hidden.Exists())
                hidden.Active = true;
        _hidden.Clear();
    }

    private static IEnumerable<SceneObject> Named(GameBootstrap game, params string[] names)
    {
        List<SceneObject> all = [];
        game.Owner.Descendants(all);
        return all.Where(found => names.Contains(found.Name));
    }

    private static List<MeshRenderer> Below(GameBootstrap game, params string[] names) => [.. Named(game, names).SelectMany(RenderersOf)];

    /// <summary>Units live under their side's reserve, not under the registry.</summary>
    private static List<MeshRenderer> UnitRenderers(GameBootstrap game) => [.. game.Units.All.SelectMany(unit => RenderersOf(unit.Owner))];

    private static List<MeshRenderer> RenderersOf(SceneObject root)
    {
        List<MeshRenderer> renderers = [];
        root.GetAllInChildren(renderers);
        return renderers;
    }

    private void SwitchShadowsOff(List<MeshRenderer> renderers)
    {
        foreach (MeshRenderer renderer in renderers)
        {
            if (!renderer.CastsShadows)
                continue;
            renderer.CastsShadows = false;
            _shadowOff.Add(renderer);
        }
    }

    private void SwitchShadowsOn()
    {
        foreach (MeshRenderer renderer in _shadowOff)
            if (renderer.Exists())
                renderer.CastsShadows = true;
        _shadowOff.Clear();
    }

    private void HideRenderers(List<MeshRenderer> renderers)
    {
        foreach (MeshRenderer renderer in renderers)
        {
            if (!renderer.IsRunning)
                continue;
            renderer.Enabled = false;
            _hiddenRenderers.Add(renderer);
        }
    }

    private void RestoreRenderers()
    {
        foreach (MeshRenderer renderer in _hiddenRenderers)
            if (renderer.Exists())
                renderer.Enabled = true;
        _hiddenRenderers.Clear();
    }

    private void HideCanvases(SceneObject root)
    {
        List<UiCanvas> canvases = [];
        root.GetAllInChildren(canvases, withInactive: false);
        foreach (UiCanvas canvas in canvases)
        {
            if (!canvas.Enabled)
                continue;
            canvas.Enabled = false;
            _hiddenCanvases.Add(canvas);
        }
    }

    private void ShowCanvases()
    {
        foreach (UiCanvas canvas in _hiddenCanvases)
            if (canvas.Exists())
                canvas.Enabled = true;
        _hiddenCanvases.Clear();
    }
}
