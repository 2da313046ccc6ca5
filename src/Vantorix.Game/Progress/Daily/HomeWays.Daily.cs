namespace Vantorix.Game;

public static partial class HomeWays
{
    /// <summary>Once there is much to do, the calendar is on the home screen only while its gift waits.</summary>
    const int LevelOfCrowd = 40;

    static bool GiftWaits => HomeController.dayReturn != 0 && SyncUtils.dailyGiftClaimedDay != HomeController.dayReturn;

    public static readonly HomeWay DailyGift = new("home_daily_gift", "icons/calendar", HomePlace.Right, 10)
    {
        IsWanted = static () => Level < LevelOfCrowd || GiftWaits,
        HasNews = static () => GiftWaits,
        Open = OpenCalendar,
    };

    /// <summary>In the first moments of a run the day is not known yet. Then today's gift comes by itself.</summary>
    static void OpenCalendar()
    {
        if (HomeController.dayReturn != 0)
            UIDailyGiftNew.Instance.Show(HomeController.dayReturn, !GiftWaits);
    }

    public static readonly HomeWay IdleGold = new("home_offline_gold", "icons/gold-pile", HomePlace.Right, 5)
    {
        IsWanted = static () => OfflineGold.IsDue && IronSourceManager.IsRewardVideoAvailable(),
        HasNews = static () => true,
        Open = static () => UIOfflineReward.Instance.Show(),
    };
}
