namespace Vantorix.Game;

// The ordinary shots of an enemy.
public partial class Enemy
{
    /// <summary>Minimum seconds between two shots.</summary>
    const float MinFireInterval = 0.5f;
    const float MaxBombSpeed = 6;

    /// <summary>Gun fired on death when <see cref="DeathGuns"/> is empty.</summary>
    public PatternGun? DefaultDeathGun;

    /// <summary>Guns fired on death, by the enemy's kind.</summary>
    public PatternGun[] DeathGuns = [];

    /// <summary>All guns of the object and of the objects below it.</summary>
    public PatternGun[] AllGuns = [];
    public BaseShot[] AllShots = [];

    /// <summary>Seconds until the next shot; -1 when none is due.</summary>
    public float SecondsToNextShot = -1;
    public float FireIntervalFactor = 1;

    /// <summary>Whether a wind keeps the enemy from firing.</summary>
    public bool IsHeldByWind;

    /// <summary>Interval of the current shots if they began while the enemy was slowed; otherwise 0.</summary>
    float slowedFireInterval;

    /// <summary>Game time at which the shots with <see cref="slowedFireInterval"/> began.</summary>
    double slowedFireStart;

    /// <summary>
    /// Fraction by which its bullets are slower. It depends on a talent of the player, or on a card in survival mode.
    /// </summary>
    public float BulletSlowFraction =>
        SlowFraction(
            SlowdownTalents.BulletSlowdowns,
            SurvivalGifts.Current?.SlowBulletCardLevel ?? TalentLevels.Get(TalentId.SlowBullets),
            PilotSkill.SlowBullets
        );

    public bool CanFireNow => !IsFireHeld && IsShooter;

    /// <summary>
    /// Returns the fraction by which enemies are slowed. The bonuses of pilots and their squad also count without the
    /// talent.
    /// </summary>
    /// <param name="fractions">Fraction for each level of the talent, from level 1 on.</param>
    /// <param name="level">Level of the talent; 0 without it.</param>
    internal static float SlowFraction(float[] fractions, int level, PilotSkill skill) =>
        (BattlePilots.HasSquad(PilotSquad.Snowflake) ? 0.2f : 0)
        + (level > 0 ? fractions[Math.Min(level, fractions.Length) - 1] : 0)
        + PilotBonus(skill) * 0.01f;

    /// <summary>
    /// Lets a thawed enemy fire again. The pending shots are cancelled. Otherwise, it would fire more often after each
    /// freeze.
    /// </summary>
    public void ResumeFire()
    {
        if (!IsShooter)
            return;
        CancelCalls(nameof(Fire));
        SecondsToNextShot = FireStartDelay;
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

    /// <param name="waitedFraction">Fraction of the first interval that has already passed.</param>
    void ScheduleRepeatedFire(float waitedFraction)
    {
        CancelCalls(nameof(Fire));
        float interval = Math.Max(MinFireInterval, (FireInterval + FireIntervalDeviation) * FireIntervalFactor);
        bool isSlowed = FireIntervalFactor > 1;
        slowedFireInterval = isSlowed ? interval : 0;
        slowedFireStart = Time.Now;
        CallRepeatedly(nameof(Fire), interval * (1 - waitedFraction), interval);
    }

    /// <summary>
    /// Returns to the normal interval after a slow. The time already waited for the next shot counts.
    /// </summary>
    void EndSlowRhythm()
    {
        if (slowedFireInterval <= 0 || !IsCallPending(nameof(Fire)))
            return;
        double intervalsPassed = (Time.Now - slowedFireStart) / slowedFireInterval;
        ScheduleRepeatedFire((float)(intervalsPassed % 1));
    }

    public void Fire()
    {
        if (
            !CanFireNow
            || IsSquid
            || Battle is { Outcome: not BattleOutcome.None }
            || GameRandom.Range(0, 100) > FireChancePercent
            || !GameObject.IsActive
        )
            return;
        if (IsBomber)
            DropBomb();
        else if (Battle is { Mode.IsUniverseX: true })
            UniverseXManager.Instance.FireSpecialBullet(this);
        else if (HasRoomToFire())
            EnemyShots.Fire(this, BulletSpeed);
    }

    // How high above the ship an enemy must be to fire ordinary and aimed shots. Players cannot react to shots from
    // near, beside or behind them.
    const float MinFireHeight = 2.5f;
    const float MinAimedFireHeight = 4;

    bool HasRoomToFire(float minHeight = MinFireHeight) =>
        TheShip.Transform is not { } ship || Transform.Position.Y - ship.Position.Y > minHeight;

    /// <summary>Pauses the gun of a fly attack while the enemy must not fire.</summary>
    void RefreshFlyAttackPause()
    {
        if (HasFlyAttack && FlyAttackGun is { } gun && gun.Exists())
            gun.IsPaused = IsFireHeld || !HasRoomToFire(MinAimedFireHeight);
    }

    internal float BulletSpeed =>
        BaseBulletSpeed * (1.1f + 0.2f * CurrentBattle.CampaignDifficultyIndex) * (1 - BulletSlowFraction);

    void DropBomb()
    {
        BaseBulletSpeed = Math.Min(BaseBulletSpeed, MaxBombSpeed);
        EnemyBomb bomb = Pools.Spawn<EnemyBomb>("BombEnemy", Transform.Position);
        bomb.FallSpeed = BulletSpeed;
        bomb.Prepare(HasDangerZoneBombs);
    }
}
