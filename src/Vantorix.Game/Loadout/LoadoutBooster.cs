namespace Vantorix.Game;

/// <summary>
/// A variant of a booster, such as a special bomb or shield. Special variants use up more of the stock.
/// </summary>
/// <param name="OwnedKey">Key of the encoded value that marks the variant as owned. The plain variant has none.</param>
/// <param name="Item">The item whose description is shown. The plain variant uses the one of the stock.</param>
sealed record BoosterVariant(string Sprite, string? OwnedKey = null, RewardType Item = RewardType.NONE)
{
    public bool IsOwned => OwnedKey == null || ProtectedData.Get(OwnedKey) == 1;
}

/// <summary>
/// A booster that can be taken into the next battle. It remembers how many pieces were taken from stock or bought for
/// it, and returns exactly those if it is deselected.
/// </summary>
/// <param name="FreeFrom">The VIP level from which the plain variant is free.</param>
/// <param name="Record">Save key for the selection of the last battle.</param>
/// <param name="Used">Part of the save key that records whether the player has tried the booster.</param>
sealed record LoadoutBooster(
    RewardType Stock,
    string Name,
    int FromLevel,
    int Price,
    int FreeFrom,
    string? Record,
    string? Used,
    Func<bool> IsChosen,
    Action<bool> Choose,
    BoosterVariant[] Kinds,
    Action<int>? SetKind = null,
    Func<int>? GetKind = null
)
{
    int takenPieces;

    public bool IsUnlocked => ProtectedData.Get(SaveKeys.CampaignLevel) >= FromLevel;
    public bool IsFree => PlayerState.VipLevel >= FreeFrom;
    public bool HasSpecialVariant => Kinds.Any(static k => k is { OwnedKey: not null, IsOwned: true });
    public int SelectedVariant => GetKind?.Invoke() ?? 0;
    public int OwnedPieces => Rewards.OwnedAmount(Stock);

    /// <summary>Whether the player has never tried the booster. Not recorded for all of them.</summary>
    public bool IsUntried => Used != null && SaveData.GetInt("IsUsed" + Used) == 0;

    public void MarkTried()
    {
        if (Used != null)
            SaveData.SetInt("IsUsed" + Used, 1);
    }

    public static int PiecesForVariant(int kind) => kind + 1;

    /// <summary>Takes the booster from stock. Returns false if there is not enough.</summary>
    public bool TryTakeFromStock(int kind)
    {
        bool isFree = kind == 0 && IsFree;
        if (!isFree && !Rewards.TryPay(Stock, PiecesForVariant(kind), TransactionSource.None, null))
            return false;
        SelectWithPieces(kind, isFree ? 0 : PiecesForVariant(kind));
        return true;
    }

    /// <summary>
    /// Whether the booster was won for this battle only. The next loadout then does not take another one from stock.
    /// </summary>
    public bool IsWonForThisBattle { get; private set; }

    /// <summary>
    /// Selects a booster that was won. If the player has already selected one, the won one stays in stock.
    /// </summary>
    public void SelectWon()
    {
        if (!IsChosen())
            IsWonForThisBattle = TryTakeFromStock(0);
    }

    /// <summary>
    /// Selects the booster. Pieces that were just bought count as taken, so they go into stock if it is deselected.
    /// </summary>
    public void SelectWithPieces(int kind, int pieces)
    {
        ReturnToStock();
        SetKind?.Invoke(kind);
        takenPieces = pieces;
        SaveData.SetInt(ReservationKey, pieces);
        Choose(true);
    }

    /// <summary>Save key for the pieces in an open loadout, in case the program ends there.</summary>
    string ReservationKey => "InLoadout" + Name;

    /// <summary>Forgets the saved pieces, because they belong to the battle or are back in stock.</summary>
    public void ClearReservation() => SaveData.SetInt(ReservationKey, 0);

    /// <summary>Returns the pieces to stock if the program ended unexpectedly while the loadout was open.</summary>
    public void ReturnReservedPieces()
    {
        int reservedPieces = SaveData.GetInt(ReservationKey);
        if (IsChosen() || reservedPieces <= 0)
            return;
        ClearReservation();
        Rewards.Grant(Stock, reservedPieces, TransactionSource.None, null);
    }

    /// <summary>
    /// Resets the selection after a battle. Boosters found or granted in a later one are of the plain variant.
    /// </summary>
    public void ClearSelection()
    {
        takenPieces = 0;
        IsWonForThisBattle = false;
        SetKind?.Invoke(0);
        Choose(false);
    }

    public void ReturnToStock()
    {
        if (IsChosen())
            Rewards.Grant(Stock, takenPieces, TransactionSource.None, null);
        ClearReservation();
        ClearSelection();
    }
}
