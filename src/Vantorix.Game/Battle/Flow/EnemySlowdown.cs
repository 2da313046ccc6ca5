namespace Vantorix.Game;

/// <summary>Slows all enemies at once, as some of the ship's equipment does.</summary>
public static class EnemySlowdown
{
    const float SlowedFormationFactor = 0.01f;
    const float SlowedEnemyFactor = 0.05f;

    static EnemySlowdown() => World.OnSceneEnd(RestoreFormationSpeed);

    /// <summary>Speed factor for the movement of whole formations.</summary>
    public static float FormationSpeedFactor { get; private set; } = 1;

    /// <summary>Slows all enemies and their formations almost to a standstill.</summary>
    public static void SlowAll(float seconds)
    {
        FormationSpeedFactor = SlowedFormationFactor;
        BattleManager battle = BattleManager.Instance;
        battle.CancelCalls(nameof(RestoreFormationSpeed));
        battle.CallLater(RestoreFormationSpeed, seconds);
        foreach (Enemy enemy in Battlefield.Enemies)
        {
            if (enemy.Flight.Exists())
                enemy.Status.ApplySlow(seconds, SlowedEnemyFactor);
        }
    }

    static void RestoreFormationSpeed() => FormationSpeedFactor = 1;
}
