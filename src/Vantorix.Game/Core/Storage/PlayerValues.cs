namespace Vantorix.Game;

/// <summary>
/// Access to the player's counters and timestamps. Protected counters are encoded one by one, see <see
/// cref="ProtectedData"/>. Plain ones are not, but the save file as a whole is encrypted.
/// </summary>
public static class PlayerValues
{
    internal static int GetProtected(string key, int start = 0) => ProtectedData.Get(key, start);

    internal static void SetProtected(string key, int value) => ProtectedData.Set(key, value);

    internal static int GetPlain(string key, int start = 0) => SaveData.GetInt(key, start);

    internal static void SetPlain(string key, int value) => SaveData.SetInt(key, value);

    public static void WriteTimestamp(string key, DateTime date) => TrustedTime.Instance.WriteTimestamp(key, date);

    /// <summary>Returns <paramref name="defaultValue"/> if the date is missing or unreadable.</summary>
    public static DateTime ReadTimestamp(string key, DateTime defaultValue) =>
        TrustedTime.Instance.ReadTimestamp(key, defaultValue);
}
