namespace Vantorix.Game;

/// <summary>
/// Downloads skin variants from the server and caches them on disk until the server has another version.
/// </summary>
public sealed class SkinVariantDownloader : PersistentSingleton<SkinVariantDownloader>
{
    public const int VariantCount = 10;
    const int MaxRetries = 3;

    /// <summary>The cache in memory, by name.</summary>
    static readonly Dictionary<string, SkinVariantSet> loadedSets = [];

    static SkinVariantDownloader() => World.OnReset(ClearMemory);

    /// <summary>
    /// Loads all variants of a skin, in order. Calls back once, with null if any of them could not be loaded.
    /// </summary>
    public void LoadVariants(int ship, int skin, Action<SkinVariantSet[]?> onLoaded) =>
        ServerLink.RequestText(
            ServerEndpoints.SkinVariants + ServerEndpoints.SkinVariantVersion,
            this,
            version =>
            {
                // If the server does not answer, the cached variants are still good.
                if (version != null && version != ReadVersion())
                {
                    ClearCache();
                    WriteToCache(ServerEndpoints.SkinVariantVersion, version);
                }
                LoadAllSets(ship, skin, onLoaded);
            }
        );

    void LoadAllSets(int ship, int skin, Action<SkinVariantSet[]?> onLoaded)
    {
        SkinVariantSet?[] sets = new SkinVariantSet?[VariantCount];
        int missingCount = VariantCount;
        for (int i = 0; i < VariantCount; i++)
        {
            int index = i;
            LoadSet(
                $"sh{ship}/sk{skin}/va{index + 1}",
                set =>
                {
                    sets[index] = set;
                    missingCount--;
                    if (missingCount == 0)
                        onLoaded(sets.Contains(null) ? null : [.. sets.OfType<SkinVariantSet>()]);
                }
            );
        }
    }

    /// <summary>Looks for the set in memory, then on disk, and then on the server.</summary>
    void LoadSet(string name, Action<SkinVariantSet?> onLoaded)
    {
        if (loadedSets.TryGetValue(name, out SkinVariantSet? fromMemory))
        {
            onLoaded(fromMemory);
            return;
        }
        if (ReadCached(name) is { } fromDisk)
        {
            loadedSets[name] = fromDisk;
            onLoaded(fromDisk);
            return;
        }
        DownloadSet(name, MaxRetries, onLoaded);
    }

    void DownloadSet(string name, int retries, Action<SkinVariantSet?> onLoaded) =>
        ServerLink.RequestText(
            ServerEndpoints.SkinVariants + name,
            this,
            text =>
            {
                if (text != null && SkinVariantSet.Parse(text) is { } set)
                {
                    WriteToCache(name, text);
                    loadedSets[name] = set;
                    onLoaded(set);
                }
                else if (retries > 0)
                {
                    DownloadSet(name, retries - 1, onLoaded);
                }
                else
                {
                    onLoaded(null);
                }
            }
        );

    static string Folder => Path.Combine(SavedValues.Folder, "SkinSets");

    static string GetFilePath(string name) => Path.Combine(Folder, name.Replace('/', '-') + ".json");

    static string? ReadVersion() => ReadText(ServerEndpoints.SkinVariantVersion);

    static SkinVariantSet? ReadCached(string name) => ReadText(name) is { } text ? SkinVariantSet.Parse(text) : null;

    static string? ReadText(string name)
    {
        try
        {
            return File.Exists(GetFilePath(name)) ? File.ReadAllText(GetFilePath(name)) : null;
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
            File.WriteAllText(GetFilePath(name), text);
        }
        catch (Exception error) when (error is IOException or UnauthorizedAccessException)
        {
            Log.Info($"Cannot cache {name}: {error.Message}");
        }
    }

    /// <summary>Clears the cache in memory, so that the next request reads from disk.</summary>
    public static void ClearMemory() => loadedSets.Clear();

    /// <summary>Clears memory and disk, so that the next request downloads the current variants.</summary>
    public static void ClearCache()
    {
        ClearMemory();
        if (Directory.Exists(Folder))
            Directory.Delete(Folder, recursive: true);
    }
}
