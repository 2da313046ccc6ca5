using System.Text.Json.Serialization;

namespace Vantorix.Protocol;

/// <summary>
/// In a clan battle, members of two clans challenge each other to single fights for an hour. The clan with more wins
/// gets the larger prizes.
/// </summary>
public static class ClanBattleRules
{
    public const int DurationMinutes = 60;

    /// <summary>Number of fights that each member has in a battle.</summary>
    public const int FightsPerMember = 3;

    /// <summary>
    /// Returns the stake of the next fight, which rises with every fight. Null if no fights are left.
    /// </summary>
    public static MatchStake? GetNextStake(int fightsLeft) =>
        fightsLeft switch
        {
            <= 0 => null,
            1 => new(4, StakeCurrency.Crystal),
            2 => new(2, StakeCurrency.Crystal),
            _ => new(10_000),
        };

    /// <summary>
    /// Returns a clan's prizes: gold and clan gold for every member who has fought, and clan gold for the treasury.
    /// </summary>
    public static (int Gold, int ClanGold, int Treasury) GetPrizes(int wins, int opponentWins)
    {
        if (wins > opponentWins)
            return (3000, 20, 30);
        if (wins == opponentWins)
            return (2000, 10, 10);
        return (1000, 5, 0);
    }
}

/// <summary>A challenge from one clan to another.</summary>
public sealed class ClanChallenge
{
    [JsonPropertyName("reqId")]
    public string Id { get; set; } = "";

    [JsonPropertyName("clanId")]
    public int ChallengerId { get; set; }

    [JsonPropertyName("clanName")]
    public string ChallengerName { get; set; } = "";

    [JsonPropertyName("clanAvatar")]
    public int ChallengerEmblem { get; set; }

    [JsonPropertyName("toClanId")]
    public int OpponentId { get; set; }

    [JsonPropertyName("toClanName")]
    public string OpponentName { get; set; } = "";

    [JsonPropertyName("toClanAvatar")]
    public int OpponentEmblem { get; set; }

    /// <summary>In milliseconds since 1970.</summary>
    [JsonPropertyName("time")]
    public long Time { get; set; }
}

/// <summary>
/// A battle between two clans, from the point of view of one of them. Times are in milliseconds since 1970.
/// </summary>
public sealed class ClanBattleInfo
{
    [JsonPropertyName("matchId")]
    public string Id { get; set; } = "";

    [JsonPropertyName("clanName")]
    public string ClanName { get; set; } = "";

    [JsonPropertyName("clanAvatar")]
    public int ClanEmblem { get; set; }

    [JsonPropertyName("opClanId")]
    public int OpponentId { get; set; }

    [JsonPropertyName("opClanName")]
    public string OpponentName { get; set; } = "";

    [JsonPropertyName("opClanAvatar")]
    public int OpponentEmblem { get; set; }

    [JsonPropertyName("beginTime")]
    public long StartTime { get; set; }

    [JsonPropertyName("endTime")]
    public long EndTime { get; set; }

    [JsonPropertyName("wins")]
    public int Wins { get; set; }

    [JsonPropertyName("opWins")]
    public int OpponentWins { get; set; }
}

/// <summary>One fight of a clan battle, from the point of view of one of its two players.</summary>
public sealed class ClanBattleFight
{
    [JsonPropertyName("matchId")]
    public string BattleId { get; set; } = "";

    [JsonPropertyName("clanId")]
    public int ClanId { get; set; }

    [JsonPropertyName("opClanId")]
    public int OpponentClanId { get; set; }

    [JsonPropertyName("userId")]
    public string PlayerId { get; set; } = "";

    [JsonPropertyName("opUserId")]
    public string OpponentPlayerId { get; set; } = "";

    [JsonPropertyName("name")]
    public string PlayerName { get; set; } = "";

    [JsonPropertyName("opName")]
    public string OpponentName { get; set; } = "";

    [JsonPropertyName("cp")]
    public int CombatPower { get; set; }

    [JsonPropertyName("opCp")]
    public int OpponentCombatPower { get; set; }

    [JsonPropertyName("win")]
    public bool HasWon { get; set; }

    [JsonPropertyName("timestamp")]
    public long Timestamp { get; set; }

    [JsonPropertyName("avaOff")]
    public int PlayerAvatar { get; set; }

    [JsonPropertyName("opAvaOff")]
    public int OpponentAvatar { get; set; }
}
