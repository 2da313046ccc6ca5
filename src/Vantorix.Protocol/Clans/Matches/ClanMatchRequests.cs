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

/// <summary>How the own clan stands: its battle, or the challenges that could become one.</summary>
public sealed class ReadClanPvPInfoRequest() : ClanRequest<ReadClanPvPInfoResponse>(ClanRequestType.READ_CLAN_PVP_INFO);

public sealed class ReadClanPvPInfoResponse : ClanBaseResponse
{
    /// <summary>None while the clan has no battle.</summary>
    public ClanPvPMatch? match { get; set; }

    /// <summary>The one before it.</summary>
    public ClanPvPMatch? last { get; set; }

    /// <summary>The last few, that one first.</summary>
    public List<ClanPvPMatch> past { get; set; } = [];

    /// <summary>The asker's turns in this battle.</summary>
    public int remain { get; set; }

    /// <summary>He may challenge, and answer a challenge.</summary>
    public bool isLeading { get; set; }

    /// <summary>He has flown in the last battle, so its prize is his too.</summary>
    public bool hasFlown { get; set; }

    /// <summary>The tour that is on ends then, or the next one begins; in milliseconds since 1970.</summary>
    public bool isTourOn { get; set; }
    public long tourChange { get; set; }

    public List<ClanPvPReq> received { get; set; } = [];
    public List<ClanPvPReq> sent { get; set; } = [];

    /// <summary>Clans that could be challenged.</summary>
    public List<ClanInfo> free { get; set; } = [];
}

public sealed class ReadClanPvPHistoryRequest() : ClanRequest<ReadClanPvPHistoryResponse>(ClanRequestType.READ_CLAN_PVP_HISTORY)
{
    public string matchId { get; set; } = "";
}

public sealed class ReadClanPvPHistoryResponse : ClanBaseResponse
{
    /// <summary>As the asker's clan sees them, the latest first.</summary>
    public List<ClanPvPHistory> records { get; set; } = [];
}
