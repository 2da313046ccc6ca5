namespace Vantorix.Game;

// The version of the store that each account used last. Every request tells it to the server.
public sealed partial class SaveData
{
    public static void SetPlayerId(string value) => CurrentPlayer.Id = value;

    /// <param name="accountId">Null or empty for the current player.</param>
    public static string GetLastVersionKey(string? accountId = null) =>
        "lastVersion" + (string.IsNullOrEmpty(accountId) ? CurrentPlayer.Id : accountId);

    public static int GetLastVersion() => GetOrAddDefault(openStore?.IntByKey, GetLastVersionKey(), 0, "GetInt");

    public static void SetLastVersion(int value, string? accountId = null)
    {
        if (openStore == null)
            Log.Error("Cannot store the last version, because the player's data is not open");
        else
            openStore.IntByKey[GetLastVersionKey(accountId)] = value;
    }

    public static void ResetLastVersion(string? accountId = null) => SetLastVersion(SecurityVersion, accountId);
}
