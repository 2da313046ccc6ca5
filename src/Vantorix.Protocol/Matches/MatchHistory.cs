namespace Vantorix.Protocol;

/// <summary>One who flew a match, as he was then.</summary>
public sealed class MatchFlyer
{
    public string id { get; set; } = "";
    public string name { get; set; } = "";
    public int face { get; set; }
    public string country { get; set; } = "";
    public int userLevel { get; set; }
    public int power { get; set; }
    public int ship { get; set; }
    public int skin { get; set; }

    /// <summary>Who flew together has the same.</summary>
    public int side { get; set; }

    /// <summary>How far he came, and how many seconds into that wave.</summary>
    public int wave { get; set; }
    public int second { get; set; }

    /// <summary>With all of his side.</summary>
    public bool hasWon { get; set; }
}

/// <summary>A match in a player's history. The server writes it, for it has seen all of it.</summary>
public sealed class PvPUserHistory
{
    public string pvpId { get; set; } = "";
    public PVPType pvpType { get; set; }
    public int bet { get; set; }
    public BetType betType { get; set; }

    /// <summary>Seconds.</summary>
    public int playTime { get; set; }

    /// <summary>Milliseconds since 1970.</summary>
    public long timestamp { get; set; }

    /// <summary>For the player whose history it is.</summary>
    public MatchOutcome outcome { get; set; }

    /// <summary>His points, won or lost; his game tells them.</summary>
    public int change { get; set; }

    /// <summary>In the arena: how many wins the run had, with this match.</summary>
    public int wins { get; set; }

    /// <summary>At which a race ended for him; 0 for all else.</summary>
    public int place { get; set; }

    /// <summary>Everybody, the best first.</summary>
    public List<MatchFlyer> flyers { get; set; } = [];

    /// <summary>How his game described him when it told the change. Only he gets it.</summary>
    public UserFootprint? uf { get; set; }
}

public sealed class ReadPvPUserHistoryRequest() : BaseRequest(KorvoRequestType.READ_PVP_USER_HISTORY)
{
    /// <summary>Whose; the own one when it is empty.</summary>
    public string id { get; set; } = "";
    public int skip { get; set; }
    public int limit { get; set; }
}

public sealed class ReadPvPUserHistoryResponse : BaseResponse
{
    /// <summary>The latest first.</summary>
    public List<PvPUserHistory> records { get; set; } = [];
    public int total { get; set; }
}
