namespace Vantorix.Game;

/// <summary>A pooled timer for a single wait, a repeating one, a number of frames or a sequence of actions.</summary>
public sealed class STimer
{
    public enum EVENT_TYPE
    {
        FRAME_UPDATE = 0,
        FRAME_FIXED_UPDATE = 1,
    }

    /// <summary>Whether the times of a sequence are measured from its start or from the previous action.</summary>
    public enum CAL_TYPE
    {
        SEQUENCE = 0,
        ADD = 1,
    }

    /// <summary>Tolerance in seconds for rounding errors in summed frame times.</summary>
    const float Tolerance = 1e-4f;

    readonly List<float> timeAdds = [];
    List<float>? times;
    List<Action?>? events;
    List<STimerData>? sTimerData;
    float maxTime;
    int eventIndex;
    Action? CallBack;
    int timeFrame;
    bool isLoop;
    float loopTime;

    public bool IsStart { get; private set; }
    public float TimeRemaining { get; private set; }

    /// <summary>Whether the timer keeps running while the game is paused.</summary>
    public bool IsUnscaleTime { get; set; }

    internal bool IsIdle { get; set; }

    /// <summary>The waits that were requested in one frame and share this timer.</summary>
    internal List<STimerData> Batch { get; } = [];

    internal Action? ReturnToPool { get; set; }

    public void Start(float time, Action? action, bool isLoop = false)
    {
        Clear();
        loopTime = time;
        this.isLoop = isLoop;
        CallBack = action;
        Start(time);
    }

    /// <summary>Runs the callback at once if the time is 0 or less.</summary>
    public void Start(float time)
    {
        if (time > 0)
        {
            IsStart = true;
            TimeRemaining = time;
            return;
        }
        CallBack?.Invoke();
        Stop();
    }

    public void Start(int frame, Action? action, EVENT_TYPE type = EVENT_TYPE.FRAME_UPDATE)
    {
        Clear();
        CallBack = action;
        if (type != EVENT_TYPE.FRAME_UPDATE)
            return;
        if (frame < 1)
        {
            CallBack?.Invoke();
            Stop();
            return;
        }
        IsStart = true;
        timeFrame = frame;
    }

    /// <summary>Does not copy the lists: they must not change while the timer runs.</summary>
    public void Start(
        List<float> times,
        List<Action?> actions,
        Action? callBack = null,
        CAL_TYPE type = CAL_TYPE.SEQUENCE
    )
    {
        Clear();
        if (type == CAL_TYPE.ADD)
        {
            timeAdds.Clear();
            float sum = 0;
            foreach (float gap in times)
            {
                sum += gap;
                timeAdds.Add(sum);
            }
            times = timeAdds;
        }
        this.times = times;
        events = actions;
        CallBack = callBack;
        StartSequence(times[^1]);
    }

    /// <summary>The entries must be sorted by time.</summary>
    public void Start(List<STimerData> data, Action? callBack = null)
    {
        Clear();
        sTimerData = data;
        CallBack = callBack;
        StartSequence(data[^1].Time);
    }

    void StartSequence(float length)
    {
        maxTime = length;
        eventIndex = 0;
        if (length > 0)
        {
            Start(length);
            return;
        }
        while (TakeDueAction(0, out Action? action))
            action?.Invoke();
    }

    bool TakeDueAction(float now, out Action? action)
    {
        action = null;
        int count = events?.Count ?? sTimerData?.Count ?? 0;
        if (eventIndex >= count)
            return false;
        float dueTime = events != null ? times![eventIndex] : sTimerData![eventIndex].Time;
        if (dueTime > now + Tolerance)
            return false;
        action = events != null ? events[eventIndex] : sTimerData![eventIndex].Action;
        eventIndex++;
        return true;
    }

    public void Stop()
    {
        IsStart = false;
        Clear();
        TimeRemaining = 0;
        timeFrame = 0;
        isLoop = false;
    }

    void Clear()
    {
        times = null;
        events = null;
        sTimerData = null;
        CallBack = null;
        timeFrame = 0;
        TimeRemaining = 0;
    }

    internal void Update(float delta, float unscaledDelta)
    {
        if (!IsStart)
            return;
        if (TimeRemaining > 0)
            UpdateTime(IsUnscaleTime ? unscaledDelta : delta);
        else if (timeFrame > 0 && --timeFrame == 0)
            Complete();
    }

    void UpdateTime(float passed)
    {
        TimeRemaining -= passed;
        if (TimeRemaining < Tolerance)
            TimeRemaining = 0;
        while (IsStart && TakeDueAction(maxTime - TimeRemaining, out Action? action))
            action?.Invoke();
        if (IsStart && TimeRemaining <= 0)
            Complete();
    }

    void Complete()
    {
        // The callback may restart this timer, with another callback and other settings.
        Action? callback = CallBack;
        bool wasLoop = isLoop;
        if (wasLoop)
            TimeRemaining = loopTime;
        callback?.Invoke();
        if (!wasLoop && IsStart && TimeRemaining <= 0 && timeFrame == 0)
            Stop();
    }
}
