using System.Text;

namespace Drovnik.Engine;

/// <summary>
/// A material as text, a line for each thing: "shader Lit", "queue 3000", "instancing off", "keyword _EMISSION", "texture _BaseMap Drovnik/Art/rust",
/// or a property with one to four numbers, "_BaseColor 1 0.5 0.2 1". Lines that begin with # are notes.
/// </summary>
public static class MaterialFile
{
    internal static Material Read(string path)
    {
        string[][] lines = [.. File.ReadLines(path).Select(line => line.Split(' ', StringSplitOptions.RemoveEmptyEntries))
            .Where(words => words.Length > 1 && words[0][0] != '#')];
        string shaderName = lines.FirstOrDefault(words => words[0] == "shader")?[1] ?? Shader.Lit.Name;
        Shader shader = Shader.Find(shaderName) ?? throw new InvalidDataException($"there is no shader \"{shaderName}\"");
        Material material = new(Path.GetFileNameWithoutExtension(path), shader);
        foreach (string[] words in lines)
        {
            switch (words[0])
            {
                case "shader": break;
                case "queue": material.Queue = (int)Number(words[1]); break;
                case "instancing": material.Instancing = words[1] != "off"; break;
                case "keyword": material.SetKeyword(words[1], true); break;
                case "texture" when words.Length > 2: material.SetTexture(words[1], Assets.Texture(words[2])); break;
                default: material.SetVector(words[0], Vector(words)); break;
            }
        }
        return material;
    }

    /// <summary>What <see cref="Read"/> makes the same material of. Textures are left out: the game sets its own.</summary>
    public static string Write(Material material)
    {
        StringBuilder text = new($"shader {material.Shader.Name}\nqueue {material.Queue}\n");
        if (!material.Instancing)
            text.Append("instancing off\n");
        foreach (string keyword in material.Keywords.Order(StringComparer.Ordinal))
            text.Append($"keyword {keyword}\n");
        foreach ((string name, Vector4 v) in material.Values.OrderBy(pair => pair.Key, StringComparer.Ordinal))
            text.Append($"{name} {v.X} {v.Y} {v.Z} {v.W}\n");
        return text.ToString();
    }

    private static Vector4 Vector(string[] words)
    {
        float At(int i) => i < words.Length ? Number(words[i]) : 0f;
        return new Vector4(At(1), At(2), At(3), At(4));
    }

    private static float Number(string word) => float.Parse(word);
}
