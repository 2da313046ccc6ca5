namespace Vantorix.Protocol;

/// <summary>The kinds of online survival.</summary>
public enum PvPSurvivalType { Survival30 = 0, Survival100 = 1, SurvivalSquad = 2 }

public enum RoomStatus { WAITING = 0, PLAYING = 1, FINISHED = 2 }

/// <summary>Why a player is out of a survival race.</summary>
public enum DeadReason { NONE = 0, WASTED = 1, KILLED_BY_OTHERS = 2, TOO_SLOW = 3 }

/// <summary>Somebody in a race. Who flies alone is a squad of one.</summary>
public sealed class PvPSurvivalUser
{
    public string id { get; set; } = "";
    public string name { get; set; } = "";
    public int ava { get; set; }

    /// <summary>His country.</summary>
    public string cc { get; set; } = "";
    public int wave { get; set; }
    public bool dead { get; set; }
    public DeadReason dRes { get; set; }

    /// <summary>Whose trap he fell to, if it was one.</summary>
    public string kId { get; set; } = "";
    public string kN { get; set; } = "";

    /// <summary>The squad that he flies for, and whether he leads it.</summary>
    public int tId { get; set; }
    public bool tLd { get; set; }
}

/// <summary>A race as its players see it. All times are its own milliseconds.</summary>
public sealed class PvPSurvivalRoom
{
    public string roomId { get; set; } = "";
    public PvPSurvivalType type { get; set; }
    public RoomStatus roomStatus { get; set; }

    /// <summary>When the battle is loaded; 0 while places are free.</summary>
    public long beginTime { get; set; }

    /// <summary>When the first wave comes.</summary>
    public long takeOff { get; set; }

    /// <summary>The best first: who still flies, then the fallen, the latest first. Squads are placed by their best.</summary>
    public List<PvPSurvivalUser> users { get; set; } = [];
    public int alive { get; set; }

    /// <summary>The wave that all must have reached by then. 1 is the start.</summary>
    public int restrictWave { get; set; }
    public long restrictTime { get; set; }

    /// <summary>The waves that all fly; told to who enters.</summary>
    public string dataLevel { get; set; } = "";
}

public sealed class PvPSurvivalTrap
{
    public string id { get; set; } = "";
    public string name { get; set; } = "";

    /// <summary>1 to 10.</summary>
    public int trapId { get; set; }
}
