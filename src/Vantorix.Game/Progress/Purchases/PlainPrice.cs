namespace Vantorix.Game;

/// <summary>
/// Colours a text that shows a price as a plain number. If the player cannot afford it, the number is red and the
/// button around it grey, but a click still says what is missing.
/// </summary>
public sealed class PlainPrice : Component
{
    const int FramesBetweenChecks = 6;

    Text priceText = null!;
    Color affordableColor;
    Func<bool> canAfford = null!;

    /// <summary>Whether the player could afford the price at the last check.</summary>
    bool couldAfford;

    /// <summary>False while something other than money is missing.</summary>
    bool isOpen;

    /// <summary>Shows a price in gold or anything else that the player can own.</summary>
    /// <param name="isOpen">False while something other than money is missing.</param>
    public static void Show(Text priceText, RewardType currency, int amount, bool isOpen = true) =>
        Show(priceText, FormatNumber(amount), () => Rewards.GetOwnedAmount(currency) >= amount, isOpen);

    /// <summary>Shows the product's price in the store's play money. Null clears the text.</summary>
    public static void Show(Text priceText, Product? product) =>
        Show(
            priceText,
            product?.PriceText ?? "",
            () => product == null || PlayMoney.Balance >= product.PriceInCents,
            isOpen: true
        );

    static void Show(Text priceText, string text, Func<bool> canAfford, bool isOpen)
    {
        if (priceText.Get<PlainPrice>() is not { } price)
        {
            price = priceText.GameObject.Add<PlainPrice>();
            price.priceText = priceText;
            price.affordableColor = priceText.Color;
        }
        priceText.Value = text;
        price.canAfford = canAfford;
        price.isOpen = isOpen;
        price.Refresh();
    }

    void Refresh()
    {
        couldAfford = canAfford();
        priceText.Color = couldAfford ? affordableColor : PriceTag.UnaffordableColor;
        priceText.GetInParent<Button>()?.Dim(!isOpen || !couldAfford);
    }

    /// <summary>Updates the colours, because the player may have bought the missing amount in the meantime.</summary>
    protected override void Update()
    {
        if (Time.Frame % FramesBetweenChecks == 0 && canAfford() != couldAfford)
            Refresh();
    }
}
