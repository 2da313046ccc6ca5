using System.Collections.Concurrent;
using System.IO.Compression;
using System.Runtime.InteropServices;
using System.Security.Cryptography;
using System.Text;
using SkiaSharp;
using Svg.Skia;

namespace Vantorix.Desktop;

/// <summary>Pixels with their colours multiplied by their opacity, top row first.</summary>
public sealed record Pixels(int Width, int Height, byte[] Data);

/// <summary>Turns drawings into pixels, and keeps them on disk by what they are made of.</summary>
public sealed class Drawings(string cacheFolder)
{
    const int Version = 1;

    readonly ConcurrentDictionary<(string, string, float), Lazy<Pixels?>> begun = new();

    /// <summary>Waits until the picture is there; another thread may have begun it. Each is handed out once.</summary>
    public Pixels? Take(string name, string palette, float scale)
    {
        Pixels? pixels = Find(name, palette, scale).Value;
        begun.TryRemove((name, palette, scale), out _);
        return pixels;
    }

    /// <summary>Without waiting: false while another thread is at it.</summary>
    public bool TryTake(string name, string palette, float scale, out Pixels? pixels)
    {
        pixels = null;
        if (!Begin(name, palette, scale).IsValueCreated)
            return false;
        pixels = Take(name, palette, scale);
        return true;
    }

    public Lazy<Pixels?> Begin(string name, string palette, float scale)
    {
        if (begun.TryGetValue((name, palette, scale), out Lazy<Pixels?>? known))
            return known;
        Lazy<Pixels?> wanted = Find(name, palette, scale);
        ThreadPool.QueueUserWorkItem(static w => _ = w.Value, wanted, preferLocal: false);
        return wanted;
    }

    /// <summary>Nobody waits any more for what was begun.</summary>
    public void Drop() => begun.Clear();

    Lazy<Pixels?> Find(string name, string palette, float scale) =>
        begun.GetOrAdd((name, palette, scale), key => new Lazy<Pixels?>(() => Make(key.Item1, key.Item2, key.Item3)));

    /// <summary>Makes in the background what the disk does not hold yet, so that no picture is ever waited for in a battle.</summary>
    public void Prepare(IReadOnlyCollection<string> names, float scale) => new Thread(() =>
        Parallel.ForEach(names, new ParallelOptions { MaxDegreeOfParallelism = Math.Max(1, Environment.ProcessorCount / 2) }, name =>
        {
            string drawing = Palettes.Apply(File.ReadAllText(Sprite.PathOf(name)), "");
            if (!File.Exists(KeptAs(drawing, scale)))
                Make(name, "", scale);
        }))
    { IsBackground = true, Priority = ThreadPriority.BelowNormal }.Start();

    string KeptAs(string drawing, float scale) => Path.Combine(
        cacheFolder, Convert.ToHexStringLower(SHA256.HashData(Encoding.UTF8.GetBytes($"{Version} {scale:R} {drawing}")).AsSpan(0, 12)) + ".pixels");

    Pixels? Make(string name, string palette, float scale)
    {
        string file = Sprite.PathOf(name);
        if (!File.Exists(file))
            return null;
        string drawing = Palettes.Apply(File.ReadAllText(file), palette);
        string kept = KeptAs(drawing, scale);
        if (Read(kept) is { } found)
            return found;
        try
        {
            Pixels made = Rasterise(drawing, scale);
            Write(kept, made);
            return made;
        }
        catch (Exception error) when (error is not OutOfMemoryException)
        {
            Log.Error($"The drawing \"{name}\" can not be read: {error.Message}");
            return null;
        }
    }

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

    static Pixels? Read(string file)
    {
        try
        {
            if (!File.Exists(file))
                return null;
            using FileStream stream = File.OpenRead(file);
            Span<int> size = stackalloc int[2];
            stream.ReadExactly(MemoryMarshal.AsBytes(size));
            byte[] data = new byte[size[0] * size[1] * 4];
            using DeflateStream packed = new(stream, CompressionMode.Decompress);
            packed.ReadExactly(data);
            return new Pixels(size[0], size[1], data);
        }
        catch (Exception error) when (error is IOException or InvalidDataException or UnauthorizedAccessException or OverflowException)
        {
            return null;
        }
    }

    void Write(string file, Pixels pixels)
    {
        try
        {
            Directory.CreateDirectory(cacheFolder);
            string half = $"{file}.{Environment.ProcessId}-{Environment.CurrentManagedThreadId}";
            using (FileStream stream = File.Create(half))
            {
                stream.Write(MemoryMarshal.AsBytes<int>(new[] { pixels.Width, pixels.Height }));
                using DeflateStream packed = new(stream, CompressionLevel.Fastest);
                packed.Write(pixels.Data);
            }
            File.Move(half, file, overwrite: true);
        }
        catch (Exception error) when (error is IOException or UnauthorizedAccessException)
        {
            // The cache only saves time: the game runs without it.
        }
    }
}
