namespace Vantorix.Protocol;

/// <summary>Kinds of online survival races.</summary>
public enum PvPSurvivalType
{
    Survival30 = 0,
    Survival100 = 1,
    SurvivalSquad = 2,
}

public enum RoomStatus
{
    WAITING = 0,
    PLAYING = 1,
    FINISHED = 2,
}

/// <summary>Why a player is out of a survival race.</summary>
public enum DeadReason
{
    NONE = 0,
    WASTED = 1,
    KILLED_BY_OTHERS = 2,
    TOO_SLOW = 3,
}

/// <summary>A player in a race. A player without a squad is a squad of one.</summary>
public sealed class PvPSurvivalUser
{
    public string id { get; set; } = "";
    public string name { get; set; } = "";
    public int ava { get; set; }

    /// <summary>Country code.</summary>
    public string cc { get; set; } = "";
    public int wave { get; set; }
    public bool dead { get; set; }
    public DeadReason dRes { get; set; }

    /// <summary>Id and name of the player whose trap defeated this one, if any.</summary>
    public string kId { get; set; } = "";
    public string kN { get; set; } = "";

    /// <summary>Number of the squad, and whether the player leads it.</summary>
    public int tId { get; set; }
    public bool tLd { get; set; }
}

/// <summary>A race as its players see it. All times are in milliseconds of the race's own clock.</summary>
public sealed class PvPSurvivalRoom
{
    public string roomId { get; set; } = "";
    public PvPSurvivalType type { get; set; }
    public RoomStatus roomStatus { get; set; }

    /// <summary>When the battle is loaded; 0 while the race still takes players.</summary>
    public long beginTime { get; set; }

    /// <summary>Start of the first wave.</summary>
    public long takeOff { get; set; }

    /// <summary>
    /// Best first: players who are still flying, then the defeated ones, latest first. Squads are ranked by their best
    /// player.
    /// </summary>
    public List<PvPSurvivalUser> users { get; set; } = [];
    public int alive { get; set; }

    /// <summary>Wave that all players must have reached by <see cref="restrictTime"/>; 1 is the start.</summary>
    public int restrictWave { get; set; }
    public long restrictTime { get; set; }

    /// <summary>Waves of the race as JSON; only sent to players who enter it.</summary>
    public string dataLevel { get; set; } = "";
}

public sealed class PvPSurvivalTrap
{
    public string id { get; set; } = "";
    public string name { get; set; } = "";

    /// <summary>1 to 10.</summary>
    public int trapId { get; set; }
}
