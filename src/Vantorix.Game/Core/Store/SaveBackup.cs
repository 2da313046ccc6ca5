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

    /// <summary>False when there is nothing to go back to.</summary>
    public static bool Restore()
    {
        if (MGCryptography.Decrypt(Prefs.GetString(Key)) is not { Length: > 0 } earlier)
            return false;
        Keep();
        return MGEncryptedData.SetDataString(earlier);
    }
}
