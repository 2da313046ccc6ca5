namespace Vantorix.Game;

/// <summary>A part of the start whose loading is reported once it is done; enabling it begins the loading.</summary>
public interface IStartupLoad
{
    Signal LoadDoneEvent { get; }
}

/// <summary>
/// Brings up the data managers of the start scene and lets the loading screen go on. A service that never answers
/// holds nobody up for more than a few seconds.
/// </summary>
public class StartupLanguageLoader : Component
{
    const float LongestWait = 15;

    /// <summary>The managers in this scene that are switched on here, in order.</summary>
    public List<Component> managers = [];

    int loadDoneCounter, loadsExpected;

    /// <summary>Told once: the loading screen may open the first real scene.</summary>
    public static readonly Signal Released = new();

    public static bool isReleased { get; private set; }

    protected override void Start()
    {
        isReleased = false;
        LoadNextScene();
    }

    /// <summary>Flies before he sees anything else.</summary>
    public static bool IsNewcomer => MGEncryptedData.GetInt("firstTutorialPass") == 0 && DecodeData.Get(GAMESTATE.LEVEL) == 0;

    public void LoadNextScene()
    {
        MGEncryptedData.SetInt("loadAds", 0);
        GameContext.Instance.isTutorial = IsNewcomer;
        Invoke(nameof(ForceLoad), LongestWait, unscaled: true);
        loadsExpected = 1 + managers.Count(m => m is IStartupLoad);
        foreach (Component manager in managers)
        {
            (manager as IStartupLoad)?.LoadDoneEvent.Add(OnLoadDone);
            manager.GameObject.SetActive(true);
            manager.Enabled = true;
        }
        OnLoadDone();
    }

    /// <summary>The slowest one is not waited for.</summary>
    public void OnLoadDone()
    {
        loadDoneCounter++;
        if (loadDoneCounter >= Math.Min(5, loadsExpected))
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
        // The server may have what this device has lost: then there is nothing to be told.
        SyncGameManager.BeforeFirstScreen(static () => SaveNotice.BeforeGoingOn(Released.Raise));
    }
}
