namespace Vantorix.Game;

/// <summary>
/// Images from the server, identified by a hash of their content. They are cached on disk and deleted after a month
/// without use.
/// </summary>
public static class ImageDownloader
{
    const string FileExtension = ".svg";
    const int HashLength = 64;
    static readonly TimeSpan MaxUnusedAge = TimeSpan.FromDays(30);

    /// <summary>
    /// The time of a file tells when its image was last used. To save writes, it is only updated once it is this old.
    /// </summary>
    static readonly TimeSpan TouchInterval = TimeSpan.FromDays(1);
    static readonly TimeSpan DownloadTimeout = TimeSpan.FromSeconds(20);

    static string Folder => Path.Combine(SavedValues.Folder, "cards");

    /// <summary>Returns null until the image has been downloaded.</summary>
    public static Sprite? Find(string imageHash)
    {
        if (imageHash == "")
            return null;
        string path = Path.Combine(Folder, imageHash);
        return File.Exists(path + FileExtension) ? Sprite.Load(path) : null;
    }

    /// <summary>Downloads the image unless it is cached.</summary>
    /// <param name="onReady">
    /// Called once the image is in the cache, even if it already was, because it may have arrived since the caller last
    /// looked. Never called if the download fails.
    /// </param>
    public static void Download(string imageHash, Component requester, Action onReady)
    {
        string folder = Folder;
        bool isValid = imageHash.Length == HashLength && imageHash.All(char.IsAsciiHexDigitLower);
        if (!isValid)
            return;
        _ = Task.Run(async () =>
        {
            if (!TouchIfCached(folder, imageHash) && !await DownloadToCache(folder, imageHash).ConfigureAwait(false))
                return;
            World.RunOnMainThread(() =>
            {
                if (requester.Exists())
                    onReady();
            });
        });
    }

    static async Task<bool> DownloadToCache(string folder, string imageHash)
    {
        byte[]? png = await ServerLink
            .Send(HttpMethod.Get, $"{ServerEndpoints.NewsCards}/{imageHash}", null, [], DownloadTimeout)
            .ConfigureAwait(false);
        return png != null
            && NewsPicture.IsValid(png)
            && NewsPicture.CalculateHash(png) == imageHash
            && WriteToCache(folder, imageHash, png);
    }

    /// <summary>Returns whether the image is cached. If so, it counts as used today.</summary>
    static bool TouchIfCached(string folder, string imageHash)
    {
        FileInfo file = new(Path.Combine(folder, imageHash + FileExtension));
        try
        {
            if (file.Exists && DateTime.UtcNow - file.LastWriteTimeUtc > TouchInterval)
                file.LastWriteTimeUtc = DateTime.UtcNow;
        }
        catch (Exception error) when (error is IOException or UnauthorizedAccessException)
        {
            // Harmless: the image is only deleted earlier.
        }
        return file.Exists;
    }

    /// <summary>
    /// Stores the image inside an SVG, because the game only draws these. It is cropped to fill a card, whatever its
    /// proportions.
    /// </summary>
    static bool WriteToCache(string folder, string imageHash, byte[] png)
    {
        string file = Path.Combine(folder, imageHash + FileExtension);
        string link = "data:image/png;base64," + Convert.ToBase64String(png);
        string temporaryFile = $"{file}.{Environment.ProcessId}-{Environment.CurrentManagedThreadId}";
        try
        {
            Directory.CreateDirectory(folder);
            File.WriteAllText(
                temporaryFile,
                $"""
                <svg xmlns="http://www.w3.org/2000/svg" xmlns:xlink="http://www.w3.org/1999/xlink" width="480" height="270">
                <image width="480" height="270" preserveAspectRatio="xMidYMid slice" xlink:href="{link}"/></svg>
                """
            );
            File.Move(temporaryFile, file, overwrite: true);
            DeleteUnusedImages(folder);
            return true;
        }
        catch (Exception error) when (error is IOException or UnauthorizedAccessException)
        {
            // On Windows, this fails if another download is storing the same image at that moment.
            if (File.Exists(file))
                return true;
            Log.Warning("Cannot cache the image of a news card: " + error.Message);
            return false;
        }
    }

    static void DeleteUnusedImages(string folder)
    {
        foreach (string file in Directory.GetFiles(folder))
        {
            if (DateTime.UtcNow - File.GetLastWriteTimeUtc(file) > MaxUnusedAge)
                File.Delete(file);
        }
    }
}
