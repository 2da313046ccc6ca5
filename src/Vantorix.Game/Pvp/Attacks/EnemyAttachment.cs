namespace Vantorix.Game;

/// <summary>
/// An effect that an opponent's attack attaches to an enemy on the player's field. It goes off later, at the latest
/// when the enemy is gone.
/// </summary>
public abstract class EnemyAttachment : Component
{
    /// <summary>The enemy that carries the effect; null once it has gone off.</summary>
    protected Enemy? Host { get; private set; }

    /// <summary>Whether the match has no protected time between two attacks, so that effects are stronger.</summary>
    protected bool IsUnprotected { get; private set; }

    /// <summary>
    /// Attaches the effect to random enemies, up to the given number. Leaves out bosses, enemies that carry a prize,
    /// and those that teleport.
    /// </summary>
    public static void AttachToEnemies(string template, int count, bool isUnprotected)
    {
        List<Enemy> candidates =
        [
            .. Battlefield.Enemies.Where(static enemy =>
                enemy
                    is {
                        IsBossOrPart: false,
                        IsPrizeCarrier: false,
                        FormationAttacks: not { Teleport.IsPlanned: true },
                        Health: > 0,
                        IsInsideScreen: true
                    }
            ),
        ];
        while (count > 0 && candidates.Count > 0)
        {
            Enemy enemy = candidates[GameRandom.Range(0, candidates.Count)];
            candidates.Remove(enemy);
            EnemyAttachment attachment = Pools.Spawn(template, enemy.Transform.Position).Get<EnemyAttachment>()!;
            if (attachment.TryAttach(enemy, isUnprotected))
                count--;
            else
                BattlePool.Despawn(attachment.Transform);
        }
    }

    bool TryAttach(Enemy enemy, bool isUnprotected)
    {
        Host = enemy;
        IsUnprotected = isUnprotected;
        if (TryAddEffectTo(enemy))
            return true;
        Host = null;
        return false;
    }

    /// <summary>Attaches the effect to the enemy. Returns false if the enemy cannot carry another one.</summary>
    protected abstract bool TryAddEffectTo(Enemy enemy);

    /// <summary>Makes the effect go off, because the enemy is gone or the time is up.</summary>
    protected abstract void Trigger(Enemy host);

    /// <summary>Triggers the effect, unless that has already happened.</summary>
    protected void TriggerOnce()
    {
        if (Host is not { } host)
            return;
        Host = null;
        Trigger(host);
    }

    static bool IsStillAlive(Enemy enemy) => enemy.Exists() && enemy.GameObject.IsActive && enemy.Health > 0;

    protected override void Update()
    {
        if (Host is not { } host)
            return;
        if (IsStillAlive(host))
            Transform.Position = host.Transform.Position;
        else
            TriggerOnce();
    }
}
