using System.Text.Json.Serialization;

namespace Vantorix.Server;

/// <summary>The current boss of a clan. Times are in milliseconds since 1970.</summary>
[StoredAs("ClanRaid")]
public sealed class ClanBoss
{
    [JsonPropertyName("number")]
    public int Number;

    /// <summary>When the boss appears.</summary>
    [JsonPropertyName("begin")]
    public long StartTime;

    /// <summary>When the boss leaves if it is not defeated.</summary>
    [JsonPropertyName("end")]
    public long EndTime;

    /// <summary>0 while the boss is not defeated.</summary>
    [JsonPropertyName("beaten")]
    public long DefeatTime;

    /// <summary>When the next boss appears.</summary>
    [JsonPropertyName("next")]
    public long NextBossTime;

    [JsonPropertyName("total")]
    public long StartHealth;

    /// <summary>Damage done by real players. That of simulated members is calculated whenever it is needed.</summary>
    [JsonPropertyName("dealt")]
    public long RealPlayerDamage;

    /// <summary>Damage expected from each member. Adjusted after every boss to what they have really done.</summary>
    [JsonPropertyName("strength")]
    public long ExpectedDamagePerMember;

    [JsonPropertyName("fighters")]
    public Dictionary<string, Fighter> Fighters = [];

    public sealed class Fighter
    {
        [JsonPropertyName("score")]
        public long Damage;

        [JsonPropertyName("since")]
        public long LastFightStart;

        /// <summary>Number of fights by <see cref="ClanBossEntry"/>.</summary>
        [JsonPropertyName("entries")]
        public int[] FightsByEntry = new int[Enum.GetValues<ClanBossEntry>().Length];

        [JsonPropertyName("fights")]
        public int FightCount;

        /// <summary>Number of the last fight whose damage was reported, from 1.</summary>
        [JsonPropertyName("told")]
        public int LastReportedFight;

        /// <summary>How the last fight was paid for.</summary>
        [JsonPropertyName("last")]
        public ClanBossEntry LastEntry;

        [JsonPropertyName("isPaid")]
        public bool IsAwardPaid;
    }
}
