using System.Security.Cryptography;
using System.Text;

namespace Vantorix.Desktop;

/// <summary>
/// Rasterised pictures on disk, named by a hash of their drawing and scale. Those not used for a while are deleted.
/// Pictures shipped with the game are in a file of their own.
/// </summary>
public sealed class PictureCache(string folder, PictureArchive? shippedPictures = null)
{
    /// <summary>Part of each picture's name. A higher one makes the game draw all pictures anew.</summary>
    const int Version = 1;

    /// <summary>
    /// All drawings take 35 MB at a usual window size and 185 MB on the largest screens. With a lower limit, each start
    /// would redraw what the last one deleted.
    /// </summary>
    const long MaxBytes = 300_000_000;

    const long MinFreeSpace = 100_000_000;
    const string Extension = ".pixels";
    static readonly TimeSpan MaxUnusedTime = TimeSpan.FromDays(30);

    /// <summary>A picture in use is marked as such only this often, because each time costs a disk access.</summary>
    static readonly TimeSpan TimestampPrecision = TimeSpan.FromDays(1);

    readonly Lazy<bool> hasFreeSpace = new(() => HasFreeSpace(folder));

    /// <summary>Whether new pictures can be stored. If not, there is no point in making any in advance.</summary>
    public bool CanStorePictures => hasFreeSpace.Value;

    public static string GetName(string drawing, float scale)
    {
        const int HashLength = 12;
        byte[] content = Encoding.UTF8.GetBytes($"{Version} {scale:R} {drawing}");
        ReadOnlySpan<byte> hash = SHA256.HashData(content).AsSpan(0, HashLength);
        return Convert.ToHexStringLower(hash) + Extension;
    }

    public bool Contains(string drawing, float scale)
    {
        string name = GetName(drawing, scale);
        return shippedPictures?.Contains(name) == true || File.Exists(Path.Combine(folder, name));
    }

    /// <summary>Returns null when the picture is missing or damaged.</summary>
    public Pixels? Read(string drawing, float scale)
    {
        string name = GetName(drawing, scale);
        string file = Path.Combine(folder, name);
        if (shippedPictures?.Read(name) is { } data && PictureFormat.Unpack(new MemoryStream(data)) is { } picture)
            return picture;
        if (!File.Exists(file) || ReadFile(file) is not { } pixels)
            return null;
        MarkAsUsed(file);
        return pixels;
    }

    static Pixels? ReadFile(string file)
    {
        try
        {
            using FileStream stream = File.OpenRead(file);
            return PictureFormat.Unpack(stream);
        }
        catch (Exception error) when (error is IOException or UnauthorizedAccessException)
        {
            return null;
        }
    }

    /// <summary>
    /// Keeps a picture from being deleted as unused. Errors do not matter: where nothing can be written, nothing can be
    /// deleted either.
    /// </summary>
    static void MarkAsUsed(string file)
    {
        try
        {
            if (DateTime.UtcNow - File.GetLastWriteTimeUtc(file) > TimestampPrecision)
                File.SetLastWriteTimeUtc(file, DateTime.UtcNow);
        }
        catch (Exception error) when (error is IOException or UnauthorizedAccessException) { }
    }

    /// <summary>
    /// Stores a picture, unless the disk is nearly full: the last free space is left to the player's own data. Ignores
    /// errors, because the game also runs without the cache.
    /// </summary>
    public void Write(string drawing, float scale, Pixels pixels)
    {
        if (!CanStorePictures)
            return;
        string file = Path.Combine(folder, GetName(drawing, scale));
        string temporaryFile = $"{file}.{Environment.ProcessId}-{Environment.CurrentManagedThreadId}";
        try
        {
            File.WriteAllBytes(temporaryFile, PictureFormat.Pack(pixels));
            File.Move(temporaryFile, file, overwrite: true);
        }
        catch (Exception error) when (error is IOException or UnauthorizedAccessException)
        {
            Delete(temporaryFile);
        }
    }

    static bool HasFreeSpace(string folder)
    {
        try
        {
            Directory.CreateDirectory(folder);
            return new DriveInfo(folder).AvailableFreeSpace > MinFreeSpace;
        }
        catch (Exception error) when (error is IOException or UnauthorizedAccessException or ArgumentException)
        {
            return false;
        }
    }

    /// <summary>
    /// Deletes pictures that are unused or exceed the size limit, and half-written files of crashed runs.
    /// </summary>
    public void DeleteUnused()
    {
        try
        {
            long totalBytes = 0;
            IEnumerable<(string Path, DateTime Used, long Length)> files = Directory
                .GetFiles(folder)
                .Select(ReadFileInfo);
            foreach ((string path, DateTime used, long length) in files.OrderByDescending(static f => f.Used))
            {
                TimeSpan unusedTime = DateTime.UtcNow - used;
                totalBytes += length;
                bool isHalfWritten = Path.GetExtension(path) != Extension && unusedTime > TimestampPrecision;
                if (isHalfWritten || unusedTime > MaxUnusedTime || totalBytes > MaxBytes)
                    Delete(path);
            }
        }
        catch (Exception error) when (error is IOException or UnauthorizedAccessException)
        {
            // The folder does not exist yet, or is not accessible.
        }
    }

    /// <summary>
    /// Returns when a file was last used, and its size. Other threads and processes change the folder meanwhile, so a
    /// file may be gone by now. It counts as empty.
    /// </summary>
    static (string Path, DateTime Used, long Length) ReadFileInfo(string path)
    {
        try
        {
            FileInfo file = new(path);
            return (path, file.LastWriteTimeUtc, file.Length);
        }
        catch (FileNotFoundException)
        {
            return (path, DateTime.UtcNow, 0);
        }
    }

    static void Delete(string file)
    {
        try
        {
            File.Delete(file);
        }
        catch (Exception error) when (error is IOException or UnauthorizedAccessException)
        {
            // Another process is still reading it; a later run tries again.
        }
    }
}
