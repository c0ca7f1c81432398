/*
 * Translates a material's named properties into what a draw needs. `Of` finds or makes the
 * translation in the material's Backing and reruns Update only when the material's version has
 * moved. Update fills the textures, the features and the value block along one of two paths,
 * terrain or surface, and derives the draw rules. Use then picks the program for these features
 * plus those of the frame, and binds everything through the shared state, so a material must come
 * from `Of` before it is used.
 */
namespace Drovnik.Engine;

/// <summary>A <see cref="Material"/> as the graphics card needs it: program features, rules, a block of values and its textures.</summary>
internal sealed class GpuMaterial(Graphics graphics)
{
    /// <summary>
    /// The terrain fills all ten vectors; lit and unlit surfaces write only the first four.
    /// </summary>
    private const int MostValues = 10;

    private readonly uint _values = graphics.Gl.CreateBuffer();
    private readonly Texture?[] _textures = new Texture?[TextureUnits.Terrain.Length];
    private string _program = "";
    private Features _features;
    /// <summary>
    /// Starts at -1 to mark a material that has not been read yet.
    /// </summary>
    private int _version = -1;
    /// <summary>
    /// The program found last and the frame features it was found for. All bits set means that none
    /// is remembered.
    /// </summary>
    private (Features Frame, uint Program) _last = ((Features)(-1), 0);

    public Graphics Graphics => graphics;
    public DrawRules Rules { get; private set; }

    /// <summary>"_BaseColor" as light computes with it.</summary>
    public Vector4 BaseColor { get; private set; }
    public bool ClipsAlpha => (_features & Features.AlphaClip) != 0;

    public static GpuMaterial Of(Material material, Graphics graphics)
    {
        if (material.Backing is not GpuMaterial own || own.Graphics != graphics)
            material.Backing = own = new GpuMaterial(graphics);
        if (own._version != material.Version)
            own.Update(material);
        return own;
    }

    /// <summary>Makes everything ready for drawing with it; <paramref name="frame"/> is what the frame's light needs.</summary>
    public void Use(Features frame, bool mirrored)
    {
        // The lookup is repeated only when the frame's features change or Update has reset the
        // memory. Unlit programs ignore the frame's features, so they need no variant for each
        // kind of light.
        if (_last.Frame != frame)
            _last = (frame, graphics.Programs.Get(_program, _features | (_program == "unlit" ? Features.None : frame)));
        graphics.State.Use(_last.Program);
        graphics.State.BindUniforms(UniformSlots.Material, _values);
        // Mirroring belongs to the thing drawn, not to the material, so it is added to a copy and
        // Rules stays as it was.
        graphics.State.Apply(mirrored ? Rules with { Mirrored = true } : Rules);
        for (int unit = 0; unit < _textures.Length; unit++)
            if (_textures[unit] is { } texture)
                GpuTexture.Bind(texture, unit, graphics);
    }

    /// <summary>
    /// Binds unit 0 alone, white if there is no base map, without touching program, values or
    /// rules.
    /// </summary>
    public void BindBaseMap() => GpuTexture.Bind(_textures[0] ?? Texture.White, 0, graphics);

    private void Update(Material material)
    {
        _version = material.Version;
        BaseColor = material.GetColor("_BaseColor").ToLinear();
        // The program's name or features may change below, so the remembered program must not be
        // used again even if the frame's features stay the same.
        _last.Frame = (Features)(-1);
        Span<Vector4> values = stackalloc Vector4[MostValues];
        if (material.Shader == Shader.Terrain)
            UpdateTerrain(material, values);
        else
            UpdateSurface(material, values);
        Rules = RulesOf(material);
        graphics.Gl.FillUniforms<Vector4>(_values, values);
    }

    private void UpdateSurface(Material material, Span<Vector4> values)
    {
        bool lit = material.Shader == Shader.Lit;
        _program = lit ? "lit" : "unlit";
        _features = Features.None;
        // An unlit material takes only the first texture; the other units stay null and so set no
        // feature below.
        Take(material, TextureUnits.Lit, lit ? TextureUnits.Lit.Length : 1);
        // The bit number is the unit number: a texture in unit 2 sets bit 4. The lowest flags of
        // Features must therefore keep the order of TextureUnits.Lit.
        for (int unit = 0; unit < TextureUnits.Lit.Length; unit++)
            if (_textures[unit] != null)
                _features |= (Features)(1 << unit);
        // A detail normal map counts only together with a normal map.
        if ((_features & Features.NormalMap) == 0)
            _features &= ~Features.DetailNormal;
        if (material.GetFloat("_AlphaClip") > 0f)
            _features |= Features.AlphaClip;
        if (IsTranslucent(material))
            _features |= Features.Translucent;
        if (material.Queue <= RenderQueue.Sky)
            _features |= Features.NoFog;
        if (!lit && material.GetFloat("_SoftEdges") > 0f)
            _features |= Features.SoftEdges;
        if (lit)
        {
            if (material.GetFloat("_Blend") == 1f || material.IsKeywordOn("_ALPHAPREMULTIPLY_ON"))
                _features |= Features.Premultiply;
            // Highlights and reflections default to 1, so a material that says nothing about them
            // has both.
            if (material.GetFloat("_SpecularHighlights", 1f) > 0f)
                _features |= Features.Highlights;
            if (material.GetFloat("_EnvironmentReflections", 1f) > 0f)
                _features |= Features.Reflections;
        }
        // The order of vectors and components is the layout the shader reads; change both
        // together.
        values[0] = new Vector4(material.GetFloat("_Metallic"), material.GetFloat("_Smoothness", 0.5f),
            material.GetFloat("_BumpScale", 1f), material.GetFloat("_DetailNormalMapScale", 1f));
        Vector4 emission = material.GetVector("_EmissionColor");
        values[1] = new Vector4(emission.X, emission.Y, emission.Z, material.GetFloat("_Cutoff", 0.5f));
        values[2] = material.GetPlacement("_BaseMap");
        values[3] = material.GetPlacement("_DetailAlbedoMap");
    }

    private void UpdateTerrain(Material material, Span<Vector4> values)
    {
        _program = "terrain";
        _features = Features.None;
        Take(material, TextureUnits.Terrain, TextureUnits.Terrain.Length);
        // The first two textures are always bound, white where missing, while the layers from 2 to
        // 9 are settled by Keep.
        _textures[0] ??= Texture.White;
        _textures[1] ??= Texture.White;
        bool full = material.GetFloat("_Lite") < 0.5f;
        if (full && Any(2))
            _features |= Features.LayerMaps;
        // Layer normals need a layer map, at least one normal map in units 6 to 9 and enough
        // quality.
        if (full && Any(2) && Any(6) && material.GetFloat("_Quality", 1f) > 0.5f)
            _features |= Features.LayerNormals;
        if (full)
            _features |= Features.Highlights;
        values[0] = material.GetVector("_LayerSize", new Vector4(5f));
        values[1] = material.GetVector("_LayerTint", new Vector4(0.35f));
        values[2] = material.GetVector("_LayerSmooth", new Vector4(0.15f));
        // Without a water level the value lies a million units down, so that terrain at ordinary
        // heights is above it.
        values[3] = new Vector4(material.GetFloat("_NormalStrength", 1f), material.GetFloat("_BlendDepth", 0.2f),
            material.GetFloat("_Brightness", 1f), material.Has("_WaterLevel") ? material.GetFloat("_WaterLevel") : -1e6f);
        // W tells whether the layer has a texture of its own: 1 if so, 0 if not. This must come
        // before Keep, which puts white into gaps or clears all four.
        for (int i = 0; i < 4; i++)
        {
            Vector4 mean = material.GetVector("_LayerMean" + i);
            values[4 + i] = mean with { W = _textures[2 + i] == null ? 0f : 1f };
        }
        values[8] = material.GetPlacement("_BaseMap");
        values[9] = new Vector4(1f / material.GetFloat("_GrainSize", 1f));
        if (_textures[10] != null)
            _features |= Features.GrainMap;
        Keep(2, (_features & Features.LayerMaps) != 0);
        Keep(6, (_features & Features.LayerNormals) != 0);
    }

    /// <summary>
    /// True if at least one of the four textures from the given unit on is set.
    /// </summary>
    private bool Any(int first) => _textures.AsSpan(first, 4).ContainsAnyExcept((Texture?)null);

    /// <summary>Four textures that are drawn with, a white one where one is missing; or none, so that none is sent to the card.</summary>
    private void Keep(int first, bool used)
    {
        foreach (ref Texture? texture in _textures.AsSpan(first, 4))
            texture = used ? texture ?? Texture.White : null;
    }

    private void Take(Material material, string[] names, int count)
    {
        // Clears all units first, so that nothing stays behind from a former shader that used more
        // of them.
        Array.Clear(_textures);
        for (int unit = 0; unit < count; unit++)
            _textures[unit] = material.GetTexture(names[unit]);
    }

    private static bool IsTranslucent(Material material) => material.GetFloat("_Surface") > 0f || material.Queue >= RenderQueue.FirstTranslucent;

    private static DrawRules RulesOf(Material material)
    {
        bool translucent = IsTranslucent(material);
        // Unless the material says otherwise, solid things write depth and translucent ones do
        // not.
        bool writes = material.GetFloat("_ZWrite", translucent ? 0f : 1f) > 0f;
        if (!translucent)
            return DrawRules.Solid with { WritesDepth = writes, Culls = material.GetFloat("_Cull", 2f) > 0f };
        BlendFactor source = (BlendFactor)material.GetFloat("_SrcBlend", (float)BlendFactor.SrcAlpha);
        BlendFactor target = (BlendFactor)material.GetFloat("_DstBlend", (float)BlendFactor.OneMinusSrcAlpha);
        // Alpha has its own factors so that coverage adds up: 0.5 over 0.5 gives 0.5 + 0.5 * 0.5 =
        // 0.75. With an additive target, alpha is simply added too.
        return new DrawRules(true, source, target, BlendFactor.One, target == BlendFactor.One ? BlendFactor.One : BlendFactor.OneMinusSrcAlpha,
            material.GetFloat("_ZTest", 1f) > 0f, writes, material.GetFloat("_Cull", 2f) > 0f, false);
    }

    public void Delete() => graphics.Gl.DeleteBuffer(_values);
}
