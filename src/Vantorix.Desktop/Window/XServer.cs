using System.Runtime.InteropServices;

namespace Vantorix.Desktop;

/// <summary>
/// Direct access to the X server on Linux, for what GLFW does not offer. An X server draws the windows of all programs,
/// and tells them about mouse and keyboard.
/// </summary>
static unsafe partial class XServer
{
    const string Library = "libX11.so.6";

    [LibraryImport(Library, StringMarshalling = StringMarshalling.Utf8)]
    private static partial nint XOpenDisplay(string? name);

    [LibraryImport(Library, StringMarshalling = StringMarshalling.Utf8)]
    private static partial nint XInternAtom(nint display, string name, int onlyIfExists);

    [LibraryImport(Library)]
    private static partial nint XDefaultRootWindow(nint display);

    [LibraryImport(Library)]
    private static partial int XGrabServer(nint display);

    [LibraryImport(Library)]
    private static partial int XUngrabServer(nint display);

    [LibraryImport(Library)]
    private static partial int XQueryTree(
        nint display,
        nint window,
        out nint root,
        out nint parent,
        out nint* windows,
        out int count
    );

    [LibraryImport(Library)]
    private static partial int XGetWindowProperty(
        nint display,
        nint window,
        nint property,
        nint offset,
        nint length,
        int delete,
        nint requestedType,
        out nint actualType,
        out int bitsPerItem,
        out nint itemCount,
        out nint bytesLeft,
        out nint* value
    );

    [LibraryImport(Library)]
    private static partial int XFree(void* value);

    [LibraryImport(Library)]
    private static partial int XSendEvent(nint display, nint window, int propagate, nint eventMask, in XEvent sent);

    [LibraryImport(Library)]
    private static partial int XSync(nint display, int discardsEvents);

    [LibraryImport(Library)]
    private static partial int XQueryKeymap(nint display, byte* heldKeys);

    [LibraryImport(Library)]
    private static partial byte XKeysymToKeycode(nint display, nint symbol);

    const string FixesLibrary = "libXfixes.so.3";

    [LibraryImport(FixesLibrary)]
    private static partial void XFixesHideCursor(nint display, nint window);

    [LibraryImport(FixesLibrary)]
    private static partial void XFixesShowCursor(nint display, nint window);

    /// <summary>
    /// An event that the X server sends or receives. The fields are those of a message to another program, but the size
    /// is that of the largest event.
    /// </summary>
    [StructLayout(LayoutKind.Sequential, Size = 192)]
    struct XEvent
    {
        public int Type;
        public nint Serial;
        public int IsSent;
        public nint Display;
        public nint Window;
        public nint Kind;
        public int Bits;
        public nint Action;
        public nint State;
        public nint SecondState;
        public nint Source;
    }

    /// <summary>
    /// Stays open, because an X server may restart when its last client disconnects, and refuse the window meanwhile.
    /// </summary>
    static readonly nint Connection = OperatingSystem.IsLinux() ? Connect() : 0;

    /// <summary>The game's window, or 0 if it is unknown.</summary>
    static nint gameWindow;

    static bool isPointerHidden;

    /// <summary>Whether this machine lacks the library for hiding the pointer.</summary>
    static bool lacksHidingLibrary;

    /// <summary>The highest key code that an X server can have.</summary>
    const int LastKeyCode = 255;

    /// <summary>The highest key code that certainly means the same key here as elsewhere.</summary>
    static readonly int LastCertainKeyCode = FindLastCertainKeyCode();

    /// <summary>Whether there is a display to open a window on. Without one, GLFW crashes.</summary>
    public static bool IsAvailable => !OperatingSystem.IsLinux() || Connection != 0;

    public static bool IsWayland { get; } =
        OperatingSystem.IsLinux() && !string.IsNullOrEmpty(Environment.GetEnvironmentVariable("WAYLAND_DISPLAY"));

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

    /// <summary>
    /// Finds the game's window by the id of its process. Must be called before the window is shown: afterwards the
    /// desktop may put it into a frame, where this search does not look.
    /// </summary>
    public static void FindWindow()
    {
        if (Connection == 0)
            return;
        nint processId = XInternAtom(Connection, "_NET_WM_PID", 0);
        // Lock the server, because a request for a window that closes meanwhile would end the process.
        _ = XGrabServer(Connection);
        _ = XQueryTree(Connection, XDefaultRootWindow(Connection), out _, out _, out nint* windows, out int count);
        for (int i = 0; i < count; i++)
        {
            _ = XGetWindowProperty(
                Connection,
                windows[i],
                processId,
                offset: 0,
                length: 1,
                delete: 0,
                requestedType: 0,
                out _,
                out _,
                out _,
                out _,
                out nint* value
            );
            if (value != null && *value == Environment.ProcessId)
                gameWindow = windows[i];
            _ = XFree(value);
        }
        _ = XFree(windows);
        _ = XUngrabServer(Connection);
        _ = XSync(Connection, 0);
    }

    /// <summary>
    /// Tells the desktop whether the window is full screen, so that it covers the desktop's panels but not other
    /// windows. Some desktops guess this from its size, and treat it as full screen until they are told otherwise.
    /// </summary>
    public static void ReportFullScreen(bool isFullScreen)
    {
        if (gameWindow == 0)
            return;
        // Numbers of Xlib and of the desktop's protocol.
        const int WindowManagerMask = 0x180000;
        const int ClientMessage = 33;
        const int SentByApplication = 1;
        XEvent request = new()
        {
            Type = ClientMessage,
            Window = gameWindow,
            Kind = XInternAtom(Connection, "_NET_WM_STATE", 0),
            Bits = 32,
            Action = isFullScreen ? 1 : 0,
            State = XInternAtom(Connection, "_NET_WM_STATE_FULLSCREEN", 0),
            Source = SentByApplication,
        };
        _ = XSendEvent(Connection, XDefaultRootWindow(Connection), 0, WindowManagerMask, request);
        // Make sure that this arrives before any later request of the window itself.
        _ = XSync(Connection, 0);
    }

    /// <summary>
    /// All X servers have the same codes for the letters and the keys around them. Some number the keys beyond these
    /// differently, which shows in the code of the up arrow.
    /// </summary>
    static int FindLastCertainKeyCode()
    {
        const int LastCommonCode = 97;
        const nint UpArrowSymbol = 0xFF52;
        const int UsualUpArrowCode = 111;
        bool areCodesUsual = Connection != 0 && XKeysymToKeycode(Connection, UpArrowSymbol) == UsualUpArrowCode;
        return areCodesUsual ? LastKeyCode : LastCommonCode;
    }

    /// <summary>Whether the key with that X key code is held. Returns true where this cannot be checked.</summary>
    public static bool IsKeyHeld(int key)
    {
        if (Connection == 0 || key > LastCertainKeyCode)
            return true;
        // One bit for each key code, and 8 of them in each byte.
        byte* heldKeys = stackalloc byte[(LastKeyCode + 1) / 8];
        _ = XQueryKeymap(Connection, heldKeys);
        return ((heldKeys[key / 8] >> (key % 8)) & 1) != 0;
    }

    /// <summary>
    /// Hides or shows the pointer over the window. Returns false if the display cannot, and GLFW has to do it. GLFW is
    /// the second choice, because it also lets go of a mouse whose button is held: what the mouse then does outside the
    /// window is lost.
    /// </summary>
    public static bool SetPointerHidden(bool isHidden)
    {
        if (gameWindow == 0 || lacksHidingLibrary)
            return false;
        if (isHidden == isPointerHidden)
            return true;
        try
        {
            if (isHidden)
                XFixesHideCursor(Connection, gameWindow);
            else
                XFixesShowCursor(Connection, gameWindow);
        }
        catch (DllNotFoundException)
        {
            lacksHidingLibrary = true;
            return false;
        }
        isPointerHidden = isHidden;
        _ = XSync(Connection, 0);
        return true;
    }
}
