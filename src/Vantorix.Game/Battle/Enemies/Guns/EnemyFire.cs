namespace Vantorix.Game;

/// <summary>
/// Decides when an enemy fires its ordinary shots. Its wave sets how often that is. <see cref="Update"/> waits for the
/// first shot, and a repeated call fires all others. <see cref="EnemyShots"/> defines what the shots look like.
/// </summary>
public sealed class EnemyFire(Enemy enemy)
{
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

    /// <summary>Seconds between two shots, before <see cref="IntervalDeviation"/> is added.</summary>
    public float Interval;
    public float IntervalDeviation;

    /// <summary>Percentage of due shots that are actually fired.</summary>
    public int ChancePercent = 100;

    /// <summary>Seconds until the first shot; null once it has been fired, or if the enemy does not shoot.</summary>
    public float? SecondsToFirstShot;

    /// <summary>
    /// The repeated shots, if they began while the enemy was slowed: their interval, and the game time at which they
    /// began.
    /// </summary>
    (float Interval, double StartTime)? slowedShots;

    /// <summary>
    /// Calls <see cref="Shoot"/>. It is created only once, because enemies schedule their shots in every life.
    /// </summary>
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
        SecondsToFirstShot = null;
        BattleMode.Current.PrepareFire(this);
        if (!CanFire)
            return;
        SecondsToFirstShot = StartDelay;
        EnemyShots.PreloadBullets(enemy);
    }

    /// <summary>
    /// Lets a thawed enemy fire again, beginning with a first shot. Its repeated shots are cancelled. Otherwise, it
    /// would fire more often after each freeze.
    /// </summary>
    public void Resume()
    {
        if (!IsShooter)
            return;
        enemy.CancelCalls(nameof(Shoot));
        SecondsToFirstShot = StartDelay;
    }

    internal void Update()
    {
        if (SecondsToFirstShot is not { } secondsLeft)
            return;
        if (secondsLeft > 0)
        {
            if (CanFire)
                SecondsToFirstShot = secondsLeft - Time.Delta;
            return;
        }
        SecondsToFirstShot = null;
        Shoot();
        if (IsRepeated)
            RepeatShots(intervalsWaited: 0);
    }

    /// <summary>Fires a shot after each interval.</summary>
    /// <param name="intervalsWaited">
    /// How much of the first interval has already passed: with 0.25, the first shot comes after three quarters of it.
    /// </param>
    void RepeatShots(float intervalsWaited)
    {
        enemy.CancelCalls(nameof(Shoot));
        float delayFactor = enemy.Guns.DelayFactor;
        float interval = Math.Max(MinInterval, (Interval + IntervalDeviation) * delayFactor);
        bool isSlowed = delayFactor > 1;
        slowedShots = isSlowed ? (interval, Time.Now) : null;
        enemy.CallRepeatedly(shoot ??= Shoot, interval * (1 - intervalsWaited), interval);
    }

    /// <summary>
    /// Returns to the normal interval when the enemy is no longer slowed. If it has already waited half of the long
    /// interval for its next shot, it only has to wait half of the normal one.
    /// </summary>
    internal void RestoreNormalInterval()
    {
        if (slowedShots is not { } slowed || !enemy.IsCallPending(nameof(Shoot)))
            return;
        double intervalsPassed = (Time.Now - slowed.StartTime) / slowed.Interval;
        RepeatShots((float)(intervalsPassed % 1));
    }

    /// <summary>Fires a shot, if the enemy can fire and <see cref="ChancePercent"/> allows it.</summary>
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
        EnemyBomb bomb = Pools.Spawn<EnemyBomb>(EnemyBomb.Template, enemy.Transform.Position);
        bomb.FallSpeed = BulletSpeed;
        bomb.Prepare(HasDangerZoneBombs);
    }
}
