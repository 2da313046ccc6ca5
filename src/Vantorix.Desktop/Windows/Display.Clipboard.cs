using System.Diagnostics;
using System.Runtime.InteropServices;

namespace Vantorix.Desktop;

/// <summary>
/// What was copied on Linux is kept by the program where that was done, and has to be asked for there. The window library waits for the answer
/// without an end: where that program hangs, the game would, too.
/// </summary>
static unsafe partial class Display
{
    const int Answer = 31;

    static readonly TimeSpan patience = TimeSpan.FromSeconds(0.5);

    [LibraryImport(Library)]
    private static partial nint XGetSelectionOwner(nint display, nint selection);

    [LibraryImport(Library)]
    private static partial nint XCreateSimpleWindow(nint display, nint parent, int x, int y, uint width, uint height, uint border, nint borderColor, nint color);

    [LibraryImport(Library)]
    private static partial int XConvertSelection(nint display, nint selection, nint kind, nint into, nint window, nint time);

    [LibraryImport(Library)]
    private static partial int XCheckTypedWindowEvent(nint display, nint window, int type, out Message found);

    static nint asker, ownCopy;

    static nint ClipboardOwner => XGetSelectionOwner(connection, XInternAtom(connection, "CLIPBOARD", 0));

    /// <summary>The window library answers itself only between two pictures, and needs not ask.</summary>
    public static void HasCopied()
    {
        if (connection != 0)
            ownCopy = ClipboardOwner;
    }

    public static bool MayPaste()
    {
        if (connection == 0 || ClipboardOwner is var owner && (owner == 0 || owner == ownCopy))
            return true;
        if (asker == 0)
            asker = XCreateSimpleWindow(connection, XDefaultRootWindow(connection), 0, 0, 1, 1, 0, 0, 0);
        // Somebody who hung may have answered since.
        while (XCheckTypedWindowEvent(connection, asker, Answer, out _) != 0)
        {
        }
        _ = XConvertSelection(connection, XInternAtom(connection, "CLIPBOARD", 0), XInternAtom(connection, "UTF8_STRING", 0), XInternAtom(connection, "VANTORIX_COPY", 0), asker, 0);
        _ = XSync(connection, 0);
        for (long begun = Stopwatch.GetTimestamp(); Stopwatch.GetElapsedTime(begun) < patience; Thread.Sleep(1))
        {
            if (XCheckTypedWindowEvent(connection, asker, Answer, out _) != 0)
                return true;
        }
        return false;
    }
}
