using System.Collections;

namespace Vantorix.Game;

// Contacts with an enemy, and their effects.
public partial class Enemy
{
    const float DamageOverTimeInterval = 0.1f;

    public bool ShouldHopOnHit = true;

    /// <summary>Whether the enemy is still hopping from the last hit.</summary>
    public bool IsFlinching;
    public bool IsImmuneToBeam;
    public float DamageOverTimeSecondsLeft;
    public float DamageOverTimePerStep;

    /// <summary>Whether shots pass through, to what lies behind.</summary>
    public virtual bool IsPassableByShots => false;

    /// <summary>
    /// Whether a weapon may aim at it. False while it is covered or cannot be touched, and for a boss in parts, whose
    /// centre may be empty.
    /// </summary>
    public virtual bool IsTargetable => !IsShieldedByOthers && IsTouchable;

    Routine? damageOverTimeRoutine;

    protected override void OnContactBegin(Contact contact) => OnGetHit(contact.Object);

    public void OnGetHit(GameObject other)
    {
        switch (other.Tag)
        {
            case "BombDrone9Explose":
                TakeHit(other.Get<DroneBombExplosion>()?.Damage ?? 0);
                break;
            case "BulletDrone10":
                BattleEffects.PlayImpact("EffBossHit", OwnTransform.Position);
                TakeHit(other.Get<DivingDrone>()?.Damage ?? 0);
                break;
            case "bull":
                HandleShot(other.Get<PlayerBullet>());
                break;
            case "protect10" when !IsPassableByShots:
                HandleGuardBall(other);
                break;
            case "destroyall" when Get<BossMove>() == null:
                if (HasDefaultExplosion)
                    PlaySmallExplosion();
                Despawn();
                break;
            case "enemydestroyall" when Get<BossMove>() == null:
                HandleSuperWave();
                break;
        }
    }

    void TakeHit(float damage)
    {
        ChangeHp(-damage, DamageType.None);
        DieIfOutOfHp();
    }

    void HandleShot(PlayerBullet? shot)
    {
        if (shot == null || !BattleManager.IsPlaying || IsPassableByShots || (Hp <= 0 && CanDie))
            return;
        if (!IsProtectedByShield || (shot.ShieldPiercingChance > 0 && GameRandom.Fraction <= shot.ShieldPiercingChance))
            TakeShot(shot);
        else
            shot.HandleBlockedHit();
    }

    /// <summary>Handles a guard ball of ship 10, which destroys an ordinary enemy on contact.</summary>
    void HandleGuardBall(GameObject other)
    {
        if (HasDefaultExplosion)
            BattleEffects.PlayBurst(OwnTransform.Position, Look);
        Ship10GuardBall? ball = other.Get<Ship10GuardBall>();
        other.SetActive(false);
        if (TheShip.Player?.Ship10Guard is { } guard)
        {
            guard.BallsLeft--;
            guard.HideEmptyRing();
        }
        if (ball is { CanThrowPulses: true })
            TheShip.Controller?.FireEmpChain10(OwnTransform.Position, 10);
        if (!IsBossOrPart && Get<BossMove>() == null)
        {
            Despawn();
            return;
        }
        ChangeHp(-PlayerBullet.WithDamageBonuses(ball?.Damage ?? 0), DamageType.None);
        ShowHit();
        DieIfOutOfHp();
    }

    /// <summary>
    /// Handles the wave of the ship's super mode, which kills weak enemies and takes a tenth of the health of others.
    /// </summary>
    void HandleSuperWave()
    {
        if (Battle is { IsWorldBoss: true } or { IsClanBoss: true } or { IsBossRush: true })
            return;
        if (PlayerState.IsMission && PlayerState.IsDroneMission)
            ChangeHp(-0.6f * Hp, DamageType.None);
        else if (Hp <= 10)
            ProtectedHp = 0;
        else
            ChangeHp(-0.1f * Hp, DamageType.None);
        DieIfOutOfHp();
    }

    protected override void OnContactStay(Contact contact)
    {
        if (contact.Tag != "bullDrone8" || !BattleManager.IsPlaying || Hp <= 0)
            return;
        ShowHit();
        if (IsImmuneToBeam || contact.Object.Get<DroneSweepingBeam>() is not { } beam)
            return;
        BattleEffects.PlayImpact("EffHitBull7", OwnTransform.Position);
        IsImmuneToBeam = true;
        StartRoutine(EndBeamImmunityLater());
        float powerFactor = beam.ShouldScaleWithWeaponPower ? (TheShip.Controller?.WeaponPower ?? 0) + 1 : 1;
        TakeHit(beam.Damage * powerFactor);
    }

    IEnumerator EndBeamImmunityLater()
    {
        yield return Wait.Seconds(0.5f);
        IsImmuneToBeam = false;
    }

    /// <summary>Applies damage by beams and areas.</summary>
    public void TakeAreaDamage(float dmg, float dmgPercentagePerBoss, DamageType dmgType, float dmgMultBoss)
    {
        if (ShieldBubble is { Active: true } || !GameObject.Active || (Hp <= 0 && CanDie))
            return;
        Flight?.Flinch();
        if (IsBossOrPart)
        {
            float percentDamage = PercentDamageBase * dmgPercentagePerBoss / 100;
            dmg = (percentDamage != 0 ? percentDamage : dmg) * dmgMultBoss;
        }
        if (
            TheShip.Player is { TemperatureState: TemperatureState.Burned, IsElementalShieldOn: true }
            && TheShip.Controller?.ShieldType == ShieldType.Fire
        )
            dmg *= 2;
        ApplyDebuffs(0, TheShip.Player?.TemperatureState ?? TemperatureState.Normal);
        ChangeHp(-dmg, dmgType);
        if (IsWorldBoss)
            PlayerState.DamageDealtInBattle += dmg;
        ShowHit();
        DropDueDrone();
        DieIfOutOfHp();
    }

    /// <summary>Shows that the enemy was hit. It flashes even if it never hops.</summary>
    void ShowHit()
    {
        Look?.FlashWhenFaded();
        if (!IsFlinching)
            Flinch();
    }

    public virtual void Flinch()
    {
        IsFlinching = true;
        if (OwnTransform.ChildCount == 0 || !GameObject.Active)
            return;
        if (ShouldHopOnHit && !IsBossOrPart)
        {
            Transform body = OwnTransform.Child(0);
            body.TweenLocalJump(body.LocalPosition, body.LocalPosition.Y + 0.1f, 1, 0.2f).OnComplete(EndFlinch);
        }
        if (TheShip.Index == ShipIndex.Ship9)
            BattleEffects.PlayImpact("EffHitBull8", OwnTransform.Position);
    }

    public void EndFlinch() => IsFlinching = false;

    /// <summary>Applies damage over time. A second dose renews the duration and replaces the strength.</summary>
    public void ApplyDamageOverTime(float totalDmg, float dur, DamageType dmgType)
    {
        if (Hp <= 0 || !GameObject.Active)
            return;
        DamageOverTimePerStep = totalDmg * DamageOverTimeInterval / dur;
        if (damageOverTimeRoutine is { IsDone: false } && DamageOverTimeSecondsLeft > 0)
        {
            DamageOverTimeSecondsLeft = dur;
            return;
        }
        AttachEffect("EnemyDoTEffect", -1);
        StopRoutine(damageOverTimeRoutine);
        damageOverTimeRoutine = StartRoutine(TakeDamageOverTime(dur, dmgType));
    }

    IEnumerator TakeDamageOverTime(float dur, DamageType dmgType)
    {
        const float Tolerance = 0.001f;
        for (
            DamageOverTimeSecondsLeft = dur;
            DamageOverTimeSecondsLeft > Tolerance;
            DamageOverTimeSecondsLeft -= DamageOverTimeInterval
        )
        {
            TakeAreaDamage(DamageOverTimePerStep, 0, dmgType, 1);
            yield return Wait.Seconds(DamageOverTimeInterval);
        }
        DetachEffect("EnemyDoTEffect");
    }

    public void StopDamageOverTime()
    {
        StopRoutine(damageOverTimeRoutine);
        DamageOverTimeSecondsLeft = 0;
        DamageOverTimePerStep = 0;
        DetachEffect("EnemyDoTEffect");
    }
}
