namespace Vantorix.Game;

/// <summary>
/// A service that loads during the start. Enabling it begins the loading, and the event reports its end.
/// </summary>
public interface IStartupLoad
{
    Signal LoadFinished { get; }
}

/// <summary>
/// Starts the data managers of the start scene, then lets the loading screen continue. A service that never answers
/// delays it by 15 seconds at most.
/// </summary>
public class StartupLoader : Component
{
    const float MaxWaitSeconds = 15;

    /// <summary>With more loads than this, the slowest ones delay nobody.</summary>
    const int MaxAwaitedLoads = 4;

    /// <summary>The managers in this scene, which are enabled here in this order.</summary>
    public List<Component> Managers = [];

    int awaitedLoadCount;
    int finishedLoadCount;
    bool areManagersStarted;

    /// <summary>Raised once, when the loading screen may open the first real scene.</summary>
    public static readonly Signal Released = new();

    public static bool IsReleased { get; private set; }

    protected override void Start()
    {
        IsReleased = false;
        StartManagers();
    }

    public void StartManagers()
    {
        GameContext.Instance.IsTutorial = FirstTutorial.IsDue;
        CallLater(nameof(ReleaseAfterTimeout), MaxWaitSeconds, unscaled: true);
        awaitedLoadCount = Math.Min(MaxAwaitedLoads, Managers.Count(static manager => manager is IStartupLoad));
        foreach (Component manager in Managers)
        {
            (manager as IStartupLoad)?.LoadFinished.Add(OnLoadFinished);
            manager.GameObject.SetActive(true);
            manager.Enabled = true;
        }
        areManagersStarted = true;
        ReleaseIfLoaded();
    }

    public void OnLoadFinished()
    {
        finishedLoadCount++;
        ReleaseIfLoaded();
    }

    void ReleaseIfLoaded()
    {
        if (areManagersStarted && finishedLoadCount >= awaitedLoadCount)
            Release();
    }

    public void ReleaseAfterTimeout()
    {
        Log.Error("The game starts although some services are still loading");
        Release();
    }

    /// <summary>Lets the loading screen continue, after the progress has been compared with the server's.</summary>
    void Release()
    {
        CancelCalls(nameof(ReleaseAfterTimeout));
        if (IsReleased)
            return;
        IsReleased = true;
        // If the server can restore what this device has lost, there is no damage to report.
        ProgressSync.SyncBeforeFirstScreen(static () => SaveNotice.WarnIfDamaged(Released.Raise));
    }
}
