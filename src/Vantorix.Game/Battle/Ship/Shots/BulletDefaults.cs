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

    public static BulletDefaults Of(BulletController b) =>
        new()
        {
            CritChance = b.critChance,
            CritDmgMult = b.critDmgMult,
            BossMult = b.bossMult,
            HeadShotChance = b.headShotChance,
            MiniBossHSMult = b.miniBossHSMult,
            ShieldPiercingChance = b.shieldPiercingChance,
            StunDuration = b.stunDuration,
            EmpDur = b.empDur,
            FrozenDur = b.frozenDur,
            ExpDmgMult = b.expDmgMult,
            TopDestroyOffset = b.topDestroyOffset,
            HitsBeforeDes = b.hitsBeforeDes,
            DestroyedOnHit = b.destroyedOnHit,
            DestroyOffScreen = b.destroyOffScreen,
            CanDestroyEBulls = b.canDestroyEBulls,
            ReHitSameTarget = b.reHitSameTarget && b.useVelocity,
            NoFreezeBottom = b.noFreezeBottom,
            InjExp = b.bull6_injExp,
            InjExpChance = b.bull6_injExpChance,
            TempState = b.tempState,
        };

    public void Restore(BulletController b)
    {
        b.critChance = CritChance;
        b.critDmgMult = CritDmgMult;
        b.bossMult = BossMult;
        b.headShotChance = HeadShotChance;
        b.miniBossHSMult = MiniBossHSMult;
        b.shieldPiercingChance = ShieldPiercingChance;
        b.stunDuration = StunDuration;
        b.empDur = EmpDur;
        b.frozenDur = FrozenDur;
        b.expDmgMult = ExpDmgMult;
        b.topDestroyOffset = TopDestroyOffset;
        b.hitsBeforeDes = HitsBeforeDes;
        b.destroyedOnHit = DestroyedOnHit;
        b.destroyOffScreen = DestroyOffScreen;
        b.canDestroyEBulls = CanDestroyEBulls;
        b.reHitSameTarget = ReHitSameTarget;
        b.noFreezeBottom = NoFreezeBottom;
        b.bull6_injExp = InjExp;
        b.bull6_injExpChance = InjExpChance;
        b.tempState = TempState;
        b.alwaysSeekTarget = b.canRetarget = false;
        b.isSkill10 = false;
        b.InvisibleBullet = false;
        b.dmgPerEnemy = b.dmgPercentagePerBoss = b.dmgPercentagePerEnemy = 0;
        b.damageType = DamageType._NONE;
        b.oneShotImpactId = null;
        b.burnZoneTemplate = null;
    }
}
