namespace Vantorix.Game;

/// <summary>
/// A reusable timer. It calls back after some seconds or frames, once or again and again, or runs a sequence of actions
/// at their times. Starting it again replaces what it was doing.
/// </summary>
public sealed class PooledTimer
{
    /// <summary>Tolerance in seconds for rounding errors in summed frame times.</summary>
    const float Tolerance = 1e-4f;

    /// <summary>Called at the end of the wait.</summary>
    Action? onDone;

    bool isLoop;
    float loopSeconds;
    int framesLeft;

    /// <summary>The actions of a sequence, with their times from its start.</summary>
    readonly List<TimedAction> sequence = [];
    float sequenceSeconds;
    int nextActionIndex;

    public bool IsRunning { get; private set; }
    public float SecondsLeft { get; private set; }

    /// <summary>Whether the timer keeps running while the game is paused.</summary>
    public bool IsRealTime { get; set; }

    internal bool IsIdle { get; set; }

    internal Action? ReturnToPool { get; set; }

    /// <summary>Calls back after some seconds, or at once if there are none to wait.</summary>
    /// <param name="isLoop">Whether to go on, and call back each time that the seconds have passed.</param>
    public void Start(float seconds, Action? action, bool isLoop = false)
    {
        ForgetActions();
        loopSeconds = seconds;
        this.isLoop = isLoop;
        onDone = action;
        StartWaiting(seconds);
    }

    void StartWaiting(float seconds)
    {
        if (seconds > 0)
        {
            IsRunning = true;
            SecondsLeft = seconds;
        }
        else
        {
            CompleteAtOnce();
        }
    }

    /// <summary>Calls back after some frames, or at once if there are none to wait.</summary>
    public void StartFrames(int frames, Action? action)
    {
        ForgetActions();
        onDone = action;
        if (frames < 1)
        {
            CompleteAtOnce();
            return;
        }
        IsRunning = true;
        framesLeft = frames;
    }

    /// <summary>
    /// Ends without a wait. Other than in <see cref="Complete"/>, the callback cannot restart this timer.
    /// </summary>
    void CompleteAtOnce()
    {
        onDone?.Invoke();
        Stop();
    }

    /// <summary>Runs actions that are sorted by time, which counts from now.</summary>
    public void StartSequence(List<TimedAction> actions)
    {
        ForgetActions();
        sequence.AddRange(actions);
        sequenceSeconds = sequence[^1].Time;
        nextActionIndex = 0;
        if (sequenceSeconds > 0)
        {
            StartWaiting(sequenceSeconds);
            return;
        }
        while (TryTakeDueAction(0, out Action? action))
            action?.Invoke();
    }

    /// <summary>Takes the next action of the sequence. Returns false if none is due yet.</summary>
    bool TryTakeDueAction(float now, out Action? action)
    {
        action = null;
        if (nextActionIndex >= sequence.Count || sequence[nextActionIndex].Time > now + Tolerance)
            return false;
        action = sequence[nextActionIndex].Action;
        nextActionIndex++;
        return true;
    }

    public void Stop()
    {
        IsRunning = false;
        ForgetActions();
        SecondsLeft = 0;
        framesLeft = 0;
        isLoop = false;
    }

    void ForgetActions()
    {
        sequence.Clear();
        onDone = null;
        framesLeft = 0;
        SecondsLeft = 0;
    }

    internal void Update(float delta, float unscaledDelta)
    {
        if (!IsRunning)
            return;
        if (SecondsLeft > 0)
            Advance(IsRealTime ? unscaledDelta : delta);
        else if (framesLeft > 0 && --framesLeft == 0)
            Complete();
    }

    void Advance(float passed)
    {
        SecondsLeft -= passed;
        if (SecondsLeft < Tolerance)
            SecondsLeft = 0;
        while (IsRunning && TryTakeDueAction(sequenceSeconds - SecondsLeft, out Action? action))
            action?.Invoke();
        if (IsRunning && SecondsLeft <= 0)
            Complete();
    }

    /// <summary>Ends a wait, or begins the next one of a loop.</summary>
    void Complete()
    {
        // The callback may restart this timer, with another callback and other settings.
        Action? callback = onDone;
        bool wasLoop = isLoop;
        if (wasLoop)
            SecondsLeft = loopSeconds;
        callback?.Invoke();
        if (!wasLoop && IsRunning && SecondsLeft <= 0 && framesLeft == 0)
            Stop();
    }
}
