namespace Drovnik.Engine;

/// <summary>Facts of the machine and the window. The host sets them; tests may set others.</summary>
public static class Device
{
    public static bool IsPhone { get; set; }
    /// <summary>False while the program only builds or checks something.</summary>
    public static bool IsPlaying { get; set; } = true;

    /// <summary>Pixels that can be drawn to.</summary>
    public static Vector2 ScreenSize { get; set; } = new(1280, 720);

    /// <summary>The part of the screen without notches and rounded corners, pixels from the lower left.</summary>
    public static Rect SafeArea
    {
        get => _safeArea ?? new Rect(0, 0, ScreenSize.X, ScreenSize.Y);
        set => _safeArea = value;
    }

    /// <summary>Dots per inch, 0 when unknown.</summary>
    public static float Dpi { get; set; } = 96f;

    /// <summary>The pixels of a length on this screen, but no fewer than that. A screen of unknown density counts as one to touch.</summary>
    public static float Pixels(float inches, float atLeast) => MathF.Max((Dpi > 1f ? Dpi : 160f) * inches, atLeast);

    public static string Model { get; set; } = "Desktop";
    public static string Name { get; set; } = Environment.MachineName;
    public static string GpuName { get; set; } = "none";
    public static string GraphicsApi { get; set; } = "none";
    /// <summary>False without any graphics: nobody will see a picture.</summary>
    public static bool Draws => GraphicsApi != "none";
    /// <summary>The picture is computed by the processor.</summary>
    public static bool IsSoftwareRenderer { get; set; }
    public static int MemoryMegabytes { get; set; } = (int)(GC.GetGCMemoryInfo().TotalAvailableMemoryBytes >> 20);
    public static int Processors { get; set; } = Environment.ProcessorCount;
    public static string OperatingSystem { get; set; } = System.Runtime.InteropServices.RuntimeInformation.OSDescription;
    public static string AppVersion { get; set; } = "1.0";
    public static int PointerBytes { get; set; } = IntPtr.Size;
    /// <summary>Two letters, as the system is set: "en", "ar".</summary>
    public static string Language { get; set; } = "en";

    public static string Clipboard
    {
        get => ClipboardRead();
        set => ClipboardWrite(value);
    }

    private static Rect? _safeArea;
    private static string _clipboard = "";
    internal static Func<string> ClipboardRead = static () => _clipboard;
    internal static Action<string> ClipboardWrite = static text => _clipboard = text;

    /// <summary>Forgets a safe area that was set: the whole screen counts again.</summary>
    public static void ClearSafeArea() => _safeArea = null;
}
