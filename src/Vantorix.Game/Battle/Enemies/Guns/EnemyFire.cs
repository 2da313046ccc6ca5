namespace Vantorix.Game;

/// <summary>
/// Decides when an enemy fires its ordinary shots. Its wave sets how often that is. <see cref="EnemyShots"/> defines
/// what the shots look like.
/// </summary>
public sealed class EnemyFire(Enemy enemy)
{
    /// <summary>Minimum seconds between two shots.</summary>
    const float MinInterval = 0.5f;
    const float MaxBombSpeed = 6;

    /// <summary>
    /// How high above the ship an enemy must be to fire. Players cannot react to shots from near, beside or behind
    /// them.
    /// </summary>
    const float MinHeightAboveShip = 2.5f;

    public bool IsShooter;

    /// <summary>Whether the enemy drops bombs instead of firing bullets.</summary>
    public bool IsBomber;

    /// <summary>Whether its bombs leave a burning area behind.</summary>
    public bool HasDangerZoneBombs;
    public float BaseBulletSpeed;

    /// <summary>Seconds before the first shot.</summary>
    public float StartDelay;

    /// <summary>Whether the enemy fires again after each <see cref="Interval"/>, and not only once.</summary>
    public bool IsRepeated;
    public float Interval;
    public float IntervalDeviation;

    /// <summary>Percentage of due shots that are actually fired.</summary>
    public int ChancePercent = 100;

    /// <summary>Seconds until the next shot; -1 when none is due.</summary>
    public float SecondsToNextShot = -1;

    /// <summary>Interval of the current shots if they began while the enemy was slowed; otherwise null.</summary>
    float? slowedInterval;

    /// <summary>Game time at which the shots with <see cref="slowedInterval"/> began.</summary>
    double slowedStart;

    /// <summary>Calls <see cref="Shoot"/>. It is kept, because enemies schedule their shots in every life.</summary>
    Action? shoot;

    public bool CanFire => !enemy.Guns.IsFireHeld && IsShooter;

    internal float BulletSpeed =>
        BaseBulletSpeed * (1.1f + 0.2f * CurrentBattle.StepsAboveNormal) * (1 - SlowdownTalents.TotalBulletSlowdown);

    internal void ApplyWaveData(EnemyData data)
    {
        BaseBulletSpeed = data.BulletSpeed;
        Interval = data.FireInterval;
        StartDelay = data.FireStartDelay;
        ChancePercent = data.FireChancePercent;
        IsShooter = data.IsShooter;
        IsBomber = data.IsBomber;
        IsRepeated = data.ShouldFireRepeatedly;
        HasDangerZoneBombs = data.HasDangerZoneBombs;
    }

    internal void PrepareFirstShot()
    {
        BattleMode.Current.PrepareFire(this);
        if (!CanFire)
            return;
        SecondsToNextShot = StartDelay;
        EnemyShots.PreloadBullets(enemy);
    }

    /// <summary>
    /// Lets a thawed enemy fire again. The pending shots are cancelled. Otherwise, it would fire more often after each
    /// freeze.
    /// </summary>
    public void Resume()
    {
        if (!IsShooter)
            return;
        enemy.CancelCalls(nameof(Shoot));
        SecondsToNextShot = StartDelay;
    }

    internal void Update()
    {
        if (SecondsToNextShot > 0)
        {
            if (CanFire)
                SecondsToNextShot -= Time.Delta;
            return;
        }
        if (SecondsToNextShot <= -1)
            return;
        SecondsToNextShot = -1;
        Shoot();
        if (IsRepeated)
            ScheduleShots(0);
    }

    /// <param name="waitedFraction">Fraction of the first interval that has already passed.</param>
    void ScheduleShots(float waitedFraction)
    {
        enemy.CancelCalls(nameof(Shoot));
        float delayFactor = enemy.Guns.DelayFactor;
        float interval = Math.Max(MinInterval, (Interval + IntervalDeviation) * delayFactor);
        bool isSlowed = delayFactor > 1;
        slowedInterval = isSlowed ? interval : null;
        slowedStart = Time.Now;
        enemy.CallRepeatedly(shoot ??= Shoot, interval * (1 - waitedFraction), interval);
    }

    /// <summary>
    /// Returns to the normal interval after a slow. The time already waited for the next shot counts.
    /// </summary>
    internal void RestoreNormalInterval()
    {
        if (slowedInterval is not { } interval || !enemy.IsCallPending(nameof(Shoot)))
            return;
        double intervalsPassed = (Time.Now - slowedStart) / interval;
        ScheduleShots((float)(intervalsPassed % 1));
    }

    public void Shoot()
    {
        if (
            !CanFire
            || enemy.IsSquid
            || BattleManager.Instance is { Outcome: not BattleOutcome.None }
            || GameRandom.Range(0, 100) > ChancePercent
            || !enemy.GameObject.IsActive
        )
            return;
        if (IsBomber)
            DropBomb();
        else if (!BattleMode.Current.TryFire(enemy) && IsAboveShip(MinHeightAboveShip))
            EnemyShots.Fire(enemy, BulletSpeed);
    }

    /// <summary>
    /// Whether the enemy is more than this distance above the ship, so that players can react to its shots.
    /// </summary>
    internal bool IsAboveShip(float distance) =>
        TheShip.Transform is not { } ship || enemy.Transform.Position.Y - ship.Position.Y > distance;

    void DropBomb()
    {
        BaseBulletSpeed = Math.Min(BaseBulletSpeed, MaxBombSpeed);
        EnemyBomb bomb = Pools.Spawn<EnemyBomb>("BombEnemy", enemy.Transform.Position);
        bomb.FallSpeed = BulletSpeed;
        bomb.Prepare(HasDangerZoneBombs);
    }
}
