/*
 * Keeps a count on the enemy of the effects it carries, and refuses to attach above a limit set by
 * the kind of enemy and match. The base class calls Trigger once, when the enemy is gone, which
 * gives the place back.
 */
namespace Vantorix.Game;

/// <summary>Explodes when its enemy dies, and thus punishes players who shoot the enemy at close range.</summary>
public sealed class DeathExplosion : EnemyAttachment
{
    // How many of these effects an enemy can carry.
    const int MaxStacks = 1;
    const int MaxMiniBossStacks = 3;
    const int MaxUnprotectedStacks = 2;
    const int MaxUnprotectedMiniBossStacks = 4;
    const float FadeSeconds = 0.6f;

    public InstantExplosion Blast = null!;
    public BaseShot Shards = null!;
    public GameObject Mark = null!;

    protected override bool TryAddEffectTo(Enemy enemy)
    {
        int maxStacks = (enemy.IsMiniBoss, IsUnprotected) switch
        {
            (true, true) => MaxUnprotectedMiniBossStacks,
            (true, false) => MaxMiniBossStacks,
            (false, true) => MaxUnprotectedStacks,
            (false, false) => MaxStacks,
        };
        // With a limit of 1, the first effect raises the count from 0 to 1 and the second is
        // refused; AttachToEnemies then despawns it.
        if (enemy.DeathExplosionCount >= maxStacks)
            return false;
        enemy.DeathExplosionCount++;
        Mark.SetActive(true);
        return true;
    }

    protected override void Trigger(Enemy host)
    {
        host.DeathExplosionCount = Math.Max(0, host.DeathExplosionCount - 1);
        Mark.SetActive(false);
        // An enemy that is gone because it left the field causes no explosion.
        if (Battlefield.Contains(Transform.Position))
        {
            Shards.FireShot();
            Blast.ExplodeAt(Transform.Position);
        }
        Pools.Despawn(GameObject, FadeSeconds);
    }
}
