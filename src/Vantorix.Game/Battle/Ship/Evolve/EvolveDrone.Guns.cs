using System.Numerics;

namespace Vantorix.Game;

/// <summary>Aiming and firing of the drones.</summary>
public abstract partial class EvolveDrone
{
    const float FirstShot = 0.5f;
    const float MainGap = 1.1f;
    const float SideGap = 0.22f;
    const float ScanRange = 20;
    const float DefaultAimDistance = 10;

    public Transform? tGuns;
    public Transform? mainGunShotOri;
    public Transform[] subShotOri = [];
    public ParticleSystem? fxMainMuzzle;
    public string? asMainShot;

    /// <summary>Size of the main gun's shot, used to find what it will hit.</summary>
    public Vector2 mainBulletSize = new(0.2f);

    /// <summary>Degrees per update.</summary>
    public float trackingSpeed = 10;
    public Enemy? targetEnemy;
    public bool isTracking;
    public float targetRot;
    public float shotRotZ;

    float untilMain;
    float untilSide;

    public void Track(int isOn) => isTracking = isOn > 0;

    /// <summary>Selects a target and turns the guns towards it. Without one, they point straight up.</summary>
    public virtual void Aim()
    {
        targetEnemy = isTracking ? Ship.AcquireEvolve3Target() : null;
        targetRot = targetEnemy == null ? 0 : Angles.Of(targetEnemy.Transform.Position - tGuns!.Position) - 90;
    }

    void TurnGuns() => tGuns!.Rotation = Angles.Towards(tGuns.Rotation, targetRot, trackingSpeed);

    void BeginFire()
    {
        untilMain = FirstShot;
        untilSide = FirstShot;
    }

    void UpdateFire(float delta)
    {
        if (!isMoving || isDespawning || GameManager.IsDecided)
            return;
        untilMain -= delta;
        if (untilMain <= 0)
        {
            untilMain += MainGap;
            FireMain();
        }
        untilSide -= delta;
        if (untilSide <= 0)
        {
            untilSide += SideGap;
            FireSub();
        }
    }

    public virtual void FireMain()
    {
        fxMainMuzzle?.Play();
        if (asMainShot != null)
            SoundManager.instance.PlaySoundFx(asMainShot);
        if (!isUI)
            Launch(mainGunShotOri!.Position, FindAimPoint());
    }

    /// <summary>Fires a shot that explodes at the given point.</summary>
    protected abstract void Launch(Vector2 from, Vector2 target);

    Vector2 FindAimPoint()
    {
        Transform gun = mainGunShotOri!;
        Hit? hit = HitScan.First(gun.Position, mainBulletSize.X / 2, gun.Up, ScanRange);
        return hit?.Point ?? gun.Position + gun.Up * DefaultAimDistance;
    }

    /// <summary>Fires the bullets of ship 3 in the direction of the main gun.</summary>
    public void FireSub()
    {
        shotRotZ = mainGunShotOri!.Rotation;
        foreach (Transform gun in subShotOri)
            PlayerController.Instance.Fire3_Main(gun.Position, Vector2.Zero, 1.15f, 20, shotRotZ, false, 0, 1);
    }

    protected static void LaunchPlasma(Vector2 from, Vector2 target, float damage)
    {
        string template = "BullPlayer_3Evolve" + Math.Clamp(Ship.evolveLevel, 0, 2);
        MGEvolveBull3 shot = Pools.Spawn<MGEvolveBull3>(template, from);
        shot.bulletCtrl?.setBull(BulletBox.Needle, damage + 1.2f * PlayerController.Instance.levelBull, 0);
        shot.Fire(target);
    }
}

public class MGEvolve3Drone : EvolveDrone
{
    protected override int SkinOfShip => ItemManager.SkinOf(3);

    protected override void Launch(Vector2 from, Vector2 target) => LaunchPlasma(from, target, 12);
}

/// <summary>The drones of ship 11: one of ice and, at the highest evolve level, one of fire.</summary>
public class DroneShip11 : EvolveDrone
{
    public const int Ice = 1;
    public const int Fire = 2;

    const float IceHeight = -1;
    const float FireHeight = -2.5f;

    public int typeDrone = Ice;

    protected override int SkinOfShip => ItemManager.SkinOf(11);

    protected override void PickPosition()
    {
        posY = typeDrone == Ice ? IceHeight : FireHeight;
        movePos = new Vector2(Rng.Range(-moveXmax, moveXmax), posY);
    }

    protected override void Launch(Vector2 from, Vector2 target)
    {
        if (typeDrone == Fire)
        {
            LaunchPlasma(from, target, 15);
            return;
        }
        BulletEvolve11Ice shot = Pools.Spawn<BulletEvolve11Ice>("BullPlayer_11Evolve", from);
        shot.bulletCtrl?.setBullet(
            5 + 0.5f * PlayerController.Instance.levelBull,
            0,
            type: BulletController.BULLET_ORB
        );
        shot.Fire(target);
    }
}
