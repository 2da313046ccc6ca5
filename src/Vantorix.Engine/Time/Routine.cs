using System.Collections;

namespace Vantorix.Engine;

/// <summary>
/// A coroutine that runs over several frames. It belongs to a component and ends when the component's object is
/// deactivated.
/// </summary>
public sealed class Routine : IWaitable
{
    /// <summary>Seconds by which a wait may end early, because adding up frame times is not exact.</summary>
    const double TimeTolerance = 1e-6;

    static readonly List<Routine> Running = [];

    /// <summary>Kept apart from the others, which may be running at present.</summary>
    static readonly List<Routine> JustStarted = [];

    readonly Component owner;

    /// <summary>
    /// The method that runs, on top of those that wait for its end. A method waits for another by yielding it.
    /// </summary>
    readonly Stack<IEnumerator> runningMethods = new();

    /// <summary>What the routine has yielded last.</summary>
    object? waitingFor;
    double resumeTime;
    int lastRunFrame;
    bool isStopped;

    /// <summary>Whether the routine runs at this moment, so that it can only end after its next wait.</summary>
    bool isAdvancing;

    Routine(Component owner) => this.owner = owner;

    public bool IsDone { get; private set; }

    internal static Routine Start(Component owner, IEnumerator first)
    {
        Routine routine = new(owner);
        if (!owner.Exists() || !owner.GameObject.IsActive)
        {
            Log.Warning($"{owner} cannot start a routine, because its object is inactive.");
            routine.IsDone = true;
            return routine;
        }
        routine.runningMethods.Push(first);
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
        isStopped = true;
        if (!isAdvancing)
            Finish();
    }

    /// <summary>Continues all routines that need not wait any longer.</summary>
    internal static void AdvanceAll()
    {
        Running.AddRange(JustStarted);
        JustStarted.Clear();
        foreach (Routine routine in Running)
        {
            bool hasRunInThisFrame = routine.lastRunFrame >= Time.Frame;
            if (routine.waitingFor is not Wait.EndOfFrameWait && !hasRunInThisFrame && routine.IsReady())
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

    bool IsReady()
    {
        if (IsDone)
            return false;
        return waitingFor switch
        {
            Wait.TimeWait time => time.Now >= resumeTime - TimeTolerance,
            Wait.ConditionWait condition => Evaluate(condition.Condition),
            IWaitable other => other.IsDone,
            _ => true,
        };
    }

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

    /// <summary>Runs the routine up to its next wait, or to its end.</summary>
    void Advance()
    {
        lastRunFrame = Time.Frame;
        isAdvancing = true;
        bool isWaiting = false;
        try
        {
            isWaiting = RunToNextWait();
        }
        catch (Exception error)
        {
            Log.Exception(error, owner);
        }
        isAdvancing = false;
        if (!isWaiting || isStopped)
            Finish();
    }

    /// <summary>Returns false if the routine has ended or was stopped before it had to wait again.</summary>
    bool RunToNextWait()
    {
        while (!isStopped && runningMethods.TryPeek(out IEnumerator? current))
        {
            if (!current.MoveNext())
            {
                runningMethods.Pop();
            }
            else if (current.Current is IEnumerator nested)
            {
                runningMethods.Push(nested);
            }
            else
            {
                waitingFor = current.Current;
                if (waitingFor is Wait.TimeWait time)
                    resumeTime = time.Now + time.Duration;
                return true;
            }
        }
        return false;
    }

    void Finish()
    {
        if (IsDone)
            return;
        IsDone = true;
        owner.Routines?.Remove(this);
        foreach (IEnumerator method in runningMethods)
            (method as IDisposable)?.Dispose();
        runningMethods.Clear();
    }

    internal static void Reset()
    {
        Running.Clear();
        JustStarted.Clear();
    }
}
