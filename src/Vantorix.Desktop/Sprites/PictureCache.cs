using System.IO.Compression;
using System.Runtime.InteropServices;
using System.Security.Cryptography;
using System.Text;

namespace Vantorix.Desktop;

/// <summary>
/// Finished pixels on disk, by what they are made of. What nobody has used for a while is forgotten. A second folder may hold
/// pictures that came with the game: they are only read.
/// </summary>
public sealed class PictureCache(string folder, string? delivered = null)
{
    const int Version = 1;

    /// <summary>All drawings take 35 MB in a usual window and 185 on the largest screens: with less, each start would draw anew what the last one threw away.</summary>
    const long MostBytes = 300_000_000;

    const long LeastFreeSpace = 100_000_000;
    const string Ending = ".pixels";
    static readonly TimeSpan Kept = TimeSpan.FromDays(30), Grain = TimeSpan.FromDays(1);

    /// <summary>Whoever plays has no time for more; what is packed once for many starts may take it, and is half as large.</summary>
    public CompressionLevel Packing { get; init; } = CompressionLevel.Fastest;

    readonly Lazy<bool> hasRoom = new(() => HasRoom(folder));

    /// <summary>Where nothing can be kept, nothing need be made ahead.</summary>
    public bool CanGrow => hasRoom.Value;

    static string NameOf(string drawing, float scale) =>
        Convert.ToHexStringLower(SHA256.HashData(Encoding.UTF8.GetBytes($"{Version} {scale:R} {drawing}")).AsSpan(0, 12)) + Ending;

    IEnumerable<string> Find(string name) =>
        new[] { delivered, folder }.Where(static f => f != null).Select(f => Path.Combine(f!, name)).Where(File.Exists);

    public bool Holds(string drawing, float scale) => Find(NameOf(drawing, scale)).Any();

    /// <summary>None when there is none, or only damaged ones.</summary>
    public Pixels? Read(string drawing, float scale)
    {
        foreach (string file in Find(NameOf(drawing, scale)))
        {
            if (ReadFile(file) is not { } pixels)
                continue;
            if (Path.GetDirectoryName(file) != delivered)
                MarkAsUsed(file);
            return pixels;
        }
        return null;
    }

    static Pixels? ReadFile(string file)
    {
        try
        {
            using FileStream stream = File.OpenRead(file);
            Span<int> size = stackalloc int[2];
            stream.ReadExactly(MemoryMarshal.AsBytes(size));
            if (size[0] is < 1 or > Atlas.PageSize || size[1] is < 1 or > Atlas.PageSize)
                return null;
            byte[] data = new byte[size[0] * size[1] * 4];
            using DeflateStream packed = new(stream, CompressionMode.Decompress);
            packed.ReadExactly(data);
            return new Pixels(size[0], size[1], data);
        }
        catch (Exception error) when (error is IOException or InvalidDataException or UnauthorizedAccessException)
        {
            return null;
        }
    }

    /// <summary>Where nothing may be written nothing is forgotten either.</summary>
    static void MarkAsUsed(string file)
    {
        try
        {
            if (DateTime.UtcNow - File.GetLastWriteTimeUtc(file) > Grain)
                File.SetLastWriteTimeUtc(file, DateTime.UtcNow);
        }
        catch (Exception error) when (error is IOException or UnauthorizedAccessException)
        {
        }
    }

    /// <summary>The cache only saves time: the game runs without it, and leaves the last space of a disk to the player's own data.</summary>
    public void Write(string drawing, float scale, Pixels pixels)
    {
        if (!hasRoom.Value)
            return;
        string file = Path.Combine(folder, NameOf(drawing, scale)), half = $"{file}.{Environment.ProcessId}-{Environment.CurrentManagedThreadId}";
        try
        {
            using (FileStream stream = File.Create(half))
            {
                stream.Write(MemoryMarshal.AsBytes<int>(new[] { pixels.Width, pixels.Height }));
                using DeflateStream packed = new(stream, Packing);
                packed.Write(pixels.Data);
            }
            File.Move(half, file, overwrite: true);
        }
        catch (Exception error) when (error is IOException or UnauthorizedAccessException)
        {
            Delete(half);
        }
    }

    static bool HasRoom(string folder)
    {
        try
        {
            Directory.CreateDirectory(folder);
            return new DriveInfo(folder).AvailableFreeSpace > LeastFreeSpace;
        }
        catch (Exception error) when (error is IOException or UnauthorizedAccessException or ArgumentException)
        {
            return false;
        }
    }

    /// <summary>Half-written files of runs that ended badly go too.</summary>
    public void Prune()
    {
        try
        {
            long bytes = 0;
            foreach ((string path, DateTime used, long length) in Directory.GetFiles(folder).Select(Look).OrderByDescending(static f => f.Used))
            {
                TimeSpan age = DateTime.UtcNow - used;
                bytes += length;
                if (age > Kept || bytes > MostBytes || (Path.GetExtension(path) != Ending && age > Grain))
                    Delete(path);
            }
        }
        catch (Exception error) when (error is IOException or UnauthorizedAccessException)
        {
            // There is nothing to forget yet, or nobody may.
        }
    }

    /// <summary>Other threads and other windows write meanwhile: what has just gone has no length.</summary>
    static (string Path, DateTime Used, long Length) Look(string path)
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
            // Another run still reads it; a later one tries again.
        }
    }
}
