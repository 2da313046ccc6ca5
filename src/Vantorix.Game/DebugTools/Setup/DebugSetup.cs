namespace Vantorix.Game;

/// <summary>
/// Start screen for developers. Starts a selected battle directly, or the whole game with the player data and test
/// options set here. All settings are kept for the next time.
/// </summary>
public sealed partial class DebugSetup : Component
{
    const string NextScene = "LoadStart";
    internal const string SavedStatus = "SAVED";
    const string UnsavedStatus = "NOT SAVED";

    const string LoggingKey = "Logging";
    const string PlainDataKey = "skipEncValid";
    const string AnyVersionKey = "skipLastVer";

    /// <summary>Marks a save that a developer has pasted.</summary>
    internal const string PastedKey = "pastedData";

    /// <summary>Whether requests are sent without the player's id.</summary>
    public static bool ShouldOmitPlayerId;

    /// <summary>Whether to log messages that repeat constantly.</summary>
    public static bool ShouldLogRepeats;

    /// <summary>Number of the ship in every random-ship match. 0 or less means a random one.</summary>
    public static int RandomMatchShip = -1;

    public static bool CanLoadPlainData
    {
        get => SaveData.GetBool(PlainDataKey);
        set => SaveData.SetBool(PlainDataKey, value, skipSaveGap: true);
    }

    public static bool CanLoadAnyVersion
    {
        get => SaveData.GetBool(AnyVersionKey);
        set => SaveData.SetBool(AnyVersionKey, value, skipSaveGap: true);
    }

    DebugSetupView view = null!;

    static DebugSetup() =>
        World.OnReset(static () =>
        {
            ShouldOmitPlayerId = false;
            ShouldLogRepeats = false;
            RandomMatchShip = -1;
        });

    /// <summary>"SAVED", or the reason why the settings are not saved.</summary>
    public string SaveStatus { get; private set; } = SavedStatus;

    public static void Register()
    {
        Scenes.Register(
            "DebugSetup",
            static () =>
            {
                DevPanel.Open();
                new GameObject("DebugSetup").Add<DebugSetup>();
            }
        );
        Scenes.Register(
            "DebugSetupTest",
            static () =>
            {
                DevPanel.Open();
                new GameObject("DebugSetupTest").Add<TestBuildStart>();
            }
        );
    }

    protected override void Wake() => view = new DebugSetupView(GameObject, this);

    protected override void OnEnable() => LoadFields();

    protected override void Start()
    {
        // The automatic balance test needs no settings, only a player.
        if (SaveDataLoader.Instance is not { IsUniverseTest: true })
            return;
        CreateMidGamePlayer();
        SaveSettings();
        LoadNextScene(true);
    }

    protected override void LateUpdate() => view.Refresh();

    void LoadFields()
    {
        foreach (SetupField field in Fields)
            field.Load();
        if (!SaveData.HasKey(LoggingKey))
            SaveData.SetInt(LoggingKey, 1);
        foreach (SetupSwitch toggle in Switches)
            toggle.Load();
        battle = DevBattle.Stored;
        SaveStatus = SavedStatus;
    }

    public void MarkUnsaved(string _ = "") => SaveStatus = UnsavedStatus;

    /// <summary>Saves all fields, or none if one of them is invalid.</summary>
    public void SaveSettings()
    {
        if (Fields.FirstOrDefault(static field => !field.IsValid) is { } wrong)
        {
            SaveStatus = $"{UnsavedStatus}: {wrong.Label} cannot be \"{Text.Escape(wrong.Value)}\"";
            return;
        }
        foreach (SetupField field in Fields)
            field.Save();
        foreach (SetupSwitch toggle in Switches)
            toggle.Save();
        SaveData.Save();
        SaveStatus = SavedStatus;
    }

    /// <summary>Starts the whole game. If there are unsaved changes, the warning appears first.</summary>
    public void LoadNextScene(bool skipWarning)
    {
        if (!skipWarning && SaveStatus != SavedStatus)
        {
            view.Warning.SetActive(true);
            return;
        }
        ApplySettings();
        view.Loading.SetActive(true);
        Scenes.Load(NextScene);
    }

    public void CloseWarning() => view.Warning.SetActive(false);

    public void ApplySettings()
    {
        ModeIntroduction.ShouldSkipAll = SkipTutorialsSwitch.IsOn;
        ShouldOmitPlayerId = OmitPlayerIdSwitch.IsOn;
        ShouldLogRepeats = LogRepeatsSwitch.IsOn;
        CanLoadPlainData = AcceptPlainDataSwitch.IsOn;
        CanLoadAnyVersion = AcceptAnyVersionSwitch.IsOn;
        Log.IsVerbose = DeveloperLog.IsLogging = LoggingSwitch.IsOn;
    }
}
