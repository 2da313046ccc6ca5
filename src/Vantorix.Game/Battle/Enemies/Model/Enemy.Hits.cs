using System.Collections;

namespace Vantorix.Game;

// Contacts with an enemy, and their effects.
public partial class Enemy
{
    const float appliedDoT_interval = 0.1f;

    public bool jumpOnHit = true;

    /// <summary>Whether the enemy is still hopping from the last hit.</summary>
    public bool checkTake;
    public bool checkStayDmg;
    public float appliedDoT_dur;
    public float appliedDoT_dmg;

    /// <summary>Whether shots pass through, to what lies behind.</summary>
    public virtual bool LetsShotsPass => false;

    /// <summary>
    /// Whether a weapon may aim at it. False while it is covered or cannot be touched, and for a boss in parts, whose
    /// centre may be empty.
    /// </summary>
    public virtual bool IsTargetable => !IsShieldedByOthers && isHitBoxOn;

    Routine? damageOverTime;

    protected override void OnContactBegin(Contact contact) => OnGetHit(contact.Object);

    public void OnGetHit(GameObject other)
    {
        switch (other.Tag)
        {
            case "BombDrone9Explose":
                TakeHit(other.Get<BombDrone9Explose>()?.damage ?? 0);
                break;
            case "BulletDrone10":
                BattleEffects.Impact("EffBossHit", mTransform.Position);
                TakeHit(other.Get<BulletDrone10>()?.damage ?? 0);
                break;
            case "bull":
                HandleShot(other.Get<BulletController>());
                break;
            case "protect10" when !LetsShotsPass:
                HandleGuardBall(other);
                break;
            case "destroyall" when Get<BossMove>() == null:
                if (useDefaultExplosion)
                    PlayExplosion();
                Des();
                break;
            case "enemydestroyall" when Get<BossMove>() == null:
                HandleSuperWave();
                break;
        }
    }

    void TakeHit(float damage)
    {
        AddHealth(-damage, DamageType._NONE);
        CheckDie();
    }

    void HandleShot(BulletController? shot)
    {
        if (shot == null || !GameManager.isPlaying || LetsShotsPass || (hp <= 0 && canDie))
            return;
        if (!protectByShield || (shot.shieldPiercingChance > 0 && Rng.Value <= shot.shieldPiercingChance))
            DoCollideWithBullet(shot);
        else
            shot.OnHitShield();
    }

    /// <summary>Handles a guard ball of ship 10, which destroys an ordinary enemy on contact.</summary>
    void HandleGuardBall(GameObject other)
    {
        if (useDefaultExplosion)
            BattleEffects.Burst(mTransform.Position, look);
        BallProtectShip10? ball = other.Get<BallProtectShip10>();
        other.SetActive(false);
        if (TheShip.Player?.ship10Controller is { } guard)
        {
            guard.countBall--;
            guard.CheckBallState();
        }
        if (ball is { throwsPulses: true })
            TheShip.Controller?.Evolve10_FireChainEMP(mTransform.Position, 10);
        if (!boss && Get<BossMove>() == null)
        {
            Des();
            return;
        }
        AddHealth(-BulletController.WithDamageBonuses(ball?.dmg ?? 0), DamageType._NONE);
        ShowHit();
        CheckDie();
    }

    /// <summary>
    /// Handles the wave of the ship's super mode, which kills weak enemies and takes a tenth of the health of others.
    /// </summary>
    void HandleSuperWave()
    {
        if (Battle is { isBossWorld: true } or { isClanBoss: true } or { bossRush: true })
            return;
        if (ItemManager.isSpecialMode && ItemManager.isSpecialDrone)
            AddHealth(-0.6f * hp, DamageType._NONE);
        else if (hp <= 10)
            health = 0;
        else
            AddHealth(-0.1f * hp, DamageType._NONE);
        CheckDie();
    }

    protected override void OnContactStay(Contact contact)
    {
        if (contact.Tag != "bullDrone8" || !GameManager.isPlaying || hp <= 0)
            return;
        ShowHit();
        if (checkStayDmg || contact.Object.Get<BulletDrone8>() is not { } beam)
            return;
        BattleEffects.Impact("EffHitBull7", mTransform.Position);
        checkStayDmg = true;
        StartRoutine(WaitReStayDmg());
        float powerFactor = beam.multWithBullLvl ? (TheShip.Controller?.levelBull ?? 0) + 1 : 1;
        TakeHit(beam.damage * powerFactor);
    }

    IEnumerator WaitReStayDmg()
    {
        yield return Wait.Seconds(0.5f);
        checkStayDmg = false;
    }

    /// <summary>Applies damage by beams and areas.</summary>
    public void TakeDamageByLaser(float dmg, float dmgPercentagePerBoss, DamageType dmgType, float dmgMultBoss)
    {
        if (objShield is { Active: true } || !GameObject.Active || (hp <= 0 && canDie))
            return;
        eFly?.Flinch();
        if (boss)
        {
            float percentDamage = PercentDamageBase * dmgPercentagePerBoss / 100;
            dmg = (percentDamage != 0 ? percentDamage : dmg) * dmgMultBoss;
        }
        if (
            TheShip.Player is { tempState: TemperatureState.burned, isElementalShieldOn: true }
            && TheShip.Controller?.shieldType == ShieldType.Fire
        )
            dmg *= 2;
        ApplyDebuffs(0, TheShip.Player?.tempState ?? TemperatureState.normal);
        AddHealth(-dmg, dmgType);
        if (BossWorld)
            ItemManager.totalDamageInTurn += dmg;
        ShowHit();
        DropAllowedMini();
        CheckDie();
    }

    /// <summary>Shows that the enemy was hit. It flashes even if it never hops.</summary>
    void ShowHit()
    {
        look?.Flicker();
        if (!checkTake)
            Flinch();
    }

    public virtual void Flinch()
    {
        checkTake = true;
        if (mTransform.ChildCount == 0 || !GameObject.Active)
            return;
        if (jumpOnHit && !boss)
        {
            Transform body = mTransform.Child(0);
            body.TweenLocalJump(body.LocalPosition, body.LocalPosition.Y + 0.1f, 1, 0.2f).OnComplete(EndTake);
        }
        if (TheShip.Index == ShipIndex.Ship9)
            BattleEffects.Impact("EffHitBull8", mTransform.Position);
    }

    public void EndTake() => checkTake = false;

    /// <summary>Applies damage over time. A second dose renews the duration and replaces the strength.</summary>
    public void ApplyDoT(float totalDmg, float dur, DamageType dmgType)
    {
        if (hp <= 0 || !GameObject.Active)
            return;
        appliedDoT_dmg = totalDmg * appliedDoT_interval / dur;
        if (damageOverTime is { IsDone: false } && appliedDoT_dur > 0)
        {
            appliedDoT_dur = dur;
            return;
        }
        AttachEffect("EnemyDoTEffect", -1);
        StopRoutine(damageOverTime);
        damageOverTime = StartRoutine(TakeDoT(dur, dmgType));
    }

    IEnumerator TakeDoT(float dur, DamageType dmgType)
    {
        const float Tolerance = 0.001f;
        for (appliedDoT_dur = dur; appliedDoT_dur > Tolerance; appliedDoT_dur -= appliedDoT_interval)
        {
            TakeDamageByLaser(appliedDoT_dmg, 0, dmgType, 1);
            yield return Wait.Seconds(appliedDoT_interval);
        }
        RemoveAttachedEffect("EnemyDoTEffect");
    }

    public void StopDoT()
    {
        StopRoutine(damageOverTime);
        appliedDoT_dur = 0;
        appliedDoT_dmg = 0;
        RemoveAttachedEffect("EnemyDoTEffect");
    }
}
