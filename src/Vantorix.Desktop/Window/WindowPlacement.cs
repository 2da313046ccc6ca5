using System.Globalization;
using System.Numerics;
using Raylib_cs;

namespace Vantorix.Desktop;

/// <summary>
/// Position and size of the window: as the player left it, or as tall as the screen comfortably allows.
/// </summary>
public sealed class WindowPlacement
{
    const string Key = "Window";

    /// <summary>In a smaller window the texts are unreadable.</summary>
    public const int MinWidth = 270;
    public const int MinHeight = 480;

    /// <summary>
    /// Offset caused by the window's frame. Some systems include the frame when a position is set but not when it is
    /// read, so the window would wander with each start.
    /// </summary>
    Vector2 frame;

    (Vector2 At, Vector2 Size) wanted;
    (Vector2 At, Vector2 Size, bool Fills) saved;
    int settling = SettleFrames;

    /// <summary>
    /// In frames: how long the window settles after the start or a change of full screen, and how long the change
    /// counts as recent. On fast screens several frames pass before an update sees it.
    /// </summary>
    const int SettleFrames = 90;
    const int RecentFrames = 10;

    public bool HasJustLeftFullScreen => !Window.FillsScreen && settling > SettleFrames - RecentFrames;

    public void Restore()
    {
        // Linux does not tell on which screen a hidden window will appear. The first one is the player's main screen.
        wanted = LoadSaved() ?? DefaultPlacement(OperatingSystem.IsLinux() ? 0 : Raylib.GetCurrentMonitor());
        MoveWindow(wanted);
        // Wait until the window has its new size. Sprites made for the old one would be thrown away in the first
        // frames.
        for (int i = 0; i < 30 && Raylib.GetRenderHeight() != (int)wanted.Size.Y; i++)
        {
            Thread.Sleep(1);
            Raylib.PollInputEvents();
        }
    }

    static void MoveWindow((Vector2 At, Vector2 Size) place)
    {
        Raylib.SetWindowSize((int)place.Size.X, (int)place.Size.Y);
        Raylib.SetWindowPosition((int)place.At.X, (int)place.At.Y);
    }

    static (Vector2 At, Vector2 Size)? LoadSaved()
    {
        string[] words = Prefs.GetString(Key).Split(' ');
        if (words.Length != 5 || !words.All(static word => int.TryParse(word, CultureInfo.InvariantCulture, out _)))
            return null;
        int[] n = [.. words.Select(static word => int.Parse(word, CultureInfo.InvariantCulture))];
        Window.FillsScreen = n[4] != 0;
        Vector2 at = new(n[0], n[1]);
        Vector2 size = new(n[2], n[3]);
        return size.X >= MinWidth && size.Y >= MinHeight && ClampToScreen(at, size) is { } place ? (place, size) : null;
    }

    /// <summary>
    /// Returns the position, moved onto its screen if necessary, or null if that screen is gone or too small. A frame
    /// may stick out a little.
    /// </summary>
    static Vector2? ClampToScreen(Vector2 at, Vector2 size)
    {
        const int Frame = 16;
        Vector2 middle = at + size / 2;
        foreach ((Vector2 from, Vector2 whole) in Screens())
        {
            Vector2 room = whole - size;
            if (Vector2.Clamp(middle, from, from + whole) != middle)
                continue;
            if (room.X < 0 || room.Y < 0)
                return null;
            Vector2 inside = Vector2.Clamp(at, from, from + room);
            return Vector2.Distance(inside, at) > Frame ? inside : at;
        }
        return null;
    }

    static (Vector2 At, Vector2 Size)[] Screens() =>
        [
            .. Enumerable
                .Range(0, Raylib.GetMonitorCount())
                .Select(static n =>
                    (Raylib.GetMonitorPosition(n), new Vector2(Raylib.GetMonitorWidth(n), Raylib.GetMonitorHeight(n)))
                ),
        ];

    static (Vector2 At, Vector2 Size) DefaultPlacement(int monitor)
    {
        int width = Raylib.GetMonitorWidth(monitor);
        int height = Raylib.GetMonitorHeight(monitor);
        (Vector2 at, Vector2 size) = OperatingSystem.IsMacOS()
            ? DefaultPlacement(width, height, 1, 8)
            : DefaultPlacement(width, height, Math.Max(1, Raylib.GetWindowScaleDPI().Y), 9);
        return (at + Raylib.GetMonitorPosition(monitor), size);
    }

    /// <summary>
    /// Leaves room for the title bar and taskbar, which grow with the text size that the player has set for the screen,
    /// and on a Mac for the menu bar and a tall Dock.
    /// </summary>
    public static (Vector2 At, Vector2 Size) DefaultPlacement(
        int screenWidth,
        int screenHeight,
        float scale,
        int tenths
    )
    {
        int usual = (int)(1280 * scale);
        int title = (int)(32 * scale);
        int bar = (int)(48 * scale);
        int height =
            screenHeight <= 0
                ? usual
                : Math.Min(usual, Math.Min(screenHeight * tenths / 10, screenHeight - title - bar));
        int width = height * 9 / 16;
        return (
            new(
                Math.Max(0, (screenWidth - width) / 2),
                Math.Max(0, Math.Min((screenHeight - height) / 2, screenHeight - bar - height))
            ),
            new(width, height)
        );
    }

    /// <summary>
    /// Must be called once per frame. Enters or leaves full screen as the player wishes, and saves the window's
    /// position and size.
    /// </summary>
    public void Update()
    {
        bool fills = Raylib.IsWindowState(ConfigFlags.BorderlessWindowMode);
        if (fills != Window.FillsScreen && !Raylib.IsWindowMinimized())
        {
            if (fills)
                Display.ReportFullScreen(false);
            Raylib.ToggleBorderlessWindowed();
            if (!fills)
                Display.ReportFullScreen(true);
            settling = SettleFrames;
            (needsRefit, nextScreenCheck) = (needsRefit || fills, Raylib.GetTime() + ScreenCheckSeconds);
        }
        else if (settling > 0)
        {
            if (--settling == 0 && !fills && frame == default)
                frame = Raylib.GetWindowPosition() - wanted.At;
        }
        else if (!fills && !Raylib.IsWindowMinimized() && !Raylib.IsWindowState(ConfigFlags.MaximizedWindow))
        {
            wanted = (Raylib.GetWindowPosition() - frame, new(Raylib.GetScreenWidth(), Raylib.GetScreenHeight()));
        }
        AllowWindowsAbove();
        Fit();
        if (saved == (wanted.At, wanted.Size, Window.FillsScreen))
            return;
        saved = (wanted.At, wanted.Size, Window.FillsScreen);
        Prefs.SetString(
            Key,
            string.Create(
                CultureInfo.InvariantCulture,
                $"{wanted.At.X:0} {wanted.At.Y:0} {wanted.Size.X:0} {wanted.Size.Y:0} {(Window.FillsScreen ? 1 : 0)}"
            )
        );
    }

    /// <summary>Seconds between two checks of the screens.</summary>
    const double ScreenCheckSeconds = 1;

    (Vector2 At, Vector2 Size)[] screens = [];
    double nextScreenCheck;
    bool needsRefit;

    /// <summary>
    /// Moves the window if its screen was unplugged, slept or got another resolution. Desktops take care of normal
    /// windows, but not always of full-screen ones, and a window that leaves full screen may return to a place that is
    /// gone.
    /// </summary>
    void Fit()
    {
        if (Raylib.GetTime() < nextScreenCheck || Raylib.IsWindowMinimized())
            return;
        nextScreenCheck = Raylib.GetTime() + ScreenCheckSeconds;
        (Vector2 At, Vector2 Size)[] now = Screens();
        if (now.Length == 0)
            return;
        bool fills = Raylib.IsWindowState(ConfigFlags.BorderlessWindowMode);
        // Leave it to the desktop until the next check.
        if (!now.SequenceEqual(screens))
        {
            needsRefit = needsRefit || (fills && screens.Length > 0);
            screens = now;
            return;
        }
        if (!needsRefit)
            return;
        needsRefit = false;
        (Vector2 At, Vector2 Size) place = (
            Raylib.GetWindowPosition(),
            new(Raylib.GetScreenWidth(), Raylib.GetScreenHeight())
        );
        int screen = Raylib.GetCurrentMonitor();
        if (!fills)
        {
            if (!Raylib.IsWindowState(ConfigFlags.MaximizedWindow) && ClampToScreen(place.At, place.Size) == null)
                MoveWindow(wanted = DefaultPlacement(screen));
        }
        else if (place != now[screen] && now[screen].Size != default)
        {
            MoveWindow(now[screen]);
        }
    }

    /// <summary>
    /// Raylib keeps a full-screen window above all others, so a player who switches to another window would still see
    /// the game.
    /// </summary>
    static void AllowWindowsAbove()
    {
        if (Raylib.IsWindowState(ConfigFlags.TopmostWindow))
            Raylib.ClearWindowState(ConfigFlags.TopmostWindow);
    }
}
