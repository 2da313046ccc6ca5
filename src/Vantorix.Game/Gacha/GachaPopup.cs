namespace Vantorix.Game;

/// <summary>
/// The popup with the lucky wheel, the chests and the matrix, opened from the home screen. One go at the wheel is
/// called a spin, and one at the matrix a turn.
/// </summary>
public sealed partial class GachaPopup : SingletonPopup<GachaPopup>
{
    public enum Page
    {
        Wheel,
        Chest,
        Matrix,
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

    /// <summary>The page to show when the popup opens.</summary>
    static Page firstPage;

    /// <summary>
    /// Whether the wheel or the light of the matrix is still moving. The home screen's top bar is disabled meanwhile.
    /// </summary>
    bool IsMoving
    {
        get;
        set
        {
            field = value;
            if (OpenScreens.IsHomeOpen)
                HomeScreen.Instance.IsDrawingPrize = value;
        }
    }

    public static void Show() => Show(Page.Wheel);

    public static void Show(Page page)
    {
        firstPage = page;
        Instance.ShowOnTop();
    }

    protected override void Start()
    {
        OpenScreens.IsWheelOpen = true;
        CloseButton.Clicked.SetOnlyListener(Hide);
        WheelTab.Button.Clicked.SetOnlyListener(() => ClickTab(Page.Wheel));
        ChestTab.Button.Clicked.SetOnlyListener(() => ClickTab(Page.Chest));
        MatrixTab.Button.Clicked.SetOnlyListener(() => ClickTab(Page.Matrix));
        ShipWheelButton.Clicked.SetOnlyListener(ShipWheelPopup.Show);
        Matrix.RunningChanged = isRunning => IsMoving = isRunning;
        InitializeLuckyWheel();
        InitializeEvent();
        ShowPage(firstPage);
        NextScreen.ShouldOpenWheel = false;
    }

    protected override void OnDestroy()
    {
        OpenScreens.IsWheelOpen = false;
        if (OpenScreens.IsHomeOpen)
        {
            HomeScreen.Instance.IsDrawingPrize = HomeScreen.Instance.IsChestOpening = false;
            HomeScreen.Instance.SetAvatarVisible(true);
        }
        base.OnDestroy();
    }

    protected override void Update()
    {
        UpdateFreeSpinCountdown();
        if (EventQuestsPanel.IsActiveSelf)
            ShowEventCountdown();
        ShipWheelButton.GameObject.SetActive(ShipWheel.IsOpen && !isEventWheelOpen && !IsMoving);
        WheelTab.RedDot.SetActive(
            FreeSpinButton.GameObject.IsActiveSelf || SecondFreeSpinButton.GameObject.IsActiveSelf
        );
        ChestTab.RedDot.SetActive(Chests.OpenableKindCount > 0);
        MatrixTab.RedDot.SetActive(HasFreeMatrixTurn);
    }

    void ClickTab(Page page)
    {
        if (IsMoving)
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
        WheelPanel.SetActive(page == Page.Wheel);
        ChestPanel.SetActive(page == Page.Chest);
        Matrix.GameObject.SetActive(page == Page.Matrix);
        WheelTab.SetOpen(page == Page.Wheel);
        ChestTab.SetOpen(page == Page.Chest);
        MatrixTab.SetOpen(page == Page.Matrix);
    }

    /// <summary>How many of these can be had for free now: the kinds of chests, a spin, and a turn.</summary>
    public static int FreeOpenings =>
        Chests.OpenableKindCount + (LuckyWheelSpins.SecondsUntilFreeSpin <= 0 ? 1 : 0) + (HasFreeMatrixTurn ? 1 : 0);

    static bool HasFreeMatrixTurn => MatrixBoard.FreeTurns > 0 && HomeEntries.HighestOpenLevel >= MatrixUnlockLevel;

    /// <summary>Closes what is open inside the popup first. Does nothing while the wheel is turning.</summary>
    public override void Hide()
    {
        if (IsMoving)
            return;
        if (Odds.GameObject.IsActiveSelf)
            Odds.Close();
        else if (EventQuestsPanel.IsActiveSelf)
            CloseEventQuests();
        else if (ChestPage.IsOverlayOpen)
            ChestPage.CloseOverlay();
        else if (isEventWheelOpen)
            GiveUpEventSpins();
        else
            base.Hide();
    }
}
