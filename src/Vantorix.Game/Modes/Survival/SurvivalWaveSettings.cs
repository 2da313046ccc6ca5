namespace Vantorix.Game;

/// <summary>
/// Makes the waves of a race easier than in the campaign. Players have one life and a basic ship, and need time to
/// choose gifts in the first waves.
/// </summary>
static class SurvivalWaveSettings
{
    /// <summary>Each row applies from a wave on.</summary>
    static readonly (int From, SkillGroupDifficulty Settings)[] SettingsByWave =
    [
        (
            1,
            new()
            {
                ShooterPercent = 25,
                BulletSpeedChange = -0.8f,
                JumpDurationChange = 0.8f,
                HealthPercent = -40,
            }
        ),
        (
            4,
            new()
            {
                ShooterPercent = 35,
                BulletSpeedChange = -0.7f,
                JumpDurationChange = 0.7f,
                HealthPercent = -40,
            }
        ),
        (
            7,
            new()
            {
                ShooterPercent = 45,
                BulletSpeedChange = -0.6f,
                JumpDurationChange = 0.6f,
                HealthPercent = -35,
            }
        ),
        (
            10,
            new()
            {
                ShooterPercent = 55,
                BulletSpeedChange = -0.4f,
                JumpDurationChange = 0.4f,
                HealthPercent = -30,
            }
        ),
        (
            13,
            new()
            {
                ShooterPercent = 65,
                BulletSpeedChange = -0.3f,
                JumpDurationChange = 0.3f,
                HealthPercent = -25,
            }
        ),
        (19, new() { ShooterPercent = 80, HealthPercent = -20 }),
        (25, new() { ShooterPercent = 100 }),
    ];

    public static SkillGroupDifficulty Of(int wave) =>
        SettingsByWave.Last(row => Math.Max(1, wave) >= row.From).Settings;
}
