namespace Vantorix.Game;

// Access to the player's counters. GetEncoded and SetEncoded use DecodeData, which encodes each number. GetStored and
// SetStored keep plain numbers in the encrypted save file.
public partial class ItemManager
{
    static int GetEncoded(string key, int start = 0) => DecodeData.Get(key, start);

    static void SetEncoded(string key, int value) => DecodeData.Set(key, value);

    static int GetStored(string key, int start = 0) => MGEncryptedData.GetInt(key, start);

    static void SetStored(string key, int value) => MGEncryptedData.SetInt(key, value);

    /// <summary>
    /// Adds an entry to the profile log if it is enabled. An error is only logged, so that it never prevents the change
    /// itself.
    /// </summary>
    static void Report(string label, Action<UpdateProfileBehaviour> report)
    {
        if (!UpdateProfileBehaviour.ENABLED)
            return;
        try
        {
            report(UpdateProfileBehaviour.instance);
        }
        catch (Exception error)
        {
            Log.Error($"{label}{error}");
        }
    }

    static void SaveToCloud(SendSaveReason reason) => SyncGameManager.SaveBatchData(true, false, reason);

    public static void WriteTimestamp(string key, DateTime date) => TrustedTime.Instance.WriteTimeStamp(key, date);

    /// <summary>Returns <paramref name="otherwise"/> if the date is missing or unreadable.</summary>
    public static DateTime ReadTimestamp(string key, DateTime otherwise) =>
        TrustedTime.Instance.ReadTimeStamp(key, otherwise);

    public static int GetNumberWeekOfYear(DateTime date) =>
        System.Globalization.CultureInfo.InvariantCulture.Calendar.GetWeekOfYear(
            date,
            System.Globalization.CalendarWeekRule.FirstDay,
            DayOfWeek.Sunday
        );

    public static void WriteCode(int value, string key) => SetEncoded(key, value);

    public static int ReadCode(string key) => GetEncoded(key);
}
