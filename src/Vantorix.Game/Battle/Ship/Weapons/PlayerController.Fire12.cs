using System.Numerics;

namespace Vantorix.Game;

/// <summary>
/// Ship 12: twin streams that gain a pair at some levels. In robot form it also fires fans of side bullets, and when
/// evolved it throws lightning.
/// </summary>
public partial class PlayerController
{
    static readonly float[] OnePair12 = [0.25f];
    static readonly float[] TwoPairs12 = [0.25f, 0.5f];
    static readonly float[] ThreePairs12 = [0.25f, 0.5f, 0.7f];
    static readonly float[] FourPairs12 = [0.25f, 0.5f, 0.7f, 0.9f];

    static readonly (float Speed, float[] Pairs)[] Ship12Volleys =
    [
        (20, OnePair12),
        (25, OnePair12),
        (30, OnePair12),
        (30, TwoPairs12),
        (32, TwoPairs12),
        (34, TwoPairs12),
        (34, ThreePairs12),
        (36, ThreePairs12),
        (38, ThreePairs12),
        (40, ThreePairs12),
        (40, ThreePairs12),
        (40, ThreePairs12),
        (40, ThreePairs12),
        (40, ThreePairs12),
        (42, ThreePairs12),
        (45, ThreePairs12),
        (55, FourPairs12),
    ];

    static readonly Vector2 SideGun12 = new(0.65f, -0.1f);
    static readonly Vector2 OuterGun12 = new(0.85f, -0.4f);

    public void Fire12(int level)
    {
        if (player.evolveLevel < 1 || !player.shield12everActive)
            player.ActivateShield12(5.5f, false);
        Fire12_Sub(level);
        if (level < 0 || level >= Ship12Volleys.Length)
            return;
        (float speed, float[] pairs) = Ship12Volleys[level];
        foreach (float offset in pairs)
        {
            // At this level, the inner left gun is a little further out.
            float leftOffset = level == 5 && offset == 0.25f ? 0.3f : offset;
            Fire12_Main(false, Transform.Position + new Vector2(offset, 0), speed);
            Fire12_Main(true, Transform.Position + new Vector2(-leftOffset, 0), speed);
        }
    }

    /// <summary>Against other players, the evolved ship deals 10 % more damage per evolve level.</summary>
    float PvpDamageFactor12 =>
        GameManager.Instance.isPvP && player.isEvolve12 ? 1 + 0.1f * Math.Max(0, player.evolveLevel) : 1;

    public void Fire12_Main(bool isLeft, Vector2 posFire, float speed)
    {
        float evolveFactor = player.IsEvolving ? bull12evolve_dmgMult : 1;
        float tableDamage = ValueAtLevelOrSuper(bullet12MainDamage) * SuperWingDamageFactor * evolveFactor;
        float damage = ShotDamage(12, tableDamage) * PvpDamageFactor12;
        string template = isLeft ? "BulletMain12Left" : "BulletMain12Right";
        BulletController bullet = Pools.Spawn<BulletController>(template, posFire);
        bullet.setBull(BulletBox.Bolt, damage, speed);
    }

    public void Fire12_Sub(int level)
    {
        if (player.safeSpaceShip12 is not { Active: true })
            return;
        int pairs = level switch
        {
            <= 6 => 2,
            <= 12 => 3,
            _ => 4,
        };
        for (int i = 1; i <= pairs; i++)
        {
            Vector2 gun = i == 4 ? OuterGun12 : SideGun12;
            Fire12_SubBullet(true, Transform.Position + gun with { X = -gun.X }, 5 * i);
            Fire12_SubBullet(false, Transform.Position + gun, -5 * i);
        }
    }

    /// <summary>Uses the damage factor of the actual power level, even in super mode.</summary>
    public void Fire12_SubBullet(bool isLeft, Vector2 pos, float rot)
    {
        float levelFactor = ValueAtLevel(bull12_powerDmgMult) / bull12_powerDmgMult[tableLevel];
        float tableDamage = ValueAtLevelOrSuper(bullet12SubDamage) * SuperWingDamageFactor * levelFactor;
        float damage = ShotDamage(12, tableDamage, 0.8f) * PvpDamageFactor12;
        BulletController bullet = Pools.Spawn<BulletController>("BullPlayer", pos, rot);
        bullet.setBull(BulletBox.Needle, damage, 30);
        bullet.SetSprite(MGBulletConfig.instance.ship12_bullMain_sprites[ItemManager.SkinOf(12), ShotStrength.Weak]);
    }

    public void Fire12_Chain()
    {
        if (player.evolveLevel < 1)
            return;
        float damage = (thunderDmg12[player.evolveLevel - 1] + 0.5f * levelBull) * PvpDamageFactor12;
        int jumps = Math.Clamp(levelBull / 3, 1, 4) + 3;
        SpawnChain("BullPlayer_Chain", Transform.Position, damage, jumps)?.Shoot(Transform.Position, null);
    }
}

/// <summary>Gives ship 12's main bullets the sprite for the current skin and strength.</summary>
public class BulletShip12 : Component
{
    public SpriteRenderer? sprBullet;

    protected override void OnEnable()
    {
        if (sprBullet != null && PlayerController.instanceExists)
            sprBullet.Sprite = MGBulletConfig.instance.ship12_bullMain_sprites[
                ItemManager.SkinOf(12),
                PlayerController.Instance.shotStrength
            ];
    }
}
