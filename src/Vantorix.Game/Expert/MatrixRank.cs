namespace Vantorix.Game;

/// <summary>
/// The ranks of the items on the matrix (<see cref="MatrixBoard"/>), from the common C to the precious S. Expert items
/// are a rank of their own. The numbers are part of save keys.
/// </summary>
public enum MatrixRank
{
    RANK_S = 0,
    RANK_A = 1,
    RANK_B = 2,
    RANK_C = 3,
    EXPERT_ITEM = 4,
}

/// <summary>The kinds of goods that the crystal exchange offers.</summary>
public enum CrystalTradeKind
{
    Gold = 0,
    Item = 1,
    Matrix = 2,
}
