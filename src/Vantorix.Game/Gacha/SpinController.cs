/*
 * Switches one popup between three pages, the wheel, the chests and the matrix, and keeps the
 * player from leaving while something turns. Show stores the wanted page in a static field, and
 * Start uses it up unless a quest flag asks for another page. Update then refreshes the countdown,
 * the ship button and the tab notices in every frame. IsTurning is the shared lock: ClickTab and
 * Hide return early while it is set.
 */
namespace Vantorix.Game;

/// <summary>The popup with the lucky wheel, the chests and the matrix, opened from the home screen.</summary>
public sealed partial class SpinController : SingletonPopup<SpinController>
{
    public enum Type
    {
        None = 0,
        Spin = 1,
        Chest = 2,
        Matrix = 3,
    }

    /// <summary>The campaign level from which the home screen has its button.</summary>
    public const int FirstLevel = 12;

    /// <summary>
    /// Below this campaign level a click on the matrix tab only shows a toast, and a free matrix
    /// turn neither lights the notice nor counts in Waiting.
    /// </summary>
    public const int FirstMatrixLevel = 20;

    public Button btnClose = null!;
    public HangarTab tabSpin = null!;
    public HangarTab tabChest = null!;
    public HangarTab tabMatrix = null!;
    public GameObject panelSpin = null!;
    public GameObject panelChest = null!;
    public Button btnShip = null!;
    public MatrixController matrix = null!;
    public UIChestController chests = null!;

    /// <summary>The page to show when the popup opens next.</summary>
    static Type next;

    bool isTurning;

    /// <summary>Whether a wheel is turning. The home screen's top bar is disabled meanwhile.</summary>
    bool IsTurning
    {
        get => isTurning;
        set
        {
            isTurning = value;
            // The copy on the home screen is also what VipController.Enter reads to refuse leaving
            // during a turn.
            if (ItemManager.isHome)
                HomeController.Instance.isSpinning = value;
        }
    }

    public static void Show() => Show(Type.None);

    public static void Show(Type page)
    {
        // Stored before the popup is touched, so that the page is in place whenever Start runs.
        next = page;
        Instance.ShowOnTop();
    }

    protected override void Start()
    {
        ItemManager.isSpinChest = true;
        btnClose.OnClick.Set(Hide);
        tabSpin.button.OnClick.Set(() => ClickTab(Type.Spin));
        tabChest.button.OnClick.Set(() => ClickTab(Type.Chest));
        tabMatrix.button.OnClick.Set(() => ClickTab(Type.Matrix));
        btnShip.OnClick.Set(SpinNewSpaceShip.Show);
        // The matrix reports its own running here, so that the same lock covers it.
        matrix.RunningChanged = isRunning => IsTurning = isRunning;
        StartWheel();
        StartEvent();
        NewQuestManager quests = NewQuestManager.instance;
        // Quest flags win over the page given to Show: with isGoChest set, Show(Type.Matrix) still
        // opens the chests.
        if (quests.isGoChest)
            ShowTab(Type.Chest);
        else if (quests.isGoMatrix)
            ShowTab(Type.Matrix);
        else
            ShowTab(next == Type.None ? Type.Spin : next);
        // Page and flags count for one opening only; left set, they would steer the next one too.
        next = Type.None;
        quests.isGoChest = false;
        quests.isGoSpin = false;
        quests.isGoMatrix = false;
    }

    protected override void OnDestroy()
    {
        ItemManager.isSpinChest = false;
        if (ItemManager.isHome)
        {
            HomeController.Instance.isSpinning = HomeController.Instance.isOpenChest = false;
            HomeController.Instance.CheckShowAvatar(true);
        }
        base.OnDestroy();
    }

    protected override void Update()
    {
        CountDown();
        if (eventDetail.ActiveSelf)
            ShowEventTime();
        btnShip.GameObject.SetActive(ShipWheel.IsOpen && !isEvent && !IsTurning);
        tabSpin.notice.SetActive(btnFree.GameObject.ActiveSelf || btnVideo.GameObject.ActiveSelf);
        tabChest.notice.SetActive(Chests.Waiting > 0);
        tabMatrix.notice.SetActive(HasMatrixTurn);
    }

    void ClickTab(Type page)
    {
        if (IsTurning)
            return;
        SoundManager.PlayClick();
        if (page == Type.Matrix && HomeEntries.Level < FirstMatrixLevel)
        {
            ToastManager.instance.Show(Localize(LocalizationKey.msg_require_level, FirstMatrixLevel));
            return;
        }
        ShowTab(page);
    }

    /// <summary>
    /// Activates the one panel that matches. None would hide all three, so Start replaces it with
    /// Spin.
    /// </summary>
    void ShowTab(Type page)
    {
        panelSpin.SetActive(page == Type.Spin);
        panelChest.SetActive(page == Type.Chest);
        matrix.GameObject.SetActive(page == Type.Matrix);
        tabSpin.Show(page == Type.Spin);
        tabChest.Show(page == Type.Chest);
        tabMatrix.Show(page == Type.Matrix);
    }

    /// <summary>The number of free chests and turns that are available.</summary>
    public static int Waiting => Chests.Waiting + (ItemManager.secFreeSpin <= 0 ? 1 : 0) + (HasMatrixTurn ? 1 : 0);

    static bool HasMatrixTurn => MatrixBoard.FreeTurns > 0 && HomeEntries.Level >= FirstMatrixLevel;

    /// <summary>Closes what is open inside the popup first. Does nothing while a wheel is turning.</summary>
    public override void Hide()
    {
        if (IsTurning)
            return;
        // Closes one layer per call, innermost first. With the odds open over the event wheel, the
        // first call closes the odds, the second leaves the event wheel and the third closes the
        // popup.
        if (odds.GameObject.ActiveSelf)
            odds.Close();
        else if (eventDetail.ActiveSelf)
            CloseEventDetail();
        else if (chests.IsRevealing)
            chests.CloseReveal();
        else if (isEvent)
            LeaveEventWheel();
        else
            base.Hide();
    }
}
