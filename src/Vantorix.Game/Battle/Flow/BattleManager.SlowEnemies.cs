namespace Vantorix.Game;

// Slows all enemies at once, as some of the ship's equipment does.
public partial class BattleManager
{
    const float SlowedFormationFactor = 0.01f;
    const float SlowedEnemyFactor = 0.05f;

    /// <summary>Speed factor for the movement of whole formations.</summary>
    public static float FormationSpeedFactor { get; private set; } = 1;

    /// <summary>Slows all enemies and their formations almost to a standstill.</summary>
    public void SlowAllEnemies(float duration)
    {
        FormationSpeedFactor = SlowedFormationFactor;
        CancelCalls(nameof(RestoreFormationSpeed));
        CallLater(nameof(RestoreFormationSpeed), duration);
        foreach (Enemy enemy in AliveEnemies)
        {
            if (enemy.Flight.Exists())
                enemy.ApplySlow(duration, SlowedEnemyFactor);
        }
    }

    public void RestoreFormationSpeed() => FormationSpeedFactor = 1;
}
