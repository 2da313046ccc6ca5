using System.Runtime.InteropServices;

namespace Vantorix.Desktop;

/// <summary>Linux's display, for what the window library does not ask it.</summary>
static unsafe partial class Display
{
    const string Library = "libX11.so.6";

    [LibraryImport(Library, StringMarshalling = StringMarshalling.Utf8)]
    private static partial nint XOpenDisplay(string? name);

    [LibraryImport(Library, StringMarshalling = StringMarshalling.Utf8)]
    private static partial nint XInternAtom(nint display, string name, int mustBeThere);

    [LibraryImport(Library)]
    private static partial nint XDefaultRootWindow(nint display);

    [LibraryImport(Library)]
    private static partial int XGrabServer(nint display);

    [LibraryImport(Library)]
    private static partial int XUngrabServer(nint display);

    [LibraryImport(Library)]
    private static partial int XQueryTree(nint display, nint window, out nint root, out nint parent, out nint* windows, out int count);

    [LibraryImport(Library)]
    private static partial int XGetWindowProperty(nint display, nint window, nint name, nint from, nint length, int deletes, nint wanted,
        out nint kind, out int bits, out nint count, out nint left, out nint* value);

    [LibraryImport(Library)]
    private static partial int XFree(void* value);

    [LibraryImport(Library)]
    private static partial int XSendEvent(nint display, nint window, int passesOn, nint mask, in Message message);

    [LibraryImport(Library)]
    private static partial int XSync(nint display, int forgets);

    [LibraryImport(Library)]
    private static partial int XQueryKeymap(nint display, byte* held);

    [LibraryImport(Library)]
    private static partial byte XKeysymToKeycode(nint display, nint meaning);

    const string Extras = "libXfixes.so.3";

    [LibraryImport(Extras)]
    private static partial void XFixesHideCursor(nint display, nint window);

    [LibraryImport(Extras)]
    private static partial void XFixesShowCursor(nint display, nint window);

    /// <summary>As long as the longest that the library knows.</summary>
    [StructLayout(LayoutKind.Sequential, Size = 192)]
    struct Message
    {
        public int Type;
        public nint Serial;
        public int IsSent;
        public nint Display, Window, Kind;
        public int Bits;
        public nint Act, State, Another, Source;
    }

    /// <summary>It stays open: a server whose last client leaves may start anew, and refuse the window meanwhile.</summary>
    static readonly nint connection = OperatingSystem.IsLinux() ? Connect() : 0;

    /// <summary>Where there is nothing to open a window on, the window library crashes.</summary>
    public static bool IsThere => !OperatingSystem.IsLinux() || connection != 0;

    public static bool IsWayland { get; } = OperatingSystem.IsLinux() && !string.IsNullOrEmpty(Environment.GetEnvironmentVariable("WAYLAND_DISPLAY"));

    static nint Connect()
    {
        try
        {
            return XOpenDisplay(null);
        }
        catch (DllNotFoundException)
        {
            return 0;
        }
    }

    static nint window;

    /// <summary>Before it is shown: afterwards the desktop may have put it into a frame.</summary>
    public static void FindWindow()
    {
        if (connection == 0)
            return;
        nint process = XInternAtom(connection, "_NET_WM_PID", 0);
        // Whoever asks for a window that closes meanwhile is ended.
        _ = XGrabServer(connection);
        _ = XQueryTree(connection, XDefaultRootWindow(connection), out _, out _, out nint* windows, out int count);
        for (int i = 0; i < count; i++)
        {
            _ = XGetWindowProperty(connection, windows[i], process, 0, 1, 0, 0, out _, out _, out _, out _, out nint* value);
            if (value != null && *value == Environment.ProcessId)
                window = windows[i];
            _ = XFree(value);
        }
        _ = XFree(windows);
        _ = XUngrabServer(connection);
        _ = XSync(connection, 0);
    }

    /// <summary>A desktop that is told lays its bars below the window and others above it. Some guess it from the size, and keep the window so until they are told.</summary>
    public static void TellFullScreen(bool isFull)
    {
        if (window == 0)
            return;
        const int ToDesktop = 0x180000, ClientMessage = 33, Program = 1;
        Message message = new()
        {
            Type = ClientMessage,
            Window = window,
            Kind = XInternAtom(connection, "_NET_WM_STATE", 0),
            Bits = 32,
            Act = isFull ? 1 : 0,
            State = XInternAtom(connection, "_NET_WM_STATE_FULLSCREEN", 0),
            Source = Program,
        };
        _ = XSendEvent(connection, XDefaultRootWindow(connection), 0, ToDesktop, message);
        // What the window itself asks for afterwards is to come second.
        _ = XSync(connection, 0);
    }

    /// <summary>Not every display numbers the keys beyond the letters so: there the upper arrow is not 111.</summary>
    static readonly int lastSure = connection != 0 && XKeysymToKeycode(connection, 0xFF52) == 111 ? 255 : 97;

    /// <summary>A key, by its number there. Where nobody can be asked, it is.</summary>
    public static bool Holds(int key)
    {
        if (connection == 0 || key > lastSure)
            return true;
        byte* held = stackalloc byte[32];
        _ = XQueryKeymap(connection, held);
        return (held[key / 8] >> key % 8 & 1) != 0;
    }

    static bool hidesPointer, cannotHide;

    /// <summary>
    /// Whether the display can. The window library would also let go of a mouse whose button is held: nobody would hear of its
    /// ways outside the window, nor that the button is let go there.
    /// </summary>
    public static bool HidePointer(bool hides)
    {
        if (window == 0 || cannotHide)
            return false;
        if (hides == hidesPointer)
            return true;
        try
        {
            if (hides)
                XFixesHideCursor(connection, window);
            else
                XFixesShowCursor(connection, window);
        }
        catch (DllNotFoundException)
        {
            cannotHide = true;
            return false;
        }
        hidesPointer = hides;
        _ = XSync(connection, 0);
        return true;
    }
}
