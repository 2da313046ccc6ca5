namespace Vantorix.Game;

/// <summary>An offer that can be bought for a price, once or several times.</summary>
public sealed record OfferEntry(Prize Prize, IReadOnlyList<Prize> Price, Action OnClick)
{
    /// <summary>Number of purchases and their limit; (0, 0) if there is no limit.</summary>
    public (int Bought, int Limit) PurchaseCount { get; init; }

    /// <summary>What is still needed to unlock the offer; empty if it is unlocked.</summary>
    public string LockText { get; init; } = "";

    public bool IsOwned { get; init; }

    /// <summary>Whether to show a red dot, because the player can afford the offer without touching savings.</summary>
    public bool HasRedDot { get; init; }

    /// <summary>Set for offers from the store, which have a price in money.</summary>
    public Product? Product { get; init; }

    /// <summary>
    /// How much of the price's currency the player owns. Only set for a currency that belongs to a single screen.
    /// </summary>
    public int? OwnedAmount { get; init; }

    /// <summary>Text below the icon, instead of the amount.</summary>
    public string PrizeLabel { get; init; } = "";

    /// <summary>Sprite of a small icon next to the prize.</summary>
    public string SmallIconSprite { get; init; } = "";

    /// <summary>Called when the player taps the icon. Null shows the usual description of the prize.</summary>
    public Action? ExplainPrize { get; init; }

    public bool IsSoldOut => IsOwned || (PurchaseCount.Limit > 0 && PurchaseCount.Bought >= PurchaseCount.Limit);
}
