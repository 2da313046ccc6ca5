namespace Vantorix.Game;

/// <summary>The VIP screen: a page for each level, with its one-time gift and its permanent benefits.</summary>
public sealed class VipScreen : Component
{
    public Image VipIcon = null!;
    public Image ProgressBar = null!;
    public Text TitleText = null!;
    public Text ProgressText = null!;
    public Text MissingPointsText = null!;
    public Text BenefitsText = null!;
    public Button NextButton = null!;
    public Button PreviousButton = null!;
    public Button ClaimButton = null!;
    public Button ShopButton = null!;
    public Button LeaveButton = null!;
    public GoodsView Gift = null!;
    public GameObject ClaimedMark = null!;

    const string SceneName = "Vip";

    /// <summary>The VIP level whose page is open. The player may not have reached it yet.</summary>
    int shownLevel;

    /// <summary>The player's points on the page. -1 until the first page is shown.</summary>
    int shownPoints = -1;

    /// <summary>Closes the popup and opens the VIP screen, unless a battle is running or a wheel is turning.</summary>
    /// <param name="reopen">
    /// Reopens the popup when the player returns. Without it, the popup that led to this one returns.
    /// </param>
    public static void OpenFromPopup(BasePopup popup, Action? reopen = null)
    {
        SoundManager.PlayClick();
        if (BattleScreen.Instance.Exists() || (HomeScreen.HasInstance && HomeScreen.Instance.IsDrawingPrize))
            return;
        if (Scenes.ActiveName == SceneName)
        {
            PopupManager.Instance.HideAllPopups();
            return;
        }
        OpenScreens.IsHomeOpen = false;
        popup.HideUntilReturn(
            static () => PopupManager.Instance.HideAllPopups(static () => LoadingOverlay.LoadScene(SceneName)),
            reopen ?? (static () => { })
        );
    }

    protected override void Start()
    {
        SoundManager.Instance.PlayMenuMusic();
        NextButton.Clicked.SetOnlyListener(() => ChangeLevel(1));
        PreviousButton.Clicked.SetOnlyListener(() => ChangeLevel(-1));
        ClaimButton.Clicked.SetOnlyListener(Claim);
        ShopButton.Clicked.SetOnlyListener(static () => ShopPopup.Show(ShopContents.Tab.Crystals));
        LeaveButton.Clicked.SetOnlyListener(static () =>
        {
            SoundManager.PlayClick();
            SceneHistory.GoBack();
        });
        shownLevel = VipGifts.LevelToShow;
        LoadingOverlay.Close();
    }

    /// <summary>Shows the first page, and updates it when points arrive while the screen is open.</summary>
    protected override void Update()
    {
        if (shownPoints != ProtectedData.Get(SaveKeys.VipPoints))
            ShowLevel();
    }

    void ChangeLevel(int step)
    {
        SoundManager.PlayClick();
        shownLevel = Math.Clamp(shownLevel + step, 1, VipGifts.LastLevel);
        ShowLevel();
    }

    void Claim()
    {
        VipGifts.Claim(shownLevel);
        if (VipGifts.HasUnclaimedGift)
            shownLevel = VipGifts.LevelToShow;
        ShowLevel();
    }

    void ShowLevel()
    {
        LocalizationManager texts = LocalizationManager.Instance;
        shownPoints = ProtectedData.Get(SaveKeys.VipPoints);
        int ownLevel = ProtectedData.Get(SaveKeys.VipLevel);
        int needed = VipStatus.GetPointsForLevel(shownLevel);
        VipIcon.Sprite = Sprite.Load("icons/vip-" + shownLevel);
        TitleText.Value = texts.GetText("msg_vip_feature", shownLevel);
        BenefitsText.Value = string.Join("\n", VipBenefits.GetNewTexts(shownLevel).Select(static line => "• " + line));
        ProgressBar.Fill = Math.Min(1, (float)shownPoints / needed);
        ProgressText.Value = $"{FormatNumber(Math.Min(shownPoints, needed))} / {FormatNumber(needed)}";
        MissingPointsText.Value =
            shownLevel > ownLevel
                ? texts.GetText("msg_you_need_more_vip_point", FormatNumber(needed - shownPoints), shownLevel)
                : "";
        Gift.Show(VipGifts.GetGift(shownLevel).Items, VipGifts.IsClaimed(shownLevel));
        ClaimButton.GameObject.SetActive(!VipGifts.IsClaimed(shownLevel));
        ClaimButton.Interactable = VipGifts.CanClaim(shownLevel);
        ClaimedMark.SetActive(VipGifts.IsClaimed(shownLevel));
        PreviousButton.GameObject.SetActive(shownLevel > 1);
        NextButton.GameObject.SetActive(shownLevel < VipGifts.LastLevel);
    }
}
