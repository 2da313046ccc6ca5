using System.Numerics;
using Raylib_cs;
using Image = Raylib_cs.Image;

namespace Vantorix.Desktop;

/// <summary>The window and its loop: logic at a fixed 60 updates a second, pictures as fast as the screen wants them.</summary>
public sealed class GameWindow : IDisposable
{
    const int MostUpdatesAtOnce = 5;

    readonly Painter painter;
    readonly Fonts fonts;
    readonly WindowInput input = new();
    double owed;
    double last;
    bool minimised;

    public GameWindow(string title, Drawings drawings)
    {
        DriverHints.Give();
        Raylib.SetTraceLogLevel(TraceLogLevel.Error);
        Raylib.SetConfigFlags(ConfigFlags.ResizableWindow | ConfigFlags.VSyncHint | ConfigFlags.HighDpiWindow | ConfigFlags.AlwaysRunWindow);
        Raylib.InitWindow(540, 960, title);
        if (!Raylib.IsWindowReady())
            throw new InvalidOperationException("no window can be opened");
        Raylib.SetExitKey(KeyboardKey.Null);
        FillScreenHeight();
        painter = new Painter(drawings);
        painter.SetScale(WantedScale());
        Graphics.Backend = painter;
        fonts = new Fonts(painter.Add);
        painter.Forgotten += fonts.Forget;
        fonts.SetScale(View.Height / 1280f);
        Text.Backend = fonts;
        Input.Backend = input;
        drawings.Prepare([.. Assets.List("Sprites", ".svg").Select(static n => n["Sprites/".Length..])], painter.Scale);
    }

    public Painter Painter => painter;

    public static Letterbox View => Letterbox.For(Raylib.GetRenderWidth(), Raylib.GetRenderHeight());

    /// <summary>As tall as the screen comfortably allows.</summary>
    static void FillScreenHeight()
    {
        int screen = Raylib.GetMonitorHeight(Raylib.GetCurrentMonitor());
        int height = screen <= 0 ? 1280 : screen <= 1280 ? screen : Math.Min(1280, screen * 9 / 10);
        Raylib.SetWindowSize(height * 9 / 16, height);
        Raylib.SetWindowPosition(
            Math.Max(0, (Raylib.GetMonitorWidth(Raylib.GetCurrentMonitor()) - height * 9 / 16) / 2), Math.Max(0, (screen - height) / 2));
    }

    /// <summary>Runs until the game quits or the window is closed. The step is called before each update.</summary>
    public void Run(Action beforeUpdate, Func<int> speed)
    {
        last = Raylib.GetTime();
        while (!World.IsQuitting && !Raylib.WindowShouldClose())
        {
            if (Raylib.IsKeyPressed(KeyboardKey.F11))
                Raylib.ToggleBorderlessWindowed();
            NoticeMinimised();
            input.Collect();
            Update(beforeUpdate, speed());
            painter.SetScale(WantedScale());
            fonts.SetScale(View.Height / 1280f);
            Draw((float)Math.Clamp(1 - owed * 60, 0, 1));
        }
        World.Quit();
    }

    void NoticeMinimised()
    {
        bool now = Raylib.IsWindowMinimized();
        if (now == minimised)
            return;
        minimised = now;
        World.SetPaused(now);
    }

    void Update(Action beforeUpdate, int speed)
    {
        double now = Raylib.GetTime();
        owed = Math.Min(owed + now - last, MostUpdatesAtOnce / 60.0);
        last = now;
        // A screen of 60 pictures a second gets exactly one update each, whatever the clock's trembling says.
        if (owed is > 0.9 / 60 and < 1.1 / 60)
            owed = 1.0 / 60;
        for (; owed >= 1.0 / 60 - 1e-9 && !World.IsQuitting; owed -= 1.0 / 60)
        {
            for (int i = 0; i < speed && !World.IsQuitting; i++)
            {
                beforeUpdate();
                World.Tick();
            }
        }
    }

    public void Draw(float behind)
    {
        Paint(behind);
        Raylib.EndDrawing();
    }

    void Paint(float behind)
    {
        Raylib.BeginDrawing();
        Raylib.ClearBackground(new Raylib_cs.Color(4, 5, 14, 255));
        Letterbox view = View;
        Rlgl.Viewport(view.X, view.Y, view.Width, view.Height);
        painter.Draw(Graphics.List, behind);
        Rlgl.Viewport(0, 0, Raylib.GetRenderWidth(), Raylib.GetRenderHeight());
    }

    /// <summary>Drawings are made anew only for clearly other sizes.</summary>
    static float WantedScale() => (View.Height / 1280f) switch
    {
        <= 1.05f => 1,
        <= 1.5f => 1.5f,
        <= 2f => 2,
        _ => 3,
    };

    /// <summary>Writes what is to be seen now.</summary>
    public void Shot(string file)
    {
        Paint(0);
        Letterbox view = View;
        Raylib_cs.Image image = Raylib.LoadImageFromScreen();
        Raylib.ImageCrop(ref image, new Rectangle(view.X, view.Y, view.Width, view.Height));
        if (!Raylib.ExportImage(image, file))
            Log.Error($"The picture {file} could not be written");
        Raylib.UnloadImage(image);
        Raylib.EndDrawing();
    }

    public static Vector2 Pointer => View.ToView(Raylib.GetMousePosition() * Raylib.GetWindowScaleDPI());

    public void Dispose()
    {
        Graphics.Backend = null;
        Raylib.CloseWindow();
    }
}
