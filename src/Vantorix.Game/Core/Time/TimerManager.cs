namespace Vantorix.Game;

/// <summary>
/// Pool of timers that also runs the waits of the battle code. All waits requested in one frame share one timer.
/// </summary>
public sealed class TimerManager : Component
{
    const int INIT_STIMER = 50;
    const string LogChannel = "Timer";

    static TimerManager? inst;

    readonly List<STimer> all = [];
    readonly Queue<STimer> sTimers = new();
    readonly List<STimer> inUseSTimers = [];
    readonly List<STimerData> scaleTimeSTimerDatas = [];
    readonly List<STimerData> unScaleTimeSTimerDatas = [];

    public event Action? TimerUpdate,
        TimerFixedUpdate,
        TimerLateUpdate;

    public static TimerManager Inst =>
        inst.IsAlive() ? inst : SingletonObjects.MakePersistent<TimerManager>("TimerManager");

    internal int IdleCount => sTimers.Count;
    internal int InUseCount => inUseSTimers.Count;

    protected override void Wake()
    {
        if (inst.IsAlive())
        {
            GameObject.Destroy();
            return;
        }
        inst = this;
        if (Transform.Parent == null)
            GameObject.Persist();
        Refill();
    }

    void Refill()
    {
        for (int i = 0; i < INIT_STIMER; i++)
        {
            STimer timer = new() { IsIdle = true };
            timer.ReturnToPool = () => PushSTimer(timer);
            all.Add(timer);
            sTimers.Enqueue(timer);
        }
    }

    protected override void Update()
    {
        for (int i = 0; i < all.Count; i++)
            all[i].Update(Engine.Time.Delta, Engine.Time.UnscaledDelta);
        TimerUpdate?.Invoke();
    }

    protected override void PhysicsStep() => TimerFixedUpdate?.Invoke();

    protected override void LateUpdate()
    {
        StartWaits(scaleTimeSTimerDatas, unscaled: false);
        StartWaits(unScaleTimeSTimerDatas, unscaled: true);
        TimerLateUpdate?.Invoke();
    }

    /// <summary>The wait begins at the end of this frame.</summary>
    public void WaitForTime(float time, Action? action, bool isUnscaleTime = false) =>
        (isUnscaleTime ? unScaleTimeSTimerDatas : scaleTimeSTimerDatas).Add(new STimerData(time, action));

    void StartWaits(List<STimerData> waits, bool unscaled)
    {
        if (waits.Count == 0)
            return;
        STimer timer = PopSTimer();
        timer.IsUnscaleTime = unscaled;
        timer.Batch.Clear();
        float longest = 0;
        foreach (STimerData wait in waits)
        {
            Insert(timer.Batch, wait);
            longest = Math.Max(longest, wait.Time);
        }
        waits.Clear();
        timer.Batch.Add(new STimerData(longest, timer.ReturnToPool));
        timer.Start(timer.Batch);
    }

    /// <summary>Inserts by time, after entries with the same time.</summary>
    static void Insert(List<STimerData> sorted, STimerData wait)
    {
        int index = sorted.Count;
        while (index > 0 && STimerData.Comparer.Compare(sorted[index - 1], wait) > 0)
            index--;
        sorted.Insert(index, wait);
    }

    public void WaitForFrame(int frame, Action? action)
    {
        STimer timer = PopSTimer();
        timer.Start(
            frame,
            () =>
            {
                action?.Invoke();
                PushSTimer(timer);
            }
        );
    }

    /// <summary>Runs the action <paramref name="num"/> times, with the same wait before each.</summary>
    public void TriggerLoopAction(Action? action, float time, int num = 0, bool isUnscaleTime = false)
    {
        if (action == null || num <= 0)
            return;
        STimer? timer = PopSTimer();
        timer.IsUnscaleTime = isUnscaleTime;
        int run = 1;
        timer.Start(
            time,
            () =>
            {
                if (run++ >= num)
                    StopTimer(ref timer);
                action();
            },
            isLoop: true
        );
    }

    /// <summary>
    /// Takes a timer from the pool. It belongs to the caller until it is pushed back or all timers are recalled.
    /// </summary>
    public STimer PopSTimer()
    {
        if (sTimers.Count == 0)
            Refill();
        STimer timer = sTimers.Dequeue();
        timer.IsIdle = false;
        inUseSTimers.Add(timer);
        if (MGDebugSetup.logRepeats)
        {
            MGDebug.Log(LogChannel, $"STimer-Pool: {sTimers.Count}");
            MGDebug.Log(LogChannel, $"STimer-Run: {inUseSTimers.Count}");
        }
        return timer;
    }

    /// <summary>Returns a timer to the pool without stopping it. Ignores timers that are already there.</summary>
    public void PushSTimer(STimer? timer, bool checkDuplicated = true)
    {
        if (timer == null || timer.IsIdle)
            return;
        ReturnToPool(timer);
        inUseSTimers.Remove(timer);
    }

    void ReturnToPool(STimer timer)
    {
        timer.IsUnscaleTime = false;
        timer.IsIdle = true;
        sTimers.Enqueue(timer);
    }

    public void StopTimer(ref STimer? timer)
    {
        if (timer == null)
            return;
        timer.Stop();
        PushSTimer(timer);
        timer = null;
    }

    /// <summary>
    /// Stops all timers and returns them to the pool at the end of a battle, even those that other code still refers
    /// to.
    /// </summary>
    public void RecallAllSData()
    {
        foreach (STimer timer in inUseSTimers)
        {
            timer.Stop();
            ReturnToPool(timer);
        }
        inUseSTimers.Clear();
    }
}
