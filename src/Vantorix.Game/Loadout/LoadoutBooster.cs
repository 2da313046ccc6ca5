namespace Vantorix.Game;

/// <summary>
/// A variant of a booster, such as a special bomb or shield. Special variants use up more of the stock.
/// </summary>
/// <param name="OwnedKey">The key that records that the player owns the variant. The plain variant has none.</param>
/// <param name="Item">The item with the description of the variant. The plain variant has none.</param>
sealed record BoosterVariant(string Sprite, string? OwnedKey = null, RewardType Item = RewardType.None)
{
    public bool IsOwned => OwnedKey == null || ProtectedData.Get(OwnedKey) == 1;
}

/// <summary>
/// A booster that can be taken into the next battle. It remembers how many pieces were taken from stock or bought for
/// it, and returns exactly those if it is deselected. Its variants are given by their index, and 0 is the plain one.
/// </summary>
/// <param name="Item">The item of which the booster uses up pieces.</param>
/// <param name="UnlockLevel">The campaign level that unlocks the booster.</param>
/// <param name="CrystalPrice">
/// The price of a piece in crystals. <see cref="BoosterPopup"/> sells most boosters for gold, too.
/// </param>
/// <param name="FreeVipLevel">The VIP level from which the plain variant is free.</param>
/// <param name="SelectionKey">The save key for the selection of the last battle. Null if it is not remembered.</param>
/// <param name="TriedKeySuffix">
/// Part of the save key that records whether the player has tried the booster. Null if that is not recorded.
/// </param>
/// <param name="IsSelected">Returns whether the booster is selected for the next battle.</param>
/// <param name="SetSelected">Selects or deselects the booster.</param>
sealed record LoadoutBooster(
    RewardType Item,
    string Name,
    int UnlockLevel,
    int CrystalPrice,
    int FreeVipLevel,
    string? SelectionKey,
    string? TriedKeySuffix,
    Func<bool> IsSelected,
    Action<bool> SetSelected,
    BoosterVariant[] Variants,
    Action<int>? SetVariant = null,
    Func<int>? GetVariant = null
)
{
    int takenPieces;

    public bool IsUnlocked => ProtectedData.Get(SaveKeys.CampaignLevel) >= UnlockLevel;
    public bool IsFree => VipStatus.Level >= FreeVipLevel;
    public bool HasSpecialVariant => Variants.Any(static variant => variant is { OwnedKey: not null, IsOwned: true });
    public int SelectedVariant => GetVariant?.Invoke() ?? 0;
    public int OwnedPieces => Rewards.GetOwnedAmount(Item);

    /// <summary>Whether the player has never tried the booster. False if that is not recorded.</summary>
    public bool IsUntried => TriedKeySuffix != null && SaveData.GetInt("IsUsed" + TriedKeySuffix) == 0;

    public void MarkTried()
    {
        if (TriedKeySuffix != null)
            SaveData.SetInt("IsUsed" + TriedKeySuffix, 1);
    }

    public static int GetRequiredPieces(int variant) => variant + 1;

    /// <summary>Takes the booster from stock and selects it. Returns false if there is not enough.</summary>
    public bool TryTakeFromStock(int variant)
    {
        bool isFree = variant == 0 && IsFree;
        int pieces = isFree ? 0 : GetRequiredPieces(variant);
        if (!isFree && !Rewards.TryPay(Item, pieces, TransactionSource.None, null))
            return false;
        SelectWithPieces(variant, pieces);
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
        if (!IsSelected())
            IsWonForThisBattle = TryTakeFromStock(0);
    }

    /// <summary>Selects the booster. The pieces go into stock if it is deselected again.</summary>
    public void SelectWithPieces(int variant, int pieces)
    {
        ReturnToStock();
        SetVariant?.Invoke(variant);
        takenPieces = pieces;
        SaveData.SetInt(ReservationKey, pieces);
        SetSelected(true);
    }

    /// <summary>The save key for the pieces in an open loadout, in case the program ends there.</summary>
    string ReservationKey => "InLoadout" + Name;

    /// <summary>
    /// Forgets the saved pieces. Call this when they belong to the battle, or when they are back in stock.
    /// </summary>
    public void ClearReservation() => SaveData.SetInt(ReservationKey, 0);

    /// <summary>Returns the pieces to stock if the program ended unexpectedly while the loadout was open.</summary>
    public void ReturnReservedPieces()
    {
        int reservedPieces = SaveData.GetInt(ReservationKey);
        if (IsSelected() || reservedPieces <= 0)
            return;
        ClearReservation();
        Rewards.Grant(Item, reservedPieces, TransactionSource.None, null);
    }

    public void ClearSelection()
    {
        takenPieces = 0;
        IsWonForThisBattle = false;
        // Boosters that are found or granted during a battle are of the plain variant.
        SetVariant?.Invoke(0);
        SetSelected(false);
    }

    /// <summary>Deselects the booster and returns its pieces to stock.</summary>
    public void ReturnToStock()
    {
        if (IsSelected())
            Rewards.Grant(Item, takenPieces, TransactionSource.None, null);
        ClearReservation();
        ClearSelection();
    }
}
