namespace Vantorix.Game;

/// <summary>
/// An item of the matrix. Most are collected in pieces until they are unlocked for good. Rank and number are part of
/// save keys. For expert items the number is their id, and more pieces raise their rarity.
/// </summary>
public sealed record MatrixItem(
    MatrixRank Rank,
    int Number,
    TypeRewardAll Reward,
    int Pieces,
    int Next = MatrixItem.NoNext
)
{
    const int NoNext = -1;

    static readonly Dictionary<MatrixRank, MatrixItem[]> Ranks = DataTable
        .Read("Tables/MatrixItems", Parse)
        .GroupBy(static item => item.Rank)
        .ToDictionary(
            static rank => rank.Key,
            static rank => NumberedRows.InOrder(rank, static item => item.Number, $"Tables/MatrixItems.txt: {rank.Key}")
        );

    static MatrixItem Parse(string[] row) =>
        new(
            Enum.Parse<MatrixRank>("RANK_" + row[0]),
            int.Parse(row[1]),
            Enum.Parse<TypeRewardAll>(row[2]),
            int.Parse(row[3]),
            row.Length > 4 ? int.Parse(row[4]) : NoNext
        );

    public static IReadOnlyList<MatrixItem> Of(MatrixRank rank) =>
        rank == MatrixRank.EXPERT_ITEM ? [.. ItemManager.ReadyExpertItems.Select(OfExpert)] : Ranks[rank];

    public static MatrixItem? Find(MatrixRank rank, int number)
    {
        if (rank != MatrixRank.EXPERT_ITEM)
            return Ranks.TryGetValue(rank, out MatrixItem[]? items) ? items.ElementAtOrDefault(number) : null;
        ExpertItemId id = (ExpertItemId)number;
        return ItemManager.GetTypeRewardExpert(id) == 0 ? null : OfExpert(id);
    }

    public static MatrixItem? Find(TypeRewardAll reward) =>
        Ranks.Values.SelectMany(static items => items).FirstOrDefault(item => item.Pieces > 0 && item.Reward == reward);

    public static MatrixItem OfExpert(ExpertItemId kind) =>
        new(MatrixRank.EXPERT_ITEM, (int)kind, ItemManager.GetTypeRewardExpert(kind), Inventory.requireExpertItem[^1]);

    bool IsExpert => Rank == MatrixRank.EXPERT_ITEM;

    /// <summary>Whether the item is collected in pieces. Stones and tickets are not.</summary>
    public bool IsInPieces => Pieces > 0;

    public int Collected => ItemManager.GetValueItem((int)Rank, Number);

    /// <summary>Pieces needed for the next unlock.</summary>
    public int Needed => IsExpert ? Inventory.requireExpertItem[NextRarity] : Pieces;

    /// <summary>The rarity that an expert item reaches next.</summary>
    public int NextRarity => Math.Min(Inventory.GetTypeItemOwned(Number) + 1, (int)ExpertItemRarity.Mythical);

    public bool IsComplete => IsInPieces && Collected >= Needed;

    public bool IsOwned =>
        IsExpert
            ? Collected >= Pieces || Inventory.GetTypeItemOwned(Number) >= (int)ExpertItemRarity.Mythical
            : IsInPieces && Rewards.Owned(Reward) > 0;

    /// <summary>
    /// Returns whether the latest pieces have unlocked the item, or the next rarity of an expert item.
    /// </summary>
    public bool IsUnlockedBy(int pieces) =>
        (IsExpert ? Inventory.requireExpertItem : [Pieces]).Any(needed =>
            Collected >= needed && Collected - pieces < needed
        );

    /// <summary>The ship whose skin this is, or 0 if it is not a skin.</summary>
    public int Ship => Rewards.SkinOf(Reward) is { } skin ? int.Parse(skin[..^1]) : 0;

    /// <summary>The booster that comes with each piece.</summary>
    public TypeRewardAll Gift
    {
        get
        {
            if (Rank != MatrixRank.RANK_B)
                return TypeRewardAll.NONE;
            return Reward switch
            {
                TypeRewardAll.ITEM_SHIELD_FIRE or TypeRewardAll.ITEM_SHIELD_ICE => TypeRewardAll.ITEM_SHIELD,
                TypeRewardAll.ITEM_BOMB_THUNDER => TypeRewardAll.ITEM_BOMB,
                _ => Ship == 0 ? TypeRewardAll.ITEM_SUPER : TypeRewardAll.NONE,
            };
        }
    }

    /// <summary>The next skin of the ship if this one is owned, otherwise this item.</summary>
    internal MatrixItem NextIfOwned => Next != NoNext && IsOwned ? Ranks[Rank][Next] : this;

    /// <summary>Adds pieces, and unlocks the item if it is complete.</summary>
    public void AddPieces(int amount, ItemSource source, string? bindingToken)
    {
        ItemManager.AddValueItem((int)Rank, Number, amount);
        if (IsComplete)
            Unlock(source, bindingToken);
    }

    public void Unlock(ItemSource source, string? bindingToken)
    {
        if (IsExpert)
        {
            UnlockExpert(source);
            return;
        }
        if (Rewards.SkinOf(Reward) is { } skin)
            Inventory.SetUnlockShipSkin(skin, 1, UnlockTypeOf(source), bindingToken);
        else if (IsInPieces)
            Rewards.Grant(Reward, 1, TransactionSource.Matrix, bindingToken);
        AnalyticsManager.Instance.OwnedMatrixItem(Rank.ToString(), Number.ToString());
    }

    /// <summary>
    /// Raises the rarity of an expert item. It stays equipped if the ship still has enough energy for it.
    /// </summary>
    void UnlockExpert(ItemSource source)
    {
        int rarity = Math.Max(0, Array.FindLastIndex(Inventory.requireExpertItem, needed => Collected >= needed));
        ItemExpert? previous = Inventory.GetItemExpertById(Number);
        if (rarity <= (previous?.type ?? -1))
            return;
        ItemExpert item = new()
        {
            id = Number,
            name = MGExpertItemManager.InfoOf((ExpertItemId)Number)?.itemName ?? "",
            type = rarity,
        };
        if (previous is { shipUsing: > 0 } && ExpertSlots.Fits(item, previous.shipUsing, previous.slotUsing))
        {
            item.shipUsing = previous.shipUsing;
            item.slotUsing = previous.slotUsing;
        }
        Inventory.AddItem(item, source, hack: false);
    }

    static SkinUnlockType UnlockTypeOf(ItemSource source) =>
        source switch
        {
            ItemSource.NONE => SkinUnlockType.Matrix,
            ItemSource.Compensation => SkinUnlockType.Compensation,
            _ => (SkinUnlockType)((int)source + 4),
        };
}
