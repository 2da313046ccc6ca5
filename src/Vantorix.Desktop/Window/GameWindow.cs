using System.Numerics;
using Raylib_cs;

namespace Vantorix.Desktop;

/// <summary>The window and its main loop: 60 updates a second, and as many frames as the screen can show.</summary>
public sealed partial class GameWindow : IDisposable
{
    /// <summary>What shows where nothing is drawn: nearly black.</summary>
    internal static readonly Raylib_cs.Color BackgroundColor = new(4, 5, 14, 255);

    /// <summary>
    /// Only macOS needs the high-DPI flag. Elsewhere a window has the screen's own pixels anyway, and the flag only
    /// distorts mouse positions.
    /// </summary>
    static readonly ConfigFlags Style =
        ConfigFlags.ResizableWindow
        | ConfigFlags.VSyncHint
        | ConfigFlags.AlwaysRunWindow
        | (OperatingSystem.IsMacOS() ? ConfigFlags.HighDpiWindow : 0);

    /// <summary>
    /// Seconds of updating after which a frame is drawn and the remaining updates are dropped. Otherwise a scene that
    /// loads slowly would stay frozen during its first updates too.
    /// </summary>
    const double MaxUpdateSeconds = 0.025;

    static ViewArea view = ViewArea.For(ViewArea.GameWidth, ViewArea.GameHeight);

    readonly string title;
    readonly SystemFonts fonts;
    readonly WindowInput input = new();
    readonly WindowPlacement placement = new();
    readonly WakeUpDetector wakeUpDetector = new();
    readonly FramePacer pacer = new();
    readonly RefreshRate refreshRate;
    double lastFrameTime;
    bool isInBackground;

    /// <summary>Whether the title shows that something has happened while the player was away.</summary>
    bool hasNotice;

    public FramePainter Painter { get; }

    /// <summary>Measures the frames of the run, if set.</summary>
    public FrameLog? FrameLog { get; init; }

    /// <summary>The part of the window that shows the game, in pixels.</summary>
    public static ViewArea View
    {
        get
        {
            view = view.Resize(Raylib.GetRenderWidth(), Raylib.GetRenderHeight());
            return view;
        }
    }

    /// <summary>
    /// The system gives positions in points. On a Mac with a high-DPI screen each of them has several pixels.
    /// </summary>
    public static float PixelsPerPoint
    {
        get
        {
            int width = Raylib.GetScreenWidth();
            return width > 0 ? (float)Raylib.GetRenderWidth() / width : 1;
        }
    }

    /// <summary>A hidden window only takes screenshots.</summary>
    public GameWindow(string title, DrawingRasteriser drawings, bool isHidden = false)
    {
        this.title = title;
        refreshRate = new RefreshRate(pacer);
        DriverHints.AllowDriverThread();
        Raylib.SetTraceLogLevel(TraceLogLevel.Error);
        Raylib.SetConfigFlags(Style | ConfigFlags.HiddenWindow);
        // A visible window gets its real size below, when the screens are known.
        if (isHidden)
            GraphicsCheck.InitWindow(ViewArea.GameWidth, ViewArea.GameHeight, title);
        else
            GraphicsCheck.InitWindow(540, 960, title);
        if (!Raylib.IsWindowReady())
            throw new InvalidOperationException("Cannot open a window. Check that the graphics driver works.");
        Raylib.SetExitKey(KeyboardKey.Null);
        XServer.FindWindow();
        if (!isHidden)
        {
            Raylib.SetWindowMinSize(WindowPlacement.MinWidth, WindowPlacement.MinHeight);
            placement.Restore();
            WindowIcon.Show(drawings);
        }
        Painter = new FramePainter(drawings);
        Painter.Textures.WaitsForAll = isHidden;
        Painter.Textures.SetScale(GetSpriteScale());
        fonts = new SystemFonts(Painter.Textures.Add);
        Painter.Textures.RegionsInvalidated += fonts.ClearImages;
        fonts.SetScale(View.Scale);
        Text.Fonts = fonts;
        if (!isHidden)
            PrepareToPlay(drawings);
    }

    /// <summary>Connects the window with the game and shows it.</summary>
    void PrepareToPlay(DrawingRasteriser drawings)
    {
        LogoutHandler.Watch();
        // Creates the first texture page and compiles the shaders, which both take a moment.
        Painter.CompileShaders(Painter.Textures.Load(Sprite.WhitePixel, 1));
        Graphics.SpriteLoader = Painter.Textures;
        Scenes.Loaded += _ => Painter.BeginScene();
        Input.Source = input;
        BackgroundNotifier.Notify = ShowNotice;
        drawings.FillCache(SvgDrawing.ListSprites(), Painter.Textures.Scale);
        // Show the window only when it has its final place and size.
        Raylib.ClearWindowState(ConfigFlags.HiddenWindow);
        // The first frame takes the driver a while, whatever is on it, so draw it at once.
        DrawIfVisible(0);
    }

    /// <summary>Tells a player who is away from the game that something has happened.</summary>
    void ShowNotice(string text)
    {
        Raylib.SetWindowTitle("● " + title);
        hasNotice = true;
        DesktopNotice.Show(text);
    }

    public static void Hide() => Raylib.SetWindowState(ConfigFlags.HiddenWindow);

    /// <summary>
    /// Runs until the game quits or the window is closed. Calls <paramref name="beforeUpdate"/> before each update.
    /// </summary>
    /// <param name="speed">Returns how many times faster than normal the game runs.</param>
    public void Run(Action beforeUpdate, Func<int> speed)
    {
        lastFrameTime = Raylib.GetTime();
        wakeUpDetector.Start();
        try
        {
            while (!World.IsQuitting && !Raylib.WindowShouldClose())
                RunFrame(beforeUpdate, speed());
        }
        finally
        {
            // Save the player's progress even if drawing fails.
            World.Quit();
            SavedValues.Save();
        }
    }

    void RunFrame(Action beforeUpdate, int speed)
    {
        FrameLog?.Begin();
        input.Collect();
        UpdateBackgroundState();
        placement.Update();
        input.UpdateMouseCapture(Raylib.IsWindowFocused());
        Update(beforeUpdate, speed);
        FrameLog?.EndUpdate();
        Painter.Textures.SetScale(GetSpriteScale());
        fonts.SetScale(View.Scale);
        DrawIfVisible(pacer.Lag);
        FrameLog?.End(Painter.Textures.PageCount, Painter.DrawCalls);
        if (Graphics.ScreenshotPath is { } file)
        {
            Graphics.ScreenshotPath = null;
            SaveScreenshot(file);
        }
    }

    /// <summary>
    /// Pauses the game while the window is minimised or unfocused, the mouse is lost, or the machine has just woken up.
    /// A scripted run is paused only while minimised.
    /// </summary>
    void UpdateBackgroundState()
    {
        bool isMinimised = Raylib.IsWindowMinimized();
        wakeUpDetector.Update();
        Audio.IsWindowMinimised = isMinimised;
        bool isScripted = Input.Source != input;
        bool isPlayerAway = wakeUpDetector.HasJustWokenUp || !Raylib.IsWindowFocused() || HasLostMouse;
        bool shouldPause = isMinimised || (isPlayerAway && !isScripted);
        if (shouldPause == isInBackground)
            return;
        isInBackground = shouldPause;
        if (hasNotice && !isInBackground)
        {
            Raylib.SetWindowTitle(title);
            hasNotice = false;
        }
        World.SetInBackground(isInBackground);
    }

    /// <summary>
    /// Whether the captured mouse is lost. When a window shrinks, Wayland leaves the mouse somewhere outside and lets
    /// no program fetch it, so the ship could not be steered.
    /// </summary>
    bool HasLostMouse => placement.HasJustLeftFullScreen && input.IsMouseSteering && XServer.IsWayland;

    /// <summary>Runs all updates that are due.</summary>
    void Update(Action beforeUpdate, int speed)
    {
        double now = Raylib.GetTime();
        double elapsed = now - lastFrameTime;
        lastFrameTime = now;
        refreshRate.Update(now);
        for (int due = pacer.TakeDueUpdates(elapsed); due > 0 && !World.IsQuitting; due--)
        {
            for (int i = 0; i < speed && !World.IsQuitting; i++)
            {
                beforeUpdate();
                World.RunFrame();
            }
            if (Raylib.GetTime() - now > MaxUpdateSeconds)
                return;
        }
    }

    /// <summary>Draws nothing while the window is minimised, to save a laptop's battery.</summary>
    public void DrawIfVisible(float lag)
    {
        if (Raylib.IsWindowMinimized())
            Raylib.BeginDrawing();
        else
            DrawFrame(lag);
        LeftMouseButton.StartMarkerGesture();
        Raylib.EndDrawing();
    }

    /// <summary>For measurements: returns only when the frame is completely drawn.</summary>
    public unsafe void DrawAndWait()
    {
        DrawFrame(0);
        Raylib.MemFree(Rlgl.ReadScreenPixels(1, 1));
        Raylib.EndDrawing();
    }

    /// <summary>Draws a frame without showing it. For that, the caller must end the drawing.</summary>
    void DrawFrame(float lag)
    {
        Raylib.BeginDrawing();
        Raylib.ClearBackground(BackgroundColor);
        ViewArea view = View;
        Rlgl.Viewport(view.X, view.Y, view.Width, view.Height);
        Painter.Draw(Graphics.DrawList, lag);
        bool hasSpaceAround = view.X > 1 || view.Y > 1;
        if (hasSpaceAround)
            Painter.DrawAround(view, Raylib.GetRenderWidth(), Raylib.GetRenderHeight());
        Rlgl.Viewport(0, 0, Raylib.GetRenderWidth(), Raylib.GetRenderHeight());
    }

    /// <summary>
    /// Returns the scale for rasterising sprites. It has only a few steps, so that they are not redrawn for every small
    /// change of the window's size.
    /// </summary>
    static float GetSpriteScale() =>
        View.Scale switch
        {
            <= 0.52f => 0.5f,
            <= 0.78f => 0.75f,
            <= 1.05f => 1,
            <= 1.5f => 1.5f,
            <= 2f => 2,
            _ => 3,
        };

    /// <summary>Converts a mouse position to the 720 × 1280 view.</summary>
    public static Vector2 ToViewPosition(Vector2 position) => View.ToView(position * PixelsPerPoint);

    /// <summary>Converts a movement of the mouse to view units.</summary>
    public static Vector2 ToViewMotion(Vector2 motion) =>
        new Vector2(motion.X, -motion.Y) * PixelsPerPoint * ViewArea.GameWidth / View.Width;

    public void Dispose()
    {
        Graphics.SpriteLoader = null;
        BackgroundNotifier.Notify = null;
        Raylib.CloseWindow();
    }
}
