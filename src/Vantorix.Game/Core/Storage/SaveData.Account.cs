namespace Vantorix.Game;

// The format in which each account's save file was last written. Every request tells it to the server.
public sealed partial class SaveData
{
    public static void SetLoginId(string value) => CurrentPlayer.LoginId = value;

    /// <param name="accountId">Null or empty for the current player.</param>
    public static string GetLastSaveFormatKey(string? accountId = null) =>
        "lastVersion" + (string.IsNullOrEmpty(accountId) ? CurrentPlayer.LoginId : accountId);

    public static int GetLastSaveFormat() => GetOrAddDefault(openStore?.IntByKey, GetLastSaveFormatKey(), 0, "GetInt");

    public static void SetLastSaveFormat(int value, string? accountId = null)
    {
        if (openStore == null)
            Log.Error("Cannot store the save format, because the player's data is not open");
        else
            openStore.IntByKey[GetLastSaveFormatKey(accountId)] = value;
    }

    public static void StoreCurrentSaveFormat(string? accountId = null) => SetLastSaveFormat(SaveFormat, accountId);
}
