/*
 * Builds, dresses and animates the visible pieces of a building slot. CreateSlot makes the pieces
 * once; Dress then fits them to the current profile, side and ground, and Undress puts the slot
 * away. Two separate switches decide what is drawn: ShowPieces sets Active by the stage of the
 * building's life, and ApplyVisibility sets Enabled by the fog of war, so neither has to know the
 * other's state. The tick methods count down the flash and ambience timers, turn the rotor and
 * update the bars. State, Profile, Health, Weapon and Extractor are shared with the rest of the
 * class and must be set before the method that shows them.
 */
namespace Drovnik;

/// <summary>How the building looks. Every slot has the same pieces, made once and dressed for each kind and side.</summary>
public sealed partial class BuildingController
{
    /// <summary>
    /// Length of the flash after a hit. ApplyDamage loads _flash with it and FadeFlash divides by
    /// it, so both must use the same value.
    /// </summary>
    private const float FlashSeconds = 0.16f;
    /// <summary>
    /// Degrees per second at an extractor output of 1; an output of 0.5 gives 170.
    /// </summary>
    private const float SpinPerOutput = 340f;

    /// <summary>Over the building's own height.</summary>
    private const float FoundationTop = 0.09f;
    /// <summary>
    /// Metres the ground must fall away under a corner before earth is heaped; a drop of exactly
    /// this much still gets none.
    /// </summary>
    private const float LeastDropForBank = 0.25f;

    /// <summary>Metres across.</summary>
    private const float RallyRing = 4.5f;

    private MeshRenderer _foundation = null!;
    private EarthBank _bank = null!;
    private MeshRenderer _body = null!;
    private MeshRenderer _scaffold = null!;

    /// <summary>The turbine, dish, crane, gun or drill head.</summary>
    private MeshRenderer _rotor = null!;
    private MeshRenderer _rubble = null!;
    private MeshRenderer _rally = null!;
    private UnitSelection _selection = null!;
    private UnitHealthBar _healthBar = null!;

    /// <summary>Shows the progress of construction, and later that of a capture.</summary>
    private UnitHealthBar _buildBar = null!;
    /// <summary>
    /// Degrees, wrapped at 360 by TurnRotor. It holds the free spin of a rotor or the yaw of a
    /// weapon.
    /// </summary>
    private float _rotorSpin;
    private float _flash;
    /// <summary>
    /// Seconds until the next puff of smoke or fire. Dress sets it to 0, so a new building need not
    /// wait for its first.
    /// </summary>
    private float _ambience;
    private bool _hidden;
    /// <summary>
    /// Decided in Dress and kept until the next Dress. HeapEarth and ShowPieces both read it, so
    /// that a bank is not shown without having been laid.
    /// </summary>
    private bool _isOnSlope;

    public bool IsSelected => _selection.IsSelected;

    /// <summary>Hidden by the fog of war: a hostile building that the player has not seen yet.</summary>
    public bool IsHidden => _hidden;

    /// <summary>
    /// The slot starts inactive. The services must be assigned before BuildPieces, which takes
    /// models, materials, ground and registry from them.
    /// </summary>
    internal static BuildingController CreateSlot(string name, int index, SceneObject parent, BuildingServices services)
    {
        SceneObject slot = new(name, parent) { Active = false };
        return slot.Add<BuildingController>(building =>
        {
            building.SlotIndex = index;
            building._services = services;
            building.BuildPieces(slot);
        });
    }

    /// <summary>Refused for a building that is gone or hidden.</summary>
    public void SetSelected(bool selected)
    {
        // Only selecting can be refused. Deselecting must get through, since ShowRubble and
        // ApplyVisibility call it when the building is already destroyed or hidden.
        if (selected && (!IsAlive || _hidden))
            return;
        _selection.SetSelected(selected);
        ShowRallyMarker();
    }

    /// <summary>Shows or hides the building for the fog of war; it goes on working.</summary>
    public void SetVisible(bool visible)
    {
        // The two flags are opposites, so they are equal just when the request changes something;
        // repeated calls cost nothing.
        if (visible == _hidden)
            ApplyVisibility(visible);
    }

    /// <summary>
    /// Body and rotor get no mesh here because theirs depend on kind and side, which DressForSide
    /// supplies later. Without a model or material library the pieces still exist, with null meshes
    /// or materials, so later code need not test for them.
    /// </summary>
    private void BuildPieces(SceneObject slot)
    {
        ModelLibrary? models = _services.Models;
        MaterialLibrary? materials = _services.Materials;
        _foundation = MeshRenderer.Create("Foundation", slot, models?.Foundation, materials?.World);
        _bank = new EarthBank(slot, _services.Ground, _services.Registry, materials?.Terrain);
        _body = MeshRenderer.Create("Body", slot, null, null);
        _scaffold = MeshRenderer.Create("Scaffold", slot, models?.Scaffold, materials?.World, shadows: false);
        _rotor = MeshRenderer.Create("Rotor", slot, null, null);
        _rubble = MeshRenderer.Create("Rubble", slot, models?.StructureRubble, materials?.World, shadows: false);
        _rally = MeshRenderer.Create("RallyMarker", slot, models?.OrderMarker, materials?.OrderMarker, shadows: false);
        _rally.Owner.Active = false;

        _selection = slot.Add<UnitSelection>();
        _selection.Build(models?.BuildingRing, materials?.SelectionRing, 6f);
        _healthBar = Bar("HealthAnchor", models?.HealthBarFill(Team.Player), 0.9f);
        _healthBar.KeepWhenDamaged(true);
        _buildBar = Bar("BuildAnchor", models?.HealthBarChip, 1.1f);
        _buildBar.UseProgressRule();

        UnitHealthBar Bar(string name, Mesh? fill, float thickness)
        {
            UnitHealthBar bar = new SceneObject(name, slot).Add<UnitHealthBar>();
            bar.Build(models?.HealthBarBack, models?.HealthBarChip, fill, materials?.Fx, 6.5f, 0f, thickness);
            return bar;
        }
    }

    private void Dress(bool finished)
    {
        float width = Profile.FootprintX, depth = Profile.FootprintZ;
        _flash = _ambience = _rotorSpin = 0f;
        DressForSide();
        ResetBody();
        // The slab grows downwards with the slope while its top stays at FoundationTop. With a
        // drop of 0.5 the height is 0.92 and the centre lies at -0.37; a mesh one unit high then
        // reaches from 0.09 down to -0.83, which is 0.33 below the lowest corner.
        float drop = GreatestDrop(), height = 0.42f + drop;
        _foundation.Owner.LocalScale = new Vector3(width + 0.6f, height, depth + 0.6f);
        _foundation.Owner.LocalPosition = new Vector3(0f, FoundationTop - height * 0.5f, 0f);
        // Must be set before HeapEarth and ShowPieces below, which depend on it.
        _isOnSlope = drop > LeastDropForBank && _services.Materials != null;
        HeapEarth();
        _scaffold.Owner.LocalScale = new Vector3(width + 1.2f, 1f, depth + 1.2f);
        _rotor.Owner.LocalPosition = _services.Models?.RotorMount(Profile.Kind) ?? Vector3.Zero;
        _rotor.Owner.LocalRotation = Quaternion.Identity;
        _rubble.Owner.LocalScale = new Vector3(width, 1f, depth);
        _rally.Owner.LocalScale = new Vector3(RallyRing);
        ShowPieces(body: true, scaffold: !finished, rotor: finished, rubble: false);

        _selection.SetSelected(false);
        _selection.SetDiameter(Profile.BoundingRadius * 2.1f);
        // Above the roof, which would hide it, and the other bar above this one.
        float bar = MathF.Max(PickHeight + 2.2f, (_body.Mesh?.Bounds.Max.Y ?? 0f) + 0.6f);
        _healthBar.Owner.LocalPosition = new Vector3(0f, bar, 0f);
        _healthBar.SetOwner(Team);
        _healthBar.SetFraction(1f);
        // With PickHeight 5 and a model 6 high, the health bar sits at 7.2 and this one at 12.4.
        // With a model 15 high they move to 15.6 and 17.2, so the gap never falls below 1.6.
        _buildBar.Owner.LocalPosition = new Vector3(0f, MathF.Max(PickHeight + 7.4f, bar + 1.6f), 0f);
        if (finished)
            _buildBar.SetFraction(1f);
        else
            ShowBuildBar();
    }

    /// <summary>Round the foundation, where the ground falls away; anew when a neighbour takes some of the room.</summary>
    internal void HeapEarth()
    {
        // The size passed is 0.48 of the foundation's, a little under half: a footprint 10 wide
        // gives 5.09, while the slab's edge is at 5.3.
        if (_isOnSlope)
            _bank.Lay(Profile, new Vector2(Profile.FootprintX + 0.6f, Profile.FootprintZ + 0.6f) * 0.48f, FoundationTop);
    }

    /// <summary>
    /// Reads Team, so ChangeOwner calls it after BelongTo. ShowPieces has to follow, because
    /// whether the rotor is active depends on the mesh set here.
    /// </summary>
    private void DressForSide()
    {
        Mesh? body = _services.Models?.Structure(Team, Profile.Kind);
        Mesh? rotor = _services.Models?.StructureRotor(Team, Profile.Kind);
        (_body.Mesh, _body.Material) = (body, MaterialOf(body));
        (_rotor.Mesh, _rotor.Material) = (rotor, MaterialOf(rotor));
    }

    private Material? MaterialOf(Mesh? mesh) => mesh == null ? null : _services.Materials?.For(mesh, Team);

    private void Undress()
    {
        _body.ColorOverride = null;
        _selection.SetSelected(false);
        _healthBar.Hide();
        _buildBar.Hide();
        // Lifts the fog from the slot before it is put away, so that its next building does not
        // inherit the hidden state.
        if (_hidden)
            ApplyVisibility(true);
        Owner.Active = false;
    }

    /// <summary>How far the ground falls away under the lowest corner.</summary>
    private float GreatestDrop()
    {
        Vector2 half = Profile.HalfFootprint;
        float drop = 0f;
        for (int corner = 0; corner < 4; corner++)
        {
            // Corners 0 to 3 are (-x,-z), (+x,-z), (-x,+z) and (+x,+z). Ground above the
            // building's position gives a negative difference and is ignored, as drop starts at 0.
            Vector3 at = ToWorld(new Vector3(corner % 2 == 0 ? -half.X : half.X, 0f, corner < 2 ? -half.Y : half.Y));
            drop = MathF.Max(drop, Position.Y - _services.Ground.Height(at.X, at.Z));
        }
        return drop;
    }

    private void ShowPieces(bool body, bool scaffold, bool rotor, bool rubble)
    {
        _body.Owner.Active = body;
        _foundation.Owner.Active = body;
        _bank.Renderer.Owner.Active = body && _isOnSlope;
        _scaffold.Owner.Active = scaffold;
        // Some kinds may have no rotor mesh; an inactive rotor also makes TickRotor return at
        // once.
        _rotor.Owner.Active = rotor && _rotor.Mesh != null;
        _rubble.Owner.Active = rubble;
        ShowRallyMarker();
    }

    /// <summary>
    /// Depends on state, rally point, kind and selection together, so it must be called again when
    /// one of them changes.
    /// </summary>
    private void ShowRallyMarker() =>
        _rally.Owner.Active = IsOperational && HasRallyPoint && Profile.CanProduce && IsSelected;

    private void ResetBody()
    {
        _body.Owner.LocalPosition = Vector3.Zero;
        _body.Owner.LocalScale = Vector3.One;
        _body.ColorOverride = null;
    }

    private void ShowFinished()
    {
        ResetBody();
        _buildBar.SetFraction(1f);
        ShowPieces(body: true, scaffold: false, rotor: true, rubble: false);
        // Applied afresh although the building is already hidden, a call that SetVisible would
        // skip, so that the pieces and bars just changed stay under the fog.
        if (_hidden)
            ApplyVisibility(false);
    }

    private void ShowCaptured()
    {
        ShowPieces(body: true, scaffold: false, rotor: true, rubble: false);
        SetSelected(false);
        _healthBar.SetOwner(Team);
        // ChangeOwner has assigned the new Health, with the old fraction carried over, before it
        // calls this.
        _healthBar.SetFraction(Health!.Fraction);
        _buildBar.Hide();
        _flash = 0f;
        _body.ColorOverride = null;
    }

    private void ShowRubble()
    {
        SetSelected(false);
        // Without its foundation it lies on the ground itself.
        (Vector3 middle, Vector3 up) = _services.Ground.Lay(Position, 0.6f * MathF.Max(Profile.FootprintX, Profile.FootprintZ));
        // Lifted 0.06 above the ground, and tilted from upright to the slope while keeping the
        // building's heading.
        _rubble.Owner.Place(middle + new Vector3(0f, 0.06f, 0f), Numbers.FromTo(Vector3.UnitY, up) * Rotation);
        ShowPieces(body: false, scaffold: false, rotor: false, rubble: true);
        _healthBar.Hide();
        _buildBar.Hide();
        _flash = 0f;
        _body.ColorOverride = null;
    }

    /// <summary>A site rises out of the ground, pale at first.</summary>
    private void ApplyConstructionLook()
    {
        if (State != BuildingState.UnderConstruction)
            return;
        // Halfway, the scaffold is 4.45 high and the shade 0.685; at the end they reach 7.5 and
        // 0.95. ResetBody removes the remaining tint when the site is finished.
        float progress = Numbers.Clamp01(ConstructionProgress);
        _body.Owner.LocalScale = new Vector3(1f, 0.08f + Numbers.SmoothStep(0f, 0.92f, progress), 1f);
        _scaffold.Owner.LocalScale = new Vector3(Profile.FootprintX + 1.2f, 1.4f + 6.1f * progress, Profile.FootprintZ + 1.2f);
        float shade = 0.42f + 0.53f * progress;
        _body.ColorOverride = new Color(shade, shade * 0.97f, shade * 0.9f);
    }

    private void ShowBuildBar() => ShowProgress(ConstructionProgress);

    private void ShowCaptureBar() => ShowProgress(CaptureProgress);

    private void ShowProgress(float progress)
    {
        // At 0.01 or below the bar is hidden rather than drawn empty, so a capture that has
        // decayed away leaves none behind.
        if (progress > 0.01f)
            _buildBar.SetFraction(progress);
        else
            _buildBar.Hide();
    }

    private void FadeFlash(float dt)
    {
        // Leaving early keeps a building without a flash from having its colour override rewritten
        // each frame.
        if (_flash <= 0f)
            return;
        _flash -= dt;
        // A site keeps the tint of its construction.
        if (State == BuildingState.UnderConstruction)
            return;
        // With 0.08 seconds left the strength is 0.5 and the shade 1.85. Once the timer runs out
        // the strength is 0 and the override is removed.
        float strength = Numbers.Clamp01(_flash / FlashSeconds);
        float shade = 1f + 1.7f * strength;
        _body.ColorOverride = strength > 0f ? new Color(shade, shade * 0.93f, shade * 0.84f) : null;
    }

    private void TickRotor(float dt)
    {
        if (!_rotor.Owner.Active)
            return;
        // The order matters: a weapon's rotor follows its aim even without power, an extractor's
        // speed follows its output, and the rest turn only when powered, at 26 degrees a second
        // when idle and 96 with work in the queue.
        if (Weapon != null)
            TurnRotor(Weapon.Yaw);
        else if (Extractor != null)
            TurnRotor(_rotorSpin + Extractor.Output * SpinPerOutput * dt);
        else if (IsPowered)
            TurnRotor(_rotorSpin + (Production.IsEmpty ? 26f : 96f) * dt);
    }

    private void TurnRotor(float degrees)
    {
        _rotorSpin = Numbers.Repeat(degrees, 360f);
        _rotor.Owner.LocalRotation = Numbers.Yaw(_rotorSpin);
    }

    private void TickBars(float dt, Camera? camera)
    {
        _healthBar.Tick(camera, dt);
        _buildBar.Tick(camera, dt);
    }

    /// <summary>Smoke of its work and fire of its wounds, where somebody sees them.</summary>
    private void TickAmbience(float dt, Camera? camera)
    {
        if (_services.Effects is not { } effects || _hidden || !IsOperational)
            return;
        _ambience -= dt;
        if (_ambience > 0f)
            return;
        // Renewed before the camera is asked, so a building out of view is tested once per
        // interval instead of every frame.
        _ambience = 0.55f + 0.35f * Rand.Value;
        // A missing camera gives null, which counts as not seen.
        if (camera?.Sees(_body.WorldBounds) != true)
            return;
        float health = Health?.Fraction ?? 1f;
        if (health < 0.5f)
        {
            // Runs from 0 at half health to 1 at none; a quarter of health gives 0.5. Above a
            // quarter the fire is light, and the next puff comes 0.4 seconds later.
            float severity = 1f - 2f * health;
            effects.BuildingFire(ToWorld(new Vector3(
                Rand.Range(-0.35f, 0.35f) * Profile.FootprintX,
                Profile.RoofHeight,
                Rand.Range(-0.35f, 0.35f) * Profile.FootprintZ)), severity);
            if (severity < 0.5f)
                _ambience += 0.4f;
        }
        // Fire above needs no power, but the smoke of work below does.
        if (!IsPowered)
            return;
        if (Profile.Kind == BuildingKind.WarFactory && !Production.IsEmpty)
            effects.ChimneySmoke(ToWorld(new Vector3(4.3f, 7.1f, -3.4f)), steam: false);
        else if (Profile.Kind == BuildingKind.PowerPlant)
            effects.ChimneySmoke(ToWorld(new Vector3(2.35f, 4.2f, Rand.Value < 0.5f ? -1.35f : 1.35f)), steam: true);
    }

    private void ApplyVisibility(bool visible)
    {
        _hidden = !visible;
        // Body, foundation and bank stay disabled for a destroyed building even when the fog
        // lifts; the rubble on the next line is what then appears.
        _body.Enabled = _foundation.Enabled = _bank.Renderer.Enabled = visible && !IsDestroyed;
        _scaffold.Enabled = _rotor.Enabled = _rubble.Enabled = visible;
        _healthBar.SetHiddenByFog(!visible);
        _buildBar.SetHiddenByFog(!visible);
        if (!visible)
            SetSelected(false);
    }
}
