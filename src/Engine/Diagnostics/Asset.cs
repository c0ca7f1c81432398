namespace Drovnik.Engine;

/// <summary>
/// Something with a name that holds memory: a mesh, a texture, a material, a clip. Every living one stands in
/// <see cref="AssetRegistry"/>. One that nobody knows any more frees itself, but late: dispose what is large.
/// </summary>
public abstract class Asset : IDisposable
{
    protected Asset(string name)
    {
        Name = name;
        Entry = new WeakReference<Asset>(this);
        AssetRegistry.Add(this);
    }

    public string Name { get; set; }
    public bool IsGone { get; private set; }

    ~Asset() => AssetRegistry.Remove(this);

    /// <summary>What the graphics back end keeps for this asset, if anything.</summary>
    internal object? Backing;

    internal readonly WeakReference<Asset> Entry;

    /// <summary>Frees it here and on the graphics card. What still refers to it is no longer drawn.</summary>
    public void Dispose()
    {
        if (IsGone)
            return;
        IsGone = true;
        AssetRegistry.Remove(this);
        Freed();
        GC.SuppressFinalize(this);
    }

    protected virtual void Freed() { }

    public override string ToString() => Name;
}

/// <summary>All living assets, for reports and for finding what is never freed.</summary>
public static class AssetRegistry
{
    private static readonly HashSet<WeakReference<Asset>> Living = [];

    /// <summary>Assets whose backing the graphics thread has yet to free.</summary>
    private static readonly Queue<object> Orphans = [];

    public static void CopyTo<T>(List<T> into) where T : Asset
    {
        lock (Living)
            foreach (WeakReference<Asset> entry in Living)
                if (entry.TryGetTarget(out Asset? asset) && asset is T wanted)
                    into.Add(wanted);
    }

    internal static bool TryTakeOrphan([System.Diagnostics.CodeAnalysis.NotNullWhen(true)] out object? backing)
    {
        lock (Living)
            return Orphans.TryDequeue(out backing);
    }

    internal static void Add(Asset asset)
    {
        lock (Living)
            Living.Add(asset.Entry);
    }

    internal static void Remove(Asset asset)
    {
        lock (Living)
        {
            Living.Remove(asset.Entry);
            if (asset.Backing != null)
                Orphans.Enqueue(asset.Backing);
            asset.Backing = null;
        }
    }
}
