namespace Vantorix.Game;

/// <summary>Kind of match, as it is named in the statistics.</summary>
public enum ReportedMatchKind
{
    None = 0,

    /// <summary>Two players.</summary>
    PVP2 = 1,

    /// <summary>Four players, each against all others.</summary>
    PVP4 = 2,
    PVPTeam = 3,
    PVPArena = 4,
    PVPSuper = 5,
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
