using System.Numerics;

namespace Vantorix.Game;

// What the ship tells the battle.
public partial class GameManager
{
    /// <summary>All enemies nearly stand still.</summary>
    public void SuperSlowAll(float duration)
    {
        foreach (Enemy enemy in aliveEnemies)
        {
            if (enemy.eFly.IsAlive())
                enemy.ApplySlowed(duration, 0.05f);
        }
    }

    [Unbuilt("online survival")]
    public void ShowLoseSurvival(bool isDisconectOrPing) { }
}
