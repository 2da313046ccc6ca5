namespace Vantorix.Game;

/// <summary>One product, offered by itself: how long the offer lasts, and what happens when it is taken.</summary>
public sealed record Offer(string Sku)
{
    /// <summary>Without an end there is no clock.</summary>
    public DateTime? Ends { get; init; }

    public Action? Bought { get; init; }

    public Product Product => ProductCatalog.Find(Sku)!;

    /// <summary>
    /// What the same costs without the offer, in whole dollars: the product's plain row, or its goods on the shelves. A boss's pack
    /// stands there itself, at this very price.
    /// </summary>
    public int UsualDollars => Product.Kind == IapStatus.BossPack ? Product.Dollars : Sku.EndsWith("sale", StringComparison.Ordinal) && ProductCatalog.Find(Sku[..^4]) is { } plain ? plain.Dollars : PlainPrices.DollarsOf(Product.Goods);

    public string UsualPrice => PlayMoney.Text(100 * UsualDollars - 1);

    /// <summary>None when it is no cheaper.</summary>
    public string Badge => UsualDollars > Product.Dollars ? $"-{100 - 100 * Product.Dollars / UsualDollars}%" : "";
}
