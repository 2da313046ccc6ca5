using System.Collections;

namespace Vantorix.Game;

/// <summary>One entry in a gun's sequence of shots.</summary>
public class ShotEntry
{
    public BaseShot? Shot;
    public float DelayAfterShot;
    public string Animation = "";
}

/// <summary>Fires a list of shots with delays between them: in order or shuffled, once or endlessly.</summary>
public partial class ShotController : PatternComponent
{
    public List<ShotEntry> Shots = [];
    public bool IsLooping = true;
    public bool IsShuffled;
    public bool ShouldStartWhenEnabled = true;
    public float AutoStartDelay = 1;

    /// <summary>Whether the first shot also waits for the path movement of the same object.</summary>
    public bool ShouldWaitForMovement;
    public float FirstShotDelay;
    public bool CanStartWhileShooting = true;

    /// <summary>Delay that replaces the one after every entry; below 0 keeps those.</summary>
    public float SharedDelayAfterShot = -1;

    // Factors on all delays.
    public float EnemyDelayFactor = 1;
    public float BossDelayFactor = 1;
    public float DifficultyDelayFactor = 1;

    /// <summary>Whether the next shot is held back.</summary>
    public bool IsPaused;
    public Animator? Animator;
    public bool IsShooting;

    protected override void Wake()
    {
        if (ShouldWaitForMovement && Get<EnemyPathMovement>() is { } mover)
            AutoStartDelay += mover.IsCurve ? mover.CurveSeconds : mover.StartDelay;
    }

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

    public void StartShooting()
    {
        if ((IsShooting && !CanStartWhileShooting) || !GameObject.Active)
            return;
        if (SharedDelayAfterShot >= 0)
        {
            foreach (ShotEntry entry in Shots)
                entry.DelayAfterShot = SharedDelayAfterShot;
        }
        StartRoutine(RunSequence());
    }

    /// <summary>Stops the sequence. Patterns that are already running continue.</summary>
    public void StopShooting()
    {
        StopAllRoutines();
        IsShooting = false;
    }

    /// <summary>Copies when another gun starts, whether it loops, and the delay after its first shot.</summary>
    public void CopyTiming(ShotController other)
    {
        IsLooping = other.IsLooping;
        AutoStartDelay = other.AutoStartDelay;
        ShouldStartWhenEnabled = other.ShouldStartWhenEnabled;
        Shots[0].DelayAfterShot = other.Shots[0].DelayAfterShot;
    }

    IEnumerator RunSequence()
    {
        if (!HasShotsAndDelay() || IsShooting)
            yield break;
        if (FirstShotDelay > 0)
        {
            yield return Wait.Seconds(FirstShotDelay);
            if (IsShooting)
                yield break;
        }
        IsShooting = true;
        List<ShotEntry> entriesLeft = [];
        do
        {
            entriesLeft.AddRange(Shots);
            while (entriesLeft.Count > 0)
            {
                while (IsPaused)
                    yield return null;
                int index = IsShuffled ? GameRandom.Range(0, entriesLeft.Count) : 0;
                ShotEntry entry = entriesLeft[index];
                FireEntry(entry);
                if (entry.DelayAfterShot > 0)
                {
                    yield return PatternHelpers.WaitForSeconds(
                        entry.DelayAfterShot,
                        () => EnemyDelayFactor * BossDelayFactor * DifficultyDelayFactor
                    );
                }
                entriesLeft.RemoveAt(index);
            }
        } while (IsLooping);
        IsShooting = false;
    }

    void FireEntry(ShotEntry entry)
    {
        if (entry.Shot is { } shot && shot.IsAlive() && shot.GameObject.Active)
        {
            shot.SetShotController(this);
            shot.FireShot();
        }
        if (Animator.IsAlive() && entry.Animation != "")
            Animator.Play(entry.Animation);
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
