using System.Collections.Concurrent;
using PictureKey = (string Name, string Palette, float Scale);

namespace Vantorix.Desktop;

/// <summary>
/// Turns the drawings of sprites into pictures. Each picture is requested, made on another thread, and kept until it is
/// taken. It is also stored on the disk, so that this machine has to make it only once.
/// </summary>
public sealed partial class DrawingRasteriser(string cacheFolder)
{
    readonly PictureCache cache = new(cacheFolder, FirstSprites.OpenPack());

    /// <summary>
    /// Number of pictures that the screen is waiting for. As long as there are any, none are made in advance.
    /// </summary>
    volatile int urgentCount;

    /// <summary>
    /// Requested pictures that have not been taken yet. The first thread that asks for the value makes the picture.
    /// </summary>
    readonly ConcurrentDictionary<PictureKey, Lazy<PictureWithRim?>> requested = new();

    /// <summary>The pictures that had not been taken when the scene changed for the last time.</summary>
    PictureKey[] oldRequests = [];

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

    /// <summary>
    /// Takes a picture if it is ready. Otherwise requests it and returns false, so that the caller can try again later.
    /// </summary>
    public bool TryTake(string name, string palette, float scale, out PictureWithRim? picture)
    {
        picture = null;
        if (!Request(name, palette, scale).IsValueCreated)
            return false;
        picture = WaitAndTake(name, palette, scale);
        return true;
    }

    /// <summary>
    /// Returns a picture and drops it from memory. Waits until it is ready, even if another thread is making it.
    /// </summary>
    public PictureWithRim? WaitAndTake(string name, string palette, float scale)
    {
        PictureWithRim? picture = GetOrAddRequest(name, palette, scale).Value;
        requested.TryRemove((name, palette, scale), out _);
        return picture;
    }

    Lazy<PictureWithRim?> GetOrAddRequest(string name, string palette, float scale) =>
        requested.GetOrAdd(
            (name, palette, scale),
            key => new Lazy<PictureWithRim?>(() =>
            {
                Pixels? pixels = LoadPixels(key.Name, key.Palette, key.Scale);
                return pixels != null ? PictureWithRim.Create(pixels) : null;
            })
        );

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

    /// <summary>Reads a picture from the disk, or makes it. Returns null if that is impossible.</summary>
    public Pixels? LoadPixels(string name, string palette, float scale)
    {
        if (SvgDrawing.Read(name, palette) is not { } drawing)
            return null;
        if (cache.Read(drawing, scale) is { } cached)
            return cached;
        try
        {
            Pixels pixels = SvgDrawing.Rasterise(drawing, scale);
            cache.Write(drawing, scale, pixels);
            return pixels;
        }
        catch (Exception error) when (error is not OutOfMemoryException)
        {
            Log.Error($"Cannot load the sprite \"{name}\": {error.Message}");
            return null;
        }
    }
}
