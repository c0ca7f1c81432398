namespace Drovnik.Engine;

/// <summary>The queues in which things are drawn. From 2500 up they are translucent: by queue, then order, then back to front.</summary>
public static class RenderQueue
{
    public const int Sky = 1000, Opaque = 2000, Transparent = 3000;
    public const int FirstTranslucent = 2500;
}

/// <summary>How a surface answers to light. The names that <see cref="Find"/> knows are "Lit", "Unlit" and "Drovnik/Terrain".</summary>
public sealed class Shader
{
    public static readonly Shader Lit = new("Lit"), Unlit = new("Unlit"), Terrain = new("Drovnik/Terrain");

    private Shader(string name) => Name = name;

    public string Name { get; }

    /// <summary>Null when there is none of that name.</summary>
    public static Shader? Find(string name) => name == Lit.Name ? Lit : name == Unlit.Name ? Unlit : name == Terrain.Name ? Terrain : null;
}

/// <summary>
/// A shader with its values, by name ("_BaseColor", "_Smoothness", ...). Colours are sRGB; "_EmissionColor" and vectors are linear.
/// </summary>
public sealed class Material : Asset
{
    private readonly Dictionary<string, Vector4> _values;
    private readonly Dictionary<string, Texture?> _textures;
    private readonly Dictionary<string, Vector4> _placements;
    private readonly HashSet<string> _keywords;

    public Material(string name, Shader shader) : base(name)
    {
        Shader = shader;
        (_values, _textures, _placements, _keywords) = ([], [], [], []);
    }

    /// <summary>A copy of another with its own values.</summary>
    public Material(string name, Material like) : base(name)
    {
        Shader = like.Shader;
        Queue = like.Queue;
        Instancing = like.Instancing;
        (_values, _textures) = (new(like._values), new(like._textures));
        (_placements, _keywords) = (new(like._placements), new(like._keywords));
    }

    public Shader Shader { get; }
    public int Queue { get; set; } = RenderQueue.Opaque;
    public bool Instancing { get; set; } = true;

    /// <summary>Grows with each change.</summary>
    internal int Version { get; private set; }

    internal IEnumerable<string> Keywords => _keywords;
    internal IEnumerable<KeyValuePair<string, Vector4>> Values => _values;

    public bool Has(string name) => _values.ContainsKey(name) || _textures.ContainsKey(name);

    public float GetFloat(string name, float missing = 0f) => _values.TryGetValue(name, out Vector4 v) ? v.X : missing;
    public void SetFloat(string name, float value) => SetVector(name, new Vector4(value, 0, 0, 0));

    public Vector4 GetVector(string name, Vector4 missing = default) => _values.GetValueOrDefault(name, missing);

    public void SetVector(string name, Vector4 value)
    {
        if (_values.TryGetValue(name, out Vector4 old) && old == value)
            return;
        _values[name] = value;
        Version++;
    }

    public Color GetColor(string name)
    {
        Vector4 v = GetVector(name, Vector4.One);
        return new(v.X, v.Y, v.Z, v.W);
    }

    public void SetColor(string name, Color value) => SetVector(name, value.ToVector());

    public Texture? GetTexture(string name) => _textures.GetValueOrDefault(name);

    public void SetTexture(string name, Texture? texture)
    {
        if (_textures.TryGetValue(name, out Texture? old) && old == texture)
            return;
        _textures[name] = texture;
        Version++;
    }

    /// <summary>Scale (x, y) and offset (z, w) of a texture's coordinates.</summary>
    public Vector4 GetPlacement(string name) => _placements.GetValueOrDefault(name, new Vector4(1, 1, 0, 0));

    public void SetTextureScale(string name, Vector2 scale)
    {
        Vector4 old = GetPlacement(name);
        SetPlacement(name, new Vector4(scale.X, scale.Y, old.Z, old.W));
    }

    public void SetTextureOffset(string name, Vector2 offset)
    {
        Vector4 old = GetPlacement(name);
        SetPlacement(name, new Vector4(old.X, old.Y, offset.X, offset.Y));
    }

    private void SetPlacement(string name, Vector4 placement)
    {
        if (GetPlacement(name) == placement)
            return;
        _placements[name] = placement;
        Version++;
    }

    public bool IsKeywordOn(string keyword) => _keywords.Contains(keyword);

    public void SetKeyword(string keyword, bool on)
    {
        if (on ? _keywords.Add(keyword) : _keywords.Remove(keyword))
            Version++;
    }
}

/// <summary>Names of the blend factors that "_SrcBlend" and "_DstBlend" hold as numbers.</summary>
public enum BlendFactor
{
    Zero = 0,
    One = 1,
    DstColor = 2,
    SrcColor = 3,
    OneMinusDstColor = 4,
    SrcAlpha = 5,
    OneMinusSrcColor = 6,
    DstAlpha = 7,
    OneMinusDstAlpha = 8,
    SrcAlphaSaturate = 9,
    OneMinusSrcAlpha = 10,
}
