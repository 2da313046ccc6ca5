namespace Vantorix.Game;

/// <summary>
/// The guns in an enemy's template. Ice, a wind or an EMP keeps them from firing, and slow effects delay their shots.
/// </summary>
public sealed class EnemyGuns(Enemy enemy)
{
    /// <summary>All guns of the object and of the objects below it.</summary>
    public PatternGun[] All = [];

    /// <summary>
    /// The shots of these objects, each of which is a pattern of bullets. The guns fire them in turn, but an animation
    /// can also fire one by itself.
    /// </summary>
    public BaseShot[] Shots = [];

    /// <summary>Whether ice only slows the bullets, instead of holding the guns.</summary>
    public bool CanFireWhileFrozen;

    /// <summary>Whether a wind keeps the enemy from firing.</summary>
    public bool IsHeldByWind;

    /// <summary>Seconds until the effect of an EMP ends; null without one.</summary>
    public float? EmpSecondsLeft;

    /// <summary>Factor for the time between two shots.</summary>
    internal float DelayFactor { get; private set; } = 1;

    public float BulletSpeedFactor => Shots.Length > 0 ? Shots[0].SpeedFactor : 0;

    /// <summary>Whether ice, a wind or an EMP acts on the guns.</summary>
    internal bool IsFireHeld
    {
        get
        {
            bool isHeldByIce = enemy.Status.IsFrozen && !CanFireWhileFrozen;
            return isHeldByIce || IsHeldByWind || EmpSecondsLeft > 0;
        }
    }

    /// <summary>
    /// Whether the enemy cannot fire at all, not even the shots of its animations. Bosses are never silenced: they go
    /// on firing even if <see cref="IsFireHeld"/> is true.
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

    /// <summary>Hits the enemy with an EMP: for a while, it can neither fire nor raise its shield.</summary>
    public void ApplyEmp(float duration)
    {
        if (enemy.IsBossOrPart)
            return;
        EmpSecondsLeft = Math.Max(EmpSecondsLeft ?? 0, duration);
        enemy.Status.Effects.Attach("EnemyEmp");
        enemy.Shield.Disrupt();
        RefreshPause();
    }

    internal void UpdateEmp()
    {
        if (EnemyStatus.TickDown(ref EmpSecondsLeft))
            EndEmp();
    }

    internal void EndEmp()
    {
        if (EmpSecondsLeft == null)
            return;
        EmpSecondsLeft = null;
        enemy.Status.Effects.Detach("EnemyEmp");
        RefreshPause();
    }

    /// <summary>
    /// Pauses or resumes the guns. Must be called whenever <see cref="IsFireHeld"/> may have changed.
    /// </summary>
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
