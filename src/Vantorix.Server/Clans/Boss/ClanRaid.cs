using System.Text.Json.Serialization;

namespace Vantorix.Server;

/// <summary>The current boss of a clan.</summary>
public sealed class ClanRaid
{
    [JsonPropertyName("number")]
    public int Number;

    /// <summary>
    /// When the boss appears, when it leaves, when it was defeated (0 if it was not), and when the next one appears.
    /// </summary>
    [JsonPropertyName("begin")]
    public long BeginTime;

    [JsonPropertyName("end")]
    public long EndTime;

    [JsonPropertyName("beaten")]
    public long DefeatTime;

    [JsonPropertyName("next")]
    public long NextBossTime;

    /// <summary>Full health, and the damage done by real players.</summary>
    [JsonPropertyName("total")]
    public long StartHp;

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

        /// <summary>Entries by kind, number of all fights, and the last one that was reported.</summary>
        [JsonPropertyName("entries")]
        public int[] FightsByEntry = new int[3];

        [JsonPropertyName("fights")]
        public int FightCount;

        [JsonPropertyName("told")]
        public int LastReportedFight;

        /// <summary>How the last fight was paid for.</summary>
        [JsonPropertyName("last")]
        public ClanBossEntry LastEntry;

        [JsonPropertyName("isPaid")]
        public bool IsAwardPaid;
    }
}
