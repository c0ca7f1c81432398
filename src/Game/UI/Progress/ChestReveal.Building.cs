/*
 * Builds what the chest's animation moves: a lit stage, a camera that films it into a texture, and
 * an overlay that shows this texture with the reward cards. The stage comes first, then the camera
 * with its render target, then the overlay, which needs the target's texture. Stage, lights and
 * camera are all bound to one layer, which keeps them apart from the battlefield. FillCards runs
 * for each new chest and reuses the cards made here.
 */
namespace Drovnik;

public sealed partial class ChestReveal
{
    private const int SortingOrder = 420;
    private const float CardWidth = 140f, CardGap = 16f;

    /// <summary>The upper back edge of the chest's body.</summary>
    private static readonly Vector3 HingeAt = new(0f, 0.66f, -0.425f);

    /// <summary>Dark, so that the gold shines.</summary>
    private static readonly Color FloorTint = new(0.2f, 0.19f, 0.18f);
    private static readonly Color Night = new(0.02f, 0.03f, 0.03f);

    /// <summary>
    /// Made for the largest chest; a smaller one leaves the rest at scale 0.
    /// </summary>
    private readonly Card[] _cards = new Card[MaxCards];
    /// <summary>
    /// Null until Build has run, in spite of the types, so Play and Hide may only be called after
    /// it.
    /// </summary>
    private SceneObject _stage = null!, _body = null!, _hinge = null!;
    private PointLight _glow = null!;
    private Camera _camera = null!;
    private RenderTarget _picture = null!;
    private UiCanvas _canvas = null!;
    private UiText _hint = null!;
    private TouchButton _catcher = null!;

    // ---- the stage

    private void BuildStage(ModelLibrary models, MaterialLibrary materials, bool high)
    {
        _stage = new SceneObject("ChestStage", Owner) { Position = Origin, Layer = Layer };
        _body = Part("Chest", models.ChestBody, materials, _stage, Vector3.Zero);
        // An empty pivot without a mesh. It hangs on the body and the lid hangs on it, so the lid
        // falls and rolls with the chest, and turning the hinge alone swings it open.
        _hinge = Part("Hinge", null, materials, _body, HingeAt);
        Part("Lid", models.ChestLid, materials, _hinge, Vector3.Zero);
        SceneObject floor = Part("Floor", models.Foundation, materials, _stage, new Vector3(0f, -0.2f, 0f));
        floor.LocalScale = new Vector3(60f, 0.4f, 60f); // its edge is never seen
        // A part made without a mesh has no renderer to tint.
        if (floor.Get<MeshRenderer>() is { } slab)
            slab.ColorOverride = FloorTint;

        SpotLight key = NewLight<SpotLight>("Key", new Vector3(1.6f, 3.4f, 2.6f), new Color(1f, 0.93f, 0.82f), 7f);
        // The light looks from its place to a point 0.4 above the stage's origin. The direction is
        // worked out in the stage's own space, which holds for the world too, as the stage is
        // moved but not turned.
        key.Owner.Rotation = Numbers.LookRotation(new Vector3(0f, 0.4f, 0f) - key.Owner.LocalPosition);
        (key.Angle, key.Range) = (55f, 10f);
        key.Shadows = high ? ShadowMode.Soft : ShadowMode.None;
        // Dark at first; PoseChest sets the intensity as the chest strains and opens.
        _glow = NewLight<PointLight>("Glow", new Vector3(0f, 0.95f, 0f), new Color(1f, 0.78f, 0.32f), 0f);
        _glow.Range = 3.5f;
    }

    private static SceneObject Part(string name, Mesh? mesh, MaterialLibrary materials, SceneObject parent, Vector3 at)
    {
        SceneObject part = mesh == null
            ? new SceneObject(name, parent, at)
            : MeshRenderer.Create(name, parent, mesh, materials.For(mesh, Team.Player), at).Owner;
        // Set on each part by itself: the stage camera draws this layer only, so a part on another
        // one would be missing from the picture.
        part.Layer = Layer;
        return part;
    }

    /// <summary>
    /// The mask keeps the light to the chest's layer, so it does not fall on things in other
    /// layers.
    /// </summary>
    private T NewLight<T>(string name, Vector3 at, Color colour, float intensity) where T : Light, new() =>
        new SceneObject(name, _stage, at) { Layer = Layer }
            .Add<T>(light => (light.Color, light.Intensity, light.LayerMask) = (colour, intensity, 1u << Layer));

    private void BuildCamera(bool high)
    {
        int side = high ? 1024 : 640;
        // Has to exist before the camera below takes it as its target. It is square, like the
        // image that shows it, so nothing is stretched.
        _picture = new RenderTarget("Dvk_ChestStage", side, side, high ? 4 : 2);
        Vector3 from = new(0f, 1.85f, 3.3f), to = new(0f, 0.55f, 0f);
        _camera = new SceneObject("ChestCamera", Owner).Add<Camera>(camera =>
        {
            camera.LayerMask = 1u << Layer;
            camera.ClearColor = new Color(0.06f, 0.07f, 0.06f);
            (camera.FieldOfView, camera.Near, camera.Far) = (38f, 0.1f, 30f);
            camera.Target = _picture;
            camera.Shadows = high;
            // Films nothing until SetShown turns it on, which saves drawing the stage while no
            // chest shows.
            camera.Enabled = false;
        });
        // The camera hangs on the owner and not on the stage, so Origin has to be added to its
        // place. It looks slightly down at the chest.
        _camera.Owner.Place(Origin + from, Numbers.LookRotation(to - from));
    }

    /// <summary>
    /// The render target is not freed with the scene objects. It is still null if the component
    /// goes before Build.
    /// </summary>
    protected override void Destroyed() => _picture?.Dispose();

    // ---- the overlay

    private void BuildOverlay()
    {
        _canvas = UiCanvas.Create("ChestReveal", Owner, SortingOrder);
        CanvasFit.On(_canvas);
        UiRect root = _canvas.Rect;
        UIFactory.Stretch(UIFactory.CreateImage(root, "Scrim", null, Night.WithAlpha(0.9f)).Rect);
        UiImage view = UIFactory.CreateImage(root, "Stage", null, Color.White);
        UIFactory.Anchor(view.Rect, new(Anchors.Middle, 0, 90, 560, 560));
        view.Texture = _picture.Texture;
        UiImage edge = UIFactory.CreateImage(root, "Edge", UISkin.Surround, Night);
        // Larger than the picture, about 933 square, so that its middle 60 per cent measures the
        // picture's 560.
        UIFactory.Anchor(edge.Rect, new(Anchors.Middle, 0, 90, 560 / 0.6f, 560 / 0.6f));

        Kit.Title(root, "Title", "chest.opening", 40, Theme.Signal, TextAlign.MiddleCenter, new(Anchors.Top, 0, -40, 900, 60));
        _hint = Kit.Label(root, "Hint", "chest.tap", 18, Theme.InkDim, TextAlign.MiddleCenter, new(Anchors.Bottom, 0, 26, 900, 36), heavy: true);
        for (int i = 0; i < _cards.Length; i++)
            _cards[i] = new Card(root, "Reward" + i);

        // Invisible and far larger than the picture, so that a tap nearly anywhere reaches
        // Advance.
        _catcher = new TouchButton(root, "Catcher", "", null, 26, new(Anchors.Middle, 0, 0, 4000, 4000), Color.Clear, Color.Clear, Color.Clear);
        _catcher.Clicked += Advance;
        ModalScreen.AddOverlay(_catcher);
    }

    /// <summary>In a row about the middle.</summary>
    private void FillCards()
    {
        // The x of the first card's middle, with steps of 156: three rewards stand at -156, 0 and
        // 156, two at -78 and 78, and a single one at 0.
        float first = (1 - _rewards.Count) * (CardWidth + CardGap) / 2f;
        // Goes through all cards, so that those left from a fuller chest vanish. Those in use get
        // no scale here; the Pose(0f) that follows in Play sets them to 0 until their turn.
        for (int i = 0; i < _cards.Length; i++)
            if (i < _rewards.Count)
                _cards[i].Show(_rewards[i], first + i * (CardWidth + CardGap));
            else
                _cards[i].Scale = 0f;
    }

    /// <summary>One reward: its icon, how much, and of what.</summary>
    private sealed class Card
    {
        private readonly UiImage _plate, _icon;
        private readonly UiText _amount, _label;

        public Card(UiRect parent, string name)
        {
            _plate = Kit.Card(parent, name, SpotAt(0f), Theme.SurfaceSunken);
            if (UISkin.Rendered)
                UISkin.Apply(_plate, UISkin.CardPlate, untinted: true);
            // The credits icon only fills the place until Show puts in the reward's own.
            _icon = Kit.Place(UISkin.IconImage(_plate.Rect, "Icon", UIIcons.Credits), new(Anchors.Top, 0, -10, 104, 104));
            _amount = Kit.Raw(_plate.Rect, "Amount", "", 28, Theme.Ink, TextAlign.MiddleCenter, new(Anchors.Bottom, 0, 42, 130, 40), heavy: true);
            _label = Kit.Raw(_plate.Rect, "Label", "", 15, Theme.InkDim, TextAlign.MiddleCenter, new(Anchors.Bottom, 0, 12, 130, 30), heavy: true);
        }

        /// <summary>Nothing of it is seen at 0.</summary>
        public float Scale
        {
            set
            {
                _plate.Rect.Scale = new Vector2(value);
                // The plate is the parent of icon and texts, so switching it off hides the whole
                // card.
                _plate.Owner.Active = value > 0f;
            }
        }

        /// <summary>
        /// Changes place and content but not the scale, so filling a hidden card does not reveal
        /// it.
        /// </summary>
        public void Show(Reward reward, float x)
        {
            Kit.Place(_plate, SpotAt(x));
            ResultScreen.ShowIcon(_icon, reward);
            Kit.SetRaw(_amount, ResultScreen.AmountOf(reward));
            Kit.SetRaw(_label, Names.RewardShort(reward));
        }

        /// <summary>
        /// Shared by the constructor and Show, so that only x differs between cards.
        /// </summary>
        private static Spot SpotAt(float x) => new(Anchors.Bottom, x, 76, CardWidth, 190);
    }
}
