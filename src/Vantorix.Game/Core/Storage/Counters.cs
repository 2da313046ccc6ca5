namespace Vantorix.Game;

/// <summary>
/// Access to the player's counters and timestamps. Protected counters are encoded one by one, see <see
/// cref="ProtectedData"/>. Plain ones are not, but the save file as a whole is encrypted.
/// </summary>
public static class Counters
{
    internal static int GetProtected(string key, int start = 0) => ProtectedData.Get(key, start);

    internal static void SetProtected(string key, int value) => ProtectedData.Set(key, value);

    internal static int GetPlain(string key, int start = 0) => SaveData.GetInt(key, start);

    internal static void SetPlain(string key, int value) => SaveData.SetInt(key, value);

    /// <summary>
    /// Adds an entry to the profile log if it is enabled. An error is only logged, so that it never prevents the change
    /// itself.
    /// </summary>
    internal static void ReportToProfileLog(string label, Action<ProfileChangeLog> report)
    {
        if (!ProfileChangeLog.IsEnabled)
            return;
        try
        {
            report(ProfileChangeLog.Instance);
        }
        catch (Exception error)
        {
            Log.Error($"{label}{error}");
        }
    }

    internal static void RequestCloudSave(SaveUploadReason reason) => ProgressSync.RequestSave(true, false, reason);

    public static void WriteTimestamp(string key, DateTime date) => TrustedTime.Instance.WriteTimestamp(key, date);

    /// <summary>Returns <paramref name="defaultValue"/> if the date is missing or unreadable.</summary>
    public static DateTime ReadTimestamp(string key, DateTime defaultValue) =>
        TrustedTime.Instance.ReadTimestamp(key, defaultValue);

    public static int GetWeekOfYear(DateTime date) =>
        System.Globalization.CultureInfo.InvariantCulture.Calendar.GetWeekOfYear(
            date,
            System.Globalization.CalendarWeekRule.FirstDay,
            DayOfWeek.Sunday
        );

    /// <summary>The same as <see cref="SetProtected"/>, with the arguments the other way round.</summary>
    public static void WriteCode(int value, string key) => SetProtected(key, value);

    /// <summary>The same as <see cref="GetProtected"/>.</summary>
    public static int ReadCode(string key) => GetProtected(key);
}
