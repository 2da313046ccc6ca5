namespace Vantorix.Game;

/// <summary>
/// The save data from before the last deliberate replacement. A single undo step, which can itself be undone.
/// </summary>
static class SaveBackup
{
    const string Key = "encData3Before";

    public static bool Exists => Prefs.GetString(Key) != "";

    public static void Keep(string? data = null)
    {
        Prefs.SetString(Key, MGCryptography.Encrypt(data ?? MGEncryptedData.GetDataString()));
        Prefs.Save();
    }

    /// <summary>
    /// Replaces the save data and keeps a backup. Returns false and changes nothing if <paramref name="data"/> cannot
    /// be read.
    /// </summary>
    public static bool Replace(string data)
    {
        string previous = MGEncryptedData.GetDataString();
        if (!MGEncryptedData.SetDataString(data))
            return false;
        Keep(previous);
        return true;
    }

    /// <summary>Swaps the backup with the current data. Returns false if there is no backup.</summary>
    public static bool Restore() =>
        MGCryptography.Decrypt(Prefs.GetString(Key)) is { Length: > 0 } earlier && Replace(earlier);
}
