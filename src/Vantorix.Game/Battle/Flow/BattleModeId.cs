/*
 * Gives each battle mode an explicit number, so reordering the members does not change their
 * values.
 */
using System.Text.Json.Serialization;

namespace Vantorix.Game;

/// <summary>Identifies a <see cref="BattleMode"/>.</summary>
public enum BattleModeId
{
    Endless = 0,

    /// <summary>
    /// Where the enum is written to JSON as text, this name replaces Match.
    /// </summary>
    [JsonStringEnumMemberName("PVP")]
    Match = 1,
    Event = 2,
    Campaign = 3,
    Tournament = 4,
    BossCampaign = 5,
    BossWorld = 6,
    ClanBoss = 7,
    Survival = 8,
    HellMode = 9,
    DailyChallenge = 10,
    Terra = 11,
    Biotox = 12,
    Hydron = 13,
    Void = 14,
    Hellion = 15,
    MiniBoss = 16,
    BossRush = 17,
    UniverseX = 18,
    Guardian = 19,
    WaveRush = 20,
}
