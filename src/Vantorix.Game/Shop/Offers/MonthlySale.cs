namespace Vantorix.Game;

/// <summary>Six packs in the middle of every month, each of which can be bought a few times.</summary>
public static class MonthlySale
{
    const int UnlockLevel = 21;
    const int FirstDayOfMonth = 9;
    const int LastDayOfMonth = 16;

    /// <summary>How often each pack can be bought.</summary>
    static readonly int[] PurchaseLimits = [5, 5, 5, 3, 3, 1];

    static DateTime Now => TrustedTime.Instance.Now;

    public static bool IsRunning =>
        HomeEntries.HighestOpenLevel >= UnlockLevel && Now.Day >= FirstDayOfMonth && Now.Day <= LastDayOfMonth;

    public static DateTime EndTime => new DateTime(Now.Year, Now.Month, LastDayOfMonth, 0, 0, 0, Now.Kind).AddDays(1);

    static string GetPurchaseCountKey(int pack) => $"{SaveKeys.MonthlySalePackBought}{Now.Year}{Now.Month}{pack}";

    public static void CountPurchase(int pack) =>
        SaveData.SetInt(GetPurchaseCountKey(pack), SaveData.GetInt(GetPurchaseCountKey(pack)) + 1);

    /// <summary>Whether the last pack is still available. It is the only one that contains a pilot to choose.</summary>
    public static bool IsPilotPackAvailable =>
        SaveData.GetInt(GetPurchaseCountKey(PurchaseLimits.Length)) < PurchaseLimits[^1];

    public static IEnumerable<ShopOffer> Packs =>
        Enumerable
            .Range(1, PurchaseLimits.Length)
            .Select(static pack =>
            {
                Product product = ProductCatalog.Find("monthlysale" + pack)!;
                int bought = SaveData.GetInt(GetPurchaseCountKey(pack));
                int limit = PurchaseLimits[pack - 1];
                return ShopOffer.AtUsualPrice(product, isSoldOut: bought >= limit) with
                {
                    PurchaseCountText = $"{bought}/{limit}",
                    IsRenewedDaily = false,
                };
            });
}
