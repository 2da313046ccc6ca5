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
    const uint Error = 0x10;

    /// <summary>Error codes of GLFW: OpenGL is missing, too old, or not available for this screen.</summary>
    const int ApiUnavailable = 0x10006;
    const int VersionUnavailable = 0x10007;
    const int FormatUnavailable = 0x10009;

    [LibraryImport("user32", StringMarshalling = StringMarshalling.Utf16)]
    private static partial int MessageBoxW(nint owner, string text, string title, uint type);

    public static void InitWindow(int width, int height, string title)
    {
        if (!OperatingSystem.IsMacOS())
        {
            Raylib.SetTraceLogLevel(TraceLogLevel.Warning);
            Raylib.SetTraceLogCallback(&OnLogMessage);
        }
        Raylib.InitWindow(width, height, title);
        Raylib.SetTraceLogCallback(null);
        Raylib.SetTraceLogLevel(TraceLogLevel.Error);
    }

    [UnmanagedCallersOnly(CallConvs = [typeof(CallConvCdecl)])]
    static void OnLogMessage(int level, sbyte* text, sbyte* values)
    {
        bool isGlfwError = new string(text).StartsWith("GLFW: Error: %i", StringComparison.Ordinal);
        bool isOpenGLUnavailable =
            isGlfwError && FirstArgument(values) is ApiUnavailable or VersionUnavailable or FormatUnavailable;
        if (!isOpenGLUnavailable && level < (int)TraceLogLevel.Fatal)
            return;
        SaveData.OpenWithoutBoot();
        string message = Localizer.Localize("txt_no_graphics");
        if (OperatingSystem.IsWindows())
        {
            _ = MessageBoxW(0, message, "Vantorix", Error);
        }
        else
        {
            Console.Error.WriteLine(message);
            DesktopNotice.ShowAndWait(message);
        }
        Environment.Exit(1);
    }

    /// <summary>
    /// Returns the first of the variable arguments. On Linux they are among the saved registers, and the list holds
    /// their address and the offset of the next one.
    /// </summary>
    static int FirstArgument(sbyte* values) =>
        OperatingSystem.IsWindows() ? *(int*)values : *(int*)(((nint*)values)[2] + *(int*)values);
}
