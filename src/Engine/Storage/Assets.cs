using System.Globalization;
using StbImageSharp;

namespace Drovnik.Engine;

/// <summary>
/// Files that the game ships, by path without extension ("Drovnik/UI/plate_panel"). What is absent is null or empty and no news;
/// what is damaged is one warning that names it, and then counts as absent.
/// </summary>
public static class Assets
{
    public static string Folder { get; set; } = Path.Combine(AppContext.BaseDirectory, "Assets");

    public static string? Text(string path) => Load(FindFile(path, ".txt"), File.ReadAllText);

    public static Texture? Texture(string path, bool srgb = true, bool mipmaps = true) =>
        Load(FindFile(path, ".png", ".jpg"), file =>
        {
            using FileStream stream = File.OpenRead(file);
            ImageResult image = ImageResult.FromStream(stream, ColorComponents.RedGreenBlueAlpha);
            Texture texture = new(Path.GetFileName(path), image.Width, image.Height, srgb, mipmaps);
            for (int y = 0, from = 0; y < image.Height; y++)
                for (int x = 0; x < image.Width; x++, from += 4)
                    texture[x, image.Height - 1 - y] = new Color32(image.Data[from], image.Data[from + 1], image.Data[from + 2], image.Data[from + 3]);
            return texture;
        });

    /// <summary>A picture; a text file of the same name with four numbers (left, bottom, right, top) gives its nine-slice borders.</summary>
    public static Sprite? Sprite(string path)
    {
        if (Texture(path, mipmaps: false) is not { } texture)
            return null;
        texture.Wrap = TextureWrap.Clamp;
        return new Sprite(texture.Name, texture) { Border = Borders(path) };
    }

    private static Vector4 Borders(string path)
    {
        string[] words = (Text(path) ?? "").Split((char[]?)null, StringSplitOptions.RemoveEmptyEntries);
        Span<float> sides = stackalloc float[4];
        if (words.Length != 4)
            return default;
        for (int i = 0; i < 4; i++)
            if (!float.TryParse(words[i], NumberStyles.Float, null, out sides[i]))
                return default;
        return new Vector4(sides);
    }

    /// <summary>A material as a file describes it; see <see cref="MaterialFile"/>.</summary>
    public static Material? Material(string path) => Load(FindFile(path, ".material"), MaterialFile.Read);

    public static AudioClip? Sound(string path) => Load(FindFile(path, ".wav", ".ogg"), file => Path.GetExtension(file) == ".wav"
        ? WavFile.Read(Path.GetFileName(path), File.ReadAllBytes(file))
        : OggFile.Read(Path.GetFileName(path), file));

    public static Mesh? Mesh(string path) => Load(FindFile(path, ".glb"), ModelFile.Read)?.FirstOrDefault();

    /// <summary>Every mesh of every model in a folder, files in the order of their names.</summary>
    public static IReadOnlyList<Mesh> Meshes(string folder)
    {
        string full = Path.Combine(Folder, folder);
        if (!Directory.Exists(full))
            return [];
        List<Mesh> all = [];
        foreach (string file in Directory.GetFiles(full, "*.glb").Order(StringComparer.Ordinal))
            all.AddRange(Load(file, ModelFile.Read) ?? []);
        return all;
    }

    /// <summary>The file behind a path, or null.</summary>
    internal static string? FindFile(string path, params ReadOnlySpan<string> extensions)
    {
        foreach (string extension in extensions)
        {
            string file = Path.Combine(Folder, path + extension);
            if (File.Exists(file))
                return file;
        }
        WarnOfOtherCase(path, extensions);
        return null;
    }

    /// <summary>A name that differs only in case works on one system and not on the next: say so.</summary>
    private static void WarnOfOtherCase(string path, ReadOnlySpan<string> extensions)
    {
        string folder = Path.GetDirectoryName(Path.Combine(Folder, path))!;
        if (!Directory.Exists(folder))
            return;
        string name = Path.GetFileName(path);
        foreach (string file in Directory.EnumerateFiles(folder))
            foreach (string extension in extensions)
                if (Path.GetFileName(file).Equals(name + extension, StringComparison.OrdinalIgnoreCase))
                    Log.Warning($"\"{path}\" is asked for, but the file is written \"{Path.GetFileName(file)}\"");
    }

    private static T? Load<T>(string? file, Func<string, T> read) where T : class
    {
        if (file == null)
            return null;
        try
        {
            return read(file);
        }
        catch (Exception e)
        {
            Log.Warning($"\"{Path.GetRelativePath(Folder, file)}\" can't be read: {e.Message}");
            return null;
        }
    }
}
