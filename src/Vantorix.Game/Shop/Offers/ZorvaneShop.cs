namespace Vantorix.Game;

/// <summary>Packs that renew every day, week and month. Three of them are paid with videos, the last ones run with the big event.</summary>
public static class ZorvaneShop
{
    public const int FirstLevel = 13;

    /// <summary>The pages: their packs, and the pack that takes videos with how many of them.</summary>
    static readonly (int First, int Last, int VideoPack, int Videos)[] Pages = [(1, 6, 1, 1), (7, 15, 7, 3), (16, 24, 16, 7)];

    static DateTime Today => TrustedTime.Instance.Now.Date;

    public static bool IsFree(int page) => GiftOf(page).IsReady;

    public static bool HasFreePack => Enumerable.Range(0, Pages.Length).Any(IsFree);

    /// <summary>One with a free pack, if there is any.</summary>
    public static int PageToOpen => Enumerable.Range(0, Pages.Length).FirstOrDefault(IsFree);

    public static DateTime RenewsOn(int page) => page switch
    {
        0 => Today.AddDays(1),
        1 => Today.AddDays(7 - (int)Today.DayOfWeek),
        _ => new DateTime(Today.Year, Today.Month, 1, 0, 0, 0, Today.Kind).AddMonths(1),
    };

    static bool IsEvent => ItemManager.isCurrentEvent;

    public static IEnumerable<ShopOffer> PacksOf(int page) => Enumerable.Range(Pages[page].First, Pages[page].Last - Pages[page].First + 1)
        .Concat(page == 0 && IsEvent ? [25, 26, 27] : []).Where(pack => pack != Pages[page].VideoPack).Select(pack =>
        {
            Product product = ProductCatalog.Find("zorvane" + pack)!;
            return new ShopOffer(product, product, false, ItemManager.GetPackBought(pack) != 0) { IsDaily = page == 0 };
        }).Where(static offer => !offer.Product.Goods.Goods.All(static good => good.IsComplete));

    /// <summary>One video a day; the last of them pays.</summary>
    public static ShopGift GiftOf(int page)
    {
        (_, _, int pack, int videos) = Pages[page];
        return new ShopGift("zorvane_free", Packs.Find(IapStatus.ZorvaneShop, pack), PlacementName.ZorvaneShop, () =>
        {
            ItemManager.SetPackBought(pack, 1);
            if (videos > 1)
                ItemManager.AddNumVideoZorvane(pack);
            return IsPaid();
        })
        {
            Step = () => videos == 1 || IsPaid() ? null : (ItemManager.GetNumVideoZorvane(pack) + 1, videos),
            Wait = () => IsPaid() ? RenewsOn(page) - TrustedTime.Instance.Now
                : ItemManager.GetPackBought(pack) != 0 ? Today.AddDays(1) - TrustedTime.Instance.Now : TimeSpan.Zero,
        };

        bool IsPaid() => videos == 1 ? ItemManager.GetPackBought(pack) != 0 : ItemManager.GetNumVideoZorvane(pack) >= videos;
    }
}
