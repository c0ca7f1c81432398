namespace Drovnik;

/// <summary>
/// The floating bar over a unit or building. It faces the camera, shows recent damage as a chip that drains away, and
/// decides by itself when it is worth showing, so that a large battle doesn't drown in bars.
/// </summary>
public sealed class UnitHealthBar : Component
{
    private const float BarThickness = 0.38f;
    private const float ChipHoldSeconds = 0.35f;
    private const float ChipDrainPerSecond = 0.6f;

    /// <summary>What is barely alive still shows a sliver of this share.</summary>
    private const float MinVisibleFraction = 0.06f;
    private const float CombatSeconds = 4.5f;
    private const float CriticalFraction = 0.4f;

    /// <summary>In a larger selection only the damaged show their bars.</summary>
    private const int FullBarSelection = 10;

    private SceneObject? _root;
    private MeshRenderer? _fill;
    private MeshRenderer? _chip;
    private float _width;

    private float _fraction = 1f;
    private float _chipFraction = 1f;
    private float _chipHold;

    /// <summary>The fill for good, hurt and critical; null keeps the one it was built with.</summary>
    private Mesh[]? _stateMeshes;
    private int _state = -1;

    private Team? _owner;
    private bool _selected;
    private float _combatTimer;
    private bool _progress;
    private bool _persistWhenDamaged;
    private bool _fogged;
    private bool _wanted;
    private bool _visible;

    /// <summary>The side whose bars show as its own.</summary>
    public static Team LocalTeam { get; set; }

    /// <summary>How many units are selected now; kept by the selection.</summary>
    public static int SelectionSize { get; set; }

    public bool Friendly => _owner == null || _owner == LocalTeam;

    public void Build(Mesh? backMesh, Mesh? chipMesh, Mesh? fillMesh, Material? material, float width, float height,
        float thickness = BarThickness)
    {
        _width = width;
        thickness = MathF.Max(thickness, 0.05f);
        _root = new SceneObject("HealthBar", Owner, new Vector3(0f, height, 0f));
        Quad("Back", backMesh, material, 0, thickness);
        _chip = Quad("Chip", chipMesh, material, 1, 0.66f * thickness);
        _chip.Enabled = false;
        _fill = Quad("Fill", fillMesh, material, 2, 0.66f * thickness);
        _root.Active = false;
    }

    /// <summary>Units colour their bars by state; buildings keep their side's colour.</summary>
    public void UseStateColours(Mesh? good, Mesh? hurt, Mesh? critical)
    {
        if (good == null || hurt == null || critical == null || _fill == null)
            return;

        _stateMeshes = [good, hurt, critical];
        _state = -1;
        ShowState();
    }

    public void SetFraction(float fraction)
    {
        if (_fill == null)
            return;

        fraction = float.IsNaN(fraction) ? 0f : Numbers.Clamp01(fraction);
        if (fraction < _fraction && (_visible || !_progress)) // new work begins without what the last one had reached
            _chipHold = ChipHoldSeconds;
        else // a capture's progress only loses its chip, or its fall would hardly be seen
            _chipFraction = _progress ? MathF.Min(_chipFraction, fraction) : fraction;

        _fraction = fraction;
        SetLength(_fill, fraction > 0f ? MathF.Max(fraction, MinVisibleFraction) : 0f);
        ShowState();
        ShowChip();
        Refresh();
    }

    /// <summary>The bar shows the progress of a construction: until it is complete.</summary>
    public void UseProgressRule()
    {
        _progress = true;
        Refresh();
    }

    /// <summary>A damaged building of the local side keeps its bar.</summary>
    public void KeepWhenDamaged(bool keep)
    {
        _persistWhenDamaged = keep;
        Refresh();
    }

    public void SetOwner(Team team)
    {
        _owner = team;
        Refresh();
    }

    public void NoteCombat()
    {
        bool wasQuiet = _combatTimer <= 0f;
        _combatTimer = CombatSeconds;
        if (wasQuiet)
            Refresh();
    }

    public void SetSelected(bool selected)
    {
        if (_selected == selected)
            return;

        _selected = selected;
        Refresh();
    }

    /// <summary>Decides anew whether the bar is worth showing.</summary>
    public void Refresh()
    {
        _wanted = IsWorthShowing();
        Apply();
    }

    /// <summary>For the dead, the removed and the captured.</summary>
    public void Hide()
    {
        _selected = false;
        _combatTimer = 0f;
        _wanted = false;
        Apply();
    }

    public void SetHiddenByFog(bool hidden)
    {
        if (_fogged == hidden)
            return;

        _fogged = hidden;
        Apply();
    }

    public void Tick(Camera? camera, float dt)
    {
        if (_combatTimer > 0f)
        {
            _combatTimer -= dt;
            if (_combatTimer <= 0f)
                Refresh();
        }

        if (!_visible)
            return;

        if (_fraction < _chipFraction)
            DrainChip(dt);
        if (camera != null)
            _root!.Rotation = camera.Owner.Rotation;
    }

    private bool IsWorthShowing()
    {
        if (_progress)
            return _fraction < 0.999f || _selected;

        return _selected && (SelectionSize <= FullBarSelection || _fraction < 0.75f)
            || _combatTimer > 0f
            || _fraction < 0.999f && Friendly && (_fraction < CriticalFraction || _persistWhenDamaged);
    }

    private void Apply()
    {
        bool visible = _wanted && !_fogged;
        if (visible == _visible || _root == null)
            return;

        _visible = visible;
        _root.Active = visible;
    }

    private void DrainChip(float dt)
    {
        if (_chipHold > 0f)
        {
            _chipHold -= dt;
            return;
        }

        _chipFraction = Numbers.MoveTowards(_chipFraction, _fraction, ChipDrainPerSecond * dt);
        ShowChip();
    }

    private void ShowChip()
    {
        SetLength(_chip!, MathF.Max(_fraction, _chipFraction));
        _chip!.Enabled = _chipFraction > _fraction + 0.002f;
    }

    private void ShowState()
    {
        int state = _fraction > 0.6f ? 0 : _fraction > 0.3f ? 1 : 2;
        if (_stateMeshes == null || state == _state)
            return;

        _state = state;
        _fill!.Mesh = _stateMeshes[state];
    }

    private void SetLength(MeshRenderer quad, float fraction)
    {
        Vector3 scale = quad.Owner.LocalScale;
        quad.Owner.LocalScale = scale with { X = _width * fraction };
    }

    /// <summary>The quads grow from their left ends; the later ones lie a little nearer to the camera.</summary>
    private MeshRenderer Quad(string name, Mesh? mesh, Material? material, int order, float thickness)
    {
        MeshRenderer quad = MeshRenderer.Create(name, _root, mesh, material, new Vector3(-0.5f * _width, 0f, -0.02f * order), shadows: false);
        quad.Owner.LocalScale = new Vector3(_width, thickness, 1f);
        quad.SortingOrder = order;
        return quad;
    }
}
