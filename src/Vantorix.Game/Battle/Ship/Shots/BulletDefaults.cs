namespace Vantorix.Game;

/// <summary>The template's values for everything that a weapon may change for a single shot.</summary>
readonly struct BulletDefaults
{
    float CritChance { get; init; }
    float CritDmgMult { get; init; }
    float BossMult { get; init; }
    float HeadShotChance { get; init; }
    float MiniBossHSMult { get; init; }
    float ShieldPiercingChance { get; init; }
    float StunDuration { get; init; }
    float EmpDur { get; init; }
    float FrozenDur { get; init; }
    float ExpDmgMult { get; init; }
    float TopDestroyOffset { get; init; }
    int HitsBeforeDes { get; init; }
    bool DestroyedOnHit { get; init; }
    bool DestroyOffScreen { get; init; }
    bool CanDestroyEBulls { get; init; }
    bool ReHitSameTarget { get; init; }
    bool NoFreezeBottom { get; init; }
    bool InjExp { get; init; }
    float InjExpChance { get; init; }
    TemperatureState TempState { get; init; }

    public static BulletDefaults Of(BulletController bullet) =>
        new()
        {
            CritChance = bullet.critChance,
            CritDmgMult = bullet.critDmgMult,
            BossMult = bullet.bossMult,
            HeadShotChance = bullet.headShotChance,
            MiniBossHSMult = bullet.miniBossHSMult,
            ShieldPiercingChance = bullet.shieldPiercingChance,
            StunDuration = bullet.stunDuration,
            EmpDur = bullet.empDur,
            FrozenDur = bullet.frozenDur,
            ExpDmgMult = bullet.expDmgMult,
            TopDestroyOffset = bullet.topDestroyOffset,
            HitsBeforeDes = bullet.hitsBeforeDes,
            DestroyedOnHit = bullet.destroyedOnHit,
            DestroyOffScreen = bullet.destroyOffScreen,
            CanDestroyEBulls = bullet.canDestroyEBulls,
            ReHitSameTarget = bullet.reHitSameTarget && bullet.useVelocity,
            NoFreezeBottom = bullet.noFreezeBottom,
            InjExp = bullet.bull6_injExp,
            InjExpChance = bullet.bull6_injExpChance,
            TempState = bullet.tempState,
        };

    public void Restore(BulletController bullet)
    {
        bullet.critChance = CritChance;
        bullet.critDmgMult = CritDmgMult;
        bullet.bossMult = BossMult;
        bullet.headShotChance = HeadShotChance;
        bullet.miniBossHSMult = MiniBossHSMult;
        bullet.shieldPiercingChance = ShieldPiercingChance;
        bullet.stunDuration = StunDuration;
        bullet.empDur = EmpDur;
        bullet.frozenDur = FrozenDur;
        bullet.expDmgMult = ExpDmgMult;
        bullet.topDestroyOffset = TopDestroyOffset;
        bullet.hitsBeforeDes = HitsBeforeDes;
        bullet.destroyedOnHit = DestroyedOnHit;
        bullet.destroyOffScreen = DestroyOffScreen;
        bullet.canDestroyEBulls = CanDestroyEBulls;
        bullet.reHitSameTarget = ReHitSameTarget;
        bullet.noFreezeBottom = NoFreezeBottom;
        bullet.bull6_injExp = InjExp;
        bullet.bull6_injExpChance = InjExpChance;
        bullet.tempState = TempState;
        bullet.alwaysSeekTarget = bullet.canRetarget = false;
        bullet.isSkill10 = false;
        bullet.InvisibleBullet = false;
        bullet.dmgPerEnemy = bullet.dmgPercentagePerBoss = bullet.dmgPercentagePerEnemy = 0;
        bullet.damageType = DamageType._NONE;
        bullet.oneShotImpactId = null;
        bullet.burnZoneTemplate = null;
    }
}
