namespace Vantorix.Game;

// Hits by the ship's bullets.
public sealed partial class EnemyHits
{
    /// <summary>Maximum damage to a boss by a bullet that takes a percentage of its health.</summary>
    const float MaxPercentDamage = 1500;

    /// <summary>Applies a hit by a bullet, which then ends or flies on.</summary>
    public void TakeShot(PlayerBullet bullet)
    {
        if (!bullet.TryHit(enemy.GameObject))
            return;
        float damage = RollDamage(bullet);
        bullet.OnHitAccepted(enemy.GameObject);
        if (bullet.HasToxicBlast && (bullet.ToxicBlastChance >= 1 || RollChance(bullet.ToxicBlastChance)))
            enemy.Status.ApplyToxicBlast();
        if (bullet.GunSilenceSeconds > 0)
            enemy.Guns.ApplyEmp(bullet.GunSilenceSeconds);
        ApplyDamage(bullet, damage);
        ShowImpact(bullet);
        ShowHit();
        enemy.DieIfOutOfHealth();
        if (bullet.BulletType == PlayerBulletType.PiercingUniverseBullet)
        {
            // This bullet only does damage, and always flies on.
            ImpactEffects.Spawn("PooledBlueHit", enemy.Transform.Position, oneShot: false);
            return;
        }
        enemy.OnHit();
        // Must come before the end of the bullet, which loses its values when it returns to its pool.
        ApplyStates(bullet);
        EndUnlessPiercing(bullet);
    }

    /// <summary>Returns the bullet's damage. A critical hit deals more, and is shown as such.</summary>
    static float RollDamage(PlayerBullet bullet)
    {
        bool isCritical = bullet.CriticalChance > 0 && GameRandom.Fraction <= bullet.CriticalChance;
        if (!isCritical)
            return bullet.Damage;
        Explosions.Play("CriticalHit", bullet.Transform.Position);
        float damage = bullet.Damage * bullet.CriticalDamageFactor;
        CriticalHitText.Show(damage, bullet.Transform.Position);
        return damage;
    }

    void ApplyDamage(PlayerBullet bullet, float damage)
    {
        float instantKillFactor = enemy.IsMiniBoss ? bullet.MiniBossInstantKillFactor : 1;
        if (!enemy.IsBossOrPart && RollChance(bullet.InstantKillChance * instantKillFactor))
        {
            enemy.TakeHeadshot();
            return;
        }
        bool hasPercentDamage = bullet.EnemyHealthPercent != 0 || bullet.BossHealthPercent != 0;
        if (hasPercentDamage && TheShip.Weapon is { HasPercentDamage: true })
            damage = CalculatePercentDamage(bullet);
        if (enemy.IsBossOrPart || enemy.IsMiniBoss)
            damage *= bullet.BossDamageFactor;
        enemy.ChangeHealth(-damage, bullet.DamageType, bullet);
    }

    /// <summary>Returns the damage of a bullet that takes a percentage of the enemy's health.</summary>
    float CalculatePercentDamage(PlayerBullet bullet)
    {
        float damage = enemy.IsBossOrPart
            ? Math.Clamp(bullet.BossHealthPercent * enemy.PercentDamageBase / 100, 0, MaxPercentDamage)
            : bullet.EnemyHealthPercent * enemy.MaxHealth / 100;
        damage = DamageBonuses.Apply(damage);
        return bullet.TemperatureState == TemperatureState.Burned
            ? damage * ElementRules.BurningShotDamageFactor
            : damage;
    }

    void ShowImpact(PlayerBullet bullet)
    {
        const float EffectOffset = 1f / 3;
        if (TheShip.Weapon is not { } weapon)
            return;
        bool isLarge = enemy.IsBossOrPart || enemy.IsMiniBoss || enemy.IsLarge;
        if ((isLarge ? weapon.LargeEnemyImpact : weapon.SmallEnemyImpact) is { } effect)
            BattleEffects.PlayImpact(effect, bullet.Transform.Position + new Vector2(0, EffectOffset));
    }

    /// <summary>Stuns, burns, chills or freezes the enemy, if the bullet can do that.</summary>
    void ApplyStates(PlayerBullet bullet)
    {
        if (bullet.StunSeconds > 0 && enemy.Health > 0)
            enemy.ApplyStun(bullet.StunSeconds);
        enemy.Status.ApplyTemperature(bullet.TemperatureState);
        enemy.Flight?.FreezeByShot(bullet);
    }

    /// <summary>Ends the bullet, unless it is of a type that flies on through the enemy.</summary>
    void EndUnlessPiercing(PlayerBullet bullet)
    {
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
                BattleEffects.Spawn("PooledBlueHit", enemy.Transform.Position);
                return;
            case PlayerBulletType.Drone7PiercingBullet when !enemy.IsBossOrPart:
                bullet.WeakenDrone7Bullet();
                BattleEffects.Spawn("PooledBlueHit", enemy.Transform.Position);
                return;
        }
        bool isPiercing =
            bullet.IsShip10GuardArrow
            || bullet.BulletType == PlayerBulletType.Ship9Fireball
            || (!enemy.IsBossOrPart && (bullet.IsInvisible || bullet.BulletType == PlayerBulletType.Ship13ThrownBlade));
        if (!isPiercing)
            bullet.SurviveHitOrEnd();
    }
}
