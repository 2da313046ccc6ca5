namespace Vantorix.Game;

/// <summary>By which share the talents slow down bullets and enemies.</summary>
public static class SlowdownTalents
{
    /// <summary>
    /// Fraction by which the bullets of enemies are slower, from all bonuses of the player. In survival mode, a card
    /// takes the place of the talent.
    /// </summary>
    public static float TotalBulletSlowdown =>
        CalculateTotalSlowdown(
            TalentId.SlowBullets,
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
            return CalculateTotalSlowdown(TalentId.SlowEnemies, level, PilotSkill.SlowEnemies);
        }
    }

    /// <summary>Adds the bonuses of the pilots and their squad, which also count without the talent.</summary>
    /// <param name="level">Level of the talent; 0 without it.</param>
    static float CalculateTotalSlowdown(TalentId talent, int level, PilotSkill skill) =>
        (BattlePilots.HasSquad(PilotSquad.Snowflake) ? 0.2f : 0)
        + Talent.Of(talent).GetBonus(level) / 100
        + PilotManager.GetBonus(skill) * 0.01f;
}
