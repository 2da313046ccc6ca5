using System.Numerics;

namespace Vantorix.Game;

/// <summary>Ship 10: slow heavy shots that burst into a fan of homing bullets, and a laser on each wing.</summary>
public partial class PlayerController
{
    const float LaserReach10 = 10;
    const int SuperLaserLevel = 13;

    public float ship10_skin4_chainGap = 2;
    public float ship10_skin4_chainLast;

    public void Fire10(int lvlBull, bool sp)
    {
        Fire10_Main(lvlBull);
        Fire10_Laser(dmgLaser10, sp);
    }

    float EvolveFactor10 => player.IsEvolving ? bull10evolve_dmgMult : 1;

    public void Fire10_Main(int level)
    {
        float damage =
            ShotDamage(10, dmgBullet10[level] * EvolveFactor10, 2 * bull10_dmgMult) * (super ? dmgSuperWing : 1);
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

    public void Fire10_Main(Vector2 posFire, float rot, int type, float dmg, float speed)
    {
        MGBulletConfig looks = MGBulletConfig.instance;
        BulletController shell = Pools.Spawn<BulletController>("BullPlayer", posFire, rot);
        shell.setBull(-1, 13, dmg * 1.1f, speed, null, 50, 0);
        shell.SetSprite(
            (IsSecondLife10 ? looks.ship10_bullMain2_sprites : looks.ship10_bullMain1_sprites)[
                ItemManager.SkinOf(10),
                shotStrength
            ]
        );
        shell.SetScaleFade(1, looks.typeScale[9][type]);
    }

    bool IsSecondLife10 => player.ship10Controller is { isSecondLife: true };

    /// <summary>The damage does not depend on the power level.</summary>
    public void Fire10_Sub(Vector2 posFire, float rot, Transform? dir)
    {
        int skin = ItemManager.SkinOf(10);
        MGBulletConfig looks = MGBulletConfig.instance;
        BulletController seeker = Pools.Spawn<BulletController>("BullPlayer", posFire, rot);
        seeker.setBull(
            -1,
            1,
            (1 + EffectiveUpgrades(10) / 10) * RemoteFactor(10) * GetSkinDamageMult(10, skin),
            15,
            dir,
            0,
            0
        );
        seeker.SetSprite(
            (IsSecondLife10 ? looks.ship10_bullSub2_sprites : looks.ship10_bullSub1_sprites)[skin, shotStrength]
        );
    }

    public void Fire10_Laser(float[] dmgLaser, bool sp)
    {
        player.SetLevelLaser10(false);
        float damage = ShotDamage(10, sp ? dmgLaser[SuperLaserLevel] : dmgLaser[tableLevel] * 0.6f);
        if (!ItemManager.isPvpFullSkill && !ItemManager.isPVPSurvival)
            BulletController.CalculateCardDamage(ref damage);
        damage *= (super ? dmgSuperWing : 1) * EvolveFactor10 * bull10_dmgMult * (levelBull == 0 ? 0.75f : 1);
        if (player.ship10Controller is not { } rig)
            return;
        CastWing10(rig.posStartLeft, rig.posEndLeft, damage);
        CastWing10(rig.posStartRight, rig.posEndRight, damage);
    }

    /// <summary>Casts three parallel rays, so that a wide target is hit three times.</summary>
    void CastWing10(Transform? start, Transform? end, float damage)
    {
        if (start == null || end == null)
            return;
        Vector2 from = start.Position;
        Vector2 way = Vector2.Normalize(end.Position - from);
        float aside = 0.1f + 0.02f * levelBull;
        CheckHitRaycast10(HitScan.First(from, 0, way, LaserReach10), damage);
        CheckHitRaycast10(HitScan.First(from + new Vector2(-aside, 1), 0, way, LaserReach10), damage);
        CheckHitRaycast10(HitScan.First(from + new Vector2(aside, 1), 0, way, LaserReach10), damage);
    }

    public void CheckHitRaycast10(Hit? hit, float dmg)
    {
        if (hit is not { } met || !HitScan.TryDamage(met.Object, dmg))
            return;
        float gap = ship10_skin4_chainGap * (player.evolveLevel >= 3 ? 0.8f : 1);
        if (Skins.HasExtras(ItemManager.SkinOf(10)) && Time.Now >= ship10_skin4_chainLast + gap)
        {
            Ship10_FireChainSkin4(met.Object.Transform, 2 * dmg);
            ship10_skin4_chainLast = (float)Time.Now;
        }
        BulletController.SpawnImpact("EffHitBull8", met.Point, 0, ImpactType.BulletImpact, true);
    }

    public void Ship10_FireChainSkin4(Transform startTrans, float dmg)
    {
        MGChainBullet? chain = SpawnChain(
            "BullPlayer_Chain",
            startTrans.Position,
            dmg * (IsTrialBattle ? 1.8f : 1),
            player.evolveLevel >= 3 ? 4 : 3
        );
        if (chain == null)
            return;
        chain.bulletController!.damageType = DamageType.Chain;
        chain.Shoot(startTrans.Position, startTrans);
    }

    public void Evolve10_FireChainEMP(Vector2 posFire, float dmg)
    {
        float damage = (levelBull * 1.35f + dmg) * (IsTrialBattle ? 1.8f : 1);
        SpawnChain("BullPlayer_ChainEMP", posFire, damage, Math.Clamp(levelBull / 3, 2, 4) + 1)?.Shoot(posFire, null);
    }
}
