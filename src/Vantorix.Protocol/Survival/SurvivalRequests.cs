namespace Vantorix.Protocol;

/// <summary>Which kind of race is open, and how long still.</summary>
public sealed class ReadPvPSurvivalInfoRequest() : BaseRequest(KorvoRequestType.READ_PVP_SURVIVAL_INFO);

public sealed class ReadPvPSurvivalInfoResponse : BaseResponse
{
    public PvPSurvivalType kind { get; set; }

    /// <summary>Milliseconds until another kind opens.</summary>
    public long tillEndMs { get; set; }

    /// <summary>The master league runs, and how long until that changes.</summary>
    public bool onTimeMaster { get; set; }
    public long tillChangeMasterMs { get; set; }
}

/// <summary>Who enters a race or a squad.</summary>
public abstract class SurvivalEntryRequest<TReply>(ClanRequestType type) : ClanRequest<TReply>(type), IWithFootprint where TReply : ClanBaseResponse
{
    public UserFootprint? uf { get; set; }
    public string name { get; set; } = "";
    public int ava { get; set; }
    public string cc { get; set; } = "";
}

public sealed class JoinPvPSurvivalRequest() : SurvivalEntryRequest<JoinPvPSurvivalResponse>(ClanRequestType.JOIN_PVP_SURVIVAL)
{
    public PvPSurvivalType kind { get; set; }

    /// <summary>The level, in case this is the first one there.</summary>
    public string dataLevel { get; set; } = "";
}

/// <summary>A squad that has gathered enters together. Only its leader can say so.</summary>
public sealed class SquadJoinPvPSurvivalSquadRequest() : ClanRequest<JoinPvPSurvivalResponse>(ClanRequestType.SQUAD_JOIN_SURVIVAL_SQUAD), IWithFootprint
{
    public UserFootprint? uf { get; set; }
    public string dataLevel { get; set; } = "";
}

public sealed class JoinPvPSurvivalResponse : ClanBaseResponse
{
    public PvPSurvivalRoom room { get; set; } = new();

    /// <summary>The asker's id in the list.</summary>
    public string you { get; set; } = "";
    public int maxUser { get; set; }

    /// <summary>About when the race begins, and what time it is now.</summary>
    public long estBeginTime { get; set; }
    public long time { get; set; }

    /// <summary>How much faster than real time it runs.</summary>
    public double pace { get; set; } = 1;
}

/// <summary>Says that one is there and how far one is, and hears about everybody.</summary>
public sealed class PushDataPvPSurvivalRequest() : ClanRequest<PushDataPvPSurvivalResponse>(ClanRequestType.PUSH_DATA_PVP_SURVIVAL)
{
    public string roomId { get; set; } = "";
    public int wave { get; set; }
    public bool dead { get; set; }
    public DeadReason dRes { get; set; }

    /// <summary>He flies in the master league.</summary>
    public bool master { get; set; }
}

public sealed class PushDataPvPSurvivalResponse : ClanBaseResponse
{
    /// <summary>None when the server knows no such race any more; then <see cref="outcome"/> says what came of it.</summary>
    public PvPSurvivalRoom? room { get; set; }
    public MatchOutcome outcome { get; set; }

    /// <summary>What somebody has sent, and from which place; none most of the time.</summary>
    public PvPSurvivalTrap? trap { get; set; }
    public int trapTop { get; set; }
    public long time { get; set; }
}

public sealed class TrapPvPSurvivalRequest() : ClanRequest<TrapPvPSurvivalResponse>(ClanRequestType.TRAP_PVP_SURVIVAL)
{
    public string roomId { get; set; } = "";
    public int trapId { get; set; }
}

/// <summary>Whom it hit, and his place.</summary>
public sealed class TrapPvPSurvivalResponse : ClanBaseResponse
{
    public string victimName { get; set; } = "";
    public int victimTop { get; set; }
    public int trapId { get; set; }
}

public sealed class LeavePvPSurvivalRequest() : ClanRequest<ClanBaseResponse>(ClanRequestType.LEAVE_PVP_SURVIVAL)
{
    public string roomId { get; set; } = "";
}

public sealed class CreateSquadRequest() : SurvivalEntryRequest<SquadResponse>(ClanRequestType.CREATE_SQUAD)
{
    /// <summary>Of a squad that has flown, whose players want to meet again; 0 for a new one.</summary>
    public int squadId { get; set; }
}

public sealed class JoinSquadRequest() : SurvivalEntryRequest<SquadResponse>(ClanRequestType.JOIN_SQUAD)
{
    public int squadId { get; set; }
}

/// <summary>Says that one still waits with his squad.</summary>
public sealed class PushDataPvPSurvivalSquadRequest() : ClanRequest<SquadResponse>(ClanRequestType.PUSH_DATA_SURVIVAL_SQUAD);

public sealed class SquadResponse : ClanBaseResponse
{
    /// <summary>The number by which others find it.</summary>
    public int squadId { get; set; }
    public List<PvPSurvivalUser> squad { get; set; } = [];

    /// <summary>Its leader has entered this race, and so has everybody.</summary>
    public JoinPvPSurvivalResponse? entered { get; set; }
    public string you { get; set; } = "";
}

public sealed class LeaveSquadRequest() : ClanRequest<ClanBaseResponse>(ClanRequestType.LEAVE_SQUAD);
