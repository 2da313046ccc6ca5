using System.Numerics;

namespace Vantorix.Game;

// Battle-wide effects that the ship triggers.
public partial class GameManager
{
    /// <summary>Speed factor for the movement of whole formations.</summary>
    public static float formationPace { get; private set; } = 1;

    /// <summary>Slows all enemies and their formations almost to a standstill.</summary>
    public void SuperSlowAll(float duration)
    {
        formationPace = 0.01f;
        CancelInvoke(nameof(LetFormationsMove));
        Invoke(nameof(LetFormationsMove), duration);
        foreach (Enemy enemy in aliveEnemies)
        {
            if (enemy.eFly.IsAlive())
                enemy.ApplySlowed(duration, 0.05f);
        }
    }

    public void LetFormationsMove() => formationPace = 1;
}
