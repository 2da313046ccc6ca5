namespace Vantorix.Game;

/// <summary>What belongs to this run as a whole: the first-play tutorial, boards of matches.</summary>
public partial class GameContext : TSingleton<GameContext>
{
    /// <summary>The first-play tutorial is running.</summary>
    public bool isTutorial;

    public int tutorialWaveIndex, nextBonusIndex;
    public readonly List<int> tutorialWave1BonusIndexConfig = [4, 9, 14, 20, 35];
    public readonly List<int> tutorialWave2BonusIndexConfig = [8, 11, 16, 23, 30, 39];
    public bool firstWave = true;
    public bool enableDropShipTutorial;

    public bool isPause, isPopupRestartInstall;

    // Game time of the last such event.
    public float pauseTime, lastSpawnShipTime, lastSpawnBonusTime, lastSpawnSuperTime;

    /// <summary>The player as this run found them; it travels with requests.</summary>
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
