using System.Globalization;
using System.Numerics;
using Raylib_cs;

namespace Vantorix.Desktop;

/// <summary>
/// A part of the desktop, such as a window or a screen. Its position is that of its upper left corner.
/// </summary>
public readonly record struct DesktopArea(Vector2 Position, Vector2 Size);

/// <summary>
/// Position and size of the window: as the player left it, or as tall as the screen comfortably allows.
/// </summary>
public sealed class WindowPlacement
{
    // In a smaller window the texts are unreadable.
    public const int MinWidth = 270;
    public const int MinHeight = 480;

    const string Key = "Window";

    /// <summary>Frames until the window has settled after the start or a change of full screen.</summary>
    const int SettleFrames = 90;

    /// <summary>
    /// Frames for which <see cref="HasJustLeftFullScreen"/> stays true. Fast screens show several frames for each
    /// update of the game, which must not miss it.
    /// </summary>
    const int RecentFrames = 10;

    /// <summary>Seconds between two checks of the screens.</summary>
    const double ScreenCheckSeconds = 1;

    /// <summary>
    /// Offset caused by the window's frame. Some systems include the frame when a position is set but not when it is
    /// read, so the window would wander with each start.
    /// </summary>
    Vector2 frameOffset;

    /// <summary>Where the window is when it does not fill the screen.</summary>
    DesktopArea windowedPlacement;

    /// <summary>What was saved last.</summary>
    (DesktopArea Windowed, bool FillsScreen) saved;

    /// <summary>
    /// Until the window has settled, its reported position may be wrong. Only then is <see cref="frameOffset"/> known.
    /// </summary>
    int settleFramesLeft = SettleFrames;

    /// <summary>The screens at the last check.</summary>
    DesktopArea[] screens = [];
    double nextScreenCheck;

    /// <summary>
    /// Whether the window may be where no screen is any more. The next check of the screens then moves it.
    /// </summary>
    bool mayBeOffScreen;

    public bool HasJustLeftFullScreen => !WindowSettings.IsFullScreen && settleFramesLeft > SettleFrames - RecentFrames;

    /// <summary>Places the window at the start.</summary>
    public void Restore()
    {
        // Linux does not tell on which screen a hidden window will appear. The first one is the player's main screen.
        windowedPlacement =
            LoadSaved() ?? CalculateDefaultPlacement(OperatingSystem.IsLinux() ? 0 : Raylib.GetCurrentMonitor());
        MoveWindow(windowedPlacement);
        // Wait until the window has its new size. Sprites made for the old one would be thrown away in the first
        // frames.
        for (int i = 0; i < 30 && Raylib.GetRenderHeight() != (int)windowedPlacement.Size.Y; i++)
        {
            Thread.Sleep(1);
            Raylib.PollInputEvents();
        }
    }

    static void MoveWindow(DesktopArea area)
    {
        Raylib.SetWindowSize((int)area.Size.X, (int)area.Size.Y);
        Raylib.SetWindowPosition((int)area.Position.X, (int)area.Position.Y);
    }

    /// <summary>
    /// Returns the saved position and size, or null if nothing is saved or the window would not fit there any more.
    /// Also restores whether the window fills the screen.
    /// </summary>
    static DesktopArea? LoadSaved()
    {
        string[] words = SavedValues.GetString(Key).Split(' ');
        if (!words.All(static word => int.TryParse(word, CultureInfo.InvariantCulture, out _)))
            return null;
        int[] numbers = [.. words.Select(static word => int.Parse(word, CultureInfo.InvariantCulture))];
        if (numbers is not [int x, int y, int width, int height, int fillsScreen])
            return null;
        WindowSettings.IsFullScreen = fillsScreen != 0;
        if (width < MinWidth || height < MinHeight)
            return null;
        Vector2 size = new(width, height);
        return ClampToScreen(new Vector2(x, y), size) is { } position ? new DesktopArea(position, size) : null;
    }

    void Save()
    {
        bool fillsScreen = WindowSettings.IsFullScreen;
        if (saved == (windowedPlacement, fillsScreen))
            return;
        saved = (windowedPlacement, fillsScreen);
        (Vector2 position, Vector2 size) = windowedPlacement;
        string text = string.Create(
            CultureInfo.InvariantCulture,
            $"{position.X:0} {position.Y:0} {size.X:0} {size.Y:0} {(fillsScreen ? 1 : 0)}"
        );
        SavedValues.SetString(Key, text);
    }

    /// <summary>
    /// Returns the position, moved onto its screen if necessary, or null if that screen is gone or too small. A frame
    /// may stick out a little.
    /// </summary>
    static Vector2? ClampToScreen(Vector2 position, Vector2 size)
    {
        const int MaxOverhang = 16;
        Vector2 centre = position + size / 2;
        foreach (DesktopArea screen in GetScreens())
        {
            bool isOnScreen = Vector2.Clamp(centre, screen.Position, screen.Position + screen.Size) == centre;
            if (!isOnScreen)
                continue;
            Vector2 room = screen.Size - size;
            if (room.X < 0 || room.Y < 0)
                return null;
            Vector2 inside = Vector2.Clamp(position, screen.Position, screen.Position + room);
            return Vector2.Distance(inside, position) > MaxOverhang ? inside : position;
        }
        return null;
    }

    static DesktopArea[] GetScreens() =>
        [
            .. Enumerable
                .Range(0, Raylib.GetMonitorCount())
                .Select(static n => new DesktopArea(
                    Raylib.GetMonitorPosition(n),
                    new Vector2(Raylib.GetMonitorWidth(n), Raylib.GetMonitorHeight(n))
                )),
        ];

    static DesktopArea CalculateDefaultPlacement(int monitor)
    {
        int width = Raylib.GetMonitorWidth(monitor);
        int height = Raylib.GetMonitorHeight(monitor);
        (Vector2 position, Vector2 size) = OperatingSystem.IsMacOS()
            ? CalculateDefaultPlacement(width, height, scale: 1, tenths: 8)
            : CalculateDefaultPlacement(width, height, Math.Max(1, Raylib.GetWindowScaleDPI().Y), tenths: 9);
        return new DesktopArea(position + Raylib.GetMonitorPosition(monitor), size);
    }

    /// <summary>
    /// Leaves room for the title bar and taskbar, which grow with the text size that the player has set for the screen,
    /// and on a Mac for the menu bar and a tall Dock.
    /// </summary>
    /// <param name="scale">Text size that the player has set, as a factor.</param>
    /// <param name="tenths">Largest height of the window, in tenths of the screen's height.</param>
    public static DesktopArea CalculateDefaultPlacement(int screenWidth, int screenHeight, float scale, int tenths)
    {
        int height = (int)(ViewArea.GameHeight * scale);
        int titleBar = (int)(32 * scale);
        int taskbar = (int)(48 * scale);
        // A height of 0 means that the screen's size is unknown.
        if (screenHeight > 0)
        {
            int maxHeight = Math.Min(screenHeight * tenths / 10, screenHeight - titleBar - taskbar);
            height = Math.Min(height, maxHeight);
        }
        int width = height * 9 / 16;
        int x = (screenWidth - width) / 2;
        int y = Math.Min((screenHeight - height) / 2, screenHeight - taskbar - height);
        return new DesktopArea(new(Math.Max(0, x), Math.Max(0, y)), new(width, height));
    }

    /// <summary>
    /// Must be called once per frame. Enters or leaves full screen as the player wishes, and saves the window's
    /// position and size.
    /// </summary>
    public void Update()
    {
        bool fillsScreen = Raylib.IsWindowState(ConfigFlags.BorderlessWindowMode);
        if (fillsScreen != WindowSettings.IsFullScreen && !Raylib.IsWindowMinimized())
            ApplyFullScreenSetting();
        else if (settleFramesLeft > 0)
            Settle(fillsScreen);
        else if (!fillsScreen && !Raylib.IsWindowMinimized() && !Raylib.IsWindowState(ConfigFlags.MaximizedWindow))
        {
            (Vector2 position, Vector2 size) = GetCurrentPlacement();
            windowedPlacement = new DesktopArea(position - frameOffset, size);
        }
        AllowWindowsAbove();
        FitToScreen();
        Save();
    }

    void ApplyFullScreenSetting()
    {
        // A window must be reported as full screen after it has grown, and as normal before it shrinks.
        if (WindowSettings.IsFullScreen)
        {
            Raylib.ToggleBorderlessWindowed();
            XServer.ReportFullScreen(true);
        }
        else
        {
            XServer.ReportFullScreen(false);
            Raylib.ToggleBorderlessWindowed();
            // It returns to its old place, which may be gone.
            mayBeOffScreen = true;
        }
        settleFramesLeft = SettleFrames;
        nextScreenCheck = Raylib.GetTime() + ScreenCheckSeconds;
    }

    /// <summary>Waits until the window has settled, and then measures the offset of its frame.</summary>
    void Settle(bool fillsScreen)
    {
        settleFramesLeft--;
        if (settleFramesLeft == 0 && !fillsScreen && frameOffset == default)
            frameOffset = Raylib.GetWindowPosition() - windowedPlacement.Position;
    }

    static DesktopArea GetCurrentPlacement() =>
        new(Raylib.GetWindowPosition(), new Vector2(Raylib.GetScreenWidth(), Raylib.GetScreenHeight()));

    /// <summary>
    /// Moves the window if its screen was unplugged, slept or got another resolution. Desktops take care of normal
    /// windows, but not always of full-screen ones, and a window that leaves full screen may return to a place that is
    /// gone.
    /// </summary>
    void FitToScreen()
    {
        if (Raylib.GetTime() < nextScreenCheck || Raylib.IsWindowMinimized())
            return;
        nextScreenCheck = Raylib.GetTime() + ScreenCheckSeconds;
        DesktopArea[] currentScreens = GetScreens();
        if (currentScreens.Length == 0)
            return;
        bool fillsScreen = Raylib.IsWindowState(ConfigFlags.BorderlessWindowMode);
        bool haveScreensChanged = !currentScreens.SequenceEqual(screens);
        if (haveScreensChanged)
        {
            // Leave the window to the desktop until the next check.
            mayBeOffScreen |= fillsScreen && screens.Length > 0;
            screens = currentScreens;
            return;
        }
        if (!mayBeOffScreen)
            return;
        mayBeOffScreen = false;
        if (fillsScreen)
            CoverScreen();
        else if (!Raylib.IsWindowState(ConfigFlags.MaximizedWindow))
            ReturnToScreen();
    }

    void CoverScreen()
    {
        DesktopArea screen = screens[Raylib.GetCurrentMonitor()];
        if (GetCurrentPlacement() != screen && screen.Size != default)
            MoveWindow(screen);
    }

    /// <summary>If the window is on no screen, or does not fit there, gives it the place of a first start.</summary>
    void ReturnToScreen()
    {
        (Vector2 position, Vector2 size) = GetCurrentPlacement();
        if (ClampToScreen(position, size) != null)
            return;
        windowedPlacement = CalculateDefaultPlacement(Raylib.GetCurrentMonitor());
        MoveWindow(windowedPlacement);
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
