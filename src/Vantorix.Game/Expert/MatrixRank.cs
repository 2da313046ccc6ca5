using System.Text.Json.Serialization;

namespace Vantorix.Game;

/// <summary>
/// The ranks of the items on the matrix (<see cref="MatrixBoard"/>), from the common C to the precious S. Expert items
/// are a rank of their own. The numbers are part of save keys.
/// </summary>
public enum MatrixRank
{
    [JsonStringEnumMemberName("RANK_S")]
    S = 0,

    [JsonStringEnumMemberName("RANK_A")]
    A = 1,

    [JsonStringEnumMemberName("RANK_B")]
    B = 2,

    [JsonStringEnumMemberName("RANK_C")]
    C = 3,

    [JsonStringEnumMemberName("EXPERT_ITEM")]
    ExpertItem = 4,
}

/// <summary>The kinds of goods that the crystal exchange offers.</summary>
public enum CrystalTradeKind
{
    Gold = 0,
    Item = 1,
    Matrix = 2,
}
