/*
 * Resolves the hit of a player's bullet on this enemy. TakeShot turns away repeated hits, rolls
 * for a critical hit, applies effects and damage, checks for death, and then lets EndShot decide
 * whether the bullet flies on. ApplyShotDamage picks one damage rule per hit, and losses reach
 * ChangeHp as negative amounts. The steps read their values from the bullet, so it must not be
 * ended before EndShot.
 */
namespace Vantorix.Game;

// Hits by the ship's shots.
public partial class Enemy
{
    const float MaxPercentDamage = 1500;

    public virtual void TakeShot(PlayerBullet bc)
    {
        if (!bc.CanHitTargetAgain)
        {
            if (bc.HitTargets.Contains(GameObject))
                return;
            bc.HitTargets.Add(GameObject);
        }
        float damage = bc.Damage;
        // The raised damage counts only where ApplyShotDamage uses its argument: percentage
        // damage, flat EnemyDamage and headshots ignore it. The text shows the value before
        // BossDamageFactor.
        if (bc.CriticalChance > 0 && GameRandom.Fraction <= bc.CriticalChance)
        {
            BattleManager.PlayCritEffect(bc.Transform.Position);
            damage *= bc.CriticalDamageFactor;
            CriticalHitText.Show(damage, bc.Transform.Position);
        }
        bc.OnHitAccepted(GameObject);
        // Comes before the damage, so that the explosion is already in place if this very shot
        // kills the enemy.
        if (bc.HasToxicBlast && (bc.ToxicBlastChance >= 1 || bc.ToxicBlastChance >= GameRandom.Fraction))
            ApplyInjectedExplosion();
        if (bc.EmpSeconds > 0)
            ApplyEmp(bc.EmpSeconds);
        ApplyShotDamage(bc, damage);
        ShowImpact(bc);
        ShowHit();
        DieIfOutOfHp();
        // A successful pierce skips EndShot, and with it the stun and temperature debuffs of this
        // hit.
        if (
            Battle is { IsUniverseX: true }
            && Get<UniverseXTarget>() is { } impact
            && impact.TryPierce(bc, OwnTransform)
        )
            return;
        DropDueDrone();
        EndShot(bc);
    }

    void ApplyShotDamage(PlayerBullet bc, float damage)
    {
        bool isShip9 = TheShip.Index == ShipIndex.Ship9;
        bool hasPercentDamage = bc.EnemyHealthPercent != 0 || bc.BossHealthPercent != 0;
        // The first match wins: percentage damage goes before the boss rule, and flat EnemyDamage
        // rules out a headshot.
        if (isShip9 && hasPercentDamage)
            ApplyPercentDamage(bc);
        else if (IsBossOrPart)
            ApplyBossDamage(bc, damage * bc.BossDamageFactor);
        else if (isShip9 && bc.EnemyDamage != 0)
            ChangeHp(-bc.EnemyDamage, bc.DamageType, bc);
        else if (IsHeadshot(bc))
            TakeHeadshot();
        else
            ChangeHp(-damage * (IsMiniBoss ? bc.BossDamageFactor : 1), bc.DamageType, bc);
    }

    void ApplyBossDamage(PlayerBullet bc, float loss)
    {
        ChangeHp(-loss, bc.DamageType, bc);
        if (IsWorldBoss)
            PlayerState.DamageDealtInBattle += loss;
    }

    void ApplyPercentDamage(PlayerBullet bc)
    {
        // ApplyShotDamage has not rolled for a headshot on this path, so the roll still happens
        // once per hit.
        if (!IsBossOrPart && IsHeadshot(bc))
        {
            TakeHeadshot();
            return;
        }
        // For bosses, the cap comes before the bonuses: 2 percent of a base of 100000 is 2000, cut
        // to 1500, which a BossDamageFactor of 1.2 still raises to 1800. Other enemies lose an
        // uncapped share of MaxHp.
        float loss = IsBossOrPart
            ? Math.Clamp(bc.BossHealthPercent * PercentDamageBase / 100, 0, MaxPercentDamage)
            : bc.EnemyHealthPercent * MaxHp / 100;
        if (!PlayerState.IsSuperLeagueMatch && !PlayerState.IsSurvivalMatch)
            PlayerBullet.AddTalentAndRankDamage(ref loss);
        if (bc.TemperatureState == TemperatureState.Burned)
            loss *= PlayerShip.BurnedDamageFactor;
        if (IsBossOrPart)
            ApplyBossDamage(bc, loss * bc.BossDamageFactor);
        else
            ChangeHp(-loss * (IsMiniBoss ? bc.BossDamageFactor : 1), bc.DamageType, bc);
    }

    bool IsHeadshot(PlayerBullet bc) =>
        bc.HeadshotChance > 0
        && GameRandom.Fraction <= bc.HeadshotChance * (IsMiniBoss ? bc.SmallBossHeadshotFactor : 1);

    void ShowImpact(PlayerBullet bc)
    {
        const float EffectOffset = 1f / 3;
        int shipIndex = TheShip.Index;
        bool isLarge = IsBossOrPart || IsLarge || IsMiniBoss;
        // The pattern spans all three ships, so !isLarge applies to each of them.
        if (!isLarge && shipIndex is ShipIndex.Ship7 or ShipIndex.Ship8 or ShipIndex.Ship9)
            return;
        bool hasColdShots =
            shipIndex is ShipIndex.Ship9 or ShipIndex.Ship12
            || (shipIndex == ShipIndex.Ship7 && PlayerState.SkinOf(7) == 2);
        string effect = isLarge && hasColdShots ? "EffHitBull8" : "EffBossHit";
        BattleEffects.PlayImpact(effect, bc.Transform.Position + new Vector2(0, EffectOffset));
    }

    /// <summary>Lets the shot fly on, split or end, depending on its type.</summary>
    void EndShot(PlayerBullet bc)
    {
        // Must come first: the bullet loses these values when it returns to its pool.
        ApplyDebuffs(bc.StunSeconds, bc.TemperatureState);
        switch (bc.BulletType)
        {
            case PlayerBullet.LeftSplittingBullet13 or PlayerBullet.RightSplittingBullet13:
                TheShip.Controller?.FireFan13(bc.BulletType == PlayerBullet.LeftSplittingBullet13, bc.Transform);
                bc.SurviveHitOrEnd();
                return;
            case PlayerBullet.PiercingWave11:
                bc.WeakenShip11Bullet();
                BattleEffects.Spawn("EffHitBull8Skin1", OwnTransform.Position);
                return;
            case PlayerBullet.PiercingDroneBullet7 when !IsBossOrPart:
                bc.WeakenDrone7Bullet();
                BattleEffects.Spawn("EffHitBull8Skin1", OwnTransform.Position);
                return;
        }
        // PiercingDroneBullet7 gets here only against bosses, and does not fly on. ShieldWave9 and
        // PiercingBullet9 pass even through bosses.
        bool fliesOn =
            bc.BulletType is PlayerBullet.ShieldWave9 or PlayerBullet.PiercingBullet9
            || (!IsBossOrPart && (bc.IsInvisible || bc.BulletType == PlayerBullet.ThrownBlade13));
        if (!fliesOn && !bc.IsGuardArrow10)
            bc.SurviveHitOrEnd();
    }
}
