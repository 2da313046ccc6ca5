using System.Numerics;

namespace Vantorix.Game;

/// <summary>
/// Ship 6: a heavy shell that bursts, between two lighter ones. While evolved, it makes enemies explode when they die.
/// </summary>
public partial class PlayerController
{
    const int ShotsPerRazor = 9;
    const float OwnedShipBonus6 = 0.095f;

    /// <param name="Type">The bullet type of the main shell, which decides how many fragments it bursts into.</param>
    readonly record struct Volley6(
        float Sub,
        float SubSpeed,
        int SubScale,
        float Main,
        float MainSpeed,
        int MainScale,
        int Type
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

    public float[] ship6_bullMain_scale = [0.7f, 0.8f, 0.9f, 1, 1.1f];
    public float[] ship6_bullSub_scale = [0.66f, 0.77f, 0.91f, 1];
    public SkarvelBaseShot? ship6skin4_skarvelShot;
    public int _ship6skin4_launchSkip;

    /// <summary>
    /// Minimum seconds between two injected explosions, and the damage of the last side bullet, on which they are
    /// based.
    /// </summary>
    public float bull6_injExp_cooldown = 0.03f;
    public float bull6_injExp_dmg;

    double nextInjectedExplosion;

    public void Fire6(int level)
    {
        if (level < 0 || level >= Ship6Volleys.Length)
            return;
        Volley6 volley = Ship6Volleys[level];
        float superFactor = level == SUPER_LEVEL_BULL ? dmgSuperWing : 1;
        Vector2 from = Transform.Position + MainShotOffset;
        Vector2 subOffset = new(0.52f, 0);
        float subDamage = volley.Sub * superFactor;
        float subScale = ship6_bullSub_scale[volley.SubScale];
        Fire6_MainSub(from - subOffset, subDamage, volley.SubSpeed, subScale, isMain: false);
        Fire6_MainSub(from + subOffset, subDamage, volley.SubSpeed, subScale, isMain: false);
        float mainDamage = volley.Main * superFactor;
        float mainScale = ship6_bullMain_scale[volley.MainScale];
        Fire6_MainSub(from, mainDamage, volley.MainSpeed, mainScale, isMain: true, volley.Type);
    }

    public BulletController Fire6_MainSub(
        Vector2 posFire,
        float dmg,
        float speed,
        float scale,
        bool isMain,
        int type = BulletController.BULLET_DEFAULT
    )
    {
        int skin = ItemManager.SkinOf(6);
        bool evolving = player.IsEvolving;
        if (evolving)
            dmg *= bull6evolve_dmgMult[player.evolveLevel];
        float damage = ShotDamage(6, dmg, DMGMULT_6_MAIN);
        BulletController bullet = Pools.Spawn<BulletController>("BullPlayer", posFire);
        bullet.setBull(isMain ? BulletBox.Shell : BulletBox.HeavyBolt, damage, speed, type: type);
        MGBulletConfig config = MGBulletConfig.instance;
        SkinSprites sprites = isMain ? config.ship6_bullMain_sprites : config.ship6_bullSub_sprites;
        bullet.SetSprite(sprites[skin, shotStrength]);
        bullet.SetScaleFade(1, scale);
        if (!isMain)
        {
            bull6_injExp_dmg = damage;
            return bullet;
        }
        if (evolving)
            bullet.AttachInjExpBullet(player.evolveLevel);
        if (Skins.HasExtras(skin))
            FireRazorsIfDue(posFire, damage);
        return bullet;
    }

    void FireRazorsIfDue(Vector2 from, float damage)
    {
        if (_ship6skin4_launchSkip > 0)
        {
            _ship6skin4_launchSkip--;
            return;
        }
        _ship6skin4_launchSkip = ShotsPerRazor - 1;
        if (ship6skin4_skarvelShot == null)
            return;
        Transform razors = ship6skin4_skarvelShot.Transform;
        razors.Position = razors.Position with { X = from.X };
        ship6skin4_skarvelShot.damage = damage * ship6skin4_razorDmgMult;
        ship6skin4_skarvelShot.Shot();
    }

    /// <summary>Called when an injected enemy dies. If several die together, only one explodes.</summary>
    public void Bull6_InjectedExplode(Vector2 posFire, bool isMiniBoss)
    {
        if (Time.Now < nextInjectedExplosion)
            return;
        nextInjectedExplosion = Time.Now + bull6_injExp_cooldown;
        int owned = DecodeData.Get("SpaceShipDC6");
        float damage =
            bull6_injExp_dmg * (1 + OwnedShipBonus6 * owned) * 1.1f * bull6evolve_dmgMult[player.evolveLevel];
        float scale = (isMiniBoss ? 2 : 1) * (player.evolveLevel >= 2 ? 1 : 0.66f);
        GameManager.Bull6InjExplode(posFire, damage * (isMiniBoss ? 2 : 0.9f), scale);
    }
}
