/*
 * Builds the room behind the menus from a list of named meshes, then adds its camera, lights and
 * colour grade. Build makes the materials and _root first, because AddMesh needs both, and then
 * sorts each mesh by name: marks only give positions, all others are drawn. Camera and lights
 * follow the loop since they use the points and pieces it found. Meshes and lights hang on _root
 * and share one layer, which keeps the room apart from what the battlefield camera draws.
 */
namespace Drovnik;

// The room's meshes say by their names what they are: a mark stands for a point, an object can be touched, the rest is the room.
public sealed partial class CommandPost
{
    private const string ResourcePath = "Drovnik/Lobby/CommandPost", TexturePath = "Drovnik/Lobby/Textures/CP_";
    /// <summary>
    /// The lamp and label prefixes must themselves begin with MarkPrefix; otherwise Build would
    /// send those meshes to AddMesh and draw them.
    /// </summary>
    private const string MarkPrefix = "Mark_", LampPrefix = "Mark_Lamp_", LabelPrefix = "Mark_Lbl_", ItemPrefix = "Btn_", FlatPrefix = "Flat_";
    private const float LampRange = 6.5f, FillIntensity = 0.55f, HeroIntensity = 7f, HeroAim = 1.4f;
    private const float BakedGlow = 2.2f, PaletteGlow = 5f;

    private static readonly Vector3 Origin = new(0f, -4000f, 0f);
    private static readonly Color Background = new(0.49f, 0.6f, 0.71f);
    private static readonly Color FillColor = new(0.6f, 0.7f, 0.9f), LampColor = new(1f, 0.7f, 0.4f), HeroColor = new(1f, 0.88f, 0.72f);

    /// <summary>
    /// _world is the caller's material and not made here, so changing its properties would show
    /// wherever else it is used.
    /// </summary>
    private Material _hero = null!, _post = null!, _floor = null!, _world = null!;

    /// <summary>Once. The room stays hidden until it is shown.</summary>
    /// <param name="world">The material of everything in palette colours.</param>
    /// <param name="main">The camera of the battlefield, which rests while the room is shown.</param>
    public void Build(Material world, Atmosphere? atmosphere, Camera? main, bool highQuality)
    {
        (_world, _atmosphere, _main) = (world, atmosphere, main);
        (_hero, _post, _floor) = (Baked("Hero"), Baked("Post"), Baked("Floor"));
        _root = new SceneObject("CommandPost", Owner, Origin);

        (_cameraRest, _look, _sunFrom) = (Origin, Origin + Vector3.UnitZ, Origin + new Vector3(-40f, 12f, 110f));
        Vector3 heroFrom = Origin + Vector3.UnitY;
        IReadOnlyList<Mesh> meshes = Assets.Meshes(ResourcePath);
        // With no meshes under ResourcePath the room is built in code. That model goes through the
        // same sorting, so it must keep to the same names; a mark it lacks leaves the default set
        // above.
        foreach (Mesh mesh in meshes.Count > 0 ? meshes : CommandPostModel.Build())
        {
            if (!mesh.Name.StartsWith(MarkPrefix, StringComparison.Ordinal))
            {
                AddMesh(mesh);
                continue;
            }
            Vector3 at = Origin + mesh.Bounds.Center;
            switch (mesh.Name)
            {
                case "Mark_Cam": _cameraRest = at; break;
                case "Mark_Look": _look = at; break;
                case "Mark_Hero": heroFrom = at; break;
                case "Mark_SunFrom": _sunFrom = at; break;
                default: AddMark(mesh.Name, at); break;
            }
        }

        BuildCamera(highQuality);
        BuildLights(heroFrom, highQuality);
        BuildGrade(highQuality);
        Ready = true;
        // Hides the meshes and lights only. The camera and the grade hang on Owner, not on _root,
        // which is why each is created with Enabled false and has to be switched separately.
        _root.Active = false;
    }

    private void AddMark(string name, Vector3 at)
    {
        // A mark that is neither a lamp nor the label of a known piece is dropped silently, so a
        // misspelt name shows up only as something missing.
        if (name.StartsWith(LampPrefix, StringComparison.Ordinal))
        {
            PointLight lamp = AddLight<PointLight>("Lamp" + _lamps.Count, at, LampColor, LampIntensity);
            lamp.Range = LampRange;
            _lamps.Add(lamp);
        }
        else if (PieceNamed(name, LabelPrefix) is { } piece)
        {
            piece.Label = at;
        }
    }

    private void AddMesh(Mesh mesh)
    {
        bool isItem = mesh.Name.StartsWith(ItemPrefix, StringComparison.Ordinal);
        bool flat = mesh.Name.StartsWith(FlatPrefix, StringComparison.Ordinal);
        // The first match wins: flat meshes, then touchable items and the jeep, then the floor,
        // and everything left over gets _post.
        Material material = flat ? _world : isItem || mesh.Name == "Room_Jeep" ? _hero : mesh.Name == "Room_Floor" ? _floor : _post;
        if (!isItem)
        {
            Draw(mesh.Name, _root, Vector3.Zero, mesh, material).CastsShadows = !flat;
            return;
        }
        // It is pressed down towards its foot.
        Vector3 foot = mesh.Bounds.Center - new Vector3(0f, mesh.Bounds.Extents.Y, 0f);
        // Vertices are in room coordinates, so the mesh is moved back by the same foot that the
        // pivot is moved forward. With centre (2, 1, 3) and half height 0.5 the foot is (2, 0.5,
        // 3); a vertex at (2, 1.5, 3) becomes (0, 1, 0) under the pivot and still appears at (2,
        // 1.5, 3).
        SceneObject pivot = new(mesh.Name, _root, foot);
        MeshRenderer renderer = Draw(mesh.Name + "_Mesh", pivot, -foot, mesh, material);
        if (PieceNamed(mesh.Name, ItemPrefix) is { } piece)
            (piece.Pivot, piece.Renderer) = (pivot, renderer);
    }

    private static MeshRenderer Draw(string name, SceneObject parent, Vector3 at, Mesh mesh, Material material)
    {
        MeshRenderer renderer = MeshRenderer.Create(name, parent, mesh, material, at);
        renderer.Owner.Layer = Layer;
        return renderer;
    }

    private Piece? PieceNamed(string name, string prefix)
    {
        // The index found in ItemNames is used on _pieces, so both must keep the same order, which
        // is also that of Item. The match is exact, case included; a wrong prefix or unknown name
        // gives -1 and so null.
        int item = name.StartsWith(prefix, StringComparison.Ordinal) ? Array.IndexOf(ItemNames, name[prefix.Length..]) : -1;
        return item < 0 ? null : _pieces[item];
    }

    /// <summary>With the pictures painted for the room's model; without them in the colours of the palette.</summary>
    private static Material Baked(string atlas)
    {
        Material material = MaterialLibrary.CommandPostMaterial("M_CommandPost_" + atlas);
        string path = TexturePath + atlas;
        // The albedo decides for the whole set: if it is missing, the other painted maps aren't
        // looked up at all. If only the emission is missing, the glow is black and the rest is
        // kept.
        if (Assets.Texture(path + "_Albedo") is not { } albedo)
        {
            material.SetTexture(MaterialLibrary.BaseMap, PaletteAtlas.Texture);
            material.SetTexture(MaterialLibrary.MetallicGlossMap, PaletteAtlas.FinishTexture);
            material.SetTexture(MaterialLibrary.EmissionMap, PaletteAtlas.EmissionTexture);
            material.SetColor(MaterialLibrary.EmissionColor, Color.White.Scaled(PaletteGlow));
            return material;
        }
        Texture? glow = Assets.Texture(path + "_Emit");
        material.SetTexture(MaterialLibrary.BaseMap, albedo);
        // Normals and masks hold data and not colours, so they are loaded without sRGB conversion,
        // which would bend their values.
        material.SetTexture(MaterialLibrary.BumpMap, Assets.Texture(path + "_Normal", srgb: false));
        material.SetTexture(MaterialLibrary.MetallicGlossMap, Assets.Texture(path + "_Mask", srgb: false));
        material.SetTexture(MaterialLibrary.EmissionMap, glow ?? Texture.Black);
        material.SetColor(MaterialLibrary.EmissionColor, glow == null ? Color.Black : Color.White.Scaled(BakedGlow));
        return material;
    }

    private void BuildCamera(bool highQuality)
    {
        View = new SceneObject("CommandPostCamera", Owner).Add<Camera>(camera =>
        {
            camera.LayerMask = 1u << Layer;
            camera.ClearColor = Background;
            (camera.Near, camera.Far, camera.Depth) = (0.2f, 260f, 5);
            camera.ShadowDistance = 24f; // the room, and the car before its door
            camera.Hdr = highQuality;
            camera.Enabled = false;
        });
        PlaceCamera(View);
        // Clears just the room's bit and keeps the others: were Layer 3, the mask would lose 8 and
        // nothing else.
        if (_main != null)
            _main.LayerMask &= ~(1u << Layer);
    }

    private void BuildLights(Vector3 heroFrom, bool highQuality)
    {
        AddLight<SunLight>("Fill", Origin, FillColor, FillIntensity).Owner.Rotation = Numbers.LookRotation(new Vector3(-0.35f, -0.55f, 1f));

        // Aims above the foot of the Play piece: a foot at height -4000 gives a target at -3998.6.
        // If no mesh supplied that piece, its Pivot is null and the light follows the camera's
        // look point.
        Vector3 target = _pieces[(int)Item.Play].Pivot is { } table ? table.Position + new Vector3(0f, HeroAim, 0f) : _look;
        SpotLight hero = AddLight<SpotLight>("Hero", heroFrom, HeroColor, HeroIntensity);
        hero.Owner.Rotation = Numbers.LookRotation(target - heroFrom);
        (hero.Range, hero.Angle, hero.InnerAngle) = (18f, 46f, 20f);
        hero.Shadows = highQuality ? ShadowMode.Soft : ShadowMode.None;
    }

    private T AddLight<T>(string name, Vector3 at, Color colour, float intensity) where T : Light, new() =>
        new SceneObject(name, _root, at - Origin).Add<T>(light => (light.Color, light.Intensity, light.LayerMask) = (colour, intensity, 1u << Layer));

    /// <summary>Lamp light in the late afternoon: deep, warm, with glowing bulbs.</summary>
    private void BuildGrade(bool highQuality) => _grade = new SceneObject("CommandPostGrade", Owner).Add<PostVolume>(grade =>
    {
        grade.Priority = 50;
        grade.Enabled = false;
        grade.Exposure = highQuality ? 0.12f : 0.22f;
        (grade.Contrast, grade.Saturation) = (20f, 4f);
        grade.ColorFilter = new Color(1f, 0.985f, 0.96f);
        (grade.Temperature, grade.Tint) = (3f, 3f);
        grade.SplitShadows = new Color(0.44f, 0.5f, 0.58f);
        grade.SplitHighlights = new Color(0.57f, 0.52f, 0.46f);
        grade.SplitBalance = -12f;
        (grade.BloomIntensity, grade.BloomThreshold, grade.BloomScatter) = (highQuality ? 0.9f : 0f, 0.92f, 0.7f);
        // Has an effect only in high quality, as the bloom intensity is 0 otherwise.
        grade.BloomTint = new Color(1f, 0.86f, 0.68f);
        (grade.VignetteIntensity, grade.VignetteSmoothness) = (0.34f, 0.5f);
        grade.VignetteColor = new Color(0.06f, 0.04f, 0.03f);
    });
}
