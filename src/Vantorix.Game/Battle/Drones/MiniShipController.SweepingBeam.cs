using System.Collections;
using System.Numerics;

namespace Vantorix.Game;

/// <summary>
/// Drone 8 sweeps a slanted beam that does damage on contact. When its time is up, it flies to the upper part of the
/// field and explodes.
/// </summary>
public partial class MiniShipController
{
    const float FirstSweepDelay = 2;
    const float SweepSeconds = 1;
    const float SweepAngle = 5;
    const float FlightTime = 1;

    /// <summary>Above this height the drone explodes on the spot.</summary>
    const float ExplosionHeight = 1;

    public BulletDrone8? laserFire;
    public ShipBeam[] laser81 = [];
    public ParticleSystem? trailFx;

    /// <summary>Damage of the explosion. The value for bosses is a percentage of their health.</summary>
    public float damageDestroyEnemy;
    public float damageDestroyStone;
    public float damageDestroyBoss;

    /// <summary>Whether the drone is on its last flight.</summary>
    public bool isFly8;

    Routine? sweepRoutine;

    void ChargeLaser8()
    {
        damageDestroyEnemy = 75 + 7.5f * levelPower;
        damageDestroyStone = 50 + 5 * levelPower;
        damageDestroyBoss = 2 + 0.2f * levelPower;
        laserFire!.damage = damage;
        sweepRoutine ??= StartRoutine(Sweep());
    }

    IEnumerator Sweep()
    {
        yield return Wait.Seconds(FirstSweepDelay);
        while (true)
        {
            yield return Wait.Seconds(1.5f - levelPower / 20f);
            PlaySound(Sounds.SOUND_MINI_5);
            for (int i = 0; i < laser81.Length; i++)
            {
                laser81[i].width = 0.2f + 0.06f * stateMini;
                laser81[i].GameObject.SetActive(i == 0 || isFullyUpgraded);
            }
            bool isLeft = Transform.Position.X < Player.Instance.Transform.Position.X;
            laserFire!.Transform.LocalRotation = isLeft ? -SweepAngle : SweepAngle;
            laserFire.GameObject.SetActive(true);
            yield return Wait.Seconds(SweepSeconds);
            laserFire.GameObject.SetActive(false);
        }
    }

    void StopLaser8()
    {
        StopRoutine(sweepRoutine);
        sweepRoutine = null;
        laserFire?.GameObject.SetActive(false);
    }

    void FlyToExplode()
    {
        if (isFly8)
            return;
        isFly8 = true;
        StopLaser8();
        if (Transform.Position.Y > ExplosionHeight)
        {
            DestroyMiniship8();
            return;
        }
        trailFx?.Play();
        look.Charge(FlightTime);
        Transform
            .TweenPosition(new Vector2(Transform.Position.X, Rng.Range(4f, 5f)), FlightTime)
            .Ease(Ease.InOutQuart)
            .OnComplete(DestroyMiniship8);
    }

    public void DestroyMiniship8()
    {
        BulletController.SpawnImpact(
            "FxEnemyBombDestroy",
            Transform.Position,
            0,
            ImpactType.BulletImpact,
            oneShot: false,
            1.6f
        );
        PlaySound(Sounds.SOUND_BOMB, 1);
        CameraFollow.instance?.ShakeCamera(true, 1, 0.5f, 10, 90, false, true);
        bool isBossMode = Battle is { isBossWorld: true } or { isClanBoss: true } or { bossRush: true };
        if (!isBossMode)
            StrikeAll();
        trailFx?.Stop();
        GameObject.SetActive(false);
    }

    void StrikeAll()
    {
        // Enemies that die are removed from the list during the loop.
        for (int i = GameManager.aliveEnemies.Count - 1; i >= 0; i--)
        {
            if (i < GameManager.aliveEnemies.Count)
                GameManager
                    .aliveEnemies[i]
                    .TakeDamageByLaser(damageDestroyEnemy, damageDestroyBoss, DamageType._NONE, 1);
        }
        foreach (Stone rock in GameObject.FindAll<Stone>().ToArray())
            rock.TakeDamageByLaser(damageDestroyStone, DamageType._NONE);
    }
}
