using System.Runtime.InteropServices;
using Raylib_cs;

namespace Vantorix.Desktop;

/// <summary>Windows sends a program with a window no signal as it shuts down, but a message, and ends it once that is answered: so the game ends within the answer.</summary>
static unsafe partial class SessionEnd
{
    const int Procedure = -4;
    const uint EndSession = 0x16;

    static nint usual;

    [LibraryImport("user32")]
    private static partial nint SetWindowLongPtrW(void* window, int what, delegate* unmanaged<nint, uint, nint, nint, nint> value);

    [LibraryImport("user32")]
    private static partial nint CallWindowProcW(nint procedure, nint window, uint message, nint isCertain, nint reason);

    public static void Watch()
    {
        if (OperatingSystem.IsWindows())
            usual = SetWindowLongPtrW(Raylib.GetWindowHandle(), Procedure, &Hear);
    }

    [UnmanagedCallersOnly]
    static nint Hear(nint window, uint message, nint isCertain, nint reason)
    {
        if (message == EndSession && isCertain != 0)
        {
            World.Quit();
            Prefs.Save();
        }
        return CallWindowProcW(usual, window, message, isCertain, reason);
    }
}
