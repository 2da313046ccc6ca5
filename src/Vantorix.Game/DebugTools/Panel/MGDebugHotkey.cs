namespace Vantorix.Game;

/// <summary>
/// The developer panel over the running game. It is created by the start screen for tests or by --dev, and never exists
/// in a player's game. Other code shows developer features whenever it exists.
/// </summary>
public partial class MGDebugHotkey : Component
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

    public static MGDebugHotkey? instance;

    /// <summary>
    /// Whether the controls for ship and power work, and settings are restored at the start of a battle.
    /// </summary>
    public bool enableLevelBull = true;

    bool isGameScene;
    bool isGameSettingSet;
    DebugPanel panel = null!;

    static MGDebugHotkey() =>
        World.OnReset(static () =>
        {
            instance = null;
            waitingBossLoad = false;
        });

    /// <summary>Creates the panel unless it exists.</summary>
    public static void Open()
    {
        if (!instance.IsAlive())
            new GameObject("MGDebugHotkey").Add<MGDebugHotkey>();
    }

    protected override void Wake()
    {
        instance = this;
        GameObject.Persist();
        AddTools();
        panel = new DebugPanel(GameObject, Controls());
        ShowDebug(false);
        Scenes.Loaded += OnSceneLoaded;
    }

    protected override void Start() => ReadChoices();

    protected override void OnDestroy() => Scenes.Loaded -= OnSceneLoaded;

    /// <summary>Shows or hides the panel, but not the tab at the edge of the screen.</summary>
    public void ShowDebug(bool on)
    {
        panel.Show(on, ShownAlpha);
        MGPlayerAI.ShowsAim = on;
    }

    public void ToggleDebug() => ShowDebug(!panel.IsShown);

    void OnSceneLoaded(string scene)
    {
        Log.Info("SCENE LOADED: " + scene);
        isGameScene = BattleScenes.Contains(scene);
        isGameSettingSet = false;
        panel.ShowTab(!scene.StartsWith("DebugSetup", StringComparison.Ordinal) && scene != "DataTool");
        panel.ShowGroups(menu: scene is "Home" or "DebugHome" or "Event", battle: isGameScene);
        KeepTimeScale();
        if (!isGameScene)
            return;
        txtDeaths = "";
        if (togglePreEnableAI)
            OnClickToggleAI(true);
        if (if_TestAllIndex > 0)
            StartRoutine(MGDummyTest.Begin(if_TestAllIndex - 1));
    }

    protected override void Update()
    {
        if (Ship is not { } ship || !isGameScene)
            return;
        if (!isGameSettingSet)
            RestoreBattleSettings(ship);
        KeepForcedShip(ship);
        KeepTestDrone(ship.player);
    }

    protected override void LateUpdate() => panel.Refresh();

    static PlayerController? Ship =>
        PlayerController.instanceExists && Player.instanceExists ? PlayerController.Instance : null;

    static bool IsPlaying => GameManager.state == GameManager.State.Playing && Ship != null;

    /// <summary>
    /// Reports a state that must not occur to developers and pauses the game. The log contains the stack trace.
    /// </summary>
    public static void ThrowException(string message, bool pause = true)
    {
        MGDebug.LogError($"<color=red>{message}</color>");
        if (!instance.IsAlive())
            return;
        instance.txtError = message;
        // Open the log only after the caller has finished, because it may be doing the last save before the game exits.
        World.RunOnMainThread(instance.OnShowReporter);
        if (pause)
            instance.SetPause(true);
    }
}
