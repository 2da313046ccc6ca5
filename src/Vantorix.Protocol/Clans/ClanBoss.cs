namespace Vantorix.Protocol;

/// <summary>The boss that the members of a clan fight together.</summary>
public sealed class ClanBossInfo : SharedBossState
{
    /// <summary>Unique for each boss.</summary>
    public string bossId { get; set; } = "";
}

/// <summary>Damage done to the boss by a member, or by a whole clan.</summary>
public sealed class TopClanBossRecord
{
    public string userId { get; set; } = "";
    public string name { get; set; } = "";

    /// <summary>Avatar of the player, or emblem of the clan.</summary>
    public int avaOff { get; set; }

    public long score { get; set; }

    public bool isFighting { get; set; }
}

public sealed class ReadClanBossConfigRequest()
    : ClanRequest<ReadClanBossConfigResponse>(ClanRequestType.READ_CLAN_BOSS_CONFIG);

public sealed class ReadClanBossConfigResponse : ClanBaseResponse
{
    public ClanBossInfo boss { get; set; } = new();
    public int remainFree { get; set; }

    /// <summary>Whether one more fight against this boss can be had for watching a video.</summary>
    public bool canWatch { get; set; }

    /// <summary>Whether the player may choose the hour at which the boss appears.</summary>
    public bool isLeading { get; set; }

    public long score { get; set; }

    /// <summary>Members who have fought the boss, best first.</summary>
    public List<TopClanBossRecord> records { get; set; } = [];
}

public sealed class ReadTopClanBossRequest() : ClanRequest<ReadTopClanBossResponse>(ClanRequestType.READ_TOP_CLAN_BOSS);

public sealed class ReadTopClanBossResponse : ClanBaseResponse
{
    public List<TopClanBossRecord> clans { get; set; } = [];
}

/// <summary>Sets the hour at which the next boss and all later ones appear.</summary>
public sealed class ModifyClanBossRequest() : ClanRequest<ClanBaseResponse>(ClanRequestType.MODIFY_CLAN_BOSS)
{
    /// <summary>Hour in UTC, 0 to 23.</summary>
    public int hour { get; set; }
}

/// <summary>How a fight is paid for.</summary>
public enum ClanBossEntry
{
    Free = 0,
    Video = 1,
    Crystal = 2,
}

public sealed class JoinClanBossRequest() : ClanRequest<JoinClanBossResponse>(ClanRequestType.JOIN_CLAN_BOSS)
{
    public ClanBossEntry entry { get; set; }
}

public sealed class JoinClanBossResponse : ClanBaseResponse
{
    /// <summary>Current state of the boss.</summary>
    public ClanBossInfo boss { get; set; } = new();

    /// <summary>Number of the member's fight, to be sent back with its damage.</summary>
    public int fight { get; set; }
}

/// <summary>Reports the damage of a fight. Resent until acknowledged; the server counts it once.</summary>
public sealed class DamageClanBossRequest() : ClanRequest<ClanBaseResponse>(ClanRequestType.DAMAGE_CLAN_BOSS)
{
    public string bossId { get; set; } = "";
    public int fight { get; set; }
    public long damage { get; set; }

    /// <summary>Whether the battle never started. The server then gives the entry back.</summary>
    public bool isUnflown { get; set; }
}
