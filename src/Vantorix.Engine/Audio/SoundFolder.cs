/*
 * Walks up from the program's directory to find the data folder, then reads its sound and music
 * texts lazily, one file per enumeration step.
 */
namespace Vantorix.Engine;

/// <summary>Where the sound texts lie.</summary>
static class SoundFolder
{
    public static IEnumerable<(string File, string Content)> Texts()
    {
        if (Root() is not { } root)
            yield break;
        foreach (string folder in (string[])["Sounds", "Music"])
        {
            string path = Path.Combine(root, folder);
            if (!Directory.Exists(path))
                continue;
            // GetFiles promises no order, so sorting keeps the sequence the same on every system.
            foreach (string file in Directory.GetFiles(path, "*.txt").Order(StringComparer.Ordinal))
                yield return ($"data/{folder}/{Path.GetFileName(file)}", File.ReadAllText(file));
        }
    }

    static string? Root()
    {
        for (string? at = AppContext.BaseDirectory; at != null; at = Path.GetDirectoryName(at))
        {
            // Only data/Sounds marks the root, so Music may be missing.
            if (Directory.Exists(Path.Combine(at, "data", "Sounds")))
                return Path.Combine(at, "data");
        }
        return null;
    }
}
