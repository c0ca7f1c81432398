/*
 * Fills the building registry, sends vehicles across the field and times the buildings in two
 * separate ways. The first 1800 steps only warm up. In the next 1800 a probe collects the time of
 * the buildings inside the host's step, while a stopwatch times extra PushOut calls made after it.
 * Both sums are divided by the measured steps alone.
 */
using System.Diagnostics;

namespace Drovnik.Bench;

/// <summary>
/// Ninety-six buildings of six sides at work, with vehicles driving among them: what the buildings cost a step, and what
/// keeping the vehicles out of them does.
/// </summary>
internal static class BaseMeter
{
    private const float Step = 1 / 60f;
    private const int Steps = 1800;

    private static readonly BuildingKind[] Mix =
    [
        BuildingKind.PowerPlant, BuildingKind.PowerPlant, BuildingKind.PowerPlant, BuildingKind.Barracks, BuildingKind.WarFactory,
        BuildingKind.SupplyDepot, BuildingKind.OreDrill, BuildingKind.MachineGunNest, BuildingKind.AntiTankPost, BuildingKind.SamSite,
        BuildingKind.RadarStation, BuildingKind.PowerPlant,
    ];

    public static void Run(int vehicles)
    {
        using HeadlessHost host = new();
        BattleStage stage = new(null, new SceneObject("Camera").Add<Camera>(), 0);
        BuildingRegistry buildings = stage.AddBuildings();
        UnitSpawnContext context = stage.Context;
        for (int i = 0; i < buildings.Capacity; i++)
        {
            // Eight buildings in a row share a kind: 0 to 7 take Mix[0], 88 to 95 take Mix[11].
            BuildingController building = buildings.Place(Mix[i / 8 % Mix.Length], (Team)(i % Teams.Count), Spot(i), i * 15f, true)!;
            // Ends at the first order the building refuses, so those that accept orders start with
            // a full queue.
            while (building.Enqueue(UnitKind.RifleSquad, 1000f, 0)) { }
        }
        for (int i = 0; i < vehicles; i++)
        {
            UnitController unit = UnitController.Create("Ranger", (Team)(i % Teams.Count), UnitProfile.For(UnitKind.Harrier),
                Spot(i) + new Vector3(11f, 0f, 11f), 0f, context, null);
            unit.Combat.AutoEngage = false;
            context.Registry.Register(unit);
        }

        PerfProbe.Immortal = true;
        double push = 0;
        long allocated = 0;
        for (int step = 0; step < Steps * 2; step++)
        {
            if (step == Steps)
                PerfProbe.Enable(true);
            // Sends each unit to the point opposite its own across the origin, so that traffic
            // keeps crossing the buildings. Step 1800 is a multiple of 600 too, so the measured
            // half begins with fresh routes.
            if (step % 600 == 0)
                foreach (UnitController unit in context.Registry.All)
                    unit.Movement.SetRoute(-unit.Position, Vector3.UnitZ);
            host.Step(Step);
            if (step < Steps)
                continue;

            long before = GC.GetAllocatedBytesForCurrentThread(), start = Stopwatch.GetTimestamp();
            for (int i = 0; i < vehicles; i++)
            {
                Vector3 at = context.Registry.All[i].Position;
                buildings.PushOut(at.X, at.Z, 0.7f, out _, out _);
            }
            push += Stopwatch.GetElapsedTime(start).TotalMilliseconds;
            // A second, tiny tick, whose allocations are counted with those of PushOut but whose
            // time stays out of the push sum.
            buildings.Tick(0.0001f);
            allocated += GC.GetAllocatedBytesForCurrentThread() - before;
        }
        PerfProbe.Drain(PerfProbe.Sys.Buildings, out double total, out double peak);
        Console.WriteLine($"{buildings.Capacity} buildings: {total / Steps:0.000} ms a step, longest {peak:0.00} ms, {allocated} bytes allocated");
        Console.WriteLine($"{vehicles} vehicles kept out of them: {push / Steps:0.000} ms a step");
    }

    /// <summary>
    /// A grid of 12 by 8, 22 apart and centred on the origin: index 0 is at (-121, -77), 95 at
    /// (121, 77), and 96 starts over at the first place.
    /// </summary>
    private static Vector3 Spot(int index) => new((index % 12 - 5.5f) * 22f, 0f, (index / 12 % 8 - 3.5f) * 22f);
}
