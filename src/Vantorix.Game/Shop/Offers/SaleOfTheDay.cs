namespace Vantorix.Game;

/// <summary>One pack a day at a lower price. It is sold once and for eight hours at most.</summary>
public static class SaleOfTheDay
{
    internal const string PackKey = "ItemSale";
    const string DayKey = "TimeSale";
    const int Hours = 8;
    const int FirstLevel = 8;

    static readonly Dictionary<int, string> Products = ProductCatalog
        .All.Where(static product => product.Kind == IapStatus.Sale && ProductCatalog.Find(product.Id + "sale") != null)
        .GroupBy(static product => product.Pack)
        .ToDictionary(static pack => pack.Key, static pack => pack.First().Id + "sale");

    internal static IEnumerable<string> Skus =>
        Products.OrderBy(static pack => pack.Key).Select(static pack => pack.Value);

    static DateTime Now => TrustedTime.Instance.Now;

    public static DateTime Ends => ItemManager.ReadTimestamp(SaveKeys.SALE_PACK_TIME, Now);

    /// <summary>
    /// Whether today's pack has been chosen. The stored day has no year, but the end of its sale does.
    /// </summary>
    static bool IsChosen => MGEncryptedData.GetInt(DayKey) == Now.DayOfYear && Now - Ends < TimeSpan.FromDays(1);

    /// <summary>Ends early if the player gets the ship in another way.</summary>
    public static bool IsRunning =>
        HomeEntries.Level >= FirstLevel
        && ItemManager.GetSaleBoughtToday() == 0
        && IsChosen
        && Ends > Now
        && Product is { } product
        && !ShopShelves.IsOwned(product);

    public static Product? Product => Offered is { } sku ? ProductCatalog.Find(sku) : null;

    /// <summary>
    /// The price that decides whether the offer opens by itself. It never does if the player cannot use the pack yet.
    /// </summary>
    public static int Price => Product is { Goods.IsUsableNow: true } product ? product.Price : int.MaxValue;

    /// <summary>The pack that was chosen last; -1 before the first one.</summary>
    public static int Pack => MGEncryptedData.GetInt(PackKey, -1);

    public static bool Sells(int pack) => Pack == pack;

    static string? Offered => Products.GetValueOrDefault(Pack);

    /// <summary>Whether the shop doubles its crystals. This is the sale of the day on some days.</summary>
    public static bool DoublesCrystals
    {
        get => MGEncryptedData.GetInt("x2Crystal") == 1;
        set => MGEncryptedData.SetInt("x2Crystal", value ? 1 : 0);
    }

    /// <summary>
    /// Chooses the pack of the day on the first visit to the home screen. Doubled crystals are no pack: they are sold
    /// in the shop's list.
    /// </summary>
    public static void Begin()
    {
        if (HomeEntries.Level < FirstLevel || IsChosen)
            return;
        SalePackType pack = ItemManager.GetSalePackRandom();
        if (IsOwned((int)pack))
            pack = (SalePackType)Products.Keys.Order().FirstOrDefault(static other => !IsOwned(other), (int)pack);
        DoublesCrystals = pack == SalePackType.X2InappCrystal;
        MGEncryptedData.SetInt(PackKey, (int)pack);
        MGEncryptedData.SetInt(DayKey, Now.DayOfYear);
        // End at midnight at the latest, because the next day has a pack of its own.
        DateTime midnight = Now.Date.AddDays(1);
        DateTime end = Now.AddHours(Hours);
        bool endsAtMidnight = pack >= SalePackType.GoldPack1 || end > midnight;
        ItemManager.WriteTimestamp(SaveKeys.SALE_PACK_TIME, endsAtMidnight ? midnight : end);
    }

    static bool IsOwned(int pack) =>
        Products.GetValueOrDefault(pack) is { } sku && ShopShelves.IsOwned(ProductCatalog.Find(sku)!);

    public static void Show(Action? closed = null)
    {
        if (Offered is { } sku && IsRunning)
            UIOffer.Show(new Offer(sku) { Ends = Ends }, closed);
        else
            closed?.Invoke();
    }
}
