/*
 * Lends a camera a half-float picture with depth to draw light into, then draws that picture over
 * the window or the camera's target with exposure, glow, vignette and grading applied. SceneFor
 * comes first; the caller draws into the picture, resolves it and hands it to Finish. Pictures
 * outlive the frame and are shared by cameras that ask for the same size and samples, so one
 * camera must be finished before the next begins.
 */
using System.Runtime.InteropServices;

namespace Drovnik.Engine;

/// <summary>Holds the pictures that cameras draw light into, and turns them into the colours of the screen.</summary>
internal sealed class PictureFinisher(Graphics graphics)
{
    [StructLayout(LayoutKind.Sequential)]
    private struct Values
    {
        /// <summary>
        /// Copied byte for byte into the uniform buffer, so the order here is the order the shader
        /// reads. Whole Vector4s leave no gaps between the fields.
        /// </summary>
        public Vector4 Exposure, GlowTint, Vignette, VignetteShape;
    }

    /// <summary>Those in use; a camera asks for its size and samples.</summary>
    private readonly List<(Framebuffer Picture, int LastFrame)> _pictures = [];
    private readonly ColorGrading _grading = new(graphics);
    private readonly Glow _glow = new(graphics);
    private readonly uint _block = graphics.Gl.CreateBuffer();

    /// <summary>The picture to draw light into, with depth.</summary>
    public Framebuffer SceneFor(Camera camera, int width, int height)
    {
        // Only window cameras are scaled: 1920 wide at a scale of 0.5 gives 960, and Finish
        // stretches it over the full window.
        float scale = camera.Target == null ? Math.Clamp(Quality.RenderScale, 0.3f, 1f) : 1f;
        int samples = !camera.Multisampling ? 1 : camera.Target?.Samples ?? Quality.Samples;
        return Find(Math.Max(1, (int)(width * scale)), Math.Max(1, (int)(height * scale)), samples);
    }

    private Framebuffer Find(int width, int height, int samples)
    {
        // Clamped before the search, so that a request above the device's limit is compared with
        // the number a kept picture was made with.
        samples = Math.Clamp(samples, 1, graphics.Gl.MaxSamples);
        Framebuffer? found = null;
        // Backwards, because RemoveAt shifts the later entries. The loop goes on after a match so
        // that stale pictures are still deleted.
        for (int i = _pictures.Count - 1; i >= 0; i--)
        {
            (Framebuffer picture, int lastFrame) = _pictures[i];
            if (picture.Width == width && picture.Height == height && picture.Samples == samples)
            {
                found = picture;
                _pictures[i] = (picture, Time.Frame);
            }
            else if (Time.Frame - lastFrame > 1) // at once: a window that is being resized needs a new one each frame
            {
                // A picture last used in frame 10 survives frame 11 and goes at the first search
                // in frame 12.
                picture.Delete();
                _pictures.RemoveAt(i);
            }
        }
        if (found != null)
            return found;
        found = new Framebuffer(graphics, width, height, PixelLayout.Half4, depth: true, samples);
        _pictures.Add((found, Time.Frame));
        return found;
    }

    /// <summary>Onto the window, or into the camera's target.</summary>
    public void Finish(Framebuffer light, Camera camera, Scene scene, int width, int height)
    {
        PostValues post = camera.PostProcessing ? PostValues.Merged(scene.Rendering.Volumes) : PostValues.Plain;
        Features features = Features.None;
        // An exposure of 1 doubles the light (2 to the power 1), and dithering is scaled to one
        // step of an 8-bit channel.
        Values values = new()
        {
            Exposure = new Vector4(MathF.Pow(2f, post.Exposure), post.BloomIntensity, 1f / ColorGrading.Size, camera.Dithering ? 1f / 255f : 0f),
            GlowTint = post.BloomTint.ToLinear(),
            Vignette = post.VignetteColor.ToLinear() with { W = post.VignetteIntensity * 3f },
            VignetteShape = new Vector4(post.VignetteSmoothness * 5f, 0, 0, 0),
        };
        // Values outside grading are levelled first, so a volume that sets nothing but exposure or
        // bloom does not switch grading on.
        if (post.GradingOnly() != PostValues.Plain.GradingOnly())
            features |= Features.Grading;
        if (post.VignetteIntensity > 0f)
            features |= Features.Vignette;
        uint glow = 0;
        if (post.BloomIntensity > 0f)
        {
            features |= Features.Glow;
            // Runs before the output is bound below, so it may leave another frame buffer bound.
            glow = _glow.Draw(light, post);
        }
        graphics.Gl.FillUniforms<Values>(_block, new ReadOnlySpan<Values>(in values));

        if (camera.Target is { } target)
            GpuTarget.Of(target, graphics).Finished.Bind();
        else
        {
            graphics.Gl.BindFramebuffer(0);
            graphics.Gl.Viewport(0, 0, width, height);
        }
        graphics.State.Apply(DrawRules.FullScreen);
        graphics.State.BindTexture(0, light.Texture);
        // Units 0, 1 and 2 follow the order of TextureUnits.Finish: scene, glow, grading.
        if (glow != 0)
            graphics.State.BindTexture(1, glow);
        if ((features & Features.Grading) != 0)
            _grading.Bind(post, unit: 2);
        graphics.State.BindUniforms(UniformSlots.Pass, _block);
        graphics.State.Use(graphics.Programs.Get("finish", features));
        graphics.Gl.DrawFullScreen();
        graphics.Counted.DrawCalls++;
    }
}
