namespace Vantorix.Game;

/// <summary>By which share the talents slow down bullets and enemies.</summary>
public static class SlowdownTalents
{
    /// <summary>The fraction by which a talent slows down bullets, for its levels 1 to 12.</summary>
    public static readonly float[] BulletSlowdowns =
    [
        0.02f,
        0.04f,
        0.06f,
        0.07f,
        0.08f,
        0.09f,
        0.1f,
        0.11f,
        0.12f,
        0.13f,
        0.14f,
        0.15f,
    ];

    /// <summary>The same for the talent that slows down enemies.</summary>
    public static readonly float[] EnemySlowdowns = [.. BulletSlowdowns];

    /// <summary>
    /// Fraction by which the bullets of enemies are slower, from all bonuses of the player. In survival mode, a card
    /// takes the place of the talent.
    /// </summary>
    public static float TotalBulletSlowdown =>
        CalculateTotalSlowdown(
            BulletSlowdowns,
            SurvivalGifts.Current?.SlowBulletCardLevel ?? TalentLevels.Get(TalentId.SlowBullets),
            PilotSkill.SlowBullets
        );

    /// <summary>Fraction by which the jumps of enemies take longer. In survival mode, only cards slow them.</summary>
    public static float TotalJumpSlowdown
    {
        get
        {
            bool isSurvivalWithoutCard = SurvivalGifts.Current is { SlowEnemyCardLevel: 0 };
            if (isSurvivalWithoutCard)
                return 0;
            int level = SurvivalGifts.Current?.SlowEnemyCardLevel ?? TalentLevels.Get(TalentId.SlowEnemies);
            return CalculateTotalSlowdown(EnemySlowdowns, level, PilotSkill.SlowEnemies);
        }
    }

    /// <summary>Adds the bonuses of the pilots and their squad, which also count without the talent.</summary>
    /// <param name="fractions">Fraction for each level of the talent, from level 1 on.</param>
    /// <param name="level">Level of the talent; 0 without it.</param>
    static float CalculateTotalSlowdown(float[] fractions, int level, PilotSkill skill) =>
        (BattlePilots.HasSquad(PilotSquad.Snowflake) ? 0.2f : 0)
        + (level > 0 ? fractions[Math.Min(level, fractions.Length) - 1] : 0)
        + PilotManager.GetBonus(skill) * 0.01f;
}
