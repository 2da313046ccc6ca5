namespace Vantorix.Game;

/// <summary>The default difficulty settings of the campaign, and the lookup by level and player skill.</summary>
public static class DifficultyPacks
{
    public static PackDataConfig Default =>
        new()
        {
            PackData =
            [
                CreateLevelRange(0, 50, 40, 20),
                CreateLevelRange(51, 100, 30, 15),
                CreateLevelRange(101, 160, 25, 15),
            ],
        };

    /// <summary>
    /// Returns the settings from the first range that contains the level, or from the first range of all if none does.
    /// </summary>
    public static DataConfigLevelofDefficult For(this PackDataConfig packs, int level, UserSkill skill)
    {
        DataConfigLevel span =
            packs.PackData.Find(pack => pack.startLevel <= level && level <= pack.endLevel) ?? packs.PackData[0];
        return span.data[Math.Clamp((int)skill, 1, span.data.Count) - 1];
    }

    /// <summary>
    /// Creates the settings of a range of levels, one for each <see cref="UserSkill"/> from the best players to the
    /// weakest.
    /// </summary>
    static DataConfigLevel CreateLevelRange(int startLevel, int endLevel, int expert2Hp, int expert1Hp) =>
        new()
        {
            startLevel = startLevel,
            endLevel = endLevel,
            data =
            [
                new()
                {
                    hp = expert2Hp,
                    speedBulletChange = 1,
                    durationJumChange = -0.2f,
                    timeLoopFireChange = -20,
                    fireRate = 100,
                },
                new()
                {
                    hp = expert1Hp,
                    speedBulletChange = 0.5f,
                    durationJumChange = -0.1f,
                    fireRate = 100,
                },
                new() { fireRate = 100 },
                new()
                {
                    speedBulletChange = -0.5f,
                    durationJumChange = 0.1f,
                    fireRate = 80,
                    timeMoveChange = 15,
                },
                new()
                {
                    speedBulletChange = -1,
                    durationJumChange = 0.2f,
                    fireRate = 60,
                    timeMoveChange = 30,
                },
            ],
        };
}

public partial class GAMESTATE
{
    public static PackDataConfig dataConfig = DifficultyPacks.Default;
}
