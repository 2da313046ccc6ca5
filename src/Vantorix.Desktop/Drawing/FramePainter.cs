using System.Diagnostics;
using Raylib_cs;

namespace Vantorix.Desktop;

/// <summary>
/// The graphics backend: loads sprites into the atlas when they are first needed, and draws the frame.
/// </summary>
public sealed class FramePainter : ISpriteLoader
{
    /// <summary>
    /// In world units. Larger sprites get no enlarged version, because they look as good at their own size.
    /// </summary>
    const float MaxMagnifiedSize = 3;

    /// <summary>Longest time that loading textures may take in one frame.</summary>
    static readonly TimeSpan LoadBudget = TimeSpan.FromMilliseconds(25);

    /// <summary>
    /// Longest time for which the old scene stays on the screen while the textures of a new one load.
    /// </summary>
    static readonly TimeSpan MaxOpeningTime = TimeSpan.FromSeconds(3);

    /// <summary>Time spent on loading in this frame.</summary>
    readonly Stopwatch loadTimer = new();
    readonly Stopwatch sceneAge = Stopwatch.StartNew();
    readonly DrawingRasteriser drawings;
    readonly TextureAtlas atlas = new();
    readonly FrameComposer composer;
    TextureRegion whiteRegion;
    TextureRegion bandRegion;

    /// <summary>The scale that will replace the current one once all its pictures are ready.</summary>
    float nextScale;

    /// <summary>The pictures for the next scale, made in the background.</summary>
    Lazy<PictureWithRim?>[] nextPictures = [];

    public FramePainter(DrawingRasteriser drawings)
    {
        this.drawings = drawings;
        composer = new FrameComposer(atlas);
    }

    /// <summary>Whether to wait for all textures, however long it takes, as screenshots need.</summary>
    public bool WaitsForAll { get; set; }

    /// <summary>Screen pixels per pixel of the 720 × 1280 view. Sprites are rasterised at the size in use.</summary>
    public float Scale { get; private set; } = 1;

    /// <summary>Draw calls of the last frame.</summary>
    public int DrawCalls => composer.DrawCalls;

    /// <summary>Textures of the atlas in use.</summary>
    public int PageCount => atlas.PageCount;

    /// <summary>Raised when regions handed out before are no longer valid.</summary>
    public event Action? RegionsInvalidated;

    public TextureRegion Load(Sprite sprite, float scale)
    {
        if (!whiteRegion.IsReady)
        {
            whiteRegion = atlas.Add(BuiltInPictures.White) ?? default;
            bandRegion = atlas.Add(BuiltInPictures.MakeBand()) ?? default;
        }
        if (sprite == Sprite.WhitePixel)
            return whiteRegion;
        if (sprite == Sprite.SoftBand)
            return bandRegion;
        bool isTooLargeToMagnify = scale > 1 && Math.Max(sprite.Size.X, sprite.Size.Y) > MaxMagnifiedSize;
        if (scale == 1 || isTooLargeToMagnify)
            return LoadAtOwnSize(sprite);
        return LoadAtOtherSize(sprite, scale);
    }

    /// <summary>
    /// Returns an empty region while the picture is being made. The engine then uses the one at the sprite's own size.
    /// </summary>
    TextureRegion LoadAtOtherSize(Sprite sprite, float relativeScale)
    {
        if (!HasTime)
            return default;
        float scale = Scale * relativeScale;
        bool isReady = drawings.TryTake(sprite.Name, sprite.Palette, scale, out PictureWithRim? picture);
        return isReady && picture != null ? AddWhileTiming(picture) : default;
    }

    /// <summary>
    /// Loads a sprite at its own size, unless this frame's time for loading is used up. Loading a screen full of large
    /// or uncached sprites at once would freeze the game for a second, so the rest follows in the next frames.
    /// </summary>
    TextureRegion LoadAtOwnSize(Sprite sprite)
    {
        if (!HasTime)
        {
            Preload(sprite);
            return default;
        }
        float scale = DrawingRasteriser.GetScale(sprite, Scale);
        PictureWithRim? picture;
        while (!drawings.TryTake(sprite.Name, sprite.Palette, scale, out picture))
        {
            if (WaitsForAll)
            {
                picture = drawings.Take(sprite.Name, sprite.Palette, scale);
                break;
            }
            // While a scene opens, the old one stays on the screen, so there is no hurry.
            if (IsSceneOpening || !HasTime)
                return default;
            loadTimer.Start();
            Thread.Sleep(1);
            loadTimer.Stop();
        }
        return picture != null ? AddWhileTiming(picture) : whiteRegion;
    }

    bool HasTime => WaitsForAll || loadTimer.Elapsed < LoadBudget;

    bool IsSceneOpening => !WaitsForAll && sceneAge.Elapsed < MaxOpeningTime;

    TextureRegion AddWhileTiming(PictureWithRim picture)
    {
        loadTimer.Start();
        TextureRegion region = Add(picture);
        loadTimer.Stop();
        return region;
    }

    public void Preload(Sprite sprite) =>
        drawings.Request(sprite.Name, sprite.Palette, DrawingRasteriser.GetScale(sprite, Scale));

    /// <summary>Adds a texture made while the game runs, such as a letter.</summary>
    public TextureRegion Add(Pixels pixels) => Add(TextureAtlas.AddRim(pixels));

    TextureRegion Add(PictureWithRim picture)
    {
        if (atlas.Add(picture) is { } region)
            return region;
        if (!TextureAtlas.Fits(picture))
        {
            Log.Error(
                $"Cannot draw an image of {picture.Width} × {picture.Height} pixels: it is too large for a texture."
            );
            return whiteRegion;
        }
        Log.Warning("All textures are full. They are emptied, and the images in use are loaded again.");
        ClearTextures();
        return atlas.Add(picture) ?? default;
    }

    /// <summary>
    /// Must be called before each frame. Keeps the textures of the old scale until all those of the new one are ready.
    /// </summary>
    public void SetScale(float scale)
    {
        if (scale == Scale)
            return;
        if (scale != nextScale)
            RequestPictures(scale);
        bool areAllReady = Array.TrueForAll(nextPictures, static p => p.IsValueCreated);
        if (areAllReady)
            SwitchToNextScale();
    }

    void RequestPictures(float scale)
    {
        nextScale = scale;
        drawings.DropRequests();
        nextPictures =
        [
            .. Sprite.InUse.Select(s => drawings.Request(s.Name, s.Palette, DrawingRasteriser.GetScale(s, scale))),
        ];
    }

    void SwitchToNextScale()
    {
        nextPictures = [];
        Scale = nextScale;
        ClearTextures();
        atlas.DeletePages();
        int neededPages = Scale switch
        {
            <= 1 => 1,
            <= 1.5f => 2,
            _ => 4,
        };
        atlas.CreatePages(neededPages * TextureAtlas.PageSize);
        // The textures are ready, so load them all at once: a few per frame would leave gaps on the screen. In a scene
        // that is still opening some may not be ready, so do not wait there.
        bool waitedForAll = WaitsForAll;
        WaitsForAll = !IsSceneOpening;
        Graphics.RebuildDrawList();
        WaitsForAll = waitedForAll;
    }

    void ClearTextures()
    {
        atlas.Clear();
        composer.Clear();
        whiteRegion = bandRegion = default;
        Sprite.ClearRegions();
        RegionsInvalidated?.Invoke();
    }

    /// <summary>
    /// Empties a half-full atlas between two scenes, where the reload goes unnoticed. During a battle it would cause a
    /// stutter.
    /// </summary>
    public void BeginScene()
    {
        sceneAge.Restart();
        drawings.DropOldRequests();
        composer.BeginScene();
        if (atlas.UsedHeight >= TextureAtlas.MaxTotalHeight / 2)
            ClearTextures();
    }

    public void CompileShaders(TextureRegion region) => composer.CompileShaders(region);

    /// <summary>
    /// Draws the list, or the last frame again while the textures of a new scene load. The lag is explained at
    /// <see cref="QuadBatcher.Draw"/>.
    /// </summary>
    public void Draw(DrawList list, float lag)
    {
        loadTimer.Reset();
        if (IsSceneOpening && FrameComposer.IsIncomplete(list))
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
