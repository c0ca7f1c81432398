namespace Drovnik;

/// <summary>What a working building does: it produces, is hit, is repaired and in the end falls.</summary>
public sealed partial class BuildingController
{
    /// <summary>Every slot has a queue; only producing kinds fill it.</summary>
    public ProductionQueue Production { get; } = new();

    /// <summary>It would have work, but no power.</summary>
    public bool Stalled =>
        IsOperational && !IsPowered && (Profile.CanProduce ? !Production.IsEmpty : Profile.PowerUsed > 0);

    /// <summary>The price was paid before; a cancellation gives it back.</summary>
    public bool Enqueue(UnitKind kind, float seconds, int credits)
    {
        if (!IsOperational || !Profile.CanProduce || !Production.Enqueue(kind, seconds, credits))
            return false;
        Changed?.Invoke(this);
        return true;
    }

    public bool CancelAt(int index)
    {
        if (!Production.CancelAt(index, out _, out int credits))
            return false;
        Refund(credits);
        Changed?.Invoke(this);
        return true;
    }

    /// <summary>Returns the damage dealt. Sites can be hit too.</summary>
    public float ApplyDamage(float amount, UnitController? attacker)
    {
        if (!IsAlive || Health is not { } health)
            return 0f;
        // The blow may destroy the building, and with it the drill.
        OreExtractor? drill = IsOperational ? Extractor : null;
        float dealt = health.ApplyDamage(amount, attacker);
        if (dealt <= 0f)
            return 0f;
        if (!IsAlive)
            return dealt;
        _healthBar.SetFraction(health.Fraction);
        _healthBar.NoteCombat();
        _flash = FlashSeconds;
        drill?.Shake();
        return dealt;
    }

    /// <summary>A unit is firing at the building: its bar shows.</summary>
    public void NoteEngaged()
    {
        if (IsAlive)
            _healthBar.NoteCombat();
    }

    /// <summary>Returns the hit points restored; the builder pays for them.</summary>
    public float RepairHull(float amount)
    {
        if (!IsOperational || Health == null)
            return 0f;
        float repaired = Health.Repair(amount);
        if (repaired > 0f)
            _healthBar.SetFraction(Health.Fraction);
        return repaired;
    }

    private void TickOperational(float dt)
    {
        TickCapture(dt);
        if (Profile.CanProduce)
            TickProduction(dt);
        Extractor?.Tick(dt, true, IsPowered, true, _services.Effects, _services.Registry.Popups);
        Weapon?.Tick(dt, IsPowered, ToWorld(new Vector3(0f, Profile.MuzzleHeight, 0f)), Rotation);
        TickRotor(dt);
    }

    private void TickProduction(float dt)
    {
        switch (Production.Tick(dt, IsPowered))
        {
            case ProductionStep.Ready:
                ReleaseHead();
                Changed?.Invoke(this);
                break;
            case ProductionStep.Blocked:
                AbandonBlockedHead();
                break;
        }
    }

    private void ReleaseHead()
    {
        if (LetOut(Production.Current) is { } unit)
        {
            Production.CompleteHead();
            SendToRally(unit);
            _services.Effects?.Construction(ExitPoint, 2.2f);
            return;
        }
        Production.NoteSpawnBlocked();
        AbandonBlockedHead();
    }

    private void AbandonBlockedHead()
    {
        if (!Production.ShouldAbandonHead || !Production.AbandonHead(out UnitKind kind, out int credits))
            return;
        Refund(credits);
        Log.Warning($"[Drovnik] {Profile.DisplayName} ({Team}) could not deploy a {kind} for "
            + $"{ProductionQueue.SpawnGraceSeconds:F0}s - the order was refunded and the line moved on.");
        Changed?.Invoke(this);
    }

    private void OnDied(UnitHealth health, UnitController? killer)
    {
        State = BuildingState.Destroyed;
        KilledByTeam = killer == null ? -1 : (int)killer.Team;
        if (killer is { IsDead: false })
            killer.AwardKill(Math.Max(300, Profile.Credits));
        Refund(Production.Clear());
        ConstructionProgress = 0f;
        ReleaseBuilder();
        Weapon = null;
        Extractor = null;
        ShowRubble();
        _services.Obstacles.SetRadius(_obstacle, MathF.Min(Profile.FootprintX, Profile.FootprintZ) * 0.28f);
        if (!WasFoundAsRubble)
            _services.Effects?.Demolition(Position, Profile.BoundingRadius);
        Changed?.Invoke(this);
    }
}
