namespace Vantorix.Protocol;

/// <summary>The boss that all players of the world fight together.</summary>
public sealed class WorldBossConfig : SharedBossState
{
    /// <summary>
    /// Points for each point of damage in the battle. With this factor a first fight earns the first prize, and about
    /// twenty good fights earn all of them.
    /// </summary>
    public const long Worth = 20;

    /// <summary>Unique for each boss.</summary>
    public int id { get; set; }

    /// <summary>Number of players who have damaged the boss; 0 once it cannot be fought any more.</summary>
    public int userCount { get; set; }

    /// <summary>
    /// One of the players who fought the boss, drawn at random when it is defeated; empty for nobody.
    /// </summary>
    public string luckyId { get; set; } = "";
    public string luckyName { get; set; } = "";
}

/// <summary>Damage that a player has done to the boss.</summary>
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

    /// <summary>The player's own damage and place; 0 before his first fight.</summary>
    public long totalDamage { get; set; }
    public int rank { get; set; }

    /// <summary>The boss that the player fought last, if it was an earlier one, and his damage to it.</summary>
    public int lastBoss { get; set; }
    public long lastDamage { get; set; }

    /// <summary>Best first.</summary>
    public List<WorldBossUser> records { get; set; } = [];
}

/// <summary>Starts a fight.</summary>
public sealed class JoinWorldBossRequest() : BaseRequest(KorvoRequestType.JOIN_WORLD_BOSS)
{
    public string name { get; set; } = "";
    public int avaOff { get; set; }
}

public sealed class JoinWorldBossResponse : BaseResponse
{
    public WorldBossConfig boss { get; set; } = new();

    /// <summary>Number of the player's fight, to be sent back with its damage.</summary>
    public int fight { get; set; }
}

/// <summary>Reports the damage of a fight. Resent until acknowledged; the server counts it once.</summary>
public sealed class DamageWorldBossRequest() : BaseRequest(KorvoRequestType.DAMAGE_WORLD_BOSS)
{
    public int bossId { get; set; }
    public int fight { get; set; }
    public long damage { get; set; }
}
