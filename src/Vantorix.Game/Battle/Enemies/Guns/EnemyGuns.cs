namespace Vantorix.Game;

/// <summary>
/// The guns in an enemy's template. Ice, wind and EMPs hold them, and slow effects delay their shots.
/// </summary>
public sealed class EnemyGuns(Enemy enemy)
{
    /// <summary>All guns of the object and of the objects below it.</summary>
    public PatternGun[] All = [];
    public BaseShot[] Shots = [];

    /// <summary>Whether ice only slows the bullets, instead of holding the guns.</summary>
    public bool CanFireWhileFrozen;

    /// <summary>Whether a wind keeps the enemy from firing.</summary>
    public bool IsHeldByWind;

    /// <summary>Seconds until the effect of an EMP ends; -1 without one.</summary>
    public float SilenceSecondsLeft = -1;

    /// <summary>Factor for the time between two shots.</summary>
    internal float DelayFactor { get; private set; } = 1;

    public float BulletSpeedFactor => Shots.Length > 0 ? Shots[0].SpeedFactor : 0;

    /// <summary>Whether ice, a wind or an EMP keeps all its guns from firing.</summary>
    internal bool IsFireHeld
    {
        get
        {
            bool isHeldByIce = enemy.Status.IsFrozen && !CanFireWhileFrozen;
            return isHeldByIce || IsHeldByWind || SilenceSecondsLeft > 0;
        }
    }

    /// <summary>
    /// Whether the enemy cannot fire at all, not even shots that belong to an animation. This never happens to bosses.
    /// </summary>
    internal bool IsSilenced => IsFireHeld && !enemy.IsBossOrPart;

    internal void FindAll()
    {
        All = [.. enemy.GetAllInChildren<PatternGun>(inactive: true)];
        Shots = [.. enemy.GetAllInChildren<BaseShot>(inactive: true)];
        foreach (BaseShot shot in Shots)
            shot.FiringEnemy = enemy;
    }

    /// <summary>Changes how often all guns fire. The guns of a boss's parts follow the boss, not the part.</summary>
    internal void SetFireRateFactor(float factor)
    {
        DelayFactor = 1 / factor;
        foreach (BaseShot shot in Shots)
            shot.DelayFactor = DelayFactor;
        if (enemy.IsBossOrPart && !enemy.IsBoss)
            return;
        foreach (PatternGun gun in All)
        {
            if (enemy.IsBoss)
                gun.BossDelayFactor = DelayFactor;
            else
                gun.EnemyDelayFactor = DelayFactor;
        }
    }

    /// <summary>Stops the enemy from firing and raising its shield for a while.</summary>
    public void Silence(float duration)
    {
        if (enemy.IsBossOrPart)
            return;
        SilenceSecondsLeft = Math.Max(SilenceSecondsLeft, duration);
        enemy.Status.Effects.Attach("EnemyEmpEffect");
        enemy.Shield.Disrupt();
        RefreshPause();
    }

    internal void UpdateSilence()
    {
        if (EnemyStatus.TickDown(ref SilenceSecondsLeft))
            EndSilence();
    }

    internal void EndSilence()
    {
        if (SilenceSecondsLeft <= -1)
            return;
        SilenceSecondsLeft = -1;
        enemy.Status.Effects.Detach("EnemyEmpEffect");
        RefreshPause();
    }

    /// <summary>Pauses the guns while they are held. Must be called whenever that may have changed.</summary>
    internal void RefreshPause()
    {
        if (enemy.IsBossOrPart)
            return;
        bool isPaused = IsFireHeld;
        foreach (PatternGun gun in All)
        {
            if (gun.Exists())
                gun.IsPaused = isPaused;
        }
    }
}
