/*
 * Packs pictures into rows that are stacked upwards from the block's bottom. TryPlace picks a row
 * or opens one and answers in coordinates of the page; room comes back only for the whole block,
 * through Clear.
 */
namespace Drovnik.Engine;

/// <summary>A square part of an atlas page, filled row by row with pictures of about the same height.</summary>
internal sealed class AtlasBlock(Texture page, int left, int bottom)
{
    private struct Row
    {
        public int Y, Height, Used;
    }

    private readonly List<Row> _rows = [];
    private int _usedHeight;

    public Texture Page => page;

    public void Clear()
    {
        _rows.Clear();
        _usedHeight = 0;
    }

    public bool TryPlace(int width, int height, out int x, out int y)
    {
        int best = -1;
        for (int i = 0; i < _rows.Count; i++)
        {
            Row row = _rows[i];
            // A row may be a little too tall, but not wasteful: a picture 20 high accepts rows of
            // 20 to 28 (20 + 5 + 3).
            bool fits = row.Height >= height && row.Height <= height + height / 4 + 3 && row.Used + width <= SpriteAtlas.BlockSize;
            if (fits && (best < 0 || row.Height < _rows[best].Height))
                best = i;
        }
        if (best < 0)
        {
            (x, y) = (0, 0);
            if (_usedHeight + height > SpriteAtlas.BlockSize)
                return false;
            best = _rows.Count;
            _rows.Add(new Row { Y = _usedHeight, Height = height });
            _usedHeight += height;
        }
        Row chosen = _rows[best];
        (x, y) = (left + chosen.Used, bottom + chosen.Y);
        chosen.Used += width;
        // Row is a struct, so the changed copy must be written back.
        _rows[best] = chosen;
        return true;
    }
}
