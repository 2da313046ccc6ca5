namespace Vantorix.Game;

public static partial class HomeEntries
{
    public static readonly HomeEntry Shop = new("home_shop", "icons/shop", HomePlace.Bottom, 30)
    {
        Level = 5,
        AnnounceLevel = 8,
        NewsCount = static () => (VipLevels.HasUnclaimedGift ? 1 : 0) + ShopGifts.ReadyCrystals,
        Open = static () =>
        {
            HomeController.Instance.CheckShowAvatar(false);
            DialogShop.Show((int)ShopShelves.Tab.Packs, true, null);
        },
    };

    public static readonly HomeEntry Free = new("home_free", "icons/free", HomePlace.Left, 95)
    {
        Level = 12,
        AnnounceLevel = 1,
        IsNeeded = static () => ItemManager.on_off_free_today != 0,
        HasNews = static () => FreeToday.IsAnyLeft,
        IsOngoing = static () => FreeToday.IsAnyLeft,
        Open = UIVideoRecord.Show,
    };
}
