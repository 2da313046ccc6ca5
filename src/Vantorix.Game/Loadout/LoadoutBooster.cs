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
/// <param name="item">The item of which the booster uses up pieces.</param>
/// <param name="name">The name in save keys and statistics.</param>
sealed class LoadoutBooster(RewardType item, string name)
{
    public const int NeverFree = int.MaxValue;

    public RewardType Item => item;
    public string Name => name;

    /// <summary>The campaign level that unlocks the booster.</summary>
    public required int UnlockLevel { get; init; }

    /// <summary>
    /// The price of a piece in crystals. <see cref="BoosterPopup"/> sells most boosters for gold, too.
    /// </summary>
    public required int CrystalPrice { get; init; }

    /// <summary>The VIP level from which the plain variant is free.</summary>
    public int FreeVipLevel { get; init; } = NeverFree;

    /// <summary>The save key for the selection of the last battle. Null if it is not remembered.</summary>
    public string? SelectionKey { get; init; }

    /// <summary>
    /// Part of the save key that records whether the player has tried the booster. Null if that is not recorded.
    /// </summary>
    public string? TriedKeySuffix { get; init; }

    /// <summary>Returns whether the booster is selected for the next battle.</summary>
    public required Func<bool> IsSelected { get; init; }

    /// <summary>Selects or deselects the booster.</summary>
    public required Action<bool> SetSelected { get; init; }

    public required BoosterVariant[] Variants { get; init; }

    // Null for a booster without special variants.
    public Action<int>? SetVariant { get; init; }
    public Func<int>? GetVariant { get; init; }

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

    /// <summary>The pieces that the selected booster has used up, and that it returns if it is deselected.</summary>
    int takenPieces;

    /// <summary>
    /// The save key for the reservation: the same pieces, saved until the battle starts, in case the program ends
    /// before.
    /// </summary>
    string ReservationKey => "InLoadout" + Name;

    /// <summary>Selects the booster. The pieces go into stock if it is deselected again.</summary>
    public void SelectWithPieces(int variant, int pieces)
    {
        ReturnToStock();
        SetVariant?.Invoke(variant);
        takenPieces = pieces;
        SaveData.SetInt(ReservationKey, pieces);
        SetSelected(true);
    }

    /// <summary>Deselects the booster and returns its pieces to stock.</summary>
    public void ReturnToStock()
    {
        if (IsSelected())
            Rewards.Grant(Item, takenPieces, TransactionSource.None, null);
        ForgetReservation();
        ClearSelection();
    }

    /// <summary>Deselects the booster without returning anything, because the battle has used it up.</summary>
    public void ClearSelection()
    {
        takenPieces = 0;
        IsWonForThisBattle = false;
        // Boosters that are found or granted during a battle are of the plain variant.
        SetVariant?.Invoke(0);
        SetSelected(false);
    }

    /// <inheritdoc cref="LoadoutBoosters.ForgetReservations"/>
    public void ForgetReservation() => SaveData.SetInt(ReservationKey, 0);

    /// <inheritdoc cref="LoadoutBoosters.RecoverAfterCrash"/>
    public void RecoverAfterCrash()
    {
        int reservedPieces = SaveData.GetInt(ReservationKey);
        if (IsSelected() || reservedPieces <= 0)
            return;
        ForgetReservation();
        Rewards.Grant(Item, reservedPieces, TransactionSource.None, null);
    }
}
