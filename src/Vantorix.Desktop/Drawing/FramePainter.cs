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

    const int BytesPerPixel = 4;

    static readonly PictureWithRim White = MakeWhite();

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
    readonly QuadBatcher batcher;
    TextureRegion white;
    TextureRegion band;

    /// <summary>The scale that will replace the current one once all its pictures are ready.</summary>
    float nextScale;

    /// <summary>The pictures for the next scale, made in the background.</summary>
    Lazy<PictureWithRim?>[] nextPictures = [];

    public FramePainter(DrawingRasteriser drawings)
    {
        this.drawings = drawings;
        batcher = new QuadBatcher(atlas);
    }

    /// <summary>Whether to wait for all textures, however long it takes, as screenshots need.</summary>
    public bool WaitsForAll { get; set; }

    /// <summary>Screen pixels per pixel of the 720 × 1280 view. Sprites are rasterised at the size in use.</summary>
    public float Scale { get; private set; } = 1;

    /// <summary>Draw calls of the last frame.</summary>
    public int DrawCalls => batcher.DrawCalls;

    /// <summary>Textures of the atlas in use.</summary>
    public int PageCount => atlas.PageCount;

    /// <summary>Raised when regions handed out before are no longer valid.</summary>
    public event Action? RegionsInvalidated;

    public TextureRegion Load(Sprite sprite, float scale)
    {
        if (!white.IsReady)
        {
            white = atlas.Add(White) ?? default;
            band = atlas.Add(MakeBand()) ?? default;
        }
        if (sprite == Sprite.White)
            return white;
        if (sprite == Sprite.Band)
            return band;
        if (scale > 1 && Math.Max(sprite.Size.X, sprite.Size.Y) > MaxMagnifiedSize)
            scale = 1;
        if (scale == 1)
            return LoadAtOwnSize(sprite);
        if (!HasTime)
            return default;
        bool isReady = drawings.TryTake(sprite.Name, sprite.Palette, Scale * scale, out PictureWithRim? picture);
        return isReady && picture != null ? AddTimed(picture) : default;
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
        float scale = DrawingRasteriser.ScaleOf(sprite, Scale);
        PictureWithRim? picture;
        while (!drawings.TryTake(sprite.Name, sprite.Palette, scale, out picture))
        {
            if (WaitsForAll)
            {
                picture = drawings.Take(sprite.Name, sprite.Palette, scale);
                break;
            }
            if (IsSceneOpening || !HasTime)
                return default;
            loadTimer.Start();
            Thread.Sleep(1);
            loadTimer.Stop();
        }
        return picture != null ? AddTimed(picture) : white;
    }

    bool HasTime => WaitsForAll || loadTimer.Elapsed < LoadBudget;

    bool IsSceneOpening => !WaitsForAll && sceneAge.Elapsed < MaxOpeningTime;

    TextureRegion AddTimed(PictureWithRim picture)
    {
        loadTimer.Start();
        TextureRegion region = Add(picture);
        loadTimer.Stop();
        return region;
    }

    public void Preload(Sprite sprite) =>
        drawings.Request(sprite.Name, sprite.Palette, DrawingRasteriser.ScaleOf(sprite, Scale));

    /// <summary>Adds a texture made while the game runs, such as a line of text.</summary>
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
            return white;
        }
        Log.Warning("All textures are full. They are emptied, and the images in use are loaded again.");
        ClearTextures();
        return atlas.Add(picture) ?? default;
    }

    /// <summary>Keeps the textures of the old scale until all those of the new one are ready.</summary>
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
        drawings.Drop();
        nextPictures =
        [
            .. Sprite.InUse.Select(s => drawings.Request(s.Name, s.Palette, DrawingRasteriser.ScaleOf(s, scale))),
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
        atlas.Reserve(neededPages * TextureAtlas.PageSize);
        // The textures are ready, so load them all at once: a few per frame would leave gaps on the screen. In a scene
        // that is still opening some may not be ready, so do not wait there.
        bool waitedForAll = WaitsForAll;
        WaitsForAll = !IsSceneOpening;
        Graphics.RebuildDrawList();
        WaitsForAll = waitedForAll;
    }

    static PictureWithRim MakeWhite()
    {
        const int Size = 4;
        byte[] data = new byte[Size * Size * BytesPerPixel];
        data.AsSpan().Fill(255);
        return TextureAtlas.AddRim(new Pixels(Size, Size, data));
    }

    /// <summary>Makes a white texture that fades out towards its left and right edge.</summary>
    static PictureWithRim MakeBand()
    {
        const int Width = 32;
        const int Height = 4;
        const int FadeWidth = 7;
        byte[] data = new byte[Width * Height * BytesPerPixel];
        for (int x = 0; x < Width; x++)
        {
            float distanceToEdge = Math.Min(x + 0.5f, Width - 0.5f - x);
            float t = Math.Clamp(distanceToEdge / FadeWidth, 0, 1);
            byte alpha = (byte)(255 * t * t * (3 - 2 * t));
            for (int y = 0; y < Height; y++)
                data.AsSpan((y * Width + x) * BytesPerPixel, BytesPerPixel).Fill(alpha);
        }
        return TextureAtlas.AddRim(new Pixels(Width, Height, data));
    }

    void ClearTextures()
    {
        atlas.Clear();
        batcher.Clear();
        white = band = default;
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
        drawings.DropUnused();
        batcher.BeginScene();
        if (atlas.UsedHeight >= TextureAtlas.MaxTotalHeight / 2)
            ClearTextures();
    }

    public void CompileShaders(TextureRegion region) => batcher.CompileShaders(region);

    /// <summary>
    /// Draws the list, or the last frame again while the textures of a new scene load. The lag is explained at
    /// <see cref="QuadBatcher.Draw"/>.
    /// </summary>
    public void Draw(DrawList list, float lag)
    {
        loadTimer.Reset();
        if (IsSceneOpening && QuadBatcher.IsIncomplete(list))
        {
            batcher.Redraw(0);
            return;
        }
        batcher.Draw(list, lag);
    }

    /// <summary>
    /// Fills the window outside the view with the same background, enlarged and dimmed, and draws a thin frame around
    /// the view.
    /// </summary>
    public void DrawAround(ViewArea view, int width, int height)
    {
        float enlargement = Math.Max(width / (float)view.Width, height / (float)view.Height);
        int enlargedWidth = (int)(view.Width * enlargement);
        int enlargedHeight = (int)(view.Height * enlargement);
        Raylib.DrawRectangle(0, 0, 0, 0, Raylib_cs.Color.Blank);
        bool hasSpaceBeside = view.X > view.Y;
        foreach ((int x, int y, int sideWidth, int sideHeight) in view.Sides(width, height))
        {
            Raylib.BeginScissorMode(x, y, sideWidth, sideHeight);
            // On a Mac, BeginScissorMode takes points, of which a high-DPI screen has half as many as pixels. So set
            // the pixels directly.
            Rlgl.Scissor(x, height - y - sideHeight, sideWidth, sideHeight);
            Rlgl.Viewport((width - enlargedWidth) / 2, (height - enlargedHeight) / 2, enlargedWidth, enlargedHeight);
            batcher.DrawBackdrop();
            if (hasSpaceBeside)
            {
                bool isLeft = x < view.X;
                int besideX = isLeft ? view.X - view.Width : view.X + view.Width;
                Rlgl.Viewport(besideX, view.Y, view.Width, view.Height);
                batcher.DrawBeside(isLeft ? QuadBatcher.Left : QuadBatcher.Right);
            }
            Rlgl.Viewport(0, 0, width, height);
            Raylib.EndScissorMode();
        }
        Rlgl.LoadIdentity();
        Rlgl.Scalef(1 / GameWindow.PixelsPerPoint, 1 / GameWindow.PixelsPerPoint, 1);
        const int FrameWidth = 2;
        Raylib.DrawRectangleLinesEx(
            new Rectangle(
                view.X - FrameWidth,
                view.Y - FrameWidth,
                view.Width + 2 * FrameWidth,
                view.Height + 2 * FrameWidth
            ),
            FrameWidth,
            new Raylib_cs.Color(90, 130, 220, 110)
        );
    }
}
