/*
 * Checks that the picture cache gives back stored pixels unchanged, treats damaged data as
 * missing, and cleans up after itself. Pictures come from the cache's own folder or from an
 * archive that is handed to its constructor. Each test works in a temporary folder of its own and
 * deletes it at the end, so the file counts see nothing but what the test has written.
 */
using Vantorix.Desktop;

namespace Vantorix.Tests;

public class PictureCacheTests
{
    /// <summary>
    /// SparseTextureTests uses this sheet too, and lists the same four places as fractions of its
    /// size.
    /// </summary>
    internal static Pixels Stars()
    {
        Pixels sheet = new(300, 500, new byte[300 * 500 * 4]);
        // Sets the fourth byte of a pixel. For (15, 16) that is (16 * 300 + 15) * 4 + 3 = 19263.
        foreach ((int x, int y) in new[] { (0, 0), (15, 16), (150, 260), (299, 499) })
            sheet.Data[(y * 300 + x) * 4 + 3] = 255;
        return sheet;
    }

    /// <summary>
    /// A damaged size in a cached file must not crash the game, because it would do so at every start.
    /// </summary>
    [Fact]
    public void Picture_cache_returns_exactly_what_was_stored_or_nothing()
    {
        string folder = Directory.CreateTempSubdirectory().FullName;
        PictureCache cache = new(folder);
        Pixels sheet = Stars();
        cache.Write("a drawing", 1, sheet);
        Assert.Equal(sheet.Data, cache.Read("a drawing", 1)!.Data);
        // The number belongs to the key, so the same name with another number finds nothing.
        Assert.Null(cache.Read("a drawing", 2));
        string file = Assert.Single(Directory.GetFiles(folder));
        byte[] bytes = File.ReadAllBytes(file);
        // One flipped bit near the start is enough to make the file count as missing, while its
        // length stays the same.
        bytes[3] ^= 1;
        File.WriteAllBytes(file, bytes);
        Assert.Null(cache.Read("a drawing", 1));
        Directory.Delete(folder, recursive: true);
    }

    /// <summary>This includes half a file that an interrupted game has left behind.</summary>
    [Fact]
    public void Pictures_that_were_not_used_for_weeks_are_deleted()
    {
        string folder = Directory.CreateTempSubdirectory().FullName;
        PictureCache cache = new(folder);
        cache.Write("a drawing", 1, Stars());
        // The leftover has the picture's path with a suffix, so it lies in the same folder.
        File.WriteAllText(Assert.Single(Directory.GetFiles(folder)) + ".77-3", "half");
        foreach (string old in Directory.GetFiles(folder))
            File.SetLastWriteTimeUtc(old, DateTime.UtcNow.AddDays(-40));
        // Written after the others were aged, so this picture alone is recent when the cleaning
        // runs.
        cache.Write("another", 1, Stars());
        cache.DeleteUnused();
        Assert.NotNull(cache.Read("another", 1));
        Assert.Single(Directory.GetFiles(folder));
        Directory.Delete(folder, recursive: true);
    }

    [Fact]
    public void Pictures_packed_with_the_game_are_used_unless_they_are_damaged()
    {
        string folder = Directory.CreateTempSubdirectory().FullName;
        string file = Path.Combine(folder, "pack");
        // A smooth gradient: each byte is x * (channel + 1) + y. Byte 443 is channel 3 of the
        // pixel (10, 2), so 10 * 4 + 2 = 42. The largest value is 49 * 4 + 39 = 235, which still
        // fits into a byte.
        Pixels soft = new(
            50,
            40,
            [.. Enumerable.Range(0, 50 * 40 * 4).Select(static i => (byte)(i / 4 % 50 * (i % 4 + 1) + i / 200))]
        );
        byte[] packed = PictureFormat.Pack(soft, isDelivered: true);
        Assert.True(packed.Length < PictureFormat.Pack(soft).Length);
        PictureArchive.Write(
            file,
            [
                (PictureCache.GetName("sky", 1), packed),
                (PictureCache.GetName("damaged", 1), [1, 2, 3]),
                (PictureCache.GetName("stars", 1), PictureFormat.Pack(Stars(), isDelivered: true)),
            ]
        );
        PictureCache cache = new(Path.Combine(folder, "own"), PictureArchive.Open(file));
        Assert.Equal(soft.Data, cache.Read("sky", 1)!.Data);
        Assert.Equal(Stars().Data, cache.Read("stars", 1)!.Data);
        Assert.Null(cache.Read("damaged", 1));
        // Once the picture has been written anew, the damaged entry in the archive must no longer
        // get in the way.
        cache.Write("damaged", 1, soft);
        Assert.Equal(soft.Data, cache.Read("damaged", 1)!.Data);
        File.WriteAllBytes(file, File.ReadAllBytes(file)[..100]);
        // An archive that is cut short is reported as null and not by an exception.
        Assert.Null(PictureArchive.Open(file));
        Directory.Delete(folder, recursive: true);
    }

    /// <summary>This happens at the first start, and an exception would end the game.</summary>
    [Fact]
    public async Task Cache_can_be_pruned_while_other_threads_write_to_it()
    {
        string folder = Directory.CreateTempSubdirectory().FullName;
        PictureCache cache = new(folder);
        Pixels dot = new(1, 1, new byte[4]);
        using CancellationTokenSource done = new();
        Task cleaning = Task.Run(() =>
        {
            while (!done.IsCancellationRequested)
                cache.DeleteUnused();
        });
        Parallel.For(0, 400, i => cache.Write($"drawing {i}", 1, dot));
        // The cleaning loop ends only when it is cancelled. Awaiting it then brings out any
        // exception that it met, and no cleaning is left running when the files are counted.
        await done.CancelAsync();
        await cleaning;
        Assert.Equal(400, Directory.GetFiles(folder).Length);
        Directory.Delete(folder, recursive: true);
    }
}
