namespace Vantorix.Game;

/// <summary>
/// Makes the waves of a race easier than in the campaign. Players have one life and a basic ship, and need time to
/// choose gifts in the first waves.
/// </summary>
static class SurvivalWaves
{
    static readonly (int From, DataConfigLevelofDefficult Settings)[] Rows =
    [
        (
            1,
            new()
            {
                fireRate = 25,
                speedBulletChange = -0.8f,
                durationJumChange = 0.8f,
                hp = -40,
            }
        ),
        (
            4,
            new()
            {
                fireRate = 35,
                speedBulletChange = -0.7f,
                durationJumChange = 0.7f,
                hp = -40,
            }
        ),
        (
            7,
            new()
            {
                fireRate = 45,
                speedBulletChange = -0.6f,
                durationJumChange = 0.6f,
                hp = -35,
            }
        ),
        (
            10,
            new()
            {
                fireRate = 55,
                speedBulletChange = -0.4f,
                durationJumChange = 0.4f,
                hp = -30,
            }
        ),
        (
            13,
            new()
            {
                fireRate = 65,
                speedBulletChange = -0.3f,
                durationJumChange = 0.3f,
                hp = -25,
            }
        ),
        (19, new() { fireRate = 80, hp = -20 }),
        (25, new() { fireRate = 100 }),
    ];

    public static DataConfigLevelofDefficult Of(int wave) => Rows.Last(row => Math.Max(1, wave) >= row.From).Settings;
}
