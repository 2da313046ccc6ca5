using System.Numerics;
using Raylib_cs;
using Image = Raylib_cs.Image;

namespace Vantorix.Desktop;

/// <summary>The window and its loop: logic at a fixed 60 updates a second, pictures as fast as the screen wants them.</summary>
public sealed class GameWindow : IDisposable
{
    /// <summary>Pictures between two looks at the screen.</summary>
    const int LookEvery = 100;

    /// <summary>Elsewhere a window has the screen's own pixels anyway, and the flag only confuses the mouse.</summary>
    static readonly ConfigFlags Style = ConfigFlags.ResizableWindow | ConfigFlags.VSyncHint | ConfigFlags.AlwaysRunWindow
        | (OperatingSystem.IsMacOS() ? ConfigFlags.HighDpiWindow : 0);

    /// <summary>In seconds. After a longer one its picture comes first: a scene that opens would else stand still for its first steps too.</summary>
    const double LongestUpdates = 0.025;

    /// <summary>No picture takes so long, unless the machine sleeps meanwhile.</summary>
    static readonly TimeSpan Sleep = TimeSpan.FromSeconds(5);

    /// <summary>In pictures. Whoever has opened his laptop again needs a moment until he sees anything.</summary>
    const int Waking = 30;

    readonly Painter painter;
    readonly Fonts fonts;
    readonly WindowInput input = new();
    readonly Pace pace = new();
    readonly WindowPlace place = new();
    double last;
    int pictures;
    double lastLook;
    bool isAway, isCalling;
    DateTime lastDate;
    int waking;

    /// <summary>Pictures a second that the clock allows; 0 as long as the driver keeps to the screen.</summary>
    int limit;

    readonly string title;

    /// <summary>A hidden one only takes pictures when asked to.</summary>
    public GameWindow(string title, Drawings drawings, bool isHidden = false)
    {
        this.title = title;
        DriverHints.Give();
        Raylib.SetTraceLogLevel(TraceLogLevel.Error);
        Raylib.SetConfigFlags(Style | ConfigFlags.HiddenWindow);
        NoGraphics.InitWindow(isHidden ? 720 : 540, isHidden ? 1280 : 960, title);
        if (!Raylib.IsWindowReady())
            throw new InvalidOperationException("no window can be opened");
        Raylib.SetExitKey(KeyboardKey.Null);
        Display.FindWindow();
        if (!isHidden)
        {
            Raylib.SetWindowMinSize(WindowPlace.LeastWidth, WindowPlace.LeastHeight);
            place.Take();
            WindowIcon.Show(drawings);
        }
        painter = new Painter(drawings) { WaitsForAll = isHidden };
        painter.SetScale(WantedScale());
        fonts = new Fonts(painter.Add);
        painter.Forgotten += fonts.Forget;
        fonts.SetScale(View.Height / 1280f);
        Text.Backend = fonts;
        if (isHidden)
            return;
        SessionEnd.Watch();
        // Room for pictures takes a moment too.
        painter.Rehearse(painter.Load(Sprite.White, 1));
        Graphics.Backend = painter;
        Scenes.Loaded += _ => painter.BeginScene();
        Input.Backend = input;
        Outside.Notify = words =>
        {
            Raylib.SetWindowTitle("● " + title);
            isCalling = true;
            DesktopNotice.Show(words);
        };
        drawings.Prepare(Assets.List("Sprites", ".svg").Select(static n => n["Sprites/".Length..]), painter.Scale);
        // Shown in its place and size, not on the way there.
        Raylib.ClearWindowState(ConfigFlags.HiddenWindow);
        // The first picture takes the driver a while, whatever is on it.
        Draw(0);
    }

    public static void Hide() => Raylib.SetWindowState(ConfigFlags.HiddenWindow);

    public Painter Painter => painter;

    /// <summary>For runs that are measured.</summary>
    public FrameLog? Frames { get; init; }

    public static Letterbox View => view = view.Resized(Raylib.GetRenderWidth(), Raylib.GetRenderHeight());

    static Letterbox view = Letterbox.For(720, 1280);

    /// <summary>Runs until the game quits or the window is closed. The step is called before each update.</summary>
    public void Run(Action beforeUpdate, Func<int> speed)
    {
        (last, lastDate) = (Raylib.GetTime(), DateTime.UtcNow);
        try
        {
            while (!World.IsQuitting && !Raylib.WindowShouldClose())
                Frame(beforeUpdate, speed());
        }
        finally
        {
            // Even if drawing fails, nothing that the player has won is lost.
            World.Quit();
            Prefs.Save();
        }
    }

    void Frame(Action beforeUpdate, int speed)
    {
        Frames?.Begin();
        input.Collect();
        NoticeAway();
        place.Keep();
        input.Hold(Raylib.IsWindowFocused());
        Update(beforeUpdate, speed);
        Frames?.Updated();
        painter.SetScale(WantedScale());
        fonts.SetScale(View.Height / 1280f);
        Draw(pace.Behind);
        Frames?.End(painter.PageCount, painter.Runs);
        if (Graphics.PictureWanted is not { } file)
            return;
        Graphics.PictureWanted = null;
        Shot(file);
    }

    /// <summary>Minimised, another window has the keys, the mouse was left behind, or the machine has just slept. Who plays by a script minds only the first.</summary>
    void NoticeAway()
    {
        bool isMinimised = Raylib.IsWindowMinimized(), isWaking = IsWaking();
        Audio.IsOutOfSight = isMinimised;
        bool now = isMinimised || ((isWaking || !Raylib.IsWindowFocused() || LosesMouse) && Input.Backend == input);
        if (now == isAway)
            return;
        isAway = now;
        if (isCalling && !now)
            Raylib.SetWindowTitle(title);
        isCalling &= now;
        World.SetPaused(now);
    }

    /// <summary>As a window shrinks, Wayland leaves the held mouse somewhere outside, and lets no program fetch it: the ship would be deaf.</summary>
    bool LosesMouse => place.HasLeftScreen && input.HoldsMouse && Display.IsWayland;

    /// <summary>By the date: on some systems every other clock sleeps as well.</summary>
    bool IsWaking()
    {
        DateTime now = DateTime.UtcNow;
        waking = now - lastDate > Sleep ? Waking : Math.Max(0, waking - 1);
        lastDate = now;
        return waking > 0;
    }

    void Update(Action beforeUpdate, int speed)
    {
        double now = Raylib.GetTime(), gone = now - last;
        last = now;
        LookAtScreen(now);
        for (int due = pace.Take(gone); due > 0 && !World.IsQuitting; due--)
        {
            for (int i = 0; i < speed && !World.IsQuitting; i++)
            {
                beforeUpdate();
                World.Tick();
            }
            if (Raylib.GetTime() - now > LongestUpdates)
                return;
        }
    }

    /// <summary>Where the driver does not wait for the screen, the clock must, or the loop would burn a processor.</summary>
    void LookAtScreen(double now)
    {
        if (pictures++ % LookEvery != 0)
            return;
        // Windows tells 143 of a screen that shows 143.98: so slow a clock would keep it waiting for a picture once a second.
        int told = Raylib.GetMonitorRefreshRate(Raylib.GetCurrentMonitor()), rate = told > 60 ? told + 1 : 60;
        double counted = LookEvery / (now - lastLook);
        pace.Follow(told, counted);
        // On another screen, or on none while the window is minimised, it is another one.
        if (limit > 0 ? limit != rate : counted > 1.05 * rate)
            Raylib.SetTargetFPS(limit = rate);
        lastLook = now;
    }

    /// <summary>Nobody sees a minimised one, and a laptop's battery would pay for it.</summary>
    public void Draw(float behind)
    {
        if (Raylib.IsWindowMinimized())
            Raylib.BeginDrawing();
        else
            Paint(behind);
        Clicks.Watch();
        Raylib.EndDrawing();
    }

    /// <summary>For measurements: returns when the picture is really there.</summary>
    public unsafe void DrawAndWait()
    {
        Paint(0);
        Raylib.MemFree(Rlgl.ReadScreenPixels(1, 1));
        Raylib.EndDrawing();
    }

    void Paint(float behind)
    {
        Raylib.BeginDrawing();
        Raylib.ClearBackground(new Raylib_cs.Color(4, 5, 14, 255));
        Letterbox view = View;
        Rlgl.Viewport(view.X, view.Y, view.Width, view.Height);
        painter.Draw(Graphics.List, behind);
        if (view.X > 1 || view.Y > 1)
            painter.DrawAround(view, Raylib.GetRenderWidth(), Raylib.GetRenderHeight());
        Rlgl.Viewport(0, 0, Raylib.GetRenderWidth(), Raylib.GetRenderHeight());
    }

    /// <summary>Drawings are made anew only for clearly other sizes.</summary>
    static float WantedScale() => (View.Height / 1280f) switch
    {
        <= 0.52f => 0.5f,
        <= 0.78f => 0.75f,
        <= 1.05f => 1,
        <= 1.5f => 1.5f,
        <= 2f => 2,
        _ => 3,
    };

    /// <summary>Writes what is to be seen now.</summary>
    public unsafe void Shot(string file)
    {
        (IGraphicsBackend? usual, bool waits) = (Graphics.Backend, painter.WaitsForAll);
        (Graphics.Backend, painter.WaitsForAll) = (painter, true);
        Graphics.Collect();
        Paint(0);
        (Graphics.Backend, painter.WaitsForAll) = (usual, waits);
        Letterbox view = View;
        int width = Raylib.GetRenderWidth(), height = Raylib.GetRenderHeight();
        Raylib_cs.Image image = new() { Data = Rlgl.ReadScreenPixels(width, height), Width = width, Height = height, Mipmaps = 1, Format = PixelFormat.UncompressedR8G8B8A8 };
        Raylib.ImageCrop(ref image, new Rectangle(view.X, view.Y, view.Width, view.Height));
        Write(image, file);
        Raylib.UnloadImage(image);
        Raylib.EndDrawing();
    }

    /// <summary>Whole or not at all: a full disk leaves no half of it.</summary>
    static unsafe void Write(Raylib_cs.Image image, string file)
    {
        int length = 0;
        void* picture;
        fixed (byte* kind = ".png"u8)
            picture = Raylib.ExportImageToMemory(image, (sbyte*)kind, &length);
        try
        {
            File.WriteAllBytes(file, new ReadOnlySpan<byte>(picture, length));
        }
        catch (Exception error) when (error is IOException or UnauthorizedAccessException)
        {
            Log.Error($"The picture {file} could not be written: {error.Message}");
            if (error is IOException && File.Exists(file))
                File.Delete(file);
        }
        Raylib.MemFree(picture);
    }

    /// <summary>In the 720 × 1280 view.</summary>
    public static Vector2 Pointer => PlaceInView(Raylib.GetMousePosition());

    public static Vector2 PlaceInView(Vector2 pointer) => View.ToView(pointer * PixelsPerPoint);

    /// <summary>A way of the mouse, in the view's units.</summary>
    public static Vector2 ToView(Vector2 way) => new Vector2(way.X, -way.Y) * PixelsPerPoint * 720 / View.Width;

    public static float PixelsPerPoint => Raylib.GetScreenWidth() is > 0 and var width ? (float)Raylib.GetRenderWidth() / width : 1;

    public void Dispose()
    {
        (Graphics.Backend, Outside.Notify) = (null, null);
        Raylib.CloseWindow();
    }
}
