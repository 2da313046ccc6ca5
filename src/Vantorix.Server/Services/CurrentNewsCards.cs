using System.Text.Json;

namespace Vantorix.Server;

/// <summary>
/// The operator's news cards for today. Their images are addressed by content, so that a game downloads each only once.
/// </summary>
public sealed class CurrentNewsCards(SettingsFiles files, ServerOptions options, ServerClock clock)
{
    const string Folder = "Pictures";

    /// <summary>Content names by file name, valid until the file changes.</summary>
    readonly Dictionary<string, (DateTime Changed, string Content)> cachedImages = [];

    /// <summary>Paths by content name.</summary>
    readonly Dictionary<string, string> imageFiles = [];

    public string ToJson()
    {
        DateOnly today = DateOnly.FromDateTime(clock.UtcNow);
        lock (cachedImages)
        {
            return JsonSerializer.Serialize(
                files
                    .Get<NewsCards>()
                    .Where(card => card.IsShownOn(today))
                    .Select(card => card.WithPicture(ContentNameOf(card.Picture)))
            );
        }
    }

    /// <summary>Returns null if no card shows this image.</summary>
    public string? FileOf(string content)
    {
        lock (cachedImages)
            return imageFiles.GetValueOrDefault(content);
    }

    /// <summary>
    /// Returns the content name of an image, which is a hash of its file. Returns an empty text if games could not show
    /// it.
    /// </summary>
    string ContentNameOf(string name)
    {
        if (name == "")
            return "";
        string file = Path.Combine(options.Folder, SettingsFiles.Folder, Folder, Path.GetFileName(name));
        DateTime changed = File.GetLastWriteTimeUtc(file);
        if (cachedImages.TryGetValue(name, out (DateTime Changed, string Content) cached) && cached.Changed == changed)
            return cached.Content;
        string content = "";
        try
        {
            byte[] picture = File.ReadAllBytes(file);
            if (NewsPicture.IsValid(picture))
            {
                content = NewsPicture.HashOf(picture);
                imageFiles[content] = file;
            }
            else
            {
                int maxMegabytes = NewsPicture.MaxBytes >> 20;
                files.Warn(
                    $"{Folder}/{name} must be a PNG file of at most {NewsPicture.MaxSidePixels} pixels a side and {maxMegabytes} MB. Its card is shown without it."
                );
            }
        }
        catch (Exception error) when (error is IOException or UnauthorizedAccessException)
        {
            files.Warn($"{Folder}/{name} cannot be read, so its card is shown without it: {error.Message}");
        }
        cachedImages[name] = (changed, content);
        return content;
    }
}
