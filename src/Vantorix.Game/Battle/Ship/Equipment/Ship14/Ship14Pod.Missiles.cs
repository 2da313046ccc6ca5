using System.Numerics;

namespace Vantorix.Game;

/// <summary>
/// The missile launchers of the pod. Usually they launch a salvo of one missile each. While the main gun fires, they
/// launch one missile after the other without a pause.
/// </summary>
public partial class Ship14Pod
{
    enum LaunchMode
    {
        None,
        Salvo,
        Continuous,
    }

    const float SalvoSeconds = 0.66f;
    const float MissileSpeed = 11;
    const float ContinuousMissileSpeed = 15;
    const float DoorOpenSeconds = 0.15f;
    const float DoorCloseSeconds = 0.2f;

    /// <summary>Seconds between two missiles of a continuous launch at power level 0.</summary>
    public float MaxMissileInterval = 0.4f;

    /// <summary>Covers the missiles and opens while they are launched.</summary>
    public Transform? LauncherDoor;
    public Vector2 ClosedDoorPosition;
    public Vector2 OpenDoorPosition;

    /// <summary>Launch points of the missiles, used in turn.</summary>
    public Transform[] Launchers = [];

    LaunchMode launchMode;

    /// <summary>
    /// Counts the launches, to use the launchers in turn. Continuous ones begin with a random launcher.
    /// </summary>
    int launchCount;
    float missileInterval;
    float secondsToNextMissile;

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

    /// <summary>Starts a salvo or, while the main gun fires, a continuous launch.</summary>
    public void LaunchMissiles()
    {
        if (Guns!.IsFiringMainGun)
        {
            launchMode = LaunchMode.Continuous;
            missileInterval = MaxMissileInterval * GetContinuousIntervalFactor();
            launchCount = GameRandom.Range(0, Launchers.Length);
        }
        else
        {
            launchMode = LaunchMode.Salvo;
            missileInterval = SalvoSeconds / Guns.RhythmSpeed / Launchers.Length;
            launchCount = 0;
        }
        secondsToNextMissile = 0;
        SlideDoor(open: true);
    }

    /// <summary>The higher the power level, the faster the missiles follow each other.</summary>
    static float GetContinuousIntervalFactor() =>
        Controller.SuperMode.IsActive ? 0.0625f : 1f / (Controller.Power.TableLevel / 2 + 1);

    public void StopLaunchingMissiles()
    {
        if (launchMode != LaunchMode.None)
            SlideDoor(open: false);
        launchMode = LaunchMode.None;
    }

    void UpdateLaunchers(float delta)
    {
        if (launchMode == LaunchMode.Continuous && (!Guns!.IsFiringMainGun || Controller.FiringBan.IsActive))
            StopLaunchingMissiles();
        secondsToNextMissile -= delta;
        while (launchMode != LaunchMode.None && secondsToNextMissile <= 0)
        {
            LaunchMissile(Launchers[launchCount % Launchers.Length]);
            launchCount++;
            secondsToNextMissile += missileInterval;
            bool isSalvoOver = launchMode == LaunchMode.Salvo && launchCount == Launchers.Length;
            if (isSalvoOver)
                StopLaunchingMissiles();
        }
    }

    void LaunchMissile(Transform launcher)
    {
        bool isFiringMainGun = Guns!.IsFiringMainGun;
        PlayerBullet missile = Pools.Spawn<PlayerBullet>(
            "Rocket",
            launcher.Position,
            -Side * GameRandom.Range(15f, 55f)
        );
        missile.InitialiseWithTurnLimit(
            Ship14Guns.Weapon.MissileDamage,
            isFiringMainGun ? ContinuousMissileSpeed : MissileSpeed,
            Guns.GetMissileTarget(),
            maxTurn: 6,
            offsetRadius: 0.2f,
            damageType: DamageType.Homing
        );
        missile.CanRetarget = true;
        missile.SetSprite(
            PlayerBulletLooks.Instance.Ship14MissileSprites[
                BattleSkins.GetSkin(14),
                isFiringMainGun ? ShotStrength.Strong : Controller.Power.ShotStrength
            ]
        );
    }
}
