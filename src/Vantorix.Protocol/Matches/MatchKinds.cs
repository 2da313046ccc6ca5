namespace Vantorix.Protocol;

/// <summary>Kinds of match between players. 0 has no name and stands for income outside of matches.</summary>
public enum PVPType
{
    PvP1vs1 = 1,
    PvP1vs1Super = 2,
    PvP1vs3 = 3,
    PvP1vs3Super = 4,
    PvP2vs2 = 5,
    PvP2vs2Super = 6,
    PVPArena = 7,
    PvP1vs1Chat = 8,
    PvP1vs1Clan = 9,
    PVP1vs1Random = 10,
    PVP1vs3Random = 11,
    PVP1vs1ClanTour = 12,
    PVPSurvival = 13,
    PvPSocketInvite = 14,
    PvPCoUp = 15,
    PvP1vs1Champion = 16,
    PVPSurvival_Master = 17,
    PVPSurvival_1vs100 = 18,
    PVPSurvival_1vs100_Master = 19,
    PVPSurvival_Squad = 20,
    PVPSurvival_Squad_Master = 21,
}

public static class MatchKinds
{
    public static bool IsRace(this PVPType kind) => kind is PVPType.PVPSurvival or >= PVPType.PVPSurvival_Master;

    public static bool IsMaster(this PVPType kind) =>
        kind is PVPType.PVPSurvival_Master or PVPType.PVPSurvival_1vs100_Master or PVPType.PVPSurvival_Squad_Master;
}

/// <summary>The currency of a stake.</summary>
public enum BetType
{
    Gold = 0,
    Crystal = 1,
}

/// <summary>Number of players, players per team, and ships per player.</summary>
public sealed record MatchForm(int Seats, int Team, int Lives)
{
    static readonly MatchForm Duel = new(2, 1, 3);
    static readonly MatchForm Four = new(4, 1, 1);
    static readonly MatchForm Teams = new(4, 2, 1);

    public static MatchForm Of(PVPType kind) =>
        kind switch
        {
            PVPType.PvP1vs3 or PVPType.PvP1vs3Super or PVPType.PVP1vs3Random => Four,
            PVPType.PvP2vs2 or PVPType.PvP2vs2Super => Teams,
            _ => Duel,
        };
}
