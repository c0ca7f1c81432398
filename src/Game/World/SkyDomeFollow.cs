namespace Drovnik;

/// <summary>Keeps the sky dome about the camera, so that nobody ever comes near it.</summary>
public sealed class SkyDomeFollow : Component
{
    private SceneObject? _target;

    /// <summary>Without a target, the dome follows the main camera.</summary>
    public void SetTarget(SceneObject? target) => _target = target;

    protected override void LateUpdate()
    {
        if (!_target.Exists())
            _target = Camera.Main?.Owner;
        if (_target == null)
            return;
        Owner.Position = _target.Position;
        Owner.Rotation = Quaternion.Identity;
    }
}
