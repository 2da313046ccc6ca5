using System.Collections.Concurrent;
using System.Diagnostics;
using SkiaSharp;
using Svg.Skia;

namespace Vantorix.Desktop;

/// <summary>Pixels with their colours multiplied by their opacity, top row first.</summary>
public sealed record Pixels(int Width, int Height, byte[] Data);

/// <summary>Turns drawings into pixels, once for each machine.</summary>
public sealed partial class Drawings(string cacheFolder)
{
    /// <summary>Pictures that a screen is waiting for: those made ahead stand back.</summary>
    volatile int urgent;

    /// <summary>The start has the processors for itself.</summary>
    static readonly TimeSpan Calm = TimeSpan.FromSeconds(3);

    /// <summary>Clouds look the same at half their size, and are drawn, kept and loaded in a quarter of the time.</summary>
    const float SoftScale = 0.5f;

    readonly Stopwatch started = Stopwatch.StartNew();
    readonly PictureCache cache = new(cacheFolder, PicturePack.Open(Delivered));
    readonly ConcurrentDictionary<(string, string, float), Lazy<Framed?>> begun = new();
    (string, string, float)[] unseen = [];

    /// <summary>Waits until the picture is there; another thread may have begun it. Each is handed out once.</summary>
    public Framed? Take(string name, string palette, float scale)
    {
        Framed? picture = Find(name, palette, scale).Value;
        begun.TryRemove((name, palette, scale), out _);
        return picture;
    }

    /// <summary>Without waiting: false while another thread is at it.</summary>
    public bool TryTake(string name, string palette, float scale, out Framed? picture)
    {
        picture = null;
        if (!Begin(name, palette, scale).IsValueCreated)
            return false;
        picture = Take(name, palette, scale);
        return true;
    }

    public Lazy<Framed?> Begin(string name, string palette, float scale)
    {
        if (begun.TryGetValue((name, palette, scale), out Lazy<Framed?>? known))
            return known;
        Lazy<Framed?> wanted = Find(name, palette, scale);
        Interlocked.Increment(ref urgent);
        ThreadPool.QueueUserWorkItem(w =>
        {
            _ = w.Value;
            Interlocked.Decrement(ref urgent);
        }, wanted, preferLocal: false);
        return wanted;
    }

    /// <summary>Nobody waits any more for what was begun.</summary>
    public void Drop() => begun.Clear();

    /// <summary>Between two scenes: what was expected and is not shown by the next one either is let go.</summary>
    public void DropUnseen()
    {
        foreach ((string, string, float) picture in unseen)
            begun.TryRemove(picture, out _);
        unseen = [.. begun.Keys];
    }

    Lazy<Framed?> Find(string name, string palette, float scale) =>
        begun.GetOrAdd((name, palette, scale), key => new Lazy<Framed?>(() => Make(key.Item1, key.Item2, key.Item3) is { } made ? Atlas.Frame(made) : null));

    /// <summary>
    /// Makes in the background what the disk does not hold yet, so that no picture is ever waited for in a battle. What a
    /// first start shows comes first, made by all processors but one; then half of them go on.
    /// </summary>
    public void Prepare(IEnumerable<string> names, float scale)
    {
        string[] first = FirstShown();
        ConcurrentQueue<(string Name, int Rank)> left = new(names
            .Select(name => (name, Rank: Array.FindIndex(first, f => name.StartsWith(f, StringComparison.Ordinal)) is var at and >= 0 ? at : int.MaxValue))
            .OrderBy(static n => n.Rank));
        int threads = Math.Max(1, Environment.ProcessorCount - 1);
        for (int i = 0; i < threads; i++)
        {
            bool stays = i < Math.Max(1, Environment.ProcessorCount / 2), isLast = i == 0;
            new Thread(() => Prepare(left, scale, stays, isLast)) { IsBackground = true, Priority = ThreadPriority.BelowNormal }.Start();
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
            if (!isFirst && Calm - started.Elapsed is { Ticks: > 0 } rest)
                Thread.Sleep(rest);
            if (Read(next.Name, "") is { } drawing && ScaleOf(drawing, scale) is var own && !cache.Holds(drawing, own))
            {
                _ = Find(next.Name, "", own).Value;
                if (!isFirst)
                    begun.TryRemove((next.Name, "", own), out _);
            }
            if (!isFirst && !stays)
                return;
        }
        if (cleansUp)
            cache.Prune();
    }

    public static float ScaleOf(Sprite sprite, float usual) => sprite.IsSoft ? SoftScale : usual;

    static float ScaleOf(string drawing, float usual) =>
        drawing.AsSpan(0, drawing.IndexOf('>') + 1).Contains(" data-soft=", StringComparison.Ordinal) ? SoftScale : usual;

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
            Log.Error($"The drawing \"{name}\" can not be read: {error.Message}");
            return null;
        }
    }

    /// <summary>Drawings may be changed while the game runs: one that has just gone must not end it.</summary>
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

    /// <summary>For the data check: draws everything once, small.</summary>
    public static IEnumerable<string> Mistakes() => Assets.List("Sprites", ".svg").AsParallel().AsOrdered().Select(static path =>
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
    }).Where(static line => line != "");

    public static Pixels Rasterise(string drawing, float scale)
    {
        using SKSvg svg = new();
        SKPicture picture = svg.FromSvg(drawing) ?? throw new FormatException("it holds no picture");
        SKRect box = picture.CullRect;
        int width = Math.Max(1, (int)MathF.Ceiling(box.Width * scale)), height = Math.Max(1, (int)MathF.Ceiling(box.Height * scale));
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
