using System.Collections.Concurrent;
using System.Diagnostics;
using SkiaSharp;
using Svg.Skia;
using PictureKey = (string Name, string Palette, float Scale);

namespace Vantorix.Desktop;

/// <summary>Pixels with their colours premultiplied by alpha, top row first.</summary>
public sealed record Pixels(int Width, int Height, byte[] Data);

/// <summary>
/// Turns SVG drawings into pictures. Each picture is requested, made on another thread, and kept until it is taken. It
/// is also stored on the disk, so that this machine has to make it only once.
/// </summary>
public sealed partial class DrawingRasteriser(string cacheFolder)
{
    const string SpriteFolder = "Sprites";
    const string SpriteExtension = ".svg";

    /// <summary>
    /// Time after the launch in which only the sprites of a first start are made in advance. The launch itself keeps
    /// the processors busy.
    /// </summary>
    static readonly TimeSpan StartupTime = TimeSpan.FromSeconds(3);

    /// <summary>
    /// Soft drawings such as clouds look the same at half their size, and take a quarter of the time to draw, store and
    /// load.
    /// </summary>
    const float SoftScale = 0.5f;

    /// <summary>The rank of all sprites that a first start does not show.</summary>
    const int RankAfterFirstStart = int.MaxValue;

    readonly Stopwatch timeSinceLaunch = Stopwatch.StartNew();
    readonly PictureCache cache = new(cacheFolder, PictureArchive.Open(DeliveredFile));

    /// <summary>
    /// Number of pictures that the screen is waiting for. As long as there are any, none are made in advance.
    /// </summary>
    volatile int urgentCount;

    /// <summary>Requested pictures that have not been taken yet.</summary>
    readonly ConcurrentDictionary<PictureKey, Lazy<PictureWithRim?>> requested = new();

    /// <summary>The pictures that had not been taken when the scene changed for the last time.</summary>
    PictureKey[] oldRequests = [];

    /// <summary>
    /// Returns a picture and drops it from memory. Waits until it is ready, even if another thread is making it.
    /// </summary>
    public PictureWithRim? Take(string name, string palette, float scale)
    {
        PictureWithRim? picture = GetOrAddRequest(name, palette, scale).Value;
        requested.TryRemove((name, palette, scale), out _);
        return picture;
    }

    /// <summary>Returns false instead of waiting while another thread is making the picture.</summary>
    public bool TryTake(string name, string palette, float scale, out PictureWithRim? picture)
    {
        picture = null;
        if (!Request(name, palette, scale).IsValueCreated)
            return false;
        picture = Take(name, palette, scale);
        return true;
    }

    /// <summary>Starts making a picture on another thread, unless it has been requested already.</summary>
    public Lazy<PictureWithRim?> Request(string name, string palette, float scale)
    {
        if (requested.TryGetValue((name, palette, scale), out Lazy<PictureWithRim?>? cached))
            return cached;
        Lazy<PictureWithRim?> picture = GetOrAddRequest(name, palette, scale);
        Interlocked.Increment(ref urgentCount);
        ThreadPool.QueueUserWorkItem(
            p =>
            {
                _ = p.Value;
                Interlocked.Decrement(ref urgentCount);
            },
            picture,
            preferLocal: false
        );
        return picture;
    }

    /// <summary>Drops all requested pictures, because they are not needed any more.</summary>
    public void DropRequests() => requested.Clear();

    /// <summary>
    /// Must be called between two scenes. Drops pictures that were requested before the previous call and have not been
    /// used since.
    /// </summary>
    public void DropOldRequests()
    {
        foreach (PictureKey request in oldRequests)
            requested.TryRemove(request, out _);
        oldRequests = [.. requested.Keys];
    }

    /// <summary>Returns a requested picture or a new one. The first thread that asks for its value makes it.</summary>
    Lazy<PictureWithRim?> GetOrAddRequest(string name, string palette, float scale) =>
        requested.GetOrAdd(
            (name, palette, scale),
            key => new Lazy<PictureWithRim?>(() =>
            {
                Pixels? pixels = LoadPixels(key.Name, key.Palette, key.Scale);
                return pixels != null ? TextureAtlas.AddRim(pixels) : null;
            })
        );

    /// <summary>
    /// Makes in the background all pictures that are not yet on the disk, so that no battle has to wait for one. All
    /// processors but one make the sprites of a first start; then only half of the processors make the rest.
    /// </summary>
    public void FillCache(IEnumerable<string> names, float scale)
    {
        string[] firstPrefixes = ReadFirstSpritePrefixes();
        ConcurrentQueue<(string Name, int Rank)> queue = new(
            names.Select(name => (name, Rank: GetRank(name))).OrderBy(static n => n.Rank)
        );
        int threads = Math.Max(1, Environment.ProcessorCount - 1);
        int threadsForRest = Math.Max(1, Environment.ProcessorCount / 2);
        for (int i = 0; i < threads; i++)
        {
            bool makesRest = i < threadsForRest;
            bool cleansUp = i == 0;
            new Thread(() => MakePictures(queue, scale, makesRest, cleansUp))
            {
                IsBackground = true,
                Priority = ThreadPriority.BelowNormal,
            }.Start();
        }

        int GetRank(string name)
        {
            int index = Array.FindIndex(firstPrefixes, prefix => name.StartsWith(prefix, StringComparison.Ordinal));
            return index >= 0 ? index : RankAfterFirstStart;
        }
    }

    /// <param name="makesRest">Whether this thread goes on after the sprites of a first start.</param>
    /// <param name="cleansUp">Whether this thread deletes old pictures at the end.</param>
    void MakePictures(ConcurrentQueue<(string Name, int Rank)> queue, float scale, bool makesRest, bool cleansUp)
    {
        while (queue.TryDequeue(out (string Name, int Rank) next))
        {
            while (urgentCount > 0)
                Thread.Sleep(2);
            bool isForFirstStart = next.Rank != RankAfterFirstStart;
            if (isForFirstStart)
            {
                PrepareSprite(next.Name, scale, keepsInMemory: true);
                continue;
            }
            if (!cache.CanGrow)
                break;
            TimeSpan remainingStartup = StartupTime - timeSinceLaunch.Elapsed;
            if (remainingStartup > TimeSpan.Zero)
                Thread.Sleep(remainingStartup);
            PrepareSprite(next.Name, scale, keepsInMemory: false);
            // This sprite was already taken from the queue, so it had to be made before the thread ends.
            if (!makesRest)
                return;
        }
        if (cleansUp)
            cache.DeleteUnused();
    }

    /// <summary>Makes the picture of a sprite in its own colours, unless it is on the disk already.</summary>
    void PrepareSprite(string name, float usualScale, bool keepsInMemory)
    {
        if (ReadDrawing(name, "") is not { } drawing)
            return;
        float scale = GetScale(drawing, usualScale);
        if (cache.Contains(drawing, scale))
            return;
        _ = GetOrAddRequest(name, "", scale).Value;
        if (!keepsInMemory)
            requested.TryRemove((name, "", scale), out _);
    }

    /// <summary>Returns the scale at which to rasterise a sprite: the usual one, unless the sprite is soft.</summary>
    public static float GetScale(Sprite sprite, float usual) => sprite.IsSoft ? SoftScale : usual;

    static float GetScale(string drawing, float usual)
    {
        ReadOnlySpan<char> rootElement = drawing.AsSpan(0, drawing.IndexOf('>') + 1);
        return rootElement.Contains(" data-soft=", StringComparison.Ordinal) ? SoftScale : usual;
    }

    /// <summary>Reads a picture from the cache, or rasterises it. Returns null if that is impossible.</summary>
    public Pixels? LoadPixels(string name, string palette, float scale)
    {
        if (ReadDrawing(name, palette) is not { } drawing)
            return null;
        if (cache.Read(drawing, scale) is { } cached)
            return cached;
        try
        {
            Pixels pixels = Rasterise(drawing, scale);
            cache.Write(drawing, scale, pixels);
            return pixels;
        }
        catch (Exception error) when (error is not OutOfMemoryException)
        {
            Log.Error($"Cannot load the sprite \"{name}\": {error.Message}");
            return null;
        }
    }

    /// <summary>
    /// Returns the text of a drawing, or null. Drawings may be edited while the game runs, so a missing file must not
    /// end it.
    /// </summary>
    static string? ReadDrawing(string name, string palette)
    {
        try
        {
            return Palettes.Apply(Sprite.ReadDrawing(name), palette);
        }
        catch (Exception error) when (error is IOException or UnauthorizedAccessException)
        {
            return null;
        }
    }

    /// <summary>Returns the names of all sprites.</summary>
    public static IEnumerable<string> ListSprites() => Assets.ListNames(SpriteFolder, SpriteExtension);

    /// <summary>Rasterises every drawing once at a small size for the data check, and returns the errors.</summary>
    public static IEnumerable<string> FindErrors() =>
        ListSprites().AsParallel().AsOrdered().Select(FindError).OfType<string>();

    static string? FindError(string sprite)
    {
        const float SmallScale = 0.1f;
        try
        {
            Rasterise(Palettes.Apply(Sprite.ReadDrawing(sprite), ""), SmallScale);
            return null;
        }
        catch (Exception error) when (error is not OutOfMemoryException)
        {
            return $"{SpriteFolder}/{sprite}{SpriteExtension}: {error.Message}";
        }
    }

    public static Pixels Rasterise(string drawing, float scale)
    {
        using SKSvg svg = new();
        SKPicture picture = svg.FromSvg(drawing) ?? throw new FormatException("the file contains no drawing");
        SKRect box = picture.CullRect;
        int width = Math.Max(1, (int)MathF.Ceiling(box.Width * scale));
        int height = Math.Max(1, (int)MathF.Ceiling(box.Height * scale));
        SKImageInfo info = new(width, height, SKColorType.Rgba8888, SKAlphaType.Premul);
        using SKBitmap bitmap = new(info);
        using (SKCanvas canvas = new(bitmap))
        {
            canvas.Clear(SKColors.Transparent);
            canvas.Scale(width / box.Width, height / box.Height);
            canvas.Translate(-box.Left, -box.Top);
            canvas.DrawPicture(picture);
        }
        return new Pixels(width, height, bitmap.GetPixelSpan().ToArray());
    }
}
