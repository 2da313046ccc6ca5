namespace Vantorix.Game;

/// <summary>The default difficulty settings of the campaign, and the lookup by level and player skill.</summary>
public static class DifficultyDefaults
{
    public static CampaignDifficultySettings Default =>
        new()
        {
            LevelRanges =
            [
                CreateLevelRange(0, 50, healthForBestPlayers: 40, healthForGoodPlayers: 20),
                CreateLevelRange(51, 100, healthForBestPlayers: 30, healthForGoodPlayers: 15),
                CreateLevelRange(101, 160, healthForBestPlayers: 25, healthForGoodPlayers: 15),
            ],
        };

    /// <summary>
    /// Returns the settings from the first range that contains the level, or from the first range of all if none does.
    /// </summary>
    public static EnemyAdjustments GetDifficulty(this CampaignDifficultySettings settings, int level, PlayerSkill skill)
    {
        LevelRangeDifficulty range =
            settings.LevelRanges.Find(candidate => candidate.FirstLevel <= level && level <= candidate.LastLevel)
            ?? settings.LevelRanges[0];
        int groupNumber = Math.Clamp((int)skill, 1, range.BySkillGroup.Count);
        return range.BySkillGroup[groupNumber - 1];
    }

    /// <summary>
    /// Creates the settings of a range of levels, one for each <see cref="PlayerSkill"/> from the best players to the
    /// weakest. Enemies of the first two groups have additional health, in percent.
    /// </summary>
    static LevelRangeDifficulty CreateLevelRange(
        int firstLevel,
        int lastLevel,
        int healthForBestPlayers,
        int healthForGoodPlayers
    ) =>
        new()
        {
            FirstLevel = firstLevel,
            LastLevel = lastLevel,
            BySkillGroup =
            [
                // PlayerSkill.Expert2
                new()
                {
                    HealthChangePercent = healthForBestPlayers,
                    BulletSpeedChange = 1,
                    JumpDurationChange = -0.2f,
                    FireIntervalChangePercent = -20,
                    FiredShotPercent = 100,
                },
                // PlayerSkill.Expert1
                new()
                {
                    HealthChangePercent = healthForGoodPlayers,
                    BulletSpeedChange = 0.5f,
                    JumpDurationChange = -0.1f,
                    FiredShotPercent = 100,
                },
                // PlayerSkill.Normal
                new() { FiredShotPercent = 100 },
                // PlayerSkill.Novice1
                new()
                {
                    BulletSpeedChange = -0.5f,
                    JumpDurationChange = 0.1f,
                    FiredShotPercent = 80,
                    MoveTimeChangePercent = 15,
                },
                // PlayerSkill.Novice2
                new()
                {
                    BulletSpeedChange = -1,
                    JumpDurationChange = 0.2f,
                    FiredShotPercent = 60,
                    MoveTimeChangePercent = 30,
                },
            ],
        };
}
