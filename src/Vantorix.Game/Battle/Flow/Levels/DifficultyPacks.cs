namespace Vantorix.Game;

/// <summary>The default difficulty settings of the campaign, and the lookup by level and player skill.</summary>
public static class DifficultyPacks
{
    public static CampaignDifficultySettings Default =>
        new()
        {
            LevelRanges =
            [
                CreateLevelRange(0, 50, 40, 20),
                CreateLevelRange(51, 100, 30, 15),
                CreateLevelRange(101, 160, 25, 15),
            ],
        };

    /// <summary>
    /// Returns the settings from the first range that contains the level, or from the first range of all if none does.
    /// </summary>
    public static SkillGroupDifficulty SettingsFor(this CampaignDifficultySettings packs, int level, PlayerSkill skill)
    {
        LevelRangeDifficulty span =
            packs.LevelRanges.Find(pack => pack.FirstLevel <= level && level <= pack.LastLevel) ?? packs.LevelRanges[0];
        return span.BySkillGroup[Math.Clamp((int)skill, 1, span.BySkillGroup.Count) - 1];
    }

    /// <summary>
    /// Creates the settings of a range of levels, one for each <see cref="PlayerSkill"/> from the best players to the
    /// weakest.
    /// </summary>
    static LevelRangeDifficulty CreateLevelRange(int startLevel, int endLevel, int expert2Hp, int expert1Hp) =>
        new()
        {
            FirstLevel = startLevel,
            LastLevel = endLevel,
            BySkillGroup =
            [
                new()
                {
                    HealthPercent = expert2Hp,
                    BulletSpeedChange = 1,
                    JumpDurationChange = -0.2f,
                    FireIntervalChangePercent = -20,
                    ShooterPercent = 100,
                },
                new()
                {
                    HealthPercent = expert1Hp,
                    BulletSpeedChange = 0.5f,
                    JumpDurationChange = -0.1f,
                    ShooterPercent = 100,
                },
                new() { ShooterPercent = 100 },
                new()
                {
                    BulletSpeedChange = -0.5f,
                    JumpDurationChange = 0.1f,
                    ShooterPercent = 80,
                    MoveTimeChangePercent = 15,
                },
                new()
                {
                    BulletSpeedChange = -1,
                    JumpDurationChange = 0.2f,
                    ShooterPercent = 60,
                    MoveTimeChangePercent = 30,
                },
            ],
        };
}

public partial class GameState
{
    public static CampaignDifficultySettings DifficultySettings = DifficultyPacks.Default;
}
