using System.Numerics;

namespace Vantorix.Game;

// What the ship tells the battle.
public partial class GameManager
{
    /// <summary>How quickly whole formations move, times the usual.</summary>
    public static float formationPace { get; private set; } = 1;

    /// <summary>All enemies nearly stand still, and so do their formations.</summary>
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
