namespace Vantorix.Protocol;

/// <summary>The boss that all players of the world fight together.</summary>
public sealed class WorldBossConfig : SharedBossState
{
    /// <summary>What a point of damage in the battle counts: a first fight earns a first prize, and some twenty good ones all of them.</summary>
    public const long Worth = 20;

    /// <summary>Another one for each boss.</summary>
    public int id { get; set; }

    /// <summary>Players who have hurt it, as long as it can be fought.</summary>
    public int userCount { get; set; }

    /// <summary>Once it has fallen: one of those who fought it, drawn by luck. Empty for nobody.</summary>
    public string luckyId { get; set; } = "";
    public string luckyName { get; set; } = "";
}

/// <summary>What a player has done to the boss.</summary>
public sealed class WorldBossUser
{
    public string id { get; set; } = "";
    public string name { get; set; } = "";
    public int avaOff { get; set; }
    public long totalDamage { get; set; }
}

public sealed class ReadWorldBossConfigRequest() : BaseRequest(KorvoRequestType.READ_WORLD_BOSS_CONFIG);

public sealed class ReadWorldBossConfigResponse : BaseResponse
{
    public WorldBossConfig boss { get; set; } = new();

    /// <summary>The asker's own, and his place; 0 before his first fight.</summary>
    public long totalDamage { get; set; }
    public int rank { get; set; }

    /// <summary>The boss that he fought last, if it was an earlier one, and what he dealt it.</summary>
    public int lastBoss { get; set; }
    public long lastDamage { get; set; }

    /// <summary>The best players, the best first.</summary>
    public List<WorldBossUser> records { get; set; } = [];
}

/// <summary>A fight begins.</summary>
public sealed class JoinWorldBossRequest() : BaseRequest(KorvoRequestType.JOIN_WORLD_BOSS)
{
    public string name { get; set; } = "";
    public int avaOff { get; set; }
}

public sealed class JoinWorldBossResponse : BaseResponse
{
    public WorldBossConfig boss { get; set; } = new();

    /// <summary>The number of the player's fight, for the report.</summary>
    public int fight { get; set; }
}

/// <summary>Told again until it was heard; it counts once.</summary>
public sealed class DamageWorldBossRequest() : BaseRequest(KorvoRequestType.DAMAGE_WORLD_BOSS)
{
    public int bossId { get; set; }
    public int fight { get; set; }
    public long damage { get; set; }
}
