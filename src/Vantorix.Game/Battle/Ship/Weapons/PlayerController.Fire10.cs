using System.Numerics;

namespace Vantorix.Game;

/// <summary>
/// Ship 10: a heavy shell, which bursts into a fan of homing bullets, and a laser on each wing. Some skins add
/// lightning chains to the lasers.
/// </summary>
public partial class PlayerController
{
    const float Ship10LaserReach = 10;

    /// <summary>The power level whose laser damage applies in super mode.</summary>
    const int Ship10SuperLaserPower = 13;

    /// <summary>Minimum seconds between two lightning chains.</summary>
    public float Ship10ChainInterval = 2;
    public float LastShip10ChainTime;

    public void FireShip10(int level, bool isSuper)
    {
        FireShip10Shell(level);
        FireShip10Lasers(Ship10LaserDamage, isSuper);
    }

    float Ship10EvolveFactor => Ship.IsEvolved ? Ship10EvolveDamageFactor : 1;

    /// <summary>Lightning chains are stronger while a player tries out the ship.</summary>
    static float Ship10TrialChainFactor => IsTrial ? 1.8f : 1;

    /// <summary>Fires a shell. Its damage and its size depend on the power level.</summary>
    public void FireShip10Shell(int level)
    {
        float damage =
            Damage.OfShot(10, Ship10BulletDamage[level] * Ship10EvolveFactor, 2 * Ship10DamageFactor)
            * SuperWingDamageFactor;
        int shellSize = level switch
        {
            <= 2 => 0,
            <= 4 => 1,
            <= 6 => 2,
            <= 8 => 3,
            _ => 4,
        };
        FireShip10Shell(Transform.Position + NosePosition, angle: 0, shellSize, damage, speed: 40);
    }

    /// <param name="size">0 to 4.</param>
    public void FireShip10Shell(Vector2 position, float angle, int size, float damage, float speed)
    {
        PlayerBulletLooks looks = PlayerBulletLooks.Instance;
        SkinSprites sprites = IsShip10InSecondLife ? looks.Ship10SecondLifeMainSprites : looks.Ship10MainSprites;
        PlayerBullet shell = Pools.Spawn<PlayerBullet>("BullPlayer", position, angle);
        shell.Initialise(BulletHitShape.LargeShell, damage * 1.1f, speed, type: PlayerBullet.Ship10FirstShell);
        shell.SetSprite(sprites[BattleSkins.OfShip(10), Power.ShotStrength]);
        shell.SetAlphaAndScale(1, looks.Ship10ShellScales[size]);
    }

    bool IsShip10InSecondLife => Ship.Ship10Guard is { IsSecondLife: true };

    /// <summary>
    /// Fires one of the homing bullets into which a shell bursts. Its damage does not depend on the power level.
    /// </summary>
    public void FireShip10Seeker(Vector2 position, float angle, Transform? target)
    {
        int skin = BattleSkins.OfShip(10);
        PlayerBulletLooks looks = PlayerBulletLooks.Instance;
        SkinSprites sprites = IsShip10InSecondLife ? looks.Ship10SecondLifeSideSprites : looks.Ship10SideSprites;
        float damage =
            (1 + Damage.EffectiveUpgradesOf(10) / 10) * ShotDamage.ServerFactor(10) * Damage.SkinFactor(10, skin);
        PlayerBullet seeker = Pools.Spawn<PlayerBullet>("BullPlayer", position, angle);
        seeker.Initialise(BulletHitShape.Needle, damage, bulletSpeed: 15, target);
        seeker.SetSprite(sprites[skin, Power.ShotStrength]);
    }

    /// <summary>Damages what the two wing lasers hit.</summary>
    public void FireShip10Lasers(float[] damageByPower, bool isSuper)
    {
        Ship.ResizeShip10Lasers(isSuper: false);
        float baseDamage = isSuper ? damageByPower[Ship10SuperLaserPower] : damageByPower[Power.TableLevel] * 0.6f;
        float damage = Damage.OfShot(10, baseDamage);
        if (!CurrentBattle.IsSuperLeagueMatch && !CurrentBattle.IsSurvivalMatch)
            PlayerBullet.AddTalentAndRankDamage(ref damage);
        damage *= SuperWingDamageFactor * Ship10EvolveFactor * Ship10DamageFactor * (Power.Level == 0 ? 0.75f : 1);
        if (Ship.Ship10Guard is not { } guard)
            return;
        FireShip10WingLaser(guard.LeftLaserStart, guard.LeftLaserEnd, damage);
        FireShip10WingLaser(guard.RightLaserStart, guard.RightLaserEnd, damage);
    }

    /// <summary>Casts three parallel rays, so that a wide target is hit three times.</summary>
    void FireShip10WingLaser(Transform? start, Transform? end, float damage)
    {
        if (start == null || end == null)
            return;
        Vector2 from = start.Position;
        Vector2 direction = Vector2.Normalize(end.Position - from);
        float offset = 0.1f + 0.02f * Power.Level;
        CastRay(from);
        CastRay(from + new Vector2(-offset, 1));
        CastRay(from + new Vector2(offset, 1));

        void CastRay(Vector2 rayStart) =>
            DamageWithShip10Laser(ShotTargets.FindFirst(rayStart, radius: 0, direction, Ship10LaserReach), damage);
    }

    /// <summary>
    /// Damages the target that a ray has hit, if any. With some skins, lightning follows from time to time.
    /// </summary>
    public void DamageWithShip10Laser(CastHit? hit, float damage)
    {
        if (hit is not { } impact || !ShotTargets.TryDamage(impact.Object, damage))
            return;
        float chainInterval = Ship10ChainInterval * (Ship.EvolveStage >= 3 ? 0.8f : 1);
        if (Skins.HasSpecialAbility(BattleSkins.OfShip(10)) && Time.Now >= LastShip10ChainTime + chainInterval)
        {
            FireShip10SkinChain(impact.Object.Transform, 2 * damage);
            LastShip10ChainTime = (float)Time.Now;
        }
        PlayerBullet.SpawnImpact("EffHitBull8", impact.Point);
    }

    /// <summary>
    /// Fires the lightning chain that some skins add to the lasers. It starts at the target they hit.
    /// </summary>
    public void FireShip10SkinChain(Transform start, float damage)
    {
        int jumps = Ship.EvolveStage >= 3 ? 4 : 3;
        damage *= Ship10TrialChainFactor;
        ChainBullet? chain = SpawnLightningChain("BullPlayer_Chain", start.Position, damage, jumps);
        if (chain == null)
            return;
        chain.Bullet!.DamageType = DamageType.Chain;
        chain.Shoot(start.Position, start);
    }

    /// <summary>Fires the lightning chain that starts at an enemy when a ball of the guard rams it.</summary>
    public void FireShip10GuardChain(Vector2 position, float baseDamage)
    {
        float damage = (Power.Level * 1.35f + baseDamage) * Ship10TrialChainFactor;
        int jumps = Math.Clamp(Power.Level / 3, 2, 4) + 1;
        SpawnLightningChain("BullPlayer_ChainEMP", position, damage, jumps)?.Shoot(position, null);
    }
}
