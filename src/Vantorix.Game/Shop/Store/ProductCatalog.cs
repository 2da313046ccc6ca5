namespace Vantorix.Game;

/// <summary>
/// A product of the store. "gold8000x2 2 BuyItem 4000 x2", for example, costs 2 dollars and contains pack 4000 of the
/// kind BuyItem twice.
/// </summary>
/// <param name="Kind">Together, the kind and the number of the pack identify the goods in the table of packs.</param>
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
            // It has three parts. The next one is granted.
            PurchaseCategory.StartPack when Pack == StarterPack.PackNumber => StarterPack.GetGoods(
                StarterPack.ClaimedDays
            ),
            PurchaseCategory.PiggyBank => new("piggy_bank", [.. PiggyBank.Goods]),
            PurchaseCategory.BossPack => PackTable.Find(Kind, Pack) with
            {
                OwnerName = BossCatalog.GetName(BossPacks.GetBoss(Pack)),
                Portrait = BossCatalog.GetPortrait(BossPacks.GetBoss(Pack)),
            },
            // In a monthly sale, this product contains the pack of the month.
            PurchaseCategory.BestSale when Pack == BestSale.UsualFirstPack => PackTable.Find(
                Kind,
                BestSale.FirstPackNumber
            ),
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

    public static Product? Find(string id) => ById.GetValueOrDefault(id);

    /// <summary>Returns the product with the same goods for less money, or null if there is none.</summary>
    public static Product? FindCheaperVersion(Product usual) => Find(usual.Id + "sale");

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
