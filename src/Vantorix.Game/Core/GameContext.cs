namespace Vantorix.Game;

/// <summary>
/// State of this run: the first tutorial, the times of the last pickups, and the summary of the account.
/// </summary>
public partial class GameContext : PersistentSingleton<GameContext>
{
    /// <summary>Whether the first tutorial is running.</summary>
    public bool isTutorial;

    public int tutorialWaveIndex;
    public int nextBonusIndex;
    public readonly List<int> tutorialWave1BonusIndexConfig = [4, 9, 14, 20, 35];
    public readonly List<int> tutorialWave2BonusIndexConfig = [8, 11, 16, 23, 30, 39];
    public bool firstWave = true;
    public bool enableDropShipTutorial;

    public bool isPause;
    public bool isPopupRestartInstall;

    // Real time at which each of these last happened, in seconds.
    public float pauseTime;
    public float lastSpawnShipTime;
    public float lastSpawnBonusTime;
    public float lastSpawnSuperTime;

    /// <summary>The account at the start of this run. It is sent with requests.</summary>
    public UserFootprint UserFootprint = new();

    protected override void Wake()
    {
        UserFootprint = Footprint.CreateNewInstance();
    }

    protected override void Start()
    {
        KorvoRemoteConfig.Instance.Init();
        _ = ServerStartup.Instance;
    }
}
