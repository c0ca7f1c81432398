/*
 * Defines the list of picture costs that the benchmark switches off, each as a named Step with an
 * action to apply it and one to undo it. BuildSteps remembers the present settings first, and the
 * undo actions put those back. Steps that hide objects or shadows go through SwitchOff, which
 * notes in _restore what it turned off so that Restore can turn on just that. The measuring loop
 * must call On and Off in pairs, since the steps share that one list and the same global settings.
 */
namespace Drovnik;

/// <summary>What is switched off, one thing after the other. The last ten stay off: each adds to those before it.</summary>
public sealed partial class DevBench
{
    /// <summary>
    /// A null On changes nothing, as for "base"; a null Off lets the change last into the following
    /// steps.
    /// </summary>
    private readonly record struct Step(string Name, Action? On = null, Action? Off = null);

    /// <summary>Switch on again what the running step has switched off.</summary>
    private readonly List<Action> _restore = [];

    private List<Step> BuildSteps(GameBootstrap game)
    {
        GameConfig config = game.Config;
        // The steps hold on to this camera, so a main camera must exist when the list is built.
        Camera camera = Camera.Main!;
        SunLight? sun = game.Atmosphere.Sun;
        // Copies of the settings at building time. Steps reckon from these and not from the
        // current value, so the scales don't multiply up: from 0.9 they give 0.765, 0.63 and 0.45.
        float scale = Quality.RenderScale, distance = Quality.ShadowDistance;
        int samples = Quality.Samples, mapSize = Quality.ShadowMapSize, cascades = Quality.ShadowCascades, lights = Quality.LightLimit, rate = Quality.FrameRate;
        Texture? cookie = sun?.Cookie;
        ShadowMode shadows = sun?.Shadows ?? ShadowMode.None;

        // The clamp can flatten a step: with a starting scale of 0.5, "scale0.5" asks for 0.25 and
        // gets 0.3.
        static void Scale(float to) => Quality.RenderScale = Math.Clamp(to, 0.3f, 1f);
        void Cookie(Texture? texture) { if (sun != null) sun.Cookie = texture; }
        void Shadows(ShadowMode mode) { if (sun != null) sun.Shadows = mode; }
        void Post(bool on) => camera.PostProcessing = on;
        void Tier(GraphicsTier tier, float to)
        {
            // The scale comes after the tier, so that the step's own number holds whatever the
            // tier sets.
            GraphicsTiers.Apply(tier, config, sun, game.TerrainMaterial);
            Scale(to);
        }
        // The objects are looked up when the step runs, not when the list is built; otherwise
        // units that joined the battle later would be missed by the helpers of this kind.
        Step Without(string name, params string[] objects) =>
            new(name, () => SwitchOff(Named(game, objects), thing => thing.Active, (thing, on) => thing.Active = on), Restore);
        Step WithoutShadows(string name, Func<IEnumerable<MeshRenderer>> renderers) =>
            new(name, () => SwitchOff(renderers(), thing => thing.CastsShadows, (thing, on) => thing.CastsShadows = on), Restore);
        // Turns off the component and leaves its object active, so units out of sight go on
        // fighting and the battle's own cost stays in the measurement.
        Step Unseen<T>(string name, Func<IEnumerable<T>> components) where T : Component =>
            new(name, () => SwitchOff(components(), thing => thing.Enabled, (thing, on) => thing.Enabled = on), Restore);

        // The order counts. Steps with an Off leave the picture as they found it; from "lowCookie"
        // on there is none, so "lowPost" is measured with the changes of the four before it still
        // on. What the last ones set also stays in force for the mortal windows and the map tour.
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
            WithoutShadows("noUnitShadow", () => UnitRenderers(game)),
            WithoutShadows("noPropShadow", () => Named(game, "Scenery", "Vegetation", "Rocks", "GroundDetail", "Meadow").SelectMany(Below<MeshRenderer>)),
            new("aniso0", () => SetAniso(0), () => SetAniso(4)),
            new("noFog", () => RenderSettings.Fog = false, () => RenderSettings.Fog = true),
            new("noPost", () => Post(false), () => Post(config.PostProcessing)),
            new("noCookie", () => Cookie(null), () => Cookie(cookie)),
            Without("noGrass", "Meadow"),
            Without("noShroud", "Shroud"),
            Without("noWater", "Sea", "Surf", "SeaFloor"),
            Without("noProps", "Scenery", "Vegetation", "Rocks", "GroundDetail"),
            Without("noTerrain", "Terrain"),
            Unseen("noUnits", () => UnitRenderers(game)),
            Unseen("noFx", () => Below<MeshRenderer>(game.Effects.Owner).Concat(Below<MeshRenderer>(game.Projectiles.Owner))),
            Unseen("noHud", () => Below<UiCanvas>(game.UI.Owner)),
            new("noLights", () => SetLights(game, 0, false), () => SetLights(game, lights, true)),
            new("fps30", () => Quality.FrameRate = 30, () => Quality.FrameRate = rate),
            new("cheap", () =>
            {
                // Four savings at once. The undo below must name the same four, or the next step
                // starts from a changed picture.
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
        // Both are needed to undo the step: the limit is a global setting, the active flag belongs
        // to the object that holds the lights.
        Quality.LightLimit = limit;
        game.Lights.Owner.Active = on;
    }

    private static void SetAniso(int level)
    {
        List<Texture> textures = [];
        AssetRegistry.CopyTo(textures);
        // Goes through all live textures but touches only ground textures, known by the start of
        // their names; a ground texture named otherwise keeps its level.
        foreach (Texture texture in textures)
            if (texture.Name.StartsWith("T_Ground", StringComparison.Ordinal) || texture.Name.StartsWith("Dvk_Ground", StringComparison.Ordinal))
                texture.Anisotropy = level;
    }

    private void SwitchOff<T>(IEnumerable<T> things, Func<T, bool> isOn, Action<T, bool> turn)
    {
        // Only things that are on are taken, so whatever was off before stays off after Restore:
        // of three renderers with one casting no shadow, two are noted. The copy is made first
        // because turning a thing off changes the very property that the filter reads.
        foreach (T thing in things.Where(isOn).ToArray())
        {
            turn(thing, false);
            _restore.Add(() => turn(thing, true));
        }
    }

    private void Restore()
    {
        foreach (Action restore in _restore)
            restore();
        // Without this the next step's undo would also switch on things of earlier steps again,
        // even if the game had turned them off since.
        _restore.Clear();
    }

    private static IEnumerable<SceneObject> Named(GameBootstrap game, params string[] names)
    {
        // Matches whole names at any depth and returns each object that bears one. A name that
        // doesn't occur gives no objects, and its step then measures an unchanged picture.
        List<SceneObject> all = [];
        game.Owner.Descendants(all);
        return all.Where(found => names.Contains(found.Name));
    }

    /// <summary>Units live under their side's reserve, not under the registry.</summary>
    private static IEnumerable<MeshRenderer> UnitRenderers(GameBootstrap game) => game.Units.All.SelectMany(unit => Below<MeshRenderer>(unit.Owner));

    private static List<T> Below<T>(SceneObject root) where T : Component
    {
        // A new list for each call, so callers may change the components while they walk through
        // it.
        List<T> components = [];
        root.GetAllInChildren(components);
        return components;
    }
}
