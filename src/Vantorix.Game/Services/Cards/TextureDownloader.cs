namespace Vantorix.Game;

/// <summary>Pictures that come from the server, by their content. They are kept on the disk, and forgotten when a month has not asked for them.</summary>
public static class TextureDownloader
{
    const string Ending = ".svg";
    static readonly TimeSpan Kept = TimeSpan.FromDays(30), Grain = TimeSpan.FromDays(1), Patience = TimeSpan.FromSeconds(20);

    static string Folder => Path.Combine(Prefs.Folder, "cards");

    /// <summary>None as long as it is not here.</summary>
    public static Sprite? Find(string picture) => picture != "" && Path.Combine(Folder, picture) is var place && File.Exists(place + Ending) ? Sprite.Load(place) : null;

    /// <summary>Brings it if it is not here. Whoever asks hears that it is: it may have come since he looked.</summary>
    public static void Load(string picture, Component asker, Action came)
    {
        string folder = Folder;
        if (picture.Length != 64 || !picture.All(char.IsAsciiHexDigitLower))
            return;
        _ = Task.Run(async () =>
        {
            if (!IsHere(folder, picture) && !await Bring(folder, picture).ConfigureAwait(false))
                return;
            World.RunOnMainThread(() =>
            {
                if (asker.IsAlive())
                    came();
            });
        });
    }

    static async Task<bool> Bring(string folder, string picture)
    {
        byte[]? png = await ServerLink.Send(HttpMethod.Get, $"{Doors.Cards}/{picture}", null, [], Patience).ConfigureAwait(false);
        return png != null && CardPicture.IsSound(png) && CardPicture.NameOf(png) == picture && Keep(folder, picture, png);
    }

    static bool IsHere(string folder, string picture)
    {
        FileInfo file = new(Path.Combine(folder, picture + Ending));
        try
        {
            if (file.Exists && DateTime.UtcNow - file.LastWriteTimeUtc > Grain)
                file.LastWriteTimeUtc = DateTime.UtcNow;
        }
        catch (Exception error) when (error is IOException or UnauthorizedAccessException)
        {
            // It is only forgotten earlier.
        }
        return file.Exists;
    }

    /// <summary>In a drawing of its own, as the game shows all pictures: it fills a card, whatever its sides are.</summary>
    static bool Keep(string folder, string picture, byte[] png)
    {
        string file = Path.Combine(folder, picture + Ending), half = $"{file}.{Environment.ProcessId}-{Environment.CurrentManagedThreadId}";
        try
        {
            Directory.CreateDirectory(folder);
            File.WriteAllText(half, $"""
                <svg xmlns="http://www.w3.org/2000/svg" xmlns:xlink="http://www.w3.org/1999/xlink" width="480" height="270">
                <image width="480" height="270" preserveAspectRatio="xMidYMid slice" xlink:href="data:image/png;base64,{Convert.ToBase64String(png)}"/></svg>
                """);
            File.Move(half, file, overwrite: true);
            foreach (string old in Directory.GetFiles(folder).Where(static old => DateTime.UtcNow - File.GetLastWriteTimeUtc(old) > Kept))
                File.Delete(old);
            return true;
        }
        catch (Exception error) when (error is IOException or UnauthorizedAccessException)
        {
            // On Windows two who bring the same one stand in each other's way.
            if (File.Exists(file))
                return true;
            Log.Warning("The picture of a card cannot be kept: " + error.Message);
            return false;
        }
    }
}
