using System.Collections;

namespace Vantorix.Game;

// What hits an enemy, apart from ordinary shots, and how it reacts.
public partial class Enemy
{
    /// <summary>Seconds between two steps of damage over time.</summary>
    const float DamageOverTimeInterval = 0.1f;

    public bool ShouldHopOnHit = true;

    /// <summary>Whether the enemy is still hopping from the last hit.</summary>
    public bool IsFlinching;

    /// <summary>Whether a drone's beam has hurt the enemy in the last half second.</summary>
    public bool IsImmuneToBeam;
    public float DamageOverTimeSecondsLeft;
    public float DamageOverTimePerStep;

    /// <summary>Whether shots fly through the enemy, to what lies behind.</summary>
    public virtual bool IsPassableByShots => false;

    /// <summary>
    /// Whether a weapon may aim at it. False while something covers it or it cannot be touched. Also false for a boss
    /// in parts, because there may be nothing at its centre.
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
                BattleEffects.PlayImpact("EffBossHit", Transform.Position);
                TakeHit(other.Get<DivingDrone>()?.Damage ?? 0);
                break;
            case "bull":
                HandleShot(other.Get<PlayerBullet>());
                break;
            case "protect10" when !IsPassableByShots:
                HandleGuardBall(other);
                break;
            case "destroyall" when Get<BossMove>() == null:
                PlaySmallExplosion();
                Despawn();
                break;
            case "enemydestroyall" when Get<BossMove>() == null:
                HandleSuperWave();
                break;
        }
    }

    /// <summary>Applies the damage of a hit by something other than a bullet.</summary>
    void TakeHit(float damage)
    {
        ChangeHealth(-damage, DamageType.None);
        DieIfOutOfHealth();
    }

    void HandleShot(PlayerBullet? shot)
    {
        bool isDead = Health <= 0 && CanDie;
        if (shot == null || !BattleManager.IsPlaying || IsPassableByShots || isDead)
            return;
        bool isBlocked =
            IsProtectedByShield && !(shot.ShieldPiercingChance > 0 && GameRandom.Fraction <= shot.ShieldPiercingChance);
        if (isBlocked)
            shot.HandleBlockedHit();
        else
            TakeShot(shot);
    }

    /// <summary>
    /// Handles a guard ball of ship 10. It is used up, and destroys an ordinary enemy or damages a boss.
    /// </summary>
    void HandleGuardBall(GameObject ballObject)
    {
        BattleEffects.PlayBurst(Transform.Position, Look);
        Ship10GuardBall? ball = ballObject.Get<Ship10GuardBall>();
        ballObject.SetActive(false);
        if (TheShip.Player?.Ship10Guard is { } guard)
        {
            guard.BallsLeft--;
            guard.HideEmptyRing();
        }
        if (ball is { CanThrowPulses: true })
            TheShip.Controller?.FireShip10GuardChain(Transform.Position, 10);
        if (!IsBossOrPart && Get<BossMove>() == null)
        {
            Despawn();
            return;
        }
        ChangeHealth(-PlayerBullet.WithDamageBonuses(ball?.Damage ?? 0), DamageType.None);
        ShowHit();
        DieIfOutOfHealth();
    }

    /// <summary>
    /// Handles the wave of the ship's super mode, which kills weak enemies and takes a tenth of the health of others.
    /// </summary>
    void HandleSuperWave()
    {
        if (Battle is { Mode.IsWorldBoss: true } or { Mode.IsClanBoss: true } or { Mode.IsBossRush: true })
            return;
        if (CurrentMission.IsRunning && CurrentMission.IsForDrone)
            ChangeHealth(-0.6f * Health, DamageType.None);
        else if (Health <= 10)
            TrackedHealth = 0;
        else
            ChangeHealth(-0.1f * Health, DamageType.None);
        DieIfOutOfHealth();
    }

    /// <summary>Takes damage from a drone's beam twice a second for as long as it touches the enemy.</summary>
    protected override void OnContactStay(Contact contact)
    {
        if (contact.Tag != "bullDrone8" || !BattleManager.IsPlaying || Health <= 0)
            return;
        ShowHit();
        if (IsImmuneToBeam || contact.Object.Get<DroneSweepingBeam>() is not { } beam)
            return;
        BattleEffects.PlayImpact("EffHitBull7", Transform.Position);
        IsImmuneToBeam = true;
        StartRoutine(EndBeamImmunityLater());
        TakeHit(beam.Damage);
    }

    IEnumerator EndBeamImmunityLater()
    {
        yield return Wait.Seconds(0.5f);
        IsImmuneToBeam = false;
    }

    /// <summary>Applies damage by beams and areas.</summary>
    /// <param name="bossPercent">
    /// Percentage of a boss's health that it loses instead; 0 for the ordinary damage.
    /// </param>
    /// <param name="bossFactor">Factor on the damage of bosses.</param>
    public void TakeAreaDamage(float damage, DamageType damageType, float bossPercent = 0, float bossFactor = 1)
    {
        bool isDead = Health <= 0 && CanDie;
        if (ShieldBubble is { IsActive: true } || !GameObject.IsActive || isDead)
            return;
        Flight?.ReactToHit();
        if (IsBossOrPart)
        {
            float percentDamage = PercentDamageBase * bossPercent / 100;
            damage = (percentDamage != 0 ? percentDamage : damage) * bossFactor;
        }
        bool hasBurningShield =
            TheShip.Player is { Temperature.State: TemperatureState.Burned }
            && ElementalShieldEffect.IsShieldOn
            && TheShip.Controller?.ShieldType == ShieldType.Fire;
        if (hasBurningShield)
            damage *= 2;
        ApplyDebuffs(stunSeconds: 0, TheShip.Player?.Temperature.State ?? TemperatureState.Normal);
        ChangeHealth(-damage, damageType);
        ShowHit();
        DropDueDrone();
        DieIfOutOfHealth();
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
        if (Transform.ChildCount == 0 || !GameObject.IsActive)
            return;
        if (ShouldHopOnHit && !IsBossOrPart)
        {
            Transform body = Transform.Child(0);
            body.TweenLocalJump(body.LocalPosition, height: body.LocalPosition.Y + 0.1f, jumps: 1, seconds: 0.2f)
                .OnComplete(EndFlinch);
        }
        if (TheShip.Index == ShipIndex.Ship9)
            BattleEffects.PlayImpact("EffHitBull8", Transform.Position);
    }

    public void EndFlinch() => IsFlinching = false;

    /// <summary>Applies damage over time. A second dose renews the duration and replaces the strength.</summary>
    public void ApplyDamageOverTime(float totalDamage, float seconds, DamageType damageType)
    {
        if (Health <= 0 || !GameObject.IsActive)
            return;
        DamageOverTimePerStep = totalDamage * DamageOverTimeInterval / seconds;
        if (damageOverTimeRoutine is { IsDone: false } && DamageOverTimeSecondsLeft > 0)
        {
            DamageOverTimeSecondsLeft = seconds;
            return;
        }
        AttachEffect("EnemyDoTEffect");
        StopRoutine(damageOverTimeRoutine);
        damageOverTimeRoutine = StartRoutine(TakeDamageOverTime(seconds, damageType));
    }

    IEnumerator TakeDamageOverTime(float seconds, DamageType damageType)
    {
        const float Tolerance = 0.001f;
        DamageOverTimeSecondsLeft = seconds;
        while (DamageOverTimeSecondsLeft > Tolerance)
        {
            TakeAreaDamage(DamageOverTimePerStep, damageType);
            yield return Wait.Seconds(DamageOverTimeInterval);
            DamageOverTimeSecondsLeft -= DamageOverTimeInterval;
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
