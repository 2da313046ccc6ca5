namespace Vantorix.Game;

/// <summary>
/// Makes the waves of a race easier than in the campaign. Players have one life and a basic ship, and need time to
/// choose gifts in the first waves.
/// </summary>
static class SurvivalWaveSettings
{
    /// <summary>Each row applies from a wave on. <see cref="EnemyAdjustments"/> explains the values.</summary>
    static readonly (int From, EnemyAdjustments Settings)[] SettingsByWave =
    [
        (
            1,
            new()
            {
                FiredShotPercent = 25,
                BulletSpeedChange = -0.8f,
                JumpDurationChange = 0.8f,
                HealthChangePercent = -40,
            }
        ),
        (
            4,
            new()
            {
                FiredShotPercent = 35,
                BulletSpeedChange = -0.7f,
                JumpDurationChange = 0.7f,
                HealthChangePercent = -40,
            }
        ),
        (
            7,
            new()
            {
                FiredShotPercent = 45,
                BulletSpeedChange = -0.6f,
                JumpDurationChange = 0.6f,
                HealthChangePercent = -35,
            }
        ),
        (
            10,
            new()
            {
                FiredShotPercent = 55,
                BulletSpeedChange = -0.4f,
                JumpDurationChange = 0.4f,
                HealthChangePercent = -30,
            }
        ),
        (
            13,
            new()
            {
                FiredShotPercent = 65,
                BulletSpeedChange = -0.3f,
                JumpDurationChange = 0.3f,
                HealthChangePercent = -25,
            }
        ),
        (19, new() { FiredShotPercent = 80, HealthChangePercent = -20 }),
        (25, new() { FiredShotPercent = 100 }),
    ];

    public static EnemyAdjustments GetSettings(int wave) =>
        SettingsByWave.Last(row => Math.Max(1, wave) >= row.From).Settings;
}
