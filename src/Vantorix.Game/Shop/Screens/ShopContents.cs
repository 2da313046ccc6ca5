namespace Vantorix.Game;

/// <summary>A product for sale.</summary>
/// <param name="UsualProduct">
/// The product that is sold most of the time. <paramref name="Product"/> is the same one, unless it is cheaper or
/// contains twice as much today.
/// </param>
public sealed record ShopOffer(Product Product, Product UsualProduct, bool IsDoubled, bool IsSoldOut)
{
    /// <summary>Offers a product that is neither cheaper nor doubled today.</summary>
    public static ShopOffer AtUsualPrice(Product product, bool isSoldOut = false) =>
        new(product, product, IsDoubled: false, isSoldOut);

    /// <summary>How many were bought and how many can be, such as "1/5".</summary>
    public string PurchaseCountText { get; init; } = "";

    /// <summary>
    /// Whether a sold-out offer is available again tomorrow. Otherwise its week or month has to end first.
    /// </summary>
    public bool IsRenewedDaily { get; init; } = true;

    /// <summary>Key of the text that explains why the product is cheaper today.</summary>
    public string? DiscountReasonKey { get; init; }

    /// <summary>Opens a page that explains the product, instead of buying it directly.</summary>
    public Action<Action>? OpenDetails { get; init; }

    /// <summary>Whether the offer comes before everything else in the list.</summary>
    public bool IsListedFirst { get; init; }

    public bool IsOnSale => Product.PriceInCents < UsualProduct.PriceInCents;
}

/// <summary>The contents of the shop's tabs.</summary>
public static class ShopContents
{
    public enum Tab
    {
        Gold = 0,
        Packs = 1,
        Items = 2,
        Crystals = 3,
    }

    /// <summary>The pack with a lot of gold for its price, which is sold once a day.</summary>
    internal const int DailyGoldPack = 29;

    /// <summary>The pack that doubles the gold from battles for good.</summary>
    internal const int DoubleGoldPack = 10;

    const int SmallCrystalPack = 110;
    const int MediumCrystalPack = 109;
    const int LastLevelWithDoubledSmallPack = 50;
    const int LastVipLevelWithDoubledMediumPack = 2;

    /// <summary>The number of a pack with gold is its amount of gold. Other packs have numbers up to this.</summary>
    const int MaxNonGoldPack = 1000;

    const char LevelPrefix = '@';

    /// <summary>A row of the shop's table.</summary>
    /// <param name="DoubledSku">
    /// The product with twice as much for the same money, which replaces the other one at times. Null if there is none.
    /// </param>
    /// <param name="Level">The campaign level from which the product is sold.</param>
    sealed record Row(Tab Tab, string Sku, string? DoubledSku, int Level)
    {
        /// <summary>Reads "TAB PRODUCT", which may be followed by the doubled product, by "@LEVEL", or both.</summary>
        public static Row Read(string[] words)
        {
            string? doubledSku = words.Skip(2).FirstOrDefault(static word => word[0] != LevelPrefix);
            string? level = words.FirstOrDefault(static word => word[0] == LevelPrefix);
            return new Row(Enum.Parse<Tab>(words[0]), words[1], doubledSku, level == null ? 0 : int.Parse(level[1..]));
        }
    }

    static readonly ILookup<Tab, Row> Rows = DataTable.Read("Tables/Shop", Row.Read).ToLookup(static row => row.Tab);

    /// <summary>The campaign level from which each boss pack is sold. Each can be bought once.</summary>
    static readonly (string Sku, int Level)[] BossPackLevels =
    [
        ("bosspack5", 5),
        ("bosspack25", 21),
        ("bosspack45", 37),
        ("bosspack65", 53),
        ("bosspack85", 69),
        ("bosspack105", 85),
        ("bosspack125", 101),
        ("bosspack145", 117),
        ("bosspack33", 133),
        ("bosspack37", 149),
    ];

    /// <summary>Returns the errors in the shop's table, for the data check.</summary>
    public static IEnumerable<string> FindErrors() =>
        from shelf in Rows
        from sku in shelf.SelectMany(static row => new[] { row.Sku, row.DoubledSku })
        where sku != null && ProductCatalog.Find(sku) == null
        select $"Tables/Shop.txt: there is no product \"{sku}\"";

    public static IEnumerable<ShopOffer> GetOffers(Tab tab)
    {
        IEnumerable<ShopOffer> offers = Rows[tab]
            .Where(static row => HomeEntries.HighestOpenLevel >= row.Level)
            .Select(static row => CreateOffer(row.Sku, row.DoubledSku))
            .Where(static offer => !IsOwned(offer.Product) && offer.Product.Contents.IsUsableNow);
        if (tab == Tab.Packs)
            offers = GetUnlockedBossPacks().Concat(FindRecommendedSubscription()).Concat(offers);
        return BestSale.FindOffer(tab) is { } sale ? offers.Prepend(sale with { IsListedFirst = true }) : offers;
    }

    /// <summary>Returns the subscription that is recommended today.</summary>
    static IEnumerable<ShopOffer> FindRecommendedSubscription()
    {
        SubscriptionKind kind = Subscriptions.Recommended;
        if (kind == SubscriptionKind.Nothing || HomeEntries.HighestOpenLevel < PiggyBank.UnlockLevel)
            return [];
        Product product = ProductCatalog.Find(Subscriptions.Products[kind])!;
        return [ShopOffer.AtUsualPrice(product) with { OpenDetails = closed => SubscriptionPopup.Show(kind, closed) }];
    }

    /// <summary>Returns the unlocked boss packs that were not bought yet, the newest first.</summary>
    static IEnumerable<ShopOffer> GetUnlockedBossPacks() =>
        BossPackLevels
            .Where(static pack => HomeEntries.HighestOpenLevel >= pack.Level)
            .Select(static pack => ProductCatalog.Find(pack.Sku)!)
            .Where(static product => !BossPacks.IsBought(product.Pack))
            .Reverse()
            .Select(static product => ShopOffer.AtUsualPrice(product));

    /// <summary>
    /// Returns the product that is currently sold instead of the usual one, here and on other screens. It contains
    /// twice as much, or the same for less money. Most of the time, it is the usual one itself.
    /// </summary>
    public static Product GetCurrentVersion(Product usual)
    {
        Row? row = Rows.SelectMany(static shelf => shelf).FirstOrDefault(row => row.Sku == usual.Id);
        return CreateOffer(usual.Id, row?.DoubledSku).Product;
    }

    static ShopOffer CreateOffer(string sku, string? doubledSku)
    {
        Product usual = ProductCatalog.Find(sku)!;
        ShopOffer offer =
            doubledSku != null && IsDoubled(usual.Pack)
                ? new ShopOffer(ProductCatalog.Find(doubledSku)!, usual, IsDoubled: true, IsSoldOut: false)
                : CreateDiscountedOffer(usual);
        return usual.Pack == DailyGoldPack ? LimitToOncePerDay(offer) : offer;
    }

    /// <summary>
    /// Offers the cheaper version of a product if there is a reason for it today, and otherwise the usual one.
    /// </summary>
    static ShopOffer CreateDiscountedOffer(Product usual)
    {
        string? reason = FindDiscountReasonKey(usual);
        if (reason == null || ProductCatalog.FindCheaperVersion(usual) is not { } cheaper)
            return ShopOffer.AtUsualPrice(usual);
        return new ShopOffer(cheaper, usual, IsDoubled: false, IsSoldOut: false) { DiscountReasonKey = reason };
    }

    static ShopOffer LimitToOncePerDay(ShopOffer offer)
    {
        bool isBoughtToday = OfferCounters.GetGoldPacksBoughtToday() != 0;
        return offer with { IsSoldOut = isBoughtToday, PurchaseCountText = isBoughtToday ? "1/1" : "0/1" };
    }

    /// <summary>Returns the key of the text that says why a product may be cheaper today, or null.</summary>
    static string? FindDiscountReasonKey(Product usual)
    {
        if (usual.Kind == PurchaseCategory.Sale && SaleOfTheDay.IsRunning && SaleOfTheDay.Sells(usual.Pack))
            return "offer_of_the_day";
        return usual.Kind == PurchaseCategory.StartPack && FirstPurchase.IsPending ? "first_purchase_title" : null;
    }

    static bool IsDoubled(int pack) => pack > MaxNonGoldPack ? IsGoldDoubled(pack) : IsCrystalDoubled(pack);

    /// <summary>Each pack of gold is doubled once during the best sale.</summary>
    static bool IsGoldDoubled(int gold) => BestSale.IsRunning && PurchaseEffects.IsGoldDoubled(gold);

    /// <summary>
    /// Crystals are doubled on the first day of the best sale, or as the sale of the day. Small packs are only doubled
    /// for players who have bought little so far.
    /// </summary>
    static bool IsCrystalDoubled(int pack)
    {
        if (!BestSale.IsFirstDay && !SaleOfTheDay.AreCrystalsDoubled)
            return false;
        return pack switch
        {
            SmallCrystalPack => VipStatus.Level == 0 && HomeEntries.HighestOpenLevel <= LastLevelWithDoubledSmallPack,
            MediumCrystalPack => VipStatus.Level <= LastVipLevelWithDoubledMediumPack,
            _ => true,
        };
    }

    /// <summary>
    /// Returns whether the product is owned, or running in the case of a subscription. It is then not sold anywhere.
    /// </summary>
    public static bool IsOwned(Product product) =>
        product.Kind switch
        {
            PurchaseCategory.StartPack => StarterPack.IsPackBought(product.Pack),
            PurchaseCategory.BossPack => BossPacks.IsBought(product.Pack),
            PurchaseCategory.Subscription => Subscriptions.IsActive((SubscriptionKind)product.Pack),
            PurchaseCategory.BattlePass => BattlePassManager.IsPassBought(),
            PurchaseCategory.ZorvanePass => MissionTrack.IsPassBought(),
            PurchaseCategory.SkipAds => ProtectedData.Get(SaveKeys.AdRemovalBought) == 1,
            PurchaseCategory.BuyItem when product.Pack == DoubleGoldPack => BattleGold.IsDoubled,
            _ => product.Contents.Items.Count > 0 && product.Contents.Items.All(static item => item.IsAlreadyOwned),
        };
}
