namespace Vantorix.Game;

/// <summary>Analytics events about purchases in the store, which is paid with play money.</summary>
public sealed class PurchaseReports(AnalyticsManager analytics)
{
    const string PurchaseCountKey = "TimesPurchase";

    /// <summary>Products that are reported together with their variants, whose ids end in "3" or "3new".</summary>
    static readonly string[] ProductFamilies =
    [
        "subbattle",
        "crystal3",
        "piggybank3",
        "crystal9bestsale",
        "subgold",
        "subcrystal",
        "startpack3sub",
        "spaceship8",
        "spaceship7",
        "spaceship5",
        "battlepass999",
        "weeklymission",
    ];

    static readonly string[] ProductsUnder5Dollars =
    [
        "crystal3",
        "startpack3sub",
        "piggybank1",
        "spaceship4",
        "crystal199",
        "spaceship5",
        "bosspack5",
        "goldpack499sale",
        "spaceship5sale",
        "subgold",
        "piggybank2",
        "bosspack25",
    ];

    static readonly string[] ProductsAt10Dollars =
    [
        "subcrystal",
        "piggybank3",
        "flashstone",
        "ticket10",
        "ball12000bestsale",
        "battlepass999",
        "subbattle",
        "crystal4",
        "mythicalx3",
        "1000clangold",
        "spaceship7",
    ];

    /// <summary>Reports a purchase, and adds it to the player's totals.</summary>
    public void ReportPurchase(Product product, bool isFirst)
    {
        analytics.RecordEvent("InappGame", ("sku", product.Id));
        analytics.RecordEvent("IAP_Done", ("IAPSkuDone", product.Id));
        analytics.RecordEvent("IAP_Done_Level", ("IAPDoneLevel", ProtectedData.Get(SaveKeys.CampaignLevel)));
        TrackProduct(product.Id);
        SpendingTotals.AddDollars(product.Dollars);
        SaveData.AddInt(PurchaseCountKey, 1);
        analytics.RecordEvent("InappGameTimes", ("Sku", product.Id), ("Times", SaveData.GetInt(PurchaseCountKey)));
        foreach (PackItem item in product.Contents.Items)
            ReportSoldItem(product, item);
        if (isFirst)
            ReportFirstPurchase(product.Id);
    }

    /// <summary>
    /// Tells the services for adverts which product was sold. They distinguish groups of products and ranges of prices.
    /// </summary>
    void TrackProduct(string productId)
    {
        if (productId is "skipads" or "skipads3")
            analytics.RecordAndTrack("NEW_IAP_removeads");
        else if (FindFamily(productId) is { } family)
            Attribution.Track("NEW_IAP_" + family);
        if (ProductsUnder5Dollars.Contains(productId))
            analytics.RecordAndTrack("FB_mobile_purchase_under5$");
        if (ProductsAt10Dollars.Contains(productId))
            analytics.RecordAndTrack("FB_mobile_purchase_9.99");
    }

    static string? FindFamily(string productId) =>
        Array.Find(
            ProductFamilies,
            family => productId == family || productId == family + "3" || productId == family + "3new"
        );

    /// <summary>
    /// Reports an item of the product if it is a ship or an evolve stone, or gold or crystals in a double pack.
    /// </summary>
    void ReportSoldItem(Product product, PackItem item)
    {
        const string StonePrefix = "EVOLVE_STONE";
        bool isDoubled = product is { Kind: PurchaseCategory.BuyItem, Times: > 1 };
        if (item.UnlockedShip is { } ship)
            analytics.ReportShipPurchase(ship);
        else if (isDoubled && item.Is(RewardType.Gold))
            analytics.RecordEvent("IapX2Gold", ("Sku", product.Id));
        else if (isDoubled && item.Is(RewardType.Crystal))
            analytics.RecordEvent("IapX2Crystal", ("Sku", product.Id));
        else if (item.Name.StartsWith(StonePrefix, StringComparison.Ordinal))
        {
            // "EVOLVE_STONE_3" is reported as "3".
            string stone = item.Name.Replace(StonePrefix, "").Trim('_');
            analytics.RecordEvent("BuyStonePack", ("TypeStone", stone));
        }
    }

    void ReportFirstPurchase(string productId)
    {
        analytics.RecordEvent("FirstIAP", ("SKU", productId));
        analytics.RecordEvent("IAP_First_Level", ("FirstIAPLevel", ProtectedData.Get(SaveKeys.CampaignLevel)));
        analytics.RecordEvent("IAP_First_Sku", ("FirstIAPSku", productId));
        analytics.RecordEvent("IAP_First_Day", ("FirstIAPDay", PlayHistory.GetDaysPlayed()));
        // After the last daily gift, they start again with day 1. So the day alone does not prove that the player is
        // new.
        bool isFirstDay = HomeScreen.GiftDay <= 1 && !DailyGifts.HasReturnedAfterFirstDays;
        if (isFirstDay)
            analytics.RecordEvent("Day1InAppGame", ("SKU", productId));
    }

    /// <summary>Reports a VIP level that was reached by a purchase.</summary>
    public void ReportVipLevelBought(int level)
    {
        analytics.RecordEvent("VIP-" + level);
        if (level is >= 2 and <= 4)
            Attribution.Track("Vip_" + level);
        analytics.PlayerProperties.SetVipLevel();
    }

    /// <summary>Reports that a popup with a shop offer has opened.</summary>
    public void ReportShopOffer(string category, string productId)
    {
        analytics.RecordEvent("PopupShow", ("Sku", productId));
        ReportOfferPresented(category, productId);
    }

    /// <param name="id">The product, or the number of a pack that consists of several.</param>
    public void ReportOfferPresented(string category, string id) =>
        analytics.RecordEvent("view_cart", ("category", category), ("id", id), ("name", ""));

    public void ReportOfferPopupAccepted(string productId) =>
        analytics.RecordEvent("ClickBuyAfterShowPopup", ("Sku", productId));
}
