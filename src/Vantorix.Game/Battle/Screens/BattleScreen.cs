namespace Vantorix.Game;

/// <summary>
/// The battle screen: one in every battle. It gives access to its panels and buttons, which have classes of their own,
/// and to what these need to know about the battle.
/// </summary>
public sealed class BattleScreen : Component
{
    public static BattleScreen? Instance;

    // The parts of the screen, as its template sets them. First the panels at the end, and what is shown with them.
    public GameObject? VictoryPanel;
    public GameObject? DefeatPanel;
    public GameObject? OutOfTimePanel;
    public GameObject? EndlessResultPanel;
    public GameObject? RevivePanel;
    public GameObject? VictoryEffect;
    public GameObject? DefeatEffect;
    public GameObject? DarkBackground;
    public GameObject? FirstVictoryTutorial;
    public ResultButtons ResultButtons = null!;

    /// <summary>Below a result: doubles the gold of the battle, or offers another bonus.</summary>
    public ResultBonusPanel? DoubleGoldOffer;
    public FrozenGiftPanel? FrozenGift;

    // The parts that are visible during the battle.
    public BattlePause? Pause;
    public GoldenShipGauge? GoldenShipGauge;
    public BossSpeechPanel? BossSpeechPanel;

    /// <summary>The points for kills. Modes without a score hide them.</summary>
    public Score? Score;

    /// <summary>Counter of the items for the weekly quest.</summary>
    public GameObject? QuestCounter;
    public GameObject? PowerPanel;
    public Button? PauseButton;
    public ControlGroup? FoundStones;

    // What the parts need to know about this battle.
    public readonly GoldenForm GoldenForm;
    public readonly ReviveDialog ReviveDialog;

    /// <summary>Items found in this battle, for the result screen.</summary>
    public readonly List<RewardType> FoundRewards = [];

    /// <summary>The active <see cref="PilotSquad"/>; 0 for none.</summary>
    public int ActivePilotSquad;

    /// <summary>What the result shows as the experience of the pilots.</summary>
    public int PilotExperienceGained;

    public int LivingBossCount { get; private set; }

    /// <summary>Whether the result is still appearing, so that its buttons are disabled.</summary>
    public bool IsResultLocked;

    /// <summary>
    /// Whether the player has pressed the back key while the result was locked. The player then leaves it as soon as
    /// its buttons are enabled.
    /// </summary>
    public bool ShouldLeaveResult;

    public BattleScreen()
    {
        GoldenForm = new GoldenForm(this);
        ReviveDialog = new ReviveDialog(this);
    }

    protected override void Wake()
    {
        Instance = this;
        foreach (
            GameObject? panel in new[]
            {
                VictoryPanel,
                DefeatPanel,
                OutOfTimePanel,
                EndlessResultPanel,
                RevivePanel,
                VictoryEffect,
                DefeatEffect,
                DarkBackground,
            }
        )
            panel?.SetActive(false);
    }

    protected override void Start()
    {
        BattleManager.Instance.Hud?.SetButtonsDocked(GameSettings.AreBoosterButtonsDocked());
        OpenScreens.IsBonusOfferOpen = false;
        PlayBattleMusic();
        SetQuestCounterShown(BattleDrops.CanDropQuestItems && !BattleManager.Instance.Mode.IsTrial);
        if (GameContext.Instance.IsTutorial)
            PauseButton?.GameObject.SetActive(false);
    }

    protected override void OnDestroy() => AchievementManager.Save();

    public void StartFightingBoss() => LivingBossCount++;

    public void EndFightingBoss() => LivingBossCount--;

    public void SetQuestCounterShown(bool isShown) => QuestCounter?.SetActive(isShown);

    public void HideControls() => SetControlsShown(false);

    public void ShowControls() => SetControlsShown(true);

    void SetControlsShown(bool isShown)
    {
        PowerPanel?.SetActive(isShown);
        PauseButton?.GameObject.SetActive(isShown);
        if (FoundStones != null)
            FoundStones.Alpha = isShown ? 1 : 0;
    }

    /// <summary>
    /// Turns the pause button into a leave button, for battles with other players, which cannot be paused.
    /// </summary>
    public void ShowLeaveButton()
    {
        if (PauseButton?.Transform.Find("Icon")?.GameObject.Get<Image>() is { } icon)
            icon.Sprite = Sprite.Load("icons/logout");
    }

    /// <summary>
    /// Plays the mode's music, or the boss's own while there is one. This also applies after a revive.
    /// </summary>
    public void PlayBattleMusic() =>
        SoundManager.Instance.PlayMusic(
            GameObject.FindFirst<BossMusic>()?.Music ?? BattleManager.Instance.Mode.Music,
            true
        );
}

public static class BattleScreenPanels
{
    /// <summary>Whether the battle screen exists, has that panel, and shows it.</summary>
    public static bool Shows(this BattleScreen? screen, Func<BattleScreen, GameObject?> panel) =>
        screen.Exists() && panel(screen) is { IsActiveSelf: true };
}
