using System.Numerics;

namespace Vantorix.Game;

/// <summary>Ship 10: slow heavy shots that burst into a fan of homing bullets, and a laser on each wing.</summary>
public partial class PlayerController
{
    const float LaserReach10 = 10;
    const int SuperLaserPower10 = 13;

    public float Ship10ChainInterval = 2;
    public float LastShip10ChainTime;

    public void FireShip10(int level, bool isSuper)
    {
        FireShell10(level);
        FireLasers10(Ship10LaserDamage, isSuper);
    }

    float EvolveFactor10 => Ship.IsEvolved ? Ship10EvolveDamageFactor : 1;

    static float TrialChainFactor10 => IsTrialBattle ? 1.8f : 1;

    public void FireShell10(int level)
    {
        float damage =
            ShotDamage(10, Ship10BulletDamage[level] * EvolveFactor10, 2 * Ship10DamageFactor) * SuperWingDamageFactor;
        int size = level switch
        {
            <= 2 => 0,
            <= 4 => 1,
            <= 6 => 2,
            <= 8 => 3,
            _ => 4,
        };
        FireShell10(Transform.Position + NosePosition, 0, size, damage, 40);
    }

    public void FireShell10(Vector2 posFire, float rot, int size, float dmg, float speed)
    {
        PlayerBulletLooks config = PlayerBulletLooks.Instance;
        SkinSprites sprites = IsSecondLife10 ? config.Ship10SecondLifeMainSprites : config.Ship10MainSprites;
        PlayerBullet shell = Pools.Spawn<PlayerBullet>("BullPlayer", posFire, rot);
        shell.Initialise(BulletHitShape.LargeShell, dmg * 1.1f, speed, type: PlayerBullet.FirstBurstingShell10);
        shell.SetSprite(sprites[PlayerState.SkinOf(10), ShotStrength]);
        shell.SetAlphaAndScale(1, config.ScalesByType[9][size]);
    }

    bool IsSecondLife10 => Ship.Ship10Guard is { IsSecondLife: true };

    /// <summary>The damage does not depend on the power level.</summary>
    public void FireSeeker10(Vector2 posFire, float rot, Transform? target)
    {
        int skin = PlayerState.SkinOf(10);
        PlayerBulletLooks config = PlayerBulletLooks.Instance;
        SkinSprites sprites = IsSecondLife10 ? config.Ship10SecondLifeSideSprites : config.Ship10SideSprites;
        float damage = (1 + EffectiveUpgrades(10) / 10) * ServerDamageFactor(10) * GetSkinDamageFactor(10, skin);
        PlayerBullet seeker = Pools.Spawn<PlayerBullet>("BullPlayer", posFire, rot);
        seeker.Initialise(BulletHitShape.Needle, damage, 15, target);
        seeker.SetSprite(sprites[skin, ShotStrength]);
    }

    public void FireLasers10(float[] dmgLaser, bool isSuper)
    {
        Ship.ResizeLaser10(false);
        float damage = ShotDamage(10, isSuper ? dmgLaser[SuperLaserPower10] : dmgLaser[TablePower] * 0.6f);
        if (!PlayerState.IsSuperLeagueMatch && !PlayerState.IsSurvivalMatch)
            PlayerBullet.AddTalentAndRankDamage(ref damage);
        damage *= SuperWingDamageFactor * EvolveFactor10 * Ship10DamageFactor * (WeaponPower == 0 ? 0.75f : 1);
        if (Ship.Ship10Guard is not { } ship)
            return;
        FireWingLaser10(ship.LeftLaserStart, ship.LeftLaserEnd, damage);
        FireWingLaser10(ship.RightLaserStart, ship.RightLaserEnd, damage);
    }

    /// <summary>Casts three parallel rays, so that a wide target is hit three times.</summary>
    void FireWingLaser10(Transform? start, Transform? end, float damage)
    {
        if (start == null || end == null)
            return;
        Vector2 from = start.Position;
        Vector2 direction = Vector2.Normalize(end.Position - from);
        float offset = 0.1f + 0.02f * WeaponPower;
        DamageWithLaser10(HitScan.FindFirst(from, 0, direction, LaserReach10), damage);
        DamageWithLaser10(HitScan.FindFirst(from + new Vector2(-offset, 1), 0, direction, LaserReach10), damage);
        DamageWithLaser10(HitScan.FindFirst(from + new Vector2(offset, 1), 0, direction, LaserReach10), damage);
    }

    public void DamageWithLaser10(CastHit? hit, float dmg)
    {
        if (hit is not { } impact || !HitScan.TryDamage(impact.Object, dmg))
            return;
        float gap = Ship10ChainInterval * (Ship.EvolveLevel >= 3 ? 0.8f : 1);
        if (Skins.HasSpecialAbility(PlayerState.SkinOf(10)) && Time.Now >= LastShip10ChainTime + gap)
        {
            FireSkinChain10(impact.Object.Transform, 2 * dmg);
            LastShip10ChainTime = (float)Time.Now;
        }
        PlayerBullet.SpawnImpact("EffHitBull8", impact.Point, 0, ImpactType.BulletImpact, true);
    }

    public void FireSkinChain10(Transform startTrans, float dmg)
    {
        int jumps = Ship.EvolveLevel >= 3 ? 4 : 3;
        ChainBullet? chain = SpawnLightningChain(
            "BullPlayer_Chain",
            startTrans.Position,
            dmg * TrialChainFactor10,
            jumps
        );
        if (chain == null)
            return;
        chain.Bullet!.DamageType = DamageType.Chain;
        chain.Shoot(startTrans.Position, startTrans);
    }

    public void FireEmpChain10(Vector2 posFire, float dmg)
    {
        float damage = (WeaponPower * 1.35f + dmg) * TrialChainFactor10;
        int jumps = Math.Clamp(WeaponPower / 3, 2, 4) + 1;
        SpawnLightningChain("BullPlayer_ChainEMP", posFire, damage, jumps)?.Shoot(posFire, null);
    }
}
