namespace Vantorix.Game;

// Analytics events about purchases in the store, which is paid with play money.
public partial class AnalyticsManager
{
    const string TimesKey = "TimesPurchase";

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

    /// <summary>Returns the total price of all purchases, in whole dollars.</summary>
    public int GetUserValueIAP() => DecodeData.Get(SaveKeys.USER_VALUE_IAP);

    /// <summary>Reports a purchase, and adds it to the player's totals.</summary>
    public void Purchased(Product product, bool isFirst)
    {
        IAP(product.Id);
        NewInappSuccess(product.Id);
        Add(SaveKeys.USER_VALUE_IAP, product.Dollars);
        MGEncryptedData.AddInt(TimesKey, 1);
        IapTimes(product.Id, MGEncryptedData.GetInt(TimesKey));
        foreach (PackItem good in product.Goods.Goods)
            ReportSoldGood(product, good);
        if (!isFirst)
            return;
        FirstIap(product.Id);
        NewFirstInapp(product.Id);
        // The daily gifts start again with day 1 after the last one, so the day alone does not prove that the player is
        // new.
        if (HomeController.dayReturn <= 1 && !DailyGifts.HasPassedFirstDays)
            Send("Day1InAppGame", ("SKU", product.Id));
    }

    /// <summary>Reports a VIP level that was reached by a purchase.</summary>
    public void VipReached(int level)
    {
        Send("VIP-" + level);
        if (level is >= 2 and <= 4)
            Attribution.Track("Vip_" + level);
        SetVIPProperties();
    }

    /// <summary>Reports that a popup with a shop offer has opened.</summary>
    public void OfferShown(string category, string productId)
    {
        PopupShow(productId);
        LogEvent_PresentOffer(category, productId, "");
    }

    void ReportSoldGood(Product product, PackItem good)
    {
        const string StonePrefix = "EVOLVE_STONE";
        bool isDoubled = product is { Kind: IapStatus.BuyItem, Times: > 1 };
        if (good.Ship is { } ship)
            ShipBuy(ship);
        else if (isDoubled && good.Name == nameof(TypeRewardAll.GOLD))
            IapX2Gold(product.Id);
        else if (isDoubled && good.Name == nameof(TypeRewardAll.CRYSTAL))
            IapX2Crystal(product.Id);
        else if (good.Name.StartsWith(StonePrefix, StringComparison.Ordinal))
            BuyStonePackInappSuccess(good.Name[StonePrefix.Length..].Trim('_'));
    }

    public void NewInappSuccess(string productId)
    {
        Send("IAP_Done", ("IAPSkuDone", productId));
        Send("IAP_Done_Level", ("IAPDoneLevel", DecodeData.Get(SaveKeys.LEVEL)));
        if (productId is "skipads" or "skipads3")
            SendAndTrack("NEW_IAP_removeads");
        else if (FamilyOf(productId) is { } family)
            Attribution.Track("NEW_IAP_" + family);
        if (ProductsUnder5Dollars.Contains(productId))
            SendAndTrack("FB_mobile_purchase_under5$");
        if (ProductsAt10Dollars.Contains(productId))
            SendAndTrack("FB_mobile_purchase_9.99");
    }

    static string? FamilyOf(string productId) =>
        Array.Find(
            ProductFamilies,
            family => productId == family || productId == family + "3" || productId == family + "3new"
        );

    public void NewFirstInapp(string productId)
    {
        Send("IAP_First_Level", ("FirstIAPLevel", DecodeData.Get(SaveKeys.LEVEL)));
        Send("IAP_First_Sku", ("FirstIAPSku", productId));
        Send("IAP_First_Day", ("FirstIAPDay", ItemManager.GetDayTotalPlay()));
    }
}
