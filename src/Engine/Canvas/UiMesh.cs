namespace Drovnik.Engine;

/// <summary>
/// All quads of a canvas in drawing order, four vertices each (lower left, upper left, upper right, lower right).
/// An element whose place in the buffer, placement, content and fading are the same as in the build before is left as it stands.
/// </summary>
internal sealed class UiMesh
{
    /// <summary>Atlas pages have the first texture units, two more are for other textures.</summary>
    public const int OwnUnits = 2, UnitCount = SpriteAtlas.MaxPages + OwnUnits;

    public struct Stamp
    {
        public UiMesh? Mesh;
        public int Build, FirstQuad, QuadCount, Placement, Content, Units, OwnTextures;
        public float Alpha;
    }

    private readonly List<Texture> _ownTextures = [];
    private int _build, _glyphs;
    private int _units, _ownPair;
    private bool _unsettled, _anyUnsettled;

    public UiVertex[] Vertices { get; private set; } = new UiVertex[256];
    public int QuadCount { get; private set; }
    public List<UiBatch> Batches { get; } = [];

    /// <summary>Quads rewritten since the last upload; the uploader calls <see cref="ForgetChanges"/>.</summary>
    public int ChangedFrom { get; private set; } = int.MaxValue;
    public int ChangedTo { get; private set; }

    /// <summary>The glyphs that it shows have left the atlas.</summary>
    public bool IsOutdated => _glyphs != SpriteAtlas.GlyphGeneration;

    public void ForgetChanges() => (ChangedFrom, ChangedTo) = (int.MaxValue, 0);

    /// <summary>The texture behind a unit of a batch; null when the batch doesn't use it.</summary>
    public Texture? TextureOf(in UiBatch batch, int unit)
    {
        if ((batch.Units & 1 << unit) == 0) return null;
        if (unit < SpriteAtlas.MaxPages) return SpriteAtlas.Page(unit);
        return _ownTextures[(batch.OwnTextures - 1) * OwnUnits + unit - SpriteAtlas.MaxPages];
    }

    public void Begin()
    {
        _build++;
        bool forgetAll = IsOutdated;
        foreach (Texture texture in _ownTextures) forgetAll |= texture.IsGone;
        if (forgetAll)
        {
            _ownTextures.Clear();
            _build++;
        }
        _glyphs = SpriteAtlas.GlyphGeneration;
        QuadCount = 0;
        Batches.Clear();
        _anyUnsettled = false;
    }

    /// <summary>True when the next frame should build again, because something wants to be drawn more finely once it stands still.</summary>
    public bool End() => _anyUnsettled;

    public void Add(UiGraphic graphic, float alpha, ClipBox clip)
    {
        ref Stamp stamp = ref graphic.Stamp;
        int placement = graphic.Rect.Refresh(), first = QuadCount;
        bool stands = stamp.Mesh == this && stamp.Build == _build - 1 && stamp.FirstQuad == first
            && stamp.Placement == placement && stamp.Content == graphic.Content && stamp.Alpha == alpha;
        if (stands)
        {
            stamp.Build = _build;
            QuadCount += stamp.QuadCount;
        }
        else
        {
            (_units, _ownPair, _unsettled) = (0, 0, false);
            if (graphic.Color.A * alpha > 0f) graphic.Write(this, alpha);
            _anyUnsettled |= _unsettled;
            stamp = new Stamp
            {
                Mesh = this, Build = _build, FirstQuad = first, QuadCount = QuadCount - first, Placement = placement,
                Content = _unsettled ? -1 : graphic.Content, Units = _units, OwnTextures = _ownPair, Alpha = alpha,
            };
            if (stamp.QuadCount > 0)
            {
                ChangedFrom = Math.Min(ChangedFrom, first);
                ChangedTo = Math.Max(ChangedTo, QuadCount);
            }
        }
        if (stamp.QuadCount > 0) Batch(stamp, clip);
    }

    private void Batch(in Stamp stamp, ClipBox clip)
    {
        if (Batches.Count > 0)
        {
            UiBatch last = Batches[^1];
            if (last.Clip == clip && (last.OwnTextures == 0 || stamp.OwnTextures == 0 || last.OwnTextures == stamp.OwnTextures))
            {
                last.QuadCount += stamp.QuadCount;
                last.Units |= stamp.Units;
                last.OwnTextures = Math.Max(last.OwnTextures, stamp.OwnTextures);
                Batches[^1] = last;
                return;
            }
        }
        Batches.Add(new UiBatch
        {
            FirstQuad = stamp.FirstQuad, QuadCount = stamp.QuadCount, Clip = clip, Units = stamp.Units, OwnTextures = stamp.OwnTextures,
        });
    }

    // ---- for the graphic that is being written

    /// <summary>What is written now is a passing state: ask again in the next frame.</summary>
    public void Unsettled() => _unsettled = true;

    /// <summary>The unit by which quads name a texture. A graphic may use any atlas pages and one other texture.</summary>
    public uint UnitOf(Texture texture)
    {
        int unit = SpriteAtlas.PageOf(texture);
        if (unit < 0)
        {
            int index = _ownTextures.IndexOf(texture);
            if (index < 0)
            {
                index = _ownTextures.Count;
                _ownTextures.Add(texture);
            }
            _ownPair = index / OwnUnits + 1;
            unit = SpriteAtlas.MaxPages + index % OwnUnits;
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
            (ChangedFrom, ChangedTo) = (0, Math.Max(ChangedTo, QuadCount));
        }
        QuadCount++;
        return Vertices.AsSpan(first, 4);
    }
}
