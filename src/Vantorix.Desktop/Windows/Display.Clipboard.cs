using System.Diagnostics;
using System.Runtime.InteropServices;
using System.Text;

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

    static nint Named(string name) => XInternAtom(connection, name, 0);

    static nint ClipboardOwner => XGetSelectionOwner(connection, Named("CLIPBOARD"));

    /// <summary>The window library answers others only between two pictures, and itself at once.</summary>
    public static void HasCopied()
    {
        if (connection != 0)
            ownCopy = ClipboardOwner;
    }

    /// <summary>Nothing from a program that does not answer; none where the window library can be asked: it also knows other kinds of text, and long ones that come in parts.</summary>
    public static string? Copied()
    {
        if (connection == 0 || ClipboardOwner is var owner && (owner == 0 || owner == ownCopy))
            return null;
        if (asker == 0)
            asker = XCreateSimpleWindow(connection, XDefaultRootWindow(connection), 0, 0, 1, 1, 0, 0, 0);
        // Somebody who hung may have answered since.
        while (HasAnswer())
            TakeText();
        _ = XConvertSelection(connection, Named("CLIPBOARD"), Named("UTF8_STRING"), Named("VANTORIX_COPY"), asker, 0);
        _ = XSync(connection, 0);
        for (long begun = Stopwatch.GetTimestamp(); Stopwatch.GetElapsedTime(begun) < patience; Thread.Sleep(1))
        {
            if (HasAnswer())
                return TakeText();
        }
        return "";
    }

    static bool HasAnswer() => XCheckTypedWindowEvent(connection, asker, Answer, out _) != 0;

    static string? TakeText()
    {
        nint text8 = Named("UTF8_STRING");
        _ = XGetWindowProperty(connection, asker, Named("VANTORIX_COPY"), 0, int.MaxValue, 1, text8, out nint kind, out _, out nint count, out _, out nint* value);
        string? text = kind == text8 ? Encoding.UTF8.GetString((byte*)value, (int)count) : null;
        if (value != null)
            _ = XFree(value);
        return text;
    }
}
