namespace Vantorix.Protocol;

/// <summary>Rules of the boss rush that game and server must agree on.</summary>
public static class RushLadder
{
    public const int Levels = 325;
    public const int LevelsOfBoss = 5;
    public const int Leagues = 5;
    public const int Places = 10;

    /// <summary>Per league: places up to Up are promoted, places from Down on are relegated.</summary>
    static readonly (int Up, int Down)[] Moves = [(5, 99), (4, 8), (4, 8), (4, 8), (0, 8)];

    /// <summary>
    /// Returns the league of the next season for a player who ends this one in <paramref name="place"/>.
    /// </summary>
    public static int LeagueAfter(int league, int place) =>
        place <= Moves[league - 1].Up ? league + 1
        : place >= Moves[league - 1].Down ? league - 1
        : league;

    /// <summary>
    /// Returns the first level for a player with that campaign progress, chosen so that the first fight lasts about a
    /// minute (./bench rush).
    /// </summary>
    public static int StartOf(int campaignLevel) =>
        1 + LevelsOfBoss * (Math.Clamp(campaignLevel - 20, 0, 160) * 3 / 25);

    /// <summary>
    /// Returns the league that suits a player at that level. The highest league can only be reached by promotion.
    /// </summary>
    public static int LeagueOf(int level) => Math.Clamp(1 + (level + 4) / 20, 1, Leagues - 1);

    /// <summary>Points for a level. A lost fight earns the same share of them as of the boss's health.</summary>
    public static int PointsOf(int level) => 20 + 2 * level;

    public static int PointsOf(int level, int percent) => PointsOf(level) * percent / 100;
}

public sealed class JoinBossRushRequest() : BaseRequest(KorvoRequestType.JOIN_BOSS_RUSH)
{
    public string id { get; set; } = "";

    /// <summary>Name, country code and avatar, as shown in the league table.</summary>
    public string n { get; set; } = "";
    public string cc { get; set; } = "";
    public int ava { get; set; }

    /// <summary>Time zone of this device as whole hours from UTC.</summary>
    public int tz { get; set; }

    /// <summary>
    /// Level that the game remembers or suggests. Only used for players who are new to the boss rush.
    /// </summary>
    public int lv { get; set; }

    public long ts { get; set; }
}

/// <summary>The running season and the player's standing in it. Times are in milliseconds since 1970.</summary>
public sealed class JoinBossRushResponse : BaseResponse
{
    public int ss { get; set; }
    public int lg { get; set; }
    public int p { get; set; }

    /// <summary>Highest unlocked level.</summary>
    public int lv { get; set; }

    public int c { get; set; }

    /// <summary>Whether the award of a finished season can be claimed.</summary>
    public bool cl { get; set; }

    public long tB { get; set; }
    public long tE { get; set; }
    public BossRushAward? aw { get; set; }
}

/// <summary>Result of a finished season: number, league, place and points.</summary>
public sealed class BossRushAward
{
    public int ss { get; set; }
    public int lg { get; set; }
    public int r { get; set; }
    public int p { get; set; }
    public int c { get; set; }
}

public sealed class ReadTopBossRushRequest() : BaseRequest(KorvoRequestType.READ_TOP_BOSS_RUSH)
{
    public string id { get; set; } = "";
    public int ss { get; set; }
    public long ts { get; set; }
}

public sealed class ReadTopBossRushResponse : BaseResponse
{
    /// <summary>Players of the league, best first.</summary>
    public List<BossRushScore>? arr { get; set; }

    /// <summary>Place of the player in the league, from 1.</summary>
    public int r { get; set; }
}

/// <summary>A row of the league table: name, country, avatar, league and points.</summary>
public sealed class BossRushScore
{
    public string id { get; set; } = "";
    public string n { get; set; } = "";
    public string cc { get; set; } = "";
    public int ava { get; set; }
    public int lg { get; set; }
    public int p { get; set; }
}

public sealed class DamageBossRushRequest() : BaseRequest(KorvoRequestType.DAMAGE_BOSS_RUSH)
{
    public string id { get; set; } = "";
    public int ss { get; set; }
    public int lv { get; set; }

    /// <summary>Health taken from the boss, in percent; 100 is a win.</summary>
    public int pc { get; set; }

    public int c { get; set; }
    public long ts { get; set; }

    /// <summary>Number of the player's fight, so that a report sent twice is counted once.</summary>
    public int fight { get; set; }
}

public sealed class DamageBossRushResponse : BaseResponse
{
    public int pc { get; set; }
    public int p { get; set; }
    public int cc { get; set; }
    public int c { get; set; }
}

public sealed class ClaimBossRushRequest() : BaseRequest(KorvoRequestType.CLAIM_BOSS_RUSH)
{
    public string id { get; set; } = "";
    public int ss { get; set; }
    public long ts { get; set; }
}

public sealed class ClaimBossRushResponse : BaseResponse
{
    public bool ok { get; set; }
    public int r { get; set; }
    public int a { get; set; }
    public int c { get; set; }
}
