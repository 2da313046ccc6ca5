namespace Vantorix.Game;

/// <summary>
/// Start screen for developers. Starts a selected battle directly, or the whole game with the player data and test
/// options set here. All settings are kept for the next time.
/// </summary>
public sealed partial class DebugSetup : Component
{
    const string LoggingKey = "Logging";
    const string PlainDataKey = "skipEncValid";
    const string AnyVersionKey = "skipLastVer";

    /// <summary>Marks a save that a developer has pasted.</summary>
    internal const string PastedKey = "pastedData";

    DebugSetupView view = null!;

    /// <summary>Which value could not be saved. Empty if nobody has tried yet, or if everything is saved.</summary>
    string saveError = "";

    public bool IsSaved { get; private set; } = true;

    /// <summary>"SAVED" or "NOT SAVED", with the reason if there is one.</summary>
    public string SaveStatus
    {
        get
        {
            if (IsSaved)
                return "SAVED";
            return saveError == "" ? "NOT SAVED" : $"NOT SAVED: {saveError}";
        }
    }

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
        if (SaveDataLoader.Instance is not { StartsUniverseBalanceTest: true })
            return;
        CreateMidGamePlayer();
        SaveSettings();
        StartGameAsSaved();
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
        IsSaved = true;
    }

    public void MarkUnsaved()
    {
        IsSaved = false;
        saveError = "";
    }

    /// <summary>Saves all fields, or none if one of them is invalid.</summary>
    public void SaveSettings()
    {
        if (Fields.FirstOrDefault(static field => !field.IsValid) is { } wrong)
        {
            IsSaved = false;
            saveError = $"{wrong.Label} cannot be \"{Text.Escape(wrong.Value)}\"";
            return;
        }
        foreach (SetupField field in Fields)
            field.Save();
        foreach (SetupSwitch toggle in Switches)
            toggle.Save();
        SaveData.Save();
        IsSaved = true;
    }

    /// <summary>Starts the whole game. If there are unsaved changes, a warning appears instead.</summary>
    public void StartGame()
    {
        if (IsSaved)
            StartGameAsSaved();
        else
            view.Warning.SetActive(true);
    }

    /// <summary>Starts the whole game without the changes that are not saved.</summary>
    public void StartGameAsSaved()
    {
        ApplySettings();
        view.Loading.SetActive(true);
        Scenes.Load("Startup");
    }

    public void CloseWarning() => view.Warning.SetActive(false);

    // Options for the rest of the game

    /// <summary>
    /// Whether requests are sent without the player's id, to test how the server treats players whom it does not know.
    /// </summary>
    public static bool ShouldOmitPlayerId;

    /// <summary>Whether to log messages that repeat constantly.</summary>
    public static bool ShouldLogRepeats;

    /// <summary>Number of the ship in every random-ship match. 0 or less means a random one.</summary>
    public static int RandomMatchShip = -1;

    /// <summary>Whether the game loads an unprotected save, even if the server says it must be protected.</summary>
    public static bool CanLoadPlainData
    {
        get => SaveData.GetBool(PlainDataKey);
        set => SaveData.SetBool(PlainDataKey, value, canWait: false);
    }

    /// <summary>Whether the game loads a save in a format that the server refuses.</summary>
    public static bool CanLoadAnyVersion
    {
        get => SaveData.GetBool(AnyVersionKey);
        set => SaveData.SetBool(AnyVersionKey, value, canWait: false);
    }

    static DebugSetup() =>
        World.OnReset(static () =>
        {
            ShouldOmitPlayerId = false;
            ShouldLogRepeats = false;
            RandomMatchShip = -1;
        });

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
