using System.Text.Json.Serialization;

namespace Vantorix.Protocol;

/// <summary>Kinds of match between players. 0 has no name and stands for income outside of matches.</summary>
public enum MatchKind
{
    PvP1vs1 = 1,

    /// <summary>All ships have full strength. The same is true of the other super matches.</summary>
    PvP1vs1Super = 2,

    /// <summary>Four players, each for himself.</summary>
    PvP1vs3 = 3,
    PvP1vs3Super = 4,

    /// <summary>Two teams of two players.</summary>
    PvP2vs2 = 5,
    PvP2vs2Super = 6,

    [JsonStringEnumMemberName("PVPArena")]
    Arena = 7,

    /// <summary>The first player who answers an invitation in a chat is the opponent.</summary>
    PvP1vs1Chat = 8,

    /// <summary>A fight of a clan battle.</summary>
    PvP1vs1Clan = 9,

    /// <summary>Everybody flies a random ship.</summary>
    [JsonStringEnumMemberName("PVP1vs1Random")]
    PvP1vs1Random = 10,

    [JsonStringEnumMemberName("PVP1vs3Random")]
    PvP1vs3Random = 11,

    /// <summary>A match of a clan tour, which is an event for all clans.</summary>
    [JsonStringEnumMemberName("PVP1vs1ClanTour")]
    PvP1vs1ClanTour = 12,

    /// <summary>A survival race of 30 players.</summary>
    [JsonStringEnumMemberName("PVPSurvival")]
    Survival = 13,

    /// <summary>The opponent is a friend who was invited.</summary>
    [JsonStringEnumMemberName("PvPSocketInvite")]
    PvP1vs1Friend = 14,

    /// <summary>Two players help each other instead of competing.</summary>
    [JsonStringEnumMemberName("PvPCoUp")]
    Cooperation = 15,

    /// <summary>Only for very strong players, at certain times.</summary>
    PvP1vs1Champion = 16,

    [JsonStringEnumMemberName("PVPSurvival_Master")]
    SurvivalMaster = 17,

    [JsonStringEnumMemberName("PVPSurvival_1vs100")]
    Survival100 = 18,

    [JsonStringEnumMemberName("PVPSurvival_1vs100_Master")]
    Survival100Master = 19,

    [JsonStringEnumMemberName("PVPSurvival_Squad")]
    SurvivalSquad = 20,

    [JsonStringEnumMemberName("PVPSurvival_Squad_Master")]
    SurvivalSquadMaster = 21,
}

public static class MatchKinds
{
    public static bool IsSurvivalRace(this MatchKind kind) =>
        kind is MatchKind.Survival or (>= MatchKind.SurvivalMaster and <= MatchKind.SurvivalSquadMaster);

    /// <summary>Whether it is a survival race of the master league.</summary>
    public static bool IsMasterLeague(this MatchKind kind) =>
        kind is MatchKind.SurvivalMaster or MatchKind.Survival100Master or MatchKind.SurvivalSquadMaster;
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
    public static readonly MatchFormat TwoPlayers = new(PlayerCount: 2, PlayersPerTeam: 1, ShipsPerPlayer: 3);
    public static readonly MatchFormat FourPlayers = new(PlayerCount: 4, PlayersPerTeam: 1, ShipsPerPlayer: 1);
    public static readonly MatchFormat TwoTeams = new(PlayerCount: 4, PlayersPerTeam: 2, ShipsPerPlayer: 1);

    /// <summary>Returns the format of a match. Survival races have none.</summary>
    public static MatchFormat ForKind(MatchKind kind) =>
        kind switch
        {
            MatchKind.PvP1vs3 or MatchKind.PvP1vs3Super or MatchKind.PvP1vs3Random => FourPlayers,
            MatchKind.PvP2vs2 or MatchKind.PvP2vs2Super => TwoTeams,
            _ => TwoPlayers,
        };
}
