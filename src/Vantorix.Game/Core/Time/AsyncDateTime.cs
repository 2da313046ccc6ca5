/*
 * Provides a shared clock on top of TrustedTime: a routine finds out whether a time is available,
 * and Update then raises OnTick for listeners such as CountDownClock. Callers of AsyncInternetTime
 * are queued until the routine has its answer, or answered at once after an earlier success. The
 * time passed to OnTick is reduced by a single bias, which all listeners share.
 */
using System.Collections;

namespace Vantorix.Game;

/// <summary>World clock for timed competitions: every player sees the same time.</summary>
public sealed class AsyncDateTime : Component
{
    const float Second = 1;
    static AsyncDateTime? mInstance;

    readonly List<Action<bool>> waitingCallbacks = [];
    TimeSpan biasTime;
    double lastTickTime;
    Routine? mISyncWorldDateTime;

    /// <summary>Raised every second with the trusted time minus the bias.</summary>
    public event Action<DateTime>? OnTick;

    public bool syncTimeSuccess { get; private set; }

    /// <summary>
    /// Looks for an existing component before making one, and replaces an instance that is no
    /// longer alive at the next access.
    /// </summary>
    public static AsyncDateTime Instance =>
        mInstance.IsAlive()
            ? mInstance
            : mInstance =
                GameObject.FindFirst<AsyncDateTime>()
                ?? SingletonObjects.MakePersistent<AsyncDateTime>("[AsyncDateTime]");

    public static DateTime TrustedNow => TrustedTime.Instance.UtcNow;

    public static DateTime TrustedNowWithBias(TimeSpan biasTime)
    {
        Instance.biasTime = biasTime;
        return TrustedNow - biasTime;
    }

    public void SetDifferTime(TimeSpan bias) => biasTime = bias;

    protected override void Start() => AsyncInternetTime();

    /// <summary>
    /// Calls back with whether a trusted time is available, as soon as that is known. All waiting callers are answered.
    /// </summary>
    public void AsyncInternetTime(Action<bool>? callback = null)
    {
        if (syncTimeSuccess)
        {
            callback?.Invoke(true);
            return;
        }
        if (callback != null)
            waitingCallbacks.Add(callback);
        // After a failed attempt the routine is done while syncTimeSuccess is still false, so the
        // next call tries again.
        if (mISyncWorldDateTime is null or { IsDone: true })
            mISyncWorldDateTime = StartRoutine(WaitForTime());
    }

    IEnumerator WaitForTime()
    {
        TrustedTime clock = TrustedTime.Instance;
        while (!TrustedTime.hasTime && !clock.HasGivenUp)
            yield return Wait.EndOfFrame;
        syncTimeSuccess = TrustedTime.hasTime;
        lastTickTime = Engine.Time.UnscaledNow;
        Action<bool>[] callers = [.. waitingCallbacks];
        waitingCallbacks.Clear();
        foreach (Action<bool> caller in callers)
            caller(syncTimeSuccess);
    }

    protected override void Update()
    {
        if (!syncTimeSuccess || Engine.Time.UnscaledNow - lastTickTime < Second)
            return;
        // Set to the current time, not to the last tick plus one second, so a frame that takes 5
        // seconds yields one tick instead of five.
        lastTickTime = Engine.Time.UnscaledNow;
        OnTick?.Invoke(TrustedNowWithBias(biasTime));
    }
}
