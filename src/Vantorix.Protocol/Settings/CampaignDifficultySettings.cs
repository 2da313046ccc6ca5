using System.ComponentModel.DataAnnotations;
using System.Text.Json.Serialization;

namespace Vantorix.Protocol;

/// <summary>
/// How enemies and bosses differ from normal, for example for players of one skill group. A value of 0 stands for
/// normal everywhere, even where it would mean none, as with a percentage of shots.
/// </summary>
public sealed class EnemyAdjustments
{
    /// <summary>Additional health of enemies in percent; negative for less.</summary>
    [JsonPropertyName("hp")]
    [Range(-90, 1000)]
    public int HealthChangePercent { get; set; }

    /// <summary>Added to the speed of enemy bullets.</summary>
    [JsonPropertyName("speedBulletChange")]
    [Range(-3, 5)]
    public float BulletSpeedChange { get; set; }

    /// <summary>Seconds by which an enemy's jump at the ship takes longer.</summary>
    [JsonPropertyName("durationJumChange")]
    [Range(-0.9, 5)]
    public float JumpDurationChange { get; set; }

    /// <summary>
    /// Percentage by which the pause between an enemy's shots is longer. It is never shortened by more than a second.
    /// </summary>
    [JsonPropertyName("timeLoopFireChange")]
    [Range(-90, 500)]
    public int FireIntervalChangePercent { get; set; }

    /// <summary>Percentage of an enemy's due shots that are really fired.</summary>
    [JsonPropertyName("fireRate")]
    [Range(0, 100)]
    public int FiredShotPercent { get; set; }

    /// <summary>Percentage by which enemies take longer to fly to their places.</summary>
    [JsonPropertyName("timeMoveChange")]
    [Range(-90, 500)]
    public int MoveTimeChangePercent { get; set; }

    /// <summary>Health of a boss, in percent of its normal health.</summary>
    [JsonPropertyName("hpBoss")]
    [Range(0, 1000)]
    public int BossHealthPercent { get; set; }

    /// <summary>Speed of a boss's actions and bullets, in percent of normal.</summary>
    [JsonPropertyName("paceBoss")]
    [Range(0, 300)]
    public int BossSpeedPercent { get; set; }
}

/// <summary>The difficulty of some successive levels.</summary>
public sealed class LevelRangeDifficulty
{
    /// <summary>One for each skill group, best players first.</summary>
    [JsonPropertyName("data")]
    [Required, MinLength(1)]
    public List<EnemyAdjustments> BySkillGroup { get; set; } = [];

    [JsonPropertyName("startLevel")]
    public int FirstLevel { get; set; }

    [JsonPropertyName("endLevel")]
    public int LastLevel { get; set; }
}

/// <summary>
/// Difficulty of the campaign by player skill, in ranges of levels. The first range that includes a level applies.
/// </summary>
public sealed class CampaignDifficultySettings
{
    [JsonPropertyName("PackData")]
    [Required, MinLength(1)]
    public List<LevelRangeDifficulty> LevelRanges { get; set; } = [];
}
