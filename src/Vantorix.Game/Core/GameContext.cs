namespace Vantorix.Game;

/// <summary>What belongs to this run as a whole: the first-play tutorial, boards of matches.</summary>
public partial class GameContext : TSingleton<GameContext>
{
    /// <summary>The first-play tutorial is running.</summary>
    public bool isTutorial;

    public int tutorialWaveIndex, nextBonusIndex;
    public readonly List<int> tutorialWave1BonusIndexConfig = [4, 9, 14, 20, 35];
    public readonly List<int> tutorialWave2BonusIndexConfig = [8, 11, 16, 23, 30, 39];
    public int tutorialChangeShipIndex = 40;
    public bool firstWave = true;
    public bool enableDropShipTutorial, sendEventTutorial;

    public int maxLevelCampain = SyncDataUtil.MAX_LEVEL;
    public bool usingKorvoServerForSaveGame = true;
    public bool videoFreePlay, isPause, isPopupRestartInstall;

    // Game time of the last such event.
    public float pauseTime, lastSpawShipTime, lastSpawBonusTime, lastSpawSuperTime, lastSendSyncData;

    /// <summary>The board of matches shows the whole world.</summary>
    public bool globalPVPBoard;

    public string? MyGlobalPVPRank, MyBagdePVPRank;
    public int myGlobalZonePVP, myZonePVP;

    /// <summary>The player as this run found them; it travels with requests.</summary>
    public UserFootprint UserFootprint = new();

    public int testIndex;

    protected override void Wake()
    {
        UserFootprint = Footprint.CreateNewInstance();
    }

    protected override void Start()
    {
        KorvoRemoteConfig.Instance.Init();
        _ = FirebaseManager.Instance;
    }
}
