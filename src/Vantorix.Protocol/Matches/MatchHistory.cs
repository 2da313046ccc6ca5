namespace Vantorix.Protocol;

/// <summary>A participant of a past match, as he was then.</summary>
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

    /// <summary>Team; the same for all its members.</summary>
    public int side { get; set; }

    /// <summary>Last wave reached, and seconds spent in it.</summary>
    public int wave { get; set; }
    public int second { get; set; }

    /// <summary>Whether the player's team has won.</summary>
    public bool hasWon { get; set; }
}

/// <summary>A match in a player's history. Written by the server, which has refereed it.</summary>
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

    /// <summary>Result for the player whose history this is.</summary>
    public MatchOutcome outcome { get; set; }

    /// <summary>Match points won or lost, as reported by the player's game.</summary>
    public int change { get; set; }

    /// <summary>In the arena, wins of the run including this match.</summary>
    public int wins { get; set; }

    /// <summary>Final place in a survival race; 0 for all other matches.</summary>
    public int place { get; set; }

    /// <summary>All participants, best first.</summary>
    public List<MatchFlyer> flyers { get; set; } = [];

    /// <summary>
    /// Account summary that the game sent along with the change of points. Only returned to the player himself.
    /// </summary>
    public UserFootprint? uf { get; set; }
}

public sealed class ReadPvPUserHistoryRequest() : BaseRequest(KorvoRequestType.READ_PVP_USER_HISTORY)
{
    /// <summary>Player whose history is read; empty for the requesting player.</summary>
    public string id { get; set; } = "";
    public int skip { get; set; }
    public int limit { get; set; }
}

public sealed class ReadPvPUserHistoryResponse : BaseResponse
{
    /// <summary>Latest first.</summary>
    public List<PvPUserHistory> records { get; set; } = [];
    public int total { get; set; }
}
