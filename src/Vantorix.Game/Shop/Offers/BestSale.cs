using System.Globalization;

namespace Vantorix.Game;

public partial class GameState
{
    /// <summary>The sale that the server announced in this run.</summary>
    public static SaleAnnouncement? AnnouncedBestSale;
}

/// <summary>Asks the server whether a sale is on.</summary>
public sealed class ReadBestSaleBehaviour : RequestBehaviour<GetSaleRequest, GetSaleResponse>
{
    /// <summary>If the server does not answer, sales follow the usual calendar.</summary>
    public void Request(Action<SaleAnnouncement> result, Action unanswered) =>
        SendRequest(
            new(),
            reply =>
            {
                if (reply == null)
                {
                    AnalyticsManager.Instance.ReportUnreadableBestSale();
                    unanswered();
                }
                SaleAnnouncement? sale =
                    reply == null ? SaleCalendar.SaleAt(TrustedTime.Instance.UtcNow, isEvent: false) : reply.Sale;
                if (sale != null)
                    result(sale);
            }
        );
}

public partial class GameRequests
{
    public static ReadBestSaleBehaviour ReadBestSale => GetOrAddBehaviour<ReadBestSaleBehaviour>();
}

/// <summary>The big sale: packs at half their price or less, with a limit per day.</summary>
public static class BestSale
{
    const int UnlockLevel = 6;
    const int CrystalKind = 1;
    const int EventCoinKind = 6;
    const string StartTimeKey = "OutOfDateTime";
    internal const string ShownReportedKey = "PushNotiBestSale";

    /// <summary>The packs of each kind: the one on sale, and the same at its regular price.</summary>
    static readonly Dictionary<int, (string Sku, string Usual)[]> Packs = new()
    {
        [1] =
        [
            ("crystal7bestsale", "crystal2499"),
            ("crystal9bestsale3", "crystal4999"),
            ("crystal10bestsale", "crystal7499"),
            ("crystal9bestsale", "crystal9999"),
        ],
        [2] = [("myth12bestsale", "myth12"), ("myth20bestsale", "myth20")],
        [3] = [("ticket20bestsale", "ticket20"), ("ticket50bestsale", "ticket50")],
        [5] = [("stone20bestsale", "stone20"), ("stone50bestsale", "stone50")],
        [6] =
        [
            ("ball12000bestsale", "ball12000"),
            ("ball25000bestsale", "ball25000"),
            ("ball40000bestsale", "ball40000"),
        ],
        [15] = [("piece10bestsale", "piece10"), ("piece25bestsale", "piece25")],
    };

    internal static IEnumerable<int> Kinds => Packs.Keys;

    /// <summary>
    /// The day, by the server's clock, for which the sale was requested. Sales start at the beginning of a day.
    /// </summary>
    static DateTime requestedDay;

    static BestSale() =>
        World.OnReset(static () =>
        {
            requestedDay = default;
            GameState.AnnouncedBestSale = null;
        });

    static DateTime UtcNow => TrustedTime.Instance.UtcNow;

    public static bool IsRunning => GameState.IsBestSaleRunning && UtcEnd > UtcNow;

    public static bool IsFirstDay => IsRunning && GameState.BestSaleStartTime.AddDays(1) > UtcNow;

    public static DateTime UtcEnd => GameState.BestSaleStartTime.AddDays(GameState.AnnouncedBestSale?.DayCount ?? 0);

    /// <summary>The end of the sale by the local clock, which the other offers use.</summary>
    public static DateTime LocalEnd => TrustedTime.Instance.Now + (UtcEnd - UtcNow);

    /// <summary>Number under which pack 1 is found; it depends on the month of the sale.</summary>
    public static int FirstPackNumber => 1 + 100 * (GameState.AnnouncedBestSale?.PackMonth ?? 0);

    public static void RequestSale()
    {
        if (requestedDay == UtcNow.Date || HomeEntries.NextCampaignLevel < UnlockLevel)
            return;
        requestedDay = UtcNow.Date;
        GameRequests.ReadBestSale.Request(StartSale, static () => requestedDay = default);
    }

    /// <summary>
    /// Starts the sale. It lasts its full number of days from the moment when this device first learns of it.
    /// </summary>
    public static void StartSale(SaleAnnouncement sale)
    {
        if (
            (sale.Device != 0 && sale.Device != GameState.DeviceKind)
            || !long.TryParse(sale.StartTimeText, CultureInfo.InvariantCulture, out long ticks)
            || !Packs.ContainsKey(sale.Goods)
        )
            return;
        DateTime start = DateTime.FromBinary(ticks);
        DateTime end = start.AddDays(sale.DayCount);
        DateTime localStart = PlayerState.ReadTimestamp(StartTimeKey, default);
        if (localStart < start)
        {
            if (UtcNow < start || UtcNow >= end)
                return;
            localStart = UtcNow;
            PlayerState.WriteTimestamp(StartTimeKey, localStart);
            PurchaseEffects.EnableGoldDoubling();
            SaveData.SetInt(ShownReportedKey, 0);
        }
        GameState.AnnouncedBestSale = sale;
        GameState.BestSaleStartTime = localStart;
        GameState.IsBestSaleRunning = UtcNow < localStart.AddDays(sale.DayCount);
    }

    /// <summary>Reports that the sale was shown. Each sale is counted once, on the first view.</summary>
    public static void ReportShown()
    {
        BestSalePack pack = (BestSalePack)CurrentKind;
        AnalyticsManager.Instance.ReportOfferPresented("BestSale", pack.ToString("D"), "");
        if (SaveData.GetInt(ShownReportedKey) != 0)
            return;
        SaveData.SetInt(ShownReportedKey, 1);
        AnalyticsManager.Instance.ReportBestSaleShown(pack, "Online");
    }

    /// <summary>
    /// What is on sale. If the player cannot use that yet, it is what the calendar has for these days, or else
    /// crystals.
    /// </summary>
    static int CurrentKind
    {
        get
        {
            if (GameState.AnnouncedBestSale is not { } announced)
                return CrystalKind;
            if (HasUsableGoods(announced.Goods))
                return announced.Goods;
            SaleAnnouncement? usual = SaleCalendar.SaleAt(GameState.BestSaleStartTime, isEvent: false);
            return usual != null && HasUsableGoods(usual.Goods) ? usual.Goods : CrystalKind;
        }
    }

    static bool HasUsableGoods(int kind) =>
        Packs[kind].Any(static pack => ProductCatalog.Find(pack.Sku)!.Goods.IsUsableNow);

    /// <summary>Purchases per day. Event coins may be bought more often.</summary>
    static int MaxPurchasesPerDay => CurrentKind == EventCoinKind ? 5 : 3;

    public static int PurchasesLeftToday => Math.Max(0, MaxPurchasesPerDay - PlayerState.GetBestSalesToday());

    /// <summary>The first pack of every monthly sale, whatever else is on offer.</summary>
    static readonly (string Sku, string Usual) MonthlyPack = ("crystal9bestsale3", "crystal4999");

    static bool IsMonthlySale => GameState.AnnouncedBestSale is { PackMonth: > 0 };

    public static IEnumerable<ShopOffer> Offers =>
        (IsMonthlySale ? new[] { MonthlyPack } : [])
            .Union(Packs[CurrentKind])
            .Select(static pack => new ShopOffer(
                ProductCatalog.Find(pack.Sku)!,
                ProductCatalog.Find(pack.Usual)!,
                false,
                PurchasesLeftToday == 0
            ));

    /// <summary>
    /// Returns the cheapest pack with at least as much of the same good at no higher price. While the sale runs, nobody
    /// should pay more elsewhere.
    /// </summary>
    public static Product BestDealFor(Product plain)
    {
        if (!IsRunning)
            return plain;
        return Offers
            .Where(static offer => !offer.IsSoldOut)
            .Select(static offer => offer.Product)
            .Append(plain)
            .Where(pack => IsAtLeastAsGood(pack, plain))
            .MinBy(static pack => pack.PriceInCents)!;
    }

    static bool IsAtLeastAsGood(Product pack, Product plain)
    {
        PackItem good = pack.Goods.Goods[0];
        PackItem wanted = plain.Goods.Goods[0];
        return pack.PriceInCents <= plain.PriceInCents && good.Name == wanted.Name && good.Amount >= wanted.Amount;
    }

    /// <summary>The shop tab that also shows the first pack of the sale; null if none is running.</summary>
    public static ShopContents.Tab? ShopTab =>
        !IsRunning ? null
        : IsMonthlySale ? ShopContents.Tab.Packs
        : CurrentKind == CrystalKind ? ShopContents.Tab.Crystals
        : ShopContents.Tab.Items;

    public static ShopOffer? OfferInTab(ShopContents.Tab tab) => tab == ShopTab ? Offers.First() : null;

    const string SeenKey = "BestSaleSeen";

    static int StartDay => GameCalendar.DayOf(GameState.BestSaleStartTime);

    /// <summary>Whether the player has not opened the sale yet.</summary>
    public static bool IsUnseen => IsRunning && SaveData.GetInt(SeenKey) != StartDay;

    public static void MarkSeen() => SaveData.SetInt(SeenKey, StartDay);
}
