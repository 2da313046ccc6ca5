using System.Text.Json.Serialization;

namespace Vantorix.Game;

/// <summary>Kind of match, as it is named in the statistics.</summary>
public enum ReportedMatchKind
{
    None = 0,

    /// <summary>Two players.</summary>
    [JsonStringEnumMemberName("PVP2")]
    TwoPlayers = 1,

    /// <summary>Four players, each against all others.</summary>
    [JsonStringEnumMemberName("PVP4")]
    FourPlayers = 2,

    [JsonStringEnumMemberName("PVPTeam")]
    Teams = 3,

    [JsonStringEnumMemberName("PVPArena")]
    Arena = 4,

    [JsonStringEnumMemberName("PVPSuper")]
    SuperLeague = 5,
}

/// <summary>What the player can win in a daily challenge.</summary>
public enum ChallengePrize
{
    Gold = 0,
    Crystal = 1,
    Ticket = 2,
    Stone = 3,
    Piece = 4,
}

/// <summary>
/// The player's skill, judged by the number of attempts at the last levels. The best players come first.
/// </summary>
public enum PlayerSkill
{
    Expert2 = 1,
    Expert1 = 2,
    Normal = 3,
    Novice1 = 4,
    Novice2 = 5,
}
