/*
 * Gathers the constants that shaders read for a frame. Of fills camera, ambient light and fog and
 * leaves the rest zero; SetSun then adds the sun and its cookie, and shadow fields are left to the
 * caller. Order and size of the fields are the contract with the shader block, so a change here
 * needs the same change there.
 */
using System.Runtime.InteropServices;

namespace Drovnik.Engine;

/// <summary>The block "Frame" of the shaders, field by field.</summary>
[StructLayout(LayoutKind.Sequential)]
internal struct FrameValues
{
    public Matrix4x4 ViewProjection;
    public Vector4 CameraPosition, CameraForward;
    public Vector4 SunDirection, SunColor;
    public Vector4 AmbientSky, AmbientEquator, AmbientGround;
    public Vector4 FogColor, FogRange;
    public Vector4 CookieU, CookieV;
    public Vector4 ShadowRange, CascadeEnds, CascadeTexels;
    public Matrix4x4 Cascade0, Cascade1, Cascade2, Cascade3;

    public static FrameValues Of(Camera camera)
    {
        FrameValues values = new()
        {
            ViewProjection = camera.View * camera.Projection,
            CameraPosition = new Vector4(camera.Owner.Position, 1f),
            CameraForward = new Vector4(camera.Owner.Forward, 0f),
            AmbientSky = RenderSettings.AmbientSky.ToLinear() * RenderSettings.AmbientIntensity,
            AmbientEquator = RenderSettings.AmbientEquator.ToLinear() * RenderSettings.AmbientIntensity,
            AmbientGround = RenderSettings.AmbientGround.ToLinear() * RenderSettings.AmbientIntensity,
            FogColor = RenderSettings.FogColor.ToLinear(),
        };
        // The floor keeps 1 / depth finite when the fog ends at or before its start. From 10 to 60
        // the factor is 0.02.
        float depth = MathF.Max(0.01f, RenderSettings.FogEnd - RenderSettings.FogStart);
        // The remainder is taken in double before the cast, so the float stays below 3600 and
        // keeps its fine steps.
        values.FogRange = new Vector4(RenderSettings.FogStart, 1f / depth, (float)(Time.UnscaledNow % 3600.0), RenderSettings.Fog ? 1f : 0f);
        return values;
    }

    public void SetSun(SunLight sun)
    {
        SunDirection = new Vector4(-sun.Owner.Forward, sun.ShadowStrength);
        SunColor = sun.Color.ToLinear() * sun.Intensity;
        // Dividing by the size makes one cookie span 1, and the 0.5 below centres it: at size 10
        // without offset, 5 units along Right gives 0.5 + 0.5 = 1, the edge.
        Vector3 right = sun.Owner.Right / sun.CookieSize.X, up = sun.Owner.Up / sun.CookieSize.Y;
        CookieU = new Vector4(right, sun.CookieOffset.X / sun.CookieSize.X + 0.5f);
        CookieV = new Vector4(up, sun.CookieOffset.Y / sun.CookieSize.Y + 0.5f);
    }
}
