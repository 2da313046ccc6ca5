using System.Collections;

namespace Vantorix.Engine;

/// <summary>
/// A coroutine that runs over several frames. It belongs to a component and ends when the component's object is
/// deactivated.
/// </summary>
public sealed class Routine : IWaitable
{
    const double TimeTolerance = 1e-6;
    static readonly List<Routine> Running = [];
    static readonly List<Routine> JustStarted = [];

    readonly Component owner;
    readonly Stack<IEnumerator> steps = new();
    object? waitingFor;
    double resumeTime;
    int lastStepFrame;
    bool stopped;
    bool stepping;

    Routine(Component owner) => this.owner = owner;

    public bool IsDone { get; private set; }

    internal static Routine Start(Component owner, IEnumerator first)
    {
        Routine routine = new(owner);
        if (!owner.IsAlive() || !owner.GameObject.Active)
        {
            Log.Warning($"{owner} cannot start a routine, because its object is inactive.");
            routine.IsDone = true;
            return routine;
        }
        routine.steps.Push(first);
        (owner.Routines ??= []).Add(routine);
        routine.Advance();
        if (!routine.IsDone)
            JustStarted.Add(routine);
        return routine;
    }

    public void Stop()
    {
        if (IsDone)
            return;
        stopped = true;
        if (!stepping)
            Finish();
    }

    internal static void AdvanceAll()
    {
        Running.AddRange(JustStarted);
        JustStarted.Clear();
        foreach (Routine routine in Running)
        {
            if (
                routine.waitingFor is not Wait.EndOfFrameWait
                && routine.lastStepFrame < Time.Frame
                && routine.IsReady()
            )
                routine.Advance();
        }
        Running.RemoveAll(static r => r.IsDone);
    }

    internal static void AdvanceAllAtEndOfFrame()
    {
        Running.AddRange(JustStarted);
        JustStarted.Clear();
        foreach (Routine routine in Running)
        {
            if (!routine.IsDone && routine.waitingFor is Wait.EndOfFrameWait)
                routine.Advance();
        }
    }

    bool IsReady() =>
        !IsDone
        && waitingFor switch
        {
            Wait.TimeWait time => (time.CanRunWhilePaused ? Time.NowIncludingPauses : Time.Now)
                >= resumeTime - TimeTolerance,
            Wait.ConditionWait condition => Evaluate(condition.Condition),
            IWaitable other => other.IsDone,
            _ => true,
        };

    /// <summary>An exception in a condition ends the routine, as in any other step.</summary>
    bool Evaluate(Func<bool> condition)
    {
        try
        {
            return condition();
        }
        catch (Exception error)
        {
            Log.Exception(error, owner);
            Finish();
            return false;
        }
    }

    void Advance()
    {
        lastStepFrame = Time.Frame;
        stepping = true;
        try
        {
            while (!stopped && steps.TryPeek(out IEnumerator? current))
            {
                if (!current.MoveNext())
                {
                    steps.Pop();
                    continue;
                }
                if (current.Current is IEnumerator nested)
                {
                    steps.Push(nested);
                    continue;
                }
                waitingFor = current.Current;
                if (waitingFor is Wait.TimeWait time)
                    resumeTime = (time.CanRunWhilePaused ? Time.NowIncludingPauses : Time.Now) + time.Duration;
                stepping = false;
                if (stopped)
                    Finish();
                return;
            }
        }
        catch (Exception error)
        {
            Log.Exception(error, owner);
        }
        stepping = false;
        Finish();
    }

    void Finish()
    {
        if (IsDone)
            return;
        IsDone = true;
        owner.Routines?.Remove(this);
        foreach (IEnumerator step in steps)
            (step as IDisposable)?.Dispose();
        steps.Clear();
    }

    internal static void Reset()
    {
        Running.Clear();
        JustStarted.Clear();
    }
}
