namespace Drovnik;

/// <summary>
/// The order book of one producing building: unit orders built one after the other. It knows nothing of credits,
/// power or units; the building asks it every frame what has become of the head and does the rest.
/// </summary>
public sealed class ProductionQueue
{
    public const int Capacity = 9;
    private const float SpawnRetrySeconds = 0.5f;

    /// <summary>How long a built unit may wait for its exit before its order is given up.</summary>
    public const float SpawnGraceSeconds = 12f;

    private readonly Item[] _items = new Item[Capacity];
    private int _count;
    private float _elapsed;
    private float _blockedFor;
    private float _retryIn;
    private ProductionState _headState;

    /// <summary><see cref="Credits"/> is the price paid, and what a cancellation gives back.</summary>
    public readonly record struct Item(UnitKind Kind, float Seconds, int Credits);

    public int Count => _count;
    public bool IsEmpty => _count == 0;
    public bool IsFull => _count >= Capacity;
    public UnitKind Current => At(0);
    public ProductionState HeadState => _count > 0 ? _headState : ProductionState.Queued;
    public float Remaining => _count > 0 ? MathF.Max(0f, _items[0].Seconds - _elapsed) : 0f;

    /// <summary>0 to 1, of the head.</summary>
    public float Progress =>
        _count == 0 || _items[0].Seconds <= 0.01f ? 0f : Numbers.Clamp01(_elapsed / _items[0].Seconds);

    public bool ShouldAbandonHead =>
        _count > 0 && _headState == ProductionState.WaitingForSpawn && _blockedFor >= SpawnGraceSeconds;

    public string StatusText => _count == 0 ? Loc.Get("line.idle") : _headState switch
    {
        ProductionState.WaitingForSpawn => Loc.Get("line.blocked"),
        ProductionState.WaitingForPower => Loc.Get("line.nopower"),
        _ => Loc.F("line.building", Numbers.Round(Progress * 100f)),
    };

    public int CountOf(UnitKind kind)
    {
        int count = 0;
        for (int i = 0; i < _count; i++)
            if (_items[i].Kind == kind)
                count++;
        return count;
    }

    public UnitKind At(int index) => (uint)index < (uint)_count ? _items[index].Kind : UnitKind.Vanguard;

    public bool Enqueue(UnitKind kind, float seconds, int credits)
    {
        if (IsFull)
            return false;
        _items[_count++] = new Item(kind, MathF.Max(0.1f, seconds), Math.Max(0, credits));
        if (_count == 1)
            StartHead();
        return true;
    }

    public bool CancelAt(int index, out UnitKind kind, out int credits)
    {
        kind = UnitKind.Vanguard;
        credits = 0;
        if ((uint)index >= (uint)_count)
            return false;
        (kind, credits) = (_items[index].Kind, _items[index].Credits);
        RemoveAt(index);
        return true;
    }

    /// <summary>The head's unit has left the building.</summary>
    public void CompleteHead()
    {
        if (_count > 0)
            RemoveAt(0);
    }

    /// <summary>The head's unit could not leave: it is tried again after a while.</summary>
    public void NoteSpawnBlocked()
    {
        if (_count == 0)
            return;
        _retryIn = SpawnRetrySeconds;
        _headState = ProductionState.WaitingForSpawn;
    }

    public bool AbandonHead(out UnitKind kind, out int credits) => CancelAt(0, out kind, out credits);

    /// <summary>Empties the queue and returns what had been paid for it; the caller decides on a refund.</summary>
    public int Clear()
    {
        int credits = 0;
        for (int i = 0; i < _count; i++)
            credits += _items[i].Credits;
        _count = 0;
        StartHead();
        return credits;
    }

    public ProductionStep Tick(float dt, bool powered)
    {
        if (_count == 0)
        {
            _headState = ProductionState.Queued;
            _blockedFor = 0f;
            return ProductionStep.Idle;
        }
        bool waiting = _headState == ProductionState.WaitingForSpawn;
        if (dt <= 0f)
            return waiting ? ProductionStep.Ready : ProductionStep.Working;
        if (waiting)
            return TickExit(dt);
        if (!powered)
        {
            _headState = ProductionState.WaitingForPower;
            _blockedFor += dt;
            return ProductionStep.Blocked;
        }
        _blockedFor = 0f;
        _headState = ProductionState.Producing;
        _elapsed += dt;
        if (_elapsed < _items[0].Seconds)
            return ProductionStep.Working;
        _elapsed = _items[0].Seconds;
        NoteSpawnBlocked();
        return ProductionStep.Ready;
    }

    /// <summary>Takes over the host's queue, for show only. <paramref name="kinds"/> may be missing or too short.</summary>
    public void NetApply(UnitKind[]? kinds, int count, float headProgress, ProductionState headState)
    {
        _count = Math.Clamp(count, 0, Capacity);
        for (int i = 0; i < _count; i++)
        {
            UnitKind kind = kinds != null && i < kinds.Length ? kinds[i] : UnitKind.Vanguard;
            UnitProfile profile = UnitProfile.Template(kind);
            _items[i] = new Item(kind, MathF.Max(0.1f, profile.BuildSeconds), profile.Cost);
        }
        _headState = headState;
        _elapsed = _count > 0 ? Numbers.Clamp01(headProgress) * _items[0].Seconds : 0f;
        _blockedFor = headState == ProductionState.WaitingForSpawn ? 0.5f : 0f;
    }

    private void StartHead()
    {
        _elapsed = _blockedFor = _retryIn = 0f;
        _headState = _count > 0 ? ProductionState.Producing : ProductionState.Queued;
    }

    private ProductionStep TickExit(float dt)
    {
        _blockedFor += dt;
        _retryIn -= dt;
        if (_retryIn > 0f)
            return ProductionStep.Blocked;
        _retryIn = SpawnRetrySeconds;
        return ProductionStep.Ready;
    }

    private void RemoveAt(int index)
    {
        _count--;
        Array.Copy(_items, index + 1, _items, index, _count - index);
        if (index == 0)
            StartHead();
    }
}
