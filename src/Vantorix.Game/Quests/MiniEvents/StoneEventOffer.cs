namespace Vantorix.Game;

/// <summary>
/// An offer of the stone event. It costs crystals, and is unlocked when certain kinds of stones are complete.
/// </summary>
/// <param name="FirstKind">The first of the required kinds of stones.</param>
/// <param name="LastKind">The last of the required kinds.</param>
sealed record StoneEventOffer(int FirstKind, int LastKind, Prize Prize, int Crystals, Action<RewardList> Give)
{
    /// <summary>Number of purchases and their limit; (0, 0) for offers without a counter.</summary>
    public (int Bought, int Limit) Count { get; init; }

    public bool IsUsedUp { get; init; }

    /// <summary>Sprite of a small icon next to the prize.</summary>
    public string SmallIconSprite { get; init; } = "";

    /// <summary>What an upgrade does. Empty for other offers.</summary>
    public string EffectText { get; init; } = "";

    /// <summary>Whether the offer improves something that the player owns already.</summary>
    public bool IsUpgrade => EffectText != "";

    public int RequiredKindCount => LastKind - FirstKind + 1;

    /// <summary>How many of the required kinds are complete.</summary>
    public int CompleteKindCount => Enumerable.Range(FirstKind, RequiredKindCount).Count(StoneEvent.IsComplete);

    public bool IsOpen => CompleteKindCount == RequiredKindCount;
}
