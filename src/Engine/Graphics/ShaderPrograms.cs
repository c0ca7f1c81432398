/*
 * Builds shader programs on demand from GLSL files embedded in the assembly and keeps them by name
 * and feature set. Get returns a kept program or has Create join the version line, one #define for
 * each feature and the files, and compile the result. Create then ties blocks and samplers to the
 * numbers in UniformSlots and TextureUnits. Drawing code binds its buffers and textures at those
 * same numbers, so the two sides must change together.
 */
using System.Text;

namespace Drovnik.Engine;

/// <summary>What a program does beside the least. Each combination in use is compiled once.</summary>
[Flags]
internal enum Features
{
    /// <summary>
    /// Head turns these names into #defines, so renaming one means changing the GLSL that tests it.
    /// Each takes a single bit; the next free one is 1 &lt;&lt; 27.
    /// </summary>
    None = 0,
    BaseMap = 1, GlossMap = 2, EmissionMap = 4, NormalMap = 8, DetailMap = 16, DetailNormal = 32,
    AlphaClip = 64, Translucent = 128, Premultiply = 256, Highlights = 512, Reflections = 1024, NoFog = 2048,
    LayerMaps = 4096, LayerNormals = 8192,
    SunShadows = 1 << 14, SoftShadows = 1 << 15, Cookie = 1 << 16, Lamps = 1 << 17,
    Glow = 1 << 18, Vignette = 1 << 19, GrainMap = 1 << 20, FirstStep = 1 << 21, Grading = 1 << 22,
    MorePages = 1 << 23, OwnPictures = 1 << 24, Spots = 1 << 25, SoftEdges = 1 << 26,
}

/// <summary>The units at which programs find their textures.</summary>
internal static class TextureUnits
{
    /// <summary>
    /// Placed just behind the longest list below: Terrain has 11 samplers and fills units 0 to 10.
    /// A twelfth would collide with the sun's shadow map.
    /// </summary>
    public const int SunShadowMap = 11, SunCookie = 12, SpotShadowMap = 13;

    /// <summary>Samplers by the place of their unit.</summary>
    public static readonly string[] Lit = ["_BaseMap", "_MetallicGlossMap", "_EmissionMap", "_BumpMap", "_DetailAlbedoMap", "_DetailNormalMap"];
    public static readonly string[] Terrain =
        ["_BaseMap", "_ControlMap", "_Layer0", "_Layer1", "_Layer2", "_Layer3", "_Normal0", "_Normal1", "_Normal2", "_Normal3", "_Grain"];
    /// <summary>
    /// The position is the unit, so inserting a name in the middle moves the later ones away from
    /// where PictureFinisher binds them.
    /// </summary>
    public static readonly string[] Finish = ["scene", "glow", "grading"];
    public static readonly string[] Flat = ["page0", "page1", "page2", "page3", "decoded", "plain"];
}

/// <summary>The slots at which programs find their blocks of values.</summary>
internal static class UniformSlots
{
    /// <summary>
    /// Pass is shared by the blocks Finish, Flat and Glow, so whoever draws with one of them must
    /// bind its own buffer first.
    /// </summary>
    public const uint Frame = 0, Lamps = 1, Material = 2, Pass = 3;
}

/// <summary>Puts the shader files together and keeps what was compiled.</summary>
internal sealed class ShaderPrograms(Graphics graphics)
{
    private readonly Dictionary<(string, Features), uint> _programs = [];

    /// <summary><paramref name="fragment"/> names the program: "lit", "unlit", "terrain", "shadow", "finish", ...</summary>
    public uint Get(string fragment, Features features)
    {
        // A new combination is compiled in the middle of drawing, the first time it is asked for.
        // If Create throws, nothing is stored and the next call tries again.
        if (!_programs.TryGetValue((fragment, features), out uint program))
            _programs[(fragment, features)] = program = Create(fragment, features);
        return program;
    }

    private uint Create(string name, Features features)
    {
        (string vertex, string[] fragment, string[] samplers) = name switch
        {
            "lit" => ("surface", ["common.glsl", "lighting.glsl", "lit.frag"], TextureUnits.Lit),
            "terrain" => ("surface", ["common.glsl", "lighting.glsl", "terrain.frag"], TextureUnits.Terrain),
            "unlit" => ("surface", ["common.glsl", "unlit.frag"], TextureUnits.Lit),
            "shadow" => ("shadow", ["shadow.frag"], TextureUnits.Lit),
            "flat" => ("flat", ["flat.frag"], TextureUnits.Flat),
            _ => ("fullscreen", new[] { name + ".frag" }, TextureUnits.Finish),
        };
        // Goes in front of both stages, because GLSL wants #version before everything else but
        // comments and blank space.
        string head = Head(features);
        // The vertex stage gets common.glsl here, whereas the fragment stage gets it through its
        // own list. A name without a case of its own, such as "finish", is read as fullscreen.vert
        // with finish.frag, so a misspelt one fails in Read.
        string before = vertex is "surface" or "shadow" ? Read("common.glsl") : "";
        uint program = graphics.Gl.CreateProgram($"{name} ({features})",
            head + before + Read(vertex + ".vert"), head + string.Concat(fragment.Select(Read)));
        // OpenGL's glUniform calls write to the program in use, so it is made current before the
        // sampler units are set.
        graphics.State.Use(program);
        graphics.Gl.BindBlock(program, "Frame", UniformSlots.Frame);
        graphics.Gl.BindBlock(program, "Lamps", UniformSlots.Lamps);
        graphics.Gl.BindBlock(program, "MaterialValues", UniformSlots.Material);
        // The same names are tried on every program, whether or not it declares them, so BindBlock
        // and SamplerUnit have to put up with missing ones.
        foreach (string block in (string[])["Finish", "Flat", "Glow"])
            graphics.Gl.BindBlock(program, block, UniformSlots.Pass);
        for (int unit = 0; unit < samplers.Length; unit++)
            graphics.Gl.SamplerUnit(program, samplers[unit], unit);
        graphics.Gl.SamplerUnit(program, "sunShadowMap", TextureUnits.SunShadowMap);
        graphics.Gl.SamplerUnit(program, "sunCookie", TextureUnits.SunCookie);
        graphics.Gl.SamplerUnit(program, "spotShadowMap", TextureUnits.SpotShadowMap);
        return program;
    }

    /// <summary>A line "#define SOFT_SHADOWS" for the feature SoftShadows, and so on.</summary>
    private static string Head(Features features)
    {
        StringBuilder head = new("#version 330 core\n");
        foreach (Features feature in Enum.GetValues<Features>())
        {
            // HasFlag(None) is true for every value, so None needs its own test or it would become
            // a #define.
            if (feature == Features.None || !features.HasFlag(feature))
                continue;
            head.Append("#define ");
            string name = feature.ToString();
            for (int i = 0; i < name.Length; i++)
            {
                // SoftShadows becomes SOFT_SHADOWS; the test for i > 0 keeps an underscore from
                // the front.
                if (i > 0 && char.IsUpper(name[i]))
                    head.Append('_');
                // Invariant, because in a Turkish culture "i" would become a dotted capital that
                // GLSL does not accept in a name.
                head.Append(char.ToUpperInvariant(name[i]));
            }
            head.Append('\n');
        }
        return head.ToString();
    }

    private static string Read(string file)
    {
        using Stream stream = typeof(ShaderPrograms).Assembly.GetManifestResourceStream("Shaders." + file)
            ?? throw new InvalidOperationException($"Shader file {file} is missing");
        using StreamReader reader = new(stream);
        return reader.ReadToEnd();
    }
}
