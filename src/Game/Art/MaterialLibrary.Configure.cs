/*
 * Pairs each base material's name with a shader and a method that writes its numbers, keywords and
 * draw queue. Load comes here through BuildBase only when no material asset is found under that
 * name, while BuildAllBase builds the whole table. Textures and the values that depend on the
 * config follow in the constructor, which overwrites some of what is set here, such as the water's
 * colour. ConfigureCommandPost stands outside the table and serves CommandPostMaterial.
 */
namespace Drovnik;

// How the base materials are set up. The game loads them from files that tools/Materials writes from here.
public sealed partial class MaterialLibrary
{
    /// <summary>
    /// The keys are also the names passed to Load and the asset names under Root, so all have to
    /// change together; BuildBase throws on a name that is not here.
    /// </summary>
    private static readonly Dictionary<string, (Shader Shader, Action<Material> Configure)> Base = new()
    {
        ["M_World"] = (Shader.Lit, ConfigureWorld),
        ["M_Terrain"] = (Shader.Terrain, ConfigureTerrain),
        ["M_Water"] = (Shader.Lit, ConfigureWater),
        ["M_Sky"] = (Shader.Unlit, ConfigureSky),
        ["M_SelectionRing"] = (Shader.Unlit, ConfigureSelectionRing),
        ["M_OrderMarker"] = (Shader.Unlit, ConfigureOrderMarker),
        ["M_Fx"] = (Shader.Unlit, ConfigureFx),
    };

    /// <summary>
    /// Lazy: each pass over the result builds new materials.
    /// </summary>
    public static IEnumerable<Material> BuildAllBase() => Base.Keys.Select(BuildBase);

    private static Material BuildBase(string name)
    {
        (Shader shader, Action<Material> configure) = Base[name];
        Material material = new(name, shader);
        configure(material);
        return material;
    }

    private static void ConfigureWorld(Material m)
    {
        m.SetColor(BaseColor, Color.White);
        m.SetFloat("_Metallic", 0f);
        m.SetKeyword("_METALLICSPECGLOSSMAP", true);
        m.SetFloat(Smoothness, 1f);
        SetReflections(m);
        m.SetKeyword("_EMISSION", true);
        m.SetColor(EmissionColor, Color.White);
        m.Instancing = true;
    }

    /// <summary>
    /// The world's setup comes first because it turns instancing on, which is undone here;
    /// BuildImported turns it on again for its own materials.
    /// </summary>
    private static void ConfigureCommandPost(Material m)
    {
        ConfigureWorld(m);
        m.SetKeyword("_NORMALMAP", true);
        m.SetFloat("_BumpScale", 1f);
        m.Instancing = false;
    }

    private static void ConfigureTerrain(Material m)
    {
        m.SetVector("_LayerSize", new Vector4(5.5f, 4.5f, 7f, 9f));
        m.SetVector("_LayerTint", new Vector4(0.45f, 0.3f, 0.25f, 0.35f));
        m.SetVector("_LayerSmooth", new Vector4(0.1f, 0.16f, 0.22f, 0.14f));
        m.SetFloat("_NormalStrength", 1.15f);
        m.SetFloat("_BlendDepth", 0.22f);
        m.SetFloat("_Brightness", 0.95f);
        m.SetFloat(TerrainQuality, 1f);
        m.Instancing = false;
    }

    private static void ConfigureWater(Material m)
    {
        m.SetColor(BaseColor, new Color(0.2f, 0.6f, 0.8f, 0.78f));
        m.SetFloat(Smoothness, 0.86f);
        m.SetFloat("_Metallic", 0f);
        // Premultiplied blending: the source is added in full and the background keeps 1 - alpha,
        // so 0.22 of it at an alpha of 0.78.
        SetBlending(m, BlendFactor.One, BlendFactor.OneMinusSrcAlpha);
        m.SetFloat("_Blend", 1f);
        m.SetKeyword("_ALPHAPREMULTIPLY_ON", true);
        // Below Tracks (2970), Foam (2980) and Shroud (3040), so that these are drawn over the
        // water.
        m.Queue = 2960;
        m.SetKeyword("_NORMALMAP", true);
        m.SetFloat("_BumpScale", 0.45f);
        m.SetKeyword("_DETAIL_MULX2", true);
        m.SetFloat(DetailNormalScale, 0.35f);
        SetReflections(m);
        m.Instancing = false;
    }

    private static void ConfigureSky(Material m)
    {
        m.SetColor(BaseColor, Color.White);
        m.SetFloat("_ZWrite", 0f);
        m.Queue = RenderQueue.Sky;
    }

    private static void ConfigureSelectionRing(Material m) => ConfigureTranslucent(m, new Color(0.55f, 1f, 0.78f));
    private static void ConfigureOrderMarker(Material m)
    {
        ConfigureTranslucent(m, new Color(1f, 0.78f, 0.28f, 0.9f));
        m.Queue = RenderQueue.Transparent + 50; // over the shroud: orders into the unknown are answered too
    }

    private static void ConfigureFx(Material m) => ConfigureTranslucent(m, Color.White);

    /// <summary>
    /// Sets the queue too, so a caller that wants another must set it after this call, as
    /// ConfigureOrderMarker does.
    /// </summary>
    private static void ConfigureTranslucent(Material m, Color colour)
    {
        SetBlending(m, BlendFactor.SrcAlpha, BlendFactor.OneMinusSrcAlpha);
        m.Queue = RenderQueue.Transparent;
        m.SetColor(BaseColor, colour);
        m.Instancing = true;
    }

    /// <summary>Highlights of the lights, but no mirrored surroundings.</summary>
    private static void SetReflections(Material m)
    {
        m.SetFloat("_SpecularHighlights", 1f);
        m.SetFloat("_EnvironmentReflections", 0f);
        m.SetKeyword("_ENVIRONMENTREFLECTIONS_OFF", true);
    }

    /// <summary>
    /// Leaves the queue to the caller. Depth is not written, so a surface behind can still be drawn
    /// later.
    /// </summary>
    private static void SetBlending(Material m, BlendFactor source, BlendFactor destination)
    {
        m.SetFloat("_Surface", 1f);
        m.SetFloat("_AlphaClip", 0f);
        m.SetFloat("_SrcBlend", (float)source);
        m.SetFloat("_DstBlend", (float)destination);
        m.SetFloat("_ZWrite", 0f);
        m.SetKeyword("_SURFACE_TYPE_TRANSPARENT", true);
    }
}
