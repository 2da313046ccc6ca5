using System.Runtime.CompilerServices;
using System.Runtime.InteropServices;
using Raylib_cs;
using Vantorix.Game;

namespace Vantorix.Desktop;

/// <summary>
/// Where the graphics card has no driver, one that is too old, or one that was just replaced, and where Windows shows its screen on
/// another machine, the window library gives a warning that nobody sees, and crashes: the player hears why nothing opens.
/// </summary>
static unsafe partial class NoGraphics
{
    const uint Error = 0x10;

    [LibraryImport("user32", StringMarshalling = StringMarshalling.Utf16)]
    private static partial int MessageBoxW(nint owner, string text, string title, uint kind);

    public static void InitWindow(int width, int height, string title)
    {
        if (!OperatingSystem.IsMacOS())
        {
            Raylib.SetTraceLogLevel(TraceLogLevel.Warning);
            Raylib.SetTraceLogCallback(&Hear);
        }
        Raylib.InitWindow(width, height, title);
        Raylib.SetTraceLogCallback(null);
        Raylib.SetTraceLogLevel(TraceLogLevel.Error);
    }

    [UnmanagedCallersOnly(CallConvs = [typeof(CallConvCdecl)])]
    static void Hear(int level, sbyte* text, sbyte* values)
    {
        // No OpenGL, one that is too old, or none for this screen.
        bool isMissing = new string(text).StartsWith("GLFW: Error: %i", StringComparison.Ordinal) && First(values) is 0x10006 or 0x10007 or 0x10009;
        if (!isMissing && level < (int)TraceLogLevel.Fatal)
            return;
        MGEncryptedData.OpenWithoutBoot();
        string words = Words.Say("txt_no_graphics");
        if (OperatingSystem.IsWindows())
        {
            _ = MessageBoxW(0, words, "Vantorix", Error);
        }
        else
        {
            Console.Error.WriteLine(words);
            DesktopNotice.Tell(words);
        }
        Environment.Exit(1);
    }

    /// <summary>Linux hands it over among the processor's registers, and tells where they lie and how many are read already.</summary>
    static int First(sbyte* values) => OperatingSystem.IsWindows() ? *(int*)values : *(int*)(((nint*)values)[2] + *(int*)values);
}
