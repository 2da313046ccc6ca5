using System.Globalization;

namespace Vantorix.Game;

/// <summary>
/// The best sale: packs at half their price or less, with a limit per day. The server announces when it starts and what
/// is sold: crystals or another kind of goods. The kinds have the numbers of <see cref="BestSalePack"/>.
/// </summary>
public static class BestSale
{
    const int UnlockLevel = 6;
    const int CrystalKind = (int)BestSalePack.Crystals;
    const int EventCoinKind = (int)BestSalePack.EventCoins;
    const string StartTimeKey = "OutOfDateTime";
    const string SeenKey = "BestSaleSeen";

    /// <summary>Key of whether it was reported that the player has seen this sale.</summary>
    internal const string ShownReportedKey = "PushNotiBestSale";

    /// <summary>The packs of each kind. Each has a product at the sale's price and one at the usual price.</summary>
    static readonly Dictionary<int, (string Sku, string Usual)[]> Packs = new()
    {
        [CrystalKind] =
        [
            ("crystal7bestsale", "crystal2499"),
            ("crystal9bestsale3", "crystal4999"),
            ("crystal10bestsale", "crystal7499"),
            ("crystal9bestsale", "crystal9999"),
        ],
        [(int)BestSalePack.MythicalChests] = [("myth12bestsale", "myth12"), ("myth20bestsale", "myth20")],
        [(int)BestSalePack.DroneTickets] = [("ticket20bestsale", "ticket20"), ("ticket50bestsale", "ticket50")],
        [(int)BestSalePack.Stones1] = [("stone20bestsale", "stone20"), ("stone50bestsale", "stone50")],
        [EventCoinKind] =
        [
            ("ball12000bestsale", "ball12000"),
            ("ball25000bestsale", "ball25000"),
            ("ball40000bestsale", "ball40000"),
        ],
        [(int)BestSalePack.ShipPieces1] = [("piece10bestsale", "piece10"), ("piece25bestsale", "piece25")],
    };

    /// <summary>The first pack of every monthly sale, whatever else is sold.</summary>
    static readonly (string Sku, string Usual) MonthlyPack = ("crystal9bestsale3", "crystal4999");

    internal static IEnumerable<int> Kinds => Packs.Keys;

    /// <summary>
    /// The day, by the server's clock, for which the sale was requested. Sales start at the beginning of a day.
    /// </summary>
    static DateTime requestedDay;

    static BestSale() =>
        World.OnReset(static () =>
        {
            requestedDay = default;
            AnnouncedSale.Details = null;
        });

    static DateTime UtcNow => TrustedTime.Instance.UtcNow;

    public static bool IsRunning => AnnouncedSale.IsRunning && UtcEnd > UtcNow;

    public static bool IsFirstDay => IsRunning && AnnouncedSale.StartTime.AddDays(1) > UtcNow;

    public static DateTime UtcEnd => AnnouncedSale.StartTime.AddDays(AnnouncedSale.Details?.DayCount ?? 0);

    /// <summary>The end of the sale by the local clock, which the other offers use.</summary>
    public static DateTime LocalEnd => TrustedTime.Instance.Now + (UtcEnd - UtcNow);

    /// <summary>
    /// Number of the sale's first pack in the table of packs. Monthly sales have packs of their own: 101 in January,
    /// 201 in February and so on.
    /// </summary>
    public static int FirstPackNumber => 1 + 100 * (AnnouncedSale.Details?.PackMonth ?? 0);

    public static void RequestSale()
    {
        if (requestedDay == UtcNow.Date || HomeEntries.HighestOpenLevel < UnlockLevel)
            return;
        requestedDay = UtcNow.Date;
        GameRequests.Send<ReadSaleResponse>(new ReadSaleRequest(), HandleResponse);
    }

    /// <summary>If the server does not answer, sales follow the usual calendar until the next request.</summary>
    static void HandleResponse(ReadSaleResponse? reply)
    {
        if (reply == null)
        {
            AnalyticsManager.Instance.ReportUnreadableBestSale();
            requestedDay = default;
        }
        SaleAnnouncement? sale = reply == null ? SaleCalendar.FindSale(UtcNow, isEvent: false) : reply.Sale;
        if (sale != null)
            StartSale(sale);
    }

    /// <summary>
    /// Starts the sale, or continues it after a restart. It lasts its full number of days from the moment when this
    /// device first learns of it.
    /// </summary>
    public static void StartSale(SaleAnnouncement sale)
    {
        bool isForOtherDevice = sale.Device != 0 && sale.Device != GameRelease.DeviceKind;
        if (isForOtherDevice || !Packs.ContainsKey(sale.Goods))
            return;
        if (!long.TryParse(sale.StartTimeText, CultureInfo.InvariantCulture, out long ticks))
            return;
        DateTime start = DateTime.FromBinary(ticks);
        DateTime end = start.AddDays(sale.DayCount);
        DateTime localStart = Counters.ReadTimestamp(StartTimeKey, default);
        bool isNewOnThisDevice = localStart < start;
        if (isNewOnThisDevice)
        {
            if (UtcNow < start || UtcNow >= end)
                return;
            localStart = UtcNow;
            Counters.WriteTimestamp(StartTimeKey, localStart);
            PurchaseEffects.EnableGoldDoubling();
            SaveData.SetInt(ShownReportedKey, 0);
        }
        AnnouncedSale.Details = sale;
        AnnouncedSale.StartTime = localStart;
        AnnouncedSale.IsRunning = UtcNow < localStart.AddDays(sale.DayCount);
    }

    /// <summary>Reports that the sale was shown. Each sale is counted once, on the first view.</summary>
    public static void ReportShown()
    {
        BestSalePack pack = (BestSalePack)CurrentKind;
        AnalyticsManager.Instance.Purchases.ReportOfferPresented("BestSale", pack.ToString("D"), "");
        if (SaveData.GetInt(ShownReportedKey) != 0)
            return;
        SaveData.SetInt(ShownReportedKey, 1);
        AnalyticsManager.Instance.ReportBestSaleShown(pack, "Online");
    }

    /// <summary>
    /// The kind of goods that are sold. If the player cannot use what the server has announced, it is what the calendar
    /// has for these days, or else crystals.
    /// </summary>
    static int CurrentKind
    {
        get
        {
            if (AnnouncedSale.Details is not { } announced)
                return CrystalKind;
            if (HasUsableGoods(announced.Goods))
                return announced.Goods;
            SaleAnnouncement? usual = SaleCalendar.FindSale(AnnouncedSale.StartTime, isEvent: false);
            return usual != null && HasUsableGoods(usual.Goods) ? usual.Goods : CrystalKind;
        }
    }

    static bool HasUsableGoods(int kind) =>
        Packs[kind].Any(static pack => ProductCatalog.Find(pack.Sku)!.Contents.IsUsableNow);

    /// <summary>Purchases per day. Event coins may be bought more often.</summary>
    static int MaxPurchasesPerDay => CurrentKind == EventCoinKind ? 5 : 3;

    public static int PurchasesLeftToday => Math.Max(0, MaxPurchasesPerDay - OfferCounters.GetBestSalePurchasesToday());

    static bool IsMonthlySale => AnnouncedSale.Details is { PackMonth: > 0 };

    public static IEnumerable<ShopOffer> Offers =>
        (IsMonthlySale ? new[] { MonthlyPack } : [])
            .Union(Packs[CurrentKind])
            .Select(static pack => new ShopOffer(
                ProductCatalog.Find(pack.Sku)!,
                ProductCatalog.Find(pack.Usual)!,
                IsDoubled: false,
                IsSoldOut: PurchasesLeftToday == 0
            ));

    /// <summary>
    /// Returns the cheapest way to buy what this product contains: the product itself, or a pack of the sale that
    /// contains at least as much and does not cost more. Nobody should pay more elsewhere while the sale runs.
    /// </summary>
    public static Product FindBestDeal(Product usual)
    {
        if (!IsRunning)
            return usual;
        return Offers
            .Where(static offer => !offer.IsSoldOut)
            .Select(static offer => offer.Product)
            .Append(usual)
            .Where(pack => IsAtLeastAsGood(pack, usual))
            .MinBy(static pack => pack.PriceInCents)!;
    }

    static bool IsAtLeastAsGood(Product pack, Product usual)
    {
        PackItem item = pack.Contents.Items[0];
        PackItem wanted = usual.Contents.Items[0];
        return pack.PriceInCents <= usual.PriceInCents && item.Name == wanted.Name && item.Amount >= wanted.Amount;
    }

    /// <summary>The shop tab that also shows the first pack of the sale; null if none is running.</summary>
    public static ShopContents.Tab? ShopTab =>
        !IsRunning ? null
        : IsMonthlySale ? ShopContents.Tab.Packs
        : CurrentKind == CrystalKind ? ShopContents.Tab.Crystals
        : ShopContents.Tab.Items;

    public static ShopOffer? FindOffer(ShopContents.Tab tab) => tab == ShopTab ? Offers.First() : null;

    static int StartDay => GameCalendar.GetDayNumber(AnnouncedSale.StartTime);

    /// <summary>Whether the player has not opened the sale yet.</summary>
    public static bool IsUnseen => IsRunning && SaveData.GetInt(SeenKey) != StartDay;

    public static void MarkSeen() => SaveData.SetInt(SeenKey, StartDay);
}
