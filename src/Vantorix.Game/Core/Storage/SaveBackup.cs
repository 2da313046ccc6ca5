namespace Vantorix.Game;

/// <summary>
/// The save data from before the last deliberate replacement. A single undo step, which can itself be undone.
/// </summary>
static class SaveBackup
{
    const string Key = "encData3Before";

    public static bool Exists => SavedValues.GetString(Key) != "";

    public static void StoreBackup(string? data = null)
    {
        SavedValues.SetString(Key, SaveEncryption.Encrypt(data ?? SaveData.ToText()));
        SavedValues.Save();
    }

    /// <summary>
    /// Replaces the save data and keeps a backup. Returns false and changes nothing if <paramref name="data"/> cannot
    /// be read.
    /// </summary>
    public static bool Replace(string data)
    {
        string previous = SaveData.ToText();
        if (!SaveData.ReplaceFromText(data))
            return false;
        StoreBackup(previous);
        return true;
    }

    /// <summary>Swaps the backup with the current data. Returns false if there is no backup.</summary>
    public static bool Restore() =>
        SaveEncryption.Decrypt(SavedValues.GetString(Key)) is { Length: > 0 } earlier && Replace(earlier);
}
