namespace Drovnik.Engine;

/// <summary>
/// All quads of a canvas in drawing order, four vertices each (lower left, upper left, upper right, lower right).
/// An element whose place in the buffer, placement, content and fading are the same as in the build before is left as it stands.
/// </summary>
internal sealed class UiMesh(string name) : Asset(name)
{
    /// <summary>Atlas pages have the first texture units.</summary>
    public const int DecodedUnit = SpriteAtlas.MaxPages, PlainUnit = DecodedUnit + 1;

    /// <summary>Where and with what a graphic was last written.</summary>
    public struct Stamp
    {
        public UiMesh? Mesh;
        public int Build, FirstQuad, QuadCount, Placement, Content, Units;
        public Texture? Own;
        public float Alpha;
        /// <summary>The upright box around its quads.</summary>
        public Vector2 Min, Max;
        /// <summary>Two corners of its element.</summary>
        public Vector2 From, To;
    }

    /// <summary>Equals no graphic's content.</summary>
    private const int Unknown = -1;

    /// <summary>Pixels a frame. Less is no movement but the error of the computation.</summary>
    private const float SlowestMove = 1e-3f;

    private int _build, _atlas;
    /// <summary>Up to this quad the buffer was written over by something that turned out to be out of sight.</summary>
    private int _spoiledTo;
    private int _units;
    private Texture? _own;
    private bool _unsettled, _anyUnsettled;

    public UiVertex[] Vertices { get; private set; } = new UiVertex[256];
    public int QuadCount { get; private set; }
    public List<UiBatch> Batches { get; } = [];

    /// <summary>Quads rewritten since the last upload; the uploader calls <see cref="ForgetChanges"/>.</summary>
    public int ChangedFrom { get; private set; } = int.MaxValue;
    public int ChangedTo { get; private set; }

    public void ForgetChanges() => (ChangedFrom, ChangedTo) = (int.MaxValue, 0);

    /// <summary>Something that it shows has left the atlas, or a texture is gone.</summary>
    public bool IsOutdated
    {
        get
        {
            if (_atlas != SpriteAtlas.Generation)
                return true;
            foreach (UiBatch batch in Batches)
                if (batch.Decoded is { IsGone: true } || batch.Plain is { IsGone: true })
                    return true;
            return false;
        }
    }

    public void Begin()
    {
        // One number left out: no stamp is of the build before, and everything is written anew.
        _build += IsOutdated ? 2 : 1;
        _atlas = SpriteAtlas.Generation;
        QuadCount = _spoiledTo = 0;
        Batches.Clear();
        _anyUnsettled = false;
    }

    /// <summary>True when the next frame should build again, because something wants to be drawn more finely once it stands still.</summary>
    public bool End() => _anyUnsettled;

    public void Add(UiGraphic graphic, float alpha, ClipBox clip)
    {
        ref Stamp stamp = ref graphic.Stamp;
        int placement = graphic.Rect.Refresh(), first = QuadCount;
        bool stands = stamp.Mesh == this && stamp.Build == _build - 1 && stamp.FirstQuad == first && first >= _spoiledTo
            && stamp.Placement == placement && stamp.Content == graphic.Content && stamp.Alpha == alpha;
        if (stands)
        {
            stamp.Build = _build;
            QuadCount += stamp.QuadCount;
        }
        else
        {
            UiRect rect = graphic.Rect;
            Vector2 from = rect.LocalToScreen(rect.Rect.Min), to = rect.LocalToScreen(rect.Rect.Max);
            Moves = stamp.Mesh == this && (IsAway(from, stamp.From) || IsAway(to, stamp.To));
            (_units, _own, _unsettled) = (0, null, Moves);
            if (graphic.Color.A * alpha > 0f)
                graphic.Write(this, alpha);
            _anyUnsettled |= _unsettled;
            stamp = new Stamp
            {
                Mesh = this, Build = _build, FirstQuad = first, QuadCount = QuadCount - first, Placement = placement,
                Content = _unsettled ? Unknown : graphic.Content, Units = _units, Own = _own, Alpha = alpha,
                From = from, To = to,
            };
            Measure(ref stamp);
            if (stamp.QuadCount > 0)
            {
                ChangedFrom = Math.Min(ChangedFrom, first);
                ChangedTo = Math.Max(ChangedTo, QuadCount);
            }
        }
        if (clip.Misses(stamp.Min, stamp.Max))
        {
            // Out of sight: the next one takes its place, and it is written again when it comes back.
            _spoiledTo = Math.Max(_spoiledTo, QuadCount);
            QuadCount = first;
            (stamp.QuadCount, stamp.Content) = (0, Unknown);
        }
        if (stamp.QuadCount > 0)
            Batch(stamp, clip.Holds(stamp.Min, stamp.Max) ? ClipBox.Everything : clip);
    }

    private static bool IsAway(Vector2 place, Vector2 before) => Vector2.DistanceSquared(place, before) > SlowestMove * SlowestMove;

    private void Measure(ref Stamp stamp)
    {
        (stamp.Min, stamp.Max) = (new Vector2(float.MaxValue), new Vector2(float.MinValue));
        foreach (ref readonly UiVertex vertex in Vertices.AsSpan(stamp.FirstQuad * 4, stamp.QuadCount * 4))
        {
            stamp.Min = Vector2.Min(stamp.Min, vertex.Position);
            stamp.Max = Vector2.Max(stamp.Max, vertex.Position);
        }
    }

    private void Batch(in Stamp stamp, ClipBox clip)
    {
        Texture? decoded = stamp.Own is { IsSrgb: true } ? stamp.Own : null, plain = decoded == null ? stamp.Own : null;
        if (Batches.Count > 0)
        {
            UiBatch last = Batches[^1];
            if (last.Clip == clip && GoTogether(last.Decoded, decoded) && GoTogether(last.Plain, plain))
            {
                last.QuadCount += stamp.QuadCount;
                last.Units |= stamp.Units;
                last.Decoded ??= decoded;
                last.Plain ??= plain;
                Batches[^1] = last;
                return;
            }
        }
        Batches.Add(new UiBatch
        {
            FirstQuad = stamp.FirstQuad, QuadCount = stamp.QuadCount, Clip = clip, Units = stamp.Units, Decoded = decoded, Plain = plain,
        });
    }

    private static bool GoTogether(Texture? a, Texture? b) => a == null || b == null || a == b;

    // ---- for the graphic that is being written

    /// <summary>It lies elsewhere than when it was last written. Until it rests it may lie between pixels, so that it glides.</summary>
    public bool Moves { get; private set; }

    /// <summary>What is written now is a passing state: ask again in the next frame.</summary>
    public void Unsettled() => _unsettled = true;

    /// <summary>The unit by which quads name a texture. A graphic may use any atlas pages and one other texture.</summary>
    public uint UnitOf(Texture texture)
    {
        int unit = SpriteAtlas.PageOf(texture);
        if (unit < 0)
        {
            _own = texture;
            unit = texture.IsSrgb ? DecodedUnit : PlainUnit;
        }
        _units |= 1 << unit;
        return (uint)unit;
    }

    /// <summary>Room for one more quad, to be written whole.</summary>
    public Span<UiVertex> NextQuad()
    {
        int first = QuadCount * 4;
        if (first + 4 > Vertices.Length)
        {
            UiVertex[] larger = new UiVertex[Vertices.Length * 2];
            Vertices.CopyTo(larger, 0);
            Vertices = larger;
        }
        QuadCount++;
        return Vertices.AsSpan(first, 4);
    }
}
