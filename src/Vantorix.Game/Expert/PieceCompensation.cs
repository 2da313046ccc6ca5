namespace Vantorix.Game;

/// <summary>
/// Some matrix items no longer come in pieces. Players whose saves still hold such pieces get a stone for each, once.
/// </summary>
public static class PieceCompensation
{
    const string PaidKey = "TransferStone";

    /// <param name="Number">The number of the item in its rank.</param>
    /// <param name="NeededPieces">The number of pieces that completed the item.</param>
    /// <param name="Stone">What players get for each piece.</param>
    sealed record Compensation(MatrixRank Rank, int Number, int NeededPieces, RewardType Stone);

    static readonly Compensation[] Compensations =
    [
        new(MatrixRank.S, Number: 4, NeededPieces: 30, RewardType.EvolveStone10),
        new(MatrixRank.S, Number: 5, NeededPieces: 40, RewardType.EvolveStone9),
        new(MatrixRank.S, Number: 6, NeededPieces: 80, RewardType.EvolveStone8),
        new(MatrixRank.S, Number: 7, NeededPieces: 30, RewardType.EvolveStone7),
        new(MatrixRank.A, Number: 10, NeededPieces: 15, RewardType.EvolveStone6),
        new(MatrixRank.A, Number: 11, NeededPieces: 20, RewardType.EvolveStone5),
        new(MatrixRank.A, Number: 12, NeededPieces: 15, RewardType.EvolveStone4),
        new(MatrixRank.A, Number: 13, NeededPieces: 15, RewardType.EvolveStone3),
        new(MatrixRank.A, Number: 14, NeededPieces: 25, RewardType.EvolveStone2),
        new(MatrixRank.A, Number: 15, NeededPieces: 25, RewardType.EvolveStone1),
    ];

    /// <summary>Returns the granted stones, or null if there are none, as for nearly every player.</summary>
    public static RewardList? PayStones()
    {
        List<(RewardType Stone, int Pieces)> owedStones = [];
        foreach (Compensation item in Compensations)
        {
            int pieces = MatrixStock.GetPieces((int)item.Rank, item.Number);
            // With all pieces, the player already owns the item.
            if (pieces > 0 && pieces < item.NeededPieces)
                owedStones.Add((item.Stone, pieces));
        }
        if (owedStones.Count == 0 || SaveData.GetInt(PaidKey) != 0)
            return null;
        SaveData.SetInt(PaidKey, 1);
        RewardList stones = new();
        if (ProfileChangeLog.IsEnabled)
            ProfileChangeLog.Instance.LogStoneTransfer(stones.BindingToken);
        foreach ((RewardType stone, int pieces) in owedStones)
            stones.Grant(stone, pieces, TransactionSource.Transfer);
        SaveData.Save();
        return stones;
    }

    public static void PayStonesAndShow()
    {
        if (PayStones() is { } stones)
            RewardPopup.Instance.Show(stones, Localize("expert_stones_for_pieces"));
    }
}
