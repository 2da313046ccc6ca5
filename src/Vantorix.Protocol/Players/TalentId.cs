/*
 * Numbers the talents from 0 to 12 without gaps and pins an upper-case JSON name to each.
 * Serialization as strings uses these names, otherwise the number counts, so changing either
 * breaks data exchanged in that form.
 */
using System.Text.Json.Serialization;

namespace Vantorix.Protocol;

/// <summary>Permanent bonuses that the player draws for gold. Most of them extend or strengthen something.</summary>
public enum TalentId
{
    [JsonStringEnumMemberName("SUPER_TIME")]
    SuperTime = 0,

    [JsonStringEnumMemberName("SHIELD_TIME")]
    ShieldTime = 1,

    [JsonStringEnumMemberName("BOMB_DAMAGE")]
    BombDamage = 2,

    [JsonStringEnumMemberName("DAMAGE")]
    Damage = 3,

    [JsonStringEnumMemberName("SLOW_ENEMY")]
    SlowEnemies = 4,

    [JsonStringEnumMemberName("SLOW_BULLET")]
    SlowBullets = 5,

    [JsonStringEnumMemberName("QUEST_ITEM")]
    QuestItem = 6,

    [JsonStringEnumMemberName("LUCKY_SHIP")]
    LuckyShip = 7,

    [JsonStringEnumMemberName("DRONE_TIME")]
    DroneTime = 8,

    [JsonStringEnumMemberName("DRONE_DAMAGE")]
    DroneDamage = 9,

    [JsonStringEnumMemberName("EVOLVE_TIME")]
    EvolveTime = 10,

    /// <summary>
    /// Here the JSON name is not just the C# name in capitals, so it cannot be derived.
    /// </summary>
    [JsonStringEnumMemberName("STONE_RATE")]
    StoneDrop = 11,

    [JsonStringEnumMemberName("POWER_UP")]
    PowerUp = 12,
}
