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
            new GameObject("DevPanel").Add<DevPanel>();
    }

    protected override void Wake()
    {
        Instance = this;
        GameObject.KeepAcrossScenes();
        LogWindow.StartListening();
        GameObject.Add<BattleHotkeys>();
        GameObject.Add<ScreenshotButton>();
        panelView = new DevPanelView(GameObject, CreateRows());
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
    (GroupVisibility Visibility, DevGroup Group)[] CreateRows() =>
        [
            (GroupVisibility.OnlyInBattle, new("Battle", Battle.CreateRows())),
            (GroupVisibility.Always, new("Time", Speed.CreateRows())),
            (GroupVisibility.OnlyInBattle, new("Ship", Ship.CreateRows())),
            (GroupVisibility.OnlyInBattle, new("Evolve", Ship.CreateEvolveRows(), isFolded: true)),
            (GroupVisibility.OnlyInBattle, new("Weapons", ShipTools.CreateWeaponRows(), isFolded: true)),
            (GroupVisibility.OnlyInMenu, new("Home", HomeTools.CreateRows(), isFolded: true)),
            (GroupVisibility.Always, new("Bot", Bot.CreateRows())),
            (GroupVisibility.Always, new("Boss", Boss.CreateRows(), isFolded: true)),
            (GroupVisibility.Always, new("Every battle", BattleStart.CreateRows(), isFolded: true)),
            (GroupVisibility.OnlyInBattle, new("Expert items", ExpertTools.CreateRows(), isFolded: true)),
            (GroupVisibility.Always, new("Roguelite", UniverseXTools.CreateRows(), isFolded: true)),
            (GroupVisibility.Always, new("Boss rush", BossRushTools.CreateRows(), isFolded: true)),
            (GroupVisibility.Always, new("Levels", BattleTools.CreateLevelRows(), isFolded: true)),
            (GroupVisibility.Always, new("Skin variants", Variants.CreateRows(), isFolded: true)),
            (GroupVisibility.Always, new("Data", Data.CreateRows(), isFolded: true)),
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
        Battle.DeathCount = 0;
        if (Bot.ShouldStart)
            Bot.SetEnabled(true);
        if (BattleStart.FirstTestedShip > 0)
            StartRoutine(ShipDamageTest.StartWhenBossAppears(BattleStart.FirstTestedShip));
    }

    protected override void Update()
    {
        if (ShipController is not { } controller || !isBattleScene)
            return;
        if (!hasRestoredSettings)
        {
            hasRestoredSettings = true;
            Ship.RestoreBattleSettings(controller);
        }
        BattleStart.KeepShip(controller);
        BattleStart.KeepDrone(controller.Ship);
    }

    protected override void LateUpdate() => panelView.Refresh();

    /// <summary>The controller of the player's ship; null outside a battle.</summary>
    internal static PlayerController? ShipController =>
        PlayerController.HasInstance && PlayerShip.HasInstance ? PlayerController.Instance : null;

    internal static bool IsPlaying => BattleManager.State == BattleState.Playing && ShipController != null;

    public static void OpenLog() => DevWindow.Open<LogWindow>();
}
