using System.Text.Json.Serialization;

namespace Vantorix.Protocol;

/// <summary>
/// Rules of the boss rush that game and server must agree on. In weekly seasons, ten players of a league compete for
/// points. They earn them by beating bosses, whose levels become harder and harder.
/// </summary>
public static class BossRushRules
{
    public const int LevelCount = 325;

    /// <summary>Each boss has this many levels in a row.</summary>
    public const int LevelsPerBoss = 5;

    public const int LeagueCount = 5;

    /// <summary>Number of players who compete with each other.</summary>
    public const int GroupSize = 10;

    /// <summary>A place that no player can have.</summary>
    const int Nobody = GroupSize + 1;

    /// <summary>
    /// Places that lead to the next league and to the one below, lowest league first. Nobody is relegated from the
    /// lowest league, nor promoted from the highest.
    /// </summary>
    static readonly (int LastPromoted, int FirstRelegated)[] PlaceLimitsByLeague =
    [
        (LastPromoted: 5, FirstRelegated: Nobody),
        (LastPromoted: 4, FirstRelegated: 8),
        (LastPromoted: 4, FirstRelegated: 8),
        (LastPromoted: 4, FirstRelegated: 8),
        (LastPromoted: 0, FirstRelegated: 8),
    ];

    /// <summary>
    /// Returns the league of the next season for a player who ends this one in <paramref name="place"/>.
    /// </summary>
    public static int GetNextLeague(int league, int place)
    {
        (int lastPromoted, int firstRelegated) = PlaceLimitsByLeague[league - 1];
        if (place <= lastPromoted)
            return league + 1;
        if (place >= firstRelegated)
            return league - 1;
        return league;
    }

    /// <summary>
    /// Returns the first level for a player with that campaign progress, chosen so that the first fight lasts about a
    /// minute (./bench rush). From campaign level 20 on, a player skips three bosses for every 25 levels.
    /// </summary>
    public static int GetFirstLevel(int campaignLevel)
    {
        const int SkippingBegins = 20;
        int campaignLevels = Math.Clamp(campaignLevel, SkippingBegins, CampaignLevels.Count) - SkippingBegins;
        int skippedBosses = campaignLevels * 3 / 25;
        return 1 + LevelsPerBoss * skippedBosses;
    }

    /// <summary>
    /// Returns the league that suits a player at that boss rush level. The highest league can only be reached by
    /// promotion.
    /// </summary>
    public static int GetStartingLeague(int level) =>
        level switch
        {
            <= 15 => 1,
            <= 35 => 2,
            <= 55 => 3,
            _ => 4,
        };

    /// <summary>Returns the points for a fight against the boss of a level.</summary>
    /// <param name="percent">Health that the fight took from the boss, in percent; 100 for a win.</param>
    public static int GetFightPoints(int level, int percent = 100) => (20 + 2 * level) * percent / 100;
}

// Numbers and times called Unused… are part of the messages, but neither game nor server reads them.

/// <summary>Enters the running season. The game sends this whenever it shows the boss rush.</summary>
public sealed class JoinBossRushRequest() : BaseRequest(GameRequestType.JoinBossRush)
{
    [JsonPropertyName("id")]
    public string PlayerId { get; set; } = "";

    [JsonPropertyName("n")]
    public string Name { get; set; } = "";

    [JsonPropertyName("cc")]
    public string CountryCode { get; set; } = "";

    [JsonPropertyName("ava")]
    public int Avatar { get; set; }

    /// <summary>Time zone of this device as whole hours from UTC.</summary>
    [JsonPropertyName("tz")]
    public int UtcOffsetHours { get; set; }

    /// <summary>
    /// Level that the game remembers or suggests. Only used for players who are new to the boss rush.
    /// </summary>
    [JsonPropertyName("lv")]
    public int SuggestedLevel { get; set; }

    [JsonPropertyName("ts")]
    public long UnusedTime { get; set; }
}

/// <summary>The running season and the player's standing in it. Times are in milliseconds since 1970.</summary>
public sealed class JoinBossRushResponse : BaseResponse
{
    [JsonPropertyName("ss")]
    public int Season { get; set; }

    [JsonPropertyName("lg")]
    public int League { get; set; }

    [JsonPropertyName("p")]
    public int Points { get; set; }

    /// <summary>The highest level that the player has unlocked.</summary>
    [JsonPropertyName("lv")]
    public int HighestLevel { get; set; }

    [JsonPropertyName("c")]
    public int UnusedNumber { get; set; }

    /// <summary>Whether the award of a finished season can be claimed.</summary>
    [JsonPropertyName("cl")]
    public bool HasUnclaimedAward { get; set; }

    [JsonPropertyName("tB")]
    public long SeasonStart { get; set; }

    [JsonPropertyName("tE")]
    public long SeasonEnd { get; set; }

    [JsonPropertyName("aw")]
    public BossRushAward? UnclaimedAward { get; set; }
}

/// <summary>The player's result of a finished season.</summary>
public sealed class BossRushAward
{
    [JsonPropertyName("ss")]
    public int Season { get; set; }

    [JsonPropertyName("lg")]
    public int League { get; set; }

    [JsonPropertyName("r")]
    public int Place { get; set; }

    [JsonPropertyName("p")]
    public int Points { get; set; }

    [JsonPropertyName("c")]
    public int UnusedNumber { get; set; }
}

/// <summary>Reads the table of the players with whom the sender competes.</summary>
public sealed class ReadBossRushLeagueRequest() : BaseRequest(GameRequestType.ReadBossRushLeague)
{
    [JsonPropertyName("id")]
    public string PlayerId { get; set; } = "";

    [JsonPropertyName("ss")]
    public int Season { get; set; }

    [JsonPropertyName("ts")]
    public long UnusedTime { get; set; }
}

public sealed class ReadBossRushLeagueResponse : BaseResponse
{
    /// <summary>Best first.</summary>
    [JsonPropertyName("arr")]
    public List<BossRushScore>? LeaguePlayers { get; set; }

    /// <summary>Place of the player in the league, from 1.</summary>
    [JsonPropertyName("r")]
    public int OwnPlace { get; set; }
}

/// <summary>A row of the league table.</summary>
public sealed class BossRushScore
{
    [JsonPropertyName("id")]
    public string PlayerId { get; set; } = "";

    [JsonPropertyName("n")]
    public string Name { get; set; } = "";

    [JsonPropertyName("cc")]
    public string CountryCode { get; set; } = "";

    [JsonPropertyName("ava")]
    public int Avatar { get; set; }

    [JsonPropertyName("lg")]
    public int League { get; set; }

    [JsonPropertyName("p")]
    public int Points { get; set; }
}

/// <summary>Reports the result of a fight. Resent until acknowledged; the server counts it once.</summary>
public sealed class ReportBossRushFightRequest() : BaseRequest(GameRequestType.ReportBossRushFight)
{
    [JsonPropertyName("id")]
    public string PlayerId { get; set; } = "";

    [JsonPropertyName("ss")]
    public int Season { get; set; }

    [JsonPropertyName("lv")]
    public int Level { get; set; }

    /// <summary>Health taken from the boss, in percent; 100 is a win.</summary>
    [JsonPropertyName("pc")]
    public int DamagePercent { get; set; }

    [JsonPropertyName("c")]
    public int UnusedNumber { get; set; }

    [JsonPropertyName("ts")]
    public long UnusedTime { get; set; }

    /// <summary>Number of the player's fight, so that a report sent twice is counted once.</summary>
    [JsonPropertyName("fight")]
    public int FightNumber { get; set; }
}

public sealed class ReportBossRushFightResponse : BaseResponse
{
    [JsonPropertyName("pc")]
    public int DamagePercent { get; set; }

    /// <summary>The player's points in this season, including those for the fight.</summary>
    [JsonPropertyName("p")]
    public int Points { get; set; }

    [JsonPropertyName("cc")]
    public int UnusedNumber1 { get; set; }

    [JsonPropertyName("c")]
    public int UnusedNumber2 { get; set; }
}

/// <summary>Claims the award of a finished season.</summary>
public sealed class ClaimBossRushAwardRequest() : BaseRequest(GameRequestType.ClaimBossRushAward)
{
    [JsonPropertyName("id")]
    public string PlayerId { get; set; } = "";

    [JsonPropertyName("ss")]
    public int Season { get; set; }

    /// <summary>
    /// Unique id of this claim. If the response is lost, the game repeats the request with the same id and gets the
    /// same response.
    /// </summary>
    [JsonPropertyName("ts")]
    public long ClaimId { get; set; }
}

public sealed class ClaimBossRushAwardResponse : BaseResponse
{
    [JsonPropertyName("ok")]
    public bool IsClaimed { get; set; }

    [JsonPropertyName("r")]
    public int Place { get; set; }

    [JsonPropertyName("a")]
    public int UnusedNumber1 { get; set; }

    [JsonPropertyName("c")]
    public int UnusedNumber2 { get; set; }
}
