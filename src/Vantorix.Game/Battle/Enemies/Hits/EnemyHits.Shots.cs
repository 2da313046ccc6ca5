namespace Vantorix.Game;

// Hits by the ship's bullets.
public sealed partial class EnemyHits
{
    /// <summary>Maximum damage to a boss by a bullet that takes a percentage of its health.</summary>
    const float MaxPercentDamage = 1500;

    /// <summary>Applies a hit by a bullet, which then ends or flies on.</summary>
    public void TakeShot(PlayerBullet bullet)
    {
        if (!bullet.CanHitTargetAgain)
        {
            if (bullet.HitTargets.Contains(enemy.GameObject))
                return;
            bullet.HitTargets.Add(enemy.GameObject);
        }
        float damage = RollDamage(bullet);
        bullet.OnHitAccepted(enemy.GameObject);
        if (bullet.HasToxicBlast && (bullet.ToxicBlastChance >= 1 || bullet.ToxicBlastChance >= GameRandom.Fraction))
            enemy.Status.ApplyToxicBlast();
        if (bullet.GunSilenceSeconds > 0)
            enemy.Guns.Silence(bullet.GunSilenceSeconds);
        ApplyShotDamage(bullet, damage);
        ShowImpact(bullet);
        ShowHit();
        enemy.DieIfOutOfHealth();
        if (bullet.BulletType == PlayerBulletType.PiercingUniverseBullet)
        {
            ImpactEffects.Spawn("EffHitBull8Skin1", enemy.Transform.Position, oneShot: false);
            return;
        }
        enemy.OnHit();
        EndShot(bullet);
    }

    /// <summary>Returns the bullet's damage. A critical hit deals more, and is shown as such.</summary>
    static float RollDamage(PlayerBullet bullet)
    {
        bool isCritical = bullet.CriticalChance > 0 && GameRandom.Fraction <= bullet.CriticalChance;
        if (!isCritical)
            return bullet.Damage;
        Explosions.Play("FxCrit", bullet.Transform.Position);
        float damage = bullet.Damage * bullet.CriticalDamageFactor;
        CriticalHitText.Show(damage, bullet.Transform.Position);
        return damage;
    }

    void ApplyShotDamage(PlayerBullet bullet, float damage)
    {
        bool hasPercentDamage = bullet.EnemyHealthPercent != 0 || bullet.BossHealthPercent != 0;
        if (hasPercentDamage && TheShip.Weapon is { HasPercentDamage: true })
            ApplyPercentDamage(bullet);
        else if (enemy.IsBossOrPart)
            enemy.ChangeHealth(-damage * bullet.BossDamageFactor, bullet.DamageType, bullet);
        else if (RollInstantKill(bullet))
            enemy.DieAtOnce();
        else
            enemy.ChangeHealth(-damage * (enemy.IsMiniBoss ? bullet.BossDamageFactor : 1), bullet.DamageType, bullet);
    }

    void ApplyPercentDamage(PlayerBullet bullet)
    {
        if (!enemy.IsBossOrPart && RollInstantKill(bullet))
        {
            enemy.DieAtOnce();
            return;
        }
        float loss = enemy.IsBossOrPart
            ? Math.Clamp(bullet.BossHealthPercent * enemy.PercentDamageBase / 100, 0, MaxPercentDamage)
            : bullet.EnemyHealthPercent * enemy.MaxHealth / 100;
        loss = DamageBonuses.Apply(loss);
        if (bullet.TemperatureState == TemperatureState.Burned)
            loss *= ElementRules.BurningShotDamageFactor;
        bool isAnyBoss = enemy.IsBossOrPart || enemy.IsMiniBoss;
        enemy.ChangeHealth(-loss * (isAnyBoss ? bullet.BossDamageFactor : 1), bullet.DamageType, bullet);
    }

    bool RollInstantKill(PlayerBullet bullet) =>
        bullet.InstantKillChance > 0
        && GameRandom.Fraction <= bullet.InstantKillChance * (enemy.IsMiniBoss ? bullet.MiniBossInstantKillFactor : 1);

    void ShowImpact(PlayerBullet bullet)
    {
        const float EffectOffset = 1f / 3;
        if (TheShip.Weapon is not { } weapon)
            return;
        bool isLarge = enemy.IsBossOrPart || enemy.IsMiniBoss || enemy.IsLarge;
        if ((isLarge ? weapon.LargeEnemyImpact : weapon.SmallEnemyImpact) is { } effect)
            BattleEffects.PlayImpact(effect, bullet.Transform.Position + new Vector2(0, EffectOffset));
    }

    /// <summary>Lets the bullet fly on, split or end, depending on its type.</summary>
    void EndShot(PlayerBullet bullet)
    {
        // Must come first: the bullet loses these values when it returns to its pool.
        if (bullet.StunSeconds > 0 && enemy.Health > 0)
            enemy.ApplyStun(bullet.StunSeconds);
        enemy.Status.ApplyTemperature(bullet.TemperatureState);
        enemy.Flight?.FreezeIfShotDoes(bullet);
        switch (bullet.BulletType)
        {
            case PlayerBulletType.Ship13LeftHeavyShot or PlayerBulletType.Ship13RightHeavyShot:
                TheShip
                    .Controller?.Weapons.Get<Ship13Weapon>()
                    .FireFan(bullet.BulletType == PlayerBulletType.Ship13LeftHeavyShot, bullet.Transform);
                bullet.SurviveHitOrEnd();
                return;
            case PlayerBulletType.Ship11PiercingShot:
                bullet.WeakenShip11Bullet();
                BattleEffects.Spawn("EffHitBull8Skin1", enemy.Transform.Position);
                return;
            case PlayerBulletType.Drone7PiercingBullet when !enemy.IsBossOrPart:
                bullet.WeakenDrone7Bullet();
                BattleEffects.Spawn("EffHitBull8Skin1", enemy.Transform.Position);
                return;
        }
        bool keepsFlying =
            bullet.BulletType is PlayerBulletType.Ship9Fireball or PlayerBulletType.Ship9PiercingBullet
            || (!enemy.IsBossOrPart && (bullet.IsInvisible || bullet.BulletType == PlayerBulletType.Ship13ThrownBlade));
        if (!keepsFlying && !bullet.IsShip10GuardArrow)
            bullet.SurviveHitOrEnd();
    }
}
