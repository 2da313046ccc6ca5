using System.Numerics;

namespace Vantorix.Game;

/// <summary>
/// A wing pod: a gun that can hit critically, a missile launcher, and a shield that switches on when a bullet comes
/// near and turns blocked bullets into charge.
/// </summary>
public class Spaceship14Side : Component
{
    const float SalvoTime = 0.66f;
    const float ShieldTime = 0.2f;
    const float ShieldCooldown = 1;
    const int SlashBlades = 5;

    /// <summary>
    /// Each gun shot consists of several lances: their number, the damage share of each, and the degrees between them.
    /// </summary>
    const int Lances = 3;
    const float LanceShare = 0.17f;
    const float LanceSpread = 3;

    /// <summary>Seconds between two missiles at power level 0 while the main gun fires.</summary>
    public float maxMissileMainGap = 0.4f;
    public Spaceship14? owner;
    public Transform? gun;

    /// <summary>Covers the missiles and opens while they are launched.</summary>
    public Transform? launcherDoor;
    public Vector2 launcherClosePos;
    public Vector2 launcherOpenPos;

    /// <summary>Launch points of the missiles, used in turn.</summary>
    public Transform[] launchers = [];
    public ParticleSystem? fxShieldAbsorb;
    public ParticleSystem? wingCdFx;
    public ParticleSystem? muzzle;
    public Collider? shield;

    /// <summary>Whether the shield is on or cooling down.</summary>
    public bool isActivatingShield;

    /// <summary>Whether missiles are launched continuously, which they are while the main gun fires.</summary>
    bool isContinuous;

    /// <summary>Number of missiles to launch, and how many have been launched.</summary>
    int left;
    int launchedCount;
    float gap;
    float untilMissile;
    float shieldAge;

    static PlayerController Ship => PlayerController.Instance;

    int Side => Math.Sign(Transform.LocalPosition.X);

    protected override void OnEnable()
    {
        ClearShield();
        left = 0;
        if (launcherDoor != null)
            launcherDoor.LocalPosition = launcherClosePos;
    }

    const float OpenSeconds = 0.15f;
    const float CloseSeconds = 0.2f;

    public void SlideDoor(bool open)
    {
        if (launcherDoor == null)
            return;
        Tweens.KillAll(launcherDoor);
        launcherDoor.TweenLocalPosition(open ? launcherOpenPos : launcherClosePos, open ? OpenSeconds : CloseSeconds);
    }

    public void FireGun(float damage)
    {
        if (gun == null)
            return;
        muzzle?.Play();
        for (int i = 0; i < Lances; i++)
        {
            float fromMiddle = i - (Lances - 1) / 2f;
            BulletController lance = Pools.Spawn<BulletController>(
                "BullPlayer",
                gun.Position + gun.Right * (0.1f * fromMiddle),
                gun.Rotation - LanceSpread * fromMiddle
            );
            lance.critChance = owner!.railgunCritChance;
            lance.critDmgMult = owner.railgunCritDamage;
            lance.setBull(BulletBox.Bolt, damage * LanceShare, 44);
            lance.SetSprite(MGBulletConfig.instance.ship14_bullSide_sprites[ItemManager.SkinOf(14), Ship.shotStrength]);
        }
    }

    /// <summary>
    /// Launches a salvo from all launchers. While the main gun fires, launches missiles continuously, faster at higher
    /// power levels.
    /// </summary>
    public void LaunchMissiles()
    {
        isContinuous = owner!.firingMain;
        if (isContinuous)
        {
            float gapFactor = Ship.super ? 0.0625f : 1f / (Ship.tableLevel / 2 + 1);
            gap = maxMissileMainGap * gapFactor;
            launchedCount = Rng.Range(0, launchers.Length);
        }
        else
        {
            gap = SalvoTime / owner.animSpeed / launchers.Length;
            launchedCount = 0;
        }
        left = launchers.Length;
        untilMissile = 0;
        SlideDoor(open: true);
    }

    public void StopLaunchingMissiles()
    {
        if (left > 0)
            SlideDoor(open: false);
        left = 0;
    }

    protected override void Update()
    {
        if (isActivatingShield)
            UpdateShield(Time.Delta);
        if (isContinuous && (!owner!.firingMain || Ship.GetShootBanned()))
            StopLaunchingMissiles();
        for (untilMissile -= Time.Delta; left > 0 && untilMissile <= 0; untilMissile += gap)
        {
            LaunchOne();
            if (left == 0)
                SlideDoor(open: false);
        }
    }

    void LaunchOne()
    {
        if (!isContinuous)
            left--;
        Transform launcher = launchers[launchedCount % launchers.Length];
        launchedCount++;
        BulletController missile = Pools.Spawn<BulletController>(
            "Rocket",
            launcher.Position,
            -Side * Rng.Range(15f, 55f)
        );
        missile.setBullet(
            Ship.GetDmg14_Missile(-1),
            owner!.firingMain ? 15 : 11,
            owner.GetMissileTarget(0),
            maxTurn: 6,
            offsetRadius: 0.2f,
            dmgType: DamageType.Homing
        );
        missile.canRetarget = true;
        missile.SetSprite(
            MGBulletConfig.instance.ship14_missile_sprites[
                ItemManager.SkinOf(14),
                owner.firingMain ? ShotStrength.Strong : Ship.shotStrength
            ]
        );
    }

    /// <summary>Called when an enemy bullet comes near the wing.</summary>
    public void OnShieldTriggered()
    {
        if (isActivatingShield || owner is not { isShieldEnabled: true })
            return;
        fxShieldAbsorb?.Play();
        SoundManager.instance.PlaySoundFx("ShieldStart1", 0.6f, 0.1f);
        isActivatingShield = true;
        shieldAge = 0;
        if (Rng.Value <= UpdateProfileBehaviour.config.s14spShCha)
            Slash();
    }

    /// <summary>
    /// Keeps the shield on for a moment, starting with the next update. Then it cools down, except in super mode.
    /// </summary>
    void UpdateShield(float delta)
    {
        shieldAge += delta;
        bool isOn = shieldAge <= ShieldTime;
        if (shield != null)
            shield.Enabled = isOn;
        if (isOn)
            return;
        PlayerController.Play(wingCdFx, !Ship.super);
        if (Ship.super || shieldAge > ShieldTime + ShieldCooldown)
            ClearShield();
    }

    /// <summary>Throws a fan of blades from the wing. Their hits also charge the meter.</summary>
    void Slash()
    {
        for (int i = 0; i < SlashBlades; i++)
        {
            BulletController blade = Pools.Spawn<BulletController>(
                "BullPlayer",
                Transform.Position,
                -Side * (10 + 18 * i)
            );
            blade.canDestroyEBulls = true;
            blade.setBull(BulletBox.Blade, Ship.GetDmg14_Missile(-1), 26);
            blade.SetSprite(MGBulletConfig.instance.ship14_slash_sprites[ItemManager.SkinOf(14), Ship.shotStrength]);
            blade.onHitTarget.Add(_ => owner!.OnShieldHit());
        }
    }

    public void ClearShield()
    {
        if (shield != null)
            shield.Enabled = false;
        PlayerController.Play(wingCdFx, false);
        isActivatingShield = false;
    }
}

/// <summary>
/// Detects enemy bullets. Those near the wing switch its shield on, those that hit the shield charge the meter.
/// </summary>
public sealed class Spaceship14Sensor : Component
{
    public Spaceship14Side? side;
    public bool isShield;

    protected override void OnContactBegin(Contact contact)
    {
        if (contact.Object.Layer != Layers.EnemyBullet && contact.Object.Get<EBull>() == null)
            return;
        if (isShield)
            side?.owner?.OnShieldHit();
        else
            side?.OnShieldTriggered();
    }
}
