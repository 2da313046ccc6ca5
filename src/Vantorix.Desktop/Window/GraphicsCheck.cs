using System.Runtime.CompilerServices;
using System.Runtime.InteropServices;
using Raylib_cs;
using Vantorix.Game;

namespace Vantorix.Desktop;

/// <summary>
/// Tells the player why no window opens. When the graphics driver is missing, too old or just replaced, or Windows is
/// used by remote desktop, raylib only logs a warning that nobody sees, and crashes.
/// </summary>
static unsafe partial class GraphicsCheck
{
    /// <summary>Gives a message box of Windows the icon for errors.</summary>
    const uint ErrorIcon = 0x10;

    /// <summary>GLFW's error code for a missing OpenGL.</summary>
    const int ApiUnavailable = 0x10006;

    /// <summary>GLFW's error code for an OpenGL that is too old.</summary>
    const int VersionUnavailable = 0x10007;

    /// <summary>GLFW's error code for an OpenGL that does not support this screen.</summary>
    const int FormatUnavailable = 0x10009;

    [LibraryImport("user32", StringMarshalling = StringMarshalling.Utf16)]
    private static partial int MessageBoxW(nint owner, string text, string title, uint type);

    /// <summary>Opens the window. If that is impossible, tells the player why and ends the process.</summary>
    public static void InitWindow(int width, int height, string title)
    {
        // On macOS, the values of a message are passed in a way that ReadFirstArgument does not know.
        if (!OperatingSystem.IsMacOS())
        {
            Raylib.SetTraceLogLevel(TraceLogLevel.Warning);
            Raylib.SetTraceLogCallback(&OnLogMessage);
        }
        Raylib.InitWindow(width, height, title);
        Raylib.SetTraceLogCallback(null);
        Raylib.SetTraceLogLevel(TraceLogLevel.Error);
    }

    /// <summary>
    /// Called for each message that raylib logs. If it means that no window will open, shows why and exits.
    /// </summary>
    [UnmanagedCallersOnly(CallConvs = [typeof(CallConvCdecl)])]
    static void OnLogMessage(int level, sbyte* text, sbyte* values)
    {
        bool isGlfwError = new string(text).StartsWith("GLFW: Error: %i", StringComparison.Ordinal);
        bool isOpenGLUnavailable =
            isGlfwError && ReadFirstArgument(values) is ApiUnavailable or VersionUnavailable or FormatUnavailable;
        bool isFatal = level >= (int)TraceLogLevel.Fatal;
        if (!isOpenGLUnavailable && !isFatal)
            return;
        // The player's language is in the saved data.
        SaveData.OpenWithoutBoot();
        string message = Localizer.Localize("start_no_graphics");
        if (OperatingSystem.IsWindows())
        {
            _ = MessageBoxW(0, message, "Vantorix", ErrorIcon);
        }
        else
        {
            Console.Error.WriteLine(message);
            DesktopNotice.ShowAndWait(message);
        }
        Environment.Exit(1);
    }

    /// <summary>
    /// Returns the first of the variable arguments. Windows passes them directly. On Linux they are among the saved
    /// registers, whose address is in the third field of the list; the first field is the offset of the next argument.
    /// </summary>
    static int ReadFirstArgument(sbyte* values)
    {
        if (OperatingSystem.IsWindows())
            return *(int*)values;
        int offset = *(int*)values;
        nint savedRegisters = ((nint*)values)[2];
        return *(int*)(savedRegisters + offset);
    }
}
