namespace Vantorix.Game;

/// <summary>How waves change for players of one skill; 0 changes nothing.</summary>
public sealed class DataConfigLevelofDefficult
{
    /// <summary>In a hundred.</summary>
    public int hp { get; set; }
    public float speedBulletChange { get; set; }
    public float durationJumChange { get; set; }

    /// <summary>In a hundred, and never more than a second faster.</summary>
    public int timeLoopFireChange { get; set; }
    public int fireRate { get; set; }
    public int timeMoveChange { get; set; }

    /// <summary>A boss's health, in a hundredth of its own.</summary>
    public int hpBoss { get; set; }

    /// <summary>The same of how fast he acts, and of his bullets' speed.</summary>
    public int paceBoss { get; set; }
}

public sealed class DataConfigLevel
{
    /// <summary>By skill, the best players first.</summary>
    public List<DataConfigLevelofDefficult> data { get; set; } = [];
    public int startLevel { get; set; }
    public int endLevel { get; set; }
}

/// <summary>The campaign's difficulty by the player's skill, as the remote configuration may replace it.</summary>
public sealed class PackDataConfig
{
    public List<DataConfigLevel> PackData { get; set; } = [];

    /// <summary>The first span that holds the level, else the first of all.</summary>
    public DataConfigLevelofDefficult For(int level, UserSkill skill)
    {
        DataConfigLevel span = PackData.Find(pack => pack.startLevel <= level && level <= pack.endLevel) ?? PackData[0];
        return span.data[Math.Clamp((int)skill, 1, span.data.Count) - 1];
    }

    public static PackDataConfig Default => new() { PackData = [Span(0, 50, 40, 20), Span(51, 100, 30, 15), Span(101, 160, 25, 15)] };

    static DataConfigLevel Span(int from, int to, int best, int good) => new()
    {
        startLevel = from,
        endLevel = to,
        data =
        [
            new() { hp = best, speedBulletChange = 1, durationJumChange = -0.2f, timeLoopFireChange = -20, fireRate = 100 },
            new() { hp = good, speedBulletChange = 0.5f, durationJumChange = -0.1f, fireRate = 100 },
            new() { fireRate = 100 },
            new() { speedBulletChange = -0.5f, durationJumChange = 0.1f, fireRate = 80, timeMoveChange = 15 },
            new() { speedBulletChange = -1, durationJumChange = 0.2f, fireRate = 60, timeMoveChange = 30 },
        ],
    };
}

public partial class GAMESTATE
{
    public static PackDataConfig dataConfig = PackDataConfig.Default;
}
