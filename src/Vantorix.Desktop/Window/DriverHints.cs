using System.Runtime.InteropServices;

namespace Vantorix.Desktop;

/// <summary>
/// Lets the graphics driver use a thread of its own, so that the next update runs while the last frame is drawn. The
/// driver reads this setting from an environment variable. .NET would only change its own copy of the environment, so
/// the variable is set with setenv.
/// </summary>
static partial class DriverHints
{
    [LibraryImport("libc", EntryPoint = "setenv", StringMarshalling = StringMarshalling.Utf8)]
    private static partial int SetVariable(string name, string value, int overwrite);

    public static void AllowDriverThread()
    {
        if (!OperatingSystem.IsLinux())
            return;
        _ = SetVariable("mesa_glthread", "true", overwrite: 0);
        // Keeps the driver's messages out of the terminal.
        _ = SetVariable("MESA_DEBUG", "silent", overwrite: 0);
    }
}
