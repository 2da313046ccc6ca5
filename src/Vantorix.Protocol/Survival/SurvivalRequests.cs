using System.Text.Json.Serialization;

namespace Vantorix.Protocol;

/// <summary>Asks which kind of race is open, and for how long.</summary>
public sealed class ReadSurvivalTimesRequest() : BaseRequest(GameRequestType.ReadSurvivalTimes);

public sealed class ReadSurvivalTimesResponse : BaseResponse
{
    [JsonPropertyName("kind")]
    public SurvivalRaceKind OpenKind { get; set; }

    /// <summary>Time until another kind opens.</summary>
    [JsonPropertyName("tillEndMs")]
    public long MillisecondsUntilNextKind { get; set; }

    [JsonPropertyName("onTimeMaster")]
    public bool IsMasterLeagueRunning { get; set; }

    /// <summary>Time until the master league begins or ends.</summary>
    [JsonPropertyName("tillChangeMasterMs")]
    public long MillisecondsUntilMasterChange { get; set; }
}

/// <summary>Common fields of requests to enter a race or a squad.</summary>
public abstract class SurvivalEntryRequest<TReply>(ClanRequestType type) : ClanRequest<TReply>(type), IHasAccountSummary
    where TReply : ClanBaseResponse
{
    [JsonPropertyName("uf")]
    public AccountSummary? AccountSummary { get; set; }

    [JsonPropertyName("name")]
    public string Name { get; set; } = "";

    [JsonPropertyName("ava")]
    public int Avatar { get; set; }

    [JsonPropertyName("cc")]
    public string CountryCode { get; set; } = "";
}

/// <summary>Enters a race alone.</summary>
public sealed class JoinSurvivalRaceRequest()
    : SurvivalEntryRequest<JoinSurvivalRaceResponse>(ClanRequestType.JoinSurvivalRace)
{
    [JsonPropertyName("kind")]
    public SurvivalRaceKind Kind { get; set; }

    /// <summary>Waves for the race, used if this player is the first to enter it.</summary>
    [JsonPropertyName("dataLevel")]
    public string WavesJson { get; set; } = "";
}

/// <summary>Enters a race with the whole squad. Only its leader can do so.</summary>
public sealed class JoinSurvivalWithSquadRequest()
    : ClanRequest<JoinSurvivalRaceResponse>(ClanRequestType.JoinSurvivalWithSquad),
        IHasAccountSummary
{
    [JsonPropertyName("uf")]
    public AccountSummary? AccountSummary { get; set; }

    /// <inheritdoc cref="JoinSurvivalRaceRequest.WavesJson"/>
    [JsonPropertyName("dataLevel")]
    public string WavesJson { get; set; } = "";
}

public sealed class JoinSurvivalRaceResponse : ClanBaseResponse
{
    [JsonPropertyName("room")]
    public SurvivalRaceState Race { get; set; } = new();

    /// <summary>Id of the requesting player in the list.</summary>
    [JsonPropertyName("you")]
    public string OwnId { get; set; } = "";

    [JsonPropertyName("maxUser")]
    public int MaxRacerCount { get; set; }

    /// <summary>When the race will probably start, by its own clock.</summary>
    [JsonPropertyName("estBeginTime")]
    public long ExpectedStartTime { get; set; }

    /// <summary>Present time of the race's clock.</summary>
    [JsonPropertyName("time")]
    public long RaceTime { get; set; }

    /// <summary>Speed of the race's clock; 1 is real time.</summary>
    [JsonPropertyName("pace")]
    public double ClockSpeed { get; set; } = 1;
}

/// <summary>Reports that the player is connected and how far he is, and reads the state of the race.</summary>
public sealed class ReportSurvivalProgressRequest()
    : ClanRequest<ReportSurvivalProgressResponse>(ClanRequestType.ReportSurvivalProgress)
{
    [JsonPropertyName("roomId")]
    public string RaceId { get; set; } = "";

    [JsonPropertyName("wave")]
    public int Wave { get; set; }

    [JsonPropertyName("dead")]
    public bool IsDefeated { get; set; }

    [JsonPropertyName("dRes")]
    public DefeatReason DefeatReason { get; set; }

    /// <summary>Whether the player flies in the master league.</summary>
    [JsonPropertyName("master")]
    public bool IsInMasterLeague { get; set; }
}

public sealed class ReportSurvivalProgressResponse : ClanBaseResponse
{
    /// <summary>
    /// Null if the server does not know the race any more. <see cref="Outcome"/> then tells how it ended.
    /// </summary>
    [JsonPropertyName("room")]
    public SurvivalRaceState? Race { get; set; }

    [JsonPropertyName("outcome")]
    public MatchOutcome Outcome { get; set; }

    /// <summary>A trap that another player has just sent; null most of the time.</summary>
    [JsonPropertyName("trap")]
    public SurvivalTrap? Trap { get; set; }

    /// <summary>Place in the race of the player who sent the trap.</summary>
    [JsonPropertyName("trapTop")]
    public int TrapSenderPlace { get; set; }

    /// <summary>Present time of the race's clock.</summary>
    [JsonPropertyName("time")]
    public long RaceTime { get; set; }
}

/// <summary>Sends a trap to another player of the race, whom the server chooses.</summary>
public sealed class SendSurvivalTrapRequest() : ClanRequest<SendSurvivalTrapResponse>(ClanRequestType.SendSurvivalTrap)
{
    [JsonPropertyName("roomId")]
    public string RaceId { get; set; } = "";

    [JsonPropertyName("trapId")]
    public int TrapKind { get; set; }
}

/// <summary>Tells whom the trap has hit.</summary>
public sealed class SendSurvivalTrapResponse : ClanBaseResponse
{
    [JsonPropertyName("victimName")]
    public string VictimName { get; set; } = "";

    [JsonPropertyName("victimTop")]
    public int VictimPlace { get; set; }

    [JsonPropertyName("trapId")]
    public int TrapKind { get; set; }
}

public sealed class LeaveSurvivalRaceRequest() : ClanRequest<ClanBaseResponse>(ClanRequestType.LeaveSurvivalRace)
{
    [JsonPropertyName("roomId")]
    public string RaceId { get; set; } = "";
}

/// <summary>Creates a squad, of which the player becomes the leader.</summary>
public sealed class CreateSquadRequest() : SurvivalEntryRequest<SquadResponse>(ClanRequestType.CreateSquad)
{
    /// <summary>Squad that has finished a race and wants to meet again; 0 for a new one.</summary>
    [JsonPropertyName("squadId")]
    public int SquadId { get; set; }
}

/// <summary>Joins the squad with this number.</summary>
public sealed class JoinSquadRequest() : SurvivalEntryRequest<SquadResponse>(ClanRequestType.JoinSquad)
{
    [JsonPropertyName("squadId")]
    public int SquadId { get; set; }
}

/// <summary>Reports that the player is still waiting in his squad.</summary>
public sealed class StayInSquadRequest() : ClanRequest<SquadResponse>(ClanRequestType.StayInSquad);

public sealed class SquadResponse : ClanBaseResponse
{
    /// <summary>Number by which other players find the squad.</summary>
    [JsonPropertyName("squadId")]
    public int SquadId { get; set; }

    [JsonPropertyName("squad")]
    public List<RacerInfo> Members { get; set; } = [];

    /// <summary>Set once the leader has entered a race with the whole squad.</summary>
    [JsonPropertyName("entered")]
    public JoinSurvivalRaceResponse? EnteredRace { get; set; }

    [JsonPropertyName("you")]
    public string OwnId { get; set; } = "";
}

public sealed class LeaveSquadRequest() : ClanRequest<ClanBaseResponse>(ClanRequestType.LeaveSquad);
