namespace Vantorix.Game;

/// <summary>
/// Removes a mini-boss when the last enemy below it is dead. That ends the wave, clears the bullets and disarms the
/// mines.
/// </summary>
public sealed class RemoveWithLastEnemy : Component
{
    List<Enemy> enemies = [];
    Vector2 last;

    protected override void Wake() => enemies = GetAllInChildren<Enemy>(inactive: true);

    protected override void OnEnable() => UIGameplay.instance?.StartFightingBoss();

    protected override void Start() => enemies[0].GiveSquadHelp();

    protected override void OnDisable() => UIGameplay.instance?.EndFightingBoss();

    protected override void Update()
    {
        if (enemies.Find(static enemy => enemy.IsAlive() && enemy.GameObject.ActiveSelf) is { } survivor)
        {
            last = survivor.Transform.Position;
            return;
        }
        BulletSweep.StartAt(last);
        MGAttractMine_Manager.DisarmAll();
        if (GameManager.hasInstance)
            BattleCounts.GrantMedalsInBattle(GameManager.Instance);
        GameObject.Destroy();
    }
}

static class MiniBoss
{
    /// <summary>Increases the enemy's health by a quarter for each difficulty level.</summary>
    public static void ScaleHealth(Enemy enemy)
    {
        if (!GameManager.hasInstance)
            return;
        enemy.hp *= 1 + 0.25f * GameManager.difficultLevelCampaign;
        enemy.maxHp = Math.Max(enemy.maxHp, enemy.hp);
    }
}
