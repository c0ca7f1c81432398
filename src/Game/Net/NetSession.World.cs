namespace Drovnik;

/// <summary>The battlefield over the wire: the host's snapshots, and the picture that guests make of them.</summary>
public sealed partial class NetSession
{
    public int SnapshotsSent { get; private set; }
    public int SnapshotsApplied { get; private set; }
    public int SnapshotsOutOfOrder { get; private set; }
    public int LargestSnapshotBytes { get; private set; }
    public int MirroredUnits { get; private set; }
    public int DigestsChecked { get; private set; }
    public int DesyncWarnings { get; private set; }

    /// <summary>The longest way to a guest and back.</summary>
    public int PingMilliseconds => 0;
}
