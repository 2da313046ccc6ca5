using System.Collections.Concurrent;
using System.Diagnostics;
using SkiaSharp;
using Svg.Skia;

namespace Vantorix.Desktop;

/// <summary>Pixels with their colours premultiplied by alpha, top row first.</summary>
public sealed record Pixels(int Width, int Height, byte[] Data);

/// <summary>Rasterises SVG drawings, once for each machine.</summary>
public sealed partial class Drawings(string cacheFolder)
{
    /// <summary>
    /// Number of pictures that the screen is waiting for. Those made in advance are paused meanwhile.
    /// </summary>
    volatile int urgent;

    /// <summary>
    /// Time after launch in which only sprites for the start are made in advance, because it needs the processors.
    /// </summary>
    static readonly TimeSpan StartupTime = TimeSpan.FromSeconds(3);

    /// <summary>
    /// Soft drawings such as clouds look the same at half their size, and take a quarter of the time to draw, store and
    /// load.
    /// </summary>
    const float SoftScale = 0.5f;

    readonly Stopwatch started = Stopwatch.StartNew();
    readonly PictureCache cache = new(cacheFolder, PicturePack.Open(DeliveredFile));
    readonly ConcurrentDictionary<(string, string, float), Lazy<FramedPicture?>> requested = new();
    (string, string, float)[] oldRequests = [];

    /// <summary>
    /// Returns a picture and drops it from memory. Waits until it is ready, even if another thread is making it.
    /// </summary>
    public FramedPicture? Take(string name, string palette, float scale)
    {
        FramedPicture? picture = Find(name, palette, scale).Value;
        requested.TryRemove((name, palette, scale), out _);
        return picture;
    }

    /// <summary>Returns false instead of waiting while another thread is making the picture.</summary>
    public bool TryTake(string name, string palette, float scale, out FramedPicture? picture)
    {
        picture = null;
        if (!Request(name, palette, scale).IsValueCreated)
            return false;
        picture = Take(name, palette, scale);
        return true;
    }

    public Lazy<FramedPicture?> Request(string name, string palette, float scale)
    {
        if (requested.TryGetValue((name, palette, scale), out Lazy<FramedPicture?>? known))
            return known;
        Lazy<FramedPicture?> wanted = Find(name, palette, scale);
        Interlocked.Increment(ref urgent);
        ThreadPool.QueueUserWorkItem(
            w =>
            {
                _ = w.Value;
                Interlocked.Decrement(ref urgent);
            },
            wanted,
            preferLocal: false
        );
        return wanted;
    }

    /// <summary>Drops all requested pictures, because they are not needed any more.</summary>
    public void Drop() => requested.Clear();

    /// <summary>
    /// Must be called between two scenes. Drops pictures that were requested before the previous call and have not been
    /// used since.
    /// </summary>
    public void DropUnused()
    {
        foreach ((string, string, float) picture in oldRequests)
            requested.TryRemove(picture, out _);
        oldRequests = [.. requested.Keys];
    }

    Lazy<FramedPicture?> Find(string name, string palette, float scale) =>
        requested.GetOrAdd(
            (name, palette, scale),
            key => new Lazy<FramedPicture?>(() =>
                Make(key.Item1, key.Item2, key.Item3) is { } made ? Atlas.Frame(made) : null
            )
        );

    /// <summary>
    /// Makes in the background all pictures that are not yet on the disk, so that no battle has to wait for one. All
    /// processors but one make the sprites of a first start; then half of them make the rest.
    /// </summary>
    public void Prepare(IEnumerable<string> names, float scale)
    {
        string[] first = FirstShown();
        ConcurrentQueue<(string Name, int Rank)> left = new(
            names
                .Select(name =>
                    (
                        name,
                        Rank: Array.FindIndex(first, f => name.StartsWith(f, StringComparison.Ordinal))
                            is var at
                                and >= 0
                            ? at
                            : int.MaxValue
                    )
                )
                .OrderBy(static n => n.Rank)
        );
        int threads = Math.Max(1, Environment.ProcessorCount - 1);
        for (int i = 0; i < threads; i++)
        {
            bool stays = i < Math.Max(1, Environment.ProcessorCount / 2);
            bool isLast = i == 0;
            new Thread(() => Prepare(left, scale, stays, isLast))
            {
                IsBackground = true,
                Priority = ThreadPriority.BelowNormal,
            }.Start();
        }
    }

    void Prepare(ConcurrentQueue<(string Name, int Rank)> left, float scale, bool stays, bool cleansUp)
    {
        while (left.TryDequeue(out (string Name, int Rank) next))
        {
            while (urgent > 0)
                Thread.Sleep(2);
            bool isFirst = next.Rank < int.MaxValue;
            if (!isFirst && !cache.CanGrow)
                break;
            if (!isFirst && StartupTime - started.Elapsed is { Ticks: > 0 } rest)
                Thread.Sleep(rest);
            if (Read(next.Name, "") is { } drawing && ScaleOf(drawing, scale) is var own && !cache.Holds(drawing, own))
            {
                _ = Find(next.Name, "", own).Value;
                if (!isFirst)
                    requested.TryRemove((next.Name, "", own), out _);
            }
            if (!isFirst && !stays)
                return;
        }
        if (cleansUp)
            cache.Prune();
    }

    public static float ScaleOf(Sprite sprite, float usual) => sprite.IsSoft ? SoftScale : usual;

    static float ScaleOf(string drawing, float usual) =>
        drawing.AsSpan(0, drawing.IndexOf('>') + 1).Contains(" data-soft=", StringComparison.Ordinal)
            ? SoftScale
            : usual;

    public Pixels? Make(string name, string palette, float scale)
    {
        if (Read(name, palette) is not { } drawing)
            return null;
        if (cache.Read(drawing, scale) is { } found)
            return found;
        try
        {
            Pixels made = Rasterise(drawing, scale);
            cache.Write(drawing, scale, made);
            return made;
        }
        catch (Exception error) when (error is not OutOfMemoryException)
        {
            Log.Error($"Cannot load the sprite \"{name}\": {error.Message}");
            return null;
        }
    }

    /// <summary>Drawings may be edited while the game runs, so a missing file must not end it.</summary>
    static string? Read(string name, string palette)
    {
        try
        {
            return Palettes.Apply(Sprite.TextOf(name), palette);
        }
        catch (Exception error) when (error is IOException or UnauthorizedAccessException)
        {
            return null;
        }
    }

    /// <summary>Rasterises every drawing once at a small size for the data check, and returns the errors.</summary>
    public static IEnumerable<string> Mistakes() =>
        Assets
            .List("Sprites", ".svg")
            .AsParallel()
            .AsOrdered()
            .Select(static path =>
            {
                try
                {
                    Rasterise(Palettes.Apply(Sprite.TextOf(path["Sprites/".Length..]), ""), 0.1f);
                    return "";
                }
                catch (Exception error) when (error is not OutOfMemoryException)
                {
                    return $"{path}.svg: {error.Message}";
                }
            })
            .Where(static line => line != "");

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
