using System.Globalization;

namespace Vantorix.Game;

/// <summary>Dates stored as readable texts, to the second.</summary>
public static class DataTimeUtils
{
    const string Suffix = "date", Format = "yyyyMMddHHmmss";

    public static void SetDate(string key, DateTime utcDate) => MGEncryptedData.SetString(key + Suffix, utcDate.ToString_yyyyMMddHHmmss());

    /// <summary>A date that was never set becomes now.</summary>
    public static DateTime GetDate(string key)
    {
        if (!DateTime.TryParseExact(MGEncryptedData.GetString(key + Suffix), Format, CultureInfo.InvariantCulture, DateTimeStyles.None, out _))
            SetDate(key, AsynDateTime.GoogleNow);
        return DateTime.ParseExact(MGEncryptedData.GetString(key + Suffix), Format, CultureInfo.InvariantCulture);
    }
}

/// <summary>The dates in the schedules of tournaments.</summary>
public static class DateTimeUtils
{
    /// <summary>From "2021/3/7" and "9:05:00", as UTC.</summary>
    public static DateTime ConvertToFullDateTime(string dateStr, string timeStr)
    {
        int[] date = dateStr.ToIntArray('/'), time = timeStr.ToIntArray(':');
        return new DateTime(date[0], date[1], date[2], time[0], time[1], time[2], DateTimeKind.Utc);
    }

    public static string ConvertOnlyTimeToString(DateTime dateTime) => dateTime.ToString("HH:mm:ss", CultureInfo.InvariantCulture);
}
