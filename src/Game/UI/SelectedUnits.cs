using System.Runtime.CompilerServices;

namespace Drovnik;

/// <summary>The units that are selected now, and what the overlay asks about all of them at once.</summary>
public sealed class SelectedUnits
{
    private IReadOnlyList<UnitController> _units = [];

    /// <summary>On a guest, whose units never choose targets themselves: the network ids of those that the player told to hold fire.</summary>
    private readonly HashSet<int> _toldToHold = [];

    public int Count { get; private set; }
    /// <summary>Another number for other units.</summary>
    public int Signature { get; private set; }
    /// <summary>All of them, when it was last looked at by <see cref="NoteFire"/>.</summary>
    public bool HoldingFire { get; private set; }

    /// <summary>Null when it is gone.</summary>
    public UnitController? this[int index] => index < _units.Count && _units[index].Exists() ? _units[index] : null;

    /// <summary>The unit, when it is selected alone.</summary>
    public UnitController? Only => Count == 1 ? this[0] : null;
    /// <summary>The constructor, when it is selected alone.</summary>
    public UnitController? OnlyBuilder => Only is { IsDead: false, BuildQueue: not null } unit ? unit : null;

    public bool CanBuild => Any(ConstructionCorps.CanBuild);
    public bool CanFight => Any(static unit => unit.Orders != null);
    /// <summary>Whether anybody can patrol or guard; a jet with an airfield does neither.</summary>
    public bool CanWatch => Any(static unit => unit.Orders != null && unit.Mission is not { Active: true });

    /// <summary>True when these are others than before.</summary>
    public bool Set(IReadOnlyList<UnitController> units)
    {
        (_units, Count) = (units, units.Count);
        int before = Signature;
        Signature = SignatureOf(units);
        return Signature != before;
    }

    private static int SignatureOf(IReadOnlyList<UnitController> units)
    {
        int signature = units.Count;
        for (int i = 0; i < units.Count; i++)
            signature = signature * 31 + RuntimeHelpers.GetHashCode(units[i]);
        return signature;
    }

    private bool Any(Func<UnitController, bool> test)
    {
        for (int i = 0; i < Count; i++)
            if (this[i] is { } unit && test(unit))
                return true;
        return false;
    }

    /// <summary>0 to 1, the average of all.</summary>
    public float Health()
    {
        float sum = 0f;
        int count = 0;
        for (int i = 0; i < Count; i++)
        {
            if (this[i] is not { } unit)
                continue;
            sum += unit.Health.Fraction;
            count++;
        }
        return count == 0 ? 0f : sum / count;
    }

    // ---- holding fire

    public void TellToHold(bool hold)
    {
        for (int i = 0; i < Count; i++)
            if (hold)
                _toldToHold.Add(_units[i].NetId);
            else
                _toldToHold.Remove(_units[i].NetId);
    }

    /// <summary>A new round begins with none; who comes back into his match has told the same ones.</summary>
    public int[] ToldToHold
    {
        get => [.. _toldToHold];
        set
        {
            _toldToHold.Clear();
            _toldToHold.UnionWith(value);
        }
    }

    /// <param name="guest">Whether the units only mirror another machine's.</param>
    public void NoteFire(bool guest) => HoldingFire = AllHoldFire(guest);

    private bool AllHoldFire(bool guest)
    {
        for (int i = 0; i < Count; i++)
            if (this[i] is { } unit && !(guest ? _toldToHold.Contains(unit.NetId) : unit.Combat is not { AutoEngage: true }))
                return false;
        return Count > 0;
    }
}
