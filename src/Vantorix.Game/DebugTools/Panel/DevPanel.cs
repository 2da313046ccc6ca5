namespace Vantorix.Game;

/// <summary>
/// The developer panel over the running game. It is created by the start screen for tests or by --dev, and never exists
/// in a player's game. Other code shows developer features whenever it exists.
/// </summary>
public partial class DevPanel : Component
{
    const float ShownAlpha = 0.92f;

    static readonly HashSet<string> BattleScenes =
    [
        "Level",
        "EndLess",
        "MultiPlayerGame",
        "GameTournament",
        "BossWorldPlay",
        "4PlayerGame",
        "LevelEvent",
        "BossCampaign",
        "MiniBossMode",
        "ClanBossPlay",
        "4PlayerTeamGame",
        "MultiClanTour",
        "SurvivalGame",
        "LevelHell",
        "LevelDailyChalenge",
        "Terra",
        "Biotox",
        "Hydron",
        "Void",
        "Hellion",
        "SurvivalSquadGame",
        "BossRush",
        "UniverseX",
    ];

    public static DevPanel? Instance;

    /// <summary>
    /// Whether the controls for ship and power work, and settings are restored at the start of a battle.
    /// </summary>
    public bool CanChangeShip = true;

    bool isBattleScene;
    bool hasRestoredSettings;
    DevPanelView panelView = null!;

    static DevPanel() =>
        World.OnReset(static () =>
        {
            Instance = null;
            IsBossLoading = false;
        });

    /// <summary>Creates the panel unless it exists.</summary>
    public static void Open()
    {
        if (!Instance.Exists())
            new GameObject("MGDebugHotkey").Add<DevPanel>();
    }

    protected override void Wake()
    {
        Instance = this;
        GameObject.KeepAcrossScenes();
        AddTools();
        panelView = new DevPanelView(GameObject, CreateControls());
        SetPanelShown(false);
        Scenes.Loaded += OnSceneLoaded;
    }

    protected override void Start() => LoadChoices();

    protected override void OnDestroy() => Scenes.Loaded -= OnSceneLoaded;

    /// <summary>Shows or hides the panel, but not the tab at the edge of the screen.</summary>
    public void SetPanelShown(bool on)
    {
        panelView.Show(on, ShownAlpha);
        PlayerBot.ShouldShowAim = on;
    }

    public void TogglePanel() => SetPanelShown(!panelView.IsShown);

    void OnSceneLoaded(string scene)
    {
        Log.Info("Scene loaded: " + scene);
        isBattleScene = BattleScenes.Contains(scene);
        hasRestoredSettings = false;
        bool isToolScene = scene.StartsWith("DebugSetup", StringComparison.Ordinal) || scene == "DataTool";
        panelView.ShowTab(!isToolScene);
        panelView.ShowGroups(menu: scene is "Home" or "DebugHome" or "Event", battle: isBattleScene);
        KeepOrResetTimeScale();
        if (!isBattleScene)
            return;
        DeathCountText = "";
        if (ShouldStartBot)
            SetBotEnabled(true);
        if (FirstTestedShip > 0)
            StartRoutine(ShipDamageTest.StartWhenBossAppears(FirstTestedShip - 1));
    }

    protected override void Update()
    {
        if (Controller is not { } ship || !isBattleScene)
            return;
        if (!hasRestoredSettings)
            RestoreBattleSettings(ship);
        KeepForcedShip(ship);
        KeepTestDrone(ship.Ship);
    }

    protected override void LateUpdate() => panelView.Refresh();

    static PlayerController? Controller =>
        PlayerController.HasInstance && PlayerShip.HasInstance ? PlayerController.Instance : null;

    static bool IsPlaying => BattleManager.State == BattleState.Playing && Controller != null;

    /// <summary>
    /// Reports a state that must not occur to developers and pauses the game. The log contains the stack trace.
    /// </summary>
    public static void ReportImpossibleState(string message, bool pause = true)
    {
        DeveloperLog.LogError($"<color=red>{message}</color>");
        if (!Instance.Exists())
            return;
        Instance.LastError = message;
        // Open the log only after the caller has finished, because it may be doing the last save before the game exits.
        World.RunOnMainThread(Instance.OpenLog);
        if (pause)
            Instance.SetPause(true);
    }
}
