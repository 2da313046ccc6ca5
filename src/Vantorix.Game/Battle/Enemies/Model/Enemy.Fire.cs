namespace Vantorix.Game;

// The ordinary shots of an enemy.
public partial class Enemy
{
    /// <summary>Minimum seconds between two shots.</summary>
    const float MinFireInterval = 0.5f;

    public ShotController? TutorialGun;

    /// <summary>Gun fired on death when <see cref="DeathShots"/> is empty.</summary>
    public ShotController? DefaultDeathShot;

    /// <summary>Guns fired on death, by the enemy's kind.</summary>
    public ShotController[] DeathShots = [];
    public ShotController[] AllGuns = [];
    public BaseShot[] AllShots = [];

    public float FirstShotDelay;

    /// <summary>Seconds until the next shot; -1 when none is due.</summary>
    public float SecondsToNextShot = -1;
    public float FireIntervalFactor = 1;

    /// <summary>Whether a wind keeps the enemy from firing.</summary>
    public bool IsHeldByWind;

    /// <summary>
    /// Fraction by which its bullets are slower, from the player's talent or, in survival mode, from the card taken.
    /// </summary>
    public float BulletSlowFraction =>
        SlowFraction(
            GameState.CardBulletSlowdowns,
            SurvivalGifts.Current?.SlowBulletCardLevel ?? PlayerState.GetTalentLevel(TalentId.SLOW_BULLET),
            PilotSkill.INCREASE_SLOW_BULLET
        );

    public bool CanFireNow => !IsFireHeld && IsShooter;

    /// <summary>
    /// Returns the fraction by which enemies are slowed. Pilots and their squad count even without the talent.
    /// </summary>
    internal static float SlowFraction(float[] shares, int level, PilotSkill skill) =>
        (PlayerController.HasSquad(PilotSquad.Snowflake) ? 0.2f : 0)
        + (level > 0 ? shares[Math.Min(level, shares.Length) - 1] : 0)
        + PilotBonus(skill) * 0.01f;

    public void ScheduleFirstShot(float delaytime)
    {
        if (delaytime >= 0)
            FirstShotDelay = FireStartDelay + delaytime;
        SecondsToNextShot = FirstShotDelay;
    }

    /// <summary>
    /// Lets a thawed enemy fire again. Cancels the pending shots, so that repeated freezes do not add up to several
    /// rhythms.
    /// </summary>
    public void ResumeFire()
    {
        if (!IsShooter)
            return;
        CancelCalls(nameof(Fire));
        FirstShotDelay = SecondsToNextShot = FireStartDelay;
    }

    public void DisableFire() => IsShooter = false;

    void UpdateFireTimer()
    {
        if (SecondsToNextShot > 0)
        {
            if (CanFireNow)
                SecondsToNextShot -= Time.Delta;
            return;
        }
        if (SecondsToNextShot <= -1)
            return;
        SecondsToNextShot = -1;
        if (ShouldFireRepeatedly)
            StartFiringRepeatedly();
        else
            Fire();
    }

    public void StartFiringRepeatedly()
    {
        Fire();
        ScheduleRepeatedFire(0);
    }

    /// <summary>
    /// Interval of a firing rhythm that started while the enemy was slowed, and its start time; otherwise 0.
    /// </summary>
    (float Interval, double StartTime) slowRhythm;

    void ScheduleRepeatedFire(float waitedFraction)
    {
        CancelCalls(nameof(Fire));
        float interval = Math.Max(MinFireInterval, (FireInterval + FireIntervalDeviation) * FireIntervalFactor);
        slowRhythm = FireIntervalFactor > 1 ? (interval, Time.Now) : default;
        CallRepeatedly(nameof(Fire), interval * (1 - waitedFraction), interval);
    }

    /// <summary>
    /// Restores the normal interval after a slow, and keeps the share of the wait that has already passed.
    /// </summary>
    void EndSlowRhythm()
    {
        if (slowRhythm.Interval > 0 && IsCallPending(nameof(Fire)))
        {
            double intervalsPassed = (Time.Now - slowRhythm.StartTime) / slowRhythm.Interval;
            ScheduleRepeatedFire((float)(intervalsPassed % 1));
        }
    }

    public void Fire()
    {
        if (
            !CanFireNow
            || IsSquid
            || Battle is { Outcome: not BattleOutcome.None }
            || GameRandom.Range(0, 100) > FireChancePercent
            || !GameObject.Active
        )
            return;
        if (IsBomber)
            DropBomb();
        else if (Battle is { IsUniverseX: true })
            UniverseXManager.Instance.FireSpecialBullet(this);
        else if (HasRoomToFire())
            EnemyShots.Fire(this, BulletSpeed);
    }

    /// <summary>
    /// Minimum height above the ship for a shot, as players cannot react to one from nearer, from beside or from
    /// behind. Aimed shots need more room.
    /// </summary>
    const float MinFireHeight = 2.5f;
    const float MinAimedFireHeight = 4;

    bool HasRoomToFire(float room = MinFireHeight) =>
        TheShip.Transform is not { } ship || OwnTransform.Position.Y - ship.Position.Y > room;

    void RefreshFlyAttackPause()
    {
        if (HasFlyAttack && FlyAttackGun is { } gun && gun.IsAlive())
            gun.IsPaused = IsFireHeld || !HasRoomToFire(MinAimedFireHeight);
    }

    internal float BulletSpeed =>
        BaseBulletSpeed * (1.1f + 0.2f * BattleManager.CampaignDifficultyIndex) * (1 - BulletSlowFraction);

    void DropBomb()
    {
        BaseBulletSpeed = Math.Min(BaseBulletSpeed, 6);
        EnemyBomb bomb = Pools.Spawn<EnemyBomb>("BombEnemy", OwnTransform.Position);
        bomb.FallSpeed = BulletSpeed;
        bomb.Prepare(HasDangerZoneBombs);
    }

    public void StartTutorialGun() => TutorialGun?.StartShooting();
}
