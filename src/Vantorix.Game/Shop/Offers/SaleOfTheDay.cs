namespace Vantorix.Game;

/// <summary>Sells one pack a day at a lower price. The player can buy it once, and only for some hours.</summary>
public static class SaleOfTheDay
{
    /// <summary>Key of the number of the pack that was chosen last.</summary>
    internal const string PackKey = "ItemSale";

    /// <summary>Key of the day of the year on which that was.</summary>
    const string DayKey = "TimeSale";
    const string CrystalsDoubledKey = "x2Crystal";
    const int UsualHours = 8;
    const int UnlockLevel = 8;

    /// <summary>The cheaper product of each pack that can be on sale, by the number of the pack.</summary>
    static readonly Dictionary<int, string> SkuByPack = ProductCatalog
        .All.Where(static product =>
            product.Kind == PurchaseCategory.Sale && ProductCatalog.FindCheaperVersion(product) != null
        )
        .GroupBy(static product => product.Pack)
        .ToDictionary(static pack => pack.Key, static pack => ProductCatalog.FindCheaperVersion(pack.First())!.Id);

    internal static IEnumerable<string> Skus =>
        SkuByPack.OrderBy(static pack => pack.Key).Select(static pack => pack.Value);

    static DateTime Now => TrustedTime.Instance.Now;

    public static DateTime EndTime => PlayerValues.ReadTimestamp(SaveKeys.SalePackEnd, Now);

    /// <summary>
    /// Whether today's pack has been chosen. The stored day is only that of the year, so the end of the sale tells
    /// whether it was this year.
    /// </summary>
    static bool IsTodaysPackChosen => SaveData.GetInt(DayKey) == Now.DayOfYear && Now - EndTime < TimeSpan.FromDays(1);

    /// <summary>Whether the player can buy the pack now, and does not own its ship already.</summary>
    public static bool IsRunning =>
        HomeEntries.HighestOpenLevel >= UnlockLevel
        && OfferCounters.GetSalePacksBoughtToday() == 0
        && IsTodaysPackChosen
        && EndTime > Now
        && Product is { } product
        && !ShopContents.IsOwned(product);

    public static Product? Product => OfferedSku is { } sku ? ProductCatalog.Find(sku) : null;

    /// <summary>The price in cents; null if the player cannot use the pack yet.</summary>
    public static int? Price => Product is { Contents.IsUsableNow: true } product ? product.PriceInCents : null;

    /// <summary>The pack that was chosen last; -1 before the first one.</summary>
    public static int LastChosenPack => SaveData.GetInt(PackKey, -1);

    public static bool Sells(int pack) => LastChosenPack == pack;

    static string? OfferedSku => SkuByPack.GetValueOrDefault(LastChosenPack);

    /// <summary>
    /// Whether the shop doubles its crystals. On some days, this is the sale of the day instead of a pack.
    /// </summary>
    public static bool AreCrystalsDoubled
    {
        get => SaveData.GetInt(CrystalsDoubledKey) == 1;
        set => SaveData.SetInt(CrystalsDoubledKey, value ? 1 : 0);
    }

    /// <summary>Chooses the pack of the day on the first visit to the home screen.</summary>
    public static void ChooseTodaysPack()
    {
        if (HomeEntries.HighestOpenLevel < UnlockLevel || IsTodaysPackChosen)
            return;
        SalePackType pack = SalePackSchedule.ChooseTodaysPack();
        // Replace a pack that the player has bought before by the first one that is still missing.
        if (OwnsPack((int)pack))
            pack = (SalePackType)SkuByPack.Keys.Order().FirstOrDefault(static other => !OwnsPack(other), (int)pack);
        AreCrystalsDoubled = pack == SalePackType.DoubledCrystals;
        SaveData.SetInt(PackKey, (int)pack);
        SaveData.SetInt(DayKey, Now.DayOfYear);
        PlayerValues.WriteTimestamp(SaveKeys.SalePackEnd, GetEndTime(pack));
    }

    /// <summary>
    /// The sale ends at midnight at the latest, because the next day has a pack of its own. Gold and stones are always
    /// on sale until then.
    /// </summary>
    static DateTime GetEndTime(SalePackType pack)
    {
        bool isGoldOrStones = pack is >= SalePackType.SmallGoldPack and <= SalePackType.StonePack10;
        DateTime midnight = Now.Date.AddDays(1);
        DateTime usualEnd = Now.AddHours(UsualHours);
        return isGoldOrStones || usualEnd > midnight ? midnight : usualEnd;
    }

    static bool OwnsPack(int pack) =>
        SkuByPack.GetValueOrDefault(pack) is { } sku && ShopContents.IsOwned(ProductCatalog.Find(sku)!);

    public static void Show()
    {
        if (OfferedSku is { } sku && IsRunning)
            OfferPopup.Show(new Offer(sku) { EndTime = EndTime });
    }
}
