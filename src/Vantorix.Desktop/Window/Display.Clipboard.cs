using System.Diagnostics;
using System.Runtime.InteropServices;
using System.Text;

namespace Vantorix.Desktop;

/// <summary>
/// Reads the clipboard on Linux, where the program that the text was copied from has to deliver it. GLFW waits for that
/// without a timeout, so a hanging program would make the game hang too.
/// </summary>
static unsafe partial class Display
{
    const int SelectionNotify = 31;

    static readonly TimeSpan replyTimeout = TimeSpan.FromSeconds(0.5);

    [LibraryImport(Library)]
    private static partial nint XGetSelectionOwner(nint display, nint selection);

    [LibraryImport(Library)]
    private static partial nint XCreateSimpleWindow(
        nint display,
        nint parent,
        int x,
        int y,
        uint width,
        uint height,
        uint border,
        nint borderColor,
        nint color
    );

    [LibraryImport(Library)]
    private static partial int XConvertSelection(
        nint display,
        nint selection,
        nint format,
        nint property,
        nint window,
        nint time
    );

    [LibraryImport(Library)]
    private static partial int XCheckTypedWindowEvent(nint display, nint window, int type, out Message message);

    static nint requestWindow;
    static nint ownClipboardWindow;

    static nint AtomOf(string name) => XInternAtom(connection, name, 0);

    static nint ClipboardOwner => XGetSelectionOwner(connection, AtomOf("CLIPBOARD"));

    /// <summary>
    /// Remembers that the clipboard holds the game's own text. Asking for that here would time out, because GLFW
    /// replies to requests only between two frames.
    /// </summary>
    public static void RememberOwnCopy()
    {
        if (connection != 0)
            ownClipboardWindow = ClipboardOwner;
    }

    /// <summary>
    /// Returns an empty text if the other program does not reply, and null where GLFW can be asked instead: it also
    /// supports other text formats, and long texts that come in parts.
    /// </summary>
    public static string? ReadClipboard()
    {
        if (connection == 0)
            return null;
        nint owner = ClipboardOwner;
        if (owner == 0 || owner == ownClipboardWindow)
            return null;
        if (requestWindow == 0)
            requestWindow = XCreateSimpleWindow(connection, XDefaultRootWindow(connection), 0, 0, 1, 1, 0, 0, 0);
        // Discard late replies to earlier requests.
        while (TryReceiveReply())
            TakeText();
        _ = XConvertSelection(
            connection,
            AtomOf("CLIPBOARD"),
            AtomOf("UTF8_STRING"),
            AtomOf("VANTORIX_COPY"),
            requestWindow,
            0
        );
        _ = XSync(connection, 0);
        long start = Stopwatch.GetTimestamp();
        while (Stopwatch.GetElapsedTime(start) < replyTimeout)
        {
            if (TryReceiveReply())
                return TakeText();
            Thread.Sleep(1);
        }
        return "";
    }

    static bool TryReceiveReply() => XCheckTypedWindowEvent(connection, requestWindow, SelectionNotify, out _) != 0;

    static string? TakeText()
    {
        nint utf8 = AtomOf("UTF8_STRING");
        _ = XGetWindowProperty(
            connection,
            requestWindow,
            AtomOf("VANTORIX_COPY"),
            offset: 0,
            length: int.MaxValue,
            delete: 1,
            utf8,
            out nint format,
            out _,
            out nint count,
            out _,
            out nint* value
        );
        string? text = format == utf8 ? Encoding.UTF8.GetString((byte*)value, (int)count) : null;
        if (value != null)
            _ = XFree(value);
        return text;
    }
}
