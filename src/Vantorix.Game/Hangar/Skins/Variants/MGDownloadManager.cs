namespace Vantorix.Game;

/// <summary>
/// Downloads skin variants from the server and caches them on disk until the server has another version.
/// </summary>
public sealed class MGDownloadManager : PersistentSingleton<MGDownloadManager>
{
    public const int VariantCount = 10;
    const int Retries = 3;

    static readonly Dictionary<string, SkinSet> loaded = [];

    static MGDownloadManager() => World.OnReset(Unload);

    static string Folder => Path.Combine(Prefs.Folder, "SkinSets");

    static string FileOf(string name) => Path.Combine(Folder, name.Replace('/', '-') + ".json");

    /// <summary>
    /// Loads all variants of a skin, in order. Calls back once, with null if any of them could not be loaded.
    /// </summary>
    public void LoadShipSpriteBundles(int ship, int skin, Action<SkinSet[]?> done) =>
        ServerLink.Read(
            Doors.Skins + Doors.SkinVersion,
            this,
            version =>
            {
                if (version != null && version != ReadVersion())
                {
                    ClearCache();
                    WriteToCache(Doors.SkinVersion, version);
                }
                LoadAll(ship, skin, done);
            }
        );

    void LoadAll(int ship, int skin, Action<SkinSet[]?> done)
    {
        SkinSet?[] sets = new SkinSet?[VariantCount];
        int left = VariantCount;
        for (int i = 0; i < VariantCount; i++)
        {
            int index = i;
            Load(
                $"sh{ship}/sk{skin}/va{index + 1}",
                Retries,
                set =>
                {
                    sets[index] = set;
                    if (--left == 0)
                        done(sets.Contains(null) ? null : [.. sets.OfType<SkinSet>()]);
                }
            );
        }
    }

    void Load(string name, int retries, Action<SkinSet?> done)
    {
        if (loaded.GetValueOrDefault(name) is { } fromMemory)
            done(fromMemory);
        else if (ReadCached(name) is { } fromDisk)
            done(loaded[name] = fromDisk);
        else
            ServerLink.Read(
                Doors.Skins + name,
                this,
                text =>
                {
                    if (text != null && SkinSet.Parse(text) is { } set)
                    {
                        WriteToCache(name, text);
                        done(loaded[name] = set);
                    }
                    else if (retries > 0)
                        Load(name, retries - 1, done);
                    else
                        done(null);
                }
            );
    }

    static string? ReadVersion() => ReadText(Doors.SkinVersion);

    static SkinSet? ReadCached(string name) => ReadText(name) is { } text ? SkinSet.Parse(text) : null;

    static string? ReadText(string name)
    {
        try
        {
            return File.Exists(FileOf(name)) ? File.ReadAllText(FileOf(name)) : null;
        }
        catch (Exception error) when (error is IOException or UnauthorizedAccessException)
        {
            return null;
        }
    }

    /// <summary>Writes a file to the disk cache. If this fails, the next run downloads it again.</summary>
    static void WriteToCache(string name, string text)
    {
        try
        {
            Directory.CreateDirectory(Folder);
            File.WriteAllText(FileOf(name), text);
        }
        catch (Exception error) when (error is IOException or UnauthorizedAccessException)
        {
            Log.Info($"Cannot cache {name}: {error.Message}");
        }
    }

    /// <summary>Clears the cache in memory, so that the next request reads from disk.</summary>
    public static void Unload() => loaded.Clear();

    /// <summary>Clears memory and disk, so that the next request downloads the current variants.</summary>
    public static void ClearCache()
    {
        Unload();
        if (Directory.Exists(Folder))
            Directory.Delete(Folder, recursive: true);
    }
}
