namespace Vantorix.Protocol;

public sealed class SendClanPvPRequest() : ClanRequest<ClanBaseResponse>(ClanRequestType.SEND_CLAN_PVP)
{
    public int opClanId { get; set; }
}

public sealed class CancelSentClanPvPRequest() : ClanRequest<ClanBaseResponse>(ClanRequestType.CANCEL_SENT_CLAN_PVP)
{
    public string reqId { get; set; } = "";
}

public sealed class ApproveClanPvPRequest() : ClanRequest<ClanBaseResponse>(ClanRequestType.APPROVE_CLAN_PVP)
{
    public string reqId { get; set; } = "";
    public bool accept { get; set; }
}

/// <summary>Reads the battle of the player's clan, or the challenges that could lead to one.</summary>
public sealed class ReadClanPvPInfoRequest() : ClanRequest<ReadClanPvPInfoResponse>(ClanRequestType.READ_CLAN_PVP_INFO);

public sealed class ReadClanPvPInfoResponse : ClanBaseResponse
{
    /// <summary>Null while the clan has no battle.</summary>
    public ClanPvPMatch? match { get; set; }

    /// <summary>The previous battle.</summary>
    public ClanPvPMatch? last { get; set; }

    /// <summary>The last few battles, latest first; starts with <see cref="last"/>.</summary>
    public List<ClanPvPMatch> past { get; set; } = [];

    /// <summary>Fights that the player has left in this battle.</summary>
    public int remain { get; set; }

    /// <summary>Whether the player may send and answer challenges.</summary>
    public bool isLeading { get; set; }

    /// <summary>Whether the player has fought in the previous battle, and so shares in its prize.</summary>
    public bool hasFlown { get; set; }

    /// <summary>
    /// Whether a clan tour is running, and when it ends or the next one begins, in milliseconds since 1970.
    /// </summary>
    public bool isTourOn { get; set; }
    public long tourChange { get; set; }

    public List<ClanPvPReq> received { get; set; } = [];
    public List<ClanPvPReq> sent { get; set; } = [];

    /// <summary>Clans that could be challenged.</summary>
    public List<ClanInfo> free { get; set; } = [];
}

public sealed class ReadClanPvPHistoryRequest()
    : ClanRequest<ReadClanPvPHistoryResponse>(ClanRequestType.READ_CLAN_PVP_HISTORY)
{
    public string matchId { get; set; } = "";
}

public sealed class ReadClanPvPHistoryResponse : ClanBaseResponse
{
    /// <summary>From the point of view of the player's clan, latest first.</summary>
    public List<ClanPvPHistory> records { get; set; } = [];
}
