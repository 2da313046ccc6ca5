namespace Vantorix.Game;

/// <summary>An offer of a single product, with its end and what happens after the purchase.</summary>
public sealed record Offer(string Sku)
{
    /// <summary>Null if no countdown is shown.</summary>
    public DateTime? EndTime { get; init; }

    public Action? OnBought { get; init; }

    public Product Product => ProductCatalog.Find(Sku)!;

    /// <summary>The usual price in whole dollars.</summary>
    public int UsualDollars
    {
        get
        {
            const string SaleSuffix = "sale";
            // The shop sells boss packs at the same price.
            if (Product.Kind == PurchaseCategory.BossPack)
                return Product.Dollars;
            bool isReduced = Sku.EndsWith(SaleSuffix, StringComparison.Ordinal);
            if (isReduced && ProductCatalog.Find(Sku[..^SaleSuffix.Length]) is { } regular)
                return regular.Dollars;
            return UsualPrices.CalculateDollars(Product.Contents);
        }
    }

    public string UsualPrice => PlayMoney.FormatAmount(100 * UsualDollars - 1);

    /// <summary>The discount; empty if the offer is not cheaper.</summary>
    public string DiscountText =>
        UsualDollars > Product.Dollars ? $"-{100 - 100 * Product.Dollars / UsualDollars}%" : "";
}
