using System.Diagnostics;

namespace Vantorix.Desktop;

/// <summary>
/// Loads sprites into the textures when they are first drawn. They are rasterised at the size in which the window shows
/// them, so all are loaded again when this changes.
/// </summary>
public sealed class SpriteTextures(DrawingRasteriser drawings) : ISpriteLoader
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
    TextureRegion whiteRegion;
    TextureRegion bandRegion;

    /// <summary>The scale that will replace the current one once all its pictures are ready.</summary>
    float nextScale;

    /// <summary>The pictures for the next scale, made in the background.</summary>
    Lazy<PictureWithRim?>[] nextPictures = [];

    /// <summary>Whether all sprites are just being loaded again at another scale.</summary>
    bool isReloading;

    internal TextureAtlas Atlas { get; } = new();

    /// <summary>Whether to wait for all textures, however long it takes, as screenshots need.</summary>
    public bool WaitsForAll { get; set; }

    /// <summary>Screen pixels per pixel of the 720 × 1280 view.</summary>
    public float Scale { get; private set; } = 1;

    /// <summary>Textures of the atlas in use.</summary>
    public int PageCount => Atlas.PageCount;

    /// <summary>Raised when regions handed out before are no longer valid.</summary>
    public event Action? RegionsInvalidated;

    bool MustWait => WaitsForAll || isReloading;

    /// <summary>Whether there is still time for loading in this frame.</summary>
    bool HasTime => MustWait || loadTimer.Elapsed < LoadBudget;

    /// <summary>
    /// Whether the scene is so new that the old one can stay on the screen until all textures are loaded.
    /// </summary>
    internal bool IsSceneOpening => !MustWait && sceneAge.Elapsed < MaxOpeningTime;

    internal void BeginFrame() => loadTimer.Reset();

    /// <summary>
    /// Empties a half-full atlas between two scenes, where the reload goes unnoticed. During a battle it would cause a
    /// stutter.
    /// </summary>
    internal void BeginScene()
    {
        sceneAge.Restart();
        drawings.DropOldRequests();
        if (Atlas.UsedHeight >= TextureAtlas.MaxTotalHeight / 2)
            ClearTextures();
    }

    public void Preload(Sprite sprite) =>
        drawings.Request(sprite.Name, sprite.Palette, SvgDrawing.GetScale(sprite, Scale));

    public TextureRegion Load(Sprite sprite, float scale)
    {
        if (!whiteRegion.IsReady)
        {
            whiteRegion = Atlas.Add(BuiltInPictures.White) ?? default;
            bandRegion = Atlas.Add(BuiltInPictures.MakeBand()) ?? default;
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
        if (!TryWaitForPicture(sprite, out PictureWithRim? picture))
            return default;
        return picture != null ? AddWhileTiming(picture) : whiteRegion;
    }

    /// <summary>Returns false if the picture is not ready in time.</summary>
    bool TryWaitForPicture(Sprite sprite, out PictureWithRim? picture)
    {
        float scale = SvgDrawing.GetScale(sprite, Scale);
        if (drawings.TryTake(sprite.Name, sprite.Palette, scale, out picture))
            return true;
        if (MustWait)
        {
            picture = drawings.WaitAndTake(sprite.Name, sprite.Palette, scale);
            return true;
        }
        // While a scene opens, the old one stays on the screen, so there is no hurry.
        while (!IsSceneOpening && HasTime)
        {
            loadTimer.Start();
            Thread.Sleep(1);
            loadTimer.Stop();
            if (drawings.TryTake(sprite.Name, sprite.Palette, scale, out picture))
                return true;
        }
        return false;
    }

    TextureRegion AddWhileTiming(PictureWithRim picture)
    {
        loadTimer.Start();
        TextureRegion region = Add(picture);
        loadTimer.Stop();
        return region;
    }

    /// <summary>Adds a texture made while the game runs, such as a letter.</summary>
    public TextureRegion Add(Pixels pixels) => Add(PictureWithRim.Create(pixels));

    TextureRegion Add(PictureWithRim picture)
    {
        if (Atlas.Add(picture) is { } region)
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
        return Atlas.Add(picture) ?? default;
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
            .. Sprite.InUse.Select(s => drawings.Request(s.Name, s.Palette, SvgDrawing.GetScale(s, scale))),
        ];
    }

    void SwitchToNextScale()
    {
        nextPictures = [];
        Scale = nextScale;
        ClearTextures();
        Atlas.DeletePages();
        int neededPages = Scale switch
        {
            <= 1 => 1,
            <= 1.5f => 2,
            _ => 4,
        };
        Atlas.CreatePages(neededPages * TextureAtlas.PageSize);
        // The textures are ready, so load them all at once: a few per frame would leave gaps on the screen. In a scene
        // that is still opening some may not be ready, so do not wait there.
        isReloading = !IsSceneOpening;
        Graphics.RebuildDrawList();
        isReloading = false;
    }

    void ClearTextures()
    {
        Atlas.Clear();
        whiteRegion = bandRegion = default;
        Sprite.ClearRegions();
        RegionsInvalidated?.Invoke();
    }
}
