namespace Vantorix.Game;

public static partial class HomeEntries
{
    public static readonly HomeEntry DailyGift = new("home_daily_gift", "icons/calendar", HomePlace.Right, 90)
    {
        OpenAction = static () =>
        {
            AnalyticsManager.Instance.ReportMenuOpened(MenuPlace.DailyGift);
            DailyGiftPopup.Instance.Show(ServerIdentity.DailyGiftClaimedDay);
        },
    };

    public static readonly HomeEntry IdleGold = new("home_offline_gold", "icons/gold-pile", HomePlace.Right, 5)
    {
        IsNeeded = static () => OfflineGold.IsWorthOffering && FreeRewards.AreEnabled(),
        HasNews = static () => true,
        OpenAction = static () => OfflineGoldPopup.Instance.Show(),
    };
}
