using System.Runtime.InteropServices;
using Raylib_cs;

namespace Vantorix.Desktop;

/// <summary>
/// Saves and quits when the player logs out or shuts the computer down. On Windows, the game's window gets a message
/// about this, and the process ends as soon as it has replied. On Linux, the display is often closed first, and Xlib
/// then ends the process. On both systems, the game is called before that, and must have saved when it returns.
/// </summary>
static unsafe partial class LogoutHandler
{
    /// <summary>Windows's number for the function that receives a window's messages.</summary>
    const int WindowProcedure = -4;

    const uint EndSessionMessage = 0x16;

    /// <summary>What handled the messages on Windows, or the errors on Linux, before the game did.</summary>
    static nint defaultHandler;

    [LibraryImport("user32")]
    private static partial nint SetWindowLongPtrW(
        void* window,
        int index,
        delegate* unmanaged<nint, uint, nint, nint, nint> value
    );

    [LibraryImport("user32")]
    private static partial nint CallWindowProcW(nint procedure, nint window, uint message, nint wParam, nint lParam);

    [LibraryImport("libX11.so.6")]
    private static partial nint XSetIOErrorHandler(delegate* unmanaged<nint, int> value);

    [LibraryImport("libX11.so.6")]
    private static partial nint XSetErrorHandler(delegate* unmanaged<nint, nint, int> value);

    public static void Watch()
    {
        if (OperatingSystem.IsWindows())
            defaultHandler = SetWindowLongPtrW(Raylib.GetWindowHandle(), WindowProcedure, &OnWindowMessage);
        else if (OperatingSystem.IsLinux())
        {
            _ = XSetIOErrorHandler(&OnDisplayLost);
            defaultHandler = XSetErrorHandler(&OnDisplayError);
        }
    }

    [UnmanagedCallersOnly]
    static nint OnWindowMessage(nint window, uint message, nint wParam, nint lParam)
    {
        // The parameter is 0 if the session goes on after all, because another program has objected.
        if (message == EndSessionMessage && wParam != 0)
            SaveAndQuit();
        return CallWindowProcW(defaultHandler, window, message, wParam, lParam);
    }

    /// <summary>Xlib ends the process when this returns.</summary>
    [UnmanagedCallersOnly]
    static int OnDisplayLost(nint display)
    {
        SaveAndQuitWithoutDisplay();
        return 0;
    }

    /// <summary>The default handler prints the error and ends the process.</summary>
    [UnmanagedCallersOnly]
    static int OnDisplayError(nint display, nint error)
    {
        SaveAndQuitWithoutDisplay();
        return ((delegate* unmanaged<nint, nint, int>)defaultHandler)(display, error);
    }

    static void SaveAndQuitWithoutDisplay()
    {
        // Any call to the display would fail again.
        World.Quitting -= GameWindow.Hide;
        SaveAndQuit();
    }

    static void SaveAndQuit()
    {
        World.Quit();
        SavedValues.Save();
    }
}
