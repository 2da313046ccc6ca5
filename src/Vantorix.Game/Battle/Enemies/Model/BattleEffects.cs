namespace Vantorix.Game;

/// <summary>Short effects of enemies and their bullets. An effect without a template is skipped.</summary>
static class BattleEffects
{
    /// <summary>Plays a cached effect that many hits share.</summary>
    public static void Impact(string name, Vector2 at, ImpactType kind = ImpactType.BulletImpact) =>
        BulletController.SpawnImpact(name, at, 0, kind, oneShot: true);

    /// <summary>Plays an explosion in the enemy's own colour.</summary>
    public static void Burst(Vector2 at, EnemyLook? look)
    {
        if (GameManager.hasInstance && !MGEffectManager.isMaxImpactCount(ImpactType.DeadExplosion))
            GameManager.PlayOneShotExplosion("Explosion", at, false, 1, look?.Main);
    }

    /// <summary>Spawns a pooled effect.</summary>
    public static void Spawn(string name, Vector2 at)
    {
        if (Templates.Exists(name))
            Pools.Spawn(name, at);
    }
}
