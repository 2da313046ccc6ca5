namespace Vantorix.Protocol;

/// <summary>Reads the times of the clan tour, and the stake of its matches.</summary>
public sealed class ReadClanTourConfigRequest()
    : ClanRequest<ReadClanTourConfigResponse>(ClanRequestType.READ_CLAN_TOUR_CONFIG),
        IWithFootprint
{
    public UserFootprint? uf { get; set; }
}

public sealed class ReadClanTourConfigResponse : ClanBaseResponse
{
    public bool enable { get; set; }
    public bool ontime { get; set; }

    /// <summary>End of this tour and start of the next one, in milliseconds since 1970.</summary>
    public long tillEndMs { get; set; }
    public long tillNextMs { get; set; }

    public int goldCost { get; set; }
}

public sealed class ClanTourRecord
{
    public int clanId { get; set; }
    public string name { get; set; } = "";
    public int avatar { get; set; }
    public int winCount { get; set; }
}

public sealed class ClanTourRecordUser
{
    public string userId { get; set; } = "";
    public string name { get; set; } = "";
    public int clanId { get; set; }
    public string clanName { get; set; } = "";
    public int clanAvatar { get; set; }
    public int avaOff { get; set; }
    public int winCount { get; set; }

    /// <summary>Current winning streak, and the longest one of this tour.</summary>
    public int winStreak { get; set; }
    public int maxWinStreak { get; set; }
}

/// <summary>Reads the leaderboards of the running tour, or of the last one until the next begins.</summary>
public sealed class ReadTopClanTourRequest()
    : ClanRequest<ReadTopClanTourResponse>(ClanRequestType.READ_TOP_CLAN_TOUR),
        IWithFootprint
{
    public UserFootprint? uf { get; set; }
}

public sealed class ReadTopClanTourResponse : ClanBaseResponse
{
    public List<ClanTourRecord> topClan { get; set; } = [];
    public List<ClanTourRecordUser> topMember { get; set; } = [];
    public List<ClanTourRecordUser> topUser { get; set; } = [];
    public List<ClanTourRecordUser> topWinStreak { get; set; } = [];
    public ClanTourRecord myClan { get; set; } = new();
    public ClanTourRecordUser mine { get; set; } = new();
}

/// <summary>Leaderboard on which a prize was won.</summary>
public enum ClanTourPrizeType
{
    TOP_CLAN = 1,
    TOP_USER = 2,
    TOP_WIN_STREAK = 3,
}

public sealed class ClanTourHistoryUser
{
    public string userId { get; set; } = "";
    public int rank { get; set; }
    public int point { get; set; }
    public int gold { get; set; }
    public ClanTourPrizeType prizeType { get; set; }

    /// <summary>Start of the tour, the same for all its prizes.</summary>
    public long time { get; set; }
}

/// <summary>Reads the player's prizes of the last tour.</summary>
public sealed class ReadClanTourHistoryRequest()
    : ClanRequest<ReadClanTourHistoryResponse>(ClanRequestType.READ_CLAN_TOUR_HISTORY);

public sealed class ReadClanTourHistoryResponse : ClanBaseResponse
{
    /// <summary>Whether the last matches are still being played, so that the results are not final.</summary>
    public bool isCounting { get; set; }

    public List<ClanTourHistoryUser> userRecs { get; set; } = [];
}

public static class ClanTourRules
{
    /// <summary>Stake of a match in gold.</summary>
    public const int Stake = 2000;

    /// <summary>Gold by place. The prize of a clan goes to every member who has won a match for it.</summary>
    static readonly Dictionary<ClanTourPrizeType, int[]> Prizes = new()
    {
        [ClanTourPrizeType.TOP_CLAN] = [3000, 2000, 1000],
        [ClanTourPrizeType.TOP_USER] = [3000, 2000, 1500, 1000, 1000, 500, 500, 500, 500, 500],
        [ClanTourPrizeType.TOP_WIN_STREAK] = [2000, 1500, 1000],
    };

    public static IReadOnlyList<int> Of(ClanTourPrizeType board) => Prizes[board];

    /// <param name="place">Place on the leaderboard, from 1.</param>
    public static int PrizeOf(ClanTourPrizeType board, int place) =>
        place > 0 && place <= Prizes[board].Length ? Prizes[board][place - 1] : 0;
}
