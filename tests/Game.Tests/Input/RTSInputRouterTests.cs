/*
 * Plays the player's gestures against a running skirmish and checks what they do to placement,
 * selection and orders. Most tests call the handlers of Game.Input directly with screen points,
 * which leaves out the recognition of the gesture; those that depend on pointer movement, timing
 * or the interface feed raw input and step the fixture instead. Points come from OnScreen, which
 * projects a place in the world through the current camera. Some effects can be read straight
 * after the call, while others need a few steps of the game, hence the short runs between an order
 * and its check.
 */
namespace Drovnik.Tests;

/// <summary>The player's gestures on the base, in a running skirmish.</summary>
public sealed class RTSInputRouterTests : IDisposable
{
    /// <summary>
    /// The test class is constructed anew for each test case, so each has its own round, and
    /// nothing built or selected in one reaches the next.
    /// </summary>
    private readonly GameFixture _fixture = new(startRound: true);

    private GameBootstrap Game => _fixture.Game;

    public void Dispose() => _fixture.Dispose();

    [Fact]
    public void Every_drag_moves_a_building_while_it_is_placed()
    {
        UnitController dozer = Dozer();
        Game.Selection.SelectOnly(dozer);
        Assert.True(Game.Placement.Begin(BuildingKind.PowerPlant, dozer));
        // The drag begins on the dozer and not on the building being placed, so it shows that a
        // drag need not start on the building to carry it along.
        Vector2 from = OnScreen(dozer.Position), to = from + new Vector2(150f, 90f);
        Game.Input.OnBoxBegin(from);
        Game.Input.OnBoxUpdate(from, to);
        Game.Input.OnBoxEnd(from, to);
        Assert.True(Vector2.Distance(OnScreen(Game.Placement.Position), to) < 2f);
        // The same drag would otherwise draw a selection box; the dozer must still be the only one
        // selected.
        Assert.Same(dozer, Assert.Single(Game.Selection.Selected));
    }

    [Fact]
    public void A_building_follows_the_mouse_and_a_click_builds_it_even_if_the_hand_slips()
    {
        UnitController dozer = Dozer();
        Game.Placement.Begin(BuildingKind.PowerPlant, dozer);
        Vector3 free = Game.Placement.Position;
        // The mouse is put where the building already stands, so that following it must leave the
        // building within one unit of its place.
        Input.FeedMouse(OnScreen(free));
        _fixture.Run(0.05f);
        Assert.True(Vector3.Distance(free, Game.Placement.Position) < 1f);
        Game.Input.OnBoxBegin(OnScreen(free));
        // The press ends 10 pixels from where it began and so arrives as a box, not as a tap; it
        // must still build.
        Game.Input.OnBoxEnd(OnScreen(free), OnScreen(free) + new Vector2(10f, 0f));
        _fixture.Run(0.1f);
        Assert.Equal((false, 1), (Game.Placement.IsActive, Game.Buildings.CountAlive(BuildingKind.PowerPlant, Team.Player)));
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void On_the_way_to_its_card_a_building_goes_back_to_where_it_was_put(bool byMouse)
    {
        Game.Placement.Begin(BuildingKind.PowerPlant, Dozer());
        _fixture.Run(0.05f);
        Vector3 place = Game.Placement.Position;
        Vector2 start = OnScreen(place), card = GameFixture.MiddleOf(Game.UI.Deck[0].Rect);
        if (byMouse)
        {
            start += new Vector2(30f, 20f);
            // The pointer swings one pixel to and fro for ten steps, half a second in all, so the
            // building has a settled place before the hand sets off.
            for (int i = 0; i < 10; i++)
                Point(start + new Vector2(i % 2, 0f)); // a hand trembles
            _fixture.Run(0.05f);
            place = Game.Placement.Position;
            // This small step belongs to the way to the card, but the place was read before it.
            // The building must return to the settled spot, not to this one.
            Point(start + new Vector2(4f, 2f));
        }
        // Eight steps lead to the card, the last landing on its middle (8 / 8 = 1). Without the
        // mouse part, they start from the place that Begin chose.
        for (int i = 1; i <= 8; i++)
            Point(Vector2.Lerp(start, card, i / 8f));
        _fixture.Run(0.1f);
        Assert.Equal(place, Game.Placement.Position);

        // Pressing the card of the building in hand builds it at the place it went back to, so the
        // card serves as a confirmation.
        Game.UI.PointerDown(card);
        Game.UI.PointerUp(card);
        _fixture.Run(0.1f);
        Assert.Equal(1, Game.Buildings.CountAlive(BuildingKind.PowerPlant, Team.Player));

        void Point(Vector2 at)
        {
            Input.FeedMouse(at);
            _fixture.Run(0.05f);
        }
    }

    /// <summary>The card that builds it comes up under the pointer.</summary>
    [Fact]
    public void A_double_click_on_a_building_only_chooses_it()
    {
        Game.Selection.SelectOnly(Dozer());
        Game.UI.PinBuildDeck(true);
        _fixture.Run(0.05f);
        Vector2 card = GameFixture.MiddleOf(Game.UI.Deck[0].Rect);
        _fixture.Click(card);
        // The first click takes the building up. This one follows at once on the same card, which
        // would now confirm it, and must be ignored as the second half of a double click.
        _fixture.Click(card);
        Assert.Equal((true, BuildingKind.PowerPlant), (Game.Placement.IsActive, Game.Placement.Kind));

        // The pause separates the two pairs of clicks. Of the next pair the first click builds,
        // and the second must not take up another building, which is why placement ends inactive
        // with a count of one.
        _fixture.Run(0.3f);
        _fixture.Click(card);
        _fixture.Click(card);
        Assert.Equal((false, 1), (Game.Placement.IsActive, Game.Buildings.CountAlive(BuildingKind.PowerPlant, Team.Player)));
    }

    [Fact]
    public void A_finger_takes_a_building_from_the_mouse_and_only_moves_it()
    {
        Game.Placement.Begin(BuildingKind.PowerPlant, Dozer());
        Vector2 hand = OnScreen(Game.Placement.Position), finger = hand + new Vector2(40f, 0f);
        // The mouse goes 40 pixels aside and comes back, so it really moves and takes hold of the
        // building, yet leaves it where it was. The status text then asks for a click.
        foreach (Vector2 mouse in new[] { finger, hand })
        {
            Input.FeedMouse(mouse);
            _fixture.Run(0.05f);
        }
        Assert.Equal(Loc.Get("place.ok.click"), Game.Placement.StatusText);

        // Finger down and up are fed before the same step. The tap must carry the building to the
        // finger without building it, and the status text changes to the one without the click.
        Input.FeedTouch(1, finger, TouchPhase.Began);
        Input.FeedTouch(1, finger, TouchPhase.Ended);
        _fixture.Run(0.2f);
        Assert.Equal((true, Loc.Get("place.ok")), (Game.Placement.IsActive, Game.Placement.StatusText));
        Assert.InRange(Vector2.Distance(finger, OnScreen(Game.Placement.Position)), 0f, 2f);
    }

    [Fact]
    public void A_drill_is_placed_on_ore_at_once()
    {
        UnitController dozer = Dozer();
        Vector3 home = Game.HomeOf(Team.Player);
        Game.Buildings.Place(BuildingKind.PowerPlant, Team.Player, home + new Vector3(20f, 0f, 0f), 0f, instant: true);
        Game.Buildings.Place(BuildingKind.SupplyDepot, Team.Player, home - new Vector3(20f, 0f, 0f), 0f, instant: true);
        // Tries twelve spots on a circle of 16 units round the home, 30 degrees apart, for one
        // where a drill 12 units ahead of the dozer would miss the ore. Begin then has to find ore
        // by itself. If no spot fits, First throws and the test fails here.
        dozer.Movement.Owner.Position = Enumerable.Range(0, 12).Select(i => home + Vector3.Transform(new Vector3(0f, 0f, 16f), Numbers.Yaw(30f * i)))
            .First(at => !OreExtractor.Estimate(BuildingProfile.For(BuildingKind.OreDrill), at + dozer.Movement.Heading * 12f, Game.Buildings, null).OnOre);
        Assert.True(Game.Placement.Begin(BuildingKind.OreDrill, dozer));
        Assert.True(Game.Placement.IsValid);
        Assert.True(Game.Placement.Yield.OnOre);
    }

    [Fact]
    public void A_builder_sent_to_a_damaged_building_repairs_it()
    {
        UnitController dozer = Dozer();
        BuildingController center = Game.Buildings.Of(Team.Player)[0];
        Game.Selection.SelectOnly(dozer);
        center.ApplyDamage(500f, null);
        Game.DeployFromReserve(Team.Player, UnitKind.Collector, center.Position, 0f); // right under the pointer, and not meant
        // The tap falls on the building's pick point with an own collector standing there too; the
        // order has to go to the damaged building.
        Game.Input.OnSecondaryTap(OnScreen(center.PickPoint));
        _fixture.Run(0.2f);
        Assert.Same(center, dozer.BuildQueue!.RepairTarget);
    }

    [Fact]
    public void An_attack_given_on_an_enemy_building_means_that_building_and_then_those_around_it()
    {
        Vector3 home = Game.HomeOf(Team.Player);
        UnitController tank = Game.DeployFromReserve(Team.Player, UnitKind.Vanguard, home + new Vector3(0f, 0f, 25f), 0f)!;
        BuildingController plant = Game.Buildings.Place(BuildingKind.PowerPlant, Team.Enemy, home + new Vector3(18f, 0f, 20f), 0f, instant: true)!;
        // The second plant stands 30 units beyond the first, as the target to be found once the
        // first is gone.
        BuildingController next = Game.Buildings.Place(BuildingKind.PowerPlant, Team.Enemy, home + new Vector3(18f, 0f, 50f), 0f, instant: true)!;
        _fixture.Run(0.3f);
        Game.Selection.SelectOnly(tank);
        Game.Input.SetVerb(PendingVerb.AttackMove);
        Game.Input.OnTap(OnScreen(plant.PickPoint));
        _fixture.Run(0.1f);
        Assert.Same(plant, tank.Combat.TargetBuilding);
        // The tap has used up the verb, so a later tap is an ordinary one again.
        Assert.Equal(PendingVerb.None, Game.Input.Verb);

        plant.Health!.Kill(null);
        // Nobody gives a new order here; the tank has 15 s to go on from the dead plant and choose
        // the next by itself.
        _fixture.Run(15f);
        Assert.Same(next, tank.Combat.TargetBuilding);
    }

    [Fact]
    public void A_building_is_hit_on_all_its_width_however_the_view_is_turned()
    {
        BuildingController center = Game.Buildings.Of(Team.Player)[0];
        for (int turn = 0; turn < 4; turn++)
        {
            // Takes the camera's own right-hand direction, so the two points lie at the sides of
            // the building as seen on the screen: 0.95 of the bounding radius must hit and 1.1
            // must miss.
            Vector3 right = Vector3.Transform(Vector3.UnitX, Game.CameraRig.Camera!.Owner.Rotation) * center.Profile.BoundingRadius;
            Assert.Same(center, Game.Selection.PickBuilding(OnScreen(center.PickPoint - right * 0.95f)));
            Assert.Null(Game.Selection.PickBuilding(OnScreen(center.PickPoint - right * 1.1f)));
            // The checks are made at 0, 40, 80 and 120 degrees from the first view; the second of
            // game time lets the camera come round before the points are projected again.
            Game.CameraRig.RotateBy(40f);
            _fixture.Run(1f);
        }
    }

    [Theory]
    [InlineData(Team.Player, 25f, false)]
    [InlineData(Team.Enemy, 25f, false)]
    [InlineData(Team.Enemy, 8f, true)]
    public void A_click_on_a_building_passes_over_the_own_unit_beside_it(Team side, float pixelsAway, bool picksUnit)
    {
        Vector3 home = Game.HomeOf(Team.Player);
        UnitController tank = Game.DeployFromReserve(Team.Player, UnitKind.Vanguard, home + new Vector3(0f, 0f, 25f), 0f)!;
        UnitController beside = Game.DeployFromReserve(Team.Player, UnitKind.Vanguard, home + new Vector3(0f, 0f, 35f), 0f)!;
        BuildingController plant = Game.Buildings.Place(BuildingKind.PowerPlant, side, home + new Vector3(18f, 0f, 20f), 0f, instant: true)!;
        // Puts the unit back beside the plant before each tap, since it may have moved during the
        // wait, and taps to the left of its pick point by the given pixels.
        void Click()
        {
            _fixture.Run(0.5f); // no double click
            beside.Movement.Owner.Position = plant.Position + new Vector3(2f, 0f, 0f);
            Game.Input.OnTap(OnScreen(beside.PickPoint) - new Vector2(pixelsAway, 0f));
        }

        // The test has selected nothing yet, and the unit is taken even at 25 pixels, whichever
        // side owns the plant.
        Click();
        Assert.Same(beside, Game.Selection.Selected.SingleOrDefault());
        Game.Selection.SelectOnly(tank);
        // With the tank selected the building counts for more. At 25 pixels an own plant is
        // selected in place of the tank, and an enemy plant becomes the tank's target; at 8 pixels
        // the tap is close enough to pick the unit, and the tank gets no target.
        Click();
        _fixture.Run(0.1f);
        Assert.Equal(picksUnit ? beside : side == Team.Enemy ? tank : null, Game.Selection.Selected.SingleOrDefault());
        Assert.Equal(side == Team.Player ? plant : null, Game.Selection.SelectedBuilding);
        Assert.Equal(side == Team.Enemy && !picksUnit ? plant : null, tank.Combat.TargetBuilding);
    }

    [Fact]
    public void A_building_under_attack_can_be_selected_with_the_attacker_beside_it()
    {
        BuildingController center = Game.Buildings.Of(Team.Player)[0];
        UnitController enemy = Game.DeployFromReserve(Team.Enemy, UnitKind.Engineer, center.Position, 0f)!;
        // The tap is aimed at the enemy itself, which stands in the middle of the building, and
        // still has to select the building.
        Game.Input.OnTap(OnScreen(enemy.PickPoint));
        Assert.Same(center, Game.Selection.SelectedBuilding);
    }

    [Fact]
    public void An_attack_given_near_an_enemy_unit_goes_on_after_it_and_ends_holding_fire()
    {
        Vector3 home = Game.HomeOf(Team.Player);
        UnitController tank = Game.DeployFromReserve(Team.Player, UnitKind.Vanguard, home + new Vector3(0f, 0f, 25f), 0f)!;
        UnitController enemy = Game.DeployFromReserve(Team.Enemy, UnitKind.Vanguard, home + new Vector3(18f, 0f, 20f), 0f)!;
        _fixture.Run(0.3f);
        Game.Selection.SelectOnly(tank);
        Game.Director.IssueHoldFire(Game.Selection.Selected, true);
        _fixture.Run(0.1f);
        Game.Input.SetVerb(PendingVerb.AttackMove);
        Game.Input.OnTap(OnScreen(enemy.PickPoint));
        _fixture.Run(0.1f);
        // The order must be the standing attack-move, not an attack on that one unit, and it must
        // switch automatic firing on again after the hold.
        Assert.Equal((StandingOrder.AttackMove, true), (tank.Orders!.Kind, tank.Combat.AutoEngage));
    }

    [Fact]
    public void Who_is_unarmed_goes_to_an_enemy_only_when_sent_alone()
    {
        UnitController dozer = Dozer();
        Vector3 home = Game.HomeOf(Team.Player);
        UnitController tank = Game.DeployFromReserve(Team.Player, UnitKind.Vanguard, home + new Vector3(6f, 0f, 25f), 0f)!;
        UnitController enemy = Game.DeployFromReserve(Team.Enemy, UnitKind.Vanguard, home + new Vector3(18f, 0f, 20f), 0f)!;
        _fixture.Run(0.3f);
        Game.Selection.SelectOnly(dozer);
        Game.Input.OnSecondaryTap(OnScreen(enemy.PickPoint));
        Assert.InRange(Targeting.PlanarDistance(dozer.Movement.Destination, enemy.Position), 0f, 5f);

        // The errand lies on the far side of the home from the enemy, so a dozer that wrongly
        // joined the others would have a clearly different destination.
        Vector3 errand = new(home.X, 0f, home.Z - 30f);
        Game.Director.IssueMove([dozer], errand);
        Game.Selection.SelectAll();
        Game.Input.OnSecondaryTap(OnScreen(enemy.PickPoint));
        Assert.True(tank.Combat.HasOrderedTarget);
        Game.Input.SetVerb(PendingVerb.AttackMove);
        Game.Input.OnTap(OnScreen(enemy.PickPoint));
        Assert.Equal(StandingOrder.AttackMove, tank.Orders!.Kind);
        // Checked once after both the right click and the attack-move: neither may have replaced
        // the dozer's errand, although it was selected for both.
        Assert.InRange(Targeting.PlanarDistance(dozer.Movement.Destination, errand), 0f, 5f);
    }

    [Theory]
    [InlineData(PendingVerb.Barrage)]
    [InlineData(PendingVerb.AttackMove)]
    public void A_right_click_calls_off_an_order_that_waits_for_its_target_and_does_nothing_else(PendingVerb verb)
    {
        UnitController dozer = Dozer();
        Game.Selection.SelectOnly(dozer);
        Game.Input.SetVerb(verb);
        Vector2 at = OnScreen(dozer.Position + new Vector3(12f, 0f, 0f));
        Game.Input.OnSecondaryTap(at);
        Assert.Equal((PendingVerb.None, false), (Game.Input.Verb, dozer.Movement.HasOrder));
        // The same point is clicked again with no verb waiting. That it now gives a move order
        // proves the first click was swallowed and did not merely miss the ground.
        Game.Input.OnSecondaryTap(at);
        Assert.True(dozer.Movement.HasOrder);
    }

    /// <summary>The first chip is the selected dozer's group; the last point lies between two empty ones.</summary>
    [Theory]
    [InlineData(33f, false)]
    [InlineData(105f, true)]
    [InlineData(141f, true)]
    public void A_right_click_reaches_the_ground_through_empty_groups(float alongTheChips, bool reaches)
    {
        UnitController dozer = Dozer();
        Game.Selection.SelectOnly(dozer);
        Game.Selection.AssignGroup(0);
        _fixture.Run(0.3f);
        // Measured from the lower left corner in canvas units, then scaled to pixels. The test
        // points 33 and 105 are 72 apart, and 141 lies half such a step further on.
        Vector2 point = new Vector2(24f + alongTheChips, -124f - 28f) * CanvasFit.Factor() + Device.ScreenSize with { X = 0f };
        // All three points count as interface for an ordinary pointer; only the right click may
        // pass through, so it is fed as raw input below.
        Assert.True(Game.UI.IsPointerOverUI(point));

        Input.FeedMouse(point);
        foreach (bool down in new[] { true, false })
        {
            Input.FeedButton(MouseButton.Right, down);
            _fixture.Run(0.05f);
        }
        Assert.Equal(reaches, dozer.Movement.HasOrder);
    }

    [Fact]
    public void A_right_click_ends_a_rally_path_and_leaves_it_as_it_is()
    {
        _fixture.Run(0.2f);
        BuildingController center = Game.Buildings.Of(Team.Player)[0];
        Game.Selection.SelectBuilding(center);
        Game.Input.SetVerb(PendingVerb.RallyStop);
        // Unlike an attack, a rally path keeps its verb from tap to tap, so two taps give two
        // legs.
        foreach (float x in new[] { 14f, 20f })
            Game.Input.OnTap(OnScreen(center.Position + new Vector3(x, 0f, 0f)));
        // A third point on the other side of the building: the count must stay at 2, or the
        // closing click has been added as a leg.
        Game.Input.OnSecondaryTap(OnScreen(center.Position - new Vector3(14f, 0f, 0f)));
        Assert.Equal((PendingVerb.None, 2), (Game.Input.Verb, center.RallyLegCount));
    }

    [Fact]
    public void Stepping_back_drops_what_is_placed_the_verb_the_buildings_on_offer_and_the_selection()
    {
        UnitController dozer = Dozer();
        Game.Selection.SelectOnly(dozer);
        Game.UI.PinBuildDeck(true);
        Game.Placement.Begin(BuildingKind.PowerPlant, dozer);
        Game.Input.SetVerb(PendingVerb.Guard);
        // Each step back undoes one layer only, in the order placement, verb, pinned deck,
        // selection. The checks after each call also make sure that the next layer is still there.
        Game.Input.OnStepBack();
        Assert.Equal((false, PendingVerb.Guard, 1), (Game.Placement.IsActive, Game.Input.Verb, Game.Selection.Count));
        Game.Input.OnStepBack();
        Assert.Equal((PendingVerb.None, true), (Game.Input.Verb, Game.UI.BuildDeckPinned));
        Game.Input.OnStepBack();
        Assert.Equal((false, 1), (Game.UI.BuildDeckPinned, Game.Selection.Count));
        Game.Input.OnStepBack();
        Assert.Equal(0, Game.Selection.Count);
    }

    [Fact]
    public void Calling_a_group_puts_a_building_away_and_an_empty_one_does_not()
    {
        UnitController dozer = Dozer();
        Game.Selection.SelectOnly(dozer);
        Game.Input.OnControlGroup(0, assign: true);
        Game.Placement.Begin(BuildingKind.PowerPlant, dozer);
        // Group 1 was never assigned, so calling it changes no selection and must leave the
        // building in hand.
        Game.Input.OnControlGroup(1, assign: false);
        Assert.True(Game.Placement.IsActive);
        Game.Input.OnControlGroup(0, assign: false);
        Assert.False(Game.Placement.IsActive);
    }

    /// <summary>
    /// Deploys a new dozer at each call, 25 units from the player's home. The time is run before
    /// the deployment, so the unit has not yet been through a step when the test gets it.
    /// </summary>
    private UnitController Dozer()
    {
        _fixture.Run(0.2f);
        return Game.DeployFromReserve(Team.Player, UnitKind.Constructor, Game.HomeOf(Team.Player) + new Vector3(0f, 0f, 25f), 0f)!;
    }

    /// <summary>
    /// Holds only for the camera as it is now: after the view or the target has moved, the point
    /// has to be worked out again.
    /// </summary>
    private Vector2 OnScreen(Vector3 point)
    {
        Vector3 place = Game.CameraRig.Camera!.WorldToScreen(point);
        return new Vector2(place.X, place.Y);
    }
}
