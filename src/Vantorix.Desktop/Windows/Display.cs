using System.Runtime.InteropServices;

namespace Vantorix.Desktop;

/// <summary>Asks first, because the window library crashes where there is nothing to open a window on.</summary>
static partial class Display
{
    [LibraryImport("libX11.so.6", StringMarshalling = StringMarshalling.Utf8)]
    private static partial nint XOpenDisplay(string? name);

    [LibraryImport("libX11.so.6")]
    private static partial int XCloseDisplay(nint display);

    public static bool IsThere { get; } = !OperatingSystem.IsLinux() || CanConnect();

    static bool CanConnect()
    {
        try
        {
            nint display = XOpenDisplay(null);
            if (display != 0)
                _ = XCloseDisplay(display);
            return display != 0;
        }
        catch (DllNotFoundException)
        {
            return false;
        }
    }
}
