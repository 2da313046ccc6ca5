namespace Vantorix.Game;

/// <summary>
/// An amount of one item, such as "GOLD 2000". Most names are those of a <see cref="RewardType"/>. The others are in
/// <see cref="SpecialPackItem"/>, and the amount of some of these is the number of a ship or the level of a card.
/// </summary>
public readonly record struct PackItem(string Name, int Amount)
{
    public PackItem(RewardType reward, int amount)
        : this(StoredNames.Get(reward), amount) { }

    SpecialPackItem? Special => SpecialPackItem.Find(Name);

    public bool Is(RewardType reward) => Name == StoredNames.Get(reward);

    public bool IsKnown => Special != null || StoredNames.TryParse<RewardType>(Name, out _);

    /// <summary>The reward that represents the item in a list before it is granted.</summary>
    public RewardType DisplayedReward => Special?.GetDisplayedReward(Amount) ?? StoredNames.Parse<RewardType>(Name);

    /// <summary>
    /// The icon to show instead of that of <see cref="DisplayedReward"/>; empty if that one is specific enough.
    /// </summary>
    public string IconName => Special?.IconName ?? "";

    public Sprite? Icon => IconName != "" ? Sprite.Load(IconName) : Rewards.FindIcon(DisplayedReward);

    /// <summary>Shows what the player may get, if the item is drawn or chosen.</summary>
    public Action? Explain => Special?.Explain;

    /// <summary>Replaces the name and description of <see cref="DisplayedReward"/>.</summary>
    public Func<ItemInfo>? CustomInfo => Special?.CustomInfo;

    /// <summary>Whether these are pieces of <see cref="DisplayedReward"/>.</summary>
    public bool IsPiece => Special is { IsPiece: true };

    /// <summary>Whether these are pieces of any kind, and the player owns every item that they can be for.</summary>
    public bool AreAllPiecesSpare => Special?.AreAllPiecesSpare() == true;

    /// <summary>The number of pieces that the player does not need. Each is replaced by an evolve stone.</summary>
    public int SparePieces
    {
        get
        {
            if (IsPiece && MatrixItem.Find(DisplayedReward) is { } item)
                return Amount - MatrixPieces.GetNeededPieces(item, Amount);
            return AreAllPiecesSpare ? Amount : 0;
        }
    }

    /// <summary>The ship that the item unlocks, or null.</summary>
    public int? UnlockedShip =>
        RewardFamily.Of(DisplayedReward) is { Name: RewardFamily.Ship, Number: var ship } ? ship : null;

    /// <summary>The amount to show. It is 0 for goods that can be owned only once.</summary>
    public int ShownAmount
    {
        get
        {
            bool isCounted = Special?.IsCounted ?? !Rewards.IsUnlockable(DisplayedReward);
            return isCounted ? Special?.CustomAmount?.Invoke() ?? Amount : 0;
        }
    }

    /// <summary>
    /// Whether the player already owns the item and can own it only once, such as a ship, a card or a skin.
    /// </summary>
    public bool IsAlreadyOwned =>
        Special is { IsOwned: { } isOwned }
            ? isOwned(Amount)
            : Special == null && Rewards.IsAlreadyUnlocked(DisplayedReward);

    /// <summary>
    /// Whether the player can use it now, without getting a ship, drone, pilot or campaign level first.
    /// </summary>
    public bool IsUsableNow =>
        Rewards.FindMissingUnitText(DisplayedReward) == null
        && HomeEntries.HighestOpenLevel >= Rewards.GetUnlockLevel(DisplayedReward);

    public int OwnedAmount => Special == null ? Rewards.GetOwnedAmount(DisplayedReward) : 0;

    public void Grant(RewardList rewards, TransactionSource source)
    {
        if (IsAlreadyOwned)
            rewards.GrantReplacement(DisplayedReward, source);
        else if (Special is { } special)
            special.Grant(Amount, rewards);
        else
            rewards.Grant(StoredNames.Parse<RewardType>(Name), Amount, source);
    }
}
