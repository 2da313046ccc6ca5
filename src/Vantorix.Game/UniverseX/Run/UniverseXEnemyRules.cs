namespace Vantorix.Game;

/// <summary>How the enemies of a run look and fire, unlike those of the campaign.</summary>
public sealed class UniverseXEnemyRules
{
    const int LookCount = 15;

    int lastKind;

    /// <summary>The look of enemies of the last kind. Until another kind appears, this is any look.</summary>
    int lastLook = 9;

    /// <summary>Gives an enemy a random look. Successive enemies of the same kind look alike.</summary>
    public void ApplyRandomLook(Enemy enemy)
    {
        if (enemy.Kind != lastKind)
        {
            lastKind = enemy.Kind;
            lastLook = GameRandom.Range(0, LookCount);
        }
        enemy.Look?.Show(enemy.Kind, lastLook);
    }

    /// <summary>Fires a bullet that only exists in this mode.</summary>
    public static void Fire(Enemy shooter)
    {
        float[] weights = UniverseXManager.Instance.Run.Waves.BulletTypeWeights;
        string template = UniverseXEnemyBullet.Templates[UniverseXRandom.PickWeightedIndex(weights)];
        Pools.Spawn<UniverseXEnemyBullet>(template, shooter.Transform.Position).Shooter = shooter;
        EnemyShots.PlaySound(bullets: 1, shooter.Transform.Position);
    }
}
