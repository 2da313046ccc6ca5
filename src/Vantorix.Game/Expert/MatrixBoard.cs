namespace Vantorix.Game;

/// <summary>The result of one turn.</summary>
public sealed record MatrixPrize(int Slot, TypeRewardAll Reward, TypeRewardAll Gift, MatrixItem? PieceOf);

/// <summary>
/// The matrix: nine slots with items of fixed ranks, renewed every hour. A turn is drawn and granted at once; the
/// animation only shows the result.
/// </summary>
public static class MatrixBoard
{
    public const int Slots = 9;
    public const int TurnPrice = 20;
    public const int TurnsPerDay = 10;

    /// <summary>Stored instead of an item's number if the player owned the item when the board was renewed.</summary>
    const int Complete = 100;

    static readonly TimeSpan Hour = TimeSpan.FromHours(1);

    static readonly MatrixRank[] Ranks =
    [
        MatrixRank.RANK_C,
        MatrixRank.RANK_B,
        MatrixRank.RANK_C,
        MatrixRank.RANK_A,
        MatrixRank.RANK_S,
        MatrixRank.EXPERT_ITEM,
        MatrixRank.RANK_C,
        MatrixRank.RANK_B,
        MatrixRank.RANK_C,
    ];

    /// <summary>Ranges of common items. Each of the four common slots draws from a different one.</summary>
    static readonly (int From, int To)[] CommonItemRanges = [(0, 5), (5, 9), (9, 12), (0, 12)];

    /// <summary>Crystals for buying all remaining turns at once, by their number.</summary>
    static readonly int[] BulkPrices = [20, 39, 58, 76, 94, 112, 130, 147, 164, 180];

    static DateTime Now => TrustedTime.Instance.Now;

    public static MatrixRank RankOf(int slot) => Ranks[slot];

    /// <summary>Returns the item in the slot, or null if the player owns it and gets a random stone instead.</summary>
    public static MatrixItem? ItemOf(int slot)
    {
        int number = DecodeData.Get(SaveKeys.MATRIX_CURRENT_ITEM + slot);
        return number == Complete ? null : MatrixItem.Find(Ranks[slot], number);
    }

    static void SetItem(int slot, MatrixItem item) =>
        DecodeData.Set(SaveKeys.MATRIX_CURRENT_ITEM + slot, item.IsOwned ? Complete : item.Number);

    public static int FreeTurns
    {
        get => DecodeData.Get(SaveKeys.MATRIX_FREE_TURN);
        set => DecodeData.Set(SaveKeys.MATRIX_FREE_TURN, Math.Max(0, value));
    }

    public static int PaidTurns
    {
        get => DecodeData.Get(SaveKeys.MATRIX_PAID_TURN, TurnsPerDay);
        set => DecodeData.Set(SaveKeys.MATRIX_PAID_TURN, Math.Clamp(value, 0, TurnsPerDay));
    }

    public static int PriceOf(int turns) => BulkPrices[Math.Clamp(turns, 1, BulkPrices.Length) - 1];

    public static TimeSpan Left => ItemManager.ReadTimestamp(SaveKeys.COUNT_DOWN_MATRIX, Now) - Now;

    /// <summary>Renews the board on first use, after an hour, and if the clock was set back.</summary>
    public static bool RenewIfDue()
    {
        const string Opened = "FirstOpenMatrix2";
        if (MGEncryptedData.GetInt(Opened) != 0 && Left > TimeSpan.Zero && Left <= Hour)
            return false;
        MGEncryptedData.SetInt(Opened, 1);
        Renew();
        return true;
    }

    public static void Renew()
    {
        List<(int From, int To)> kinds = [.. CommonItemRanges];
        for (int slot = 0; slot < Slots; slot++)
            SetItem(slot, Draw(slot, kinds));
        ItemManager.WriteTimestamp(SaveKeys.COUNT_DOWN_MATRIX, Now + Hour);
    }

    static MatrixItem Draw(int slot, List<(int From, int To)> kinds)
    {
        IReadOnlyList<MatrixItem> items = MatrixItem.Of(Ranks[slot]);
        if (Ranks[slot] == MatrixRank.RANK_C)
        {
            (int from, int to) = Rng.Pick(kinds);
            kinds.Remove((from, to));
            return items[Rng.Range(from, to)];
        }
        MatrixItem drawn = Rng.Pick(items).NextIfOwned;
        int firstSlotOfRank = Array.IndexOf(Ranks, Ranks[slot]);
        if (slot == firstSlotOfRank)
            return drawn;
        // Avoid showing the same item in both slots of a rank.
        int? otherNumber = ItemOf(firstSlotOfRank)?.Number;
        for (int tries = 0; drawn.Number == otherNumber && tries < items.Count; tries++)
            drawn = Rng.Pick(items).NextIfOwned;
        return drawn;
    }

    public static List<MatrixPrize> TakeTurns(int turns, string bindingToken) =>
        [.. Enumerable.Range(0, turns).Select(_ => Grant(Rng.Range(0, Slots), bindingToken))];

    static MatrixPrize Grant(int slot, string bindingToken)
    {
        MatrixItem? item = ItemOf(slot);
        if (item is { IsOwned: false, IsInPieces: true })
        {
            item.AddPieces(1, ItemSource.Matrix, bindingToken);
            Rewards.Grant(item.Gift, 1, TransactionSource.Matrix, bindingToken);
            return new MatrixPrize(slot, item.Reward, item.Gift, item);
        }
        // An item that a turn completes stays on the board until the next renewal. Further turns give a stone for it.
        TypeRewardAll reward = item is { IsOwned: false } ? item.Reward : ItemManager.GetTypeStoneRandom();
        TypeRewardAll granted = Rewards.Grant(reward, 1, TransactionSource.Matrix, bindingToken);
        return new MatrixPrize(slot, granted, TypeRewardAll.NONE, null);
    }
}
