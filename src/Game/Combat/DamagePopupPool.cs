/*
 * Shows short-lived floating numbers from a fixed set of slots, built once by Initialize, which
 * has to run before the first number is shown. Show and Credits both go through Start, which
 * claims a slot with Take, lays out its digits and places it. Update then ages the slots through
 * Simulate, and Place works out position, size and fading from the age until Retire frees the
 * slot. ActiveCount is shared by all of this: Start raises it and Retire lowers it.
 */
namespace Drovnik;

/// <summary>The numbers that float up from the battlefield: damage taken, and credits earned.</summary>
public sealed class DamagePopupPool : Component
{
    /// <summary>
    /// Start caps amounts at 999 to fit; the two limits have to change together.
    /// </summary>
    private const int MaxDigits = 3;
    private const float DigitAdvance = 0.66f;
    private const float GoldenAngle = 2.399963f;

    /// <summary>
    /// A struct held in an array, so it is handled by ref throughout; a change made to a copy would
    /// be lost.
    /// </summary>
    private struct Popup : IPooled
    {
        public SceneObject Root;
        public MeshRenderer[] Digits;
        public int Count;
        public Vector3 Origin;

        /// <summary>How far it has moved sideways at the end.</summary>
        public Vector3 Drift;
        public float Rise;
        public float Age;
        public float Duration;
        public float Size;
        public bool Active { get; set; }
        /// <summary>
        /// Whether the digits carry a colour override, so that Fade can skip the unfaded ones.
        /// </summary>
        public bool Tinted;
    }

    private Popup[] _popups = [];
    private ModelLibrary? _models;
    private GameConfig? _config;
    private Camera? _camera;
    private int _next;

    /// <summary>Numbers shown so far: each drifts another way than the one before.</summary>
    private int _fan;

    public int ActiveCount { get; private set; }

    /// <summary>The side that sees the numbers.</summary>
    public Team Viewer { get; private set; }

    /// <summary>Whether the player sees a point. Elsewhere only numbers of his own side are shown.</summary>
    public Func<Vector3, bool> Sees { get; set; } = static _ => true;

    public void SetViewer(Team viewer) => Viewer = viewer;

    public void Initialize(ModelLibrary? models, MaterialLibrary? materials, GameConfig? config, Camera? camera, int capacity)
    {
        _models = models;
        _config = config;
        _camera = camera;
        _popups = new Popup[Math.Max(capacity, 8)];
        foreach (ref Popup popup in _popups.AsSpan())
        {
            popup.Root = new SceneObject("Damage", Owner) { Active = false };
            popup.Digits = new MeshRenderer[MaxDigits];
            for (int i = 0; i < MaxDigits; i++)
            {
                MeshRenderer digit = MeshRenderer.Create("D" + i, popup.Root, null, materials?.Fx, shadows: false);
                digit.Owner.Active = false;
                popup.Digits[i] = digit;
            }
        }
    }

    /// <summary>The damage that a unit of a side took.</summary>
    public void Show(Vector3 position, float amount, Team victim)
    {
        // Without a config damage is shown; only a config that turns it off silences it. Credits
        // don't pass this test.
        if (_config == null || _config.ShowDamageNumbers)
            Start(position, amount, victim, credits: false);
    }

    public void Credits(Vector3 position, float amount) => Credits(position, amount, Viewer);

    /// <summary>Whether a side's income is shown at all is up to the caller.</summary>
    public void Credits(Vector3 position, float amount, Team side) => Start(position, amount, side, credits: true);

    public void Clear()
    {
        foreach (ref Popup popup in _popups.AsSpan())
            Retire(ref popup);
        ActiveCount = 0;
    }

    public void Simulate(float dt)
    {
        if (ActiveCount == 0)
            return;

        foreach (ref Popup popup in _popups.AsSpan())
        {
            if (!popup.Active)
                continue;

            popup.Age += dt;
            float t = popup.Age / MathF.Max(popup.Duration, 0.05f);
            // Retiring at 1 keeps Place from raising a negative number to a fractional power,
            // which would give NaN.
            if (t >= 1f)
                Retire(ref popup);
            else
                Place(ref popup, t);
        }
    }

    protected override void Update()
    {
        long start = PerfProbe.Begin();
        Simulate(Time.Delta);
        PerfProbe.End(PerfProbe.Sys.Popups, start);
    }

    private void Start(Vector3 position, float amount, Team side, bool credits)
    {
        // The negated comparison also turns away NaN. Numbers of the viewer's own side never ask
        // Sees.
        if (!(amount > 0f) || !float.IsFinite(amount) || (side != Viewer && !Sees(position)))
            return;

        ref Popup popup = ref Take();
        // Capped before the cast, and at least 1: 0.2 shows as 1, 2.5 as 2, 4000 as 999.
        int number = Math.Max((int)MathF.Round(MathF.Min(amount, 999f), MidpointRounding.ToEven), 1);
        ShowDigits(ref popup, number, side, credits);

        _fan++;
        float angle = _fan * GoldenAngle;
        // Lengths run through 1.1, 1.55 and 2, rises through 2 to 3.2 in four steps, so a pair
        // returns only after twelve numbers.
        float length = _fan % 3 * 0.45f + 1.1f;
        popup.Drift = new Vector3(length * MathF.Cos(angle), 0f, length * MathF.Sin(angle));
        popup.Rise = (_fan % 4 * 0.4f + 2f) * (credits ? 1.4f : 1f);
        popup.Origin = position;
        popup.Age = 0f;
        popup.Duration = (_config?.DamageNumberSeconds ?? 0.95f) * (credits ? 1.9f : 1f);
        popup.Size = (_config?.DamageNumberSize ?? 1.1f) * (credits ? 1.25f : 1f);
        popup.Active = true;
        ActiveCount++;
        // Placed before the root is switched on, so that it doesn't appear where the slot's last
        // number ended.
        Place(ref popup, 0f);
        popup.Root.Active = true;
    }

    private void ShowDigits(ref Popup popup, int number, Team side, bool credits)
    {
        popup.Count = number < 10 ? 1 : number < 100 ? 2 : MaxDigits;
        int hostile = Teams.AreHostile(Viewer, side) ? 1 : 0;
        // Filled from the right, since the remainder gives the last digit first. With 47, slot 2
        // is switched off, slot 1 gets 7 and slot 0 gets 4, at 0.5 and -0.5 advances from the
        // middle.
        for (int i = MaxDigits - 1; i >= 0; i--)
        {
            MeshRenderer digit = popup.Digits[i];
            digit.Owner.Active = i < popup.Count;
            if (i >= popup.Count)
                continue;

            digit.Mesh = credits ? _models?.CreditDigit(number % 10) : _models?.Digit(hostile, number % 10);
            digit.Owner.LocalPosition = new Vector3((0.5f * (1 - popup.Count) + i) * DigitAdvance, 0f, 0f);
            number /= 10;
        }
    }

    private ref Popup Take()
    {
        int limit = _config is { PopupLimit: > 0 } config ? config.PopupLimit : _popups.Length;
        ref Popup popup = ref _popups[PoolSlots.Take(_popups, ActiveCount, limit, ref _next)];
        // A slot still in use is cut short here. This must precede ShowDigits, because Fade clears
        // only as many digits as the old Count.
        Retire(ref popup);
        return ref popup;
    }

    private void Place(ref Popup popup, float t)
    {
        // Fast at first, then slowing: halfway through its life it has covered 78 percent of the
        // way.
        float eased = 1f - MathF.Pow(1f - t, 2.2f);
        Vector3 position = popup.Origin + popup.Drift * eased + new Vector3(0f, popup.Rise * eased, 0f);
        float size = popup.Size;
        if (_camera != null)
        {
            popup.Root.Rotation = _camera.Owner.Rotation;
            float distance = Vector3.Distance(position, _camera.Owner.Position);
            // Grows with distance to hold its size on the screen, between about 41 and 143 away;
            // at 55 it is unchanged.
            if (distance > 0.001f)
                size *= Math.Clamp(distance / 55f, 0.75f, 2.6f);
        }

        float pop = t < 0.14f ? Numbers.Lerp(0.55f, 1.12f, t / 0.14f) : Numbers.Lerp(1.12f, 0.92f, (t - 0.14f) / 0.86f);
        popup.Root.Position = position;
        popup.Root.LocalScale = new Vector3(size * pop);
        // Opaque until 55 percent of its life, then fading evenly to nothing.
        Fade(ref popup, 1f - Numbers.Clamp01((t - 0.55f) / 0.45f));
    }

    private static void Fade(ref Popup popup, float alpha)
    {
        bool tinted = alpha < 0.999f;
        if (!tinted && !popup.Tinted)
            return;

        popup.Tinted = tinted;
        for (int i = 0; i < popup.Count; i++)
            popup.Digits[i].ColorOverride = tinted ? Color.White.WithAlpha(alpha) : null;
    }

    private void Retire(ref Popup popup)
    {
        // Makes a second call harmless; otherwise ActiveCount would be lowered twice.
        if (!popup.Active)
            return;

        popup.Active = false;
        popup.Root.Active = false;
        Fade(ref popup, 1f);
        ActiveCount--;
    }
}
