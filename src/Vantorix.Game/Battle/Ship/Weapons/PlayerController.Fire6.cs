using System.Numerics;

namespace Vantorix.Game;

/// <summary>
/// Ship 6: a heavy shell that bursts, between two lighter ones. While evolved, it makes enemies explode when they die.
/// </summary>
public partial class PlayerController
{
    const int ShotsPerRazor = 9;
    const float OwnedShipBonus6 = 0.095f;

    /// <param name="ShellType">The bullet type of the main shell, which decides how many fragments it bursts into.</param>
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

    /// <summary>
    /// Minimum seconds between two injected explosions, and the damage of the last side bullet, on which they are
    /// based.
    /// </summary>
    public float ToxicBlastInterval6 = 0.03f;
    public float ToxicBlastBaseDamage6;

    double nextToxicBlastTime6;

    public void FireShip6(int level)
    {
        if (level < 0 || level >= Ship6Volleys.Length)
            return;
        Volley6 volley = Ship6Volleys[level];
        float superFactor = level == SuperModePower ? WingDamageFactorInSuper : 1;
        Vector2 from = Transform.Position + MainShotOffset;
        Vector2 subOffset = new(0.52f, 0);
        float subDamage = volley.SideDamage * superFactor;
        float subScale = SideScales6[volley.SideScaleIndex];
        FireShell6(from - subOffset, subDamage, volley.SideSpeed, subScale, isMain: false);
        FireShell6(from + subOffset, subDamage, volley.SideSpeed, subScale, isMain: false);
        float mainDamage = volley.MainDamage * superFactor;
        float mainScale = MainScales6[volley.MainScaleIndex];
        FireShell6(from, mainDamage, volley.MainSpeed, mainScale, isMain: true, volley.ShellType);
    }

    public PlayerBullet FireShell6(
        Vector2 posFire,
        float dmg,
        float speed,
        float scale,
        bool isMain,
        int type = PlayerBullet.OrdinaryBullet
    )
    {
        int skin = PlayerState.SkinOf(6);
        bool evolving = Ship.IsEvolved;
        if (evolving)
            dmg *= Ship6EvolveDamageFactors[Ship.EvolveLevel];
        float damage = ShotDamage(6, dmg, Ship6MainDamageFactor);
        PlayerBullet bullet = Pools.Spawn<PlayerBullet>("BullPlayer", posFire);
        bullet.Initialise(isMain ? BulletHitShape.Shell : BulletHitShape.HeavyBolt, damage, speed, type: type);
        PlayerBulletLooks config = PlayerBulletLooks.Instance;
        SkinSprites sprites = isMain ? config.Ship6MainSprites : config.Ship6SideSprites;
        bullet.SetSprite(sprites[skin, ShotStrength]);
        bullet.SetAlphaAndScale(1, scale);
        if (!isMain)
        {
            ToxicBlastBaseDamage6 = damage;
            return bullet;
        }
        if (evolving)
            bullet.AddToxicBlast(Ship.EvolveLevel);
        if (Skins.HasSpecialAbility(skin))
            FireRazorsIfDue(posFire, damage);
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

    /// <summary>Called when an injected enemy dies. If several die together, only one explodes.</summary>
    public void ExplodeToxicEnemy6(Vector2 posFire, bool isMiniBoss)
    {
        if (Time.Now < nextToxicBlastTime6)
            return;
        nextToxicBlastTime6 = Time.Now + ToxicBlastInterval6;
        int owned = ProtectedData.Get("SpaceShipDC6");
        float damage =
            ToxicBlastBaseDamage6 * (1 + OwnedShipBonus6 * owned) * 1.1f * Ship6EvolveDamageFactors[Ship.EvolveLevel];
        float scale = (isMiniBoss ? 2 : 1) * (Ship.EvolveLevel >= 2 ? 1 : 0.66f);
        BattleManager.PlayInjectedExplosion(posFire, damage * (isMiniBoss ? 2 : 0.9f), scale);
    }
}
