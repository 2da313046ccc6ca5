using System.Text.Json.Serialization;

namespace Vantorix.Protocol;

/// <summary>Kinds of match between players. 0 has no name and stands for income outside of matches.</summary>
public enum MatchKind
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
    public static bool IsSurvivalRace(this MatchKind kind) =>
        kind is MatchKind.PVPSurvival or >= MatchKind.PVPSurvival_Master;

    public static bool IsMasterLeague(this MatchKind kind) =>
        kind
            is MatchKind.PVPSurvival_Master
                or MatchKind.PVPSurvival_1vs100_Master
                or MatchKind.PVPSurvival_Squad_Master;
}

/// <summary>The currency of a stake.</summary>
public enum StakeCurrency
{
    Gold = 0,
    Crystal = 1,
}

/// <summary>How many players and ships take part in a match.</summary>
public sealed record MatchFormat(
    [property: JsonPropertyName("Seats")] int PlayerCount,
    [property: JsonPropertyName("Team")] int PlayersPerTeam,
    [property: JsonPropertyName("Lives")] int ShipsPerPlayer
)
{
    static readonly MatchFormat TwoPlayers = new(PlayerCount: 2, PlayersPerTeam: 1, ShipsPerPlayer: 3);
    static readonly MatchFormat FourPlayers = new(PlayerCount: 4, PlayersPerTeam: 1, ShipsPerPlayer: 1);
    static readonly MatchFormat TwoTeams = new(PlayerCount: 4, PlayersPerTeam: 2, ShipsPerPlayer: 1);

    public static MatchFormat ForKind(MatchKind kind) =>
        kind switch
        {
            MatchKind.PvP1vs3 or MatchKind.PvP1vs3Super or MatchKind.PVP1vs3Random => FourPlayers,
            MatchKind.PvP2vs2 or MatchKind.PvP2vs2Super => TwoTeams,
            _ => TwoPlayers,
        };
}
