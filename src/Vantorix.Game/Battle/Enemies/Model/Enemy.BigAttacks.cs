using System.Collections;

namespace Vantorix.Game;

// The attacks of big enemies, and the aimed shot.
public partial class Enemy
{
    public SkarvelLinearLockOnShot? linearShot;

    /// <summary>Aimed gun that a <see cref="Sniper"/> starts on arrival.</summary>
    public SkarvelShotCtrl? skarvelAimFire;

    readonly record struct BigAttack(string Method, float Every);

    /// <summary>Indexed by <see cref="typeBigEnemy"/>.</summary>
    static readonly BigAttack[] BigAttacks =
    [
        new(nameof(RandomDynamiteAttack), 8),
        new(nameof(RandomFireAttack), 8),
        new(nameof(RandomFireAttack), 8),
        new(nameof(BulletBombFire), 8),
        new(nameof(BulletSpider), 9),
    ];

    public void BigEnemyAttack()
    {
        if (!GameObject.Active || bigEnemy == 0)
            return;
        if (typeBigEnemy < BigAttacks.Length)
            InvokeRepeating(BigAttacks[typeBigEnemy].Method, 3, BigAttacks[typeBigEnemy].Every);
        else
            StartRoutine(FlashGun());
    }

    public void RandomDynamiteAttack()
    {
        if (GameObject.Active && !isFireHeld)
            StartRoutine(DropDynamite());
    }

    IEnumerator DropDynamite()
    {
        for (int i = 0; i < 3; i++)
        {
            Pools.Spawn<Ebomb>("DynamiteEnemy", mTransform.Position).DynamiteFire();
            yield return Wait.Seconds(0.25f);
        }
    }

    public void RandomFireAttack()
    {
        if (!isFireHeld)
            linearShot?.Shot();
    }

    public void BulletBombFire()
    {
        if (!isFireHeld)
            Pools.Spawn<BulletBomb>("BulletBomb", mTransform.Position).Fire();
    }

    public void BulletSpider()
    {
        if (!isFireHeld)
            Pools.Spawn<BulletBomb>("BulletBomb", mTransform.Position).FireSpider();
    }

    public IEnumerator FlashGun()
    {
        while (true)
        {
            yield return Wait.Seconds(3);
            if (!isFireHeld && TheShip.Player is { isDead: false } ship)
                Pools.Spawn<BulletFlashGun>("BulletFlashGun", mTransform.Position).Fire(ship.Transform.Position);
            yield return Wait.Seconds(2);
        }
    }

    public void FireAimAttack()
    {
        if (GameObject.Active)
            skarvelAimFire?.StartShotRoutine();
    }

    /// <summary>Whether dives are disabled. In the first waves of a match, enemies neither dive nor explode.</summary>
    public bool IsSwoopDisabled() => PvpDifficulty is { } difficulty && !difficulty.IsEnemySwoopEnabled(WaveNumber);

    public bool IsExplosionDisabled() =>
        PvpDifficulty is { } difficulty && !difficulty.IsEnemyExplosionEnabled(WaveNumber);

    static PVPDifficultyHandler? PvpDifficulty =>
        Battle is { isPvP: true } ? PvPGameManager.pvpDifficultyHandler : null;

    static int WaveNumber => LevelManager.instanceExists ? LevelManager.Instance.countWave : 0;
}
