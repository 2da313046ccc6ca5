namespace Vantorix.Game;

/// <summary>
/// A service that loads during the start. Enabling it begins the loading, and the event reports its end.
/// </summary>
public interface IStartupLoad
{
    Signal LoadDoneEvent { get; }
}

/// <summary>
/// Starts the data managers of the start scene, then lets the loading screen continue. A service that never answers
/// delays it by 15 seconds at most.
/// </summary>
public class StartupLanguageLoader : Component
{
    const float MaxWaitSeconds = 15;
    const int RequiredLoads = 5;

    /// <summary>The managers in this scene, which are enabled here in this order.</summary>
    public List<Component> managers = [];

    int loadDoneCounter;
    int loadsExpected;

    /// <summary>Raised once, when the loading screen may open the first real scene.</summary>
    public static readonly Signal Released = new();

    public static bool isReleased { get; private set; }

    protected override void Start()
    {
        isReleased = false;
        LoadNextScene();
    }

    public void LoadNextScene()
    {
        MGEncryptedData.SetInt("loadAds", 0);
        GameContext.Instance.isTutorial = Player.IsFirstTutorial();
        Invoke(nameof(ForceLoad), MaxWaitSeconds, unscaled: true);
        loadsExpected = 1 + managers.Count(manager => manager is IStartupLoad);
        foreach (Component manager in managers)
        {
            (manager as IStartupLoad)?.LoadDoneEvent.Add(OnLoadDone);
            manager.GameObject.SetActive(true);
            manager.Enabled = true;
        }
        OnLoadDone();
    }

    /// <summary>Continues after the first loads, so that the slowest ones delay nobody.</summary>
    public void OnLoadDone()
    {
        loadDoneCounter++;
        if (loadDoneCounter >= Math.Min(RequiredLoads, loadsExpected))
            Release();
    }

    public void ForceLoad()
    {
        Log.Error("ForceLoad");
        Release();
    }

    void Release()
    {
        CancelInvoke(nameof(ForceLoad));
        if (isReleased)
            return;
        isReleased = true;
        // The server may first restore what this device has lost. Then there is nothing to report.
        SyncGameManager.SyncBeforeFirstScreen(static () => SaveNotice.ShowDamage(Released.Raise));
    }
}
