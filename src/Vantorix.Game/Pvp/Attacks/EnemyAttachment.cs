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
        if (Battlefield.Contains(Transform.Position))
        {
            Shards.FireShot();
            Blast.ExplodeAt(Transform.Position);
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
    const float MinUnprotectedSeconds = 15;
    const float MaxUnprotectedSeconds = 16;
    const float BeamSeconds = 0.45f;
    const float BeamRadius = 0.25f;
    const float BeamLength = 14;
    const float WarningSeconds = 1;

    /// <summary>Damage that breaks the shield, as a multiple of the enemy's maximum health.</summary>
    const float BreakingDamageFactor = 2;

    public SpriteRenderer Shield = null!;
    public SpriteRenderer Warning = null!;
    public GameObject Beam = null!;
    public Color FullColor = Color.FromHex("#60D0FF");
    public Color EmptyColor = Color.FromHex("#FF5040");

    float totalSeconds;
    float secondsLeft;

    protected override bool TryAddEffectTo(Enemy enemy)
    {
        if (enemy.LaserShield != null)
            return false;
        enemy.LaserShield = this;
        totalSeconds = IsUnprotected
            ? GameRandom.Range(MinUnprotectedSeconds, MaxUnprotectedSeconds)
            : GameRandom.Range(MinSeconds, MaxSeconds);
        secondsLeft = totalSeconds;
        Show(isShieldUp: true);
        ShowTimeLeft();
        return true;
    }

    /// <summary>Shows the shield with its warning line, or else the beam.</summary>
    void Show(bool isShieldUp)
    {
        Shield.Enabled = Warning.Enabled = isShieldUp;
        Beam.SetActive(!isShieldUp);
    }

    /// <summary>Hits shorten the time that is left, but never below the length of the warning.</summary>
    public void TakeDamage(float damage, Enemy host)
    {
        if (secondsLeft <= WarningSeconds)
            return;
        float breakingDamage = BreakingDamageFactor * Math.Max(1, host.MaxHealth);
        float lostSeconds = totalSeconds * damage / breakingDamage;
        secondsLeft = Math.Max(WarningSeconds, secondsLeft - lostSeconds);
    }

    protected override void Update()
    {
        base.Update();
        if (!Shield.Enabled)
            return;
        secondsLeft -= Time.Delta;
        ShowTimeLeft();
        if (secondsLeft <= 0)
            Fire();
    }

    /// <summary>
    /// The shield changes its colour with time, and the warning line fades in shortly before the beam.
    /// </summary>
    void ShowTimeLeft()
    {
        Shield.Color = Color.Lerp(EmptyColor, FullColor, secondsLeft / totalSeconds);
        Warning.Color = Color.White.WithAlpha(Math.Clamp(1 - secondsLeft / (2 * WarningSeconds), 0, 1));
    }

    /// <summary>Releases the enemy. The shield then fires soon, but never without the warning.</summary>
    protected override void Trigger(Enemy host)
    {
        if (host.LaserShield == this)
            host.LaserShield = null;
        secondsLeft = Math.Min(secondsLeft, WarningSeconds);
    }

    void Fire()
    {
        TriggerOnce();
        Show(isShieldUp: false);
        DeadlyPath.KillShip(Transform.Position, BeamRadius, new Vector2(0, -1), BeamLength);
        Pools.Despawn(GameObject, BeamSeconds);
    }
}
