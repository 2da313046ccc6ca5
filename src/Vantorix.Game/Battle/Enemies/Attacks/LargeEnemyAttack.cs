using System.Collections;

namespace Vantorix.Game;

/// <summary>
/// The attack that a wave enemy repeats if its wave makes it a large one. A red glow marks these enemies.
/// </summary>
public sealed class LargeEnemyAttack : Component
{
    const float FirstDelay = 3;

    readonly record struct Attack(string Method, float IntervalSeconds);

    /// <summary>The attacks by index. A higher index, which only a template can set, means the flash gun.</summary>
    static readonly Attack[] Attacks =
    [
        new(nameof(DropDynamite), 8),
        new(nameof(FireLockOnShot), 8),
        new(nameof(FireLockOnShot), 8),
        new(nameof(FireBomb), 8),
        new(nameof(FireWeb), 9),
    ];

    public GameObject Mark = null!;
    public LinearLockOnShot LockOnShot = null!;

    /// <summary>The attack, as an index in <see cref="Attacks"/>.</summary>
    public int Index;

    /// <summary>Whether the enemy is a large one.</summary>
    public bool IsPlanned;

    Enemy enemy = null!;

    protected override void Wake() => enemy = Get<Enemy>()!;

    protected override void OnDisable() => CancelCalls();

    /// <summary>Chooses an attack at random, unless the template has set one.</summary>
    /// <param name="isLarge">Whether the wave makes this a large enemy.</param>
    /// <param name="carriesGold">Whether the enemy is marked like a large one, because it carries extra gold.</param>
    internal void Prepare(bool isLarge, bool carriesGold)
    {
        IsPlanned = isLarge;
        Mark.SetActive(isLarge || carriesGold);
        if (isLarge && Index < Attacks.Length)
            Index = GameRandom.Range(0, Attacks.Length);
    }

    /// <summary>Starts the attack of a large enemy, which then repeats.</summary>
    public void Begin()
    {
        if (!GameObject.IsActive || !IsPlanned)
            return;
        if (Index < Attacks.Length)
            CallRepeatedly(Attacks[Index].Method, FirstDelay, Attacks[Index].IntervalSeconds);
        else
            StartRoutine(RepeatFlashGun());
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
            Pools.Spawn<EnemyBomb>("DynamiteEnemy", Transform.Position).ThrowAsDynamite();
            yield return Wait.Seconds(0.25f);
        }
    }

    void FireLockOnShot()
    {
        if (!enemy.Guns.IsFireHeld)
            LockOnShot.FireShot();
    }

    /// <summary>Fires a shell that bursts into bullets.</summary>
    void FireBomb()
    {
        if (!enemy.Guns.IsFireHeld)
            Pools.Spawn<BurstingShell>("BulletBomb", Transform.Position).Fire();
    }

    /// <summary>Fires a shell with a web, which slows the ship.</summary>
    void FireWeb()
    {
        if (!enemy.Guns.IsFireHeld)
            Pools.Spawn<BurstingShell>("BulletBomb", Transform.Position).FireWeb();
    }

    /// <summary>Strikes at the ship's position every few seconds.</summary>
    IEnumerator RepeatFlashGun()
    {
        while (true)
        {
            yield return Wait.Seconds(FirstDelay);
            if (!enemy.Guns.IsFireHeld && TheShip.Player is { IsDead: false } ship)
                Pools.Spawn<FlashGunStrike>("BulletFlashGun", Transform.Position).Fire(ship.Transform.Position);
            yield return Wait.Seconds(2);
        }
    }
}
