namespace Vantorix.Game;

/// <summary>
/// State of this run: the first tutorial, the times of the last pickups, and the summary of the account.
/// </summary>
public partial class GameContext : PersistentSingleton<GameContext>
{
    /// <summary>Whether the first tutorial is running.</summary>
    public bool IsTutorial;

    public int TutorialWaveIndex;

    // The numbers of kills after which an enemy drops a bonus, and the index of the next one.
    public readonly List<int> FirstTutorialWaveBonusKills = [4, 9, 14, 20, 35];
    public readonly List<int> SecondTutorialWaveBonusKills = [8, 11, 16, 23, 30, 39];
    public int NextTutorialBonusIndex;

    public bool IsFirstTutorialWave = true;
    public bool HasDroppedTutorialShip;

    public bool IsTutorialPaused;
    public bool IsRestartPopupOpen;

    // Real time at which each of these last happened, in seconds.
    public float TutorialPauseTime;
    public float LastShipDropTime;
    public float LastBonusDropTime;
    public float LastSuperDropTime;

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
