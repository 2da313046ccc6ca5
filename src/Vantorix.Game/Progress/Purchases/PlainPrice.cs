namespace Vantorix.Game;

/// <summary>A price that is a plain number on its button. As on every price it is red, and the button has lost its colour, while there is too little: a press tells what is missing.</summary>
public sealed class PlainPrice : Component
{
    const int FramesBetweenLooks = 6;

    Text number = null!;
    Color usual;
    Func<bool> affords = null!;
    bool isOpen, isEnough;

    /// <param name="isOpen">Off while something else than money is missing.</param>
    public static void Show(Text number, TypeRewardAll money, int cost, bool isOpen = true) =>
        Show(number, Number(cost), () => Rewards.Owned(money) >= cost, isOpen);

    /// <summary>In the store's play money; none for a text that is no price now.</summary>
    public static void Show(Text number, Product? product) => Show(number, product?.PriceText ?? "", () => product == null || PlayMoney.Held >= product.Price, isOpen: true);

    static void Show(Text number, string words, Func<bool> affords, bool isOpen)
    {
        if (number.Get<PlainPrice>() is not { } price)
        {
            price = number.GameObject.Add<PlainPrice>();
            (price.number, price.usual) = (number, number.Color);
        }
        number.Value = words;
        (price.affords, price.isOpen) = (affords, isOpen);
        price.Look();
    }

    void Look()
    {
        isEnough = affords();
        number.Color = isEnough ? usual : PriceTag.Missing;
        number.GetInParent<Button>()?.Dim(!isOpen || !isEnough);
    }

    /// <summary>What was missing may have been bought meanwhile.</summary>
    protected override void Update()
    {
        if (Time.Frame % FramesBetweenLooks == 0 && affords() != isEnough)
            Look();
    }
}
