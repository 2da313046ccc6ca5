namespace Vantorix.Game;

// Totals since the installation, and the analytics events that depend on them.
public partial class AnalyticsManager
{
    const string VideosKey = "NewTotalVideo";
    const string CrystalSpendsKey = "CountSpendCrystal";
    const string SpenderReportedKey = "NotInapp7Day";
    const string LastLevelKey = "lastLevelUp";

    static readonly int[] VideoMarks = [.. Enumerable.Range(7, 14), 25, 30, 35, 40, 45, 50];
    static readonly int[] CrystalMarks = [.. Enumerable.Range(2, 9), 15, 20, 25, 30, 35, 40];
    static readonly int[] LevelMarks = [10, 15, 20, 30, 40, 50, 60, 70, 80, 90, 100, 110, 120, 130, 140, 150];

    public int GetTotalGoldSpend() => DecodeData.Get(SaveKeys.TOTAL_GOLD_SPEND);

    public int GetTotalCrystalSpend() => DecodeData.Get(SaveKeys.TOTAL_CRYSTAL_SPEND);

    public void SetTotalGoldSpend(int amount) => Add(SaveKeys.TOTAL_GOLD_SPEND, amount);

    public void SetTotalCrystalSpend(int amount) => Add(SaveKeys.TOTAL_CRYSTAL_SPEND, amount);

    static void Add(string key, int amount) => DecodeData.Set(key, DecodeData.Get(key).AddSaturated(amount));

    static int Count(string key)
    {
        int count = Prefs.GetInt(key) + 1;
        Prefs.SetInt(key, count);
        return count;
    }

    /// <summary>
    /// Sends an event to the analytics and to the services that tell which advert brought the player.
    /// </summary>
    void SendAndTrack(string name)
    {
        Send(name);
        Attribution.Track(name);
    }

    /// <summary>Counts the calls for a key, and sends the event only at the given count.</summary>
    static void TrackAtCount(string key, int count, string name)
    {
        if (Prefs.GetInt(key) <= count && Count(key) == count)
            Attribution.Track(name);
    }

    public void SessionStart() => TrackAtCount("AFSessionStart", 3, "new_session_start3");

    public void UseSpaceshipLoseCampaign(int level, int ship)
    {
        Send("SpaceshipLoseCampaign", ("Level", level), ("TypeShip", ship));
        TrackAtCount("AFShipLose", 3, "new_ship_lose_campaign3");
    }

    public void DailyTaskDone(int task)
    {
        Send("DailyTaskDone", ("Taskid", task));
        TrackAtCount("AFDailyTaskDone", 2, "new_dailytask2");
    }

    /// <summary>Reports a new level, unless a higher one was already reported.</summary>
    public void LogEvent_LevelUp(int level)
    {
        if (level < MGEncryptedData.GetInt(LastLevelKey))
            return;
        Send("level_up", ("level", level));
        MGEncryptedData.SetInt(LastLevelKey, level);
    }

    public void VideoWatched(PlacementName placement)
    {
        // Gifts in the shop can be taken without a popup. Those do not count as accepted offers.
        if (offers.Remove(placement))
            WatchVideoSegment.OnVideoWatched();
        if (ItemManager.GetDayTotalPlay() <= 1)
            Add(SaveKeys.VIDEO_WATCHED_FIRSTDAY, 1);
        Send("Video_Done", ("VideoPosDone", placement));
        int count = Count(VideosKey);
        if (VideoMarks.Contains(count))
        {
            Send("New_Video_Done_" + count);
            Attribution.Track("new_video_done_" + count);
        }
        Send("New_Video_Done_Count", ("NVideo_Count", count));
        SendAttribution("new_video_done_count", "af_video_done", count);
    }

    public void SpendCrystal(SpendCrystal channel, int amount)
    {
        Send("Spend_Crystal", ("Chanel", channel), ("Value", amount));
        const int LastCountedDay = 9;
        const int NoPurchaseReportDay = 8;
        int days = ItemManager.GetDayTotalPlay();
        if (days <= LastCountedDay)
        {
            int count = Count(CrystalSpendsKey);
            if (CrystalMarks.Contains(count))
                SendAndTrack("Spend_Crystal_" + count);
        }
        bool isReported = Prefs.GetInt(SpenderReportedKey) != 0;
        if (days < NoPurchaseReportDay || GetUserValueIAP() > 0 || isReported)
            return;
        SendAndTrack("Spend_Crystal_NotInapp7");
        Prefs.SetInt(SpenderReportedKey, 1);
    }

    public void SendUserValues(int campaignLevel)
    {
        if (!LevelMarks.Contains(campaignLevel))
            return;
        SendAttribution("user_iap_values" + campaignLevel, "af_quantity", GetUserValueIAP());
        SendAttribution("user_ads_values" + campaignLevel, "af_quantity", Prefs.GetInt(VideosKey));
    }
}
