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
    const int RequiredLoads = 5;

    /// <summary>The managers in this scene, which are enabled here in this order.</summary>
    public List<Component> Managers = [];

    int finishedLoadCount;
    int expectedLoadCount;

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
        SaveData.SetInt("loadAds", 0);
        GameContext.Instance.IsTutorial = FirstTutorial.IsDue;
        CallLater(nameof(ReleaseAfterTimeout), MaxWaitSeconds, unscaled: true);
        // This method counts as one of the loads, so that the game continues even if no manager loads anything.
        expectedLoadCount = 1 + Managers.Count(manager => manager is IStartupLoad);
        foreach (Component manager in Managers)
        {
            (manager as IStartupLoad)?.LoadFinished.Add(OnLoadFinished);
            manager.GameObject.SetActive(true);
            manager.Enabled = true;
        }
        OnLoadFinished();
    }

    /// <summary>Continues after the first loads, so that the slowest ones delay nobody.</summary>
    public void OnLoadFinished()
    {
        finishedLoadCount++;
        if (finishedLoadCount >= Math.Min(RequiredLoads, expectedLoadCount))
            Release();
    }

    public void ReleaseAfterTimeout()
    {
        Log.Error("The game starts although some services are still loading");
        Release();
    }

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
