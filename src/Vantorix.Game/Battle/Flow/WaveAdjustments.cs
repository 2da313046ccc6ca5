namespace Vantorix.Game;

/// <summary>Makes the enemies of a wave stronger or weaker, to suit the player's skill or the mode.</summary>
static class WaveAdjustments
{
    /// <summary>Adapts an enemy and its flight to the player's skill, if the server asks for it.</summary>
    public static void AdaptToSkill(EnemyData enemy, FlightData flight)
    {
        if (!ServerAnnouncements.ShouldAdaptToPlayerSkill)
            return;
        int level = LevelManager.Instance.Level;
        PlayerSkill skill = PlayerSegments.GetSkill(level);
        Apply(ServerAnnouncements.DifficultySettings.GetDifficulty(level, skill), enemy, flight);
    }

    /// <summary>Changes the data of one enemy and its flight.</summary>
    public static void Apply(EnemyAdjustments adjustments, EnemyData enemy, FlightData flight)
    {
        const float MinFireInterval = 0.2f;
        enemy.Health += adjustments.HealthChangePercent * enemy.Health / 100;
        enemy.BulletSpeed += adjustments.BulletSpeedChange;
        if (adjustments.FireIntervalChangePercent != 0)
        {
            // The interval never gets more than a second shorter.
            float change = Math.Max(-1, enemy.FireInterval * adjustments.FireIntervalChangePercent / 100);
            enemy.FireInterval = Math.Max(MinFireInterval, enemy.FireInterval + change);
        }
        flight.JumpSeconds += adjustments.JumpDurationChange;
        if (adjustments.FiredShotPercent != 0)
            enemy.FireChancePercent = adjustments.FiredShotPercent;
        flight.EntrySeconds += flight.EntrySeconds * adjustments.MoveTimeChangePercent / 100;
    }
}
