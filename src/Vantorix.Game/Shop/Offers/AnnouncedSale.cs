namespace Vantorix.Game;

/// <summary>The sale that the server has announced, and the days of the monthly one.</summary>
public static class AnnouncedSale
{
    public static int FirstMonthlyDay = 9;
    public static int LastMonthlyDay = 16;
    public static bool IsRunning;
    public static DateTime StartTime;

    /// <summary>The sale that the server announced in this run.</summary>
    public static SaleAnnouncement? Details;
}
