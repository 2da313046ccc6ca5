using System.Numerics;

namespace Vantorix.Game;

/// <summary>
/// Ship 6: a heavy shell between two lighter ones. The heavy shell bursts into fragments when it hits an enemy. If the
/// ship is evolved, it also makes the enemy explode when that dies. Some skins fire a fan of razors from time to time.
/// </summary>
public sealed class Ship6Weapon(PlayerController controller) : ShipWeapon(controller, ship: 6)
{
    const float ShellDamageFactor = 1.1f;

    /// <summary>Damage of all fragments of a shell together, as a factor of that of the shell.</summary>
    const float FragmentDamageFactor = 2.25f;
    const float FragmentLifeSeconds = 0.35f;

    /// <summary>Slightly more than three updates, so that the ship fires in every fourth one.</summary>
    const float SuperShotInterval = 0.050000012f;
    const int ShotsPerRazor = 9;
    const float RazorDamageFactor = 5;

    /// <summary>Minimum seconds between two toxic blasts.</summary>
    const float ToxicBlastInterval = 0.03f;
    const float ToxicBlastDamageFactor = 1.1f;
    const float ToxicBlastScaleAtStage1 = 0.66f;

    // Mini-bosses explode in a larger and stronger blast than other enemies.
    const float MiniBossBlastScaleFactor = 2;
    const float MiniBossBlastDamageFactor = 2;
    const float EnemyBlastDamageFactor = 0.9f;

    /// <summary>
    /// Share by which toxic blasts are stronger if the player owns the ship, and does not only try it.
    /// </summary>
    const float OwnerToxicBlastBonus = 0.095f;
    const string OwnedKey = "SpaceShipDC6";

    /// <summary>A kind of shell at a certain power level.</summary>
    /// <param name="Damage">Damage before all factors and bonuses.</param>
    /// <param name="Size">Index into <see cref="MainScales"/> or <see cref="SideScales"/>.</param>
    readonly record struct Shell(float Damage, float Speed, int Size);

    /// <summary>The heavy shell and the two lighter ones beside it.</summary>
    /// <param name="Fragments">Number of fragments into which the heavy shell bursts.</param>
    readonly record struct Volley(Shell Side, Shell Main, int Fragments);

    /// <summary>By power level.</summary>
    static readonly Volley[] Volleys =
    [
        new(Side: new(0.644f, Speed: 10, Size: 0), Main: new(1.288f, Speed: 20, Size: 0), Fragments: 6),
        new(Side: new(1.147f, Speed: 10, Size: 0), Main: new(2.294f, Speed: 20, Size: 0), Fragments: 6),
        new(Side: new(1.65f, Speed: 10, Size: 0), Main: new(3.3f, Speed: 20, Size: 0), Fragments: 6),
        new(Side: new(2.2f, Speed: 15, Size: 0), Main: new(4.4f, Speed: 25, Size: 1), Fragments: 6),
        new(Side: new(2.75f, Speed: 15, Size: 1), Main: new(5.5f, Speed: 25, Size: 1), Fragments: 6),
        new(Side: new(2.75f, Speed: 15, Size: 1), Main: new(6.6f, Speed: 25, Size: 1), Fragments: 6),
        new(Side: new(2.75f, Speed: 20, Size: 1), Main: new(7.7f, Speed: 25, Size: 2), Fragments: 6),
        new(Side: new(2.75f, Speed: 20, Size: 1), Main: new(8.25f, Speed: 25, Size: 2), Fragments: 8),
        new(Side: new(2.75f, Speed: 20, Size: 2), Main: new(8.8f, Speed: 25, Size: 2), Fragments: 8),
        new(Side: new(3.3f, Speed: 25, Size: 2), Main: new(8.8f, Speed: 30, Size: 3), Fragments: 8),
        new(Side: new(3.3f, Speed: 25, Size: 2), Main: new(9.35f, Speed: 30, Size: 3), Fragments: 8),
        new(Side: new(3.85f, Speed: 25, Size: 2), Main: new(9.35f, Speed: 30, Size: 3), Fragments: 8),
        new(Side: new(3.85f, Speed: 30, Size: 2), Main: new(9.9f, Speed: 30, Size: 3), Fragments: 8),
        new(Side: new(4.1f, Speed: 32, Size: 2), Main: new(10.45f, Speed: 32, Size: 3), Fragments: 8),
        new(Side: new(4.2f, Speed: 34, Size: 2), Main: new(11.1f, Speed: 34, Size: 4), Fragments: 8),
        new(Side: new(4.3f, Speed: 36, Size: 2), Main: new(11.7f, Speed: 36, Size: 4), Fragments: 8),
        new(Side: new(4.6f, Speed: 40, Size: 3), Main: new(14.2f, Speed: 40, Size: 4), Fragments: 10),
    ];

    /// <summary>By evolve stage.</summary>
    static readonly float[] EvolveDamageFactors = [1, 1.15f, 1.3f, 1.3f];

    // Scales of the heavy and of the lighter shells, by size.
    static readonly float[] MainScales = [0.7f, 0.8f, 0.9f, 1, 1.1f];
    static readonly float[] SideScales = [0.66f, 0.77f, 0.91f, 1];

    /// <summary>Set by the developer tools.</summary>
    public static bool AreFragmentsDisabled;

    /// <summary>The gun that fires the razors.</summary>
    public BaseShot? RazorGun;

    int shotsToNextRazors;

    /// <summary>Damage of the last lighter shell, from which that of toxic blasts is calculated.</summary>
    float toxicBlastBaseDamage;
    double nextToxicBlastTime;

    public override ShotSound Sound => new("shot-heavy");
    public override float ShotInterval => IsSuper ? SuperShotInterval : 0.15f - 0.005f * TableLevel;
    public override float DamageFactor => 0.5464f;
    public override float[] PowerFactors { get; } =
        CreateFactorsByPower(
            levels0To2: [1, 0.9f, 0.9f],
            levels11To15: [0.9f, 0.9f, 0.8644f, 0.752028f, 0.752028f],
            super: 0.752028f
        );

    public override void Fire()
    {
        Volley volley = Volleys[TableLevel];
        float superFactor = SuperWingFactor;
        Vector2 from = Transform.Position + MainShotOffset;
        Vector2 sideOffset = new(0.52f, 0);
        float sideDamage = volley.Side.Damage * superFactor;
        float sideScale = SideScales[volley.Side.Size];
        FireShell(from - sideOffset, sideDamage, volley.Side.Speed, sideScale, isMain: false);
        FireShell(from + sideOffset, sideDamage, volley.Side.Speed, sideScale, isMain: false);
        float mainDamage = volley.Main.Damage * superFactor;
        float mainScale = MainScales[volley.Main.Size];
        int mainType = PlayerBulletType.Ship6FirstShell + volley.Fragments;
        FireShell(from, mainDamage, volley.Main.Speed, mainScale, isMain: true, mainType);
    }

    /// <param name="isMain">Whether this is the heavy shell.</param>
    void FireShell(
        Vector2 position,
        float baseDamage,
        float speed,
        float scale,
        bool isMain,
        int type = PlayerBulletType.OrdinaryBullet
    )
    {
        if (Ship.IsEvolved)
            baseDamage *= EvolveDamageFactors[Ship.EvolveStage];
        float damage = CalculateDamage(baseDamage, ShellDamageFactor);
        PlayerBullet bullet = Pools.Spawn<PlayerBullet>("PlayerBullet", position);
        bullet.Initialise(isMain ? BulletHitShape.Shell : BulletHitShape.HeavyBolt, damage, speed, type: type);
        PlayerBulletLooks looks = PlayerBulletLooks.Instance;
        SkinSprites sprites = isMain ? looks.Ship6MainSprites : looks.Ship6SideSprites;
        bullet.SetSprite(sprites[Skin, ShotStrength]);
        bullet.SetAlphaAndScale(1, scale);
        if (!isMain)
        {
            toxicBlastBaseDamage = damage;
            return;
        }
        if (Ship.IsEvolved)
            bullet.AddToxicBlast();
        if (HasSkinAbility)
            FireRazorsIfDue(position, damage);
    }

    /// <summary>Fires the razors with every ninth shot.</summary>
    void FireRazorsIfDue(Vector2 from, float damage)
    {
        if (shotsToNextRazors > 0)
        {
            shotsToNextRazors--;
            return;
        }
        shotsToNextRazors = ShotsPerRazor - 1;
        if (RazorGun == null)
            return;
        Transform razors = RazorGun.Transform;
        razors.Position = razors.Position with { X = from.X };
        RazorGun.Damage = damage * RazorDamageFactor;
        RazorGun.FireShot();
    }

    /// <summary>Bursts a shell into fragments that fly in all directions. Its type says how many there are.</summary>
    public void BurstShell(PlayerBullet shell)
    {
        if (AreFragmentsDisabled)
            return;
        Vector2 position = shell.Transform.Position;
        ImpactEffects.Spawn("OrangeBurst", position);
        int count = shell.BulletType - PlayerBulletType.Ship6FirstShell;
        float damage = shell.Damage * FragmentDamageFactor / count;
        for (int i = 0; i < count; i++)
            FireFragment(position, angle: 360f / count * i, damage);
    }

    /// <summary>
    /// Fires a fragment, which shrinks and ends after a short time. Those of the evolved ship fly further.
    /// </summary>
    void FireFragment(Vector2 position, float angle, float damage)
    {
        PlayerBullet fragment = Pools.Spawn<PlayerBullet>("PlayerBullet", position, angle);
        fragment.Initialise(BulletHitShape.Fragment, damage, bulletSpeed: 10);
        fragment.SetSprite(PlayerBulletLooks.Instance.Ship6FragmentSprites[Skin]);
        fragment.AnimateAlphaAndScale(duration: 1, fromAlpha: 1, toAlpha: 0.3f, fromScale: 1.7f, toScale: 0.7f);
        float lifeFactor = 1;
        if (Ship.IsEvolved)
            lifeFactor = Ship.EvolveStage >= 2 ? 2 : 1.5f;
        fragment.HitAfterDelay(FragmentLifeSeconds * lifeFactor);
    }

    /// <summary>
    /// Called when an enemy dies that a shell of the evolved ship has hit. If several die together, only one explodes.
    /// </summary>
    public void ExplodeToxicEnemy(Vector2 position, bool isMiniBoss)
    {
        if (Time.Now < nextToxicBlastTime)
            return;
        nextToxicBlastTime = Time.Now + ToxicBlastInterval;
        float ownerFactor = 1 + OwnerToxicBlastBonus * ProtectedData.Get(OwnedKey);
        float evolveFactor = EvolveDamageFactors[Ship.EvolveStage];
        float damage = toxicBlastBaseDamage * ownerFactor * ToxicBlastDamageFactor * evolveFactor;
        float targetFactor = isMiniBoss ? MiniBossBlastDamageFactor : EnemyBlastDamageFactor;
        float scale = Ship.EvolveStage >= 2 ? 1 : ToxicBlastScaleAtStage1;
        GrowingExplosion blast = Pools.Spawn<GrowingExplosion>("ToxicBlast", position);
        blast.Transform.LocalScale = new Vector2(isMiniBoss ? MiniBossBlastScaleFactor * scale : scale);
        blast.Bullet?.SetDamage(damage * targetFactor, attachElement: false);
    }
}
