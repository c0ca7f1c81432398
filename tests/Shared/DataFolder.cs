namespace Drovnik.Tests;

/// <summary>An empty folder for the game's files and settings, until it is disposed.</summary>
internal sealed class DataFolder : IDisposable
{
    private readonly string _before = Storage.Folder;

    public DataFolder() => Storage.Folder = FullName;

    public string FullName { get; } = Directory.CreateTempSubdirectory("drovnik-").FullName;

    public void Dispose()
    {
        Storage.Folder = _before;
        Directory.Delete(FullName, recursive: true);
    }
}
