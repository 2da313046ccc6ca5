using Raylib_cs;

namespace Vantorix.Desktop;

/// <summary>Draws each frame: the view, and what is around it in a window of another shape.</summary>
public sealed class FramePainter
{
    readonly FrameComposer composer;

    public FramePainter(DrawingRasteriser drawings)
    {
        Textures = new SpriteTextures(drawings);
        composer = new FrameComposer(Textures.Atlas);
        Textures.RegionsInvalidated += composer.Clear;
    }

    public SpriteTextures Textures { get; }

    /// <summary>Draw calls of the last frame.</summary>
    public int DrawCalls => composer.DrawCalls;

    public void CompileShaders(TextureRegion region) => composer.CompileShaders(region);

    public void BeginScene()
    {
        Textures.BeginScene();
        composer.BeginScene();
    }

    /// <summary>
    /// Draws the list, or the last frame again while the textures of a new scene load. The lag is explained at
    /// <see cref="QuadBatcher.Draw"/>.
    /// </summary>
    public void Draw(DrawList list, float lag)
    {
        Textures.BeginFrame();
        if (Textures.IsSceneOpening && FrameComposer.IsIncomplete(list))
            composer.Redraw();
        else
            composer.Draw(list, lag);
    }

    /// <summary>
    /// Fills the window outside the view with the same background, enlarged and dimmed, and draws a thin frame around
    /// the view.
    /// </summary>
    public void DrawAround(ViewArea view, int width, int height)
    {
        bool hasSpaceBeside = view.X > view.Y;
        foreach ((int x, int y, int sideWidth, int sideHeight) in view.GetSides(width, height))
        {
            Raylib.BeginScissorMode(x, y, sideWidth, sideHeight);
            // On a Mac, BeginScissorMode takes points, of which a high-DPI screen has half as many as pixels. So set
            // the pixels directly.
            Rlgl.Scissor(x, height - y - sideHeight, sideWidth, sideHeight);
            DrawBackdrop(view, width, height);
            if (hasSpaceBeside)
                DrawBeside(view, isLeft: x < view.X);
            Rlgl.Viewport(0, 0, width, height);
            Raylib.EndScissorMode();
        }
        DrawBorder(view);
    }

    /// <summary>Draws the background of the view so large that it covers the whole window.</summary>
    void DrawBackdrop(ViewArea view, int width, int height)
    {
        float enlargement = Math.Max(width / (float)view.Width, height / (float)view.Height);
        int enlargedWidth = (int)(view.Width * enlargement);
        int enlargedHeight = (int)(view.Height * enlargement);
        Rlgl.Viewport((width - enlargedWidth) / 2, (height - enlargedHeight) / 2, enlargedWidth, enlargedHeight);
        composer.DrawBackdrop();
    }

    /// <summary>Draws what continues beside the view, in an area as large as the view and next to it.</summary>
    void DrawBeside(ViewArea view, bool isLeft)
    {
        int x = isLeft ? view.X - view.Width : view.X + view.Width;
        Rlgl.Viewport(x, view.Y, view.Width, view.Height);
        composer.DrawBeside(isLeft);
    }

    static void DrawBorder(ViewArea view)
    {
        const int Thickness = 2;
        Raylib_cs.Color paleBlue = new(90, 130, 220, 110);
        // The view is in pixels, but raylib draws in points.
        Rlgl.LoadIdentity();
        Rlgl.Scalef(1 / GameWindow.PixelsPerPoint, 1 / GameWindow.PixelsPerPoint, 1);
        Rectangle frame = new(
            view.X - Thickness,
            view.Y - Thickness,
            view.Width + 2 * Thickness,
            view.Height + 2 * Thickness
        );
        Raylib.DrawRectangleLinesEx(frame, Thickness, paleBlue);
    }
}
