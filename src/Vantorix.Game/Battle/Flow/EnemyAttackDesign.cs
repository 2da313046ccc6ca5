namespace Vantorix.Game;

/// <summary>Decides which enemies leave their formation for a fly attack, and on which way.</summary>
[Unbuilt("fly attacks")]
public partial class EnemyAttackDesign : Component
{
    public static EnemyAttackDesign? instance;

    public float timeFly, timeWaitNextFly;
    public int countEnemy, maxEnemyFly, goGroup, typeFlyPath;

    /// <summary>Sets the enemy's fly attack up when it is to have one.</summary>
    public void CheckActiveFly(Transform enemyTrans, bool isMiniEnemy, Enemy e) { }

    public void SetInfoNextWave() { }

    /// <summary>The next enemies belong together.</summary>
    public void PrepareGroup(int enemies) { }
}
