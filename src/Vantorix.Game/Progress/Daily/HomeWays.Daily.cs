/*
 * Defines the ways from the home screen to the gift calendar and the offline gold popup.
 */
namespace Vantorix.Game;

public static partial class HomeWays
{
    public static readonly HomeWay DailyGift = new("home_daily_gift", "icons/calendar", HomePlace.Right, 90)
    {
        Open = static () =>
        {
            AnalyticsManager.Instance.SubMenuAction(MenuPlace.DailyGift);
            // Show marks this many days as received: 5 marks cells 0 to 4.
            UIDailyGiftNew.Instance.Show(SyncUtils.dailyGiftClaimedDay);
        },
    };

    /// <summary>
    /// HasNews is constant, so only IsWanted depends on state.
    /// </summary>
    public static readonly HomeWay IdleGold = new("home_offline_gold", "icons/gold-pile", HomePlace.Right, 5)
    {
        IsWanted = static () => OfflineGold.IsDue && FreeGifts.AreOpen(),
        HasNews = static () => true,
        Open = static () => UIOfflineReward.Instance.Show(),
    };
}
