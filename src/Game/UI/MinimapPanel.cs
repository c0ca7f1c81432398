/*
 * Paints the battlefield into a small square canvas and turns taps on it into points of the
 * ground. Bind hands over what is to be drawn; Tick then repaints at a fixed pace, while Rebake
 * and a change of the radar state repaint at once. Refresh paints the ground only when the camera
 * has turned far enough, and lays the marks over it each time. ToPixel and ToWorld depend on the
 * rotation set last, so it has to be set before either is used. A tap comes in through NotePress,
 * then Release, and leaves as Jumped.
 */
namespace Drovnik;

/// <summary>
/// The whole battlefield in small, turned so that ahead is up: ground, ore, buildings, units, what the camera sees and
/// where something has happened. A tap moves the camera there. Knows only what its side knows.
/// </summary>
public sealed partial class MinimapPanel : ITouchTarget
{
    private const float RefreshSeconds = 0.12f, MostTurnUnpainted = 0.25f, PingSeconds = 2.4f;

    private static readonly Color32 Ally = new(111, 216, 255);
    private static readonly Color32 AllyBuilding = new(255, 255, 255);
    private static readonly Color32 Wreck = new(58, 60, 66);
    private static readonly Color32 View = new(255, 217, 107);
    private static readonly Color32 OreBlip = new(232, 177, 62);
    /// <summary>
    /// Indexed by the number of the team, so the values of Team have to run from 0 to Teams.Count -
    /// 1 without a gap.
    /// </summary>
    private static readonly Color32[] Sides = [.. Enumerable.Range(0, Teams.Count).Select(side => (Color32)UIFactory.TeamColour((Team)side))];

    private readonly MinimapCanvas _canvas = new();
    private readonly UiImage _image;
    private readonly UiText _label;
    /// <summary>
    /// Filled again by GroundFootprint at each repaint, so that no array has to be made for it.
    /// </summary>
    private readonly Vector3[] _footprint = new Vector3[4];

    private HeightField? _ground;
    private UnitRegistry? _units;
    private BuildingRegistry? _buildings;
    private RTSCameraController? _camera;
    private FogOfWar? _fog;
    private ResourceMap? _resources;
    private Team _team;

    private bool _revealHostiles;
    private float _timer;
    private Vector3 _pingAt;
    private Color32 _pingColour;
    /// <summary>
    /// Starts beyond PingSeconds, so that nothing is drawn before the first Ping.
    /// </summary>
    private float _pingAge = 99f;
    private Vector2? _lastPress;

    public MinimapPanel(UiRect parent, Sprite panel, Vector2 anchor, float x, float y, float side)
    {
        Rect = UIFactory.CreateRect(parent, "TacticalDisplay");
        // The extra height is for the caption: with a side of 200 the panel is 200 by 224 and the
        // map 184 square, 8 above the lower edge, which leaves 32 on top.
        UIFactory.Anchor(Rect, new(anchor, x, y, side, side + 24f));
        UIFactory.Stretch(UIFactory.CreateImage(Rect, "Back", panel, UIFactory.PanelFill).Rect);
        _label = UIFactory.CreateText(Rect, "Caption", "TACTICAL", 13, FontStyle.Bold, UIFactory.TextSecondary, TextAlign.UpperLeft);
        UIFactory.Anchor(_label.Rect, new(Anchors.TopLeft, 12f, -6f, side - 24f, 18f));
        Kit.SetKey(_label, "map.tactical");
        _image = UIFactory.CreateImage(Rect, "Map", _canvas.Sprite, Color.White);
        UIFactory.Anchor(_image.Rect, new(Anchors.Bottom, 0f, 8f, side - 16f, side - 16f));
    }

    /// <summary>A tap chose this point of the ground.</summary>
    public event Action<Vector3>? Jumped;

    public UiRect Rect { get; }

    /// <summary>The colour that is shown there; row 0 is the bottom one.</summary>
    public Color32 Pixel(int x, int y) => _canvas[x, y];

    // ---- bindings; each layer is left out while what it needs is missing

    public void Bind(HeightField? ground, UnitRegistry? units, BuildingRegistry? buildings, RTSCameraController? camera, Team team, FogOfWar? fog)
    {
        (_ground, _units, _buildings, _camera, _team, _fog) = (ground, units, buildings, camera, team, fog);
        Rebake();
    }

    public void BindResources(ResourceMap? resources) => _resources = resources;
    /// <summary>
    /// From the next repaint on, this decides whose fog counts and which marks get the own colours.
    /// </summary>
    public void SetTeam(Team team) => _team = team;

    /// <summary>After the ground has changed.</summary>
    public void Rebake()
    {
        // NaN stands for unpainted ground, so Refresh paints it even if the camera has not turned.
        _bakedYaw = float.NaN;
        Refresh();
    }

    /// <summary>Also shows hostile units that nobody sees: a radar station works.</summary>
    public void SetRevealHostiles(bool reveal)
    {
        // A repeated call must neither sound the radar again nor repaint. A first call with false
        // ends here too, and the caption keeps its text from the constructor.
        if (reveal == _revealHostiles)
            return;
        _revealHostiles = reveal;
        if (reveal)
            AudioDirector.CueFlat(SoundId.RadarPing, 0.7f);
        Kit.SetKey(_label, reveal ? "map.tactical.radar" : "map.tactical.noradar");
        _label.Color = reveal ? UIFactory.SelectionGreen : UIFactory.TextSecondary;
        Refresh();
    }

    /// <summary>Rings that grow from a point for a moment; they replace the last ones.</summary>
    public void Ping(Vector3 point, Color32 colour) => (_pingAt, _pingColour, _pingAge) = (point, colour, 0f);

    // ---- drawing

    public void Tick(float dt)
    {
        _timer -= dt;
        if (_timer > 0f)
            return;
        // Set afresh, not added to: a long frame brings one repaint, with none to catch up on.
        _timer = RefreshSeconds;
        Refresh();
    }

    private void Refresh()
    {
        if (_ground == null || _units == null)
            return;
        // Comparisons with NaN are false, so unpainted ground needs its own test. After a small
        // turn the old picture stays, and its yaw is put back because Release may have set the
        // rotation to the camera's.
        if (float.IsNaN(_bakedYaw) || MathF.Abs(Numbers.DeltaAngle(_bakedYaw, CurrentYaw)) > MostTurnUnpainted)
            PaintTerrain();
        else
            UpdateRotation(_bakedYaw); // marks must lie on the ground as it was painted

        // Later marks cover earlier ones: own buildings lie below the units, hostile ones above
        // them, and the ping and the view over all blots.
        _canvas.Begin();
        DrawOre();
        DrawBuildings(_team);
        DrawUnits(_units.All);
        foreach (Team side in Teams.All)
            if (Teams.AreHostile(side, _team))
                DrawBuildings(side);
        DrawPing();
        if (_camera != null)
            DrawViewMarker(_camera);
        _canvas.Show();
    }

    /// <summary>
    /// False without a fog or while it is inactive. True means that _fog is not null, which the
    /// uses of _fog! rely on.
    /// </summary>
    private bool FogHides => _fog is { Active: true };

    private void DrawOre()
    {
        if (_resources == null)
            return;
        for (int i = 0; i < _resources.Fields.Count; i++)
        {
            ResourceField field = _resources.Fields[i];
            // Under fog, ore has to be explored but need not be in sight now.
            if (field.IsEmpty || FogHides && !_fog!.HasExplored(_team, field.Center))
                continue;
            Blot(field.Center, field.Tier == FieldTier.Contested ? 3 : 2, OreBlip);
        }
    }

    private void DrawBuildings(Team side)
    {
        if (_buildings == null)
            return;
        bool own = side == _team;
        IReadOnlyList<BuildingController> buildings = _buildings.Of(side);
        for (int i = 0; i < buildings.Count; i++)
        {
            BuildingController building = buildings[i];
            // The radar lifts IsHidden for buildings as well. A destroyed one is not skipped here;
            // it is drawn as a wreck.
            if (building.State == BuildingState.Idle || (building.IsHidden && !_revealHostiles))
                continue;
            Blot(building.Position, 2, !building.IsAlive ? Wreck : own ? AllyBuilding : Sides[(int)building.Team]);
        }
    }

    private void DrawUnits(IReadOnlyList<UnitController> units)
    {
        for (int i = 0; i < units.Count; i++)
        {
            UnitController unit = units[i];
            // The fog is asked only about units of other sides. Of those out of sight, the radar
            // lets the living through but not the dead.
            bool own = unit.Team == _team, seen = own || !FogHides || _fog!.CanSee(_team, unit.Position);
            if (!seen && (!_revealHostiles || unit.IsDead))
                continue;
            Blot(unit.Position, unit.IsDead ? 0 : 1, unit.IsDead ? Wreck : own ? Ally : Sides[(int)unit.Team]);
        }
    }

    private void DrawPing()
    {
        // The age grows by one step per repaint, not by measured time: a ping lasts about 2.4 /
        // 0.12 = 20 repaints, and an extra Refresh ages it too.
        _pingAge += RefreshSeconds;
        if (_pingAge > PingSeconds)
            return;
        Vector2 at = ToPixel(_pingAt);
        // Each ring grows from radius 2 to 11 in 0.8 s and starts again, the second half a cycle
        // ahead. At an age of 1.0 the phase is 0.25 and the radii are 4.25 and 8.75.
        float phase = _pingAge % 0.8f / 0.8f;
        _canvas.Ring(at, 2f + 9f * phase, _pingColour);
        _canvas.Ring(at, 2f + 9f * ((phase + 0.5f) % 1f), _pingColour);
    }

    private void DrawViewMarker(RTSCameraController camera)
    {
        // Without a footprint a square about the focus takes its place, sized from 6 at zoom 0 to
        // 14 at zoom 1.
        if (!camera.GroundFootprint(_footprint))
        {
            _canvas.Square(ToPixel(camera.Focus), Numbers.Round(6f + 8f * Numbers.Clamp01(camera.Zoom01)), View);
            return;
        }
        for (int k = 0; k < 4; k++)
            _canvas.Line(ToPixel(_footprint[k]), ToPixel(_footprint[(k + 1) % 4]), View);
    }

    private void Blot(Vector3 at, int radius, Color32 colour) => _canvas.Blot(ToPixel(at), radius, colour);

    // ---- pointer

    public bool Contains(Vector2 screenPosition) => Rect.Exists() && Rect.Owner.ActiveInHierarchy && Rect.ContainsScreenPoint(screenPosition);

    /// <summary>The tap counts where it began.</summary>
    public void NotePress(Vector2 screenPosition) => _lastPress = screenPosition;

    public void SetPressed(bool pressed) { }

    public void Release(bool inside)
    {
        // Needs a NotePress before it. Where the finger was lifted matters only through inside.
        if (!inside || _lastPress is not { } press || _ground == null)
            return;
        Rect map = _image.Rect.Rect;
        // The share of the map's width and height, counted from its Min corner. The divisor is
        // kept at 1 or more, so a map without a size does not divide by zero.
        Vector2 share = (_image.Rect.ScreenToLocal(press) - map.Min) / Vector2.Max(map.Size, Vector2.One);
        // Reads the tap by the camera's present yaw; the next Refresh sets the rotation for the
        // marks again.
        UpdateRotation(CurrentYaw);
        // A tap that falls beyond the field is drawn in to its edge. The Y of this flat point is
        // the Z of the world.
        Vector2 at = Vector2.Clamp(ToWorld(share.X, share.Y), new Vector2(-_ground.HalfSize), new Vector2(_ground.HalfSize));
        Jumped?.Invoke(new Vector3(at.X, _ground.Height(at.X, at.Y), at.Y));
    }
}
