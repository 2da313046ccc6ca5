using System.ComponentModel.DataAnnotations;
using System.Text.Json.Serialization;

namespace Vantorix.Protocol;

/// <summary>Changes to the waves for players of one skill group; 0 changes nothing.</summary>
public sealed class SkillGroupDifficulty
{
    /// <summary>Health in percent.</summary>
    [JsonPropertyName("hp")]
    [Range(-90, 1000)]
    public int HealthPercent { get; set; }

    [JsonPropertyName("speedBulletChange")]
    [Range(-3, 5)]
    public float BulletSpeedChange { get; set; }

    [JsonPropertyName("durationJumChange")]
    [Range(-0.9, 5)]
    public float JumpDurationChange { get; set; }

    /// <summary>In percent, but never more than one second faster.</summary>
    [JsonPropertyName("timeLoopFireChange")]
    [Range(-90, 500)]
    public int FireIntervalChangePercent { get; set; }

    [JsonPropertyName("fireRate")]
    [Range(0, 100)]
    public int ShooterPercent { get; set; }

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

public sealed class LevelRangeDifficulty
{
    /// <summary>By skill, best players first.</summary>
    [JsonPropertyName("data")]
    [Required, MinLength(1)]
    public List<SkillGroupDifficulty> BySkillGroup { get; set; } = [];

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
