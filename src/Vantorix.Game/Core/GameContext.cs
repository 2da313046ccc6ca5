namespace Vantorix.Game;

/// <summary>What belongs to this run as a whole: the first-play tutorial, boards of matches, the survival identity.</summary>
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
    public int syncGameProgessDuration;
    public bool videoFreePlay, isPause, isPopupRestartInstall;

    /// <summary>The back key must not leave the survival room.</summary>
    public bool isRestrickBackSurvival;

    // Game time of the last such event.
    public float pauseTime, lastSpawShipTime, lastSpawBonusTime, lastSpawSuperTime, lastSendSyncData;

    /// <summary>The board of matches shows the whole world.</summary>
    public bool globalPVPBoard;

    public string? MyGlobalPVPRank, MyBagdePVPRank;
    public int myGlobalZonePVP, myZonePVP;

    /// <summary>By these the survival mode knows the player.</summary>
    public string suvivalId = "", suvivalName = "";

    /// <summary>The player as this run found them; it travels with requests.</summary>
    public UserFootprint UserFootprint = new();

    public int testIndex;

    protected override void Wake()
    {
        suvivalId = StringUtils.RandomString(10);
        suvivalName = StringUtils.RandomString(5);
        UserFootprint = Footprint.CreateNewInstance();
    }

    protected override void Start()
    {
        KorvoRemoteConfig.Instance.Init();
        _ = FirebaseManager.Instance;
    }
}
