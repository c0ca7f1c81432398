/*
 * Turns each snapshot from the host into calls on the guest's own units, buildings, ore fields,
 * shots and credits. Units and buildings are looked up by the host's id or slot and brought in
 * when missing, then their state is followed. Shots come after both, because they refer to them by
 * id and slot. KeepBuildings must run while the old buildings still stand; Place later takes the
 * notes out again as buildings return.
 */
namespace Drovnik;

/// <summary>Makes a guest's battlefield follow the host's snapshots. What they say of things that can't exist is skipped.</summary>
internal sealed class WorldMirror(GameBootstrap game)
{
    /// <summary>A difference up to this is rounding on the wire.</summary>
    private const float HealthTolerance = 0.5f;

    /// <summary>
    /// How far ahead a shot is aimed when neither its target unit nor its target building is found
    /// here.
    /// </summary>
    private const float BlindShotMetres = 40f;

    /// <summary>
    /// Scratch space, refilled to its full length for each building so that no entry of the
    /// previous one remains.
    /// </summary>
    private readonly UnitKind[] _queue = new UnitKind[ProductionQueue.Capacity];

    /// <summary>By building slot, for a player who comes back: the host doesn't report what he had seen, nor his rally paths.</summary>
    private readonly Dictionary<int, KnownBuilding> _known = [];

    private readonly record struct KnownBuilding(BuildingKind Kind, Vector3 Position, RallyMode RallyMode, Vector3[] RallyPath);

    /// <summary>Units brought into the match since it began.</summary>
    public int UnitsMade { get; set; }

    /// <param name="late">Seconds by which the snapshot came later than usual.</param>
    public void Apply(in NetSnapshot snapshot, float late)
    {
        // A null list counts as an empty one, here and in the loops below.
        foreach (NetUnitState state in snapshot.Units ?? [])
            Apply(state, late);
        foreach (ushort id in snapshot.GoneUnits ?? [])
            Kill(game.Units.ById(id));
        // Slots are cleared before buildings are applied, so one that is named in both lists ends
        // up with its new building.
        foreach (ushort slot in snapshot.GoneBuildings ?? [])
            game.Buildings.ClearSlot(slot);
        foreach (NetBuildingState state in snapshot.Buildings ?? [])
            Apply(state);
        foreach (NetFieldState state in snapshot.Fields ?? [])
            game.Resources.NetApply(state.Index, OnGround(state.X, state.Z), state.Remaining, state.Total, state.RegrowIn);
        foreach (NetShotState shot in snapshot.Shots ?? [])
            Show(shot);

        // Read before it is overwritten, as only a rise counts as income: 500 to 650 is noted, 650
        // to 400 is not.
        int before = game.Economy.Credits(game.LocalTeam);
        game.Economy.Set(game.LocalTeam, snapshot.Credits);
        if (snapshot.Credits > before)
            game.UI.NoteIncome();
    }

    /// <summary>
    /// Notes the buildings that are shown now, with their rally paths. What was noted before and hasn't come back yet stays noted.
    /// </summary>
    public void KeepBuildings()
    {
        for (int slot = 0; slot < game.Buildings.Capacity; slot++)
        {
            if (game.Buildings.SlotAt(slot) is { State: not BuildingState.Idle, IsHidden: false } building)
            {
                // The legs are written out into an array, so the path can be replayed after the
                // building is gone.
                _known[slot] = new(building.Profile.Kind, building.Position, building.RallyMode,
                    [.. Enumerable.Range(0, building.RallyLegCount).Select(building.RallyLeg)]);
            }
        }
    }

    public void ForgetBuildings() => _known.Clear();

    private void Apply(in NetUnitState state, float late)
    {
        if ((game.Units.ById(state.Id) ?? Bring(state)) is not { } unit)
            return;

        unit.SetNetworkPose(NetUnitState.Metres(state.X), NetUnitState.Metres(state.Z), NetUnitState.Degrees(state.Yaw),
            NetUnitState.Degrees(state.TurretYaw), late);
        // Work and rank are set only when they differ, so repeated snapshots don't set them again.
        if (unit.Work != state.Work)
            unit.SetWork(state.Work);
        if (unit.Profile.FixedWing)
            unit.SetNetworkSortie(state.SortiePhase, state.Altitude);
        else
            unit.SetPayload(state.PayloadFill);
        if (unit.Rank != state.Rank)
            unit.SetRank(state.Rank);

        // Only the flag decides death. A living unit whose health arrives as 0 is held at 1, so
        // rounding can't kill it.
        if (state.IsDead)
            Kill(unit);
        else
            FollowHealth(unit, Math.Max((ushort)1, state.Health));
    }

    /// <summary>Null for wrecks too: a unit that was never seen alive doesn't die before the player's eyes.</summary>
    private UnitController? Bring(in NetUnitState state)
    {
        // Checked before the casts below, so that no number outside the known kinds and teams is
        // used as one.
        if (state.Id == 0 || state.IsDead || state.Kind >= UnitProfile.KindCount || state.Team >= Teams.Count)
            return null;

        // Without a reserve or a free unit this gives null, and the next snapshot that names the
        // unit tries again.
        UnitController? unit = game.ReserveOf((Team)state.Team)?.Deploy((UnitKind)state.Kind,
            new Vector3(NetUnitState.Metres(state.X), 0f, NetUnitState.Metres(state.Z)), NetUnitState.Degrees(state.Yaw));
        if (unit == null)
            return null;

        // Takes the host's id, by which later snapshots find this unit instead of deploying
        // another.
        game.Units.Reassign(unit, state.Id);
        game.Selection.JoinGroups(unit);
        // The host decides on fire and movement; the unit here only follows.
        unit.Combat.AutoEngage = false;
        unit.Movement.Stop();
        // Settled directly, since FollowHealth would treat the gap from the deployed health as
        // fresh damage or repair.
        unit.NetSettleHealth(state.Health);
        UnitsMade++;
        return unit;
    }

    private static void Kill(UnitController? unit)
    {
        // A null or dead unit is passed over, so a death reported twice happens once.
        if (unit is { IsDead: false })
            unit.Health.Kill(null);
    }

    private static void FollowHealth(UnitController unit, float health)
    {
        // With 80 here, a host value of 72 deals 8 damage and 95 repairs 15, while 80.3 is within
        // the tolerance and changes nothing.
        float loss = unit.Health.Current - health;
        if (loss > HealthTolerance)
        {
            unit.Health.ApplyDamage(loss, null);
        }
        else if (loss < -HealthTolerance)
        {
            unit.Health.Repair(-loss);
            unit.NoteRepaired();
        }
    }

    private void Apply(in NetBuildingState state)
    {
        if (game.Buildings.SlotAt(state.Slot) is not { } building || state.Team >= Teams.Count
            || state.State is 0 or > (byte)BuildingState.Destroyed)
            return;
        // A building that already matches is kept; otherwise the slot is filled anew, and if that
        // fails the rest of the state is dropped.
        if (!IsSameBuilding(building, state) && !Place(state))
            return;

        building.NetApply((BuildingState)state.State, state.ConstructionProgress, state.Health,
            (state.Flags & NetBuildingFlags.Powered) != 0, (state.Flags & NetBuildingFlags.BuilderOnSite) != 0,
            NetUnitState.Degrees(state.WeaponYaw), (state.Flags & NetBuildingFlags.HasCrew) != 0);
        building.NetApplyCapture(state.CaptureProgress, (Team)state.Team);

        // Entries beyond those received become kind 0; QueueCount is handed on separately.
        for (int i = 0; i < _queue.Length; i++)
            _queue[i] = state.Queue != null && i < state.Queue.Length ? (UnitKind)state.Queue[i] : 0;
        building.Production.NetApply(_queue, state.QueueCount, NetProtocol.Fraction(state.QueueProgress), (ProductionState)state.QueueHeadState);
    }

    /// <summary>A working building whose side alone is another was captured, and changes hands here too.</summary>
    private bool IsSameBuilding(BuildingController building, in NetBuildingState state)
    {
        // A wreck here that the host reports as standing is a new building. Positions are compared
        // in wire units, because the unrounded ones would seldom match.
        if (building.State == BuildingState.Idle
            || (building.State == BuildingState.Destroyed && state.State != (byte)BuildingState.Destroyed)
            || (byte)building.Profile.Kind != state.Kind
            || NetUnitState.Quantise(building.Position.X) != state.X || NetUnitState.Quantise(building.Position.Z) != state.Z)
            return false;

        // The result is checked afterwards: if the side didn't change, the caller places the
        // building anew.
        game.Buildings.Transfer(building, (Team)state.Team);
        return (byte)building.Team == state.Team;
    }

    private bool Place(in NetBuildingState state)
    {
        // Only a site under construction starts unfinished; its progress follows from NetApply in
        // the caller.
        BuildingController? building = game.Buildings.PlaceInSlot(state.Slot, (BuildingKind)state.Kind, (Team)state.Team,
            OnGround(state.X, state.Z), NetUnitState.Degrees(state.Yaw), instant: state.State != (byte)BuildingState.UnderConstruction);
        if (state.State == (byte)BuildingState.Destroyed)
            building?.NetSettleRubble();
        else
            building?.NetSettleHealth(state.Health);
        // The host's figure sets the credits, so the site simply counts as paid in full.
        if (state.State == (byte)BuildingState.UnderConstruction)
            building?.SetPaidCredits(building.Profile.Credits);
        // The note is taken out even if Recall then rejects it, so it is used at most once.
        if (building != null && _known.Remove(state.Slot, out KnownBuilding known))
            Recall(building, known);
        return building != null;
    }

    private void Recall(BuildingController building, in KnownBuilding known)
    {
        if (building.Profile.Kind != known.Kind || building.Position != known.Position)
            return; // another one has taken its slot

        building.SetVisible(true);
        // Sight is restored for any side's building, rally orders only for the player's own.
        if (building.Team != game.LocalTeam)
            return;

        building.SetRallyMode(known.RallyMode);
        foreach (Vector3 point in known.RallyPath)
            building.AddRallyWaypoint(point);
    }

    private void Show(in NetShotState shot)
    {
        if (shot.Team >= Teams.Count)
            return;

        UnitController? shooter = game.Units.ById(shot.Shooter), target = game.Units.ById(shot.TargetUnit);
        BuildingController? building = game.Buildings.SlotAt(shot.TargetSlot);
        // The fallback aim runs along the turret, or along +z if the shooter is unknown.
        Vector3 ahead = shot.Origin + (shooter?.TurretForward ?? Vector3.UnitZ) * BlindShotMetres;
        bool heavy = shot.FromBuilding
            ? ProjectilePool.IsHeavy((BuildingKind)shot.WeaponKind)
            : ProjectilePool.IsHeavy((UnitKind)shot.WeaponKind);
        // This shot is for show; health follows from the unit and building states. If none is
        // fired, flash, recoil and sound are left out too.
        if (!game.Projectiles.FireCosmetic((Team)shot.Team, shot.Origin, target, building, ahead, heavy))
            return;

        Vector3 aim = target?.CenterPoint ?? building?.PickPoint ?? ahead;
        game.Effects.MuzzleFlash(shot.Origin, Numbers.Normalize(aim - shot.Origin));
        shooter?.ApplyRecoil();
        SoundId sound = shot.FromBuilding
            ? AudioDirector.WeaponOf((BuildingKind)shot.WeaponKind)
            : AudioDirector.WeaponOf((UnitKind)shot.WeaponKind);
        AudioDirector.Cue(sound, shot.Origin, 1f, Rand.Range(0.94f, 1.07f));
    }

    /// <summary>
    /// The wire carries x and z only; the height comes from the local terrain.
    /// </summary>
    private Vector3 OnGround(short x, short z) =>
        game.Map.Height.OnGround(new Vector3(NetUnitState.Metres(x), 0f, NetUnitState.Metres(z)));
}
