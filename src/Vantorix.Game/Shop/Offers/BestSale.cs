using System.Globalization;

namespace Vantorix.Game;

/// <summary>
/// The best sale: packs at half their price or less, with a limit per day. The server announces when it starts and what
/// is sold: crystals or another kind of goods. The kinds have the numbers of <see cref="BestSalePack"/>.
/// </summary>
public static class BestSale
{
    /// <summary>Number of the first pack in sales that are not monthly ones.</summary>
    public const int UsualFirstPack = 1;

    const int UnlockLevel = 6;
    const int CrystalKind = (int)BestSalePack.Crystals;
    const int EventCoinKind = (int)BestSalePack.EventCoins;

    /// <summary>Key of the time when this device first learnt of the sale.</summary>
    const string StartTimeKey = "OutOfDateTime";
    const string SeenKey = "BestSaleSeen";

    /// <summary>Key of whether it was reported that the player has seen this sale.</summary>
    internal const string ShownReportedKey = "PushNotiBestSale";

    /// <summary>The packs of each kind. Each has a product at the sale's price and one at the usual price.</summary>
    static readonly Dictionary<int, (string SaleSku, string UsualSku)[]> Packs = new()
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
        [(int)BestSalePack.Stones] = [("stone20bestsale", "stone20"), ("stone50bestsale", "stone50")],
        [EventCoinKind] =
        [
            ("ball12000bestsale", "ball12000"),
            ("ball25000bestsale", "ball25000"),
            ("ball40000bestsale", "ball40000"),
        ],
        [(int)BestSalePack.ShipPieces] = [("piece10bestsale", "piece10"), ("piece25bestsale", "piece25")],
    };

    /// <summary>The first pack of every monthly sale, whatever else is sold.</summary>
    static readonly (string SaleSku, string UsualSku) MonthlyPack = ("crystal9bestsale3", "crystal4999");

    internal static IEnumerable<int> Kinds => Packs.Keys;

    /// <summary>
    /// The day, by the server's clock, for which the sale was requested. Sales start at the beginning of a day.
    /// </summary>
    static DateTime requestedDay;

    /// <summary>The sale that was announced in this run; null if there was none.</summary>
    static SaleAnnouncement? sale;

    static DateTime startTime;

    static BestSale() =>
        World.OnReset(static () =>
        {
            requestedDay = default;
            sale = null;
            startTime = default;
        });

    static DateTime UtcNow => TrustedTime.Instance.UtcNow;

    public static bool IsRunning => UtcEnd > UtcNow;

    public static bool IsFirstDay => IsRunning && startTime.AddDays(1) > UtcNow;

    public static DateTime UtcEnd => startTime.AddDays(sale?.DayCount ?? 0);

    /// <summary>The end of the sale by the local clock, which the other offers use.</summary>
    public static DateTime LocalEnd => TrustedTime.Instance.Now + (UtcEnd - UtcNow);

    /// <summary>
    /// Number of the sale's first pack in the table of packs. Monthly sales have packs of their own: 101 in January,
    /// 201 in February and so on.
    /// </summary>
    public static int FirstPackNumber => UsualFirstPack + 100 * (sale?.PackMonth ?? 0);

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
        SaleAnnouncement? announced = reply == null ? SaleCalendar.FindSale(UtcNow, isEvent: false) : reply.Sale;
        if (announced != null)
            StartSale(announced);
    }

    /// <summary>
    /// Starts the sale, or continues it after a restart. It lasts its full number of days from the moment when this
    /// device first learns of it. If the player starts the game on the last of three days, there are three more.
    /// </summary>
    public static void StartSale(SaleAnnouncement announced)
    {
        bool isForOtherDevice = announced.Device != 0 && announced.Device != GameRelease.DeviceKind;
        if (isForOtherDevice || !Packs.ContainsKey(announced.Goods))
            return;
        if (!long.TryParse(announced.StartTimeText, CultureInfo.InvariantCulture, out long ticks))
            return;
        DateTime announcedStart = DateTime.FromBinary(ticks);
        DateTime startOnThisDevice = PlayerValues.ReadTimestamp(StartTimeKey, default);
        bool isNewOnThisDevice = startOnThisDevice < announcedStart;
        if (isNewOnThisDevice)
        {
            if (UtcNow < announcedStart || UtcNow >= announcedStart.AddDays(announced.DayCount))
                return;
            startOnThisDevice = UtcNow;
            PrepareNewSale(startOnThisDevice);
        }
        sale = announced;
        startTime = startOnThisDevice;
    }

    static void PrepareNewSale(DateTime start)
    {
        PlayerValues.WriteTimestamp(StartTimeKey, start);
        PurchaseEffects.EnableGoldDoubling();
        SaveData.SetInt(ShownReportedKey, 0);
    }

    /// <summary>Reports that the sale was shown. Each sale is counted once, on the first view.</summary>
    public static void ReportShown()
    {
        BestSalePack pack = (BestSalePack)CurrentKind;
        AnalyticsManager.Instance.Purchases.ReportOfferPresented("BestSale", pack.ToString("D"));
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
            if (sale == null)
                return CrystalKind;
            if (HasUsableGoods(sale.Goods))
                return sale.Goods;
            SaleAnnouncement? scheduled = SaleCalendar.FindSale(startTime, isEvent: false);
            return scheduled != null && HasUsableGoods(scheduled.Goods) ? scheduled.Goods : CrystalKind;
        }
    }

    static bool HasUsableGoods(int kind) =>
        Packs[kind].Any(static pack => ProductCatalog.Find(pack.SaleSku)!.Contents.IsUsableNow);

    /// <summary>Purchases per day. Event coins may be bought more often.</summary>
    static int MaxPurchasesPerDay => CurrentKind == EventCoinKind ? 5 : 3;

    public static int PurchasesLeftToday =>
        Math.Max(0, MaxPurchasesPerDay - OfferCounters.GetBestSalePacksBoughtToday());

    /// <summary>Whether the sale includes the pack of a month.</summary>
    static bool IsMonthlySale => sale is { PackMonth: > 0 };

    public static IEnumerable<ShopOffer> Offers =>
        (IsMonthlySale ? new[] { MonthlyPack } : [])
            .Union(Packs[CurrentKind])
            .Select(static pack => new ShopOffer(
                ProductCatalog.Find(pack.SaleSku)!,
                ProductCatalog.Find(pack.UsualSku)!,
                IsDoubled: false,
                IsSoldOut: PurchasesLeftToday == 0
            ));

    /// <summary>
    /// Returns the cheapest way to buy what this product contains: the product itself, or a pack of the sale that
    /// contains at least as much and does not cost more. Nobody should pay more elsewhere while the sale runs.
    /// </summary>
    public static Product FindBestDeal(Product wanted)
    {
        if (!IsRunning)
            return wanted;
        return Offers
            .Where(static offer => !offer.IsSoldOut)
            .Select(static offer => offer.Product)
            .Append(wanted)
            .Where(pack => IsAtLeastAsGood(pack, wanted))
            .MinBy(static pack => pack.PriceInCents)!;
    }

    static bool IsAtLeastAsGood(Product pack, Product wanted)
    {
        PackItem item = pack.Contents.Items[0];
        PackItem wantedItem = wanted.Contents.Items[0];
        return pack.PriceInCents <= wanted.PriceInCents
            && item.Name == wantedItem.Name
            && item.Amount >= wantedItem.Amount;
    }

    /// <summary>The shop tab that also shows the first pack of the sale; null if none is running.</summary>
    public static ShopContents.Tab? ShopTab =>
        !IsRunning ? null
        : IsMonthlySale ? ShopContents.Tab.Packs
        : CurrentKind == CrystalKind ? ShopContents.Tab.Crystals
        : ShopContents.Tab.Items;

    public static ShopOffer? FindOffer(ShopContents.Tab tab) => tab == ShopTab ? Offers.First() : null;

    static int StartDay => GameCalendar.GetDayNumber(startTime);

    /// <summary>Whether the player has not opened the sale yet.</summary>
    public static bool IsUnseen => IsRunning && SaveData.GetInt(SeenKey) != StartDay;

    public static void MarkSeen() => SaveData.SetInt(SeenKey, StartDay);
}
