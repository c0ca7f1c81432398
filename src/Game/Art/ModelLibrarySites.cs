/*
 * Produces the meshes shown while a building is placed, built or destroyed. Each method fills its
 * own MeshBuilder and takes no side or seed, so repeated calls give the same shape. Pieces are
 * laid out about the origin to end at 0.5, which makes a scale factor equal to the finished width;
 * the pad and edge share AddFlatBar for their flat white quads.
 */
namespace Drovnik;

/// <summary>
/// What every building site, ruin and placement ghost shares, whatever the building: models of size 1 in neutral colours,
/// stretched over a footprint or a radius by whoever shows them.
/// </summary>
public sealed partial class ModelLibrary
{
    private static Mesh BuildFoundation()
    {
        MeshBuilder b = new();
        // The block is centred on the origin, so it runs from -0.5 to 0.5 and half of it lies
        // below the level it is placed at.
        b.Taper((1, 1, 1), (0, 0, 0), (0.96, 0.96), Pal.Concrete, Pal.RockMid);
        return b.ToMesh("Dvk_Foundation");
    }

    private static Mesh BuildScaffold()
    {
        MeshBuilder b = new();
        foreach (int sx in Pair)
            foreach (int sz in Pair)
                b.Box((0.06, 1, 0.06), (0.46 * sx, 0.5, 0.46 * sz), Pal.Accent);
        // Rails are 0.92 long, twice the posts' offset of 0.46, so they end on the post centres.
        foreach (double y in (double[])[0.42, 0.84])
        {
            foreach (int k in Pair)
                b.Box((0.045, 0.045, 0.92), (0.46 * k, y, 0), Pal.AccentDark);
            foreach (int k in Pair)
                b.Box((0.92, 0.045, 0.045), (0, y, 0.46 * k), Pal.AccentDark);
        }
        return b.ToMesh("Dvk_Scaffold");
    }

    private static Mesh BuildStructureRubble()
    {
        MeshBuilder b = new();
        Noise.Rng random = new(4471);
        b.Disc(1.15, (0, 0.01, 0), 12, Pal.Scorch);
        for (int n = 0; n < 9; n++)
        {
            (float sin, float cos) = MathF.SinCos(random.Range(0, MathF.Tau));
            // These draws share one sequence with the bars below; adding one, or a tenth chunk,
            // changes whatever is drawn later.
            float distance = random.Range(0.06f, 0.42f);
            float y = random.Range(0.03f, 0.1f);
            float width = random.Range(0.12f, 0.34f);
            Triple turn = (random.Range(-16f, 16f), random.Range(0f, 360f), random.Range(-16f, 16f));
            float thickness = random.Range(0.05f, 0.16f);
            float length = width * random.Range(0.6f, 1.3f);
            b.Taper((width, thickness, length), (distance * cos, y, distance * sin), (0.85, 0.85),
                n % 3 == 0 ? Pal.Rubble : Pal.Concrete, Pal.RockDark, turn);
        }
        for (int i = 0; i < 4; i++)
        {
            // Radians: 0.4, 2.1, 3.8 and 5.5, about 97 degrees apart, so the four bars spread
            // round the heap without forming a square. The yaw needs the same angle in degrees.
            double angle = 1.7 * i + 0.4;
            b.Box((0.035, 0.5, 0.035), (0.3 * Math.Cos(angle), 0.12, 0.3 * Math.Sin(angle)), Pal.MetalDark,
                (random.Range(24f, 62f), angle * 180 / Math.PI, 0));
        }
        b.Blob((0.5, 0.26, 0.5), (0.05, 0.14, -0.05), Pal.Rubble, 0.3, 613, (0, 40, 0));
        return b.ToMesh("Dvk_StructureRubble");
    }

    private static Mesh BuildFootprintPad()
    {
        MeshBuilder b = new();
        AddFlatBar(b, (0, 0, 0), 1, 1);
        return b.ToMesh("Dvk_FootprintPad");
    }

    private static Mesh BuildFootprintEdge()
    {
        MeshBuilder b = new();
        // A bar 0.035 wide centred at 0.4825 ends at exactly 0.5, as do the corner squares with
        // 0.44 + 0.06. Widths stretch with the model.
        foreach (int k in (int[])[1, -1])
            AddFlatBar(b, (0, 0, 0.4825 * k), 1, 0.035);
        foreach (int k in (int[])[1, -1])
            AddFlatBar(b, (0.4825 * k, 0, 0), 0.035, 1);
        foreach (int sx in Pair)
            foreach (int sz in Pair)
                AddFlatBar(b, (0.44 * sx, 0, 0.44 * sz), 0.12, 0.12);
        return b.ToMesh("Dvk_FootprintEdge");
    }

    /// <summary>A dashed upright band, seen from inside and outside.</summary>
    private static Mesh BuildRadiusRing()
    {
        const int Dashes = 52;
        const float Bottom = -0.6f, Top = 1.1f;
        MeshBuilder b = new();
        for (int i = 0; i < Dashes; i++)
        {
            (float Sin, float Cos) from = MathF.SinCos(MathF.Tau * i / Dashes);
            (float Sin, float Cos) to = MathF.SinCos(MathF.Tau * (i + 0.4f) / Dashes);
            // The radius is 0.5, so the scale to apply is the diameter. Each dash fills 0.4 of a
            // step of 360 / 52 degrees, about 2.8 of 6.9.
            Vector3 fromBottom = new(0.5f * from.Cos, Bottom, 0.5f * from.Sin), fromTop = fromBottom with { Y = Top };
            Vector3 toBottom = new(0.5f * to.Cos, Bottom, 0.5f * to.Sin), toTop = toBottom with { Y = Top };
            b.Quad(fromBottom, fromTop, toTop, toBottom, Pal.White);
            b.Quad(toBottom, toTop, fromTop, fromBottom, Pal.White);
        }
        return b.ToMesh("Dvk_RadiusRing");
    }
}
