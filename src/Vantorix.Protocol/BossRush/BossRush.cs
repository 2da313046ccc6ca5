namespace Vantorix.Protocol;

/// <summary>What game and server must agree on about the ladder of the boss rush.</summary>
public static class RushLadder
{
    public const int Levels = 325, LevelsOfBoss = 5, Leagues = 5, Places = 10;

    /// <summary>By league: up to that place one rises, from that place on one falls.</summary>
    static readonly (int Up, int Down)[] Moves = [(5, 99), (4, 8), (4, 8), (4, 8), (0, 8)];

    /// <summary>The next season's league of whoever ends this one in that place.</summary>
    public static int LeagueAfter(int league, int place) => place <= Moves[league - 1].Up ? league + 1 : place >= Moves[league - 1].Down ? league - 1 : league;

    /// <summary>Where somebody who has come that far in the campaign enters: his first fight lasts about a minute (./bench rush).</summary>
    public static int StartOf(int campaignLevel) => 1 + LevelsOfBoss * (Math.Clamp(campaignLevel - 20, 0, 160) * 3 / 25);

    /// <summary>Where somebody who fights at that level finds his equals. The highest league is only risen into.</summary>
    public static int LeagueOf(int level) => Math.Clamp(1 + (level + 4) / 20, 1, Leagues - 1);

    /// <summary>What a level brings in the season's league. A lost fight counts for the share of health that it took.</summary>
    public static int PointsOf(int level) => 20 + 2 * level;

    public static int PointsOf(int level, int percent) => PointsOf(level) * percent / 100;
}

public sealed class JoinBossRushRequest() : BaseRequest(KorvoRequestType.JOIN_BOSS_RUSH)
{
    public string id { get; set; } = "";

    /// <summary>Name, country and picture, as the league shows them.</summary>
    public string n { get; set; } = "";
    public string cc { get; set; } = "";
    public int ava { get; set; }

    /// <summary>Whole hours of this device's zone.</summary>
    public int tz { get; set; }

    /// <summary>The level that the game remembers, or finds right for its player. It counts only for who is new here.</summary>
    public int lv { get; set; }

    public long ts { get; set; }
}

/// <summary>The running season, and how the player stands in it. Times in milliseconds since 1970.</summary>
public sealed class JoinBossRushResponse : BaseResponse
{
    public int ss { get; set; }
    public int lg { get; set; }
    public int p { get; set; }

    /// <summary>The highest level that is open.</summary>
    public int lv { get; set; }

    public int c { get; set; }

    /// <summary>The award of a finished season waits.</summary>
    public bool cl { get; set; }

    public long tB { get; set; }
    public long tE { get; set; }
    public BossRushAward? aw { get; set; }
}

/// <summary>How a finished season came out: its number, the league, the place in it.</summary>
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
    /// <summary>The player's league, best first.</summary>
    public List<BossRushScore>? arr { get; set; }

    /// <summary>The player's place in it, from 1.</summary>
    public int r { get; set; }
}

/// <summary>A place of a league: name, country, picture, league, points.</summary>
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

    /// <summary>Counts the player's fights, so that one that is told twice counts once.</summary>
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
