/*
 * Checks the battle HUD in a running round: command deck, unit and building card, hints, and which
 * touches it keeps from the ground. Tests change the game through its registries, selection and
 * economy, then read what the deck and card say, or press cards by index. Much of the HUD is
 * refreshed as the game runs, so a short Run stands between a change and the check that depends on
 * it. Selecting or pinning, by contrast, can be read at once.
 */
namespace Drovnik.Tests;

public sealed class RTSUIManagerTests : IDisposable
{
    private readonly GameFixture _fixture = new(startRound: true);
    private RTSUIManager UI => _fixture.Game.UI;
    private BuildingRegistry Buildings => _fixture.Game.Buildings;

    public void Dispose() => _fixture.Dispose();

    /// <summary>
    /// Puts a finished building beside the player's base, so no builder or waiting is needed.
    /// Different values of along keep several buildings apart.
    /// </summary>
    private BuildingController Place(BuildingKind kind, float along) =>
        Buildings.Place(kind, Team.Player, _fixture.Game.HomeOf(Team.Player) + new Vector3(along, 0, 20), 0f, instant: true)!;

    [Fact]
    public void The_build_deck_offers_what_can_be_built_and_paid()
    {
        // Counts the touchable controls of a fresh HUD, so adding or removing one changes this
        // number.
        Assert.Equal(37, UI.Targets.Count);
        UI.PinBuildDeck(true);
        string price = BuildingProfile.For(BuildingKind.PowerPlant).Credits.ToString();
        Assert.Equal(("POWER", price, true), (UI.Deck[0].Label, UI.Deck[0].Cost, UI.Deck[0].IsEnabled));
        // A missing requirement takes the place of the price. A lack of credits, checked below,
        // keeps the price and just disables the card.
        Assert.Equal(("DEPOT", "NEEDS POWER", false), (UI.Deck[1].Label, UI.Deck[1].Cost, UI.Deck[1].IsEnabled));
        Assert.Equal(BuildingProfile.DeckKinds.Length, UI.Deck.Count(card => card.IsVisible));

        _fixture.Game.Economy.Set(Team.Player, 0);
        _fixture.Run(0.1f);
        Assert.Equal(("POWER", price, false), (UI.Deck[0].Label, UI.Deck[0].Cost, UI.Deck[0].IsEnabled));
    }

    [Fact]
    public void In_Arabic_the_deck_begins_at_the_right()
    {
        UI.PinBuildDeck(true);
        // Card 5 ends the first row of six and so marks the right edge. In Arabic the row is
        // mirrored and card 0 takes that place, at once and without a run of the game.
        float right = UI.Deck[5].Rect.Position.X;
        Assert.True(UI.Deck[0].Rect.Position.X < right);
        Loc.ForceForTests(Lang.Arabic);
        Assert.Equal(right, UI.Deck[0].Rect.Position.X);
        // Put back before the last check, since the language is shared by the whole process.
        Loc.ForceForTests(Lang.English);
        Assert.Equal(right, UI.Deck[5].Rect.Position.X);
    }

    [Fact]
    public void Deck_and_card_tell_what_the_army_adds_to_a_defence()
    {
        Buildings.SetArmy(Team.Player, Army.SiegeCorps);
        BuildingController turret = Place(BuildingKind.GunTurret, 30);
        _fixture.Game.Selection.SelectBuilding(turret);
        // Makes sure that the army really adds range; otherwise the texts below would match the
        // plain profile too.
        Assert.True(turret.AttackRange > turret.Profile.AttackRange);
        // The expected texts come from the turret itself, bonus included, and not from its
        // profile.
        string range = Numbers.Round(turret.AttackRange) + "m", health = Numbers.Round(turret.Health!.Max).ToString();
        Assert.Equal(range, UI.CardStatValue(1));
        Assert.EndsWith(" / " + health, UI.CardHealth);
        Assert.Contains(UI.Deck, card => card.Label == "RANGE " + range);
        Assert.Contains(UI.Deck, card => card.Cost == health + " HP");
    }

    [Theory]
    [InlineData(PendingVerb.None, "PICK GROUND TO MOVE")]
    [InlineData(PendingVerb.AttackMove, "PICK WHERE TO ATTACK")]
    [InlineData(PendingVerb.Barrage, "PICK A TARGET")]
    public void The_card_tells_what_the_next_click_does(PendingVerb armed, string status)
    {
        Vector3 home = _fixture.Game.HomeOf(Team.Player);
        _fixture.Game.Selection.SelectOnly(_fixture.Game.DeployFromReserve(Team.Player, UnitKind.Vanguard, home + new Vector3(0, 0, 25), 0f)!);
        UI.SetPendingVerb(armed);
        Assert.Equal(status, UI.CardStatus);
    }

    [Fact]
    public void Groups_make_way_for_a_building_that_is_placed()
    {
        Vector3 home = _fixture.Game.HomeOf(Team.Player);
        UnitController dozer = _fixture.Game.DeployFromReserve(Team.Player, UnitKind.Constructor, home + new Vector3(0, 0, 25), 0f)!;
        _fixture.Game.Selection.SelectOnly(dozer);
        Assert.True(UI.Groups.IsVisible);
        _fixture.Game.Placement.Begin(BuildingKind.PowerPlant, dozer);
        // The groups are hidden and shown by the HUD's refresh, not by Begin or Cancel themselves.
        _fixture.Run(0.05f);
        Assert.False(UI.Groups.IsVisible);
        _fixture.Game.Placement.Cancel();
        _fixture.Run(0.05f);
        Assert.True(UI.Groups.IsVisible);
    }

    [Fact]
    public void A_card_does_what_it_showed_or_nothing()
    {
        BuildingPlacement placement = _fixture.Game.Placement;
        UI.PinBuildDeck(true);
        UI.OnDeckClicked(0);
        Assert.Equal((true, BuildingKind.PowerPlant), (placement.IsActive, placement.Kind));
        // Placement has changed what card 2 would do, but the card is not yet drawn anew. A press
        // counts just when the card's shown meaning still holds, so this one is ignored; after a
        // refresh the same card cancels.
        UI.OnDeckClicked(2); // still shows a building, but would cancel by now
        Assert.True(placement.IsActive);
        _fixture.Run(0.1f);
        UI.OnDeckClicked(2);
        Assert.False(placement.IsActive);

        _fixture.Run(0.1f);
        _fixture.Game.Economy.Set(Team.Player, 0);
        // The card still looks affordable, so the price has to be checked again at the press.
        UI.OnDeckClicked(0); // has become too dear since it was filled
        Assert.False(placement.IsActive);
    }

    [Fact]
    public void A_factory_deck_orders_and_cancels_units()
    {
        Place(BuildingKind.PowerPlant, 30);
        BuildingController barracks = Place(BuildingKind.Barracks, -30);
        _fixture.Game.Selection.SelectBuilding(barracks);
        Assert.Equal(RTSUIManager.DeckMode.Produce, UI.Mode);
        UI.OnDeckClicked(0);
        UI.OnDeckClicked(0);
        _fixture.Run(0.2f);
        Assert.Equal(2, barracks.Production.Count);
        // Takes back the second order in the queue and leaves the first in work.
        UI.TapQueueChip(1);
        _fixture.Run(0.2f);
        Assert.Equal(1, barracks.Production.Count);

        // The rally card is the last but one of those visible. Its index depends on how many units
        // the barracks offers, so it is searched for.
        int rallyCard = Enumerable.Range(0, UI.Deck.Count).Last(i => UI.Deck[i].IsVisible) - 1;
        UI.OnDeckClicked(rallyCard);
        Assert.Equal(RallyMode.AttackMove, barracks.RallyMode);
        Assert.True(UI.Deck[rallyCard].IsActive);
    }

    [Fact]
    public void A_stopped_builder_goes_on_at_a_press_on_the_card_that_says_so()
    {
        Vector3 home = _fixture.Game.HomeOf(Team.Player);
        UnitController dozer = _fixture.Game.DeployFromReserve(Team.Player, UnitKind.Constructor, home + new Vector3(0, 0, 25), 0f)!;
        _fixture.Game.Director.IssuePlaceBuilding(BuildingKind.PowerPlant, home + new Vector3(20, 0, 35), 0f, dozer);
        _fixture.Run(0.2f);
        _fixture.Game.Selection.SelectOnly(dozer);
        // For a dozer at work the first card stops the building. The order stays in his queue,
        // merely suspended, which is what makes going on possible.
        UI.OnDeckClicked(0);
        _fixture.Run(0.2f);
        CommandButton card = UI.Deck.Single(card => card.IsVisible && card.Label == "PAUSED");
        // The card is found by its label and pressed by its index, as that is what OnDeckClicked
        // takes.
        UI.OnDeckClicked(UI.Deck.ToList().IndexOf(card));
        _fixture.Run(0.2f);
        Assert.Equal((false, BuildingKind.PowerPlant), (dozer.BuildQueue!.Suspended, dozer.BuildQueue.Current?.Profile.Kind));
    }

    [Fact]
    public void A_screen_takes_the_pointer_and_what_was_held_is_let_go()
    {
        int pauses = 0;
        UI.PauseRequested += () => pauses++;
        // Positions are laid out in canvas units, while pointers come in screen pixels; the factor
        // turns one into the other.
        Vector2 pause = new Vector2(60, 50) * CanvasFit.Factor();
        Assert.True(UI.IsPointerOverUI(pause));
        Assert.False(UI.IsPointerOverUI(Device.ScreenSize / 2f));

        UI.PointerDown(pause);
        FakeScreen screen = new();
        // The screen opens between press and release. The release belongs to the screen, and the
        // pause button held until then must not fire.
        UI.Modal = screen;
        UI.PointerUp(pause);
        Assert.Equal((0, 1), (pauses, screen.Ups));
        Assert.True(UI.IsPointerOverUI(Device.ScreenSize / 2f));

        UI.Modal = null;
        // A fresh press works normally, so the interrupted one has left nothing held.
        UI.PointerDown(pause);
        UI.PointerUp(pause);
        Assert.Equal(1, pauses);
    }

    [Theory]
    [InlineData(120, RTSUIManager.DeckMode.None)]
    [InlineData(260, RTSUIManager.DeckMode.Units)]
    [InlineData(330, RTSUIManager.DeckMode.Build)]
    public void Clear_army_and_build_also_let_go_of_a_building_on_its_way(float y, RTSUIManager.DeckMode next)
    {
        _fixture.Game.DeployFromReserve(Team.Player, UnitKind.Vanguard, _fixture.Game.HomeOf(Team.Player) + new Vector3(0, 0, 25), 0f);
        // The three buttons lie in one column at x 60, and the height picks clear, army or build.
        Vector2 button = new Vector2(60, y) * CanvasFit.Factor();
        UI.PinBuildDeck(true);
        // Placement can begin without a builder. It has to be running, or its end after the press
        // would prove nothing.
        Assert.True(_fixture.Game.Placement.Begin(BuildingKind.PowerPlant, null));
        UI.PointerDown(button);
        UI.PointerUp(button);
        Assert.Equal((false, next), (_fixture.Game.Placement.IsActive, UI.Mode));
    }

    [Fact]
    public void What_is_pressed_on_panels_and_between_buttons_never_reaches_the_ground()
    {
        _fixture.Game.Selection.SelectBuilding(Buildings.Of(Team.Player)[0]);
        float unit = CanvasFit.Factor();
        Vector2 corner = Device.ScreenSize with { Y = 0 };
        Assert.True(UI.IsPointerOverUI(new Vector2(300, 60) * unit), "context panel");
        // Cards stand 104 apart from a margin of 24 at the right. This point is 100 into the fifth
        // column, in the narrow gap before the next card, and must still count as the deck.
        Assert.True(UI.IsPointerOverUI(corner + new Vector2(-24 - 4 * 104 - 100, 200) * unit), "between two cards");
        // Six columns end at 24 + 6 * 104 = 648 from the right; 20 further is open ground.
        Assert.False(UI.IsPointerOverUI(corner + new Vector2(-24 - 6 * 104 - 20, 200) * unit), "beside the cards");
    }

    [Fact]
    public void A_guest_sees_the_fire_order_that_he_gave()
    {
        Vector3 home = _fixture.Game.HomeOf(Team.Player);
        _fixture.Game.SpawnArmy(Team.Player, home + new Vector3(0, 0, 25), tanks: 1, scouts: 0, spacing: 4f, home);
        UnitController tank = _fixture.Game.Units.Of(Team.Player)[0];
        // Makes the registry behave as on a guest, where units only mirror the host's. The card
        // therefore has to show the order the player gave, and a second press has to take it back.
        _fixture.Game.Units.ViewOnly = true;
        tank.Combat.AutoEngage = false; // as on every mirrored unit
        _fixture.Game.Selection.SelectOnly(tank);
        Assert.False(UI.Deck[1].IsActive);
        UI.OnDeckClicked(1);
        _fixture.Run(0.5f);
        Assert.True(UI.Deck[1].IsActive);
        UI.OnDeckClicked(1);
        _fixture.Run(0.5f);
        Assert.False(UI.Deck[1].IsActive);
    }

    [Fact]
    public void An_unhurt_unit_never_has_more_health_than_its_most()
    {
        Vector3 home = _fixture.Game.HomeOf(Team.Player);
        _fixture.Game.SpawnArmy(Team.Player, home + new Vector3(0, 0, 25), tanks: 1, scouts: 1, spacing: 4f, home);
        foreach (UnitController unit in _fixture.Game.Units.Of(Team.Player))
        {
            _fixture.Game.Selection.SelectOnly(unit);
            // The text reads "current / most". Both numbers must be rounded alike, or an unhurt
            // unit with a fractional maximum could show more than its most.
            string[] numbers = UI.CardHealth.Split(" / ");
            Assert.Equal(numbers[1], numbers[0]);
        }
    }

    [Fact]
    public void Who_loses_his_last_dozer_or_his_command_center_is_told()
    {
        GameBootstrap game = _fixture.Game;
        // Deploying takes from the reserve, so there must be a dozer in stock.
        game.ReserveOf(Team.Player)!.EnsureStock(UnitKind.Constructor, 1);
        UnitController dozer = game.DeployFromReserve(Team.Player, UnitKind.Constructor, game.HomeOf(Team.Player) + new Vector3(0, 0, 25), 0f)!;
        List<UiText> texts = [];
        UI.Owner.GetAllInChildren(texts);
        UiText hint = texts.Single(text => text.Owner.Name == "Objective");
        _fixture.Run(0.5f);
        Assert.Equal(Loc.Get("next.power"), hint.Text);

        dozer.Health.Kill(null);
        _fixture.Run(0.5f);
        Assert.Equal(Loc.Get("next.nodozer"), hint.Text);

        // The barracks keeps the player a building when the command center falls. Being placed
        // later, it comes after the center, which is therefore still at index 0.
        Place(BuildingKind.Barracks, 30);
        Buildings.Of(Team.Player)[0].Health!.Kill(null);
        _fixture.Run(0.1f);
        Assert.Equal("COMMAND CENTER LOST", UI.HintText);
        Assert.Equal("COMMAND CENTER LOST", hint.Text);
    }

    [Fact]
    public void A_hint_waits_until_the_battle_is_seen_and_ends_with_it()
    {
        UI.SetHudVisible(false);
        UI.Flash("LATE NEWS");
        // Twelve seconds behind a hidden HUD use up none of the hint's time: the intro is still
        // there, and the later flash has not replaced it.
        _fixture.Run(12f);
        UI.SetHudVisible(true);
        Assert.Equal(Loc.Get("hud.hint.intro"), UI.HintText);
        _fixture.Game.RestartRound();
        Assert.Equal("", UI.HintText);
    }

    [Fact]
    public void The_advice_to_build_a_dozer_ends_as_soon_as_one_is_ordered()
    {
        _fixture.Run(0.3f);
        Assert.Equal(Loc.Get("hud.hint.intro"), UI.HintText);
        // The order takes 10 s, but the hint must be gone after half a second: ordering counts,
        // not completion.
        _fixture.Game.Buildings.Of(Team.Player)[0].Enqueue(UnitKind.Constructor, 10f, 0);
        _fixture.Run(0.5f);
        Assert.Equal("", UI.HintText);
    }

    [Fact]
    public void While_fog_hides_the_enemy_his_number_is_unknown()
    {
        _fixture.Run(0.3f);
        List<UiText> texts = [];
        UI.Owner.GetAllInChildren(texts);
        // A dash and not 0, as a zero would claim that no enemy is left.
        Assert.Equal("-", texts.Single(text => text.Owner.Name == "Hostiles").Text);
    }

    /// <summary>
    /// Stands in for an open screen and counts releases, which is enough to see where the HUD sends
    /// the end of a touch.
    /// </summary>
    private sealed class FakeScreen : IModalScreen
    {
        public int Ups;
        public bool IsOpen => true;
        public void PointerDown(Vector2 screenPosition) { }
        public void PointerDrag(Vector2 screenPosition) { }
        public void PointerUp(Vector2 screenPosition) => Ups++;
        public void StepBack() { }
        public void Confirm() { }
    }
}
