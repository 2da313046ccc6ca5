namespace Vantorix.Game;

/// <summary>
/// The battle screen: one in every battle. It holds the panels and buttons that the battle shows and hides.
/// </summary>
public partial class UIGameplay : Component
{
    public static UIGameplay? instance;

    // The result panels, and what is shown with them.
    public GameObject? dialogWin;
    public GameObject? dialogLose;
    public GameObject? dialogOutOfTime;
    public GameObject? dialogEndless;
    public GameObject? dialogSaveMe;
    public GameObject? fxWin;
    public GameObject? fxLose;
    public GameObject? bgDark;
    public GameObject? endgameTutorial;

    public GameObject? BotContent;
    public Button? btnPause;
    public CanvasGroup? foundStones;

    /// <summary>The offer below a result.</summary>
    public UIDoubleGold? uiDoubleGold;

    public UIFrozenGift? frozenGift;

    /// <summary>Hero mines left to place; the ship does not fire while any remain.</summary>
    public int numBulletCircle;

    /// <summary>The active <see cref="PilotSquad"/>; 0 for none.</summary>
    public int pilotSquadActive;
    public int pilotExpAdd;

    protected override void Wake()
    {
        instance = this;
        foreach (
            GameObject? panel in new[]
            {
                dialogWin,
                dialogLose,
                dialogOutOfTime,
                dialogEndless,
                dialogSaveMe,
                fxWin,
                fxLose,
                bgDark,
            }
        )
            panel?.SetActive(false);
    }

    protected override void Start()
    {
        GameManager.Instance.hud?.SetItemButtonAnchor(ItemManager.GetDockItem() != 0);
        ItemManager.checkWatchVideoBonus = 0;
        btnPause?.OnClick.Set(ClickPause);
        PlayMusicBackground();
        BindEndButtons();
        ShowQuests(ItemManager.isQuestAvailable && GameManager.levelScene != 0);
        if (GameContext.Instance.isTutorial)
            btnPause?.GameObject.SetActive(false);
    }

    protected override void OnDestroy() => AchievementManager.UpdateData();

    public void HideUiObj() => ShowControls(false);

    public void ShowUiObj() => ShowControls(true);

    void ShowControls(bool isShown)
    {
        BotContent?.SetActive(isShown);
        btnPause?.GameObject.SetActive(isShown);
        if (foundStones != null)
            foundStones.Alpha = isShown ? 1 : 0;
    }

    /// <summary>
    /// Turns the pause button into a leave button, for battles with other players, which cannot be paused.
    /// </summary>
    public void ShowLeaveButton()
    {
        if (btnPause?.Transform.Find("Icon")?.GameObject.Get<Image>() is { } icon)
            icon.Sprite = Sprite.Load("icons/logout");
    }

    /// <summary>
    /// Plays the mode's music, or the boss's own while there is one. This also applies after a revive.
    /// </summary>
    public void PlayMusicBackground() =>
        SoundManager.Instance.PlayMusic(
            GameObject.FindFirst<BossMusic>()?.music ?? GameManager.Instance.Mode.Music,
            true
        );
}

public static class BattleScreenPanels
{
    /// <summary>Whether the battle screen exists, has that panel, and shows it.</summary>
    public static bool Shows(this UIGameplay? screen, Func<UIGameplay, GameObject?> panel) =>
        screen.IsAlive() && panel(screen) is { ActiveSelf: true };
}
