namespace Vantorix.Game;

// Analytics events that depend on totals since the installation, or on how often something has happened.
public partial class AnalyticsManager
{
    const string CrystalSpendingCountKey = "CountSpendCrystal";
    const string NonPayingSpenderReportedKey = "NotInapp7Day";
    const string LastReportedLevelKey = "lastLevelUp";

    static readonly int[] ReportedCrystalSpendingCounts = [.. Enumerable.Range(2, 9), 15, 20, 25, 30, 35, 40];
    static readonly int[] LevelsWithTotals = [10, 15, 20, 30, 40, 50, 60, 70, 80, 90, 100, 110, 120, 130, 140, 150];

    public void ReportSessionStart() => TrackAtCount("AFSessionStart", 3, "new_session_start");

    public void ReportLosingShip(int level, int ship)
    {
        RecordEvent("SpaceshipLoseCampaign", ("Level", level), ("TypeShip", ship));
        TrackAtCount("AFShipLose", 3, "new_ship_lose_campaign");
    }

    /// <summary>Reports a new level, unless a higher one was already reported.</summary>
    public void ReportNewLevel(int level)
    {
        if (level < SaveData.GetInt(LastReportedLevelKey))
            return;
        RecordEvent("level_up", ("level", level));
        SaveData.SetInt(LastReportedLevelKey, level);
    }

    public void ReportCrystalsSpent(CrystalUse use, int amount)
    {
        RecordEvent("Spend_Crystal", ("Chanel", use), ("Value", amount));
        CountEarlyCrystalSpending();
        ReportNonPayingSpender();
    }

    /// <summary>
    /// Counts how often the player spends crystals in the first days, and reports some of the counts.
    /// </summary>
    void CountEarlyCrystalSpending()
    {
        const int LastCountedDay = 9;
        if (PlayHistory.GetDaysPlayed() > LastCountedDay)
            return;
        int count = IncrementCount(CrystalSpendingCountKey);
        if (ReportedCrystalSpendingCounts.Contains(count))
            RecordAndTrack("Spend_Crystal_" + count);
    }

    /// <summary>
    /// Reports once that the player still spends crystals after seven days, although he has never bought anything.
    /// </summary>
    void ReportNonPayingSpender()
    {
        const int FirstReportDay = 8;
        bool isReported = SavedValues.GetInt(NonPayingSpenderReportedKey) != 0;
        if (PlayHistory.GetDaysPlayed() < FirstReportDay || SpendingTotals.Dollars > 0 || isReported)
            return;
        RecordAndTrack("Spend_Crystal_NotInapp7");
        SavedValues.SetInt(NonPayingSpenderReportedKey, 1);
    }

    public void ReportTotalsAtLevel(int campaignLevel)
    {
        if (!LevelsWithTotals.Contains(campaignLevel))
            return;
        RecordAttributionEvent("user_iap_values" + campaignLevel, "af_quantity", SpendingTotals.Dollars);
        RecordAttributionEvent("user_ads_values" + campaignLevel, "af_quantity", FreeRewardReports.TakenCount);
    }

    internal static int IncrementCount(string key)
    {
        int count = SavedValues.GetInt(key) + 1;
        SavedValues.SetInt(key, count);
        return count;
    }

    /// <summary>
    /// Counts the calls for a key, and sends an event when the given count is reached. Its name ends with the count.
    /// </summary>
    static void TrackAtCount(string key, int count, string name)
    {
        bool isCountPassed = SavedValues.GetInt(key) > count;
        if (!isCountPassed && IncrementCount(key) == count)
            Attribution.Track(name + count);
    }

    /// <summary>
    /// Sends an event to the analytics and to the services that tell which advert brought the player.
    /// </summary>
    internal void RecordAndTrack(string name)
    {
        RecordEvent(name);
        Attribution.Track(name);
    }
}
