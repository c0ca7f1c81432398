/*
 * Builds the bloom texture in a chain of shrinking framebuffers. Draw first goes down, each level
 * reading the one before and the first reading the light picture, then goes back up, blending each
 * smaller level over the next larger one. Prepare keeps the chain until the size changes, so the
 * returned texture belongs to this class and is overwritten by the next Draw.
 */
using System.Runtime.InteropServices;

namespace Drovnik.Engine;

/// <summary>What is brighter than the screen can show shines into its surroundings: the picture made ever smaller, then added up again.</summary>
internal sealed class Glow(Graphics graphics)
{
    private const int MostLevels = 6, LeastHeight = 8;

    [StructLayout(LayoutKind.Sequential)]
    private struct Values
    {
        public Vector4 Texel;
        public Vector4 Threshold;
    }

    private readonly uint _block = graphics.Gl.CreateBuffer();
    private readonly List<Framebuffer> _levels = [];
    private (int, int) _size;

    /// <summary>The texture to add to the picture.</summary>
    public uint Draw(Framebuffer light, in PostValues post)
    {
        int first = Device.IsSoftwareRenderer && Quality.Samples == 1 ? 4 : 2;
        Prepare(light.Width / first, light.Height / first);
        uint source = light.Texture;
        (int width, int height) = (light.Width, light.Height);
        for (int i = 0; i < _levels.Count; i++)
        {
            Pass(_levels[i], source, width, height, i == 0 ? Features.FirstStep : Features.None, post, DrawRules.FullScreen);
            (source, width, height) = (_levels[i].Texture, _levels[i].Width, _levels[i].Height);
        }
        DrawRules over = DrawRules.Interface;
        // Must run from small to large, because level i + 1 has to hold its own sum before level i
        // reads it. With a single level the loop is skipped.
        for (int i = _levels.Count - 2; i >= 0; i--)
            Pass(_levels[i], _levels[i + 1].Texture, _levels[i + 1].Width, _levels[i + 1].Height, Features.Translucent, post, over);
        return _levels[0].Texture;
    }

    /// <summary>
    /// Width and height are those of the source, not of the target: Texel is the step between
    /// pixels being read.
    /// </summary>
    private void Pass(Framebuffer into, uint source, int width, int height, Features features, in PostValues post, in DrawRules rules)
    {
        into.Bind();
        Values values = new()
        {
            Texel = new Vector4(1f / width, 1f / height, post.BloomScatter, 0f),
            Threshold = new Vector4(Color.Linear(post.BloomThreshold), 0f, 0f, 0f),
        };
        graphics.Gl.FillUniforms<Values>(_block, new ReadOnlySpan<Values>(in values));
        graphics.State.BindUniforms(UniformSlots.Pass, _block);
        graphics.State.Apply(rules);
        graphics.State.BindTexture(0, source);
        graphics.State.Use(graphics.Programs.Get("glow", features));
        graphics.Gl.DrawFullScreen();
        graphics.Counted.DrawCalls++;
    }

    private void Prepare(int width, int height)
    {
        if (_size == (width, height))
            return;
        _size = (width, height);
        foreach (Framebuffer level in _levels)
            level.Delete();
        _levels.Clear();
        // Stops at six levels or when a side falls below 8: 960 x 540 gives heights 540, 270, 135,
        // 67, 33 and 16.
        for (int i = 0; i < MostLevels && height >= LeastHeight && width >= LeastHeight; i++, width /= 2, height /= 2)
            _levels.Add(new Framebuffer(graphics, width, height, PixelLayout.Half4));
        // Draw returns level 0, so a tiny picture still gets one level of at least 1 x 1.
        if (_levels.Count == 0)
            _levels.Add(new Framebuffer(graphics, Math.Max(1, width), Math.Max(1, height), PixelLayout.Half4));
    }
}
