namespace Vantorix.Game;

public static partial class HomeEntries
{
    public static readonly HomeEntry DailyGift = new("home_daily_gift", "icons/calendar", HomePlace.Right, 90)
    {
        Open = static () =>
        {
            AnalyticsManager.Instance.SubMenuAction(MenuPlace.DailyGift);
            UIDailyGiftNew.Instance.Show(SyncUtils.dailyGiftClaimedDay);
        },
    };

    public static readonly HomeEntry IdleGold = new("home_offline_gold", "icons/gold-pile", HomePlace.Right, 5)
    {
        IsNeeded = static () => OfflineGold.IsDue && FreeGifts.AreOpen(),
        HasNews = static () => true,
        Open = static () => UIOfflineReward.Instance.Show(),
    };
}
