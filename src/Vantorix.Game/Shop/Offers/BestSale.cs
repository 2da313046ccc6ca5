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
    /// <summary>Without an answer there are sales by the usual calendar.</summary>
    public void Request(Action<DataBestSale> result, Action unanswered) => Ask(new(), reply =>
    {
        if (reply == null)
        {
            AnalyticsManager.Instance.FailedReadDataBestSale();
            unanswered();
        }
        if ((reply == null ? SaleCalendar.At(TrustedTime.Instance.UtcNow, isEvent: false) : reply.data) is { } sale)
            result(sale);
    });
}

public partial class GameRequests
{
    public static GetDataBestSale mGetDataBestSale => Sender<GetDataBestSale>();
}

/// <summary>The great sale: packs at half their price and less, three a day, for as long as it lasts on this device.</summary>
public static class BestSale
{
    const int FirstLevel = 6, Crystals = 1, EventCoins = 6;
    const string StartKey = "OutOfDateTime", ShownKey = "PushNotiBestSale";

    /// <summary>The packs of each kind: what is sold, and the same at its plain price.</summary>
    static readonly Dictionary<int, (string Sku, string Usual)[]> Packs = new()
    {
        [1] = [("crystal7bestsale", "crystal2499"), ("crystal9bestsale3", "crystal4999"), ("crystal10bestsale", "crystal7499"), ("crystal9bestsale", "crystal9999")],
        [2] = [("myth12bestsale", "myth12"), ("myth20bestsale", "myth20")],
        [3] = [("ticket20bestsale", "ticket20"), ("ticket50bestsale", "ticket50")],
        [5] = [("stone20bestsale", "stone20"), ("stone50bestsale", "stone50")],
        [6] = [("ball12000bestsale", "ball12000"), ("ball25000bestsale", "ball25000"), ("ball40000bestsale", "ball40000")],
        [15] = [("piece10bestsale", "piece10"), ("piece25bestsale", "piece25")],
    };

    internal static IEnumerable<int> Kinds => Packs.Keys;

    /// <summary>The day, by the server's clock, for which it has told: sales begin with a day.</summary>
    static DateTime asked;

    static BestSale() => World.OnReset(static () => (asked, GAMESTATE.dataBestSale) = (default, null));

    static DateTime UtcNow => TrustedTime.Instance.UtcNow;

    public static bool IsRunning => GAMESTATE.isBestSale && Ends > UtcNow;

    public static bool IsFirstDay => IsRunning && GAMESTATE.timeStartBestSaleInDevice.AddDays(1) > UtcNow;

    public static DateTime Ends => GAMESTATE.timeStartBestSaleInDevice.AddDays(GAMESTATE.dataBestSale?.totalDaySale ?? 0);

    /// <summary>Its end by the clock of the other offers.</summary>
    public static DateTime LocalEnds => TrustedTime.Instance.Now + (Ends - UtcNow);

    /// <summary>Pack 1 changes with the month of the sale.</summary>
    public static int PackOfMonth => 1 + 100 * (GAMESTATE.dataBestSale?.monthlySale ?? 0);

    public static void AskServer()
    {
        if (asked == UtcNow.Date || HomeWays.Level < FirstLevel)
            return;
        asked = UtcNow.Date;
        GameRequests.mGetDataBestSale.Request(Take, static () => asked = default);
    }

    /// <summary>The sale lasts its days from the moment when this device first heard of it.</summary>
    public static void Take(DataBestSale sale)
    {
        if ((sale.typeDevice != 0 && sale.typeDevice != GAMESTATE.typeDevice) || !long.TryParse(sale.outOfDate, CultureInfo.InvariantCulture, out long ticks) || !Packs.ContainsKey(sale.type))
            return;
        DateTime start = DateTime.FromBinary(ticks), end = start.AddDays(sale.totalDaySale), own = ItemManager.ReadTimestamp(StartKey, default);
        if (own < start)
        {
            if (UtcNow < start || UtcNow >= end)
                return;
            own = UtcNow;
            ItemManager.WriteTimestamp(StartKey, own);
            PurchaseSteps.DoubleGoldAgain();
            MGEncryptedData.SetInt(ShownKey, 0);
        }
        GAMESTATE.dataBestSale = sale;
        GAMESTATE.timeStartBestSaleInDevice = own;
        GAMESTATE.isBestSale = UtcNow < own.AddDays(sale.totalDaySale);
    }

    /// <summary>Each sale is counted when it is first looked at.</summary>
    public static void TellOfShowing()
    {
        BestSalePack pack = (BestSalePack)Kind;
        AnalyticsManager.Instance.LogEvent_PresentOffer("BestSale", pack.ToString("D"), "");
        if (MGEncryptedData.GetInt(ShownKey) != 0)
            return;
        MGEncryptedData.SetInt(ShownKey, 1);
        AnalyticsManager.Instance.BestSaleShow(pack, "Online");
    }

    /// <summary>What is on sale. Who could do nothing with it yet has the usual goods of these days, or else crystals.</summary>
    static int Kind => GAMESTATE.dataBestSale is not { } told ? Crystals : IsOfUse(told.type) ? told.type
        : SaleCalendar.At(GAMESTATE.timeStartBestSaleInDevice, isEvent: false) is { } usual && IsOfUse(usual.type) ? usual.type : Crystals;

    static bool IsOfUse(int kind) => Packs[kind].Any(static pack => ProductCatalog.Find(pack.Sku)!.Goods.IsOfUse);

    /// <summary>Coins of the event are sold more often.</summary>
    static int MostADay => Kind == EventCoins ? 5 : 3;

    public static int LeftToday => Math.Max(0, MostADay - ItemManager.GetBestSaleBoughtToday());

    /// <summary>It stands first in the month's sale, whatever else is in it.</summary>
    static readonly (string Sku, string Usual) OfMonth = ("crystal9bestsale3", "crystal4999");

    static bool IsOfMonth => GAMESTATE.dataBestSale is { monthlySale: > 0 };

    public static IEnumerable<ShopOffer> Offers => (IsOfMonth ? new[] { OfMonth } : []).Union(Packs[Kind]).Select(static pack =>
        new ShopOffer(ProductCatalog.Find(pack.Sku)!, ProductCatalog.Find(pack.Usual)!, false, LeftToday == 0));

    /// <summary>While it runs, nobody is sold less for his money elsewhere: the pack that brings at least as much of the same, for no more.</summary>
    public static Product InPlaceOf(Product plain)
    {
        PackGood wanted = plain.Goods.Goods[0];
        return !IsRunning ? plain : Offers.Where(static offer => !offer.IsSoldOut).Select(static offer => offer.Product).Append(plain)
            .Where(pack => pack.Price <= plain.Price && pack.Goods.Goods[0] is var good && good.Name == wanted.Name && good.Amount >= wanted.Amount).MinBy(static pack => pack.Price)!;
    }

    /// <summary>The shop's page on which the first of them stands, too; none while nothing runs.</summary>
    public static ShopShelves.Tab? Page => !IsRunning ? null : IsOfMonth ? ShopShelves.Tab.Packs : Kind == Crystals ? ShopShelves.Tab.Crystals : ShopShelves.Tab.Items;

    public static ShopOffer? OnPage(ShopShelves.Tab tab) => tab == Page ? Offers.First() : null;

    const string SeenKey = "BestSaleSeen";

    static int Start => DayMark.DayOf(GAMESTATE.timeStartBestSaleInDevice);

    /// <summary>Its page was not looked at yet.</summary>
    public static bool IsNew => IsRunning && MGEncryptedData.GetInt(SeenKey) != Start;

    public static void MarkSeen() => MGEncryptedData.SetInt(SeenKey, Start);
}
