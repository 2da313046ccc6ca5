namespace Vantorix.Game;

/// <summary>
/// Old saves may hold pieces of matrix items that are granted whole. Their players get a stone for each piece, once.
/// </summary>
public static class PieceCompensation
{
    const string PaidKey = "TransferStone";

    /// <summary>The item, the number of pieces that completed it, and the stone for each piece.</summary>
    static readonly (MatrixRank Rank, int Number, int PiecesNeeded, RewardType Stone)[] Compensations =
    [
        (MatrixRank.RANK_S, 4, 30, RewardType.EVOLVE_STONE_10),
        (MatrixRank.RANK_S, 5, 40, RewardType.EVOLVE_STONE_9),
        (MatrixRank.RANK_S, 6, 80, RewardType.EVOLVE_STONE_8),
        (MatrixRank.RANK_S, 7, 30, RewardType.EVOLVE_STONE_7),
        (MatrixRank.RANK_A, 10, 15, RewardType.EVOLVE_STONE_6),
        (MatrixRank.RANK_A, 11, 20, RewardType.EVOLVE_STONE_5),
        (MatrixRank.RANK_A, 12, 15, RewardType.EVOLVE_STONE_4),
        (MatrixRank.RANK_A, 13, 15, RewardType.EVOLVE_STONE_3),
        (MatrixRank.RANK_A, 14, 25, RewardType.EVOLVE_STONE_2),
        (MatrixRank.RANK_A, 15, 25, RewardType.EVOLVE_STONE_1),
    ];

    /// <summary>Returns the granted stones, or null if there are none, as for nearly every player.</summary>
    public static RewardList? PayStones()
    {
        List<(RewardType Stone, int Pieces)> owedStones = [];
        foreach ((MatrixRank rank, int number, int piecesNeeded, RewardType stone) in Compensations)
        {
            int pieces = MatrixStock.GetPieces((int)rank, number);
            if (pieces > 0 && pieces < piecesNeeded)
                owedStones.Add((stone, pieces));
        }
        if (owedStones.Count == 0 || SaveData.GetInt(PaidKey) != 0)
            return null;
        SaveData.SetInt(PaidKey, 1);
        RewardList stones = new();
        if (ProfileChangeLog.IsEnabled)
            ProfileChangeLog.Instance.LogStoneTransfer(stones.BindingToken);
        foreach ((RewardType stone, int pieces) in owedStones)
            stones.Grant(stone, pieces, TransactionSource.Transfer);
        SaveData.Save(false);
        return stones;
    }

    public static void PayStonesAndShow()
    {
        if (PayStones() is { } stones)
            RewardPopup.Instance.Show(stones, Localize("talent_stones_for_pieces"));
    }
}
