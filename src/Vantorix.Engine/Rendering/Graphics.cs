namespace Vantorix.Engine;

/// <summary>
/// Loads sprites into textures. Only the window has such a loader, so nothing is drawn without a window.
/// </summary>
public interface ISpriteLoader
{
    /// <summary>
    /// Returns where the sprite lies in the textures, or an empty region while it is loading. At scale 1, the sprite's
    /// own size, this may wait for the texture instead.
    /// </summary>
    TextureRegion Load(Sprite sprite, float scale);

    /// <summary>Announces that the sprite will be drawn soon, so that loading can begin.</summary>
    void Preload(Sprite sprite);
}

/// <summary>Collects everything that is drawn in a frame.</summary>
public static class Graphics
{
    static readonly List<IDrawable?> Drawables = [];

    /// <summary>Number of gaps in the list, left by removed objects.</summary>
    static int gapCount;

    /// <summary>Null if the game runs without a window.</summary>
    public static ISpriteLoader? SpriteLoader { get; set; }

    public static DrawList DrawList { get; } = new();

    /// <summary>
    /// File to which the window saves a screenshot after the next frame. The window then sets it to null.
    /// </summary>
    public static string? ScreenshotPath { get; set; }

    static Graphics()
    {
        World.OnPhase(FramePhase.Draw, RebuildDrawList);
        World.OnReset(static () =>
        {
            Drawables.Clear();
            gapCount = 0;
        });
    }

    /// <summary>Adds an object to be drawn in every frame. Renderers do this by themselves.</summary>
    public static void Add(IDrawable drawable)
    {
        drawable.DrawableIndex = Drawables.Count;
        Drawables.Add(drawable);
    }

    public static void Remove(IDrawable drawable)
    {
        if (drawable.DrawableIndex >= Drawables.Count || Drawables[drawable.DrawableIndex] != drawable)
            return;
        Drawables[drawable.DrawableIndex] = null;
        gapCount++;
    }

    /// <summary>
    /// Returns the texture region for a sprite that is drawn at this scale, relative to its own size. While the texture
    /// for this scale is loading, returns the one for the sprite's own size.
    /// </summary>
    public static TextureRegion GetRegion(Sprite sprite, float scale = 1)
    {
        // A sprite has textures for a few levels of scale.
        int level = TextureRegions.GetLevel(scale);
        TextureRegion region = GetRegionAtLevel(sprite, level);
        if (region.IsReady || level == TextureRegions.OwnSizeLevel)
            return region;
        return GetRegionAtLevel(sprite, TextureRegions.OwnSizeLevel);
    }

    static TextureRegion GetRegionAtLevel(Sprite sprite, int level)
    {
        ref TextureRegion region = ref sprite.Regions[level];
        if (!region.IsReady && SpriteLoader != null)
            region = SpriteLoader.Load(sprite, TextureRegions.GetScale(level));
        return region;
    }

    /// <summary>
    /// Rebuilds the draw list. Runs at the end of each update, and also for a screenshot or a new window size.
    /// </summary>
    public static void RebuildDrawList()
    {
        if (gapCount > Drawables.Count / 4)
            CloseGaps();
        Camera.UpdateView();
        if (SpriteLoader == null)
        {
            for (int i = 0; i < Drawables.Count; i++)
                Drawables[i]?.UpdateVisibility();
            return;
        }
        // When the textures are full, loading another sprite clears them all. The quads before it are then useless, so
        // start over once.
        const int MaxAttempts = 2;
        for (int attempt = 0; attempt < MaxAttempts; attempt++)
        {
            int clearCount = Sprite.RegionClearCount;
            DrawList.Clear();
            for (int i = 0; i < Drawables.Count; i++)
                Drawables[i]?.Draw(DrawList);
            if (clearCount == Sprite.RegionClearCount)
                return;
        }
    }

    static void CloseGaps()
    {
        Drawables.RemoveAll(static drawable => drawable == null);
        for (int i = 0; i < Drawables.Count; i++)
            Drawables[i]!.DrawableIndex = i;
        gapCount = 0;
    }
}

/// <summary>Something that adds its quads to each frame while it is enabled.</summary>
public interface IDrawable
{
    /// <summary>Its index in the list of drawn objects, set by <see cref="Graphics"/>.</summary>
    int DrawableIndex { get; set; }

    void Draw(DrawList list);

    /// <summary>
    /// Called instead of Draw if there is no window, so that OnVisible and OnInvisible are called all the same.
    /// </summary>
    void UpdateVisibility() { }
}
