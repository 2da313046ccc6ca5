using System.Collections;

namespace Vantorix.Game;

/// <summary>What a large enemy does again and again.</summary>
public enum LargeAttackKind
{
    /// <summary>It throws three sticks of dynamite.</summary>
    Dynamite,
    LockOnShot,

    /// <summary>It fires a shell that bursts into bullets.</summary>
    Shell,

    /// <summary>It fires a shell with a web, which slows the ship.</summary>
    Web,

    /// <summary>It strikes at the position of the ship. Only a template can give this attack to an enemy.</summary>
    FlashGun,
}

/// <summary>
/// The attack that a wave enemy repeats if its wave makes it a large one. A red glow marks these enemies.
/// </summary>
public sealed class LargeEnemyAttack : Component
{
    const float FirstDelay = 3;
    const float Interval = 8;
    const float WebInterval = 9;

    /// <summary>
    /// The attacks from which each enemy gets one at random. The lock-on shot is twice as likely as any other.
    /// </summary>
    static readonly LargeAttackKind[] RandomAttacks =
    [
        LargeAttackKind.Dynamite,
        LargeAttackKind.LockOnShot,
        LargeAttackKind.LockOnShot,
        LargeAttackKind.Shell,
        LargeAttackKind.Web,
    ];

    public GameObject Mark = null!;
    public LinearLockOnShot LockOnShot = null!;

    /// <summary>The attack of this enemy.</summary>
    public LargeAttackKind Attack;

    /// <summary>Whether the wave has made this a large enemy. All others do not use the attack.</summary>
    public bool IsLargeEnemy;

    Enemy enemy = null!;

    protected override void Wake() => enemy = Get<Enemy>()!;

    protected override void OnDisable() => CancelCalls();

    /// <summary>Chooses an attack at random, unless the template has set the flash gun.</summary>
    /// <param name="isLarge">Whether the wave makes this a large enemy.</param>
    /// <param name="carriesGold">Whether the enemy is marked like a large one, because it carries extra gold.</param>
    internal void Prepare(bool isLarge, bool carriesGold)
    {
        IsLargeEnemy = isLarge;
        Mark.SetActive(isLarge || carriesGold);
        if (isLarge && Attack != LargeAttackKind.FlashGun)
            Attack = RandomAttacks[GameRandom.Range(0, RandomAttacks.Length)];
    }

    /// <summary>Starts the attack of a large enemy, which then repeats.</summary>
    public void Begin()
    {
        if (!GameObject.IsActive || !IsLargeEnemy)
            return;
        switch (Attack)
        {
            case LargeAttackKind.Dynamite:
                CallRepeatedly(DropDynamite, FirstDelay, Interval);
                break;
            case LargeAttackKind.LockOnShot:
                CallRepeatedly(FireLockOnShot, FirstDelay, Interval);
                break;
            case LargeAttackKind.Shell:
                CallRepeatedly(FireShell, FirstDelay, Interval);
                break;
            case LargeAttackKind.Web:
                CallRepeatedly(FireWeb, FirstDelay, WebInterval);
                break;
            case LargeAttackKind.FlashGun:
                StartRoutine(RepeatFlashGun());
                break;
        }
    }

    void DropDynamite()
    {
        if (GameObject.IsActive && !enemy.Guns.IsFireHeld)
            StartRoutine(DropThreeDynamites());
    }

    IEnumerator DropThreeDynamites()
    {
        for (int i = 0; i < 3; i++)
        {
            Pools.Spawn<Dynamite>(Dynamite.Template, Transform.Position).Throw();
            yield return Wait.Seconds(0.25f);
        }
    }

    void FireLockOnShot()
    {
        if (!enemy.Guns.IsFireHeld)
            LockOnShot.FireShot();
    }

    void FireShell()
    {
        if (!enemy.Guns.IsFireHeld)
            Pools.Spawn<BurstingShell>(BurstingShell.Template, Transform.Position).Fire();
    }

    void FireWeb()
    {
        if (!enemy.Guns.IsFireHeld)
            Pools.Spawn<BurstingShell>(BurstingShell.Template, Transform.Position).FireWeb();
    }

    IEnumerator RepeatFlashGun()
    {
        while (true)
        {
            yield return Wait.Seconds(FirstDelay);
            if (!enemy.Guns.IsFireHeld && TheShip.Player is { IsDead: false } ship)
                Pools.Spawn<FlashGunStrike>(FlashGunStrike.Template, Transform.Position).Fire(ship.Transform.Position);
            yield return Wait.Seconds(2);
        }
    }
}
