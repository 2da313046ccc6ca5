/*
 * Sets up the shop and free reward ways of the home screen, with conditions that are evaluated
 * when called, not when the fields are initialised.
 */
namespace Vantorix.Game;

public static partial class HomeWays
{
    public static readonly HomeWay Shop = new("home_shop", "icons/shop", HomePlace.Bottom, 30)
    {
        Level = 5,
        Introduced = 8,
        News = static () => (VipLevels.IsAnyWaiting ? 1 : 0) + ShopGifts.ReadyCrystals,
        Open = static () =>
        {
            HomeController.Instance.CheckShowAvatar(false);
            DialogShop.Show(1, true, null);
        },
    };

    /// <summary>
    /// A switch of 0 makes IsWanted false; HasNews and GoesOn share one condition, so they turn
    /// false together.
    /// </summary>
    public static readonly HomeWay Free = new("home_free", "icons/free", HomePlace.Left, 95)
    {
        Level = 12,
        Introduced = 1,
        IsWanted = static () => ItemManager.on_off_free_today != 0,
        HasNews = static () => FreeToday.IsAnyLeft,
        GoesOn = static () => FreeToday.IsAnyLeft,
        Open = UIVideoRecord.Show,
    };
}
