using System.Runtime.InteropServices;

namespace Vantorix.Desktop;

/// <summary>Asks first, because the window library crashes where there is nothing to open a window on.</summary>
static partial class Display
{
    [LibraryImport("libX11.so.6", StringMarshalling = StringMarshalling.Utf8)]
    private static partial nint XOpenDisplay(string? name);

    public static bool IsThere { get; } = !OperatingSystem.IsLinux() || CanConnect();

    /// <summary>The connection stays open: a server whose last client leaves may start anew, and refuse the window meanwhile.</summary>
    static bool CanConnect()
    {
        try
        {
            return XOpenDisplay(null) != 0;
        }
        catch (DllNotFoundException)
        {
            return false;
        }
    }
}
