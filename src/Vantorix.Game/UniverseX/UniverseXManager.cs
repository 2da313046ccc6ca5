namespace Vantorix.Game;

[Unbuilt("the roguelite mode")]
public partial class UniverseXManager : Component
{
    public static UniverseXManager? instance;

    /// <summary>Hit points that one lethal hit costs.</summary>
    public int WaveDamageEvaluate = 1;

    /// <summary>Dresses an enemy as the mode wants.</summary>
    public void RandomizeEnemySkin(Enemy e, int enemyType) { }

    /// <summary>One of the mode's own bullets.</summary>
    public void FireEnemyBullet(Enemy by) { }

    /// <summary>What a rock of the current wave can take.</summary>
    public float RockHealth() => 1;

    public void EndGame(bool isWin) { }

    public static void SetGameState(int state) { }
}
