/*
 * Defines the home screen's entries for the gift calendar and the offline gold. Their lambdas run
 * at each call, so conditions and values are current then, not fixed when the fields are set up.
 */
namespace Vantorix.Game;

public static partial class HomeEntries
{
    /// <summary>The calendar of daily gifts.</summary>
    public static readonly HomeEntry DailyGift = new("home_daily_gift", "icons/calendar", HomePlace.Right, order: 90)
    {
        OpenAction = static () =>
        {
            // The click is reported before the popup opens.
            AnalyticsManager.Instance.ReportMenuOpened(MenuFeature.DailyGift);
            DailyGiftPopup.Instance.Show(DailyGifts.LastClaimedDay);
        },
    };

    /// <summary>The gold that the player has earned while away.</summary>
    public static readonly HomeEntry IdleGold = new("home_offline_gold", "icons/gold-pile", HomePlace.Right, order: 5)
    {
        IsNeeded = static () => OfflineGold.IsWorthOffering && FreeRewards.AreEnabled(),
        HasNews = static () => true,
        OpenAction = static () => OfflineGoldPopup.Instance.Show(),
    };
}
