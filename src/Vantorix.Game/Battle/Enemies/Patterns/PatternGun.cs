using System.Collections;

namespace Vantorix.Game;

/// <summary>One entry in a gun's sequence of shots.</summary>
public class ShotEntry
{
    public BaseShot? Shot;
    public float DelayAfterShot;
}

/// <summary>A gun that fires a list of shots with delays between them, once or endlessly.</summary>
public partial class PatternGun : Component
{
    public List<ShotEntry> Shots = [];
    public bool IsLooping = true;

    /// <summary>Whether the gun starts by itself, <see cref="AutoStartDelay"/> seconds after it appears.</summary>
    public bool ShouldStartWhenEnabled = true;
    public float AutoStartDelay = 1;

    /// <summary>Seconds from each start to the first shot, also if something else starts the gun.</summary>
    public float FirstShotDelay;

    // Factors on all delays.
    public float EnemyDelayFactor = 1;
    public float BossDelayFactor = 1;

    /// <summary>Whether the next shot is held back.</summary>
    public bool IsPaused;
    public bool IsShooting;

    /// <summary>Starts the gun here, because Start does not run again for a pooled object.</summary>
    protected override void OnEnable()
    {
        if (ShouldStartWhenEnabled)
            StartRoutine(StartAfterDelay());
    }

    protected override void OnDisable()
    {
        IsShooting = false;
        IsPaused = false;
    }

    IEnumerator StartAfterDelay()
    {
        // The code that created the gun may still change its settings in this frame.
        yield return null;
        if (!ShouldStartWhenEnabled)
            yield break;
        if (AutoStartDelay > 0)
            yield return PatternHelpers.WaitForSeconds(AutoStartDelay);
        StartShooting();
    }

    /// <summary>Starts the sequence, unless it is already running.</summary>
    public void StartShooting()
    {
        if (!IsShooting && GameObject.IsActive)
            StartRoutine(RunSequence());
    }

    /// <summary>Stops the sequence. Patterns that are already running continue.</summary>
    public void StopShooting()
    {
        StopAllRoutines();
        IsShooting = false;
    }

    IEnumerator RunSequence()
    {
        if (!HasShotsAndDelay())
            yield break;
        if (FirstShotDelay > 0)
        {
            // In game time. The other waits use the pattern clock, so that the shots stay in step with the bullets.
            yield return Wait.Seconds(FirstShotDelay);
            // The gun may have been started a second time meanwhile.
            if (IsShooting)
                yield break;
        }
        IsShooting = true;
        do
        {
            foreach (ShotEntry entry in Shots)
            {
                while (IsPaused)
                    yield return null;
                if (entry.Shot is { } shot && shot.Exists() && shot.GameObject.IsActive)
                    shot.FireShot();
                if (entry.DelayAfterShot > 0)
                {
                    yield return PatternHelpers.WaitForSeconds(
                        entry.DelayAfterShot,
                        () => EnemyDelayFactor * BossDelayFactor
                    );
                }
            }
        } while (IsLooping);
        IsShooting = false;
    }

    /// <summary>
    /// Returns whether there is at least one shot and one delay. Without any delay, the list would loop for ever in one
    /// frame.
    /// </summary>
    bool HasShotsAndDelay()
    {
        bool hasShot = Shots.Exists(static entry => entry.Shot != null);
        bool hasDelay = Shots.Exists(static entry => entry.DelayAfterShot > 0);
        if (!hasShot)
            Log.Warning($"{Name} cannot shoot, because no entry of {nameof(Shots)} has a shot.");
        else if (!hasDelay)
            Log.Warning($"{Name} cannot shoot, because no entry of {nameof(Shots)} has a delay.");
        return hasShot && hasDelay;
    }
}
