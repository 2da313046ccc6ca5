using System.Collections;

namespace Vantorix.Game;

// Attacks that only some enemies have: those of the large ones, and the aimed gun of the snipers.
public partial class Enemy
{
    const float FirstBigAttackDelay = 3;

    readonly record struct BigAttack(string Method, float IntervalSeconds);

    /// <summary>
    /// The attacks by <see cref="BigAttackIndex"/>. A higher index, which only a template can set, means the flash gun.
    /// </summary>
    static readonly BigAttack[] BigAttacks =
    [
        new(nameof(AttackWithDynamite), 8),
        new(nameof(AttackWithLockOnShot), 8),
        new(nameof(AttackWithLockOnShot), 8),
        new(nameof(AttackWithBomb), 8),
        new(nameof(AttackWithWeb), 9),
    ];

    public LinearLockOnShot? LockOnShot;

    /// <summary>Aimed gun that a <see cref="Sniper"/> starts on arrival.</summary>
    public PatternGun? SniperGun;

    /// <summary>Starts the attack of a large enemy, which then repeats.</summary>
    public void StartBigAttacks()
    {
        if (!GameObject.IsActive || !HasBigAttack)
            return;
        if (BigAttackIndex >= BigAttacks.Length)
        {
            StartRoutine(RepeatFlashGun());
            return;
        }
        BigAttack attack = BigAttacks[BigAttackIndex];
        CallRepeatedly(attack.Method, FirstBigAttackDelay, attack.IntervalSeconds);
    }

    public void AttackWithDynamite()
    {
        if (GameObject.IsActive && !IsFireHeld)
            StartRoutine(DropThreeDynamites());
    }

    IEnumerator DropThreeDynamites()
    {
        for (int i = 0; i < 3; i++)
        {
            Pools.Spawn<EnemyBomb>("DynamiteEnemy", Transform.Position).ThrowAsDynamite();
            yield return Wait.Seconds(0.25f);
        }
    }

    public void AttackWithLockOnShot()
    {
        if (!IsFireHeld)
            LockOnShot?.FireShot();
    }

    /// <summary>Fires a shell that bursts into bullets.</summary>
    public void AttackWithBomb()
    {
        if (!IsFireHeld)
            Pools.Spawn<BurstingShell>("BulletBomb", Transform.Position).Fire();
    }

    /// <summary>Fires a shell with a web, which slows the ship.</summary>
    public void AttackWithWeb()
    {
        if (!IsFireHeld)
            Pools.Spawn<BurstingShell>("BulletBomb", Transform.Position).FireWeb();
    }

    /// <summary>Strikes at the ship's position every few seconds.</summary>
    public IEnumerator RepeatFlashGun()
    {
        while (true)
        {
            yield return Wait.Seconds(FirstBigAttackDelay);
            if (!IsFireHeld && TheShip.Player is { IsDead: false } ship)
                Pools.Spawn<FlashGunStrike>("BulletFlashGun", Transform.Position).Fire(ship.Transform.Position);
            yield return Wait.Seconds(2);
        }
    }

    public void StartSniperGun()
    {
        if (GameObject.IsActive)
            SniperGun?.StartShooting();
    }

    /// <summary>Whether fly attacks are disabled, as in a player's first matches.</summary>
    public bool IsFlyAttackDisabled() => MatchLimits is { } limits && !limits.CanEnemiesStartFlyAttacks(WaveNumber);

    /// <summary>Whether shots on death are disabled, as in a player's first matches.</summary>
    public bool IsDeathShotDisabled() => MatchLimits is { } limits && !limits.CanEnemiesFireDeathShots(WaveNumber);

    static BeginnerMoveLimits? MatchLimits =>
        Battle is { Mode.IsMatch: true } ? MatchBattleManager.BeginnerMoveLimits : null;

    static int WaveNumber => LevelManager.HasInstance ? LevelManager.Instance.WaveNumber : 0;
}
