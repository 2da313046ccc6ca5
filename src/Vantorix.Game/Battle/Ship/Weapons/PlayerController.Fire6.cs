using System.Numerics;

namespace Vantorix.Game;

/// <summary>
/// Ship 6: a heavy shell that bursts, between two lighter ones. While evolved, it makes enemies explode when they die.
/// </summary>
public partial class PlayerController
{
    const int ShotsPerRazor = 9;

    /// <summary>Toxic blasts of players who own the ship are stronger than those of players who only try it.</summary>
    const float OwnedShipBonus6 = 0.095f;
    const string OwnedShipKey6 = "SpaceShipDC6";

    /// <param name="ShellType">
    /// The bullet type of the main shell, which decides how many fragments it bursts into.
    /// </param>
    readonly record struct Volley6(
        float SideDamage,
        float SideSpeed,
        int SideScaleIndex,
        float MainDamage,
        float MainSpeed,
        int MainScaleIndex,
        int ShellType
    );

    static readonly Volley6[] Ship6Volleys =
    [
        new(0.644f, 10, 0, 1.288f, 20, 0, 1),
        new(1.147f, 10, 0, 2.294f, 20, 0, 2),
        new(1.65f, 10, 0, 3.3f, 20, 0, 3),
        new(2.2f, 15, 0, 4.4f, 25, 1, 4),
        new(2.75f, 15, 1, 5.5f, 25, 1, 5),
        new(2.75f, 15, 1, 6.6f, 25, 1, 6),
        new(2.75f, 20, 1, 7.7f, 25, 2, 7),
        new(2.75f, 20, 1, 8.25f, 25, 2, 8),
        new(2.75f, 20, 2, 8.8f, 25, 2, 9),
        new(3.3f, 25, 2, 8.8f, 30, 3, 10),
        new(3.3f, 25, 2, 9.35f, 30, 3, 11),
        new(3.85f, 25, 2, 9.35f, 30, 3, 12),
        new(3.85f, 30, 2, 9.9f, 30, 3, 13),
        new(4.1f, 32, 2, 10.45f, 32, 3, 13),
        new(4.2f, 34, 2, 11.1f, 34, 4, 13),
        new(4.3f, 36, 2, 11.7f, 36, 4, 13),
        new(4.6f, 40, 3, 14.2f, 40, 4, 16),
    ];

    public float[] MainScales6 = [0.7f, 0.8f, 0.9f, 1, 1.1f];
    public float[] SideScales6 = [0.66f, 0.77f, 0.91f, 1];
    public BaseShot? RazorShot6;
    public int ShotsToNextRazor6;

    /// <summary>Minimum seconds between two toxic blasts.</summary>
    public float ToxicBlastInterval6 = 0.03f;

    /// <summary>Damage of the last side bullet, from which that of toxic blasts is calculated.</summary>
    public float ToxicBlastBaseDamage6;

    double nextToxicBlastTime6;

    public void FireShip6(int level)
    {
        if (level < 0 || level >= Ship6Volleys.Length)
            return;
        Volley6 volley = Ship6Volleys[level];
        float superFactor = level == SuperModePower ? WingDamageFactorInSuper : 1;
        Vector2 from = Transform.Position + MainShotOffset;
        Vector2 sideOffset = new(0.52f, 0);
        float sideDamage = volley.SideDamage * superFactor;
        float sideScale = SideScales6[volley.SideScaleIndex];
        FireShell6(from - sideOffset, sideDamage, volley.SideSpeed, sideScale, isMain: false);
        FireShell6(from + sideOffset, sideDamage, volley.SideSpeed, sideScale, isMain: false);
        float mainDamage = volley.MainDamage * superFactor;
        float mainScale = MainScales6[volley.MainScaleIndex];
        FireShell6(from, mainDamage, volley.MainSpeed, mainScale, isMain: true, volley.ShellType);
    }

    public PlayerBullet FireShell6(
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
            baseDamage *= Ship6EvolveDamageFactors[Ship.EvolveLevel];
        float damage = ShotDamage(6, baseDamage, Ship6MainDamageFactor);
        PlayerBullet bullet = Pools.Spawn<PlayerBullet>("BullPlayer", position);
        bullet.Initialise(isMain ? BulletHitShape.Shell : BulletHitShape.HeavyBolt, damage, speed, type: type);
        PlayerBulletLooks looks = PlayerBulletLooks.Instance;
        SkinSprites sprites = isMain ? looks.Ship6MainSprites : looks.Ship6SideSprites;
        bullet.SetSprite(sprites[skin, ShotStrength]);
        bullet.SetAlphaAndScale(1, scale);
        if (!isMain)
        {
            ToxicBlastBaseDamage6 = damage;
            return bullet;
        }
        if (Ship.IsEvolved)
            bullet.AddToxicBlast();
        if (Skins.HasSpecialAbility(skin))
            FireRazorsIfDue(position, damage);
        return bullet;
    }

    void FireRazorsIfDue(Vector2 from, float damage)
    {
        if (ShotsToNextRazor6 > 0)
        {
            ShotsToNextRazor6--;
            return;
        }
        ShotsToNextRazor6 = ShotsPerRazor - 1;
        if (RazorShot6 == null)
            return;
        Transform razors = RazorShot6.Transform;
        razors.Position = razors.Position with { X = from.X };
        RazorShot6.Damage = damage * Ship6RazorDamageFactor;
        RazorShot6.FireShot();
    }

    /// <summary>
    /// Called when an enemy dies that a shell of the evolved ship has hit. If several die together, only one explodes.
    /// </summary>
    public void ExplodeToxicEnemy6(Vector2 position, bool isMiniBoss)
    {
        if (Time.Now < nextToxicBlastTime6)
            return;
        nextToxicBlastTime6 = Time.Now + ToxicBlastInterval6;
        float ownerFactor = 1 + OwnedShipBonus6 * ProtectedData.Get(OwnedShipKey6);
        float damage = ToxicBlastBaseDamage6 * ownerFactor * 1.1f * Ship6EvolveDamageFactors[Ship.EvolveLevel];
        float scale = (isMiniBoss ? 2 : 1) * (Ship.EvolveLevel >= 2 ? 1 : 0.66f);
        BattleManager.PlayInjectedExplosion(position, damage * (isMiniBoss ? 2 : 0.9f), scale);
    }
}
