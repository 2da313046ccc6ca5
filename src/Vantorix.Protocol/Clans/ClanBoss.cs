namespace Vantorix.Protocol;

/// <summary>The boss that a clan fights together.</summary>
public sealed class ClanBossInfo : SharedBossState
{
    /// <summary>Another one for each boss.</summary>
    public string bossId { get; set; } = "";
}

/// <summary>What a member, or a whole clan, has done to the boss.</summary>
public sealed class TopClanBossRecord
{
    public string userId { get; set; } = "";
    public string name { get; set; } = "";

    /// <summary>The player's picture, or the clan's emblem.</summary>
    public int avaOff { get; set; }

    public long score { get; set; }

    /// <summary>He fights at this moment.</summary>
    public bool isFighting { get; set; }
}

public sealed class ReadClanBossConfigRequest() : ClanRequest<ReadClanBossConfigResponse>(ClanRequestType.READ_CLAN_BOSS_CONFIG);

public sealed class ReadClanBossConfigResponse : ClanBaseResponse
{
    public ClanBossInfo boss { get; set; } = new();
    public int remainFree { get; set; }

    /// <summary>One more fight a boss for a video.</summary>
    public bool canWatch { get; set; }

    /// <summary>He may choose the hour.</summary>
    public bool isLeading { get; set; }

    public long score { get; set; }

    /// <summary>The members who have fought, the best first.</summary>
    public List<TopClanBossRecord> records { get; set; } = [];
}

public sealed class ReadTopClanBossRequest() : ClanRequest<ReadTopClanBossResponse>(ClanRequestType.READ_TOP_CLAN_BOSS);

public sealed class ReadTopClanBossResponse : ClanBaseResponse
{
    public List<TopClanBossRecord> clans { get; set; } = [];
}

/// <summary>From the next boss on they come at that hour.</summary>
public sealed class ModifyClanBossRequest() : ClanRequest<ClanBaseResponse>(ClanRequestType.MODIFY_CLAN_BOSS)
{
    /// <summary>In UTC.</summary>
    public int hour { get; set; }
}

/// <summary>How a fight is paid for.</summary>
public enum ClanBossEntry { Free = 0, Video = 1, Crystal = 2 }

public sealed class JoinClanBossRequest() : ClanRequest<JoinClanBossResponse>(ClanRequestType.JOIN_CLAN_BOSS)
{
    public ClanBossEntry entry { get; set; }
}

public sealed class JoinClanBossResponse : ClanBaseResponse
{
    /// <summary>The boss as it is now.</summary>
    public ClanBossInfo boss { get; set; } = new();

    /// <summary>The number of the member's fight, for the report.</summary>
    public int fight { get; set; }
}

/// <summary>Told again until it was heard; it counts once.</summary>
public sealed class DamageClanBossRequest() : ClanRequest<ClanBaseResponse>(ClanRequestType.DAMAGE_CLAN_BOSS)
{
    public string bossId { get; set; } = "";
    public int fight { get; set; }
    public long damage { get; set; }

    /// <summary>Its battle never stood: the entry comes back.</summary>
    public bool isUnflown { get; set; }
}
