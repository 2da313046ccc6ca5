namespace Vantorix.Game;

/// <summary>A pooled timer for a single wait, a repeating one, a number of frames or a sequence of actions.</summary>
public sealed class PooledTimer
{
    public enum TimerFrameKind
    {
        FrameUpdate = 0,
        FrameFixedUpdate = 1,
    }

    public enum SequenceTiming
    {
        /// <summary>Times are measured from the start of the sequence.</summary>
        Sequence = 0,

        /// <summary>Times are measured from the previous action.</summary>
        Add = 1,
    }

    /// <summary>Tolerance in seconds for rounding errors in summed frame times.</summary>
    const float Tolerance = 1e-4f;

    readonly List<float> summedTimes = [];
    List<float>? dueTimes;
    List<Action?>? dueActions;
    List<TimedAction>? timedActions;
    float sequenceSeconds;
    int nextActionIndex;
    Action? onDone;
    int framesLeft;
    bool isLoop;
    float loopSeconds;

    public bool IsRunning { get; private set; }
    public float SecondsLeft { get; private set; }

    /// <summary>Whether the timer keeps running while the game is paused.</summary>
    public bool IsRealTime { get; set; }

    internal bool IsIdle { get; set; }

    /// <summary>The waits that were requested in one frame and share this timer.</summary>
    internal List<TimedAction> Batch { get; } = [];

    internal Action? ReturnToPool { get; set; }

    public void Start(float time, Action? action, bool isLoop = false)
    {
        ForgetActions();
        loopSeconds = time;
        this.isLoop = isLoop;
        onDone = action;
        Start(time);
    }

    /// <summary>Runs the callback at once if the time is 0 or less.</summary>
    public void Start(float time)
    {
        if (time > 0)
        {
            IsRunning = true;
            SecondsLeft = time;
            return;
        }
        onDone?.Invoke();
        Stop();
    }

    public void Start(int frames, Action? action, TimerFrameKind type = TimerFrameKind.FrameUpdate)
    {
        ForgetActions();
        onDone = action;
        if (type != TimerFrameKind.FrameUpdate)
            return;
        if (frames < 1)
        {
            onDone?.Invoke();
            Stop();
            return;
        }
        IsRunning = true;
        framesLeft = frames;
    }

    /// <summary>Does not copy the lists: they must not change while the timer runs.</summary>
    public void Start(
        List<float> times,
        List<Action?> actions,
        Action? callBack = null,
        SequenceTiming type = SequenceTiming.Sequence
    )
    {
        ForgetActions();
        if (type == SequenceTiming.Add)
        {
            summedTimes.Clear();
            float sum = 0;
            foreach (float gap in times)
            {
                sum += gap;
                summedTimes.Add(sum);
            }
            times = summedTimes;
        }
        dueTimes = times;
        dueActions = actions;
        onDone = callBack;
        StartSequence(times[^1]);
    }

    /// <summary>The entries must be sorted by time.</summary>
    public void Start(List<TimedAction> data, Action? callBack = null)
    {
        ForgetActions();
        timedActions = data;
        onDone = callBack;
        StartSequence(data[^1].Time);
    }

    void StartSequence(float length)
    {
        sequenceSeconds = length;
        nextActionIndex = 0;
        if (length > 0)
        {
            Start(length);
            return;
        }
        while (TakeDueAction(0, out Action? action))
            action?.Invoke();
    }

    /// <summary>Returns false if no further action is due yet.</summary>
    bool TakeDueAction(float now, out Action? action)
    {
        action = null;
        int count = dueActions?.Count ?? timedActions?.Count ?? 0;
        if (nextActionIndex >= count)
            return false;
        float dueTime = dueActions != null ? dueTimes![nextActionIndex] : timedActions![nextActionIndex].Time;
        if (dueTime > now + Tolerance)
            return false;
        action = dueActions != null ? dueActions[nextActionIndex] : timedActions![nextActionIndex].Action;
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
        dueTimes = null;
        dueActions = null;
        timedActions = null;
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
        while (IsRunning && TakeDueAction(sequenceSeconds - SecondsLeft, out Action? action))
            action?.Invoke();
        if (IsRunning && SecondsLeft <= 0)
            Complete();
    }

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
