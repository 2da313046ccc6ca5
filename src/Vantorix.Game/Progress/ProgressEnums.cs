namespace Vantorix.Game;

public enum PvPMode
{
    None = 0,
    PVP2 = 1,
    PVP4 = 2,
    PVPTeam = 3,
    PVPArena = 4,
    PVPSuper = 5,
}

public enum TypeChallenge
{
    Gold = 0,
    Crystal = 1,
    Ticket = 2,
    Stone = 3,
    Piece = 4,
}

/// <summary>The player's skill, judged by the number of attempts at the last levels.</summary>
public enum UserSkill
{
    EXPERT_2 = 1,
    EXPERT_1 = 2,
    NORMAL = 3,
    NOVICE_1 = 4,
    NOVICE_2 = 5,
}
