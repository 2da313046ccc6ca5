namespace Vantorix.Game;

/// <summary>
/// State of this run: the first tutorial, the times of the last pickups, and the summary of the account.
/// </summary>
public partial class GameContext : PersistentSingleton<GameContext>
{
    /// <summary>Whether the first tutorial is running. It is the first battle of a new player.</summary>
    public bool IsTutorial;
    public int TutorialWaveIndex;
    public bool IsFirstTutorialWave = true;
    public bool HasDroppedTutorialShip;

    // The numbers of kills after which an enemy of the tutorial drops a bonus, and the index of the next one.
    public readonly List<int> FirstTutorialWaveBonusKills = [4, 9, 14, 20, 35];
    public readonly List<int> SecondTutorialWaveBonusKills = [8, 11, 16, 23, 30, 39];
    public int NextTutorialBonusIndex;

    public bool IsTutorialPaused;

    /// <summary>The real time at which the tutorial was last paused, in seconds.</summary>
    public float TutorialPauseTime;

    /// <summary>
    /// Whether the player is asked to restart the game, because the server has newer progress. The tutorial waits.
    /// </summary>
    public bool IsRestartPopupOpen;

    // The real time at which a ship, a super mode or any other pickup was last dropped, in seconds.
    public float LastShipDropRealTime;
    public float LastSuperDropRealTime;
    public float LastBonusDropRealTime;

    /// <summary>The account at the start of this run. It is sent with requests.</summary>
    public AccountSummary AccountAtStart = new();

    protected override void Wake()
    {
        AccountAtStart = OwnAccountSummary.Create();
    }

    protected override void Start()
    {
        ReportServerSettings.Instance.LoadStoredValues();
        _ = StartupRequests.Instance;
    }
}
