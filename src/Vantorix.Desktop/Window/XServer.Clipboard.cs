using System.Diagnostics;
using System.Runtime.InteropServices;
using System.Text;

namespace Vantorix.Desktop;

/// <summary>
/// Reads the clipboard on Linux, where the program that the text was copied from has to deliver it. GLFW waits for that
/// without a timeout, so a hanging program would make the game hang too.
/// </summary>
static unsafe partial class XServer
{
    /// <summary>The type of the event that tells that the requested text has arrived.</summary>
    const int SelectionNotify = 31;

    /// <summary>The text format for which the game asks.</summary>
    const string Utf8Format = "UTF8_STRING";

    /// <summary>The property of the game's window into which the other program writes the text.</summary>
    const string ReplyProperty = "VANTORIX_COPY";

    static readonly TimeSpan ReplyTimeout = TimeSpan.FromSeconds(0.5);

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
    private static partial int XCheckTypedWindowEvent(nint display, nint window, int type, out XEvent found);

    /// <summary>An invisible window that receives the texts. It is 0 until the first request.</summary>
    static nint requestWindow;

    /// <summary>The window that owned the clipboard after the game had copied a text.</summary>
    static nint ownClipboardWindow;

    static nint GetAtom(string name) => XInternAtom(Connection, name, 0);

    static nint ClipboardOwner => XGetSelectionOwner(Connection, GetAtom("CLIPBOARD"));

    /// <summary>
    /// Remembers that the clipboard holds the game's own text. Asking for that here would time out, because GLFW
    /// replies to requests only between two frames.
    /// </summary>
    public static void RememberOwnCopy()
    {
        if (Connection != 0)
            ownClipboardWindow = ClipboardOwner;
    }

    /// <summary>
    /// Returns the text in the clipboard, or an empty one if the other program does not reply. Returns null where GLFW
    /// can be asked without danger. It also supports other text formats, and long texts that come in parts.
    /// </summary>
    public static string? ReadClipboard()
    {
        if (Connection == 0)
            return null;
        nint owner = ClipboardOwner;
        if (owner == 0 || owner == ownClipboardWindow)
            return null;
        RequestText();
        long start = Stopwatch.GetTimestamp();
        while (Stopwatch.GetElapsedTime(start) < ReplyTimeout)
        {
            if (TryReceiveReply())
                return TakeText();
            Thread.Sleep(1);
        }
        return "";
    }

    static void RequestText()
    {
        if (requestWindow == 0)
            requestWindow = XCreateSimpleWindow(Connection, XDefaultRootWindow(Connection), 0, 0, 1, 1, 0, 0, 0);
        // Discard late replies to earlier requests.
        while (TryReceiveReply())
            TakeText();
        _ = XConvertSelection(
            Connection,
            GetAtom("CLIPBOARD"),
            GetAtom(Utf8Format),
            GetAtom(ReplyProperty),
            requestWindow,
            0
        );
        _ = XSync(Connection, 0);
    }

    static bool TryReceiveReply() => XCheckTypedWindowEvent(Connection, requestWindow, SelectionNotify, out _) != 0;

    /// <summary>
    /// Returns the text that has arrived, or null if it has another format. Deletes it from the window.
    /// </summary>
    static string? TakeText()
    {
        nint utf8 = GetAtom(Utf8Format);
        _ = XGetWindowProperty(
            Connection,
            requestWindow,
            GetAtom(ReplyProperty),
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
