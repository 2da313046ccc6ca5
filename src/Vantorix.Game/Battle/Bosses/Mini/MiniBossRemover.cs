namespace Vantorix.Game;

/// <summary>
/// Removes a mini-boss when the last enemy below it is dead. That ends the wave, clears the bullets and disarms the
/// mines.
/// </summary>
public sealed class MiniBossRemover : Component
{
    List<Enemy> enemies = [];
    Vector2 lastEnemyPosition;

    protected override void Wake() => enemies = GetAllInChildren<Enemy>(inactive: true);

    protected override void OnEnable() => BattleScreen.Instance?.StartFightingBoss();

    protected override void Start() => BattlePilots.HelpAgainstBoss(enemies[0]);

    protected override void OnDisable() => BattleScreen.Instance?.EndFightingBoss();

    protected override void Update()
    {
        if (enemies.Find(static enemy => enemy.Exists() && enemy.GameObject.IsActiveSelf) is { } survivor)
        {
            lastEnemyPosition = survivor.Transform.Position;
            return;
        }
        BulletSweep.StartAt(lastEnemyPosition);
        MineAttraction.RemoveAllMines();
        if (BattleManager.HasInstance)
            BattleManager.Instance.Medals.GrantInBattle(BattleManager.Instance);
        GameObject.Destroy();
    }
}

static class MiniBossHealth
{
    /// <summary>Increases the enemy's health by a quarter for each difficulty level.</summary>
    public static void ScaleToDifficulty(Enemy enemy)
    {
        if (!BattleManager.HasInstance)
            return;
        enemy.Health *= 1 + 0.25f * CurrentBattle.StepsAboveNormal;
        enemy.MaxHealth = Math.Max(enemy.MaxHealth, enemy.Health);
    }
}
