using System.Globalization;

namespace Vantorix.Game;

/// <summary>
/// The developer panel over the running game. It is created by the start screen for tests or by --dev, and never exists
/// in a player's game. Other code shows developer features whenever it exists.
/// </summary>
public sealed class DevPanel : Component
{
    const float ShownAlpha = 0.92f;

    public static DevPanel? Instance;

    // The groups of controls. Those that need nothing of the panel are static classes.
    public readonly BattleTools Battle;
    public readonly BattleStartTools BattleStart;
    public readonly BossTools Boss = new();
    public readonly BotTools Bot = new();
    public readonly DataTools Data = new();
    public readonly ShipTools Ship;
    public readonly SpeedTools Speed = new();
    public readonly SkinVariantTools Variants = new();

    /// <summary>
    /// Whether the controls for ship and power work, and settings are restored at the start of a battle.
    /// </summary>
    public bool CanChangeShip = true;

    /// <summary>The last impossible state that was reported.</summary>
    public string LastError = "";

    bool isBattleScene;
    bool hasRestoredSettings;
    DevPanelView panelView = null!;

    static DevPanel() =>
        World.OnReset(static () =>
        {
            Instance = null;
            BossTools.IsLoading = false;
        });

    public DevPanel()
    {
        Battle = new(this);
        BattleStart = new(this);
        Ship = new(this);
    }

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
        LogWindow.StartListening();
        GameObject.Add<BattleHotkeys>();
        GameObject.Add<ScreenshotButton>();
        GameObject.Add<SupportDecoder>();
        panelView = new DevPanelView(GameObject, CreateControls());
        SetPanelShown(false);
        Scenes.Loaded += OnSceneLoaded;
    }

    protected override void Start()
    {
        BattleStart.LoadChoices();
        Boss.LoadChoice();
    }

    protected override void OnDestroy() => Scenes.Loaded -= OnSceneLoaded;

    /// <summary>All controls of the panel in display order.</summary>
    (GroupVisibility Visibility, DevGroup Group)[] CreateControls() =>
        [
            (GroupVisibility.Battle, new("Battle", Battle.CreateControls())),
            (GroupVisibility.Always, new("Time", Speed.CreateControls())),
            (GroupVisibility.Battle, new("Ship", Ship.CreateControls())),
            (GroupVisibility.Battle, new("Evolve", Ship.CreateEvolveControls(), isFolded: true)),
            (GroupVisibility.Battle, new("Weapons", ShipTools.CreateWeaponControls(), isFolded: true)),
            (GroupVisibility.Menu, new("Home", HomeTools.CreateControls(), isFolded: true)),
            (GroupVisibility.Always, new("Bot", Bot.CreateControls())),
            (GroupVisibility.Always, new("Boss", Boss.CreateControls(), isFolded: true)),
            (GroupVisibility.Always, new("Every battle", BattleStart.CreateControls(), isFolded: true)),
            (GroupVisibility.Battle, new("Expert items", ExpertTools.CreateControls(), isFolded: true)),
            (GroupVisibility.Always, new("Roguelite", UniverseXTools.CreateControls(), isFolded: true)),
            (GroupVisibility.Always, new("Boss rush", BossRushTools.CreateControls(), isFolded: true)),
            (GroupVisibility.Always, new("Levels", BattleTools.CreateLevelControls(), isFolded: true)),
            (GroupVisibility.Always, new("Skin variants", Variants.CreateControls(), isFolded: true)),
            (GroupVisibility.Always, new("Data", Data.CreateControls(), isFolded: true)),
        ];

    /// <summary>Shows or hides the panel, but not the tab at the edge of the screen.</summary>
    public void SetPanelShown(bool on)
    {
        panelView.SetShown(on, ShownAlpha);
        PlayerBot.ShouldShowAim = on;
    }

    public void TogglePanel() => SetPanelShown(!panelView.IsShown);

    void OnSceneLoaded(string scene)
    {
        Log.Info("Scene loaded: " + scene);
        isBattleScene = Array.Exists(BattleMode.All, mode => mode.Scene == scene);
        hasRestoredSettings = false;
        bool isToolScene = scene.StartsWith("DebugSetup", StringComparison.Ordinal) || scene == "DataTool";
        panelView.SetTabShown(!isToolScene);
        panelView.ShowGroups(showMenu: scene is "Home" or "DebugHome" or "Event", showBattle: isBattleScene);
        Speed.KeepOrResetTimeScale(isBattleScene);
        if (!isBattleScene)
            return;
        Battle.DeathCountText = "";
        if (Bot.ShouldStart)
            Bot.SetEnabled(true);
        if (BattleStart.FirstTestedShip > 0)
            StartRoutine(ShipDamageTest.StartWhenBossAppears(BattleStart.FirstTestedShip));
    }

    protected override void Update()
    {
        if (Controller is not { } ship || !isBattleScene)
            return;
        if (!hasRestoredSettings)
        {
            hasRestoredSettings = true;
            Ship.RestoreBattleSettings(ship);
        }
        BattleStart.KeepForcedShip(ship);
        BattleStart.KeepTestDrone(ship.Ship);
    }

    protected override void LateUpdate() => panelView.Refresh();

    internal static PlayerController? Controller =>
        PlayerController.HasInstance && PlayerShip.HasInstance ? PlayerController.Instance : null;

    internal static bool IsPlaying => BattleManager.State == BattleState.Playing && Controller != null;

    public static void OpenLog() => DevWindow.Open<LogWindow>();

    internal static string[] SplitWords(string text) => text.Split(' ', StringSplitOptions.RemoveEmptyEntries);

    internal static int ParseNumberOr(string text, int fallback) =>
        int.TryParse(text, CultureInfo.InvariantCulture, out int number) ? number : fallback;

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
        World.RunOnMainThread(OpenLog);
        if (pause)
            Instance.Speed.SetPaused(true);
    }
}
