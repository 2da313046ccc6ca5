using System.Runtime.InteropServices;

namespace Vantorix.Desktop;

/// <summary>
/// Lets the graphics driver use a thread of its own, so that the next update runs while the last frame is drawn. The
/// driver reads this from the environment of the process, of which .NET only changes a copy, so it is set with setenv.
/// </summary>
static partial class DriverHints
{
    [LibraryImport("libc", EntryPoint = "setenv", StringMarshalling = StringMarshalling.Utf8)]
    private static partial int SetVariable(string name, string value, int overwrite);

    public static void AllowDriverThread()
    {
        if (!OperatingSystem.IsLinux())
            return;
        _ = SetVariable("mesa_glthread", "true", 0);
        _ = SetVariable("MESA_DEBUG", "silent", 0);
    }
}
