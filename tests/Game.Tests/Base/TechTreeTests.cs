/*
 * Walks through the advice and the permissions of the tech tree. NextStep is read as a base grows,
 * while sites are begun and lost, and without a Command Center; CanBuild and CanProduce are
 * checked for what they allow and for the reason they give. Hints are compared as localised texts,
 * so a test names the key and not the wording. The order of the rows in the step tables matters,
 * as each building leads to the next hint.
 */
namespace Drovnik.Tests;

public sealed class TechTreeTests
{
    [Fact]
    public void A_base_grows_step_by_step()
    {
        Base game = new();
        float x = -200f;
        // Moves on by 20 before it places, so the first building stands at -180 and none overlaps
        // the last.
        BuildingController Add(BuildingKind kind) => game.Stand(kind, x += 20f);
        bool Can(BuildingKind kind) => TechTree.CanBuild(game.Buildings, Team.Player, kind);

        BuildingController center = Add(BuildingKind.CommandCenter);
        Assert.Equal(Loc.Get("next.nodozer"), TechTree.NextStep(game.Buildings, Team.Player, game.Units));
        // Once a constructor is in production, the hint changes from asking for one to waiting for
        // it.
        center.Enqueue(UnitKind.Constructor, 10f, 0);
        Assert.Equal(Loc.Get("hud.hint.waitdozer"), TechTree.NextStep(game.Buildings, Team.Player, game.Units));
        game.Spawn(Team.Player, UnitKind.Constructor, Base.At(0f, 50f));
        (BuildingKind Kind, string Hint)[] steps =
        [
            (BuildingKind.PowerPlant, "next.power"), (BuildingKind.SupplyDepot, "next.depot"),
            (BuildingKind.Barracks, "next.barracks"), (BuildingKind.WarFactory, "next.factory"),
            (BuildingKind.OreDrill, "next.drill"), (BuildingKind.RadarStation, "next.radar"),
            (BuildingKind.MachineGunNest, "next.defend"), (BuildingKind.OrdnanceYard, "next.ordnance"),
            (BuildingKind.Airfield, "next.airfield"),
        ];
        foreach ((BuildingKind kind, string hint) in steps)
        {
            Assert.Equal(Loc.Get(hint), TechTree.NextStep(game.Buildings, Team.Player, game.Units));
            Assert.True(Can(kind), kind.ToString());
            Add(kind);
            // Lack of power has a hint of its own that would push aside the next step, so plants
            // are added until there is enough.
            while (game.Buildings.PowerShort(Team.Player))
                Add(BuildingKind.PowerPlant);
        }
        Assert.Equal(Loc.Get("next.complete"), TechTree.NextStep(game.Buildings, Team.Player, game.Units));
        // The advice is complete, but not everything can be built: a gun turret and a second
        // Command Center are still refused.
        Assert.False(Can(BuildingKind.GunTurret));
        Assert.False(Can(BuildingKind.CommandCenter));
    }

    [Fact]
    public void No_hint_asks_for_what_is_being_built_until_the_site_is_gone()
    {
        Base game = new();
        game.Stand(BuildingKind.CommandCenter, -200f);
        UnitController dozer = game.Spawn(Team.Player, UnitKind.Constructor, Base.At(0f, 50f));
        string Hint() => TechTree.NextStep(game.Buildings, Team.Player, game.Units);
        string UnderWay(BuildingKind kind) => Loc.F("next.underway", Names.Building(kind));
        // Places a site and sends the constructor to it, so that it counts as under way and not as
        // abandoned.
        BuildingController Begin(BuildingKind kind, float x)
        {
            BuildingController site = game.Site(kind, x);
            ConstructionCorps.Order(dozer, site);
            return site;
        }

        (BuildingKind Kind, string Hint, string Then)[] steps =
        [
            (BuildingKind.PowerPlant, "next.power", UnderWay(BuildingKind.PowerPlant)), (BuildingKind.SupplyDepot, "next.depot", Loc.Get("next.barracks")),
            (BuildingKind.Barracks, "next.barracks", Loc.Get("next.drill")), (BuildingKind.WarFactory, "next.factory", Loc.Get("next.drill")),
            (BuildingKind.OreDrill, "next.drill", Loc.Get("next.radar")), (BuildingKind.RadarStation, "next.radar", Loc.Get("next.defend")),
            (BuildingKind.MachineGunNest, "next.defend", Loc.Get("next.ordnance")), (BuildingKind.OrdnanceYard, "next.ordnance", Loc.Get("next.airfield")),
            (BuildingKind.Airfield, "next.airfield", UnderWay(BuildingKind.Airfield)),
        ];
        float x = -180f;
        foreach ((BuildingKind kind, string hint, string then) in steps)
        {
            // Each building is begun twice and lost twice, first by cancelling and then by
            // destruction. The second round starts by checking that the cancelled site is asked
            // for again.
            for (int end = 0; end < 2; end++)
            {
                Assert.Equal(Loc.Get(hint), Hint());
                BuildingController site = Begin(kind, x);
                Assert.Equal(then, Hint());
                if (end == 0)
                    site.CancelConstruction();
                else
                    site.Health!.Kill(null);
            }
            // Only now does a finished building stand, beside the place of the lost sites, and the
            // next row can follow.
            game.Stand(kind, x += 20f);
            while (game.Buildings.PowerShort(Team.Player))
            {
                Assert.Equal(Loc.Get("next.lowpower"), Hint());
                // A plant under way has to silence the warning about power before it gives any.
                // The site is then cancelled to free its place for the finished one.
                BuildingController plant = Begin(BuildingKind.PowerPlant, x += 20f);
                Assert.Equal(UnderWay(BuildingKind.PowerPlant), Hint());
                plant.CancelConstruction();
                game.Stand(BuildingKind.PowerPlant, x);
            }
            x += 20f;
        }
        Assert.Equal(Loc.Get("next.complete"), Hint());
    }

    /// <summary>Only hints that a player without his Command Center can't follow say that it is gone.</summary>
    [Fact]
    public void Without_a_command_center_no_hint_asks_for_what_needs_it()
    {
        Base game = new();
        string Hint() => TechTree.NextStep(game.Buildings, Team.Player, game.Units);
        string lost = Loc.F("hud.capture.lost", Names.Building(BuildingKind.CommandCenter));
        Assert.Equal(lost, Hint());
        UnitController dozer = game.Spawn(Team.Player, UnitKind.Constructor, Base.At(0f, 50f));
        // Having a constructor is not enough: with no power plant standing, the loss of the
        // Command Center is still what the player reads.
        Assert.Equal(lost, Hint());
        game.Stand(BuildingKind.PowerPlant, 40f);
        // With a power plant and a constructor the depot can be built without the centre, so the
        // normal hint returns.
        Assert.Equal(Loc.Get("next.depot"), Hint());
        dozer.Health.Kill(null);
        // No constructor is left, and a new one can't be had without the centre.
        Assert.Equal(lost, Hint());
        // Adds radar stations until their demand exceeds the supply. The usual warning about power
        // would then be advice that can't be followed, so the loss is named instead.
        for (float x = 60f; !game.Buildings.PowerShort(Team.Player); x += 15f)
            game.Stand(BuildingKind.RadarStation, x);
        game.Spawn(Team.Player, UnitKind.Constructor, Base.At(0f, 50f));
        Assert.Equal(lost, Hint());
    }

    [Fact]
    public void A_factory_says_why_it_refuses()
    {
        Base game = new();
        game.Buildings.SetArmy(Team.Player, Army.StormRaiders);
        // Returns only the reason, which is empty when production is allowed.
        string Ask(BuildingController from, UnitKind kind)
        {
            TechTree.CanProduce(game.Buildings, Team.Player, from, new ProductionOption(kind, BuildingKind.None), out string reason);
            return reason;
        }

        Assert.Equal(Loc.Get("tech.underconstruction"), Ask(game.Site(BuildingKind.WarFactory, 40f), UnitKind.Vanguard));
        BuildingController factory = game.Stand(BuildingKind.WarFactory);
        // Lets the buildings take note of the missing power, since no plant stands yet.
        game.Buildings.Tick(0.1f);
        // The factory lacks power too, but a unit of another army is refused for that reason
        // first, as power would not help.
        Assert.Equal(Loc.Get("tech.anotherarmy"), Ask(factory, UnitKind.Titan));
        Assert.Equal(Loc.Get("tech.lowpower"), Ask(factory, UnitKind.Viper));
        // Enqueue returns false when the queue is full, which ends the loop. The full queue is
        // then named before the lack of power, which still lasts.
        while (factory.Enqueue(UnitKind.Viper, 10f, 0)) { }
        Assert.Equal(Loc.Get("tech.queuefull"), Ask(factory, UnitKind.Viper));
        game.Stand(BuildingKind.PowerPlant, 80f);
        game.Buildings.Tick(0.1f);
        // Both obstacles are now removed, power by the plant and the tick, and the full queue by
        // one cancelled unit, so no reason remains.
        factory.CancelAt(0);
        Assert.Equal("", Ask(factory, UnitKind.Viper));
    }
}
