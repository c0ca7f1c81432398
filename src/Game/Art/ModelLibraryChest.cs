/*
 * Builds the reward chest as two meshes, an open body filled with coins and an arched lid.
 * BuildChestBody sets its boxes round ChestMiddle and lets Gold add the coins to the same builder;
 * BuildChestLid gets its boards from Stave and its closed ends from LidEnd, which both take their
 * points from OnArch. The body stands on y = 0, while the lid has the hinge line as its origin and
 * reaches towards +z. The constants are shared by both halves, so a change of size there keeps
 * them fitting.
 */
namespace Drovnik;

// The chest of rewards: planks and brass, full of gold.
public sealed partial class ModelLibrary
{
    /// <summary>
    /// LidHeight comes on top of ChestHeight, so the wood of the closed chest is 0.66 + 0.34 = 1
    /// metre high.
    /// </summary>
    private const double ChestWidth = 1.26, ChestDepth = 0.74, ChestHeight = 0.66, LidHeight = 0.34, Plank = 0.06;
    /// <summary>Its back stands at z = -0.425, under the hinge.</summary>
    private const double ChestMiddle = ChestDepth / 2 - 0.425;

    private static Mesh BuildChestBody()
    {
        MeshBuilder b = new();
        // Front and side lead to the middle of the boards, half a plank inside the outer faces:
        // 0.37 - 0.03 = 0.34 and 0.63 - 0.03 = 0.6.
        double front = ChestDepth / 2 - Plank / 2, side = ChestWidth / 2 - Plank / 2, plankHeight = ChestHeight / 3;
        b.Box((ChestWidth - 0.02, 0.08, ChestDepth - 0.02), (0, 0.04, ChestMiddle), Pal.CrateWoodDark);
        for (int i = 0; i < 3; i++)
        {
            int wood = i % 2 == 0 ? Pal.CrateWood : Pal.Bark;
            // The rows have their middles at 0.11, 0.33 and 0.55; boards 0.012 lower than a row
            // leave a thin seam.
            double y = plankHeight * (i + 0.5);
            foreach (int s in Pair)
            {
                b.Box((ChestWidth, plankHeight - 0.012, Plank), (0, y, ChestMiddle + front * s), wood);
                // Two planks shorter than the chest is deep, so that the end boards fit between
                // front and back without overlapping them.
                b.Box((Plank, plankHeight - 0.012, ChestDepth - 2 * Plank), (side * s, y, ChestMiddle), wood);
            }
        }

        // Edges and straps of brass, with rivets.
        foreach (int s in Pair)
        {
            b.Box((ChestWidth + 0.05, 0.07, 0.05), (0, 0.035, ChestMiddle + s * (ChestDepth / 2 + 0.005)), Pal.Brass);
            b.Box((ChestWidth + 0.05, 0.05, 0.05), (0, ChestHeight - 0.025, ChestMiddle + s * (ChestDepth / 2 + 0.005)), Pal.Brass);
            b.Box((0.05, 0.07, ChestDepth), (s * (ChestWidth / 2 + 0.005), 0.035, ChestMiddle), Pal.Brass);
            b.Box((0.05, 0.05, ChestDepth), (s * (ChestWidth / 2 + 0.005), ChestHeight - 0.025, ChestMiddle), Pal.Brass);
            foreach (int end in Pair)
            {
                b.Box((0.11, ChestHeight, 0.03), (0.42 * s, ChestHeight / 2, ChestMiddle + end * (ChestDepth / 2 + 0.015)), Pal.Brass);
                b.Box((0.1, ChestHeight + 0.01, 0.1), (s * (ChestWidth / 2 - 0.015), ChestHeight / 2, ChestMiddle + end * (ChestDepth / 2 - 0.015)), Pal.SteelDark);
                for (int i = 0; i < 3; i++)
                    b.Blob((0.045, 0.045, 0.03), (0.42 * s, 0.15 + 0.18 * i, ChestMiddle + end * (ChestDepth / 2 + 0.035)), Pal.SteelDark, 0, 1);
            }
        }
        b.Box((0.26, 0.24, 0.05), (0, 0.5, ChestMiddle + ChestDepth / 2 + 0.03), Pal.Brass);
        // The keyhole reaches 0.07 out from the chest and the plate only 0.055, so the black stays
        // visible.
        b.Cylinder((0.07, 0.02, 0.07), (0, 0.52, ChestMiddle + ChestDepth / 2 + 0.06), 10, Pal.Black, Pal.Black, LengthWise);
        b.Box((0.03, 0.09, 0.02), (0, 0.46, ChestMiddle + ChestDepth / 2 + 0.06), Pal.Black);

        Gold(b);
        return b.ToMesh("Dvk_ChestBody");
    }

    /// <summary>A heap of coins that shows once the lid is up.</summary>
    private static void Gold(MeshBuilder b)
    {
        b.Blob((ChestWidth - 0.2, 0.42, ChestDepth - 0.18), (0, 0.42, ChestMiddle), Pal.Brass, 0.1, 71);
        Noise.Rng random = new(72);
        for (int i = 0; i < 46; i++)
        {
            float x = random.Range(-0.52f, 0.52f), z = random.Range(-0.25f, 0.25f);
            // The coins follow a dome: 0.62 high in the middle and about 0.47 at x = 0.52, z =
            // 0.25, so their middles stay below the rim at 0.66.
            double y = 0.62 - 0.34 * x * x - 0.9 * z * z;
            b.Cylinder((0.13, 0.025, 0.13), (x, y, ChestMiddle + z), 10, Pal.Brass, i % 3 == 0 ? Pal.Accent : Pal.Brass,
                (random.Range(-35f, 35f), 0, random.Range(-35f, 35f)));
        }
    }

    /// <summary>Half a barrel, from its hinge towards the front.</summary>
    private static Mesh BuildChestLid()
    {
        const int staves = 8;
        MeshBuilder b = new();
        for (int i = 0; i < staves; i++)
        {
            Stave(b, i, staves, ChestWidth, 0, 0, Plank, i % 2 == 0 ? Pal.CrateWood : Pal.Bark);
            foreach (int s in Pair)
            {
                Stave(b, i, staves, 0.11, 0.42 * s, 0.025, 0.03, Pal.Brass);
                Stave(b, i, staves, 0.07, s * (ChestWidth / 2 - 0.01), 0.02, 0.05, Pal.SteelDark);
            }
        }
        foreach (int s in Pair)
        {
            // Each end has two faces, one seen from outside and one from inside the open lid,
            // hence the opposite facing.
            LidEnd(b, s * (ChestWidth / 2 - 0.01), facing: s);
            LidEnd(b, s * (ChestWidth / 2 - Plank), facing: -s);
            // The factor 1 + s puts one strip at the hinge, z = 0, and the other at the front, z =
            // ChestDepth.
            b.Box((ChestWidth + 0.05, 0.06, 0.05), (0, 0.03, ChestDepth / 2 * (1 + s) + 0.005 * s), Pal.Brass);
            b.Box((0.05, 0.06, ChestDepth), (s * (ChestWidth / 2 + 0.005), 0.03, ChestDepth / 2), Pal.Brass);
        }
        b.Box((0.16, 0.2, 0.05), (0, 0.01, ChestDepth + 0.06), Pal.Steel);
        return b.ToMesh("Dvk_ChestLid");
    }

    /// <summary>One of the boards that the lid's arch is made of, <paramref name="lift"/> metres outside it.</summary>
    private static void Stave(MeshBuilder b, int index, int count, double width, double x, double lift, double thickness, int colour)
    {
        (double fromY, double fromZ) = OnArch(index, count, lift - thickness / 2);
        (double toY, double toZ) = OnArch(index + 1, count, lift - thickness / 2);
        // The board lies along the chord between two arch points, with 0.012 added to close the
        // joints at the bends. The first wooden one rises 0.119 over a run of 0.026, so it is
        // tilted by about -78 degrees; a negative turn about x lifts the end towards +z.
        double rise = toY - fromY, run = toZ - fromZ;
        b.Box((width, thickness, Math.Sqrt(rise * rise + run * run) + 0.012), (x, (fromY + toY) / 2, (fromZ + toZ) / 2), colour,
            (-Math.Atan2(rise, run) * 180 / Math.PI, 0, 0));
    }

    private static (double Y, double Z) OnArch(int index, int count, double lift)
    {
        (double sin, double cos) = Math.SinCos(Math.PI * index / count);
        // Half an ellipse: index 0 is at the hinge, the middle is LidHeight up, and index = count
        // is at the front edge. A negative lift shrinks it on all sides.
        return ((LidHeight + lift) * sin, ChestDepth / 2 - (ChestDepth / 2 + lift) * cos);
    }

    /// <summary>
    /// A fan of triangles round the middle of the lower edge. Facing swaps the two arch points,
    /// which reverses the winding and so the side the face is seen from.
    /// </summary>
    private static void LidEnd(MeshBuilder b, double x, int facing)
    {
        const int steps = 8;
        for (int i = 0; i < steps; i++)
        {
            (double fromY, double fromZ) = OnArch(facing > 0 ? i : i + 1, steps, -0.01);
            (double toY, double toZ) = OnArch(facing > 0 ? i + 1 : i, steps, -0.01);
            b.Tri((Triple)(x, 0, ChestDepth / 2), (Triple)(x, fromY, fromZ), (Triple)(x, toY, toZ), Pal.Bark);
        }
    }
}
