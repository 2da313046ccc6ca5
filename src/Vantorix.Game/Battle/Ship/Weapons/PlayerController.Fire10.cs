using System.Numerics;

namespace Vantorix.Game;

/// <summary>Ship 10: slow heavy shots that burst into a fan of homing bullets, and a laser on each wing.</summary>
public partial class PlayerController
{
    const float LaserReach10 = 10;
    const int SuperLaserLevel = 13;

    public float ship10_skin4_chainGap = 2;
    public float ship10_skin4_chainLast;

    public void Fire10(int level, bool isSuper)
    {
        Fire10_Main(level);
        Fire10_Laser(dmgLaser10, isSuper);
    }

    float EvolveFactor10 => player.IsEvolving ? bull10evolve_dmgMult : 1;

    static float TrialChainFactor10 => IsTrialBattle ? 1.8f : 1;

    public void Fire10_Main(int level)
    {
        float damage = ShotDamage(10, dmgBullet10[level] * EvolveFactor10, 2 * bull10_dmgMult) * SuperWingDamageFactor;
        int size = level switch
        {
            <= 2 => 0,
            <= 4 => 1,
            <= 6 => 2,
            <= 8 => 3,
            _ => 4,
        };
        Fire10_Main(Transform.Position + Nose, 0, size, damage, 40);
    }

    public void Fire10_Main(Vector2 posFire, float rot, int size, float dmg, float speed)
    {
        MGBulletConfig config = MGBulletConfig.instance;
        SkinSprites sprites = IsSecondLife10 ? config.ship10_bullMain2_sprites : config.ship10_bullMain1_sprites;
        BulletController shell = Pools.Spawn<BulletController>("BullPlayer", posFire, rot);
        shell.setBull(BulletBox.LargeShell, dmg * 1.1f, speed, type: BulletController.BULLET_MAIN_10);
        shell.SetSprite(sprites[ItemManager.SkinOf(10), shotStrength]);
        shell.SetScaleFade(1, config.typeScale[9][size]);
    }

    bool IsSecondLife10 => player.ship10Controller is { isSecondLife: true };

    /// <summary>The damage does not depend on the power level.</summary>
    public void Fire10_Sub(Vector2 posFire, float rot, Transform? target)
    {
        int skin = ItemManager.SkinOf(10);
        MGBulletConfig config = MGBulletConfig.instance;
        SkinSprites sprites = IsSecondLife10 ? config.ship10_bullSub2_sprites : config.ship10_bullSub1_sprites;
        float damage = (1 + EffectiveUpgrades(10) / 10) * RemoteFactor(10) * GetSkinDamageMult(10, skin);
        BulletController seeker = Pools.Spawn<BulletController>("BullPlayer", posFire, rot);
        seeker.setBull(BulletBox.Needle, damage, 15, target);
        seeker.SetSprite(sprites[skin, shotStrength]);
    }

    public void Fire10_Laser(float[] dmgLaser, bool isSuper)
    {
        player.SetLevelLaser10(false);
        float damage = ShotDamage(10, isSuper ? dmgLaser[SuperLaserLevel] : dmgLaser[tableLevel] * 0.6f);
        if (!ItemManager.isPvpFullSkill && !ItemManager.isPVPSurvival)
            BulletController.CalculateCardDamage(ref damage);
        damage *= SuperWingDamageFactor * EvolveFactor10 * bull10_dmgMult * (levelBull == 0 ? 0.75f : 1);
        if (player.ship10Controller is not { } ship)
            return;
        FireWingLaser10(ship.posStartLeft, ship.posEndLeft, damage);
        FireWingLaser10(ship.posStartRight, ship.posEndRight, damage);
    }

    /// <summary>Casts three parallel rays, so that a wide target is hit three times.</summary>
    void FireWingLaser10(Transform? start, Transform? end, float damage)
    {
        if (start == null || end == null)
            return;
        Vector2 from = start.Position;
        Vector2 direction = Vector2.Normalize(end.Position - from);
        float offset = 0.1f + 0.02f * levelBull;
        CheckHitRaycast10(HitScan.First(from, 0, direction, LaserReach10), damage);
        CheckHitRaycast10(HitScan.First(from + new Vector2(-offset, 1), 0, direction, LaserReach10), damage);
        CheckHitRaycast10(HitScan.First(from + new Vector2(offset, 1), 0, direction, LaserReach10), damage);
    }

    public void CheckHitRaycast10(Hit? hit, float dmg)
    {
        if (hit is not { } impact || !HitScan.TryDamage(impact.Object, dmg))
            return;
        float gap = ship10_skin4_chainGap * (player.evolveLevel >= 3 ? 0.8f : 1);
        if (Skins.HasExtras(ItemManager.SkinOf(10)) && Time.Now >= ship10_skin4_chainLast + gap)
        {
            Ship10_FireChainSkin4(impact.Object.Transform, 2 * dmg);
            ship10_skin4_chainLast = (float)Time.Now;
        }
        BulletController.SpawnImpact("EffHitBull8", impact.Point, 0, ImpactType.BulletImpact, true);
    }

    public void Ship10_FireChainSkin4(Transform startTrans, float dmg)
    {
        int jumps = player.evolveLevel >= 3 ? 4 : 3;
        MGChainBullet? chain = SpawnChain("BullPlayer_Chain", startTrans.Position, dmg * TrialChainFactor10, jumps);
        if (chain == null)
            return;
        chain.bulletController!.damageType = DamageType.Chain;
        chain.Shoot(startTrans.Position, startTrans);
    }

    public void Evolve10_FireChainEMP(Vector2 posFire, float dmg)
    {
        float damage = (levelBull * 1.35f + dmg) * TrialChainFactor10;
        int jumps = Math.Clamp(levelBull / 3, 2, 4) + 1;
        SpawnChain("BullPlayer_ChainEMP", posFire, damage, jumps)?.Shoot(posFire, null);
    }
}
