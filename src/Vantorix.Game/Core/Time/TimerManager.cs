namespace Vantorix.Game;

/// <summary>
/// Pool of timers, which it updates every frame. For a single wait, no timer is needed: <see cref="RunAfterSeconds"/>
/// puts all waits of one frame on the same timer.
/// </summary>
public sealed class TimerManager : Component
{
    const int TimersPerRefill = 50;

    static TimerManager? existingInstance;

    readonly List<PooledTimer> allTimers = [];
    readonly Queue<PooledTimer> idleTimers = new();
    readonly List<PooledTimer> usedTimers = [];
    readonly List<TimedAction> requestedWaits = [];
    readonly List<TimedAction> requestedRealTimeWaits = [];

    /// <summary>Reused by <see cref="StartWaits"/>.</summary>
    readonly List<TimedAction> sortedWaits = [];

    public event Action? TimerUpdate,
        TimerFixedUpdate,
        TimerLateUpdate;

    public static TimerManager Instance =>
        existingInstance.Exists() ? existingInstance : SingletonObjects.CreatePersistent<TimerManager>("TimerManager");

    internal int IdleCount => idleTimers.Count;
    internal int InUseCount => usedTimers.Count;

    protected override void Wake()
    {
        if (existingInstance.Exists())
        {
            GameObject.Destroy();
            return;
        }
        existingInstance = this;
        if (Transform.Parent == null)
            GameObject.KeepAcrossScenes();
        CreateTimers();
    }

    void CreateTimers()
    {
        for (int i = 0; i < TimersPerRefill; i++)
        {
            PooledTimer timer = new() { IsIdle = true };
            timer.ReturnToPool = () => ReturnTimer(timer);
            allTimers.Add(timer);
            idleTimers.Enqueue(timer);
        }
    }

    protected override void Update()
    {
        for (int i = 0; i < allTimers.Count; i++)
            allTimers[i].Update(Engine.Time.Delta, Engine.Time.UnscaledDelta);
        TimerUpdate?.Invoke();
    }

    protected override void PhysicsStep() => TimerFixedUpdate?.Invoke();

    protected override void LateUpdate()
    {
        StartWaits(requestedWaits, isRealTime: false);
        StartWaits(requestedRealTimeWaits, isRealTime: true);
        TimerLateUpdate?.Invoke();
    }

    /// <summary>Runs an action later. The wait begins at the end of this frame.</summary>
    /// <param name="isRealTime">Whether the wait goes on while the game is paused.</param>
    public void RunAfterSeconds(float seconds, Action? action, bool isRealTime = false)
    {
        List<TimedAction> waits = isRealTime ? requestedRealTimeWaits : requestedWaits;
        waits.Add(new TimedAction(seconds, action));
    }

    /// <summary>
    /// Starts one timer for all waits that were requested in this frame. After the last one, the timer returns to the
    /// pool.
    /// </summary>
    void StartWaits(List<TimedAction> waits, bool isRealTime)
    {
        if (waits.Count == 0)
            return;
        PooledTimer timer = TakeTimer();
        timer.IsRealTime = isRealTime;
        sortedWaits.Clear();
        float longest = 0;
        foreach (TimedAction wait in waits)
        {
            TimedAction.InsertByTime(sortedWaits, wait);
            longest = Math.Max(longest, wait.Time);
        }
        waits.Clear();
        sortedWaits.Add(new TimedAction(longest, timer.ReturnToPool));
        timer.StartSequence(sortedWaits);
    }

    public void RunAfterFrames(int frames, Action? action)
    {
        PooledTimer timer = TakeTimer();
        timer.StartFrames(
            frames,
            () =>
            {
                action?.Invoke();
                ReturnTimer(timer);
            }
        );
    }

    /// <summary>Runs the action <paramref name="count"/> times, with the same wait before each.</summary>
    public void RunRepeatedly(float seconds, Action? action, int count = 0, bool isRealTime = false)
    {
        if (action == null || count <= 0)
            return;
        PooledTimer? timer = TakeTimer();
        timer.IsRealTime = isRealTime;
        int runsLeft = count;
        timer.Start(
            seconds,
            () =>
            {
                runsLeft--;
                if (runsLeft == 0)
                    StopTimer(ref timer);
                action();
            },
            isLoop: true
        );
    }

    /// <summary>
    /// Takes a timer from the pool. It belongs to the caller until it is returned or all timers are stopped.
    /// </summary>
    public PooledTimer TakeTimer()
    {
        if (idleTimers.Count == 0)
            CreateTimers();
        PooledTimer timer = idleTimers.Dequeue();
        timer.IsIdle = false;
        usedTimers.Add(timer);
        if (DebugSetup.ShouldLogRepeats)
        {
            DeveloperLog.Log(Developer.None, $"Idle timers: {idleTimers.Count}");
            DeveloperLog.Log(Developer.None, $"Used timers: {usedTimers.Count}");
        }
        return timer;
    }

    /// <summary>Returns a timer to the pool without stopping it. Ignores timers that are already there.</summary>
    public void ReturnTimer(PooledTimer? timer)
    {
        if (timer == null || timer.IsIdle)
            return;
        MakeIdle(timer);
        usedTimers.Remove(timer);
    }

    void MakeIdle(PooledTimer timer)
    {
        timer.IsRealTime = false;
        timer.IsIdle = true;
        idleTimers.Enqueue(timer);
    }

    public void StopTimer(ref PooledTimer? timer)
    {
        if (timer == null)
            return;
        timer.Stop();
        ReturnTimer(timer);
        timer = null;
    }

    /// <summary>
    /// Stops all timers and returns them to the pool at the end of a battle, even those that other code still refers
    /// to.
    /// </summary>
    public void StopAllTimers()
    {
        foreach (PooledTimer timer in usedTimers)
        {
            timer.Stop();
            MakeIdle(timer);
        }
        usedTimers.Clear();
    }
}
