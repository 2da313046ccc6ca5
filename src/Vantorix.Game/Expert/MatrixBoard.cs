namespace Vantorix.Game;

/// <summary>The result of one turn.</summary>
/// <param name="BonusBooster">A booster that comes with the reward, or <see cref="RewardType.None"/>.</param>
/// <param name="PieceOf">The item of which the reward is a piece. Null if it is granted whole.</param>
public sealed record MatrixPrize(int Slot, RewardType Reward, RewardType BonusBooster, MatrixItem? PieceOf);

/// <summary>
/// The matrix is a game of chance: a board with nine slots, which get new items every hour. Each turn draws a slot and
/// wins its item, or a piece of it. The prize is granted at once, and the animation only shows it.
/// </summary>
public static class MatrixBoard
{
    public const int SlotCount = 9;
    public const int TurnCrystals = 20;
    public const int PaidTurnsPerDay = 10;

    /// <summary>Stored instead of an item's number if the player owned the item when the board was renewed.</summary>
    const int CompletedItemMarker = 100;

    static readonly TimeSpan RenewalInterval = TimeSpan.FromHours(1);

    /// <summary>Ranks of the items in the slots, row by row.</summary>
    static readonly MatrixRank[] RanksBySlot =
    [
        MatrixRank.C,
        MatrixRank.B,
        MatrixRank.C,
        MatrixRank.A,
        MatrixRank.S,
        MatrixRank.ExpertItem,
        MatrixRank.C,
        MatrixRank.B,
        MatrixRank.C,
    ];

    /// <summary>
    /// Ranges of common items, without the last one. Each of the four common slots draws from a different range.
    /// </summary>
    static readonly (int From, int To)[] CommonItemRanges = [(0, 5), (5, 9), (9, 12), (0, 12)];

    /// <summary>Crystals for one to ten turns that are bought together.</summary>
    static readonly int[] CrystalsByTurnCount = [TurnCrystals, 39, 58, 76, 94, 112, 130, 147, 164, 180];

    static DateTime Now => TrustedTime.Instance.Now;

    public static MatrixRank GetRank(int slot) => RanksBySlot[slot];

    /// <summary>
    /// Returns the item in the slot. Null if the player owned it when the board was renewed, so that the slot contains
    /// a random stone instead.
    /// </summary>
    public static MatrixItem? FindItem(int slot)
    {
        int number = ProtectedData.Get(SaveKeys.MatrixSlotItem + slot);
        return number == CompletedItemMarker ? null : MatrixItem.Find(RanksBySlot[slot], number);
    }

    static void SetItem(int slot, MatrixItem item) =>
        ProtectedData.Set(SaveKeys.MatrixSlotItem + slot, item.IsFullyUnlocked ? CompletedItemMarker : item.Number);

    public static int FreeTurns
    {
        get => ProtectedData.Get(SaveKeys.MatrixFreeTurns);
        set => ProtectedData.Set(SaveKeys.MatrixFreeTurns, Math.Max(0, value));
    }

    public static int PaidTurns
    {
        get => ProtectedData.Get(SaveKeys.MatrixPaidTurnsLeft, PaidTurnsPerDay);
        set => ProtectedData.Set(SaveKeys.MatrixPaidTurnsLeft, Math.Clamp(value, 0, PaidTurnsPerDay));
    }

    public static int GetPrice(int turns) => CrystalsByTurnCount[Math.Clamp(turns, 1, CrystalsByTurnCount.Length) - 1];

    public static TimeSpan TimeUntilRenewal => PlayerValues.ReadTimestamp(SaveKeys.MatrixCooldownEnd, Now) - Now;

    /// <summary>Renews the board on first use, after an hour, and if the clock was set back.</summary>
    public static bool RenewIfDue()
    {
        const string OpenedKey = "FirstOpenMatrix2";
        bool wasOpened = SaveData.GetInt(OpenedKey) != 0;
        if (wasOpened && TimeUntilRenewal > TimeSpan.Zero && TimeUntilRenewal <= RenewalInterval)
            return false;
        SaveData.SetInt(OpenedKey, 1);
        Renew();
        return true;
    }

    public static void Renew()
    {
        List<(int From, int To)> unusedRanges = [.. CommonItemRanges];
        for (int slot = 0; slot < SlotCount; slot++)
        {
            bool isCommon = RanksBySlot[slot] == MatrixRank.C;
            SetItem(slot, isCommon ? PickCommonItem(unusedRanges) : PickRareItem(slot));
        }
        PlayerValues.WriteTimestamp(SaveKeys.MatrixCooldownEnd, Now + RenewalInterval);
    }

    static MatrixItem PickCommonItem(List<(int From, int To)> unusedRanges)
    {
        (int from, int to) = GameRandom.Pick(unusedRanges);
        unusedRanges.Remove((from, to));
        return MatrixItem.GetItems(MatrixRank.C)[GameRandom.Range(from, to)];
    }

    /// <summary>
    /// Returns a random item of the slot's rank. Instead of a skin that the player owns, this is the next one of its
    /// ship.
    /// </summary>
    static MatrixItem PickRareItem(int slot)
    {
        IReadOnlyList<MatrixItem> items = MatrixItem.GetItems(RanksBySlot[slot]);
        MatrixItem picked = GameRandom.Pick(items).ReplaceOwnedSkin();
        int firstSlotOfRank = Array.IndexOf(RanksBySlot, RanksBySlot[slot]);
        if (slot == firstSlotOfRank)
            return picked;
        // Avoid showing the same item in both slots of a rank.
        int? otherNumber = FindItem(firstSlotOfRank)?.Number;
        for (int tries = 0; picked.Number == otherNumber && tries < items.Count; tries++)
            picked = GameRandom.Pick(items).ReplaceOwnedSkin();
        return picked;
    }

    public static List<MatrixPrize> TakeTurns(int turns, string bindingToken)
    {
        List<MatrixPrize> prizes = [];
        for (int turn = 0; turn < turns; turn++)
            prizes.Add(Grant(GameRandom.Range(0, SlotCount), bindingToken));
        return prizes;
    }

    /// <summary>Grants what is in the slot: a piece, or an item that is granted whole.</summary>
    static MatrixPrize Grant(int slot, string bindingToken)
    {
        // The item may have been completed since the board was renewed. Then the player gets a stone instead.
        if (FindItem(slot) is not { IsFullyUnlocked: false } item)
            return GrantWhole(slot, StoneLottery.PickRandom(), bindingToken);
        if (!item.IsInPieces)
            return GrantWhole(slot, item.Reward, bindingToken);
        item.AddPieces(1, ItemSource.Matrix, bindingToken);
        Rewards.Grant(item.BonusBooster, 1, TransactionSource.Matrix, bindingToken);
        return new MatrixPrize(slot, item.Reward, item.BonusBooster, PieceOf: item);
    }

    static MatrixPrize GrantWhole(int slot, RewardType reward, string bindingToken)
    {
        RewardType granted = Rewards.Grant(reward, 1, TransactionSource.Matrix, bindingToken);
        return new MatrixPrize(slot, granted, BonusBooster: RewardType.None, PieceOf: null);
    }
}
