/*
 * Animates a hand with its shadow and press ripples from a list of timed keys. A page first chains
 * From, Move, Tap and the like, which append keys through With and Add, and then calls Play with
 * the loop's time. Play blends the two keys around that time, passes the result to Pose and looks
 * for the latest press to give Ripple its age; it keeps no state of its own, so the time may jump
 * back when the loop restarts. Play doesn't touch the hold ring, which its user sets through Hold.
 */
namespace Drovnik;

/// <summary>A hand that moves and presses by its keys, each with the time into the page's loop, in rising order.</summary>
public sealed class Pointer
{
    private const float RippleSeconds = 0.7f, SecondRippleAfter = 0.12f, ShadowAlpha = 0.28f;

    private readonly record struct Key(float Time, Vector2 Position, float Press, float Alpha);

    private readonly List<Key> _keys = new(16);
    private readonly UiImage _ripple, _ripple2, _hold, _shadow, _hand;
    private readonly float _size;
    private float _after;

    public Pointer(GuideKit kit, UiRect parent, float size)
    {
        _size = size;
        _ripple = Part("Ripple", GuideArt.Ring, Color.White, size);
        _ripple2 = Part("Ripple2", GuideArt.ThinRing, Color.White, size);
        _hold = Part("Hold", GuideArt.Ring, UIFactory.Accent, 0.62f * size);
        _hold.Mode = ImageMode.FillRadial;
        _shadow = Part("HandShadow", GuideArt.HandShadow, Color.Black, size);
        _hand = Part("Hand", GuideArt.Hand, Color.White, size);
        // With the fingertip as pivot, a position set on the hand is where it points, and scaling
        // leaves that point in place.
        _shadow.Rect.Pivot = _hand.Rect.Pivot = GuideArt.HandTip;
        Pose(Vector2.Zero, 0f, 0f);
        Ripple(Vector2.Zero, -1f);
        Hold(Vector2.Zero, 0f);

        UiImage Part(string name, Sprite sprite, Color colour, float side) =>
            kit.Image(parent, name, sprite, colour, Vector2.Zero, new Vector2(side));
    }

    /// <summary>Waits there unseen.</summary>
    public Pointer From(float time, Vector2 position) => With(time, position, 0f, 0f);
    /// <summary>Glides there, lifted.</summary>
    public Pointer Move(float time, Vector2 position) => With(time, position, 0f, 1f);
    /// <summary>
    /// Three keys: Tap(1f, p) touches at 1.1 and is lifted again at 1.26, so the next key must not
    /// come before that.
    /// </summary>
    public Pointer Tap(float time, Vector2 position) => Move(time, position).With(time + 0.1f, position, 1f, 1f).Move(time + 0.26f, position);
    /// <summary>A quicker tap, as when typing.</summary>
    public Pointer Poke(float time, Vector2 position) => Move(time, position).With(time + 0.05f, position, 1f, 1f).Move(time + 0.13f, position);
    public Pointer Down(float time, Vector2 position) => Move(time, position).Drag(time + 0.1f, position);
    /// <summary>Moves there while pressed.</summary>
    public Pointer Drag(float time, Vector2 position) => With(time, position, 1f, 1f);
    /// <summary>
    /// The finger rises over the whole span since the key before: after Down(1f, p), Up(3f, p)
    /// lifts it slowly from 1.1 to 3. A Drag to p shortly before Up keeps it pressed until then.
    /// </summary>
    public Pointer Up(float time, Vector2 position) => With(time, position, 0f, 1f);
    /// <summary>Fades out there.</summary>
    public Pointer Leave(float time, Vector2 position) => With(time, position, 0f, 0f);

    /// <summary>The times of the keys that follow count from there.</summary>
    public Pointer After(float time)
    {
        // Replaces the former offset rather than adding to it; keys already added keep their
        // times.
        _after = time;
        return this;
    }

    /// <summary>
    /// Appends without sorting, while Play stops at the first key that isn't earlier than its time,
    /// so the caller has to keep the order.
    /// </summary>
    public void Add(float time, Vector2 position, float press, float alpha) => _keys.Add(new(_after + time, position, press, alpha));

    private Pointer With(float time, Vector2 position, float press, float alpha)
    {
        Add(time, position, press, alpha);
        return this;
    }

    /// <summary>Poses hand and ripples.</summary>
    public void Play(float time)
    {
        if (_keys.Count == 0)
            return;
        int next = 0;
        while (next < _keys.Count && _keys[next].Time < time)
            next++;
        // Before the first key and after the last, both ends are the same key, so the hand rests
        // there.
        Key from = _keys[Math.Max(next - 1, 0)], to = _keys[Math.Min(next, _keys.Count - 1)];
        float share = Anim.Smooth(Anim.Seg(time, from.Time, to.Time));
        Pose(Anim.Lerp(from.Position, to.Position, share), Numbers.Lerp(from.Press, to.Press, share), Numbers.Lerp(from.Alpha, to.Alpha, share));

        int press = _keys.Count - 1;
        while (press >= 0 && !(_keys[press].Time <= time && BeginsPress(press)))
            press--;
        Ripple(press < 0 ? default : _keys[press].Position, press < 0 ? -1f : time - _keys[press].Time);
    }

    /// <summary>
    /// Only the step from unpressed to pressed counts, so the further keys of a Drag don't start a
    /// new ripple.
    /// </summary>
    private bool BeginsPress(int key) => _keys[key].Press >= 1f && (key == 0 || _keys[key - 1].Press < 1f);

    /// <summary>Touches a point with its fingertip; unpressed it floats above it.</summary>
    public void Pose(Vector2 tip, float press, float alpha)
    {
        float lift = 1f - Numbers.Clamp01(press);
        // At size 150 a lifted hand floats (10, 16) off the point and its shadow moves 2.4 times
        // as far; fully pressed, the hand lies on the point and only the shadow's fixed (8, -10)
        // remains.
        Vector2 raised = new Vector2(10f, 16f) * lift * _size / 150f;
        _hand.Rect.Position = tip + raised;
        _shadow.Rect.Position = tip + new Vector2(8f, -10f) + 2.4f * raised;
        _hand.Rect.Scale = _shadow.Rect.Scale = new Vector2(1f + 0.06f * lift);
        _hand.Color = Color.White.WithAlpha(alpha);
        _shadow.Color = Color.Black.WithAlpha(alpha * ShadowAlpha * (0.6f + 0.4f * lift));
        _hand.Enabled = _shadow.Enabled = alpha > 0.01f;
    }

    /// <param name="age">Seconds since the press began.</param>
    public void Ripple(Vector2 at, float age)
    {
        _ripple.Enabled = _ripple2.Enabled = age is >= 0f and < RippleSeconds;
        if (!_ripple.Enabled)
            return;
        float first = age / RippleSeconds, second = Anim.Seg(age, SecondRippleAfter, RippleSeconds);
        Spread(_ripple, 0.25f + 0.65f * Anim.Smooth(first), (1f - first) * 0.85f);
        // Until an age of 0.12 the second share is still 0, which alone would show the ring at an
        // alpha of 0.6, so the test hides it.
        Spread(_ripple2, 0.3f + 0.95f * Anim.Smooth(second), age > SecondRippleAfter ? (1f - second) * 0.6f : 0f);

        void Spread(UiImage ring, float scale, float alpha)
        {
            ring.Rect.Position = at;
            ring.Rect.Scale = new Vector2(scale);
            ring.Color = Color.White.WithAlpha(alpha);
        }
    }

    /// <summary>The ring that fills while a finger rests; hidden at 0.</summary>
    public void Hold(Vector2 at, float fill)
    {
        // A full ring at 1 still shows, while a fill of 1.01 or more hides it; values in between
        // are drawn as full.
        _hold.Enabled = fill is > 0f and < 1.01f;
        _hold.Rect.Position = at;
        _hold.Fill = Numbers.Clamp01(fill);
    }
}
