using System.Globalization;

namespace Vantorix.Game;

public partial class GAMESTATE
{
    /// <summary>The sale that the server announced in this run.</summary>
    public static DataBestSale? dataBestSale;
}

/// <summary>Asks the server whether a sale is on.</summary>
public sealed class GetDataBestSale : RequestBehaviour<GetDataBestSaleRequest, GetDataBestSaleResponse>
{
    /// <summary>If the server does not answer, sales follow the usual calendar.</summary>
    public void Request(Action<DataBestSale> result, Action unanswered) =>
        SendRequest(
            new(),
            reply =>
            {
                if (reply == null)
                {
                    AnalyticsManager.Instance.FailedReadDataBestSale();
                    unanswered();
                }
                DataBestSale? sale =
                    reply == null ? SaleCalendar.At(TrustedTime.Instance.UtcNow, isEvent: false) : reply.data;
                if (sale != null)
                    result(sale);
            }
        );
}

public partial class GameRequests
{
    public static GetDataBestSale mGetDataBestSale => Sender<GetDataBestSale>();
}

/// <summary>The big sale: packs at half their price or less, with a limit per day.</summary>
public static class BestSale
{
    const int FirstLevel = 6;
    const int Crystals = 1;
    const int EventCoins = 6;
    const string StartKey = "OutOfDateTime";
    internal const string ShownKey = "PushNotiBestSale";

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
            GAMESTATE.dataBestSale = null;
        });

    static DateTime UtcNow => TrustedTime.Instance.UtcNow;

    public static bool IsRunning => GAMESTATE.isBestSale && Ends > UtcNow;

    public static bool IsFirstDay => IsRunning && GAMESTATE.timeStartBestSaleInDevice.AddDays(1) > UtcNow;

    public static DateTime Ends =>
        GAMESTATE.timeStartBestSaleInDevice.AddDays(GAMESTATE.dataBestSale?.totalDaySale ?? 0);

    /// <summary>The end of the sale by the local clock, which the other offers use.</summary>
    public static DateTime LocalEnds => TrustedTime.Instance.Now + (Ends - UtcNow);

    /// <summary>Number under which pack 1 is found; it depends on the month of the sale.</summary>
    public static int PackOfMonth => 1 + 100 * (GAMESTATE.dataBestSale?.monthlySale ?? 0);

    public static void AskServer()
    {
        if (requestedDay == UtcNow.Date || HomeEntries.Level < FirstLevel)
            return;
        requestedDay = UtcNow.Date;
        GameRequests.mGetDataBestSale.Request(StartSale, static () => requestedDay = default);
    }

    /// <summary>
    /// Starts the sale. It lasts its full number of days from the moment when this device first learns of it.
    /// </summary>
    public static void StartSale(DataBestSale sale)
    {
        if (
            (sale.typeDevice != 0 && sale.typeDevice != GAMESTATE.typeDevice)
            || !long.TryParse(sale.outOfDate, CultureInfo.InvariantCulture, out long ticks)
            || !Packs.ContainsKey(sale.type)
        )
            return;
        DateTime start = DateTime.FromBinary(ticks);
        DateTime end = start.AddDays(sale.totalDaySale);
        DateTime localStart = ItemManager.ReadTimestamp(StartKey, default);
        if (localStart < start)
        {
            if (UtcNow < start || UtcNow >= end)
                return;
            localStart = UtcNow;
            ItemManager.WriteTimestamp(StartKey, localStart);
            PurchaseSteps.EnableGoldDoubling();
            MGEncryptedData.SetInt(ShownKey, 0);
        }
        GAMESTATE.dataBestSale = sale;
        GAMESTATE.timeStartBestSaleInDevice = localStart;
        GAMESTATE.isBestSale = UtcNow < localStart.AddDays(sale.totalDaySale);
    }

    /// <summary>Reports that the sale was shown. Each sale is counted once, on the first view.</summary>
    public static void ReportShown()
    {
        BestSalePack pack = (BestSalePack)Kind;
        AnalyticsManager.Instance.LogEvent_PresentOffer("BestSale", pack.ToString("D"), "");
        if (MGEncryptedData.GetInt(ShownKey) != 0)
            return;
        MGEncryptedData.SetInt(ShownKey, 1);
        AnalyticsManager.Instance.BestSaleShow(pack, "Online");
    }

    /// <summary>
    /// What is on sale. If the player cannot use that yet, it is what the calendar has for these days, or else
    /// crystals.
    /// </summary>
    static int Kind
    {
        get
        {
            if (GAMESTATE.dataBestSale is not { } announced)
                return Crystals;
            if (HasUsableGoods(announced.type))
                return announced.type;
            DataBestSale? usual = SaleCalendar.At(GAMESTATE.timeStartBestSaleInDevice, isEvent: false);
            return usual != null && HasUsableGoods(usual.type) ? usual.type : Crystals;
        }
    }

    static bool HasUsableGoods(int kind) =>
        Packs[kind].Any(static pack => ProductCatalog.Find(pack.Sku)!.Goods.IsUsableNow);

    /// <summary>Purchases per day. Event coins may be bought more often.</summary>
    static int MaxPerDay => Kind == EventCoins ? 5 : 3;

    public static int LeftToday => Math.Max(0, MaxPerDay - ItemManager.GetBestSaleBoughtToday());

    /// <summary>The first pack of every monthly sale, whatever else is on offer.</summary>
    static readonly (string Sku, string Usual) MonthlyPack = ("crystal9bestsale3", "crystal4999");

    static bool IsMonthlySale => GAMESTATE.dataBestSale is { monthlySale: > 0 };

    public static IEnumerable<ShopOffer> Offers =>
        (IsMonthlySale ? new[] { MonthlyPack } : [])
            .Union(Packs[Kind])
            .Select(static pack => new ShopOffer(
                ProductCatalog.Find(pack.Sku)!,
                ProductCatalog.Find(pack.Usual)!,
                false,
                LeftToday == 0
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
            .MinBy(static pack => pack.Price)!;
    }

    static bool IsAtLeastAsGood(Product pack, Product plain)
    {
        PackItem good = pack.Goods.Goods[0];
        PackItem wanted = plain.Goods.Goods[0];
        return pack.Price <= plain.Price && good.Name == wanted.Name && good.Amount >= wanted.Amount;
    }

    /// <summary>The shop tab that also shows the first pack of the sale; null if none is running.</summary>
    public static ShopShelves.Tab? ShopTab =>
        !IsRunning ? null
        : IsMonthlySale ? ShopShelves.Tab.Packs
        : Kind == Crystals ? ShopShelves.Tab.Crystals
        : ShopShelves.Tab.Items;

    public static ShopOffer? OfferInTab(ShopShelves.Tab tab) => tab == ShopTab ? Offers.First() : null;

    const string SeenKey = "BestSaleSeen";

    static int Start => GameCalendar.DayOf(GAMESTATE.timeStartBestSaleInDevice);

    /// <summary>Whether the player has not opened the sale yet.</summary>
    public static bool IsNew => IsRunning && MGEncryptedData.GetInt(SeenKey) != Start;

    public static void MarkSeen() => MGEncryptedData.SetInt(SeenKey, Start);
}
