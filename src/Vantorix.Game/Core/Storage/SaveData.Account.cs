namespace Vantorix.Game;

public sealed partial class SaveData
{
    public static void SetPlayerId(string value) => CurrentPlayer.Id = value;

    /// <summary>Returns the key for the version of the store that the account used last.</summary>
    public static string GetLastVersionKey(string? accountId = null) =>
        "lastVersion" + (string.IsNullOrEmpty(accountId) ? CurrentPlayer.Id : accountId);

    public static int GetLastVersion() => ReadOrAddDefault(openStore?.IntByKey, GetLastVersionKey(), 0, "GetInt");

    public static void SetLastVersion(int value, string? accountId = null)
    {
        if (openStore == null)
            Log.Error("Cannot store the last version, because the player's data is not open");
        else
            openStore.IntByKey[GetLastVersionKey(accountId)] = value;
    }

    public static void ResetLastVersion(string? accountId = null) => SetLastVersion(SecurityVersion, accountId);
}
