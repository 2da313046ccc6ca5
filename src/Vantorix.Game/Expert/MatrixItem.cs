namespace Vantorix.Game;

/// <summary>
/// An item that players can win on the matrix (<see cref="MatrixBoard"/>). Most are collected in pieces, and enough of
/// them unlock the item for good. An expert item is unlocked once for each rarity: the first with 2 pieces, the next
/// with 5, and the last with 15.
/// </summary>
/// <param name="Number">
/// Its place in the list of its rank; for an expert item, its <see cref="ExpertItemId"/>. Saved pieces are found by
/// rank and number.
/// </param>
/// <param name="TotalPieces">
/// The pieces that a player needs in all: 15 for an expert item. 0 if the item is granted whole.
/// </param>
/// <param name="NextSkinNumber">Number of the next skin of the same ship, if there is one.</param>
public sealed record MatrixItem(
    MatrixRank Rank,
    int Number,
    RewardType Reward,
    int TotalPieces,
    int NextSkinNumber = MatrixItem.NoNextNumber
)
{
    const int NoNextNumber = -1;

    static readonly Dictionary<MatrixRank, MatrixItem[]> ItemsByRank = DataTable
        .Read("Tables/MatrixItems", Parse)
        .GroupBy(static item => item.Rank)
        .ToDictionary(
            static rank => rank.Key,
            static rank => NumberedRows.Sort(rank, static item => item.Number, $"Tables/MatrixItems.txt: {rank.Key}")
        );

    static MatrixItem Parse(string[] row) =>
        new(
            Enum.Parse<MatrixRank>(row[0]),
            int.Parse(row[1]),
            StoredNames.Parse<RewardType>(row[2]),
            int.Parse(row[3]),
            row.Length > 4 ? int.Parse(row[4]) : NoNextNumber
        );

    public static IReadOnlyList<MatrixItem> GetItems(MatrixRank rank) =>
        rank == MatrixRank.ExpertItem ? [.. ExpertItemRewards.All.Select(FromExpertItem)] : ItemsByRank[rank];

    public static MatrixItem? Find(MatrixRank rank, int number)
    {
        if (rank != MatrixRank.ExpertItem)
            return ItemsByRank.TryGetValue(rank, out MatrixItem[]? items) ? items.ElementAtOrDefault(number) : null;
        ExpertItemId id = (ExpertItemId)number;
        return ExpertItemRewards.GetReward(id) == 0 ? null : FromExpertItem(id);
    }

    public static MatrixItem? Find(RewardType reward) =>
        ItemsByRank
            .Values.SelectMany(static items => items)
            .FirstOrDefault(item => item.TotalPieces > 0 && item.Reward == reward);

    public static MatrixItem FromExpertItem(ExpertItemId itemId) =>
        new(
            MatrixRank.ExpertItem,
            (int)itemId,
            ExpertItemRewards.GetReward(itemId),
            Inventory.ExpertItemPiecesByRarity[^1]
        );

    bool IsExpertItem => Rank == MatrixRank.ExpertItem;
    ExpertItemId ExpertId => (ExpertItemId)Number;

    /// <summary>Whether the item is collected in pieces. Stones and tickets are not.</summary>
    public bool IsInPieces => TotalPieces > 0;

    public int CollectedPieces => MatrixStock.GetPieces((int)Rank, Number);

    /// <summary>
    /// The number of collected pieces that unlocks the item, or the next rarity of an expert item. For an expert item
    /// of the first rarity, this is 5.
    /// </summary>
    public int PiecesForNextUnlock => IsExpertItem ? Inventory.ExpertItemPiecesByRarity[NextRarity] : TotalPieces;

    /// <summary>The rarity that an expert item reaches next.</summary>
    public int NextRarity => Math.Min(Inventory.GetOwnedRarity(ExpertId) + 1, (int)ExpertItemRarity.Mythical);

    public bool HasPiecesForNextUnlock => IsInPieces && CollectedPieces >= PiecesForNextUnlock;

    /// <summary>
    /// Whether the player has the item and needs no more pieces of it. An expert item must have the highest rarity. An
    /// item that is granted whole can be won again and again, so this is never true for it.
    /// </summary>
    public bool IsFullyUnlocked =>
        IsExpertItem
            ? CollectedPieces >= TotalPieces || Inventory.GetOwnedRarity(ExpertId) >= (int)ExpertItemRarity.Mythical
            : IsInPieces && Rewards.GetOwnedAmount(Reward) > 0;

    /// <summary>
    /// Returns whether the item, or another rarity of an expert item, was unlocked by this number of pieces, which the
    /// player has just got.
    /// </summary>
    public bool WasUnlockedBy(int pieces)
    {
        int[] thresholds = IsExpertItem ? Inventory.ExpertItemPiecesByRarity : [TotalPieces];
        int piecesBefore = CollectedPieces - pieces;
        return Array.Exists(thresholds, needed => piecesBefore < needed && needed <= CollectedPieces);
    }

    /// <summary>The ship whose skin this is, or 0 if it is not a skin.</summary>
    public int SkinShip => RewardFamily.Of(Reward) is { Name: RewardFamily.ShipSkin } skin ? skin.Number : 0;

    /// <summary>The booster that comes with each piece.</summary>
    public RewardType BonusBooster
    {
        get
        {
            if (Rank != MatrixRank.B)
                return RewardType.None;
            return Reward switch
            {
                RewardType.FireShield or RewardType.IceShield => RewardType.Shield,
                RewardType.ThunderBomb => RewardType.Bomb,
                _ => SkinShip == 0 ? RewardType.SuperBooster : RewardType.None,
            };
        }
    }

    /// <summary>Returns this item, or the next skin of its ship if it is a skin that the player owns.</summary>
    internal MatrixItem ReplaceOwnedSkin() =>
        NextSkinNumber != NoNextNumber && IsFullyUnlocked ? ItemsByRank[Rank][NextSkinNumber] : this;

    /// <summary>Adds pieces, and unlocks the item if there are enough of them.</summary>
    public void AddPieces(int amount, ItemSource source, string? bindingToken)
    {
        MatrixStock.AddPieces((int)Rank, Number, amount);
        if (HasPiecesForNextUnlock)
            Unlock(source, bindingToken);
    }

    public void Unlock(ItemSource source, string? bindingToken)
    {
        if (IsExpertItem)
        {
            RaiseExpertItemRarity(source);
            return;
        }
        if (Rewards.FindShipSkinKey(Reward) is { } skin)
            Inventory.SetSkinUnlocked(skin, 1, GetUnlockType(source), bindingToken);
        else if (IsInPieces)
            Rewards.Grant(Reward, 1, TransactionSource.Matrix, bindingToken);
        AnalyticsManager.Instance.ReportMatrixItemEarned(StoredNames.Get(Rank), Number.ToString());
    }

    /// <summary>
    /// Raises the rarity of an expert item. It stays equipped if the ship still has enough energy for it.
    /// </summary>
    void RaiseExpertItemRarity(ItemSource source)
    {
        int reachedRarity = Array.FindLastIndex(
            Inventory.ExpertItemPiecesByRarity,
            needed => CollectedPieces >= needed
        );
        int rarity = Math.Max(0, reachedRarity);
        OwnedExpertItem? previous = Inventory.FindItem(ExpertId);
        if (previous != null && rarity <= previous.Rarity)
            return;
        OwnedExpertItem item = new()
        {
            Id = Number,
            Name = ExpertItemCatalog.FindInfo(ExpertId)?.IdText ?? "",
            Rarity = rarity,
        };
        if (
            previous is { EquippedShip: > 0 }
            && ExpertSlots.HasEnergyFor(item, previous.EquippedShip, previous.EquippedSlot)
        )
        {
            item.EquippedShip = previous.EquippedShip;
            item.EquippedSlot = previous.EquippedSlot;
        }
        Inventory.AddItem(item, source, isCheat: false);
    }

    static SkinUnlockType GetUnlockType(ItemSource source) =>
        source switch
        {
            ItemSource.Event => SkinUnlockType.Event,
            ItemSource.Iap => SkinUnlockType.Iap,
            ItemSource.Spin => SkinUnlockType.Spin,
            ItemSource.Compensation => SkinUnlockType.Compensation,
            _ => SkinUnlockType.Matrix,
        };
}
