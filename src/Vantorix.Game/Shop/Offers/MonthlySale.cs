namespace Vantorix.Game;

/// <summary>Six packs in the middle of every month, each of which can be bought a few times.</summary>
public static class MonthlySale
{
    const int FirstLevel = 21;

    static readonly int[] Limits = [5, 5, 5, 3, 3, 1];

    static DateTime Now => TrustedTime.Instance.Now;

    public static bool IsRunning =>
        HomeEntries.Level >= FirstLevel
        && Now.Day >= GAMESTATE.dayMonthlySaleMin
        && Now.Day <= GAMESTATE.dayMonthlySaleMax;

    public static DateTime Ends =>
        new DateTime(Now.Year, Now.Month, GAMESTATE.dayMonthlySaleMax, 0, 0, 0, Now.Kind).AddDays(1);

    static string KeyOf(int pack) => $"{SaveKeys.MONTHLY_SALE_PACK}{Now.Year}{Now.Month}{pack}";

    public static void Count(int pack) => MGEncryptedData.SetInt(KeyOf(pack), MGEncryptedData.GetInt(KeyOf(pack)) + 1);

    /// <summary>Whether the last pack is still available. It is the only one that contains a pilot to choose.</summary>
    public static bool IsPilotLeft => MGEncryptedData.GetInt(KeyOf(Limits.Length)) < Limits[^1];

    public static IEnumerable<ShopOffer> Packs =>
        Enumerable
            .Range(1, Limits.Length)
            .Select(static pack =>
            {
                Product product = ProductCatalog.Find("monthlysale" + pack)!;
                int bought = MGEncryptedData.GetInt(KeyOf(pack));
                return new ShopOffer(product, product, false, bought >= Limits[pack - 1])
                {
                    Limit = $"{bought}/{Limits[pack - 1]}",
                    IsDaily = false,
                };
            });
}
