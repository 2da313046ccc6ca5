using System.Text.Json.Serialization;

namespace Vantorix.Protocol;

/// <summary>Kinds of survival races, in which the last player who is still flying wins.</summary>
public enum SurvivalRaceKind
{
    /// <summary>For 30 players.</summary>
    Survival30 = 0,

    /// <summary>For 100 players.</summary>
    Survival100 = 1,

    /// <summary>For teams of up to four.</summary>
    SurvivalSquad = 2,
}

public enum SurvivalRacePhase
{
    Waiting = 0,
    Playing = 1,
    Finished = 2,
}

/// <summary>Why a player is out of a survival race.</summary>
public enum DefeatReason
{
    None = 0,

    /// <summary>He has lost his ship, or left the race.</summary>
    ShipLost = 1,
    KilledByTrap = 2,

    /// <summary>He has not reached the required wave in time.</summary>
    TooSlow = 3,
}

/// <summary>A player in a race. A player without a squad is a squad of one.</summary>
public sealed class RacerInfo
{
    [JsonPropertyName("id")]
    public string PlayerId { get; set; } = "";

    [JsonPropertyName("name")]
    public string Name { get; set; } = "";

    [JsonPropertyName("ava")]
    public int Avatar { get; set; }

    [JsonPropertyName("cc")]
    public string CountryCode { get; set; } = "";

    [JsonPropertyName("wave")]
    public int Wave { get; set; }

    [JsonPropertyName("dead")]
    public bool IsDefeated { get; set; }

    [JsonPropertyName("dRes")]
    public DefeatReason DefeatReason { get; set; }

    /// <summary>The player whose trap defeated this one; empty for nobody.</summary>
    [JsonPropertyName("kId")]
    public string TrapSenderId { get; set; } = "";

    [JsonPropertyName("kN")]
    public string TrapSenderName { get; set; } = "";

    [JsonPropertyName("tId")]
    public int SquadId { get; set; }

    [JsonPropertyName("tLd")]
    public bool IsSquadLeader { get; set; }
}

/// <summary>A race as its players see it. All times are in milliseconds of the race's own clock.</summary>
public sealed class SurvivalRaceState
{
    [JsonPropertyName("roomId")]
    public string Id { get; set; } = "";

    [JsonPropertyName("type")]
    public SurvivalRaceKind Kind { get; set; }

    [JsonPropertyName("roomStatus")]
    public SurvivalRacePhase Phase { get; set; }

    /// <summary>When the battle is loaded; 0 while the race still takes players.</summary>
    [JsonPropertyName("beginTime")]
    public long BattleLoadTime { get; set; }

    /// <summary>Start of the first wave.</summary>
    [JsonPropertyName("takeOff")]
    public long FirstWaveTime { get; set; }

    /// <summary>
    /// Best first: players who are still flying, then the defeated ones, latest first. Squads are ranked by their best
    /// player.
    /// </summary>
    [JsonPropertyName("users")]
    public List<RacerInfo> Racers { get; set; } = [];

    [JsonPropertyName("alive")]
    public int FlyingCount { get; set; }

    /// <summary>
    /// Wave that all players must have reached by <see cref="RequiredWaveTime"/>. Up to 1, nothing is required yet.
    /// </summary>
    [JsonPropertyName("restrictWave")]
    public int RequiredWave { get; set; }

    [JsonPropertyName("restrictTime")]
    public long RequiredWaveTime { get; set; }

    /// <summary>Waves of the race as JSON; only sent to players who enter it.</summary>
    [JsonPropertyName("dataLevel")]
    public string WavesJson { get; set; } = "";
}

/// <summary>A trap that one player has sent to another.</summary>
public sealed class SurvivalTrap
{
    [JsonPropertyName("id")]
    public string SenderId { get; set; } = "";

    [JsonPropertyName("name")]
    public string SenderName { get; set; } = "";

    /// <summary>1 to 10.</summary>
    [JsonPropertyName("trapId")]
    public int TrapKind { get; set; }
}
