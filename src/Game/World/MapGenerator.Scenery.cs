/*
 * Puts the props on the battlefield and hides those that a building covers. PlaceScenery first
 * sets the landmarks about places known beforehand, then ScatterProps fills the rest from a seeded
 * random stream. Both go through AddProp, which poses the model, registers its obstacle if it has
 * one and appends an item to _scenery. ClearSceneryUnder and RestoreScenery later switch items off
 * and on in place, along with their obstacles, and keep SceneryCleared in step. Heights, roads,
 * start areas and models must be ready before PlaceScenery runs.
 */
using System.Runtime.InteropServices;

namespace Drovnik;

/// <summary>Landmarks and scattered scenery. Props near a new building step aside until the next round.</summary>
public sealed partial class MapGenerator
{
    /// <summary>A prop, for those who clear the ground or shroud it.</summary>
    /// <param name="Look">Draws it.</param>
    /// <param name="Handle">Of its obstacle, -1 for none.</param>
    /// <param name="Radius">Its extent, for clearing.</param>
    /// <param name="BlockRadius">Its obstacle's radius, to be restored.</param>
    /// <param name="Tint">Brings a model of the palette nearer to the ground that it stands on.</param>
    public readonly record struct SceneryItem(
        SceneObject Go, MeshRenderer Look, Vector2 Position, int Handle, float Radius, float BlockRadius, Color? Tint, bool Cleared)
    {
        /// <summary>Darkens it by the fog of war; null for clear sight.</summary>
        public void Shade(Color? shade) => Look.ColorOverride = Tint is { } tint ? tint * (shade ?? Color.White) : shade;
    }

    private static readonly Color CliffTint = new(0.7f, 0.74f, 0.78f);

    /// <summary>Places in the catalogue's list of clutter.</summary>
    private static class Clutter
    {
        /// <summary>
        /// These index _models.Debris, so they must follow any change in the order of that list.
        /// </summary>
        public const int FenceA = 2, FenceB = 3, Sign = 4, Sandbags = 5, Blocks = 6;
    }

    private enum Scar { Crater, CraterLarge, Trench, Stump }

    /// <summary>What the war left in the mid field: offset and yaw in degrees.</summary>
    private static readonly (float X, float Z, float Yaw, Scar Kind)[] Scars =
    [
        (-16f, 12f, 20f, Scar.Crater), (14f, 15f, 70f, Scar.CraterLarge), (20f, -9f, 130f, Scar.Crater),
        (-19f, -14f, 200f, Scar.CraterLarge), (3f, -20f, 10f, Scar.Crater), (-5f, 22f, 300f, Scar.Crater),
        (0f, 17f, 8f, Scar.Trench), (-2f, -15f, 188f, Scar.Trench), (24f, 4f, 0f, Scar.Stump),
        (-24f, 2f, 0f, Scar.Stump), (12f, -22f, 0f, Scar.Stump), (-13f, 25f, 0f, Scar.Stump),
    ];

    /// <summary>
    /// Items are overwritten in place through spans. Don't hold such a span while AddProp appends,
    /// as a growing list moves to a new array.
    /// </summary>
    private readonly List<SceneryItem> _scenery = new(900);

    /// <summary>Props hidden under buildings.</summary>
    public int SceneryCleared { get; private set; }

    /// <summary>
    /// Counts landmarks as well as scattered props, hidden or not.
    /// </summary>
    public int PropCount => _scenery.Count;

    /// <summary>Every prop of the battlefield, the hidden ones included.</summary>
    public ReadOnlySpan<SceneryItem> Scenery => CollectionsMarshal.AsSpan(_scenery);

    /// <summary>
    /// Landmarks come first, so their items stand at the front of the list. They use random streams
    /// of their own and don't disturb the scattering.
    /// </summary>
    private void PlaceScenery(GameConfig cfg)
    {
        _scenery.Clear();
        SceneryCleared = 0;
        PlaceLandmarks(cfg);
        ScatterProps(Profile.Seed);
    }

    /// <summary>How a prop meets a slope. What stands upright is let into the ground, so that no foot hangs in the air.</summary>
    private readonly record struct Stand(float Lean, float Foot)
    {
        /// <summary>Trunks and poles.</summary>
        public static readonly Stand Upright = new(0f, 0.3f);
        /// <summary>
        /// Foot is how far from its middle a prop touches the ground, at scale 1. Lean runs from 0
        /// for upright to 1 for flat against the slope.
        /// </summary>
        public static readonly Stand Tower = new(0f, 1.1f);
        public static readonly Stand Fence = new(0.4f, 0.5f);
        public static readonly Stand Lying = new(1f, 0f);
        public static readonly Stand Cliff = new(0.35f, 2.4f);

        /// <summary>
        /// Fences follow the slope in part and a sign stays upright; other clutter lies on the
        /// ground as it is.
        /// </summary>
        public static Stand Of(int clutter) => clutter switch
        {
            Clutter.FenceA or Clutter.FenceB => Fence,
            Clutter.Sign => Upright,
            _ => Lying,
        };
    }

    /// <summary>
    /// The common way in for every prop. A missing mesh is passed over without a trace, and an
    /// obstacleRadius of 0 makes a prop that blocks nobody.
    /// </summary>
    private void AddProp(SceneObject parent, Mesh? mesh, Vector2 at, float yaw, float scale, float obstacleRadius, Stand stand)
    {
        if (mesh == null)
            return;
        // Lean blends the vertical with the ground's normal, so 0 keeps the prop upright and 1
        // takes on the full tilt.
        Vector3 normal = Height.Normal(at.X, at.Y), up = Numbers.Normalize(Vector3.UnitY + (normal - Vector3.UnitY) * stand.Lean);
        // The slope's tangent times the foot's reach. A normal.Y of 0.8 gives 0.6 / 0.8 = 0.75, so
        // a Tower at scale 1 sinks by 0.75 * 1.1 = 0.825. The lower limit of 0.3 keeps the drop
        // finite on a sheer face.
        float drop = MathF.Sqrt(1f - normal.Y * normal.Y) / MathF.Max(normal.Y, 0.3f) * stand.Foot * scale;
        // A hand above the ground, so that flat feet don't flicker with it.
        Vector3 position = new(at.X, Height.Height(at.X, at.Y) + 0.04f - drop, at.Y);
        MeshRenderer renderer = MeshRenderer.Create(mesh.Name, parent, mesh, _mats.For(mesh, Team.Player), position);
        // The prop turns about its own axis first and is tilted afterwards; the other way round,
        // the yaw would swing the tilt away from the slope.
        renderer.Owner.LocalRotation = Numbers.FromTo(Vector3.UnitY, up) * Numbers.Yaw(yaw);
        renderer.Owner.LocalScale = new Vector3(scale);
        // Only models drawn with the shared world material are tinted; for others the override
        // stays free for the fog's shade alone.
        Color? tint = renderer.Material == _mats.World ? TintOf(mesh) : null;
        int handle = obstacleRadius > 0f ? Obstacles.Add(position, obstacleRadius) : -1;
        // Clearing needs an extent even for props without an obstacle: a bush at scale 1 counts as
        // 0.6 wide from its middle, while a watchtower keeps its 1.5.
        SceneryItem item = new(renderer.Owner, renderer, at, handle, MathF.Max(scale * 0.6f, obstacleRadius), obstacleRadius, tint, false);
        // Puts the tint on at once, as it would otherwise be missing until somebody shades the
        // prop.
        item.Shade(null);
        _scenery.Add(item);
    }

    /// <summary>Loose rocks take on the colour of the biome's own.</summary>
    private Color? TintOf(Mesh mesh)
    {
        if (_models.Cliffs.Contains(mesh))
            return CliffTint;
        if (!_models.Rocks.Contains(mesh))
            return null;
        // The ratio of the biome's light rock to the palette's. Multiplied with a model painted in
        // the palette's colour, it yields the biome's: 0.5 in the palette and 0.6 in the biome
        // make 1.2.
        Vector4 tint = GroundPalette.For(Profile.Biome).RockLight / ((Color)Pal.Get(Pal.RockLight)).ToVector();
        return ToColor(tint).Scaled(0.9f);
    }

    private void PlaceLandmarks(GameConfig cfg)
    {
        SceneObject group = new("Scenery", _content);
        PlaceSettlement(group);
        PlacePylons(group);
        PlaceWreckage(group);
        // Each start gets its own seed, so that the bases aren't dressed alike: 17, 91, then 214
        // for the third and 251 for the fourth.
        for (int i = 0; i < StartCount; i++)
            DressBaseField(group, _startsFlat[i], BaseFieldRadius(cfg, i), i switch { 0 => 17, 1 => 91, _ => 140 + 37 * i });
    }

    private void PlaceSettlement(SceneObject group)
    {
        // The offsets are fixed and the ground isn't tested here, so the settlement's place has to
        // have room for them. Sign and fence get a radius of 0 and don't block the way.
        Vector2 s = _settlement;
        AddProp(group, _models.Headquarters, s + new Vector2(-4.5f, 2.8f), 34f, 0.95f, 3.9f, Stand.Tower);
        AddProp(group, _models.Barracks, s + new Vector2(6.5f, -1.8f), -22f, 1f, 3.2f, Stand.Tower);
        AddProp(group, _models.Watchtower, s + new Vector2(1.2f, 8.2f), 12f, 1f, 1.5f, Stand.Tower);
        AddProp(group, _models.SupplyCrates, s + new Vector2(-7f, -5.4f), 40f, 1f, 1.3f, Stand.Lying);
        AddProp(group, _models.Debris[Clutter.Sign], s + new Vector2(9.5f, 5f), -50f, 1f, 0f, Stand.Upright);
        AddProp(group, _models.Debris[Clutter.FenceA], s + new Vector2(-9.5f, -1f), 74f, 1f, 0f, Stand.Fence);
        AddProp(group, _models.Hulk, s + new Vector2(4f, 7.5f), 128f, 1f, 1.8f, Stand.Lying);
    }

    private void PlacePylons(SceneObject group)
    {
        foreach (Road road in _roads)
        {
            // At right angles to the road, with a length of 1, so that the distance below is in
            // metres.
            Vector2 along = road.B - road.A, left = Unit(new Vector2(-along.Y, along.X));
            // Three places along each road, at 0.22, 0.58 and 0.94 of its length.
            for (float t = 0.22f; t < 0.95f; t += 0.36f)
            {
                // Clear of the roadway: a road width of 6 puts the pylon 6 * 0.9 + 3.4 = 8.8 from
                // the middle line.
                Vector2 p = road.A + along * t + left * (_roadWidth * 0.9f + 3.4f);
                if (!Height.IsWalkable(p.X, p.Y, 1.4f) || InsideBaseField(p.X, p.Y, 4f))
                    continue;
                AddProp(group, _models.Pylon, p, Atan2(left.X, left.Y) * Numbers.RadToDeg, 1f, 1.1f, Stand.Tower);
            }
        }
    }

    private void PlaceWreckage(SceneObject group)
    {
        Vector2 m = _midField;
        AddProp(group, _models.Hulk, m + new Vector2(-7.5f, 3.5f), 42f, 1.1f, 2f, Stand.Lying);
        AddProp(group, _models.Hulk, m + new Vector2(9f, -6f), -118f, 0.95f, 1.9f, Stand.Lying);
        AddProp(group, _models.Debris[Clutter.Blocks], m + new Vector2(2.5f, 9.5f), 25f, 1f, 1.2f, Stand.Lying);
        AddProp(group, _models.Debris[Clutter.Sandbags], m + new Vector2(-10.5f, -8f), 130f, 1f, 1.3f, Stand.Lying);
        AddProp(group, _models.Debris[Clutter.Sign], m + new Vector2(11f, 6f), -20f, 1f, 0f, Stand.Upright);

        // Scars move apart on a larger map but never closer together than the table has them: at a
        // WorldScale of 1.5, (-16, 12) becomes (-24, 18). The wrecks above keep their distances.
        float spread = MathF.Max(WorldScale, 1f);
        foreach ((float x, float z, float yaw, Scar kind) in Scars)
        {
            Vector2 p = m + new Vector2(x, z) * spread;
            // Unlike the wrecks, a scar is left out where the ground can't be walked on, since its
            // place shifts with the scale.
            if (Height.IsWalkable(p.X, p.Y, 0.6f))
                AddProp(group, MeshOf(kind), p, yaw, 1f, 0f, Stand.Lying);
        }
    }

    private Mesh? MeshOf(Scar kind) => kind switch
    {
        Scar.Crater => _models.Crater,
        Scar.CraterLarge => _models.CraterLarge,
        Scar.Trench => _models.Trench,
        _ => _models.Stump,
    };

    /// <summary>Towers, fences and cover about a start area, and a sign where each road leaves it.</summary>
    private void DressBaseField(SceneObject group, Vector2 centre, float radius, int seed)
    {
        Noise.Rng rng = new(seed + Profile.Seed);
        // Eleven places in a ring, about 33 degrees apart. The jitter of 0.14 radians, some 8
        // degrees, is too small for neighbours to change places.
        for (int i = 0; i < 11; i++)
        {
            float jitter = rng.Range(-0.14f, 0.14f);
            float outwards = rng.Range(0f, 7f);
            float angle = i / 11f * MathF.PI * 2f + jitter;
            Vector2 p = centre + new Vector2(Cos(angle), Sin(angle)) * (radius * 0.96f + outwards);
            // Tested after both draws, so that a rejected place doesn't shift the others. The kind
            // hangs on i alone: places 0, 5 and 10 are for watchtowers.
            if (!Height.IsWalkable(p.X, p.Y, 1.6f) || Height.Slope(p.X, p.Y) > 0.45f || RoadMask(p.X, p.Y) > 0.2f)
                continue;
            (Mesh mesh, float obstacle, Stand stand) = (i % 5) switch
            {
                0 => (_models.Watchtower, 1.5f, Stand.Tower),
                1 => (_models.Debris[Clutter.FenceA], 0f, Stand.Fence),
                2 => (_models.Debris[Clutter.Blocks], 1.2f, Stand.Lying),
                3 => (_models.Debris[Clutter.FenceB], 0f, Stand.Fence),
                _ => (_models.Debris[Clutter.Sandbags], 1.3f, Stand.Lying),
            };
            // Turns the prop to face outwards. Angles run from X towards Z while yaw runs from Z
            // towards X, so an angle of 0 becomes a yaw of 90.
            AddProp(group, mesh, p, angle * -Numbers.RadToDeg + 90f, 1f, obstacle, stand);
        }

        foreach (Road road in _roads)
        {
            // Roads have no fixed direction, so the end closer to this start counts as the near
            // one.
            bool endsHere = Length(road.B - centre) < Length(road.A - centre);
            (Vector2 near, Vector2 far) = endsHere ? (road.B, road.A) : (road.A, road.B);
            // Neither end lies at this start, so the road belongs to others.
            if (Length(near - centre) > 4f)
                continue;
            Vector2 away = Unit(far - near);
            // Beside the road, just inside the rim: a radius of 20 and a road width of 6 give 17.2
            // outwards and 4.5 to the side.
            Vector2 p = near + away * (radius * 0.86f) + new Vector2(-away.Y, away.X) * (_roadWidth * 0.75f);
            // The yaw is that of the direction back to the start, not of the road leading away.
            if (Height.IsWalkable(p.X, p.Y, 1.4f))
                AddProp(group, _models.Debris[Clutter.Sign], p, Atan2(-away.X, -away.Y) * Numbers.RadToDeg, 1f, 0f, Stand.Upright);
        }
    }

    /// <summary>
    /// Trees, bushes, rocks, cliffs and clutter on a jittered grid. Each draw moves on the stream that all later
    /// props depend on, also where nothing comes of it.
    /// </summary>
    private void ScatterProps(int seed)
    {
        SceneObject vegetation = new("Vegetation", _content);
        SceneObject rocks = new("Rocks", _content);
        _ = new SceneObject("GroundDetail", _content);

        Noise.Rng rng = new(unchecked(seed * 7919 + 13));
        float half = Height.Size * 0.5f;
        // Spacing grows with the root of the scale: a PropSpacing of 4 at a WorldScale of 2.25
        // gives 4 * 1.5 = 6. The minimum of 2 bounds the number of grid points.
        float spacing = MathF.Max(Profile.PropSpacing * MathF.Sqrt(WorldScale), 2f);
        for (float z = spacing - half; z < half - spacing; z += spacing)
            for (float x = spacing - half; x < half - spacing; x += spacing)
            {
                // With at most 0.45 of a spacing either way, the places of two neighbouring grid
                // points stay at least a tenth of a spacing apart.
                float dx = rng.Range(-0.45f * spacing, 0.45f * spacing);
                float dz = rng.Range(-0.45f * spacing, 0.45f * spacing);
                Vector2 p = new(x + dx, z + dz);
                if (!Height.IsWalkable(p.X, p.Y, 2.3f))
                    continue;

                float steep = Height.Slope(p.X, p.Y);
                // The branches are tried in order and the first that fits decides, so a steep
                // place on a road counts as steep. Slopes between 0.44 and 0.52 stay bare and take
                // no further draw.
                if (steep > 0.44f)
                {
                    if (steep >= 0.52f && rng.Chance(Profile.CliffChance))
                        AddCliff(rocks, p, ref rng);
                }
                else if (RoadMask(p.X, p.Y) > 0.12f)
                {
                    // The value is dropped on purpose: the draw keeps later props where they are.
                    if (steep < 0.1f && rng.Chance(0.06f))
                        rng.Range(0.9f, 1.5f);
                }
                else if (InsideBaseField(p.X, p.Y, -1.5f))
                {
                    // The upper bound is at least 1, so that the range isn't empty when there are
                    // few decals.
                    if (steep < 0.08f && rng.Chance(0.24f))
                        DrawDecal(0, Math.Max(_models.GroundDecals.Length - 1, 1), 0.8f, 1.8f, ref rng);
                }
                else if (!InsideClearing(p.X, p.Y, 1.5f) && rng.Chance(DensityAt(p, half, seed)))
                {
                    AddScattered(vegetation, rocks, p, steep, ref rng);
                }
            }
    }

    /// <summary>Woods and meadows: clumps, thicker towards the rim.</summary>
    private float DensityAt(Vector2 p, float half, int seed)
    {
        float clump = Math.Clamp(Fbm(p.X * 0.026f, p.Y * 0.026f, seed + 233, 3), 0f, 1f);
        // 0 up to 0.22 of the way to the rim, 1 from 0.88 on.
        float outwards = Math.Clamp((Length(p) / half - 0.22f) / 0.66f, 0f, 1f);
        float density = Profile.DensityMiddle + (Profile.DensityRim - Profile.DensityMiddle) * outwards;
        // Clumps scale the density by 0.28 to 1.45. Halfway between a middle of 0.2 and a rim of
        // 0.5 it is 0.35; a clump of 0.5 then gives 0.35 * 0.865, about 0.3.
        return density * (clump * 1.17f + 0.28f);
    }

    private void AddScattered(SceneObject vegetation, SceneObject rocks, Vector2 p, float steep, ref Noise.Rng rng)
    {
        // One pick is held against rising limits. A TreeBias of 1 gives trees below 0.58, bushes
        // below 0.78, rocks below 0.9 and clutter from 0.965; what lies between is a decal's draws
        // or nothing.
        float pick = rng.Value01();
        float trees = Math.Clamp(Profile.TreeBias * 0.58f, 0.12f, 0.8f);
        float withBushes = Profile.TreeBias * 0.2f + trees;
        // Bushes keep a share of at least 0.04 above the trees, even where TreeBias is 0.
        float bushes = withBushes < trees + 0.04f ? trees + 0.04f : MathF.Min(withBushes, 0.88f);
        float boulders = MathF.Max(bushes + 0.05f, 0.9f);

        if (pick < trees)
        {
            int kind = rng.Range(0, _models.Trees.Length);
            float scale = rng.Range(0.8f, 1.3f);
            // The obstacle grows with the model. Kind, scale and yaw are drawn in this order, and
            // changing it would change the whole map after this prop.
            AddProp(vegetation, _models.Trees[kind], p, rng.Range(0f, 360f), scale, scale * _models.TreeRadius[kind], Stand.Upright);
        }
        else if (pick < bushes)
        {
            int kind = rng.Range(0, _models.Bushes.Length);
            float scale = rng.Range(0.75f, 1.35f);
            AddProp(vegetation, _models.Bushes[kind], p, rng.Range(0f, 360f), scale, 0f, Stand.Lying);
        }
        else if (pick < boulders)
        {
            int kind = rng.Range(0, _models.Rocks.Length);
            float scale = rng.Range(0.55f, 1.2f);
            AddProp(rocks, _models.Rocks[kind], p, rng.Range(0f, 360f), scale, scale * _models.RockRadius[kind], Stand.Lying);
        }
        else if (pick >= MathF.Max(boulders + 0.02f, 0.965f))
        {
            int kind = rng.Range(0, _models.Debris.Length);
            // Clutter keeps its own size, so it takes two draws where the other props take three.
            AddProp(rocks, _models.Debris[kind], p, rng.Range(0f, 360f), 1f, _models.DebrisRadius[kind], Stand.Of(kind));
        }
        else if (steep <= 0.1f)
            DrawDecal(1, _models.GroundDecals.Length, 0.7f, 1.4f, ref rng);
    }

    private void AddCliff(SceneObject rocks, Vector2 p, ref Noise.Rng rng)
    {
        int kind = rng.Range(0, _models.Cliffs.Length);
        float scale = rng.Range(0.85f, 1.5f);
        // Cliffs reach deepest into the slope: a normal.Y of 0.8 at scale 1 sinks one by 0.75 *
        // 2.4 = 1.8.
        AddProp(rocks, _models.Cliffs[kind], p, rng.Range(0f, 360f), scale, scale * _models.CliffRadius[kind], Stand.Cliff);
    }

    /// <summary>A mark on the ground that is no longer drawn; its draws still count.</summary>
    private static void DrawDecal(int first, int count, float least, float largest, ref Noise.Rng rng)
    {
        rng.Range(first, count);
        rng.Range(0f, 360f);
        rng.Range(least, largest);
    }

    /// <summary>Hides the props under and close to a building's footprint.</summary>
    /// <param name="yaw">Degrees.</param>
    /// <param name="half">Half the footprint's sides.</param>
    /// <param name="apron">Metres around the footprint that must be free too.</param>
    public void ClearSceneryUnder(Vector3 centre, float yaw, Vector2 half, float apron)
    {
        float cos = MathF.Cos(yaw * Numbers.DegToRad), sin = MathF.Sin(yaw * Numbers.DegToRad);
        // A quick first test by distance. The 4 stands for the prop's own Radius, of which the
        // headquarters has 3.9; a wider prop needs a larger number here, or it may be missed.
        float reach = half.Length() + apron + 4f;
        foreach (ref SceneryItem item in CollectionsMarshal.AsSpan(_scenery))
        {
            if (item.Cleared)
                continue;
            Vector2 d = item.Position - centre.Flat();
            if (d.LengthSquared() > reach * reach || item.Go.IsGone)
                continue;
            // How far the prop's middle lies outside the footprint, measured along the building's
            // own sides; 0 within. With yaw 0 and half sides (3, 2), an offset of (5, 1) gives (2,
            // 0).
            Vector2 outside = new(
                MathF.Max(MathF.Abs(cos * d.X - sin * d.Y) - half.X, 0f),
                MathF.Max(MathF.Abs(sin * d.X + cos * d.Y) - half.Y, 0f));
            // For a Radius of 0.6 and an apron of 1, props up to 1.6 from the footprint are
            // hidden, so one 2 away stays.
            float clearance = item.Radius + apron;
            if (outside.LengthSquared() > clearance * clearance)
                continue;
            item.Go.Active = false;
            // Shrunk and not removed, so that the handle still holds when RestoreScenery gives the
            // radius back. Props without an obstacle pass -1 here.
            Obstacles.SetRadius(item.Handle, 0f);
            // Written back through the ref into the list itself; the flag keeps a second building
            // from counting the prop again.
            item = item with { Cleared = true };
            SceneryCleared++;
        }
    }

    /// <summary>Shows every hidden prop again.</summary>
    public void RestoreScenery()
    {
        if (SceneryCleared == 0)
            return;
        // Goes by the flag alone, whichever building hid the prop, so it is meant for when all of
        // them are gone.
        foreach (ref SceneryItem item in CollectionsMarshal.AsSpan(_scenery))
        {
            if (!item.Cleared)
                continue;
            item.Go.Active = true;
            Obstacles.SetRadius(item.Handle, item.BlockRadius);
            item = item with { Cleared = false };
        }
        SceneryCleared = 0;
    }

    private static Vector2 Unit(Vector2 v)
    {
        float length = Length(v);
        // A vector too short to have a direction gives zero, where a division would give NaN or a
        // wild result.
        return length > 1e-5f ? v / length : Vector2.Zero;
    }
}
