namespace Drovnik;

/// <summary>
/// The end of a war: every place worth a wave was visited, and still the enemy lives somewhere. The wave then splits up
/// and combs the map until somebody sees a building, and all come to him who sees soldiers.
/// </summary>
public sealed partial class ArmyAI
{
    private const int PartySize = 6;
    private const float SearchSeconds = 40f;

    /// <summary>Metres between places to search; a party sees about as far on its way.</summary>
    private const float SearchStep = 70f;

    private bool _searches;
    private int _partiesSent;

    private void Search()
    {
        if (_moveTimer <= 0f && SeenOnTheGround() is { } found)
            CallEverybody(found.Position);
        if (_legTimer > 0f)
            return;

        _legTimer = SearchSeconds;
        _warBuffer.Clear();
        for (int i = 0; i < _brainCount; i++)
        {
            if (_brains[i] is not { InWave: true, IsLive: true, Withdrawing: false, IsFree: true, Unit.Movement.HasOrder: false })
                continue;

            _warBuffer.Add(_brains[i].Unit);
            if (_warBuffer.Count == PartySize)
                SendParty();
        }

        if (_warBuffer.Count > 0)
            SendParty();
    }

    /// <summary>An enemy in sight who can't fly away: one party after the other would fall to what the army beats at once.</summary>
    private UnitController? SeenOnTheGround()
    {
        foreach (Team side in Teams.All)
        {
            if (!Teams.AreHostile(CommandedTeam, side))
                continue;

            IReadOnlyList<UnitController> units = _registry.Of(side);
            for (int i = 0; i < units.Count; i++)
                if (units[i] is { IsDead: false, Profile.Flies: false } && IsVisible(units[i].Position) && IsInReach(units[i]))
                    return units[i];
        }

        return null;
    }

    /// <summary>
    /// Each party gets the next place of a grid, in an order that spreads them out. Soldiers see less than a step, so each round
    /// goes a third of a step beside the last; nine rounds fill the gaps.
    /// </summary>
    private void SendParty()
    {
        int side = Math.Max(2, (int)(2f * _ground.PlayHalfSize / SearchStep)) | 1, places = side * side;
        int round = _partiesSent / places, place = (int)((long)_partiesSent++ * (side + 2) % places);
        Vector3 at = new(place % side + 0.5f - side / 2f, 0f, place / side + 0.5f - side / 2f);
        at += new Vector3((round + 1) % 3 - 1, 0f, (round + round / 3 + 1) % 3 - 1) / 3f;
        MoveTogether(_warBuffer, Walkable(at * (2f * _ground.PlayHalfSize / side)));
        _warBuffer.Clear();
    }
}
