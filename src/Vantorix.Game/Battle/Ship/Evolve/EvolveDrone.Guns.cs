using System.Numerics;

namespace Vantorix.Game;

/// <summary>How the drones aim and fire.</summary>
public abstract partial class EvolveDrone
{
    const float FirstShotDelay = 0.5f;
    const float MainGunInterval = 1.1f;
    const float SideGunInterval = 0.22f;
    const float ScanRange = 20;
    const float DefaultAimDistance = 10;

    public Transform? Guns;
    public Transform? MainGunMuzzle;
    public Transform[] SideGunMuzzles = [];
    public ParticleSystem? MainMuzzleEffect;
    public string? MainShotSound;

    /// <summary>Size of the main gun's shot, used to find what it will hit.</summary>
    public Vector2 MainBulletSize = new(0.2f);

    /// <summary>How far the guns can turn in each update, in degrees.</summary>
    public float MaxTurnPerUpdate = 10;
    public Enemy? TargetEnemy;

    float secondsToMainShot;
    float secondsToSideShot;

    /// <summary>Selects a target and turns the guns towards it. Without one, they turn straight up.</summary>
    void Aim()
    {
        TargetEnemy = Ship.Evolution.Drones.FindTarget();
        float targetAngle =
            TargetEnemy == null ? 0 : Angles.FromDirection(TargetEnemy.Transform.Position - Guns!.Position) - 90;
        Guns!.Rotation = Angles.TurnTowards(Guns.Rotation, targetAngle, MaxTurnPerUpdate);
    }

    void ResetGunTimers()
    {
        secondsToMainShot = FirstShotDelay;
        secondsToSideShot = FirstShotDelay;
    }

    void FireWhenDue(float delta)
    {
        if (BattleManager.IsDecided)
            return;
        secondsToMainShot -= delta;
        if (secondsToMainShot <= 0)
        {
            secondsToMainShot += MainGunInterval;
            FireMainGun();
        }
        secondsToSideShot -= delta;
        if (secondsToSideShot <= 0)
        {
            secondsToSideShot += SideGunInterval;
            FireSideGuns();
        }
    }

    void FireMainGun()
    {
        MainMuzzleEffect?.Play();
        if (MainShotSound != null)
            SoundManager.Instance.PlayEffect(MainShotSound);
        LaunchExplodingShot(MainGunMuzzle!.Position, FindAimPoint());
    }

    /// <summary>Fires a shot that explodes at the given point.</summary>
    protected abstract void LaunchExplodingShot(Vector2 from, Vector2 target);

    Vector2 FindAimPoint()
    {
        Transform gun = MainGunMuzzle!;
        CastHit? hit = ShotTargets.FindFirst(gun.Position, MainBulletSize.X / 2, gun.Up, ScanRange);
        return hit?.Point ?? gun.Position + gun.Up * DefaultAimDistance;
    }

    /// <summary>
    /// Fires bullets in the direction of the main gun. All drones use those of ship 3, whatever ship they belong to.
    /// </summary>
    void FireSideGuns()
    {
        Ship3Weapon weapon = PlayerController.Instance.Weapons.Get<Ship3Weapon>();
        foreach (Transform gun in SideGunMuzzles)
            weapon.FireBullet(gun.Position, damage: 1.15f, speed: 20, MainGunMuzzle!.Rotation);
    }

    /// <summary>Fires a shot that appears at its target in the next frame.</summary>
    protected static void LaunchPlasma(Vector2 from, Vector2 target, float damage)
    {
        string template = "PlasmaJumpBullet" + Math.Clamp(Ship.EvolveStage, 0, 2);
        PlasmaJumpBullet shot = Pools.Spawn<PlasmaJumpBullet>(template, from);
        shot.Bullet?.Initialise(BulletHitShape.Needle, damage + 1.2f * PlayerController.Instance.Power.Level, 0);
        shot.Fire(target);
    }
}

/// <summary>A drone of ship 3. It fires plasma.</summary>
public class Ship3Drone : EvolveDrone
{
    protected override int SkinOfShip => BattleSkins.GetSkin(3);

    protected override void LaunchExplodingShot(Vector2 from, Vector2 target) => LaunchPlasma(from, target, 12);
}

/// <summary>The drones of ship 11: one of ice and, at the highest evolve stage, one of fire.</summary>
public class Ship11Drone : EvolveDrone
{
    const float IceDroneY = -1;
    const float FireDroneY = -2.5f;

    /// <summary>Ice or fire.</summary>
    public ElementType Element = ElementType.Ice;

    protected override int SkinOfShip => BattleSkins.GetSkin(11);

    /// <summary>Unlike those of ship 3, these drones fly over the whole width, one above the other.</summary>
    protected override void PickTargetPosition()
    {
        FlightY = Element == ElementType.Ice ? IceDroneY : FireDroneY;
        TargetPosition = new Vector2(GameRandom.Range(-MaxOffsetX, MaxOffsetX), FlightY);
    }

    protected override void LaunchExplodingShot(Vector2 from, Vector2 target)
    {
        if (Element == ElementType.Fire)
        {
            LaunchPlasma(from, target, 15);
            return;
        }
        Ship11FreezeBullet shot = Pools.Spawn<Ship11FreezeBullet>("Ship11FreezeBullet", from);
        shot.Bullet?.InitialiseWithTurnLimit(
            5 + 0.5f * PlayerController.Instance.Power.Level,
            0,
            type: PlayerBulletType.HomingOrb
        );
        shot.Fire(target);
    }
}
