/*
 * Shows the player where a building would stand, tinted by whether the spot is allowed. BuildGhost
 * makes the pieces once under a hidden root, so it has to run before the other methods. DressGhost
 * then gives the body the mesh of the chosen kind and shows the root, and HideGhost hides it
 * again. PoseGhost reads the current position, yaw, status and yield, moves the root and recolours
 * the pieces, ending with the rings.
 */
namespace Drovnik;

/// <summary>The translucent building, its footprint and how far a drill or gun reaches.</summary>
public sealed partial class BuildingPlacement
{
    private static readonly Color OkTint = new(0.40f, 1.00f, 0.66f);
    private static readonly Color BadTint = new(1.00f, 0.36f, 0.30f);
    private static readonly Color OreTint = new(1.00f, 0.78f, 0.26f);
    private static readonly Color RangeTint = new(1.00f, 0.62f, 0.50f);
    private static readonly Color DryTint = new(0.72f, 0.74f, 0.78f);

    private ModelLibrary? _models;
    private MaterialLibrary? _materials;
    private SceneObject _root = null!;
    private MeshRenderer _pad = null!;
    private MeshRenderer _edge = null!;
    private MeshRenderer _body = null!;
    private MeshRenderer _reachRing = null!;
    private MeshRenderer _seamRing = null!;

    private void BuildGhost(ModelLibrary? models, MaterialLibrary? materials)
    {
        _models = models;
        _materials = materials;
        _root = new SceneObject("Ghost", Owner) { Active = false };
        _pad = Piece("Pad", models?.FootprintPad, materials?.GhostPad);
        _edge = Piece("Edge", models?.FootprintEdge, materials?.GhostPad);
        // This mesh only fills the slot; DressGhost swaps it before it shows the root.
        _body = Piece("Body", models?.Structure(BuildingKind.CommandCenter), materials?.Ghost);
        _reachRing = Piece("DrillReach", models?.RadiusRing, materials?.Ghost);
        _seamRing = Piece("DrillSeam", models?.RadiusRing, materials?.Ghost);

        MeshRenderer Piece(string name, Mesh? mesh, Material? material) =>
            MeshRenderer.Create(name, _root, mesh, material, shadows: false);
    }

    private void DressGhost()
    {
        Mesh? mesh = _models?.Structure(_team, Kind);
        _body.Mesh = mesh;
        _body.Material = mesh == null ? null : _materials?.GhostFor(mesh, _team);
        _root.Active = true;
    }

    private void HideGhost() => _root.Active = false;

    private void PoseGhost()
    {
        // Occupy takes its height from FloorHeight too, so the ghost stands as high as the
        // building will.
        _root.Place(Position with { Y = FloorHeight(Profile, Position, Yaw, _ground) }, Numbers.Yaw(Yaw));
        Lay(_pad, new Vector3(Profile.FootprintX, 1f, Profile.FootprintZ), 0.08f);
        Lay(_edge, new Vector3(Profile.FootprintX + 0.5f, 1f, Profile.FootprintZ + 0.5f), 0.14f);
        Color tint = Status == PlacementStatus.Ok ? OkTint : BadTint;
        _body.ColorOverride = tint.WithAlpha(0.62f);
        _edge.ColorOverride = tint;
        _pad.ColorOverride = tint.WithAlpha(0.3f);
        PoseRings();
    }

    private void PoseRings()
    {
        _reachRing.Owner.Active = Profile.ExtractsOre || Profile.IsDefence;
        _seamRing.Owner.Active = Yield.Field != null;
        if (!_reachRing.Owner.Active)
            return;
        float range = Profile.AttackRange * ArmyProfile.For(_registry.ArmyOf(_team)).DefenceRange;
        // Scale is a diameter, hence the doubling: a drill reach of 6 gives 12. A radius below 1
        // counts as 1, so the ring never shrinks to nothing.
        float reach = 2f * MathF.Max(1f, Profile.IsDefence ? range : Profile.DrillReach);
        Lay(_reachRing, new Vector3(reach, 1f, reach), 0.2f);
        _reachRing.ColorOverride = (Profile.IsDefence ? RangeTint : Yield.OnOre ? OreTint : DryTint).WithAlpha(0.55f);
        if (Yield.Field is not { } field)
            return;
        float width = 2.1f * field.Radius;
        _seamRing.Owner.LocalScale = new Vector3(width, 1.2f, width);
        // Set in world space, because the ring marks the ore field and not the building. The root
        // must have moved already, or it would carry the ring along.
        _seamRing.Owner.Position = field.Center with { Y = _ground.Height(field.Center) + 0.25f };
        _seamRing.ColorOverride = OreTint.WithAlpha(0.9f);
    }

    /// <summary>
    /// Height is relative to the root; pad, edge and reach ring use 0.08, 0.14 and 0.2, so they
    /// don't share a plane.
    /// </summary>
    private static void Lay(MeshRenderer piece, Vector3 scale, float height)
    {
        piece.Owner.LocalScale = scale;
        piece.Owner.LocalPosition = new Vector3(0f, height, 0f);
    }
}
