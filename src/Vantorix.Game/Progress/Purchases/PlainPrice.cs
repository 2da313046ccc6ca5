namespace Vantorix.Game;

/// <summary>A price that is a plain number on its button. As on every price it is red, and the button has lost its colour, while there is too little: a press tells what is missing.</summary>
public sealed class PlainPrice : Component
{
    Text number = null!;
    Color usual;
    TypeRewardAll money;
    int cost;
    bool isOpen, isEnough;

    /// <param name="isOpen">Off while something else than money is missing.</param>
    public static void Show(Text number, TypeRewardAll money, int cost, bool isOpen = true)
    {
        if (number.Get<PlainPrice>() is not { } price)
        {
            price = number.GameObject.Add<PlainPrice>();
            (price.number, price.usual) = (number, number.Color);
        }
        number.Value = Number(cost);
        (price.money, price.cost, price.isOpen) = (money, cost, isOpen);
        price.Look();
    }

    void Look()
    {
        isEnough = Rewards.Owned(money) >= cost;
        number.Color = isEnough ? usual : PriceTag.Missing;
        number.GetInParent<Button>()?.Dim(!isOpen || !isEnough);
    }

    /// <summary>What was missing may have been bought meanwhile.</summary>
    protected override void Update()
    {
        if (Rewards.Owned(money) >= cost != isEnough)
            Look();
    }
}
