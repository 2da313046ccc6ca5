using System.Collections;

namespace Vantorix.Game;

// The timed states that attackers inflict on an enemy. The timer of a state is -1 while the enemy is not in it.
public partial class Enemy
{
    public float StunSecondsLeft = -1;
    public float SlowSecondsLeft = -1;
    public float BurnSecondsLeft = -1;
    public float GunSilenceSecondsLeft = -1;
    public bool HasOpenWeakSpot;
    public float MoveSpeedFactor = 1;

    /// <summary>Whether the ship has injected an explosion, which goes off when the enemy dies.</summary>
    public bool HasToxicBlast;
    public bool IsFrozen;
    public GameObject? Ice;
    public SpriteRenderer? IcePicture;
    public Sprite[] IceSprites = [];
    public int IceSpriteIndex;

    Routine? weakSpotRoutine;

    void UpdateStatusTimers()
    {
        if (TickDown(ref StunSecondsLeft))
            RemoveStun();
        if (TickDown(ref SlowSecondsLeft))
            RemoveSlow();
        if (TickDown(ref BurnSecondsLeft))
            RemoveBurn();
    }

    /// <summary>
    /// Counts down the timer of a state. Returns true when its time is up. The caller then has to end the state.
    /// </summary>
    static bool TickDown(ref float secondsLeft)
    {
        if (secondsLeft > 0)
        {
            secondsLeft -= Time.Delta;
            return false;
        }
        bool isInState = secondsLeft > -1;
        return isInState;
    }

    /// <summary>Applies the debuffs of a hit. Bosses can only be stunned.</summary>
    public void ApplyDebuffs(float stunSeconds, TemperatureState temperature)
    {
        if (Health <= 0)
            return;
        if (stunSeconds > 0)
            ApplyStun(stunSeconds);
        if (IsBossOrPart)
            return;
        if (temperature == TemperatureState.Burned)
            ApplyBurn(ElementRules.EnemyBurnedSeconds);
        else if (temperature == TemperatureState.Chilled)
            ApplySlow(ElementRules.EnemyChilledSeconds, ElementRules.EnemyChilledSpeedFactor);
    }

    public virtual void ApplyStun(float duration) => StunSecondsLeft = Math.Max(StunSecondsLeft, duration);

    public virtual void RemoveStun() => StunSecondsLeft = -1;

    /// <summary>Slows the enemy, and its fire even more. A weaker slow never replaces a stronger one.</summary>
    public virtual void ApplySlow(float duration, float speedFactor)
    {
        const float ExtraFireRateFactor = 0.75f;
        if (duration <= SlowSecondsLeft || IsFrozen || speedFactor > MoveSpeedFactor)
            return;
        SlowSecondsLeft = duration;
        SetMoveSpeedFactor(speedFactor);
        SetFireRateFactor(ExtraFireRateFactor * speedFactor);
        AttachEffect("EnemyChilledEffect", duration);
    }

    public virtual void RemoveSlow()
    {
        SlowSecondsLeft = -1;
        SetMoveSpeedFactor(1);
        SetFireRateFactor(1);
        EndSlowRhythm();
        DetachEffect("EnemyChilledEffect");
    }

    public void SetMoveSpeedFactor(float factor)
    {
        MoveSpeedFactor = factor;
        if (MoveTween is { IsActive: true })
            MoveTween.SpeedFactor = factor;
        Flight?.SetMoveSpeedFactor(factor);
        BossMove?.SetBuffSpeedFactor(factor);
    }

    /// <summary>Changes how often all guns fire. The guns of a boss's parts follow the boss, not the part.</summary>
    public void SetFireRateFactor(float factor)
    {
        FireIntervalFactor = 1 / factor;
        foreach (BaseShot shot in AllShots)
            shot.DelayFactor = FireIntervalFactor;
        bool isWholeBoss = IsBossOrPart && BossController != null;
        bool isPartOfBoss = IsBossOrPart && !isWholeBoss && BossPart != null;
        if (isPartOfBoss)
            return;
        foreach (PatternGun gun in AllGuns)
        {
            if (isWholeBoss)
                gun.BossDelayFactor = FireIntervalFactor;
            else
                gun.EnemyDelayFactor = FireIntervalFactor;
        }
    }

    public virtual void SetBulletSpeedFactor(float factor)
    {
        foreach (BaseShot shot in AllShots)
            shot.SetSpeedFactor(factor);
    }

    public float BulletSpeedFactor => AllShots.Length > 0 ? AllShots[0].SpeedFactor : 0;

    /// <summary>Burns the enemy, which then takes more damage from every hit.</summary>
    public virtual void ApplyBurn(float duration)
    {
        if (duration <= BurnSecondsLeft)
            return;
        BurnSecondsLeft = duration;
        AttachEffect("EnemyBurnedEffect", duration);
    }

    public virtual void RemoveBurn()
    {
        BurnSecondsLeft = -1;
        DetachEffect("EnemyBurnedEffect");
    }

    /// <summary>Ruptures the enemy, which then takes more damage from every hit.</summary>
    public virtual void OpenWeakSpot(float duration)
    {
        if (!GameObject.IsActive)
            return;
        StopRoutine(weakSpotRoutine);
        weakSpotRoutine = StartRoutine(KeepWeakSpotOpen(duration));
        AttachEffect("EnemyRupturedEffect", duration);
    }

    IEnumerator KeepWeakSpotOpen(float duration)
    {
        HasOpenWeakSpot = true;
        Explosions.Play("FxRupture", Transform.Position);
        yield return Wait.Seconds(duration);
        HasOpenWeakSpot = false;
    }

    public virtual void ApplyToxicBlast()
    {
        HasToxicBlast = true;
        AttachEffect("EnemyInjExpEffect");
    }

    /// <summary>Stops the enemy from firing and raising its shield for a while.</summary>
    public void SilenceGuns(float duration)
    {
        if (IsBossOrPart)
            return;
        GunSilenceSecondsLeft = Math.Max(GunSilenceSecondsLeft, duration);
        AttachEffect("EnemyEmpEffect");
        DisruptShield();
        RefreshGunPause();
    }

    void UpdateGunSilence()
    {
        if (TickDown(ref GunSilenceSecondsLeft))
            EndGunSilence();
    }

    public void EndGunSilence()
    {
        if (GunSilenceSecondsLeft <= -1)
            return;
        GunSilenceSecondsLeft = -1;
        DetachEffect("EnemyEmpEffect");
        RefreshGunPause();
    }

    /// <summary>Whether ice, a wind or an EMP keeps all its guns from firing.</summary>
    internal bool IsFireHeld
    {
        get
        {
            // In the roguelite mode, ice only slows a mini-boss's bullets.
            bool isHeldByIce = IsFrozen && !(IsMiniBoss && Battle is { Mode.IsUniverseX: true });
            return isHeldByIce || IsHeldByWind || GunSilenceSecondsLeft > 0;
        }
    }

    /// <summary>
    /// Whether the enemy cannot fire at all, not even shots that belong to an animation. This never happens to bosses.
    /// </summary>
    internal bool IsSilenced => IsFireHeld && !IsBossOrPart;

    internal void RefreshGunPause()
    {
        if (!IsBossOrPart)
            SetGunsPaused(IsFireHeld);
    }

    public void SetGunsPaused(bool isPaused)
    {
        foreach (PatternGun gun in AllGuns)
        {
            if (gun.Exists())
                gun.IsPaused = isPaused;
        }
    }

    /// <summary>Only shows the ice. The caller must also stop the enemy's flight and fire.</summary>
    public void ShowIce()
    {
        IceSpriteIndex = GameRandom.Range(0, 3);
        if (IcePicture.Exists() && IceSpriteIndex < IceSprites.Length)
            IcePicture.Sprite = IceSprites[IceSpriteIndex];
        Ice?.SetActive(true);
        StopAnimation();
    }
}
