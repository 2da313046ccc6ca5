namespace Vantorix.Game;

/// <summary>The usual prices of goods in the shop, so that no offer claims a discount that it does not give.</summary>
static class UsualPrices
{
    /// <summary>The packs that contain a single item and are always sold at the same price.</summary>
    static ILookup<string, (int Amount, int Dollars)> PricesByItem =>
        ProductCatalog
            .All.Where(static product =>
                product.Times == 1
                && !product.Id.EndsWith("sale")
                && product.Kind is PurchaseCategory.BuyItem or PurchaseCategory.Sale or PurchaseCategory.Chest
                && product.Contents.Items.Count == 1
            )
            .ToLookup(
                static product => product.Contents.Items[0].Name,
                static product => (product.Contents.Items[0].Amount, product.Dollars)
            );

    /// <summary>
    /// Returns what the goods usually cost. Each is valued by the pack of the closest size. Goods that are never sold
    /// alone count as 0.
    /// </summary>
    public static int CalculateDollars(PackContents pack)
    {
        ILookup<string, (int Amount, int Dollars)> prices = PricesByItem;
        float total = pack.Items.Sum(item =>
        {
            if (!prices.Contains(item.Name))
                return 0;
            (int amount, int dollars) = prices[item.Name].MinBy(price => Math.Abs(price.Amount - item.Amount));
            return (float)dollars * item.Amount / amount;
        });
        return (int)MathF.Round(total);
    }
}
