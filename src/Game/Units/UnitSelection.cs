namespace Drovnik;

/// <summary>The ring on the ground under a selected unit or building: it snaps in and then breathes.</summary>
public sealed class UnitSelection : Component
{
    private SceneObject? _ring;
    private float _diameter;

    /// <summary>Seconds since the selection.</summary>
    private float _phase;

    public bool IsSelected { get; private set; }

    public void Build(Mesh? ringMesh, Material? ringMaterial, float diameter)
    {
        _diameter = diameter;
        _ring = MeshRenderer.Create("SelectionRing", Owner, ringMesh, ringMaterial, new Vector3(0f, 0.14f, 0f), shadows: false).Owner;
        _ring.LocalScale = new Vector3(diameter, 1f, diameter);
        _ring.Active = false;
    }

    /// <summary>Metres above the object's own place: a ring around a hull that flies belongs below it.</summary>
    public void SetHeight(float height)
    {
        if (_ring != null)
            _ring.LocalPosition = new Vector3(0f, height, 0f);
    }

    public void SetDiameter(float diameter)
    {
        _diameter = MathF.Max(diameter, 0.1f);
        if (_ring != null)
            _ring.LocalScale = new Vector3(_diameter, 1f, _diameter);
    }

    public void SetSelected(bool selected)
    {
        if (IsSelected == selected)
            return;

        IsSelected = selected;
        if (selected)
            _phase = 0f;
        if (_ring != null)
            _ring.Active = selected;
    }

    public void Tick(float dt)
    {
        if (!IsSelected || _ring == null)
            return;

        _phase += dt;
        float size = _diameter * (1f + 0.35f * MathF.Exp(-9f * _phase)) * (1f + 0.035f * MathF.Sin(3.2f * _phase));
        _ring.LocalScale = new Vector3(size, 1f, size);
    }
}
