namespace Vantorix.Game;

/// <summary>
/// The developers' panel over the running game. No player's game has one: it comes with the start screen for tests, or
/// with --dev. Its mere existence switches on whatever only developers may see.
/// </summary>
public partial class MGDebugHotkey : Component
{
    const float ShownAlpha = 0.92f;

    static readonly HashSet<string> BattleScenes =
    [
        "Level", "EndLess", "MultiPlayerGame", "GameTournament", "BossWorldPlay", "4PlayerGame", "LevelEvent", "BossCampaign", "MiniBossMode",
        "ClanBossPlay", "4PlayerTeamGame", "MultiClanTour", "SurvivalGame", "LevelHell", "LevelDailyChalenge", "Terra", "Biotox", "Hydron", "Void",
        "Hellion", "SurvivalSquadGame", "BossRush", "UniverseX",
    ];

    public static MGDebugHotkey? instance;

    /// <summary>Allows the controls of ship and power, and what is restored at a battle's start.</summary>
    public bool enableLevelBull = true;

    bool isGameScene, isGameSettingSet;
    DebugPanel panel = null!;

    static MGDebugHotkey() => World.OnReset(static () => (instance, waitingBossLoad) = (null, false));

    /// <summary>Once a process.</summary>
    public static void Open()
    {
        if (!instance.IsAlive())
            new GameObject("MGDebugHotkey").Add<MGDebugHotkey>();
    }

    protected override void Wake()
    {
        instance = this;
        GameObject.Persist();
        AddAids();
        panel = new DebugPanel(GameObject, Controls());
        ShowDebug(false);
        Scenes.Loaded += OnSceneLoaded;
    }

    protected override void Start() => ReadChoices();

    protected override void OnDestroy() => Scenes.Loaded -= OnSceneLoaded;

    /// <summary>The tab at the edge always stays.</summary>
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
        panel.ShowParts(menu: scene is "Home" or "DebugHome" or "Event", battle: isGameScene);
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

    protected override void LateUpdate() => panel.Mirror();

    static PlayerController? Ship => PlayerController.instanceExists && Player.instanceExists ? PlayerController.Instance : null;

    static bool IsPlaying => GameManager.state == GameManager.State.Playing && Ship != null;

    /// <summary>Tells developers that something must not happen, and stops the game for them to look: the log says where it came from.</summary>
    public static void ThrowException(string message, bool pause = true)
    {
        MGDebug.LogError($"<color=red>{message}</color>");
        if (!instance.IsAlive())
            return;
        instance.txtError = message;
        // Whoever calls goes on first: it may be the last save before the game ends.
        World.RunOnMainThread(instance.OnShowReporter);
        if (pause)
            instance.SetPause(true);
    }
}
