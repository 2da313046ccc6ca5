using System.ComponentModel.DataAnnotations;

namespace Vantorix.Protocol;

/// <summary>Changes to the waves for players of one skill group; 0 changes nothing.</summary>
public sealed class DataConfigLevelofDefficult
{
    /// <summary>Health in percent.</summary>
    [Range(-90, 1000)]
    public int hp { get; set; }

    [Range(-3, 5)]
    public float speedBulletChange { get; set; }

    [Range(-0.9, 5)]
    public float durationJumChange { get; set; }

    /// <summary>In percent, but never more than one second faster.</summary>
    [Range(-90, 500)]
    public int timeLoopFireChange { get; set; }

    [Range(0, 100)]
    public int fireRate { get; set; }

    [Range(-90, 500)]
    public int timeMoveChange { get; set; }

    /// <summary>Health of a boss, in percent of its normal health.</summary>
    [Range(0, 1000)]
    public int hpBoss { get; set; }

    /// <summary>Speed of a boss's actions and bullets, in percent of normal.</summary>
    [Range(0, 300)]
    public int paceBoss { get; set; }
}

public sealed class DataConfigLevel
{
    /// <summary>By skill, best players first.</summary>
    [Required, MinLength(1)]
    public List<DataConfigLevelofDefficult> data { get; set; } = [];
    public int startLevel { get; set; }
    public int endLevel { get; set; }
}

/// <summary>
/// Difficulty of the campaign by player skill, in ranges of levels. The first range that includes a level applies.
/// </summary>
public sealed class PackDataConfig
{
    [Required, MinLength(1)]
    public List<DataConfigLevel> PackData { get; set; } = [];
}
