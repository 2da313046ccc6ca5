namespace Vantorix.Game;

/// <summary>A product of the store.</summary>
/// <param name="Kind">With <paramref name="Pack"/>, it identifies the goods in the table of packs.</param>
/// <param name="Times">How many of these packs the product contains.</param>
public sealed record Product(string Id, int Dollars, PurchaseCategory Kind, int Pack, int Times = 1)
{
    /// <summary>One cent less than the full dollars.</summary>
    public int PriceInCents => 100 * Dollars - 1;

    public string PriceText => PlayMoney.FormatAmount(PriceInCents);

    /// <summary>Most packs are fixed. Some depend on the month or on the player's progress.</summary>
    public PackContents Contents =>
        Kind switch
        {
            PurchaseCategory.StartPack when Pack == 0 => StarterPack.GetGoods(StarterPack.ClaimedDays),
            PurchaseCategory.PiggyBank => new("piggy_bank", [.. PiggyBank.Goods]),
            PurchaseCategory.BossPack => PackTable.Find(Kind, Pack) with
            {
                OwnerName = BossCatalog.GetName(BossOffer.GetFirstBoss(Pack)),
                Portrait = BossCatalog.GetPortrait(BossOffer.GetFirstBoss(Pack)),
            },
            PurchaseCategory.BestSale when Pack == 1 => PackTable.Find(Kind, BestSale.FirstPackNumber),
            _ => GetFixedPack().Multiply(Times),
        };

    PackContents GetFixedPack()
    {
        PackContents pack = PackTable.Find(Kind, Pack);
        if (pack.Items is not [var gold] || !gold.Is(RewardType.Gold))
            return pack;
        return pack with { Items = [gold with { Amount = RaiseToFairGold(gold.Amount) }] };
    }

    /// <summary>
    /// Raises an amount of gold to what the player would get by buying crystals for the same money, and gold for these.
    /// The usual price counts, not that of a sale.
    /// </summary>
    int RaiseToFairGold(int gold)
    {
        IEnumerable<Product> variants = ProductCatalog.All.Where(other => other.Kind == Kind && other.Pack == Pack);
        int usualDollars = variants.Max(static variant => variant.Dollars);
        return Math.Max(gold, CrystalExchange.CalculateGoldForDollars(usualDollars));
    }
}

/// <summary>All products, in the order of their table.</summary>
public static class ProductCatalog
{
    static readonly Dictionary<string, Product> ById = Read();

    public static IReadOnlyCollection<Product> All => ById.Values;

    public static Product? Find(string sku) => ById.GetValueOrDefault(sku);

    /// <summary>Reads rows of "ID DOLLARS KIND PACK", some with a multiple of the goods, such as "x2".</summary>
    static Dictionary<string, Product> Read()
    {
        Dictionary<string, Product> products = [];
        DataTable.Read(
            "Tables/Products",
            row =>
                products.Add(
                    row[0],
                    new Product(
                        row[0],
                        int.Parse(row[1]),
                        Enum.Parse<PurchaseCategory>(row[2]),
                        int.Parse(row[3]),
                        row.Length > 4 ? int.Parse(row[4].TrimStart('x')) : 1
                    )
                )
        );
        return products;
    }
}
