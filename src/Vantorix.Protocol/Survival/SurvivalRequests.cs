namespace Vantorix.Protocol;

/// <summary>Asks which kind of race is open, and for how long.</summary>
public sealed class ReadPvPSurvivalInfoRequest() : BaseRequest(KorvoRequestType.READ_PVP_SURVIVAL_INFO);

public sealed class ReadPvPSurvivalInfoResponse : BaseResponse
{
    public PvPSurvivalType kind { get; set; }

    /// <summary>Milliseconds until another kind opens.</summary>
    public long tillEndMs { get; set; }

    /// <summary>Whether the master league is running, and milliseconds until that changes.</summary>
    public bool onTimeMaster { get; set; }
    public long tillChangeMasterMs { get; set; }
}

/// <summary>Common fields of requests to enter a race or a squad.</summary>
public abstract class SurvivalEntryRequest<TReply>(ClanRequestType type) : ClanRequest<TReply>(type), IWithFootprint
    where TReply : ClanBaseResponse
{
    public UserFootprint? uf { get; set; }
    public string name { get; set; } = "";
    public int ava { get; set; }
    public string cc { get; set; } = "";
}

public sealed class JoinPvPSurvivalRequest()
    : SurvivalEntryRequest<JoinPvPSurvivalResponse>(ClanRequestType.JOIN_PVP_SURVIVAL)
{
    public PvPSurvivalType kind { get; set; }

    /// <summary>Waves for the race, used if this player is the first to enter it.</summary>
    public string dataLevel { get; set; } = "";
}

/// <summary>Enters a race with the whole squad. Only its leader can do so.</summary>
public sealed class SquadJoinPvPSurvivalSquadRequest()
    : ClanRequest<JoinPvPSurvivalResponse>(ClanRequestType.SQUAD_JOIN_SURVIVAL_SQUAD),
        IWithFootprint
{
    public UserFootprint? uf { get; set; }
    public string dataLevel { get; set; } = "";
}

public sealed class JoinPvPSurvivalResponse : ClanBaseResponse
{
    public PvPSurvivalRoom room { get; set; } = new();

    /// <summary>Id of the requesting player in the list.</summary>
    public string you { get; set; } = "";
    public int maxUser { get; set; }

    /// <summary>Expected start of the race, and its current time.</summary>
    public long estBeginTime { get; set; }
    public long time { get; set; }

    /// <summary>Speed of the race's clock; 1 is real time.</summary>
    public double pace { get; set; } = 1;
}

/// <summary>Reports that the player is connected and how far he is, and reads the state of the race.</summary>
public sealed class PushDataPvPSurvivalRequest()
    : ClanRequest<PushDataPvPSurvivalResponse>(ClanRequestType.PUSH_DATA_PVP_SURVIVAL)
{
    public string roomId { get; set; } = "";
    public int wave { get; set; }
    public bool dead { get; set; }
    public DeadReason dRes { get; set; }

    /// <summary>Whether the player flies in the master league.</summary>
    public bool master { get; set; }
}

public sealed class PushDataPvPSurvivalResponse : ClanBaseResponse
{
    /// <summary>
    /// Null if the server does not know the race any more. <see cref="outcome"/> then tells how it ended.
    /// </summary>
    public PvPSurvivalRoom? room { get; set; }
    public MatchOutcome outcome { get; set; }

    /// <summary>A trap that another player has sent, and his place; null most of the time.</summary>
    public PvPSurvivalTrap? trap { get; set; }
    public int trapTop { get; set; }
    public long time { get; set; }
}

public sealed class TrapPvPSurvivalRequest() : ClanRequest<TrapPvPSurvivalResponse>(ClanRequestType.TRAP_PVP_SURVIVAL)
{
    public string roomId { get; set; } = "";
    public int trapId { get; set; }
}

/// <summary>The player hit by the trap, and his place.</summary>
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
    /// <summary>A squad that has finished a race and wants to meet again; 0 for a new one.</summary>
    public int squadId { get; set; }
}

public sealed class JoinSquadRequest() : SurvivalEntryRequest<SquadResponse>(ClanRequestType.JOIN_SQUAD)
{
    public int squadId { get; set; }
}

/// <summary>Reports that the player is still waiting in his squad.</summary>
public sealed class PushDataPvPSurvivalSquadRequest()
    : ClanRequest<SquadResponse>(ClanRequestType.PUSH_DATA_SURVIVAL_SQUAD);

public sealed class SquadResponse : ClanBaseResponse
{
    /// <summary>Number by which other players find the squad.</summary>
    public int squadId { get; set; }
    public List<PvPSurvivalUser> squad { get; set; } = [];

    /// <summary>Set once the leader has entered a race with the whole squad.</summary>
    public JoinPvPSurvivalResponse? entered { get; set; }
    public string you { get; set; } = "";
}

public sealed class LeaveSquadRequest() : ClanRequest<ClanBaseResponse>(ClanRequestType.LEAVE_SQUAD);
