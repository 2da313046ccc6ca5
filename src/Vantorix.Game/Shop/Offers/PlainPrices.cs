namespace Vantorix.Game;

/// <summary>What goods cost on the shelves, so that no offer claims to be cheaper than it is.</summary>
static class PlainPrices
{
    static ILookup<string, (int Amount, int Dollars)> Shelves => ProductCatalog.All
        .Where(static product => product.Times == 1 && !product.Id.EndsWith("sale") && product.Kind is IapStatus.BuyItem or IapStatus.Sale or IapStatus.Chest && product.Goods.Goods.Count == 1)
        .ToLookup(static product => product.Goods.Goods[0].Name, static product => (product.Goods.Goods[0].Amount, product.Dollars));

    /// <summary>Each good by the plain pack that comes nearest in size. What is never sold alone counts nothing.</summary>
    public static int DollarsOf(PackGoods pack)
    {
        ILookup<string, (int Amount, int Dollars)> shelves = Shelves;
        return (int)MathF.Round(pack.Goods.Sum(good =>
        {
            if (!shelves.Contains(good.Name))
                return 0;
            (int amount, int dollars) = shelves[good.Name].MinBy(plain => Math.Abs(plain.Amount - good.Amount));
            return (float)dollars * good.Amount / amount;
        }));
    }
}
