namespace Vantorix.Game;

/// <summary>The kinds of match between players. Income outside a match passes 0, which has no name.</summary>
public enum PVPType
{
    PvP1vs1 = 1, PvP1vs1Super = 2, PvP1vs3 = 3, PvP1vs3Super = 4, PvP2vs2 = 5, PvP2vs2Super = 6, PVPArena = 7,
    PvP1vs1Chat = 8, PvP1vs1Clan = 9, PVP1vs1Random = 10, PVP1vs3Random = 11, PVP1vs1ClanTour = 12,
    PVPSurvival = 13, PvPSocketInvite = 14, PvPCoUp = 15, PvP1vs1Champion = 16, PVPSurvival_Master = 17,
    PVPSurvival_1vs100 = 18, PVPSurvival_1vs100_Master = 19, PVPSurvival_Squad = 20, PVPSurvival_Squad_Master = 21,
}

/// <summary>The currency of a stake.</summary>
public enum BetType
{
    Gold = 0, Crystal = 1,
}

/// <summary>The kinds of online survival.</summary>
public enum PvPSurvivalType
{
    Survival30 = 0, Survival100 = 1, SurvivalSquad = 2,
}

/// <summary>The brackets of combat power in which players are matched.</summary>
public enum CPRange
{
    Range_1 = 1, Range_2 = 2, Range_3 = 3, Range_4 = 4, Range_5 = 5, Range_6 = 6,
}

/// <summary>How a boss-rush battle ended.</summary>
public enum WinType
{
    FirstWin = 0, Win = 1, Lose = 2,
}
