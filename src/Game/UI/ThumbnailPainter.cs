/*
 * Renders meshes in software into a small square picture with a transparent ground. Pixels clears
 * the buffers, turns the scene, lets Frame choose centre and scale, fills the triangles with a
 * depth test, adds the outline and averages down to the output size. The order matters: Draw
 * projects with what Frame has set, and Outline reads the depths that Draw has left. The buffers
 * belong to the painter and serve every picture, so use one painter on one thread at a time.
 */
namespace Drovnik;

/// <summary>Draws models into a small picture on the processor: flat shading from two lamps, and a dark outline.</summary>
/// <param name="outputSize">Pixels along each side.</param>
public sealed class ThumbnailPainter(int outputSize = 128)
{
    /// <summary>
    /// Reduce's factor of 0.25 is one over the square of this, so the two must change together.
    /// </summary>
    private const int Supersample = 2;
    /// <summary>Of the picture, for the larger half extent of what it shows.</summary>
    private const float FilledShare = 0.44f;
    /// <summary>
    /// Marks a pixel that nothing covers; being the largest float, it also lets the first triangle
    /// pass the depth test.
    /// </summary>
    private const float Empty = float.MaxValue;
    /// <summary>
    /// Directions towards the lamps as the viewer sees them, with negative Z towards the viewer.
    /// Both have length 1, so their dot product with a unit normal is the cosine of the angle.
    /// </summary>
    private static readonly Vector3 KeyLight = new(-0.4191625f, 0.7584846f, -0.4990030f), FillLight = new(0.7023922f, 0.2608885f, -0.6622555f);
    private static readonly Color32 OutlineColor = new(14, 16, 20);

    public readonly record struct Part(Mesh Mesh, Matrix4x4 Transform);

    /// <summary>Models seen from a yaw and a height above the horizon, degrees.</summary>
    public readonly record struct View(List<Part> Parts, float Yaw, float Pitch);

    private readonly int _renderSize = Supersample * outputSize;
    private readonly Color32[] _colors = new Color32[Supersample * Supersample * outputSize * outputSize];
    private readonly float[] _depths = new float[Supersample * Supersample * outputSize * outputSize];
    private readonly Color32[] _output = new Color32[outputSize * outputSize];
    private readonly List<int> _edge = [];

    private Matrix4x4 _view;
    private Vector3 _centre;
    private float _scale;

    /// <summary>Null when there is nothing to see.</summary>
    public Sprite? Paint(View view, string name) =>
        view.Parts.Count == 0 ? null : SpriteAtlas.Add(name, outputSize, outputSize, Pixels(view));

    /// <summary>On any thread; overwritten by the next picture.</summary>
    public Color32[] Pixels(View view)
    {
        // A cleared colour has alpha 0, which Reduce takes as empty.
        Array.Clear(_colors);
        Array.Fill(_depths, Empty);
        // The scene is turned instead of the viewer, hence the inverse of the viewer's rotation.
        _view = Matrix4x4.CreateFromQuaternion(Quaternion.Inverse(Numbers.Euler(view.Pitch, view.Yaw, 0f)));
        Frame(view.Parts);
        foreach (Part part in view.Parts)
            Draw(part);
        Outline();
        Reduce();
        return _output;
    }

    /// <summary>The larger of its two extents fills most of the picture.</summary>
    private void Frame(List<Part> parts)
    {
        Vector3 min = new(float.MaxValue), max = new(float.MinValue);
        foreach (Part part in parts)
        {
            Matrix4x4 toView = part.Transform * _view;
            Bounds box = part.Mesh.Bounds;
            for (int corner = 0; corner < 8; corner++)
            {
                // The three bits of the number choose the signs: corner 5, binary 101, gives (1,
                // -1, 1). All eight are needed, since after turning any of them may be the
                // outermost.
                Vector3 sign = new((corner & 1) * 2 - 1, (corner >> 1 & 1) * 2 - 1, (corner >> 2) * 2 - 1);
                Vector3 p = Vector3.Transform(box.Center + box.Extents * sign, toView);
                min = Vector3.Min(min, p);
                max = Vector3.Max(max, p);
            }
        }
        float half = MathF.Max(max.X - min.X, max.Y - min.Y) / 2f;
        // At 256 pixels and a half extent of 2 the scale is 56.32, so the larger extent covers 88
        // percent of the side and leaves room for the outline. An extent near zero counts as 1, or
        // the scale would explode.
        _scale = FilledShare * _renderSize / (half < 0.001f ? 1f : half);
        _centre = (min + max) / 2f;
    }

    private void Draw(in Part part)
    {
        Mesh mesh = part.Mesh;
        Matrix4x4 toView = part.Transform * _view;
        // The second set is used only when it has an entry for every vertex.
        Vector2[] uv = mesh.Uv2.Length == mesh.Positions.Length ? mesh.Uv2 : mesh.Uv;
        for (int i = 0; i < mesh.IndexCount; i += 3)
        {
            int first = mesh.Indices[i];
            Vector3 a = Vector3.Transform(mesh.Positions[first], toView), b = Vector3.Transform(mesh.Positions[mesh.Indices[i + 1]], toView);
            Vector3 c = Vector3.Transform(mesh.Positions[mesh.Indices[i + 2]], toView);
            Vector3 normal = Vector3.Cross(b - a, c - a);
            // Drops triangles too thin to have a direction, and those that face away; a front has
            // a normal with negative Z.
            if (normal.LengthSquared() < 1e-12f || normal.Z >= 0f)
                continue;
            // The first vertex colours the whole triangle; without a coordinate for it, the
            // triangle is grey.
            Color colour = first < uv.Length ? Swatch(uv[first]) : new Color(0.5f, 0.5f, 0.5f);
            Fill(Project(a), Project(b), Project(c), Shade(colour, Numbers.Normalize(normal)));
        }
    }

    private Vector3 Project(Vector3 p)
    {
        p -= _centre;
        // Y isn't flipped, so row 0 is the bottom of the model. Z stays unscaled, as depths are
        // only compared with one another.
        return new(_renderSize / 2f + p.X * _scale, _renderSize / 2f + p.Y * _scale, p.Z);
    }

    private static Color Swatch(Vector2 uv)
    {
        // The clamp puts a coordinate of exactly 1 into the last column instead of one beyond it.
        int column = Math.Clamp((int)MathF.Floor(uv.X * PaletteAtlas.Columns), 0, PaletteAtlas.Columns - 1);
        int row = Math.Clamp((int)MathF.Floor(uv.Y * PaletteAtlas.Rows), 0, PaletteAtlas.Rows - 1);
        return Pal.Get(column + PaletteAtlas.Columns * row);
    }

    private static Color32 Shade(Color colour, Vector3 normal)
    {
        // A face turned from both lamps keeps 0.4 of its colour. The key lamp head-on already
        // gives 1.06, hence the clamp below.
        float light = 0.4f + 0.66f * MathF.Max(0f, Vector3.Dot(normal, KeyLight)) + 0.18f * MathF.Max(0f, Vector3.Dot(normal, FillLight));
        byte Byte(float v) => (byte)(Numbers.Clamp01(v * light) * 255f);
        return new Color32(Byte(colour.R), Byte(colour.G), Byte(colour.B));
    }

    private void Fill(Vector3 a, Vector3 b, Vector3 c, Color32 colour)
    {
        // Twice the area, with a sign that depends on the winding. The shares are divided by it,
        // so the sign cancels out; a triangle seen edge-on would divide by zero and is left out.
        float area = (b.X - a.X) * (c.Y - a.Y) - (b.Y - a.Y) * (c.X - a.X);
        if (MathF.Abs(area) < 1e-6f)
            return;
        Vector3 min = Vector3.Min(a, Vector3.Min(b, c)), max = Vector3.Max(a, Vector3.Max(b, c));
        // Cut to the picture, so that the pixel index stays inside the buffers.
        int fromX = Math.Max(0, (int)MathF.Floor(min.X)), toX = Math.Min(_renderSize - 1, (int)MathF.Ceiling(max.X));
        int fromY = Math.Max(0, (int)MathF.Floor(min.Y)), toY = Math.Min(_renderSize - 1, (int)MathF.Ceiling(max.Y));
        for (int y = fromY; y <= toY; y++)
            for (int x = fromX; x <= toX; x++)
            {
                float px = x + 0.5f - a.X, py = y + 0.5f - a.Y;
                // The weights of the corners at the middle of the pixel: at corner b, shareB is 1
                // and the others are 0. A negative one means outside.
                float shareC = ((b.X - a.X) * py - (b.Y - a.Y) * px) / area, shareB = ((c.Y - a.Y) * px - (c.X - a.X) * py) / area;
                float shareA = 1f - shareB - shareC;
                if (shareA < 0f || shareB < 0f || shareC < 0f)
                    continue;
                float depth = shareA * a.Z + shareB * b.Z + shareC * c.Z;
                int pixel = y * _renderSize + x;
                // The smaller depth is nearer and wins; at equal depth the triangle drawn first
                // stays.
                if (depth >= _depths[pixel])
                    continue;
                _depths[pixel] = depth;
                _colors[pixel] = colour;
            }
    }

    private void Outline()
    {
        _edge.Clear();
        for (int y = 0; y < _renderSize; y++)
            for (int x = 0; x < _renderSize; x++)
                if (!Covered(x, y) && (Covered(x - 1, y) || Covered(x + 1, y) || Covered(x, y - 1) || Covered(x, y + 1)))
                    _edge.Add(y * _renderSize + x);
        // Only colours are written, not depths, so Covered still takes these pixels as empty and
        // the outline stays one render pixel wide.
        foreach (int pixel in _edge)
            _colors[pixel] = OutlineColor;
    }

    /// <summary>
    /// As uint, a negative coordinate becomes huge, so one comparison checks both ends; outside the
    /// picture counts as uncovered.
    /// </summary>
    private bool Covered(int x, int y) => (uint)x < _renderSize && (uint)y < _renderSize && _depths[y * _renderSize + x] != Empty;

    /// <summary>Edges become translucent and keep their colour.</summary>
    private void Reduce()
    {
        for (int y = 0; y < outputSize; y++)
            for (int x = 0; x < outputSize; x++)
            {
                float r = 0f, g = 0f, b = 0f, weight = 0f;
                for (int j = 0; j < Supersample; j++)
                    for (int i = 0; i < Supersample; i++)
                    {
                        Color32 c = _colors[(Supersample * y + j) * _renderSize + Supersample * x + i];
                        // Weighted by alpha, so that empty pixels don't darken the edge: two
                        // opaque ones with red 200 and two empty ones give red 200 at alpha 127.
                        float w = c.A / 255f;
                        (r, g, b, weight) = (r + c.R * w, g + c.G * w, b + c.B * w, weight + w);
                    }
                // A block with no weight would divide by zero, so it becomes fully transparent.
                _output[y * outputSize + x] = weight <= 0.0001f
                    ? default
                    : new Color32((byte)(r / weight), (byte)(g / weight), (byte)(b / weight), (byte)(weight * 0.25f * 255f));
            }
    }
}
