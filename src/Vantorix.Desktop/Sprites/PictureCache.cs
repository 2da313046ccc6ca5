using System.Security.Cryptography;
using System.Text;

namespace Vantorix.Desktop;

/// <summary>
/// Finished pixels on disk, by what they are made of. What nobody has used for a while is forgotten. Pictures that came with
/// the game lie in a file of their own.
/// </summary>
public sealed class PictureCache(string folder, PicturePack? delivered = null)
{
    const int Version = 1;

    /// <summary>All drawings take 35 MB in a usual window and 185 on the largest screens: with less, each start would draw anew what the last one threw away.</summary>
    const long MostBytes = 300_000_000;

    const long LeastFreeSpace = 100_000_000;
    const string Ending = ".pixels";
    static readonly TimeSpan Kept = TimeSpan.FromDays(30), Grain = TimeSpan.FromDays(1);

    readonly Lazy<bool> hasRoom = new(() => HasRoom(folder));

    /// <summary>Where nothing can be kept, nothing need be made ahead.</summary>
    public bool CanGrow => hasRoom.Value;

    public static string NameOf(string drawing, float scale) =>
        Convert.ToHexStringLower(SHA256.HashData(Encoding.UTF8.GetBytes($"{Version} {scale:R} {drawing}")).AsSpan(0, 12)) + Ending;

    public bool Holds(string drawing, float scale) => NameOf(drawing, scale) is var name && (delivered?.Holds(name) == true || File.Exists(Path.Combine(folder, name)));

    /// <summary>None when there is none, or only damaged ones.</summary>
    public Pixels? Read(string drawing, float scale)
    {
        string name = NameOf(drawing, scale), file = Path.Combine(folder, name);
        if (delivered?.Read(name) is { } data && PackedPicture.Unpack(new MemoryStream(data)) is { } sound)
            return sound;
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
            return PackedPicture.Unpack(stream);
        }
        catch (Exception error) when (error is IOException or UnauthorizedAccessException)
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
            File.WriteAllBytes(half, PackedPicture.Pack(pixels));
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
