/*
 * Keeps a bullet's per-shot settings from leaking into the next shot when the object is reused. Of
 * copies the values once, while they are still those of the template, and Restore writes the same
 * set back. A few more settings are not stored, because Restore gives them fixed values. A new
 * setting that weapons may change needs a property here and a line in both Of and Restore, or it
 * must join the fixed values; otherwise it survives into the next shot.
 */
namespace Vantorix.Game;

/// <summary>
/// Remembers those values of a bullet that a weapon may change for a single shot. When the bullet returns to its pool,
/// they are restored, so that the next weapon starts with the values of the template.
/// </summary>
readonly struct BulletDefaults
{
    /// <summary>
    /// The properties are private and can only be set during initialisation, so a snapshot cannot
    /// change after Of has built it. In a default instance they are all zero or false.
    /// </summary>
    float CriticalChance { get; init; }
    float CriticalDamageFactor { get; init; }
    float BossDamageFactor { get; init; }
    float InstantKillChance { get; init; }
    float MiniBossInstantKillFactor { get; init; }
    float ShieldPiercingChance { get; init; }
    float ToxicBlastChance { get; init; }
    float ExplosionDamageFactor { get; init; }
    float AllowedHeightAboveScreen { get; init; }
    float StunSeconds { get; init; }
    float GunSilenceSeconds { get; init; }
    float FreezeSeconds { get; init; }
    int HitsLeft { get; init; }
    bool ShouldEndOnHit { get; init; }
    bool ShouldDespawnOffScreen { get; init; }
    bool CanDestroyEnemyBullets { get; init; }
    bool CanHitTargetAgain { get; init; }
    bool ShouldNotFreezeNearBottom { get; init; }
    bool HasToxicBlast { get; init; }
    bool IsInvisible { get; init; }
    TemperatureState TemperatureState { get; init; }

    /// <summary>Reads the values of a bullet that has just been created from its template.</summary>
    public static BulletDefaults Of(PlayerBullet bullet) =>
        new()
        {
            CriticalChance = bullet.CriticalChance,
            CriticalDamageFactor = bullet.CriticalDamageFactor,
            BossDamageFactor = bullet.BossDamageFactor,
            InstantKillChance = bullet.InstantKillChance,
            MiniBossInstantKillFactor = bullet.MiniBossInstantKillFactor,
            ShieldPiercingChance = bullet.ShieldPiercingChance,
            ToxicBlastChance = bullet.ToxicBlastChance,
            ExplosionDamageFactor = bullet.ExplosionDamageFactor,
            AllowedHeightAboveScreen = bullet.AllowedHeightAboveScreen,
            StunSeconds = bullet.StunSeconds,
            GunSilenceSeconds = bullet.GunSilenceSeconds,
            FreezeSeconds = bullet.FreezeSeconds,
            HitsLeft = bullet.HitsLeft,
            ShouldEndOnHit = bullet.ShouldEndOnHit,
            ShouldDespawnOffScreen = bullet.ShouldDespawnOffScreen,
            CanDestroyEnemyBullets = bullet.CanDestroyEnemyBullets,
            CanHitTargetAgain = bullet.CanHitTargetAgain,
            ShouldNotFreezeNearBottom = bullet.ShouldNotFreezeNearBottom,
            HasToxicBlast = bullet.HasToxicBlast,
            IsInvisible = bullet.IsInvisible,
            TemperatureState = bullet.TemperatureState,
        };

    /// <summary>
    /// Expects a snapshot that Of took from this same bullet. A default instance would write zeros,
    /// and one from another template would give the bullet that template's values. It has to run
    /// before the next weapon sets up its shot, since it would overwrite that weapon's changes.
    /// </summary>
    public void Restore(PlayerBullet bullet)
    {
        bullet.CriticalChance = CriticalChance;
        bullet.CriticalDamageFactor = CriticalDamageFactor;
        bullet.BossDamageFactor = BossDamageFactor;
        bullet.InstantKillChance = InstantKillChance;
        bullet.MiniBossInstantKillFactor = MiniBossInstantKillFactor;
        bullet.ShieldPiercingChance = ShieldPiercingChance;
        bullet.ToxicBlastChance = ToxicBlastChance;
        bullet.ExplosionDamageFactor = ExplosionDamageFactor;
        bullet.AllowedHeightAboveScreen = AllowedHeightAboveScreen;
        bullet.StunSeconds = StunSeconds;
        bullet.GunSilenceSeconds = GunSilenceSeconds;
        bullet.FreezeSeconds = FreezeSeconds;
        // If the template has 3 and a weapon changed it to 1 for its shot, the next shot starts
        // with 3 again.
        bullet.HitsLeft = HitsLeft;
        bullet.ShouldEndOnHit = ShouldEndOnHit;
        bullet.ShouldDespawnOffScreen = ShouldDespawnOffScreen;
        bullet.CanDestroyEnemyBullets = CanDestroyEnemyBullets;
        bullet.CanHitTargetAgain = CanHitTargetAgain;
        bullet.ShouldNotFreezeNearBottom = ShouldNotFreezeNearBottom;
        bullet.HasToxicBlast = HasToxicBlast;
        // BulletGlow.Show returns early for invisible bullets, so a leftover true would keep the
        // next shot from glowing.
        bullet.IsInvisible = IsInvisible;
        bullet.TemperatureState = TemperatureState;

        // No template sets the following values.
        bullet.ShouldSeekTarget = bullet.CanRetarget = false;
        // Zero means no share of the target's health, so only a weapon that sets a percentage gets
        // one.
        bullet.BossHealthPercent = bullet.EnemyHealthPercent = 0;
        // A leftover Homing would let ShowForDamageBonuses light up a straight shot for the homing
        // bonus.
        bullet.DamageType = DamageType.None;
        // These two references are dropped so that the pooled bullet does not carry one weapon's
        // extras into another weapon's shot.
        bullet.ExtraHitExplosion = null;
        bullet.BurningZoneTemplate = null;
    }
}
