/*
 * Waits until TimeFromToGoogle has a time or gives up, then tells the waiting callers which it was
 * and, after a success, raises OnTick about once a second. Start begins the wait, and others can
 * join it through AsynInternetTime. Update raises nothing until syncTimeSuccess is set.
 */
using System.Collections;

namespace Vantorix.Game;

/// <summary>The world clock of timed competitions: all players see the same second.</summary>
public sealed class AsynDateTime : Component
{
    const float Second = 1;
    static AsynDateTime? mInstance;

    readonly List<Action<bool>> waiting = [];
    TimeSpan biasTime;
    double lastTickTime;
    Routine? mISycnWorldDateTime;

    /// <summary>Once a second, with the time that the tournaments go by.</summary>
    public event Action<DateTime>? OnTick;

    public bool syncTimeSuccess { get; private set; }

    public static AsynDateTime Instance => mInstance.IsAlive() ? mInstance
        : mInstance = GameObject.FindFirst<AsynDateTime>() ?? SingletonObjects.MakePersistent<AsynDateTime>("[AsynDateTime]");

    public static DateTime GoogleNow => TimeFromToGoogle.Instance.UtcNow;

    /// <summary>
    /// Also stores the bias in the shared instance, so later ticks use it too. At 12:00, a bias of
    /// two hours gives 10:00.
    /// </summary>
    public static DateTime GoogleNowWithBias(TimeSpan biasTime)
    {
        Instance.biasTime = biasTime;
        return GoogleNow - biasTime;
    }

    public void SetDifferTime(TimeSpan bias) => biasTime = bias;

    protected override void Start() => AsynInternetTime();

    /// <summary>Tells whether there is a trusted time, as soon as that is known. Everybody who asks is answered.</summary>
    public void AsynInternetTime(Action<bool>? callback = null)
    {
        if (syncTimeSuccess)
        {
            callback?.Invoke(true);
            return;
        }
        if (callback != null)
            waiting.Add(callback);
        // One routine answers all waiting callers, and a new one starts only when the last has
        // finished without a time.
        if (mISycnWorldDateTime is null or { IsDone: true })
            mISycnWorldDateTime = StartRoutine(WaitForTime());
    }

    IEnumerator WaitForTime()
    {
        TimeFromToGoogle clock = TimeFromToGoogle.Instance;
        while (!TimeFromToGoogle.hasTimeGoogle && !clock.HasGivenUp)
            yield return Wait.EndOfFrame;
        syncTimeSuccess = TimeFromToGoogle.hasTimeGoogle;
        lastTickTime = Engine.Time.UnscaledNow;
        // Copied and cleared first, so that a callback may ask again without changing the list
        // during the loop.
        Action<bool>[] callers = [.. waiting];
        waiting.Clear();
        foreach (Action<bool> caller in callers)
            caller(syncTimeSuccess);
    }

    protected override void Update()
    {
        if (!syncTimeSuccess || Engine.Time.UnscaledNow - lastTickTime < Second)
            return;
        lastTickTime = Engine.Time.UnscaledNow;
        OnTick?.Invoke(GoogleNowWithBias(biasTime));
    }
}
