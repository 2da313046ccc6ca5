using System.Text.Json.Serialization;

namespace Vantorix.Protocol;

/// <summary>The boss that the members of a clan fight together.</summary>
public sealed class ClanBossInfo : SharedBossState
{
    /// <summary>Unique for each boss.</summary>
    [JsonPropertyName("bossId")]
    public string BossId { get; set; } = "";
}

/// <summary>Damage done to a clan's boss: by one of its members, or by the whole clan.</summary>
public sealed class ClanBossScore
{
    /// <summary>Empty for a clan.</summary>
    [JsonPropertyName("userId")]
    public string PlayerId { get; set; } = "";

    [JsonPropertyName("name")]
    public string Name { get; set; } = "";

    /// <summary>Avatar of the player, or emblem of the clan.</summary>
    [JsonPropertyName("avaOff")]
    public int AvatarOrEmblem { get; set; }

    [JsonPropertyName("score")]
    public long Damage { get; set; }

    /// <summary>Whether the member is fighting the boss at the moment.</summary>
    [JsonPropertyName("isFighting")]
    public bool IsFighting { get; set; }
}

/// <summary>Reads the state of the clan's boss, and what the members have done to it.</summary>
public sealed class ReadClanBossRequest() : ClanRequest<ReadClanBossResponse>(ClanRequestType.ReadClanBoss);

public sealed class ReadClanBossResponse : ClanBaseResponse
{
    [JsonPropertyName("boss")]
    public ClanBossInfo Boss { get; set; } = new();

    /// <summary>Fights that cost nothing. Each member has a few against every boss.</summary>
    [JsonPropertyName("remainFree")]
    public int FreeFightsLeft { get; set; }

    /// <summary>Whether the player can still get the extra fight that the game offers after the free ones.</summary>
    [JsonPropertyName("canWatch")]
    public bool CanGetFreeFight { get; set; }

    /// <summary>Whether the player may choose the hour at which the boss appears.</summary>
    [JsonPropertyName("isLeading")]
    public bool CanChooseHour { get; set; }

    [JsonPropertyName("score")]
    public long OwnDamage { get; set; }

    /// <summary>Members who have fought the boss, best first.</summary>
    [JsonPropertyName("records")]
    public List<ClanBossScore> MemberScores { get; set; } = [];
}

/// <summary>Compares the damage that the best clans have done to their present bosses.</summary>
public sealed class ReadClanBossLeaderboardRequest()
    : ClanRequest<ReadClanBossLeaderboardResponse>(ClanRequestType.ReadClanBossLeaderboard);

public sealed class ReadClanBossLeaderboardResponse : ClanBaseResponse
{
    /// <summary>Best first.</summary>
    [JsonPropertyName("clans")]
    public List<ClanBossScore> ClanScores { get; set; } = [];
}

/// <summary>Sets the hour at which the next boss and all later ones appear.</summary>
public sealed class SetClanBossHourRequest() : ClanRequest<ClanBaseResponse>(ClanRequestType.SetClanBossHour)
{
    /// <summary>Hour in UTC, 0 to 23.</summary>
    [JsonPropertyName("hour")]
    public int UtcHour { get; set; }
}

/// <summary>How a fight is paid for.</summary>
public enum ClanBossEntry
{
    /// <summary>One of the free fights that each member has against every boss.</summary>
    Free = 0,

    /// <summary>The extra fight after them, which also costs nothing.</summary>
    FreeReward = 1,
    Crystal = 2,
}

/// <summary>Starts a fight.</summary>
public sealed class StartClanBossFightRequest()
    : ClanRequest<StartClanBossFightResponse>(ClanRequestType.StartClanBossFight)
{
    [JsonPropertyName("entry")]
    public ClanBossEntry Entry { get; set; }
}

public sealed class StartClanBossFightResponse : ClanBaseResponse
{
    [JsonPropertyName("boss")]
    public ClanBossInfo Boss { get; set; } = new();

    /// <summary>Number of the member's fight, to be sent back with its damage.</summary>
    [JsonPropertyName("fight")]
    public int FightNumber { get; set; }
}

/// <summary>Reports the damage of a fight. Resent until acknowledged; the server counts it once.</summary>
public sealed class ReportClanBossDamageRequest() : ClanRequest<ClanBaseResponse>(ClanRequestType.ReportClanBossDamage)
{
    [JsonPropertyName("bossId")]
    public string BossId { get; set; } = "";

    [JsonPropertyName("fight")]
    public int FightNumber { get; set; }

    [JsonPropertyName("damage")]
    public long Damage { get; set; }

    /// <summary>Whether the battle never started. The server then gives the entry back.</summary>
    [JsonPropertyName("isUnflown")]
    public bool HasNotStarted { get; set; }
}
