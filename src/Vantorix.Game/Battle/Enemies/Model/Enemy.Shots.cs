namespace Vantorix.Game;

// Hits by the ship's shots.
public partial class Enemy
{
    const float MaxPercentDamage = 1500;

    public virtual void DoCollideWithBullet(BulletController bc)
    {
        if (!bc.reHitSameTarget)
        {
            if (bc.hitTargets.Contains(GameObject))
                return;
            bc.hitTargets.Add(GameObject);
        }
        float damage = bc.dmg;
        if (bc.critChance > 0 && Rng.Value <= bc.critChance)
        {
            GameManager.PlayCritEffect(bc.Transform.Position);
            damage *= bc.critDmgMult;
            CritTxt.Show(damage, bc.Transform.Position);
        }
        bc.OnHitAccepted(GameObject);
        if (bc.bull6_injExp && (bc.bull6_injExpChance >= 1 || bc.bull6_injExpChance >= Rng.Value))
            ApplyInjectedExplosion();
        if (bc.empDur > 0)
            GotHitByEMP(bc.empDur);
        ApplyShotDamage(bc, damage);
        ShowImpact(bc);
        ShowHit();
        CheckDie();
        if (
            Battle is { isUniverseX: true }
            && Get<UniverseXImpact>() is { } impact
            && impact.PenetrateImpact(bc, mTransform)
        )
            return;
        DropAllowedMini();
        EndShot(bc);
    }

    void ApplyShotDamage(BulletController bc, float damage)
    {
        bool isShip9 = TheShip.Index == ShipIndex.Ship9;
        bool hasPercentDamage = bc.dmgPercentagePerEnemy != 0 || bc.dmgPercentagePerBoss != 0;
        if (isShip9 && hasPercentDamage)
            ApplyPercentDamage(bc);
        else if (boss)
            ApplyBossDamage(bc, damage * bc.bossMult);
        else if (isShip9 && bc.dmgPerEnemy != 0)
            AddHealth(-bc.dmgPerEnemy, bc.damageType, bc);
        else if (IsHeadshot(bc))
            TakeHeadshot();
        else
            AddHealth(-damage * (enemyOld ? bc.bossMult : 1), bc.damageType, bc);
    }

    void ApplyBossDamage(BulletController bc, float loss)
    {
        AddHealth(-loss, bc.damageType, bc);
        if (BossWorld)
            ItemManager.totalDamageInTurn += loss;
    }

    void ApplyPercentDamage(BulletController bc)
    {
        if (!boss && IsHeadshot(bc))
        {
            TakeHeadshot();
            return;
        }
        float loss = boss
            ? Math.Clamp(bc.dmgPercentagePerBoss * PercentDamageBase / 100, 0, MaxPercentDamage)
            : bc.dmgPercentagePerEnemy * maxHp / 100;
        if (!ItemManager.isPvpFullSkill && !ItemManager.isPVPSurvival)
            BulletController.CalculateCardDamage(ref loss);
        if (bc.tempState == TemperatureState.burned)
            loss *= Player.TEMP_BURNED_DMGMULT;
        if (boss)
            ApplyBossDamage(bc, loss * bc.bossMult);
        else
            AddHealth(-loss * (enemyOld ? bc.bossMult : 1), bc.damageType, bc);
    }

    bool IsHeadshot(BulletController bc) =>
        bc.headShotChance > 0 && Rng.Value <= bc.headShotChance * (enemyOld ? bc.miniBossHSMult : 1);

    void ShowImpact(BulletController bc)
    {
        const float EffectOffset = 1f / 3;
        int shipIndex = TheShip.Index;
        bool isLarge = boss || enemy18 || enemyOld;
        if (!isLarge && shipIndex is ShipIndex.Ship7 or ShipIndex.Ship8 or ShipIndex.Ship9)
            return;
        bool hasColdShots =
            shipIndex is ShipIndex.Ship9 or ShipIndex.Ship12
            || (shipIndex == ShipIndex.Ship7 && ItemManager.SkinOf(7) == 2);
        string effect = isLarge && hasColdShots ? "EffHitBull8" : "EffBossHit";
        BattleEffects.Impact(effect, bc.Transform.Position + new Vector2(0, EffectOffset));
    }

    /// <summary>Lets the shot fly on, split or end, depending on its type.</summary>
    void EndShot(BulletController bc)
    {
        // Must come first: the bullet loses these values when it returns to its pool.
        ApplyDebuffs(bc.stunDuration, bc.tempState);
        switch (bc.typeBull)
        {
            case BulletController.BULLET_MAIN_13_LEFT or BulletController.BULLET_MAIN_13_RIGHT:
                TheShip.Controller?.Fire13_Sub(bc.typeBull == BulletController.BULLET_MAIN_13_LEFT, bc.Transform);
                bc.Destroy();
                return;
            case BulletController.BULLET_MAIN_11:
                bc.ReduceDmgMain11();
                BattleEffects.Spawn("EffHitBull8Skin1", mTransform.Position);
                return;
            case BulletController.BULLET_MINISHIP7 when !boss:
                bc.ReduceDmgMini7();
                BattleEffects.Spawn("EffHitBull8Skin1", mTransform.Position);
                return;
        }
        bool fliesOn =
            bc.typeBull is BulletController.NIGHT_MARE or BulletController.BULLET_MAIN_9
            || (!boss && (bc.InvisibleBullet || bc.typeBull == BulletController.BULLET_BLADE_13));
        if (!fliesOn && !bc.isSkill10)
            bc.Destroy();
    }
}
