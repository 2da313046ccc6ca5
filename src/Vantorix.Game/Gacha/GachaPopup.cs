namespace Vantorix.Game;

/// <summary>The popup with the lucky wheel, the chests and the matrix, opened from the home screen.</summary>
public sealed partial class GachaPopup : SingletonPopup<GachaPopup>
{
    public enum Page
    {
        None = 0,
        Spin = 1,
        Chest = 2,
        Matrix = 3,
    }

    /// <summary>The campaign level from which the home screen has its button.</summary>
    public const int UnlockLevel = 12;

    public const int MatrixUnlockLevel = 20;

    public Button CloseButton = null!;
    public HangarTab WheelTab = null!;
    public HangarTab ChestTab = null!;
    public HangarTab MatrixTab = null!;
    public GameObject WheelPanel = null!;
    public GameObject ChestPanel = null!;
    public Button ShipWheelButton = null!;
    public MatrixPage Matrix = null!;
    public ChestPage ChestPage = null!;

    /// <summary>The page to show when the popup opens next.</summary>
    static Page nextPage;

    bool isSpinning;

    /// <summary>Whether a wheel is turning. The home screen's top bar is disabled meanwhile.</summary>
    bool IsSpinning
    {
        get => isSpinning;
        set
        {
            isSpinning = value;
            if (OpenScreens.IsHomeOpen)
                HomeScreen.Instance.IsWheelTurning = value;
        }
    }

    public static void Show() => Show(Page.None);

    public static void Show(Page page)
    {
        nextPage = page;
        Instance.ShowOnTop();
    }

    protected override void Start()
    {
        OpenScreens.IsWheelOpen = true;
        CloseButton.Clicked.SetOnlyListener(Hide);
        WheelTab.Button.Clicked.SetOnlyListener(() => ClickTab(Page.Spin));
        ChestTab.Button.Clicked.SetOnlyListener(() => ClickTab(Page.Chest));
        MatrixTab.Button.Clicked.SetOnlyListener(() => ClickTab(Page.Matrix));
        ShipWheelButton.Clicked.SetOnlyListener(ShipWheelPopup.Show);
        Matrix.RunningChanged = isRunning => IsSpinning = isRunning;
        InitializeLuckyWheel();
        InitializeEvent();
        QuestManager quests = QuestManager.Instance;
        if (quests.ShouldOpenChests)
            ShowPage(Page.Chest);
        else if (quests.ShouldOpenMatrix)
            ShowPage(Page.Matrix);
        else
            ShowPage(nextPage == Page.None ? Page.Spin : nextPage);
        nextPage = Page.None;
        quests.ShouldOpenChests = false;
        quests.ShouldOpenWheel = false;
        quests.ShouldOpenMatrix = false;
    }

    protected override void OnDestroy()
    {
        OpenScreens.IsWheelOpen = false;
        if (OpenScreens.IsHomeOpen)
        {
            HomeScreen.Instance.IsWheelTurning = HomeScreen.Instance.IsChestOpening = false;
            HomeScreen.Instance.SetAvatarVisible(true);
        }
        base.OnDestroy();
    }

    protected override void Update()
    {
        UpdateFreeSpinCountdown();
        if (EventQuestsPanel.IsActiveSelf)
            ShowEventCountdown();
        ShipWheelButton.GameObject.SetActive(ShipWheel.IsOpen && !isEventWheelOpen && !IsSpinning);
        WheelTab.RedDot.SetActive(
            FreeSpinButton.GameObject.IsActiveSelf || SecondFreeSpinButton.GameObject.IsActiveSelf
        );
        ChestTab.RedDot.SetActive(Chests.OpenableKindCount > 0);
        MatrixTab.RedDot.SetActive(HasFreeMatrixTurn);
    }

    void ClickTab(Page page)
    {
        if (IsSpinning)
            return;
        SoundManager.PlayClick();
        if (page == Page.Matrix && HomeEntries.HighestOpenLevel < MatrixUnlockLevel)
        {
            ToastManager.Instance.Show(Localize(LocalizationKey.msg_require_level, MatrixUnlockLevel));
            return;
        }
        ShowPage(page);
    }

    void ShowPage(Page page)
    {
        WheelPanel.SetActive(page == Page.Spin);
        ChestPanel.SetActive(page == Page.Chest);
        Matrix.GameObject.SetActive(page == Page.Matrix);
        WheelTab.SetOpen(page == Page.Spin);
        ChestTab.SetOpen(page == Page.Chest);
        MatrixTab.SetOpen(page == Page.Matrix);
    }

    /// <summary>The number of free chests and turns that are available.</summary>
    public static int FreeOpenings =>
        Chests.OpenableKindCount + (LuckyWheelSpins.SecondsUntilFreeSpin <= 0 ? 1 : 0) + (HasFreeMatrixTurn ? 1 : 0);

    static bool HasFreeMatrixTurn => MatrixBoard.FreeTurns > 0 && HomeEntries.HighestOpenLevel >= MatrixUnlockLevel;

    /// <summary>Closes what is open inside the popup first. Does nothing while a wheel is turning.</summary>
    public override void Hide()
    {
        if (IsSpinning)
            return;
        if (Odds.GameObject.IsActiveSelf)
            Odds.Close();
        else if (EventQuestsPanel.IsActiveSelf)
            CloseEventQuests();
        else if (ChestPage.IsOverlayOpen)
            ChestPage.CloseOverlay();
        else if (isEventWheelOpen)
            LeaveEventWheel();
        else
            base.Hide();
    }
}
