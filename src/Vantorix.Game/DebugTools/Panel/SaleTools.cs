using System.Globalization;

namespace Vantorix.Game;

/// <summary>Controls for the sales, which change from day to day.</summary>
static class SaleTools
{
    const int NoneShown = -1;

    /// <summary>Index of the sale that <see cref="ShowNextSale"/> has shown last.</summary>
    static int lastSale = NoneShown;

    /// <summary>Index of the sale that <see cref="ShowNextBestSale"/> has shown last.</summary>
    static int lastBestSale = NoneShown;

    internal static DevRow[] CreateRows() =>
        [
            DevRow.CreateButtons(("Next sale", ShowNextSale), ("Next big sale", ShowNextBestSale)),
            DevRow.CreateButtons(
                ("Log 20 days of sales", static () => LogSales(20)),
                ("Log 100 days", static () => LogSales(100))
            ),
        ];

    /// <summary>Shows the next pack that can be the offer of the day.</summary>
    static void ShowNextSale()
    {
        string[] packs = [.. SaleOfTheDay.Skus];
        lastSale = (lastSale + 1) % packs.Length;
        OfferPopup.Show(new Offer(packs[lastSale]));
    }

    static void ShowNextBestSale()
    {
        int[] kinds = [.. BestSale.Kinds];
        lastBestSale = (lastBestSale + 1) % kinds.Length;
        long start = TrustedTime.Instance.UtcNow.AddHours(-2).ToBinary();
        BestSale.StartSale(
            new()
            {
                StartTimeText = start.ToString(CultureInfo.InvariantCulture),
                Goods = kinds[lastBestSale],
                DayCount = 3,
            }
        );
        BestSalePopup.Show();
    }

    /// <summary>
    /// Logs the packs that the sale would offer on the coming days. The player's data is restored afterwards.
    /// </summary>
    public static void LogSales(int days)
    {
        string savedData = SaveData.ToText();
        SalePackType shownPack = SalePackSchedule.TodaysPack;
        for (int day = 1; day <= days; day++)
        {
            OfferCounters.AdvanceSaleDay();
            Log.Info($"Sale on day {OfferCounters.GetSaleDay()}: {SalePackSchedule.ChooseTodaysPack()}");
        }
        SalePackSchedule.TodaysPack = shownPack;
        SaveData.ReplaceFromText(savedData);
        ToastManager.Instance.Show($"The log now lists {days} days");
    }
}
