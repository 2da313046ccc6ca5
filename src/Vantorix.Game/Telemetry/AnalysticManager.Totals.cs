/*
 * Keeps running totals and occurrence counters in storage and sends events when a counter or level
 * hits a chosen value. Gold, crystal and purchase totals pass through Add into DecodeData, while
 * occurrences pass through Count into Prefs. SendAt and the mark arrays compare the new count with
 * fixed numbers. VideoWatched advances the counter that SendUserValues later reads, so both must
 * keep using the same key.
 */
namespace Vantorix.Game;

// Sums over the whole installation, and the events that depend on them.
public partial class AnalysticManager
{
    /// <summary>
    /// The counts are stored under these names, so a renamed key would leave the old count behind.
    /// </summary>
    const string VideosKey = "NewTotalVideo", CrystalSpendsKey = "CountSpendCrystal";

    /// <summary>
    /// Range takes a start and a length, so this part yields 7 to 20.
    /// </summary>
    static readonly int[] VideoMarks = [.. Enumerable.Range(7, 14), 25, 30, 35, 40, 45, 50];
    /// <summary>
    /// Range(2, 9) yields 2 to 10, so the first spend sends no numbered event.
    /// </summary>
    static readonly int[] CrystalMarks = [.. Enumerable.Range(2, 9), 15, 20, 25, 30, 35, 40];
    static readonly int[] LevelMarks = [10, 15, 20, 30, 40, 50, 60, 70, 80, 90, 100, 110, 120, 130, 140, 150];

    static readonly string[]
        Under5 = ["crystal3", "startpack3sub", "piggybank1", "spaceship4", "crystal199", "spaceship5", "bosspack5", "goldpack499sale", "spaceship5sale", "subgold", "piggybank2", "bosspack25"],
        At10 = ["subcrystal", "piggybank3", "flashstone", "ticket10", "ball12000bestsale", "battlepass999", "subbattle", "crystal4", "mythicalx3", "1000clangold", "spaceship7"];

    public int GetTotalGoldSpend() => DecodeData.Get(GAMESTATE.TOTAL_GOLD_SPEND);
    public int GetTotalCrystalSpend() => DecodeData.Get(GAMESTATE.TOTAL_CRYSTAL_SPEND);

    /// <summary>The prices of everything bought, in whole dollars.</summary>
    public int GetUserValueIAP() => DecodeData.Get(GAMESTATE.USER_VALUE_IAP);

    /// <summary>
    /// Adds to the stored total instead of replacing it, as do the next two methods: with 100
    /// stored, an amount of 50 gives 150.
    /// </summary>
    public void SetTotalGoldSpend(int amount) => Add(GAMESTATE.TOTAL_GOLD_SPEND, amount);
    public void SetTotalCrystalSpend(int amount) => Add(GAMESTATE.TOTAL_CRYSTAL_SPEND, amount);
    public void SetUserValueIAP(int price) => Add(GAMESTATE.USER_VALUE_IAP, price);

    static void Add(string key, int amount) => DecodeData.Set(key, DecodeData.Get(key).AddSaturated(amount));

    static int Count(string key)
    {
        int count = Prefs.GetInt(key) + 1;
        Prefs.SetInt(key, count);
        return count;
    }

    /// <summary>Sent at the one time that tells something.</summary>
    void SendAt(string key, int time, string name)
    {
        // The first test stops the counter once it has passed the chosen time. With time 3, the
        // third call sends, the fourth stores 4, and later calls neither count nor write.
        if (Prefs.GetInt(key) <= time && Count(key) == time)
            Send(name);
    }

    public void SessionStart() => SendAt("AFSessionStart", 3, "new_session_start3");

    public void UseSpaceshipLoseCampaign(int level, int ship)
    {
        Send("SpaceshipLoseCampaign", ("Level", level), ("TypeShip", ship));
        SendAt("AFShipLose", 3, "new_ship_lose_campaign3");
    }

    public void DailyTaskDone(int task)
    {
        Send("DailyTaskDone", ("Taskid", task));
        SendAt("AFDailyTaskDone", 2, "new_dailytask2");
    }

    public void VideoWatched(PlacementName placement)
    {
        Send("Video_Done", ("VideoPosDone", placement));
        int count = Count(VideosKey);
        if (VideoMarks.Contains(count))
            Send("New_Video_Done_" + count);
        Send("New_Video_Done_Count", ("NVideo_Count", count));
    }

    public void SpendCrystal(SpendCrystal channel, int amount)
    {
        Send("Spend_Crystal", ("Chanel", channel), ("Value", amount));
        // The day is tested first, so spends after day 9 do not advance the counter. The pattern
        // "is var count" matches any number and just names it. Spends are counted here, whatever
        // their amount.
        if (ItemManager.GetDayTotalPlay() <= 9 && Count(CrystalSpendsKey) is var count && CrystalMarks.Contains(count))
            Send("Spend_Crystal_" + count);
    }

    public void NewInappSucess(string productId)
    {
        Send("IAP_Done", ("IAPSkuDone", productId));
        Send("IAP_Done_Level", ("IAPDoneLevel", DecodeData.Get(GAMESTATE.LEVEL)));
        // Ids must match exactly. No id stands in both lists, so a purchase sends at most one of
        // the two price events.
        if (Under5.Contains(productId))
            Send("FB_mobile_purchase_under5$");
        if (At10.Contains(productId))
            Send("FB_mobile_purchase_9.99");
    }

    public void NewFirstInapp(string productId)
    {
        Send("IAP_First_Level", ("FirstIAPLevel", DecodeData.Get(GAMESTATE.LEVEL)));
        Send("IAP_First_Sku", ("FirstIAPSku", productId));
        Send("IAP_First_Day", ("FirstIAPDay", ItemManager.GetDayTotalPlay()));
    }

    public void SendUserValues(int campaignLevel)
    {
        // Just the listed levels report: 10 sends both values, 12 sends nothing.
        if (!LevelMarks.Contains(campaignLevel))
            return;
        Send("user_iap_values" + campaignLevel, ("af_quantity", GetUserValueIAP()));
        Send("user_ads_values" + campaignLevel, ("af_quantity", Prefs.GetInt(VideosKey)));
    }
}
