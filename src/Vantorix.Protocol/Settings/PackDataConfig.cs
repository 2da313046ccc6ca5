using System.ComponentModel.DataAnnotations;

namespace Vantorix.Protocol;

/// <summary>How waves change for players of one skill; 0 changes nothing.</summary>
public sealed class DataConfigLevelofDefficult
{
    /// <summary>In a hundred.</summary>
    [Range(-90, 1000)]
    public int hp { get; set; }
    [Range(-3, 5)]
    public float speedBulletChange { get; set; }
    [Range(-0.9, 5)]
    public float durationJumChange { get; set; }

    /// <summary>In a hundred, and never more than a second faster.</summary>
    [Range(-90, 500)]
    public int timeLoopFireChange { get; set; }
    [Range(0, 100)]
    public int fireRate { get; set; }
    [Range(-90, 500)]
    public int timeMoveChange { get; set; }

    /// <summary>A boss's health, in a hundredth of its own.</summary>
    [Range(0, 1000)]
    public int hpBoss { get; set; }

    /// <summary>The same of how fast he acts, and of his bullets' speed.</summary>
    [Range(0, 300)]
    public int paceBoss { get; set; }
}

public sealed class DataConfigLevel
{
    /// <summary>By skill, the best players first.</summary>
    [Required, MinLength(1)]
    public List<DataConfigLevelofDefficult> data { get; set; } = [];
    public int startLevel { get; set; }
    public int endLevel { get; set; }
}

/// <summary>The campaign's difficulty by the player's skill: spans of levels, the first that holds a level counts.</summary>
public sealed class PackDataConfig
{
    [Required, MinLength(1)]
    public List<DataConfigLevel> PackData { get; set; } = [];
}
