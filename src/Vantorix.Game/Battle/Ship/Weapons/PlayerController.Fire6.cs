using System.Numerics;

namespace Vantorix.Game;

/// <summary>
/// Ship 6: a heavy shell between two lighter ones. The heavy shell bursts into fragments when it hits an enemy. If the
/// ship is evolved, it also makes the enemy explode when that dies. Some skins fire a fan of razors from time to time.
/// </summary>
public partial class PlayerController
{
    const int ShotsPerRazor = 9;

    /// <summary>
    /// Share by which toxic blasts are stronger if the player owns the ship, and does not only try it.
    /// </summary>
    const float OwnerToxicBlastBonus = 0.095f;
    const string Ship6OwnedKey = "SpaceShipDC6";

    /// <summary>A kind of shell at a certain power level.</summary>
    /// <param name="Damage">Damage before all factors and bonuses.</param>
    /// <param name="Size">Index into <see cref="Ship6MainScales"/> or <see cref="Ship6SideScales"/>.</param>
    readonly record struct Ship6Shell(float Damage, float Speed, int Size);

    /// <summary>The heavy shell and the two lighter ones beside it.</summary>
    /// <param name="Type">
    /// The bullet type of the heavy shell. The higher it is, the more fragments it bursts into.
    /// </param>
    readonly record struct Ship6Volley(Ship6Shell Side, Ship6Shell Main, int Type);

    /// <summary>By power level.</summary>
    static readonly Ship6Volley[] Ship6Volleys =
    [
        new(Side: new(0.644f, Speed: 10, Size: 0), Main: new(1.288f, Speed: 20, Size: 0), Type: 1),
        new(Side: new(1.147f, Speed: 10, Size: 0), Main: new(2.294f, Speed: 20, Size: 0), Type: 2),
        new(Side: new(1.65f, Speed: 10, Size: 0), Main: new(3.3f, Speed: 20, Size: 0), Type: 3),
        new(Side: new(2.2f, Speed: 15, Size: 0), Main: new(4.4f, Speed: 25, Size: 1), Type: 4),
        new(Side: new(2.75f, Speed: 15, Size: 1), Main: new(5.5f, Speed: 25, Size: 1), Type: 5),
        new(Side: new(2.75f, Speed: 15, Size: 1), Main: new(6.6f, Speed: 25, Size: 1), Type: 6),
        new(Side: new(2.75f, Speed: 20, Size: 1), Main: new(7.7f, Speed: 25, Size: 2), Type: 7),
        new(Side: new(2.75f, Speed: 20, Size: 1), Main: new(8.25f, Speed: 25, Size: 2), Type: 8),
        new(Side: new(2.75f, Speed: 20, Size: 2), Main: new(8.8f, Speed: 25, Size: 2), Type: 9),
        new(Side: new(3.3f, Speed: 25, Size: 2), Main: new(8.8f, Speed: 30, Size: 3), Type: 10),
        new(Side: new(3.3f, Speed: 25, Size: 2), Main: new(9.35f, Speed: 30, Size: 3), Type: 11),
        new(Side: new(3.85f, Speed: 25, Size: 2), Main: new(9.35f, Speed: 30, Size: 3), Type: 12),
        new(Side: new(3.85f, Speed: 30, Size: 2), Main: new(9.9f, Speed: 30, Size: 3), Type: 13),
        new(Side: new(4.1f, Speed: 32, Size: 2), Main: new(10.45f, Speed: 32, Size: 3), Type: 13),
        new(Side: new(4.2f, Speed: 34, Size: 2), Main: new(11.1f, Speed: 34, Size: 4), Type: 13),
        new(Side: new(4.3f, Speed: 36, Size: 2), Main: new(11.7f, Speed: 36, Size: 4), Type: 13),
        new(Side: new(4.6f, Speed: 40, Size: 3), Main: new(14.2f, Speed: 40, Size: 4), Type: 16),
    ];

    // Scales of the heavy and of the lighter shells, by size.
    public float[] Ship6MainScales = [0.7f, 0.8f, 0.9f, 1, 1.1f];
    public float[] Ship6SideScales = [0.66f, 0.77f, 0.91f, 1];

    /// <summary>The gun that fires the razors.</summary>
    public BaseShot? Ship6RazorGun;
    public int ShotsToNextShip6Razors;

    /// <summary>Minimum seconds between two toxic blasts.</summary>
    public float ToxicBlastInterval = 0.03f;

    /// <summary>Damage of the last side bullet, from which that of toxic blasts is calculated.</summary>
    public float ToxicBlastBaseDamage;

    double nextToxicBlastTime;

    public void FireShip6(int level)
    {
        if (level < 0 || level >= Ship6Volleys.Length)
            return;
        Ship6Volley volley = Ship6Volleys[level];
        float superFactor = level == WeaponPower.SuperLevel ? SuperMode.WingDamageFactor : 1;
        Vector2 from = Transform.Position + MainShotOffset;
        Vector2 sideOffset = new(0.52f, 0);
        float sideDamage = volley.Side.Damage * superFactor;
        float sideScale = Ship6SideScales[volley.Side.Size];
        FireShip6Shell(from - sideOffset, sideDamage, volley.Side.Speed, sideScale, isMain: false);
        FireShip6Shell(from + sideOffset, sideDamage, volley.Side.Speed, sideScale, isMain: false);
        float mainDamage = volley.Main.Damage * superFactor;
        float mainScale = Ship6MainScales[volley.Main.Size];
        FireShip6Shell(from, mainDamage, volley.Main.Speed, mainScale, isMain: true, volley.Type);
    }

    /// <param name="isMain">Whether this is the heavy shell.</param>
    public PlayerBullet FireShip6Shell(
        Vector2 position,
        float baseDamage,
        float speed,
        float scale,
        bool isMain,
        int type = PlayerBullet.OrdinaryBullet
    )
    {
        int skin = BattleSkins.OfShip(6);
        if (Ship.IsEvolved)
            baseDamage *= Ship6EvolveDamageFactors[Ship.EvolveStage];
        float damage = Damage.OfShot(6, baseDamage, Ship6MainDamageFactor);
        PlayerBullet bullet = Pools.Spawn<PlayerBullet>("BullPlayer", position);
        bullet.Initialise(isMain ? BulletHitShape.Shell : BulletHitShape.HeavyBolt, damage, speed, type: type);
        PlayerBulletLooks looks = PlayerBulletLooks.Instance;
        SkinSprites sprites = isMain ? looks.Ship6MainSprites : looks.Ship6SideSprites;
        bullet.SetSprite(sprites[skin, Power.ShotStrength]);
        bullet.SetAlphaAndScale(1, scale);
        if (!isMain)
        {
            ToxicBlastBaseDamage = damage;
            return bullet;
        }
        if (Ship.IsEvolved)
            bullet.AddToxicBlast();
        if (Skins.HasSpecialAbility(skin))
            FireShip6RazorsIfDue(position, damage);
        return bullet;
    }

    /// <summary>Fires the razors with every ninth shot.</summary>
    void FireShip6RazorsIfDue(Vector2 from, float damage)
    {
        if (ShotsToNextShip6Razors > 0)
        {
            ShotsToNextShip6Razors--;
            return;
        }
        ShotsToNextShip6Razors = ShotsPerRazor - 1;
        if (Ship6RazorGun == null)
            return;
        Transform razors = Ship6RazorGun.Transform;
        razors.Position = razors.Position with { X = from.X };
        Ship6RazorGun.Damage = damage * Ship6RazorDamageFactor;
        Ship6RazorGun.FireShot();
    }

    /// <summary>
    /// Called when an enemy dies that a shell of the evolved ship has hit. If several die together, only one explodes.
    /// </summary>
    public void ExplodeToxicEnemy(Vector2 position, bool isMiniBoss)
    {
        if (Time.Now < nextToxicBlastTime)
            return;
        nextToxicBlastTime = Time.Now + ToxicBlastInterval;
        float ownerFactor = 1 + OwnerToxicBlastBonus * ProtectedData.Get(Ship6OwnedKey);
        float damage = ToxicBlastBaseDamage * ownerFactor * 1.1f * Ship6EvolveDamageFactors[Ship.EvolveStage];
        float scale = (isMiniBoss ? 2 : 1) * (Ship.EvolveStage >= 2 ? 1 : 0.66f);
        GrowingExplosion blast = Pools.Spawn<GrowingExplosion>("FxBull6InjExp", position);
        blast.Transform.LocalScale = new Vector2(scale);
        blast.Bullet?.SetDamage(damage * (isMiniBoss ? 2 : 0.9f), attachElement: false);
    }
}
