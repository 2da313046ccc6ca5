using System.Text.Json.Serialization;

namespace Vantorix.Protocol;

/// <summary>The boss that all players of the world fight together.</summary>
public sealed class WorldBoss : SharedBossState
{
    /// <summary>
    /// Factor between the damage in a battle and that to the boss of the whole world. With it, a first fight earns the
    /// first prize, and about twenty good fights earn all of them.
    /// </summary>
    public const long DamageFactor = 20;

    /// <summary>Unique for each boss.</summary>
    [JsonPropertyName("id")]
    public int Id { get; set; }

    /// <summary>Number of players who have damaged the boss; 0 once it cannot be fought any more.</summary>
    [JsonPropertyName("userCount")]
    public int FighterCount { get; set; }

    /// <summary>
    /// One of the players who fought the boss, drawn at random when it is defeated; empty for nobody.
    /// </summary>
    [JsonPropertyName("luckyId")]
    public string LuckyPlayerId { get; set; } = "";

    [JsonPropertyName("luckyName")]
    public string LuckyPlayerName { get; set; } = "";
}

/// <summary>Damage that a player has done to the boss.</summary>
public sealed class WorldBossScore
{
    [JsonPropertyName("id")]
    public string PlayerId { get; set; } = "";

    [JsonPropertyName("name")]
    public string Name { get; set; } = "";

    [JsonPropertyName("avaOff")]
    public int Avatar { get; set; }

    [JsonPropertyName("totalDamage")]
    public long TotalDamage { get; set; }
}

/// <summary>Reads the state of the boss, the best players, and the player's own damage.</summary>
public sealed class ReadWorldBossRequest() : BaseRequest(GameRequestType.ReadWorldBoss);

public sealed class ReadWorldBossResponse : BaseResponse
{
    [JsonPropertyName("boss")]
    public WorldBoss Boss { get; set; } = new();

    [JsonPropertyName("totalDamage")]
    public long OwnDamage { get; set; }

    /// <summary>0 before the player's first fight.</summary>
    [JsonPropertyName("rank")]
    public int OwnPlace { get; set; }

    /// <summary>The boss that the player fought last; 0 if it is the present one.</summary>
    [JsonPropertyName("lastBoss")]
    public int LastBossId { get; set; }

    /// <summary>The player's damage to that boss.</summary>
    [JsonPropertyName("lastDamage")]
    public long LastDamage { get; set; }

    /// <summary>Best first.</summary>
    [JsonPropertyName("records")]
    public List<WorldBossScore> TopScores { get; set; } = [];
}

/// <summary>Starts a fight.</summary>
public sealed class StartWorldBossFightRequest() : BaseRequest(GameRequestType.StartWorldBossFight)
{
    [JsonPropertyName("name")]
    public string Name { get; set; } = "";

    [JsonPropertyName("avaOff")]
    public int Avatar { get; set; }
}

public sealed class StartWorldBossFightResponse : BaseResponse
{
    [JsonPropertyName("boss")]
    public WorldBoss Boss { get; set; } = new();

    /// <summary>Number of the player's fight, to be sent back with its damage.</summary>
    [JsonPropertyName("fight")]
    public int FightNumber { get; set; }
}

/// <summary>Reports the damage of a fight. Resent until acknowledged; the server counts it once.</summary>
public sealed class ReportWorldBossDamageRequest() : BaseRequest(GameRequestType.ReportWorldBossDamage)
{
    [JsonPropertyName("bossId")]
    public int BossId { get; set; }

    [JsonPropertyName("fight")]
    public int FightNumber { get; set; }

    [JsonPropertyName("damage")]
    public long Damage { get; set; }
}
