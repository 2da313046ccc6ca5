namespace Vantorix.Game;

/// <summary>An effect that an opponent's attack attaches to an enemy, and that goes off later.</summary>
public abstract class EnemyAttachment : Component
{
    /// <summary>The enemy that carries the effect; null once it has gone off.</summary>
    protected Enemy? Host { get; private set; }

    /// <summary>Whether the match has no protected time between two attacks, so that effects are stronger.</summary>
    protected bool IsUnrestricted { get; private set; }

    /// <summary>
    /// Attaches the effect to random enemies, up to the given number. Leaves out bosses, enemies that carry a prize,
    /// and those that teleport.
    /// </summary>
    public static void AttachToEnemies(string template, int count, bool isUnrestricted)
    {
        List<Enemy> candidates =
        [
            .. GameManager.aliveEnemies.Where(static enemy =>
                enemy is { boss: false, isLucky: false, isTeleAttack: false, hp: > 0, isInsideScreen: true }
            ),
        ];
        while (count > 0 && candidates.Count > 0)
        {
            Enemy enemy = candidates[Rng.Range(0, candidates.Count)];
            candidates.Remove(enemy);
            EnemyAttachment attachment = Pools.Spawn(template, enemy.Transform.Position).Get<EnemyAttachment>()!;
            if (attachment.TryAttach(enemy, isUnrestricted))
                count--;
            else
                PoolUtils.Despawn(attachment.Transform);
        }
    }

    bool TryAttach(Enemy enemy, bool isUnrestricted)
    {
        Host = enemy;
        IsUnrestricted = isUnrestricted;
        if (TryApply(enemy))
            return true;
        Host = null;
        return false;
    }

    /// <summary>Attaches the effect to the enemy. Returns false if the enemy cannot carry another one.</summary>
    protected abstract bool TryApply(Enemy enemy);

    /// <summary>Called when the enemy is gone or the time is up.</summary>
    protected abstract void Trigger(Enemy host);

    protected void End()
    {
        if (Host is not { } host)
            return;
        Host = null;
        Trigger(host);
    }

    static bool IsStillAlive(Enemy enemy) => enemy.IsAlive() && enemy.GameObject.Active && enemy.hp > 0;

    protected override void Update()
    {
        if (Host is not { } host)
            return;
        if (IsStillAlive(host))
            Transform.Position = (host.center ?? host.Transform).Position;
        else
            End();
    }
}

/// <summary>Explodes when its enemy dies, and thus punishes players who shoot the enemy at close range.</summary>
public sealed class DeadFragments : EnemyAttachment
{
    const int MaxStacks = 1;
    const int MaxStacksOld = 3;
    const int MaxStacksUnrestricted = 2;
    const int MaxStacksUnrestrictedOld = 4;
    const float FadeSeconds = 0.6f;

    public MGLiteExplosion blast = null!;
    public SkarvelBaseShot shards = null!;
    public GameObject look = null!;

    protected override bool TryApply(Enemy enemy)
    {
        int maxStacks = (enemy.enemyOld, IsUnrestricted) switch
        {
            (true, true) => MaxStacksUnrestrictedOld,
            (true, false) => MaxStacksOld,
            (false, true) => MaxStacksUnrestricted,
            (false, false) => MaxStacks,
        };
        if (enemy.deadFragBuffs >= maxStacks)
            return false;
        enemy.deadFragBuffs++;
        look.SetActive(true);
        return true;
    }

    protected override void Trigger(Enemy host)
    {
        host.deadFragBuffs = Math.Max(0, host.deadFragBuffs - 1);
        look.SetActive(false);
        if (GameManager.IsInsideScreen(Transform.Position))
        {
            shards.Shot();
            blast.ExplodeAt(Transform.Position);
        }
        Pools.Despawn(GameObject, FadeSeconds);
    }
}

/// <summary>
/// Protects its enemy until time and hits have worn the shield down. Then it fires a beam down the field, after a
/// visible warning.
/// </summary>
public sealed class LaserShield : EnemyAttachment
{
    const float MinSeconds = 8;
    const float MaxSeconds = 10;
    const float MinUnrestrictedSeconds = 15;
    const float MaxUnrestrictedSeconds = 16;
    const float BeamSeconds = 0.45f;
    const float Radius = 0.25f;
    const float BeamLength = 14;
    const float WarningSeconds = 1;

    /// <summary>Damage that breaks the shield, as a multiple of the enemy's maximum health.</summary>
    const float Endurance = 2;

    public SpriteRenderer shield = null!;
    public SpriteRenderer warning = null!;
    public GameObject beam = null!;
    public Color full = Color.Hex("#60D0FF");
    public Color empty = Color.Hex("#FF5040");

    float life;
    float left;

    protected override bool TryApply(Enemy enemy)
    {
        if (enemy.hasLaserShield)
            return false;
        enemy.hasLaserShield = true;
        enemy.laserShield = this;
        left = life = IsUnrestricted
            ? Rng.Range(MinUnrestrictedSeconds, MaxUnrestrictedSeconds)
            : Rng.Range(MinSeconds, MaxSeconds);
        Show(holds: true);
        ShowLeft();
        return true;
    }

    void Show(bool holds)
    {
        shield.Enabled = warning.Enabled = holds;
        beam.SetActive(!holds);
    }

    /// <summary>Hits shorten the time that is left, but never below the length of the warning.</summary>
    public void TakeDamage(float damage, Enemy host)
    {
        if (left > WarningSeconds)
            left = Math.Max(WarningSeconds, left - life * damage / (Endurance * Math.Max(1, host.maxHp)));
    }

    protected override void Update()
    {
        base.Update();
        if (!shield.Enabled)
            return;
        left -= Time.Delta;
        ShowLeft();
        if (left <= 0)
            Fire();
    }

    void ShowLeft()
    {
        shield.Color = Color.Lerp(empty, full, left / life);
        warning.Color = Color.White.WithAlpha(Math.Clamp(1 - left / (2 * WarningSeconds), 0, 1));
    }

    /// <summary>Without its enemy the shield fires soon, but never without the warning.</summary>
    protected override void Trigger(Enemy host)
    {
        if (host.laserShield == this)
        {
            host.hasLaserShield = false;
            host.laserShield = null;
        }
        left = Math.Min(left, WarningSeconds);
    }

    void Fire()
    {
        End();
        Show(holds: false);
        GameManager.CircleCastKillPlayer(Transform.Position, Radius, new Vector2(0, -1), BeamLength);
        Pools.Despawn(GameObject, BeamSeconds);
    }
}
