using System.Text.Json;

namespace Vantorix.Server;

/// <summary>
/// The operator's news cards for today, and their pictures. The address of a picture contains a hash of its file. So a
/// game needs to download it only once, and notices when it has changed.
/// </summary>
public sealed class CurrentNewsCards(SettingsFiles files, ServerOptions options, ServerClock clock)
{
    const string PictureFolder = "Pictures";

    /// <summary>Hash of each picture by file name, valid until the file changes.</summary>
    readonly Dictionary<string, (DateTime Changed, string Hash)> hashesByName = [];

    /// <summary>Path of each picture by hash.</summary>
    readonly Dictionary<string, string> pathsByHash = [];

    /// <summary>Returns today's cards, in the form in which games read them.</summary>
    public string ToJson()
    {
        DateOnly today = DateOnly.FromDateTime(clock.UtcNow);
        lock (hashesByName)
        {
            return JsonSerializer.Serialize(
                files
                    .Get<NewsCards>()
                    .Where(card => card.IsShownOn(today))
                    .Select(card => card.WithPicture(GetHash(card.Picture)))
            );
        }
    }

    /// <summary>Warns the operator of mistakes now, instead of when the first game asks for the cards.</summary>
    public void Check() => ToJson();

    /// <summary>Returns the path of a picture, or null if no card shows one with this hash.</summary>
    public string? FindFile(string hash)
    {
        lock (hashesByName)
            return pathsByHash.GetValueOrDefault(hash);
    }

    /// <summary>Returns the hash of a picture, or an empty text if there is none that games can show.</summary>
    string GetHash(string name)
    {
        if (name == "")
            return "";
        string path = Path.Combine(options.Folder, SettingsFiles.FolderName, PictureFolder, Path.GetFileName(name));
        DateTime changed = File.GetLastWriteTimeUtc(path);
        if (hashesByName.TryGetValue(name, out (DateTime Changed, string Hash) cached) && cached.Changed == changed)
            return cached.Hash;
        string hash = "";
        if (TryReadPicture(name, path) is { } picture)
        {
            hash = NewsPicture.CalculateHash(picture);
            pathsByHash[hash] = path;
        }
        hashesByName[name] = (changed, hash);
        return hash;
    }

    /// <summary>Reads a picture. If games cannot show it, warns the operator and returns null.</summary>
    byte[]? TryReadPicture(string name, string path)
    {
        try
        {
            byte[] picture = File.ReadAllBytes(path);
            if (NewsPicture.IsValid(picture))
                return picture;
            int maxMegabytes = NewsPicture.MaxBytes >> 20;
            files.Warn(
                $"{PictureFolder}/{name} must be a PNG file of at most {NewsPicture.MaxSidePixels} pixels a side and {maxMegabytes} MB. Its card is shown without it."
            );
        }
        catch (Exception error) when (error is IOException or UnauthorizedAccessException)
        {
            files.Warn($"{PictureFolder}/{name} cannot be read, so its card is shown without it: {error.Message}");
        }
        return null;
    }
}
