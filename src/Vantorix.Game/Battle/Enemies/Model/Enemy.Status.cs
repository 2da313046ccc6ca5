using System.Collections;

namespace Vantorix.Game;

// The timed states that attackers inflict on an enemy. -1 means off; a state ends in the first frame that has no time
// left.
public partial class Enemy
{
    public float stunDuration = -1;
    public float slowedDuration = -1;
    public float burnedDuration = -1;
    public float curEmpDur = -1;
    public bool isRuptured;
    public float currentSpeedMult = 1;

    /// <summary>Whether the enemy carries an injected explosion, which goes off when it dies.</summary>
    public bool bull6_injExp;
    public bool checkFrozen;
    public GameObject? frozenObj;
    public SpriteRenderer? frozenSpr;
    public Sprite[] sprFrozen = [];
    public int randomFrozen;

    Routine? rupture;

    void UpdateStatusTimers()
    {
        if (TickDown(ref stunDuration))
            RemoveStun();
        if (TickDown(ref slowedDuration))
            RemoveSlowed();
        if (TickDown(ref burnedDuration))
            RemoveBurned();
    }

    /// <summary>
    /// Counts down the timer of a state. Returns true once the time is up, so that the caller ends the state.
    /// </summary>
    static bool TickDown(ref float secondsLeft)
    {
        if (secondsLeft > 0)
        {
            secondsLeft -= Time.Delta;
            return false;
        }
        return secondsLeft > -1;
    }

    /// <summary>Applies the debuffs of a hit. Bosses can only be stunned.</summary>
    public void ApplyDebuffs(float stunDuration, TemperatureState tempState)
    {
        if (hp <= 0)
            return;
        if (stunDuration > 0)
            ApplyStun(stunDuration);
        if (boss)
            return;
        if (tempState == TemperatureState.burned)
            ApplyBurned(Player.TEMP_BURNED_DUR_ENEMY, 0);
        else if (tempState == TemperatureState.chilled)
            ApplySlowed(Player.TEMP_CHILLED_DUR_ENEMY, Player.TEMP_CHILLED_SPDMULT_ENEMY);
    }

    public virtual void ApplyStun(float duration) => stunDuration = Math.Max(stunDuration, duration);

    public virtual void RemoveStun() => stunDuration = -1;

    /// <summary>
    /// Slows the enemy, and its fire rate even more. A weaker slow never replaces a stronger one.
    /// </summary>
    public virtual void ApplySlowed(float duration, float spdMult)
    {
        const float FireRateFactor = 0.75f;
        if (duration <= slowedDuration || checkFrozen || spdMult > currentSpeedMult)
            return;
        slowedDuration = duration;
        SetMoveSpeedMult(spdMult);
        SetFireRateMult(FireRateFactor * spdMult);
        AttachEffect("EnemyChilledEffect", duration);
    }

    public virtual void RemoveSlowed()
    {
        slowedDuration = -1;
        SetMoveSpeedMult(1);
        SetFireRateMult(1);
        EndSlowRhythm();
        RemoveAttachedEffect("EnemyChilledEffect");
    }

    public void SetMoveSpeedMult(float spdMult)
    {
        currentSpeedMult = spdMult;
        if (twnMove is { IsActive: true })
            twnMove.TimeScale = spdMult;
        eFly?.SetMoveSpeedMult(spdMult);
        bossMove?.SetMoveSpeedMult(spdMult);
    }

    public void SetFireRateMult(float mult)
    {
        timeLoopMult = 1 / mult;
        foreach (SkarvelBaseShot shot in allShots)
            shot.betweenDelayMult = timeLoopMult;
        if (boss && mMGBossController == null && mMGBaseModule != null)
            return;
        foreach (SkarvelShotCtrl gun in allShotCtrls)
        {
            if (boss && mMGBossController != null)
                gun.shotDelayMult_mgboss = timeLoopMult;
            else
                gun.shotDelayMult = timeLoopMult;
        }
    }

    public virtual void SetBulletSpeedMult(float spdMult)
    {
        foreach (SkarvelBaseShot shot in allShots)
            shot.SetSpeedMult(spdMult);
    }

    public float SpeedBulletMult => allShots.Length > 0 ? allShots[0].speedMult : 0;

    public virtual void ApplyBurned(float duration, float dot)
    {
        if (duration <= burnedDuration)
            return;
        burnedDuration = duration;
        AttachEffect("EnemyBurnedEffect", duration);
    }

    public virtual void RemoveBurned()
    {
        burnedDuration = -1;
        RemoveAttachedEffect("EnemyBurnedEffect");
    }

    public virtual void ApplyRuptured(float duration)
    {
        if (!GameObject.Active)
            return;
        StopRoutine(rupture);
        rupture = StartRoutine(Rupture(duration));
        AttachEffect("EnemyRupturedEffect", duration);
    }

    IEnumerator Rupture(float duration)
    {
        isRuptured = true;
        GameManager.PlayRuptureEffect(mTransform.Position);
        yield return Wait.Seconds(duration);
        isRuptured = false;
    }

    public virtual void ApplyInjectedExplosion()
    {
        bull6_injExp = true;
        AttachEffect("EnemyInjExpEffect", -1);
    }

    /// <summary>Stops the enemy from firing and raising its shield for a while.</summary>
    public void GotHitByEMP(float empDur)
    {
        if (boss)
            return;
        curEmpDur = Math.Max(curEmpDur, empDur);
        AttachEffect("EnemyEmpEffect", -1);
        DisruptShield();
        RefreshGunPause();
    }

    void UpdateEmpTimer()
    {
        if (TickDown(ref curEmpDur))
            WearOffEMP();
    }

    public void WearOffEMP()
    {
        if (curEmpDur <= -1)
            return;
        curEmpDur = -1;
        RemoveAttachedEffect("EnemyEmpEffect");
        RefreshGunPause();
    }

    /// <summary>Whether ice, a wind or an EMP keeps all its guns from firing.</summary>
    internal bool isFireHeld
    {
        get
        {
            // In the roguelite mode, ice only slows a mini-boss's bullets.
            bool isHeldByIce = checkFrozen && !(enemyOld && Battle is { isUniverseX: true });
            return isHeldByIce || isStopFire || curEmpDur > 0;
        }
    }

    /// <summary>Whether guns fired by an animation or by the enemy itself are silent, too.</summary>
    internal bool isSilenced => isFireHeld && !boss;

    internal void RefreshGunPause()
    {
        if (!boss)
            PauseAllShotCtrls(isFireHeld);
    }

    public void PauseAllShotCtrls(bool isPaused)
    {
        foreach (SkarvelShotCtrl gun in allShotCtrls)
        {
            if (gun.IsAlive())
                gun.isShotRoutinePaused = isPaused;
        }
    }

    /// <summary>Only shows the ice. The caller must also stop the enemy's flight and fire.</summary>
    public void ShowFrozen()
    {
        randomFrozen = Rng.Range(0, 3);
        if (frozenSpr.IsAlive() && randomFrozen < sprFrozen.Length)
            frozenSpr.Sprite = sprFrozen[randomFrozen];
        frozenObj?.SetActive(true);
        StopAnim();
    }
}
