namespace Drovnik;

// Where the objects are on the screen, and which of them lies under a point.
public sealed partial class CommandPost
{
    private Vector3[] _projected = [];
    private (long Frame, Vector2 At, Item? Item) _lastPick = (-1, default, null);

    public bool Has(Item item) => _pieces[(int)item].Renderer != null;

    /// <summary>The box around an object; false when the room is hidden or a part of the object lies behind the camera.</summary>
    public bool ScreenRect(Item item, out Rect rect)
    {
        rect = default;
        if (!Visible || View == null || _pieces[(int)item].Renderer is not { } renderer)
            return false;
        Bounds box = renderer.WorldBounds;
        Vector2 low = new(float.MaxValue), high = new(float.MinValue);
        for (int corner = 0; corner < 8; corner++)
        {
            Vector3 side = new((corner & 1) * 2 - 1, (corner & 2) - 1, (corner & 4) / 2 - 1);
            Vector3 point = View.WorldToScreen(box.Center + box.Extents * side);
            if (point.Z <= 0f)
                return false;
            Vector2 flat = new(point.X, point.Y);
            (low, high) = (Vector2.Min(low, flat), Vector2.Max(high, flat));
        }
        rect = new Rect(low.X, low.Y, high.X - low.X, high.Y - low.Y);
        return true;
    }

    /// <summary>Where an object's name belongs; false when it can't be seen.</summary>
    public bool LabelPoint(Item item, out Vector2 point)
    {
        point = default;
        if (!Visible || View == null || _pieces[(int)item].Label is not { } label)
            return false;
        Vector3 projected = View.WorldToScreen(label);
        point = new Vector2(projected.X, projected.Y);
        return projected.Z > 0f;
    }

    /// <summary>Metres from the camera; the largest number without such an object.</summary>
    public float Depth(Item item) => View != null && _pieces[(int)item].Renderer is { } renderer
        ? Vector3.Distance(View.Owner.Position, renderer.WorldBounds.Center)
        : float.MaxValue;

    /// <summary>The nearest object under a point, exact to its triangles. Each frame the same point is looked up once.</summary>
    public bool Pick(Vector2 point, out Item item)
    {
        if (!Visible || View == null)
        {
            item = default;
            return false;
        }
        if (_lastPick.Frame != Time.Frame || Vector2.DistanceSquared(_lastPick.At, point) >= 1e-10f)
            _lastPick = (Time.Frame, point, FindAt(point));
        item = _lastPick.Item ?? default;
        return _lastPick.Item != null;
    }

    private Item? FindAt(Vector2 point)
    {
        Item? found = null;
        float nearest = float.MaxValue;
        for (int i = 0; i < ItemCount; i++)
        {
            if (!ScreenRect((Item)i, out Rect rect) || !rect.Contains(point))
                continue;
            float depth = DepthAt(_pieces[i].Renderer!, point);
            if (depth < nearest)
                (found, nearest) = ((Item)i, depth);
        }
        return found;
    }

    private float DepthAt(MeshRenderer renderer, Vector2 point)
    {
        Mesh mesh = renderer.Mesh!;
        if (mesh.Positions.Length == 0)
            return float.MaxValue; // given up after the upload
        if (_projected.Length < mesh.VertexCount)
            _projected = new Vector3[mesh.VertexCount];
        Matrix4x4 toWorld = renderer.Owner.LocalToWorld;
        for (int i = 0; i < mesh.VertexCount; i++)
            _projected[i] = View!.WorldToScreen(Vector3.Transform(mesh.Positions[i], toWorld));

        float nearest = float.MaxValue;
        for (int i = 0; i < mesh.IndexCount; i += 3)
            nearest = MathF.Min(nearest, Hit(point, _projected[mesh.Indices[i]], _projected[mesh.Indices[i + 1]], _projected[mesh.Indices[i + 2]]));
        return nearest;
    }

    /// <summary>The depth of a projected triangle under a point, its edges included; the largest number beside it.</summary>
    private static float Hit(Vector2 p, Vector3 a, Vector3 b, Vector3 c)
    {
        float area = (b.Y - c.Y) * (a.X - c.X) + (c.X - b.X) * (a.Y - c.Y);
        if (a.Z <= 0f || b.Z <= 0f || c.Z <= 0f || MathF.Abs(area) < 1e-6f)
            return float.MaxValue;
        float u = ((b.Y - c.Y) * (p.X - c.X) + (c.X - b.X) * (p.Y - c.Y)) / area;
        float v = ((c.Y - a.Y) * (p.X - c.X) + (a.X - c.X) * (p.Y - c.Y)) / area;
        float w = 1f - u - v;
        return u >= 0f && v >= 0f && w >= 0f ? a.Z * u + b.Z * v + c.Z * w : float.MaxValue;
    }
}
