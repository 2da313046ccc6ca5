namespace Vantorix.Game;

/// <summary>How this run began: with the tutorial or not, and with which account.</summary>
public sealed class GameContext : PersistentSingleton<GameContext>
{
    /// <summary>
    /// Whether the first tutorial is running. It is the first battle of a new player (<see cref="TutorialProgress"/>).
    /// </summary>
    public bool IsTutorial;

    /// <summary>The account at the start of this run. It is sent with requests.</summary>
    public AccountSummary AccountAtStart = new();

    protected override void Wake() => AccountAtStart = OwnAccountSummary.Create();

    protected override void Start()
    {
        ReportServerSettings.Instance.LoadStoredValues();
        _ = StartupRequests.Instance;
    }
}
