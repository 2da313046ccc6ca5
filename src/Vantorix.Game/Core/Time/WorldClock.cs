using System.Collections;

namespace Vantorix.Game;

/// <summary>
/// A clock for timed competitions. It ticks only while a trusted time is available, which is the same for all players.
/// </summary>
public sealed class WorldClock : Component
{
    const float TickSeconds = 1;

    static WorldClock? existingInstance;

    readonly List<Action<bool>> waitingCallbacks = [];

    /// <summary>
    /// Subtracted from the time that listeners receive. A competition sets it if the clock of its server is behind the
    /// trusted time, so that all players see its rounds begin and end at the same moment.
    /// </summary>
    TimeSpan tickOffset;
    double lastTickTime;
    Routine? waitRoutine;

    /// <summary>Raised every second with the trusted time minus the offset, which is usually 0.</summary>
    public event Action<DateTime>? Ticked;

    public bool HasTime { get; private set; }

    public static WorldClock Instance =>
        existingInstance.Exists()
            ? existingInstance
            : existingInstance =
                GameObject.FindFirst<WorldClock>() ?? SingletonObjects.CreatePersistent<WorldClock>("[AsyncDateTime]");

    /// <summary>The trusted time without the offset.</summary>
    public static DateTime UtcNow => TrustedTime.Instance.UtcNow;

    DateTime OffsetTime => UtcNow - tickOffset;

    public void SetOffset(TimeSpan offset) => tickOffset = offset;

    /// <summary>Sets the offset of the shared clock, and returns the time that its listeners receive now.</summary>
    public static DateTime SetOffsetAndGetTime(TimeSpan offset)
    {
        Instance.SetOffset(offset);
        return Instance.OffsetTime;
    }

    protected override void Start() => CallWhenTimeKnown();

    /// <summary>
    /// Calls back with whether a trusted time is available, as soon as that is known. All waiting callers are answered.
    /// </summary>
    public void CallWhenTimeKnown(Action<bool>? callback = null)
    {
        if (HasTime)
        {
            callback?.Invoke(true);
            return;
        }
        if (callback != null)
            waitingCallbacks.Add(callback);
        if (waitRoutine is null or { IsDone: true })
            waitRoutine = StartRoutine(WaitForTime());
    }

    IEnumerator WaitForTime()
    {
        TrustedTime clock = TrustedTime.Instance;
        while (!TrustedTime.HasTime && !clock.HasGivenUp)
            yield return Wait.EndOfFrame;
        HasTime = TrustedTime.HasTime;
        lastTickTime = Engine.Time.UnscaledNow;
        Action<bool>[] callers = [.. waitingCallbacks];
        waitingCallbacks.Clear();
        foreach (Action<bool> caller in callers)
            caller(HasTime);
    }

    protected override void Update()
    {
        if (!HasTime || Engine.Time.UnscaledNow - lastTickTime < TickSeconds)
            return;
        lastTickTime = Engine.Time.UnscaledNow;
        Ticked?.Invoke(OffsetTime);
    }
}
