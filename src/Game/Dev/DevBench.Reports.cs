/*
 * Writes the benchmark's reports about the scene and about memory, and runs the tour of the maps.
 * Census walks the renderers below the game's object and sums them in a Tally for each top object
 * and one for the whole. MemoryReport guards ReportMemory, which copies the lists of live assets,
 * estimates their sizes and logs totals, the largest pictures and groups made by Family, LastToken
 * or format. MapCycle changes the map and tells errors apart by the difference of the shared error
 * counter.
 */
using System.Collections;
using System.Text;

namespace Drovnik;

/// <summary>What is in view, what lies in memory, and a tour of the maps.</summary>
public sealed partial class DevBench
{
    /// <summary>
    /// Mesh and texture sizes are estimates made with these two byte counts, not figures read from
    /// the graphics driver.
    /// </summary>
    private const int LinesListed = 14, GroupsListed = 9, BytesPerVertex = 36, BytesPerPixel = 4;
    private const long Megabyte = 1 << 20;
    private const string TargetFormat = "RenderTarget";

    private sealed class Tally
    {
        public int Enabled, InView, Casters, Translucent;
        public readonly HashSet<Material> Materials = [];

        public void Add(MeshRenderer renderer, bool inView)
        {
            // Counts each running renderer; everything after the return is about those in view.
            // Casters therefore leaves out objects outside the view that may still throw a shadow
            // into it.
            Enabled++;
            if (!inView)
                return;
            InView++;
            if (renderer.CastsShadows)
                Casters++;
            // A renderer without a material has been counted as in view, but adds neither a
            // material nor to Translucent.
            if (renderer.Material is not { } material)
                return;
            Materials.Add(material);
            if (material.Queue >= RenderQueue.FirstTranslucent)
                Translucent++;
        }
    }

    /// <summary>Counts the renderers by the game's top objects.</summary>
    private static void Census(GameBootstrap game, string label)
    {
        if (Camera.Main is not { } camera)
            return;
        Tally all = new();
        Dictionary<string, Tally> families = [];
        foreach (MeshRenderer renderer in Below<MeshRenderer>(game.Owner))
        {
            if (!renderer.IsRunning)
                continue;
            // Climbs to the object right below the game's own, so a mesh at Game/Props/Crate/Lid
            // counts for Props. A renderer on the game's object itself stays there. Tops with the
            // same name share one Tally.
            SceneObject top = renderer.Owner;
            while (top.Parent != null && top.Parent != game.Owner && top != game.Owner)
                top = top.Parent;
            if (!families.TryGetValue(top.Name, out Tally? family))
                families[top.Name] = family = new Tally();
            bool inView = camera.Sees(renderer.WorldBounds);
            family.Add(renderer, inView);
            all.Add(renderer, inView);
        }

        // Materials is a set, so one material used by three families counts once here and once in
        // each of theirs; the family figures can add up to more.
        StringBuilder line = new($"census {label}: {all.InView} in view of {all.Enabled} enabled | {all.Casters} cast shadows, "
            + $"{all.Translucent} transparent, {all.Materials.Count} materials | ");
        // A part such as "Props 40/52 (c38 t2 m5)" reads: 40 in view of 52 enabled, 38 casting
        // shadows, 2 translucent, 5 materials. Families with nothing in view are left out.
        foreach ((string name, Tally family) in families.OrderByDescending(pair => pair.Value.InView).Where(pair => pair.Value.InView > 0).Take(LinesListed))
            line.Append($"{name} {family.InView}/{family.Enabled} (c{family.Casters} t{family.Translucent} m{family.Materials.Count}) ");
        Say(line.ToString());
    }

    /// <summary>All textures, meshes and sounds that exist. A report that fails never ends the run.</summary>
    public static void MemoryReport(string moment)
    {
        try
        {
            ReportMemory(moment);
        }
        catch (Exception e)
        {
            Say("MEMORY report failed: " + e.Message);
        }
    }

    private static void ReportMemory(string moment)
    {
        List<Picture> pictures = Pictures();
        List<Mesh> meshes = [];
        List<AudioClip> clips = [];
        AssetRegistry.CopyTo(meshes);
        AssetRegistry.CopyTo(clips);

        // Finds the targets by the format label that Pictures gives them. They are a share of the
        // texture total, not an addition to it.
        long targets = pictures.Where(picture => picture.Format == TargetFormat).Sum(picture => picture.Bytes);
        // Meshes that still hold their positions are taken to have a copy in main memory; only
        // vertices are counted, no indices.
        long readable = meshes.Where(mesh => mesh.Positions.Length > 0).Sum(mesh => (long)mesh.VertexCount * BytesPerVertex);
        // The divisions are whole-numbered, so anything below one megabyte shows as 0. Counts are
        // widened to long before multiplying to keep big scenes from overflowing. Audio is
        // reckoned at two bytes for each sample of each channel.
        Say($"MEMORY {moment}: textures {pictures.Count} ~{pictures.Sum(picture => picture.Bytes) / Megabyte}MB (render targets ~{targets / Megabyte}MB), "
            + $"meshes {meshes.Count} {meshes.Sum(mesh => (long)mesh.VertexCount)} verts ~{meshes.Sum(BytesOf) / Megabyte}MB (readable copy ~{readable / Megabyte}MB), "
            + $"audio {clips.Count} clips ~{clips.Sum(clip => (long)clip.Frames * clip.Channels * 2) / Megabyte}MB (as PCM), "
            + $"gameobjects {Scene.Current.ObjectCount}, rss {PerfSampler.ReadResidentMB()}MB");

        foreach (Picture picture in pictures.OrderByDescending(picture => picture.Bytes).Take(LinesListed))
            Say($"  tex {picture.Bytes / 1024,7} KB  {picture.Name} {picture.Width}x{picture.Height} {picture.Format}{(picture.Readable ? " R" : "")}");
        LogGroups("textures by format", pictures, picture => picture.Format, picture => picture.Bytes);
        LogGroups("textures by family", pictures, picture => Family(picture.Name), picture => picture.Bytes);
        LogGroups("meshes by last token", meshes, mesh => LastToken(mesh.Name), BytesOf);
    }

    private readonly record struct Picture(string Name, int Width, int Height, string Format, long Bytes, bool Readable);

    /// <summary>All textures, and what the renderer draws into: a camera's own target is the picture that its texture shows.</summary>
    private static List<Picture> Pictures()
    {
        // Textures that are targets are skipped below, as their memory is already in the list of
        // surfaces and would count twice.
        List<Texture> textures = [];
        List<DrawnSurface> surfaces = [];
        AssetRegistry.CopyTo(textures);
        AssetRegistry.CopyTo(surfaces);
        return
        [
            .. textures.Where(texture => !texture.IsTarget).Select(texture => new Picture(texture.Name, texture.Width, texture.Height,
                texture.IsSrgb ? "RGBA8 sRGB" : "RGBA8", EstimateBytes(texture), texture.Pixels.Length > 0)),
            .. surfaces.Select(surface => new Picture(surface.Name, surface.Width, surface.Height, TargetFormat, surface.Bytes, Readable: false)),
        ];
    }

    /// <summary>
    /// Indices are taken as four bytes each: 1000 vertices and 3000 indices make 36,000 + 12,000 =
    /// 48,000 bytes.
    /// </summary>
    private static long BytesOf(Mesh mesh) => (long)mesh.VertexCount * BytesPerVertex + (long)mesh.IndexCount * sizeof(int);

    public static long EstimateBytes(Texture texture)
    {
        long bytes = 0;
        int width = texture.Width, height = texture.Height;
        while (true)
        {
            // Adds one mip level per round. A 4x2 texture with mipmaps gives 32 + 8 + 4 = 44 bytes
            // for 4x2, 2x1 and 1x1; Math.Max holds the shorter side at 1 until the longer one gets
            // there.
            bytes += (long)width * height * BytesPerPixel;
            if (!texture.HasMipmaps || width == 1 && height == 1)
                return bytes;
            (width, height) = (Math.Max(1, width / 2), Math.Max(1, height / 2));
        }
    }

    /// <summary>The name up to its second underscore.</summary>
    public static string Family(string? name)
    {
        if (string.IsNullOrEmpty(name))
            return "(unnamed)";
        // "T_Ground_Grass" gives "T_Ground", and "T_Ground" stays whole. A name without an
        // underscore is cut to 14 characters, so long single names may fall into one group.
        int first = name.IndexOf('_'), second = first < 0 ? -1 : name.IndexOf('_', first + 1);
        return first < 0 ? name[..Math.Min(name.Length, 14)] : second < 0 ? name : name[..second];
    }

    /// <summary>The name after its last underscore, without a number at its end.</summary>
    public static string LastToken(string? name)
    {
        if (string.IsNullOrEmpty(name))
            return "(unnamed)";
        string token = name[(name.LastIndexOf('_') + 1)..];
        int length = token.Length;
        // Stops at one character, so a token of digits only isn't emptied: "Rock_Big12" gives
        // "Big", "Rock_7" gives "7" and "Rock_012" gives "0".
        while (length > 1 && char.IsAsciiDigit(token[length - 1]))
            length--;
        return token[..length];
    }

    private static void LogGroups<T>(string title, List<T> items, Func<T, string> key, Func<T, long> size)
    {
        // Groups are ranked by their summed bytes, and those beyond GroupsListed are dropped
        // without a note.
        StringBuilder line = new(title + ":");
        foreach ((string Key, long Bytes, int Count) group in items.GroupBy(key).Select(g => (g.Key, Bytes: g.Sum(size), Count: g.Count())).OrderByDescending(g => g.Bytes).Take(GroupsListed))
            line.Append($" {group.Key} {group.Bytes / Megabyte}MB({group.Count}),");
        Say(line.ToString());
    }

    /// <summary>This build has no recording profiler; the lines above tell where the time goes.</summary>
    private static IEnumerator CaptureProfile(string label, float seconds)
    {
        Say($"PROFILE {label} skipped: not a development build");
        yield break;
    }

    private IEnumerator MapCycle(GameBootstrap game)
    {
        // Two marks on the same counter: this one for the whole tour, the one in the loop for a
        // single map.
        int errorsAtStart = _errors.Value;
        foreach (int map in (int[])[1, 2, 0])
        {
            int errorsBefore = _errors.Value;
            game.SetMap(map);
            yield return Wait.Seconds(4f);
            // RingCenter is read after the change and the pause, so the camera goes to the new
            // map's middle.
            game.CameraRig.SnapTo(game.Map.RingCenter);
            yield return Wait.Seconds(1f);

            yield return DevStage.Hold($"map{map}", 2.5f, Say);
            Say($"map {map} {MapProfile.At(map).DisplayName}: {_errors.Value - errorsBefore} errors");
        }
        Say($"maps done, {_errors.Value - errorsAtStart} errors");
    }
}
