using System.Numerics;

namespace Vantorix.Game;

/// <summary>
/// A wing pod: a gun that can hit critically, a missile launcher, and a shield that switches on when a bullet comes
/// near and turns blocked bullets into charge.
/// </summary>
public partial class Ship14Pod : Component
{
    /// <summary>Each shot of the gun consists of several lances, which fly apart.</summary>
    const int LancesPerShot = 3;
    const float LanceSpeed = 44;
    const float LanceDamageShare = 0.17f;
    const float DegreesBetweenLances = 3;
    const float DistanceBetweenLances = 0.1f;

    public Ship14Guns? Guns;
    public Transform? Gun;
    public ParticleSystem? MuzzleEffect;

    static PlayerController Controller => PlayerController.Instance;

    /// <summary>-1 for the left wing, and 1 for the right one.</summary>
    int Side => Math.Sign(Transform.LocalPosition.X);

    protected override void OnEnable()
    {
        ResetShield();
        launchMode = LaunchMode.None;
        if (LauncherDoor != null)
            LauncherDoor.LocalPosition = ClosedDoorPosition;
    }

    protected override void Update()
    {
        if (IsShieldBusy)
            UpdateShield(Time.Delta);
        UpdateLaunchers(Time.Delta);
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
                "PlayerBullet",
                Gun.Position + Gun.Right * (DistanceBetweenLances * stepsFromMiddle),
                Gun.Rotation - DegreesBetweenLances * stepsFromMiddle
            );
            lance.CriticalChance = Guns!.SideGunCriticalChance;
            lance.CriticalDamageFactor = Guns.SideGunCriticalFactor;
            lance.Initialise(BulletHitShape.Bolt, damage * LanceDamageShare, LanceSpeed);
            lance.SetSprite(
                PlayerBulletLooks.Instance.Ship14LanceSprites[BattleSkins.GetSkin(14), Controller.Power.ShotStrength]
            );
        }
    }
}
