namespace Vantorix.Game;

/// <summary>
/// The battle screen: one in every battle. It holds the panels and buttons that the battle shows and hides.
/// </summary>
public partial class BattleScreen : Component
{
    public static BattleScreen? Instance;

    // The result panels, and what is shown with them.
    public GameObject? VictoryPanel;
    public GameObject? DefeatPanel;
    public GameObject? OutOfTimePanel;
    public GameObject? EndlessResultPanel;
    public GameObject? RevivePanel;
    public GameObject? VictoryEffect;
    public GameObject? DefeatEffect;
    public GameObject? DarkBackground;
    public GameObject? FirstVictoryTutorial;

    public GameObject? PowerPanel;
    public Button? PauseButton;
    public ControlGroup? FoundStones;

    /// <summary>The offer below a result.</summary>
    public ResultBonusPanel? DoubleGoldOffer;

    public FrozenGiftPanel? FrozenGift;

    /// <summary>Number of mines that the player can still place. The ship does not fire until all are placed.</summary>
    public int MinesLeft;

    /// <summary>The active <see cref="PilotSquad"/>; 0 for none.</summary>
    public int ActivePilotSquad;
    public int PilotExperienceGained;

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
        BattleManager.Instance.Hud?.DockButtons(GameSettings.GetBoosterButtonsDocked() != 0);
        OpenScreens.IsBonusOfferOpen = false;
        PauseButton?.Clicked.SetOnlyListener(ClickPause);
        PlayBattleMusic();
        BindResultButtons();
        ShowQuestCounter(DropCounters.CanDropQuestItems && CurrentBattle.Level != 0);
        if (GameContext.Instance.IsTutorial)
            PauseButton?.GameObject.SetActive(false);
    }

    protected override void OnDestroy() => AchievementManager.Save();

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
        screen.Exists() && panel(screen) is { IsActiveItself: true };
}
