/*
 * Pays the owner of a capture zone for holding it with armed units inside. The sweep in Tick calls
 * TickPrize for each zone in play, after counting who is present and before the hold changes, so a
 * zone just taken pays from the next sweep at the earliest. TickPrize decides whether the zone
 * pays and hands the elapsed time to one of three payers, which share the zone's PrizeClock;
 * SetOwner resets that clock. BindPrizes supplies the services, and without a deploy function no
 * units are sent.
 */
namespace Drovnik;

/// <summary>What zones pay to their owner while he stands in them: credits, repairs, or units.</summary>
public sealed partial class CaptureMap
{
    /// <summary>
    /// Indexed by side, not by zone, so all zones of a side share one cap. A list is made at the
    /// first delivery, and Layout empties it.
    /// </summary>
    private readonly List<UnitController>?[] _garrison = new List<UnitController>?[Teams.Count];
    private Economy? _economy;
    private DamagePopupPool? _popups;
    private EffectPool? _effects;
    private Func<Team, UnitKind, Vector3, float, UnitController?>? _deploy;
    private Func<Team, Vector3>? _homeOf;

    /// <param name="deploy">Side, kind, place and yaw in degrees; returns the unit, or null.</param>
    public void BindPrizes(Economy? economy, DamagePopupPool? popups, EffectPool? effects,
        Func<Team, UnitKind, Vector3, float, UnitController?>? deploy, Func<Team, Vector3>? homeOf)
    {
        _economy = economy;
        _popups = popups;
        _effects = effects;
        _deploy = deploy;
        _homeOf = homeOf;
    }

    /// <summary>Units from zones that the side still has.</summary>
    public int GarrisonAlive(Team team)
    {
        List<UnitController>? garrison = _garrison[(int)team];
        if (garrison == null)
            return 0;
        // Dropping the dead here is what frees room under the cap for the next delivery.
        garrison.RemoveAll(static unit => !Targeting.IsAlive(unit));
        return garrison.Count;
    }

    private void TickPrize(CapturePoint point, float dt)
    {
        // Present counts armed units only. A rival alone inside drains Hold, so the owner must
        // refill it before payment resumes.
        point.Paying = _config is { ZonePrizes: true } && !point.Contested && point.Owner >= 0
            && point.HoldTeam == point.Owner && point.Hold >= 0.999f && point.Present[point.Owner] > 0;
        // Paying is set before this exit because WaveFlag spins the emblem faster by it, on a
        // client too.
        if (!point.Paying || ViewOnly)
            return;
        Team team = (Team)point.Owner;
        switch (point.Prize)
        {
            case ZonePrize.Cache: PayCache(point, team, dt); break;
            case ZonePrize.Hospital: Mend(point, team, dt); break;
            default: SendGarrison(point, team, dt); break;
        }
    }

    private void PayCache(CapturePoint point, Team team, float dt)
    {
        float period = MathF.Max(_config!.ZoneCacheSeconds, 2f);
        point.PrizeClock += dt;
        if (point.PrizeClock < period)
            return;
        // Keeps the overshoot: with a period of 10, a clock of 10.2 goes on from 0.2.
        point.PrizeClock -= period;
        int amount = Math.Max(_config.ZoneCacheCredits, 0);
        Vector3 above = point.Center + new Vector3(0f, 8f, 0f);
        _economy?.PayZone(team, amount, above);
        _popups?.Credits(above, amount, team);
        AudioDirector.Cue(SoundId.Credits, point.Center, 0.8f, side: team);
        point.Paid++;
        PrizePaid?.Invoke(point, team, amount);
    }

    private void Mend(CapturePoint point, Team team, float dt)
    {
        float share = MathF.Max(_config!.ZoneHospitalRate, 0f) * dt;
        if (share <= 0f)
            return;
        IReadOnlyList<UnitController> units = _units!.Of(team);
        for (int i = 0; i < units.Count; i++)
        {
            UnitController unit = units[i];
            // Unarmed units are mended as well, though only armed ones keep the zone paying.
            if (unit.IsDead || unit.Health.IsFull || !point.Contains(unit.Position))
                continue;
            if (unit.Health.Repair(share * unit.Health.Max) > 0f)
                unit.NoteRepaired();
        }
        point.PrizeClock += dt;
        // Paid counts whole seconds of service here: a clock of 1.15 adds 1 and keeps 0.15.
        int served = (int)point.PrizeClock;
        point.PrizeClock -= served;
        point.Paid += served;
    }

    private void SendGarrison(CapturePoint point, Team team, float dt)
    {
        float period = MathF.Max(_config!.ZoneGarrisonSeconds, 5f);
        point.PrizeClock += dt;
        if (point.PrizeClock < period)
            return;
        // Without room for more, the delivery waits.
        point.PrizeClock = Deliver(point, team) ? 0f : period;
    }

    /// <summary>Puts free units into the zone, in a row on the side of their home and facing away from it.</summary>
    private bool Deliver(CapturePoint point, Team team)
    {
        if (_deploy == null)
            return false;
        int room = Math.Max(_config!.ZoneGarrisonCap, 1) - GarrisonAlive(team);
        if (room <= 0)
            return false;
        // Room is at least 1 here, as Clamp needs. With a cap of 6, 4 alive and a count of 3, 2
        // are sent.
        int wanted = Math.Clamp(_config.ZoneGarrisonCount, 1, room), delivered = 0;

        Vector3 homewards = Planar.Direction(point.Center, _homeOf?.Invoke(team) ?? Vector3.Zero);
        Vector3 across = Planar.RightOf(homewards);
        float yaw = Planar.YawOf(-homewards);
        for (int i = 0; i < wanted; i++)
        {
            // Centres the row: three units get -1, 0 and 1, two get -0.5 and 0.5.
            float offset = i - (wanted - 1) / 2f;
            Vector3 spot = point.Center + homewards * (point.Radius / 2f) + across * (5.5f * offset);
            if (_ground?.IsWalkable(spot.X, spot.Z, 2f) == false)
                spot = point.Center + across * (4f * offset);
            if (_ground != null)
                spot.Y = _ground.Height(spot);
            UnitController? unit = _deploy(team, _config.ZoneGarrisonKind, spot, yaw);
            if (unit == null)
                continue;
            (_garrison[(int)team] ??= new List<UnitController>(16)).Add(unit);
            _effects?.WorkDust(spot);
            delivered++;
        }
        // False leaves the clock full, so SendGarrison tries again at the next sweep.
        if (delivered == 0)
            return false;
        AudioDirector.Cue(SoundId.Produce, point.Center, 1f, 0.9f, team);
        point.Paid++;
        PrizePaid?.Invoke(point, team, delivered);
        return true;
    }
}
