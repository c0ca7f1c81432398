/*
 * Builds the small meshes of a fight and of the player's orders: projectiles, health bars, digits
 * and ground rings. Bars and digits are flat quads in the plane z = 0, wound in the same order so
 * that they face the same way. Projectiles fly towards +z. Sizes are mostly about one unit, so the
 * real size has to come from the transform they are drawn with.
 */
namespace Drovnik;

// Shots, bars, numbers, and the rings on the ground.
public sealed partial class ModelLibrary
{
    /// <summary>Three columns by five rows, from the top left.</summary>
    private static readonly string[] DigitBitmaps =
    [
        "111101101101111", "010110010010111", "111001111100111", "111001111001111", "101101111001001",
        "111100111001111", "111100111101111", "111001010010010", "111101111101111", "111101111001111",
    ];

    private static Mesh BuildBolt(TeamPalette p, string suffix)
    {
        MeshBuilder b = new();
        // Shaft and cones overlap a little: the shaft spans z = -0.55 to 0.35, the tip starts at
        // 0.325 and the tail cone at -0.53.
        b.Cylinder((0.34, 0.9, 0.34), (0, 0, -0.1), 6, p.Bolt, p.Bolt, LengthWise);
        b.Cone((0.34, 0.55, 0.34), (0, 0, 0.6), 6, Pal.Flash, LengthWise);
        b.Cone((0.46, 0.5, 0.46), (0, 0, -0.78), 6, Pal.Flash, (-90, 0, 0));
        for (int k = 0; k < 3; k++)
            b.Box((0.9, 0.06, 0.34), (0, 0, -0.42), p.Bolt, (0, 0, 120 * k));
        return b.ToMesh("Dvk_Bolt" + suffix);
    }

    /// <summary>Two crossed strips from the head at the origin back to z = -1, seen from all sides.</summary>
    private static Mesh BuildTracer(TeamPalette p, string suffix)
    {
        MeshBuilder b = new();
        foreach (Vector3 across in (Vector3[])[Vector3.UnitX, Vector3.UnitY])
        {
            // One unit wide at the head and 0.12 at the tail. Each strip is added twice with its
            // corners in reverse order, as a quad shows only one side.
            Vector3 left = -0.5f * across, right = 0.5f * across, tail = -Vector3.UnitZ;
            Vector3 tailRight = tail + 0.06f * across, tailLeft = tail - 0.06f * across;
            b.Quad(left, right, tailRight, tailLeft, p.Bolt);
            b.Quad(tailLeft, tailRight, right, left, p.Bolt);
        }
        return b.ToMesh("Dvk_Tracer" + suffix);
    }

    /// <summary>Its left edge stands on x = 0, so that a narrower one is shorter on the right.</summary>
    private static Mesh BuildHealthBar(int colour, string name)
    {
        MeshBuilder b = new();
        b.Quad(new(0, -0.5f, 0), new(0, 0.5f, 0), new(1, 0.5f, 0), new(1, -0.5f, 0), colour);
        return b.ToMesh(name);
    }

    /// <summary>
    /// Digit must be 0 to 9, as it indexes DigitBitmaps directly. Neighbouring filled cells of a
    /// row become one quad: "111" gives a single one from x = -0.3 to 0.3, "101" gives two.
    /// </summary>
    private static Mesh BuildDigit(int digit, int colour)
    {
        MeshBuilder b = new();
        ReadOnlySpan<char> cells = DigitBitmaps[digit];
        for (int row = 0; row < 5; row++)
            for (int from = 0; from < 3;)
            {
                int to = from;
                while (to < 3 && cells[row * 3 + to] == '1')
                    to++;
                if (to > from)
                {
                    // Cells are 0.2 square and row 0 is the top one, from y = 0.3 to 0.5; row 4
                    // ends at -0.5, so the digit is centred on its origin.
                    float left = -0.3f + 0.2f * from, right = -0.3f + 0.2f * to, low = 0.3f - 0.2f * row, high = low + 0.2f;
                    b.Quad(new(left, low, 0), new(left, high, 0), new(right, high, 0), new(right, low, 0), colour);
                }
                // The cell at to is either empty or past the end of the row, so it can be skipped.
                // This also moves on when no run was found.
                from = to + 1;
            }
        return b.ToMesh($"Dvk_Digit{digit}_{colour}");
    }

    /// <summary>Four arcs with gaps between them.</summary>
    private static Mesh BuildSelectionRing() => BuildArcs("Dvk_SelectionRing", 0.64f);

    /// <summary>Finer, since it is drawn much larger.</summary>
    private static Mesh BuildBuildingRing() => BuildArcs("Dvk_BuildingRing", 0.92f);

    private static Mesh BuildArcs(string name, float inner)
    {
        MeshBuilder b = new();
        // An arc covers 0.19 of a turn and the next starts a quarter turn later, which leaves gaps
        // of 0.06, about 22 degrees.
        for (int k = 0; k < 4; k++)
            b.Ring(Matrix4x4.Identity, inner, 40, Pal.White, 0.19f, 0.03f + 0.25f * k);
        return b.ToMesh(name);
    }

    private static Mesh BuildOrderMarker()
    {
        MeshBuilder b = new();
        b.Ring(1, 0.7, (0, 0, 0), 32, Pal.White);
        b.Ring(0.42, 0.5, (0, 0, 0), 24, Pal.White);
        return b.ToMesh("Dvk_OrderMarker");
    }
}
