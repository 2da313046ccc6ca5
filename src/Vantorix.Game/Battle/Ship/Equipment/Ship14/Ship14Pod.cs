using System.Numerics;

namespace Vantorix.Game;

/// <summary>
/// A wing pod: a gun that can hit critically, a missile launcher, and a shield that switches on when a bullet comes
/// near and turns blocked bullets into charge.
/// </summary>
public class Ship14Pod : Component
{
    const float SalvoSeconds = 0.66f;
    const float ShieldSeconds = 0.2f;
    const float ShieldCooldownSeconds = 1;
    const int ThrownBladeCount = 5;
    const float DoorOpenSeconds = 0.15f;
    const float DoorCloseSeconds = 0.2f;

    /// <summary>Each shot of the gun consists of several lances, which fly apart.</summary>
    const int LancesPerShot = 3;
    const float LanceDamageShare = 0.17f;
    const float DegreesBetweenLances = 3;

    /// <summary>Seconds between two missiles at power level 0 while the main gun fires.</summary>
    public float MaxMissileInterval = 0.4f;
    public Ship14Guns? Guns;
    public Transform? Gun;

    /// <summary>Covers the missiles and opens while they are launched.</summary>
    public Transform? LauncherDoor;
    public Vector2 ClosedDoorPosition;
    public Vector2 OpenDoorPosition;

    /// <summary>Launch points of the missiles, used in turn.</summary>
    public Transform[] Launchers = [];
    public ParticleSystem? ShieldEffect;
    public ParticleSystem? CooldownEffect;
    public ParticleSystem? MuzzleEffect;
    public Collider? ShieldCollider;

    /// <summary>Whether the shield is on or cooling down.</summary>
    public bool IsShieldBusy;

    /// <summary>Whether missiles are launched continuously, which they are while the main gun fires.</summary>
    bool isLaunchingContinuously;

    /// <summary>Number of missiles to launch. It does not decrease during continuous launches.</summary>
    int missilesLeft;

    /// <summary>Number of missiles launched so far, which selects the next launcher.</summary>
    int launchedCount;
    float missileInterval;
    float secondsToNextMissile;
    float secondsSinceShieldStart;

    static PlayerController Controller => PlayerController.Instance;

    /// <summary>-1 for the left wing, and 1 for the right one.</summary>
    int Side => Math.Sign(Transform.LocalPosition.X);

    protected override void OnEnable()
    {
        ResetShield();
        missilesLeft = 0;
        if (LauncherDoor != null)
            LauncherDoor.LocalPosition = ClosedDoorPosition;
    }

    public void SlideDoor(bool open)
    {
        if (LauncherDoor == null)
            return;
        Tweens.StopAll(LauncherDoor);
        if (open)
            LauncherDoor.TweenLocalPosition(OpenDoorPosition, DoorOpenSeconds);
        else
            LauncherDoor.TweenLocalPosition(ClosedDoorPosition, DoorCloseSeconds);
    }

    public void FireGun(float damage)
    {
        if (Gun == null)
            return;
        MuzzleEffect?.Play();
        for (int i = 0; i < LancesPerShot; i++)
        {
            float stepsFromMiddle = i - (LancesPerShot - 1) / 2f;
            PlayerBullet lance = Pools.Spawn<PlayerBullet>(
                "BullPlayer",
                Gun.Position + Gun.Right * (0.1f * stepsFromMiddle),
                Gun.Rotation - DegreesBetweenLances * stepsFromMiddle
            );
            lance.CriticalChance = Guns!.SideGunCriticalChance;
            lance.CriticalDamageFactor = Guns.SideGunCriticalFactor;
            lance.Initialise(BulletHitShape.Bolt, damage * LanceDamageShare, 44);
            lance.SetSprite(
                PlayerBulletLooks.Instance.Ship14LanceSprites[BattleSkins.GetSkinRef(14), Controller.Power.ShotStrength]
            );
        }
    }

    /// <summary>
    /// Launches a salvo from all launchers. While the main gun fires, launches missiles continuously, faster at higher
    /// power levels.
    /// </summary>
    public void LaunchMissiles()
    {
        isLaunchingContinuously = Guns!.IsFiringMainGun;
        if (isLaunchingContinuously)
        {
            float intervalFactor = Controller.SuperMode.IsActive ? 0.0625f : 1f / (Controller.Power.TableLevel / 2 + 1);
            missileInterval = MaxMissileInterval * intervalFactor;
            launchedCount = GameRandom.Range(0, Launchers.Length);
        }
        else
        {
            missileInterval = SalvoSeconds / Guns.RhythmSpeed / Launchers.Length;
            launchedCount = 0;
        }
        missilesLeft = Launchers.Length;
        secondsToNextMissile = 0;
        SlideDoor(open: true);
    }

    public void StopLaunchingMissiles()
    {
        if (missilesLeft > 0)
            SlideDoor(open: false);
        missilesLeft = 0;
    }

    protected override void Update()
    {
        if (IsShieldBusy)
            UpdateShield(Time.Delta);
        if (isLaunchingContinuously && (!Guns!.IsFiringMainGun || Controller.FiringBan.IsActive))
            StopLaunchingMissiles();
        secondsToNextMissile -= Time.Delta;
        while (missilesLeft > 0 && secondsToNextMissile <= 0)
        {
            LaunchNextMissile();
            if (missilesLeft == 0)
                SlideDoor(open: false);
            secondsToNextMissile += missileInterval;
        }
    }

    void LaunchNextMissile()
    {
        if (!isLaunchingContinuously)
            missilesLeft--;
        Transform launcher = Launchers[launchedCount % Launchers.Length];
        launchedCount++;
        PlayerBullet missile = Pools.Spawn<PlayerBullet>(
            "Rocket",
            launcher.Position,
            -Side * GameRandom.Range(15f, 55f)
        );
        missile.InitialiseWithTurnLimit(
            Ship14Guns.Weapon.MissileDamage,
            Guns!.IsFiringMainGun ? 15 : 11,
            Guns.GetMissileTarget(),
            maxTurn: 6,
            offsetRadius: 0.2f,
            damageType: DamageType.Homing
        );
        missile.CanRetarget = true;
        missile.SetSprite(
            PlayerBulletLooks.Instance.Ship14MissileSprites[
                BattleSkins.GetSkinRef(14),
                Guns.IsFiringMainGun ? ShotStrength.Strong : Controller.Power.ShotStrength
            ]
        );
    }

    /// <summary>Called when an enemy bullet comes near the wing.</summary>
    public void StartShield()
    {
        if (IsShieldBusy || Guns is not { CanAbsorbBullets: true })
            return;
        ShieldEffect?.Play();
        SoundManager.SharedInstance.PlayEffect("ShieldStart1", 0.6f, 0.1f);
        IsShieldBusy = true;
        secondsSinceShieldStart = 0;
        if (GameRandom.Fraction <= ProfileChangeLog.Settings.Ship14ShieldSlashChance)
            ThrowBlades();
    }

    /// <summary>
    /// Keeps the shield on for a moment, starting with the next update. Then it cools down, except in super mode.
    /// </summary>
    void UpdateShield(float delta)
    {
        secondsSinceShieldStart += delta;
        bool isOn = secondsSinceShieldStart <= ShieldSeconds;
        if (ShieldCollider != null)
            ShieldCollider.Enabled = isOn;
        if (isOn)
            return;
        BattleEffects.SetPlaying(CooldownEffect, !Controller.SuperMode.IsActive);
        if (Controller.SuperMode.IsActive || secondsSinceShieldStart > ShieldSeconds + ShieldCooldownSeconds)
            ResetShield();
    }

    /// <summary>Throws a fan of blades from the wing. Their hits also charge the meter.</summary>
    void ThrowBlades()
    {
        for (int i = 0; i < ThrownBladeCount; i++)
        {
            PlayerBullet blade = Pools.Spawn<PlayerBullet>("BullPlayer", Transform.Position, -Side * (10 + 18 * i));
            blade.CanDestroyEnemyBullets = true;
            blade.Initialise(BulletHitShape.Blade, Ship14Guns.Weapon.MissileDamage, 26);
            blade.SetSprite(
                PlayerBulletLooks.Instance.Ship14BladeSprites[BattleSkins.GetSkinRef(14), Controller.Power.ShotStrength]
            );
            blade.TargetHit.Add(_ => Guns!.TryAbsorbHit());
        }
    }

    public void ResetShield()
    {
        if (ShieldCollider != null)
            ShieldCollider.Enabled = false;
        BattleEffects.SetPlaying(CooldownEffect, false);
        IsShieldBusy = false;
    }
}

/// <summary>
/// Detects enemy bullets. Those near the wing switch its shield on, and those that hit the shield charge the meter.
/// </summary>
public sealed class Ship14PodSensor : Component
{
    public Ship14Pod? Pod;
    public bool IsOnShield;

    protected override void OnContactBegin(Contact contact)
    {
        bool isBullet =
            contact.Object.Layer == CollisionLayers.EnemyBullet || contact.Object.Get<EnemyBullet>() != null;
        if (!isBullet)
            return;
        if (IsOnShield)
            Pod?.Guns?.TryAbsorbHit();
        else
            Pod?.StartShield();
    }
}
