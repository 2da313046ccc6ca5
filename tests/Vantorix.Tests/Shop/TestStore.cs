namespace Vantorix.Tests;

static class TestStore
{
    /// <summary>Gives the player the price of a product, and buys it.</summary>
    public static void Buy(string sku)
    {
        Product product = ProductCatalog.Find(sku)!;
        ProtectedData.Set(PlayMoney.BalanceKey, PlayMoney.Balance + product.PriceInCents);
        Assert.True(ProductStore.PayAndGrant(product).Success);
    }
}
