namespace Vantorix.Protocol;

/// <summary>When a tour is on, and what a match in it takes.</summary>
public sealed class ReadClanTourConfigRequest() : ClanRequest<ReadClanTourConfigResponse>(ClanRequestType.READ_CLAN_TOUR_CONFIG), IWithFootprint
{
    public UserFootprint? uf { get; set; }
}

public sealed class ReadClanTourConfigResponse : ClanBaseResponse
{
    public bool enable { get; set; }
    public bool ontime { get; set; }

    /// <summary>Both in milliseconds since 1970.</summary>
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

    /// <summary>Wins in a row: now, and the most of this tour.</summary>
    public int winStreak { get; set; }
    public int maxWinStreak { get; set; }
}

/// <summary>The tour that is on, or the last one until the next begins.</summary>
public sealed class ReadTopClanTourRequest() : ClanRequest<ReadTopClanTourResponse>(ClanRequestType.READ_TOP_CLAN_TOUR), IWithFootprint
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

/// <summary>Which board has paid a prize.</summary>
public enum ClanTourPrizeType
{
    TOP_CLAN = 1, TOP_USER = 2, TOP_WIN_STREAK = 3,
}

public sealed class ClanTourHistoryUser
{
    public string userId { get; set; } = "";
    public int rank { get; set; }
    public int point { get; set; }
    public int gold { get; set; }
    public ClanTourPrizeType prizeType { get; set; }

    /// <summary>When that tour began; all its prizes share it.</summary>
    public long time { get; set; }
}

/// <summary>What the last tour has brought the asker.</summary>
public sealed class ReadClanTourHistoryRequest() : ClanRequest<ReadClanTourHistoryResponse>(ClanRequestType.READ_CLAN_TOUR_HISTORY);

public sealed class ReadClanTourHistoryResponse : ClanBaseResponse
{
    /// <summary>The last matches are still flown, so nothing is sure yet.</summary>
    public bool isCounting { get; set; }

    public List<ClanTourHistoryUser> userRecs { get; set; } = [];
}

public static class ClanTourRules
{
    /// <summary>For one match, in gold.</summary>
    public const int Stake = 2000;

    /// <summary>In gold, by place. Of a clan everybody is paid who has won a match.</summary>
    static readonly Dictionary<ClanTourPrizeType, int[]> Prizes = new()
    {
        [ClanTourPrizeType.TOP_CLAN] = [3000, 2000, 1000],
        [ClanTourPrizeType.TOP_USER] = [3000, 2000, 1500, 1000, 1000, 500, 500, 500, 500, 500],
        [ClanTourPrizeType.TOP_WIN_STREAK] = [2000, 1500, 1000],
    };

    public static IReadOnlyList<int> Of(ClanTourPrizeType board) => Prizes[board];

    /// <param name="place">From 1.</param>
    public static int PrizeOf(ClanTourPrizeType board, int place) => place > 0 && place <= Prizes[board].Length ? Prizes[board][place - 1] : 0;
}
