namespace Vantorix.Protocol;

/// <summary>A challenge from one clan to another.</summary>
public sealed class ClanPvPReq
{
    public string reqId { get; set; } = "";
    public int clanId { get; set; }
    public string clanName { get; set; } = "";
    public int clanAvatar { get; set; }
    public int toClanId { get; set; }
    public string toClanName { get; set; } = "";
    public int toClanAvatar { get; set; }

    /// <summary>In milliseconds since 1970.</summary>
    public long time { get; set; }
}

/// <summary>A battle between two clans, from the point of view of one of them.</summary>
public sealed class ClanPvPMatch
{
    public string matchId { get; set; } = "";
    public string clanName { get; set; } = "";
    public int clanAvatar { get; set; }
    public int opClanId { get; set; }
    public string opClanName { get; set; } = "";
    public int opClanAvatar { get; set; }

    /// <summary>Both in milliseconds since 1970.</summary>
    public long beginTime { get; set; }
    public long endTime { get; set; }

    public int wins { get; set; }
    public int opWins { get; set; }
}

/// <summary>One fight of a clan battle.</summary>
public sealed class ClanPvPHistory
{
    public string matchId { get; set; } = "";
    public int clanId { get; set; }
    public int opClanId { get; set; }
    public string userId { get; set; } = "";
    public string opUserId { get; set; } = "";
    public string name { get; set; } = "";
    public string opName { get; set; } = "";
    public int cp { get; set; }
    public int opCp { get; set; }
    public bool win { get; set; }
    public long timestamp { get; set; }
    public int avaOff { get; set; }
    public int opAvaOff { get; set; }
}

public static class ClanMatchRules
{
    /// <summary>Duration of a battle in minutes.</summary>
    public const int Length = 60;

    /// <summary>Number of fights that each member has in a battle.</summary>
    public const int Turns = 3;

    /// <summary>Returns the stake of the next fight, which rises with every fight. Null if no turns are left.</summary>
    public static MatchBet? StakeOf(int turnsLeft) =>
        turnsLeft switch
        {
            <= 0 => null,
            1 => new(4, BetType.Crystal),
            2 => new(2, BetType.Crystal),
            _ => new(10_000),
        };

    /// <summary>
    /// Returns a clan's prizes: gold and clan gold for every member who has fought, and clan gold for the treasury.
    /// </summary>
    public static (int Gold, int ClanGold, int Treasury) PrizeOf(int wins, int opWins) =>
        wins > opWins ? (3000, 20, 30)
        : wins == opWins ? (2000, 10, 10)
        : (1000, 5, 0);
}
