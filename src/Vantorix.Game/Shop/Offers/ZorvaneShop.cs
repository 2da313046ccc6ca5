namespace Vantorix.Game;

/// <summary>
/// Packs that renew every day, week and month. One of each page is free, and the last three are only sold during the
/// big event.
/// </summary>
public static class ZorvaneShop
{
    public const int FirstLevel = 13;

    /// <summary>
    /// By page: the first and last pack, the free pack, and how often it must be claimed before it is granted.
    /// </summary>
    static readonly (int First, int Last, int VideoPack, int Videos)[] Pages =
    [
        (1, 6, 1, 1),
        (7, 15, 7, 3),
        (16, 24, 16, 7),
    ];

    static DateTime Today => TrustedTime.Instance.Now.Date;

    public static bool IsFree(int page) => GiftOf(page).IsReady;

    public static bool HasFreePack => Enumerable.Range(0, Pages.Length).Any(IsFree);

    /// <summary>The first page with a free pack, or else the first page.</summary>
    public static int PageToOpen => Enumerable.Range(0, Pages.Length).FirstOrDefault(IsFree);

    public static DateTime RenewsOn(int page) =>
        page switch
        {
            0 => Today.AddDays(1),
            1 => Today.AddDays(7 - (int)Today.DayOfWeek),
            _ => new DateTime(Today.Year, Today.Month, 1, 0, 0, 0, Today.Kind).AddMonths(1),
        };

    static bool IsEvent => ItemManager.isCurrentEvent;

    public static IEnumerable<ShopOffer> PacksOf(int page) =>
        Enumerable
            .Range(Pages[page].First, Pages[page].Last - Pages[page].First + 1)
            .Concat(page == 0 && IsEvent ? [25, 26, 27] : [])
            .Where(pack => pack != Pages[page].VideoPack)
            .Select(pack =>
            {
                Product product = ProductCatalog.Find("zorvane" + pack)!;
                return new ShopOffer(product, product, false, ItemManager.GetPackBought(pack) != 0)
                {
                    IsDaily = page == 0,
                };
            })
            .Where(static offer => !offer.Product.Goods.Goods.All(static good => good.IsComplete));

    /// <summary>Returns the free pack of a page. It can be claimed once a day, and the last claim grants it.</summary>
    public static ShopGift GiftOf(int page)
    {
        (_, _, int pack, int videos) = Pages[page];
        return new ShopGift(
            "zorvane_free",
            Packs.Find(IapStatus.ZorvaneShop, pack),
            PlacementName.ZorvaneShop,
            () =>
            {
                ItemManager.SetPackBought(pack, 1);
                if (videos > 1)
                    ItemManager.AddNumVideoZorvane(pack);
                return IsPaid();
            }
        )
        {
            Step = () => videos == 1 || IsPaid() ? null : (ItemManager.GetNumVideoZorvane(pack) + 1, videos),
            Wait = () =>
                IsPaid() ? RenewsOn(page) - TrustedTime.Instance.Now
                : ItemManager.GetPackBought(pack) != 0 ? Today.AddDays(1) - TrustedTime.Instance.Now
                : TimeSpan.Zero,
        };

        bool IsPaid() =>
            videos == 1 ? ItemManager.GetPackBought(pack) != 0 : ItemManager.GetNumVideoZorvane(pack) >= videos;
    }
}
