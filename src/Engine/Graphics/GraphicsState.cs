/*
 * Spares the device calls that would change nothing. DrawRules gathers the settings for blending,
 * depth and culling into one comparable value, and GraphicsState keeps the last rules, program,
 * vertex array, textures and uniform buffers, passing on only differences. This works only while
 * its memory matches the device, so code that goes past it must call Forget or restore what it
 * changed.
 */
namespace Drovnik.Engine;

/// <summary>How triangles meet the picture. Compared as a whole, so that an unchanged one costs nothing.</summary>
internal readonly record struct DrawRules(
    bool Blends, BlendFactor Source, BlendFactor Target, BlendFactor AlphaSource, BlendFactor AlphaTarget,
    bool TestsDepth, bool WritesDepth, bool Culls, bool Mirrored)
{
    public static readonly DrawRules Solid = new(false, BlendFactor.One, BlendFactor.Zero, BlendFactor.One, BlendFactor.Zero, true, true, true, false);
    public static readonly DrawRules FullScreen = Solid with { TestsDepth = false, WritesDepth = false, Culls = false };
    public static readonly DrawRules Interface = FullScreen with
    {
        Blends = true,
        Source = BlendFactor.SrcAlpha,
        Target = BlendFactor.OneMinusSrcAlpha,
        AlphaTarget = BlendFactor.OneMinusSrcAlpha,
    };
}

/// <summary>Remembers what the device was told last and leaves out what would change nothing.</summary>
internal sealed class GraphicsState(GlDevice gl)
{
    /// <summary>
    /// Unit numbers index the array directly, so they must stay below this.
    /// </summary>
    private const int Units = 16;

    private readonly uint[] _textures = new uint[Units];
    private readonly uint[] _uniforms = new uint[8];
    /// <summary>
    /// Means something only while _rulesKnown is true.
    /// </summary>
    private DrawRules _rules;
    private bool _rulesKnown;
    private uint _program, _vertexArray;

    public void Use(uint program)
    {
        if (_program == program)
            return;
        _program = program;
        gl.UseProgram(program);
    }

    public void BindVertexArray(uint array)
    {
        if (_vertexArray == array)
            return;
        _vertexArray = array;
        gl.BindVertexArray(array);
    }

    public void BindTexture(int unit, uint texture, TextureShape shape = TextureShape.Flat)
    {
        // A skipped call also leaves the active unit as it was, so an upload cannot rely on it to
        // select the unit.
        if (_textures[unit] == texture)
            return;
        _textures[unit] = texture;
        gl.BindTexture(unit, texture, shape);
    }

    public void BindUniforms(uint slot, uint buffer)
    {
        if (_uniforms[slot] == buffer)
            return;
        _uniforms[slot] = buffer;
        gl.BindUniforms(slot, buffer);
    }

    public void Apply(in DrawRules rules)
    {
        DrawRules old = _rules;
        if (_rulesKnown && rules == old)
            return;
        _rules = rules;
        // Until the rules are known, each switch is sent whatever the old value says.
        if (!_rulesKnown || rules.Blends != old.Blends)
            gl.Blend(rules.Blends);
        // Not compared with the old factors, because those of rules without blending are
        // remembered but never sent. Going from Interface to Solid and back must send them again.
        if (rules.Blends)
            gl.BlendFactors(rules.Source, rules.Target, rules.AlphaSource, rules.AlphaTarget);
        if (!_rulesKnown || rules.TestsDepth != old.TestsDepth)
            gl.DepthTest(rules.TestsDepth);
        if (!_rulesKnown || rules.WritesDepth != old.WritesDepth)
            gl.DepthWrite(rules.WritesDepth);
        if (!_rulesKnown || rules.Culls != old.Culls)
            gl.Cull(rules.Culls);
        if (!_rulesKnown || rules.Mirrored != old.Mirrored)
            gl.FrontFace(clockwise: !rules.Mirrored);
        _rulesKnown = true;
    }

    /// <summary>After the device was used past this class, or something bound was deleted.</summary>
    public void Forget()
    {
        // A deleted object's number can be given to a new one, which would then look bound already
        // and be skipped.
        Array.Clear(_textures);
        Array.Clear(_uniforms);
        (_program, _vertexArray, _rulesKnown) = (0, 0, false);
    }
}
