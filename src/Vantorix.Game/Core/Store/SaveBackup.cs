namespace Vantorix.Game;

/// <summary>The player's data as they were before somebody replaced them on purpose: one step back, which the next one can take again.</summary>
static class SaveBackup
{
    const string Key = "encData3Before";

    public static bool Exists => Prefs.GetString(Key) != "";

    public static void Keep(string? data = null)
    {
        Prefs.SetString(Key, MGCryptography.Encrypt(data ?? MGEncryptedData.GetDataString()));
        Prefs.Save();
    }

    /// <summary>False when the new data cannot be read: then all stays as it was, the earlier data too.</summary>
    public static bool Replace(string data)
    {
        string before = MGEncryptedData.GetDataString();
        if (!MGEncryptedData.SetDataString(data))
            return false;
        Keep(before);
        return true;
    }

    /// <summary>False when there is nothing to go back to.</summary>
    public static bool Restore() => MGCryptography.Decrypt(Prefs.GetString(Key)) is { Length: > 0 } earlier && Replace(earlier);
}
