/*
 * Sets up the home screen's shop and daily free reward entries; their lambdas read the game state
 * on each call, so later changes to switches and rewards still count.
 */
namespace Vantorix.Game;

public static partial class HomeEntries
{
    /// <summary>
    /// An unclaimed VIP gift adds one to the ready crystal rewards: a gift and two rewards make 3.
    /// </summary>
    public static readonly HomeEntry Shop = new("home_shop", "icons/shop", HomePlace.Bottom, order: 30)
    {
        UnlockLevel = 5,
        AnnounceLevel = 8,
        NewsCount = static () => (VipGifts.HasUnclaimedGift ? 1 : 0) + ShopFreeRewards.ReadyCrystalRewardCount,
        OpenAction = static () =>
        {
            HomeScreen.Instance.SetAvatarVisible(false);
            ShopPopup.Show(ShopContents.Tab.Packs);
        },
    };

    public static readonly HomeEntry Free = new("home_free_today", "icons/free", HomePlace.Left, order: 95)
    {
        UnlockLevel = 12,
        AnnounceLevel = 1,
        IsNeeded = static () => OperatorSettings.DailyFreeRewardsSwitch != 0,
        HasNews = static () => DailyFreeRewards.IsAnyLeft,
        ShouldReturnToday = static () => DailyFreeRewards.IsAnyLeft,
        OpenAction = DailyFreeRewardsPopup.Show,
    };
}
