namespace Vantorix.Game;

/// <summary>
/// The bar at the top of most screens. It shows the player's gold, crystals and energy, and notices below them. In a
/// battle, it appears only while the battle is paused or over.
/// </summary>
public partial class TopBar : SceneSingleton<TopBar>
{
    const float CountUpSeconds = 0.9f;
    const int FirstShopLevel = 5;

    public Text? GoldText;
    public Text? CrystalsText;
    public Text? EnergyText;
    public Button? GoldButton;
    public Button? CrystalsButton;
    public Button? EnergyButton;

    // The pages of the shop that the buttons open.
    public ShopContents.Tab GoldShopPage = ShopContents.Tab.Gold;
    public ShopContents.Tab CrystalShopPage = ShopContents.Tab.Crystals;

    public GameObject? CrystalSaleLabel;
    public GameObject? PendingChangesText;

    /// <summary>Whether this bar does not read the totals anew when it appears.</summary>
    public bool ShouldKeepTotalsWhenEnabled;

    // The totals as last shown. A gain counts up from them.
    float shownGold;
    float shownCrystals;

    /// <summary>Whether the totals have changed since they were last shown.</summary>
    bool isStale;

    /// <summary>Returns the icon beside the item's total in the bar; null if the bar has none.</summary>
    public static Transform? FindIcon(RewardType id)
    {
        if (!HasInstance)
            return null;
        Button? button = id switch
        {
            RewardType.Gold => Instance.GoldButton,
            RewardType.Crystal => Instance.CrystalsButton,
            RewardType.Energy => Instance.EnergyButton,
            _ => null,
        };
        return button?.Transform.Find("Icon");
    }

    /// <summary>Whether the crystal button shows the label of a sale.</summary>
    public static bool IsCrystalSaleShown => HasInstance && Instance.CrystalSaleLabel is { IsActiveSelf: true };

    protected override void Wake() => SetInstance(this);

    protected override void OnEnable()
    {
        if (!ShouldKeepTotalsWhenEnabled)
            Wallet.Reload();
        shownGold = Wallet.Gold;
        shownCrystals = Wallet.Crystals;
        ShowTotals();
        GoldButton?.Clicked.SetOnlyListener(ClickGold);
        CrystalsButton?.Clicked.SetOnlyListener(ClickCrystal);
        EnergyButton?.Clicked.SetOnlyListener(ClickEnergy);
        if (ProtectedData.Get(SaveKeys.CampaignLevel) < FirstShopLevel)
            HidePlusSigns();
        UpdateSaleLabel();
    }

    /// <summary>Hides the plus icons on the buttons while the shop is still locked.</summary>
    void HidePlusSigns()
    {
        foreach (Button? button in new[] { GoldButton, CrystalsButton, EnergyButton })
            button?.Transform.Find("Plus")?.GameObject.SetActive(false);
    }

    protected override void Start()
    {
        SubscribeToFriends();
        RefreshPendingChanges();
    }

    protected override void Update()
    {
        ShowNewTotals();
        UpdateSaleLabel();
        ShowChallengeInFront();
        if (IsInBattle)
            SlideWithBattle();
        else
            CheckReminders();
    }

    protected override void OnDestroy() => UnsubscribeFromFriends();

    /// <summary>Makes the bar show the new totals as soon as it may.</summary>
    public static void RefreshSoon()
    {
        if (HasInstance)
            Instance.isStale = true;
    }

    /// <summary>
    /// Shows new totals, but only after the player has seen and claimed the reward, and in a battle only while the bar
    /// is visible.
    /// </summary>
    void ShowNewTotals()
    {
        if (
            !isStale
            || (IsInBattle && !isShownInBattle)
            || WheelFace.IsAnySpinning
            || ChestReveal.IsAnyOpening
            || (RewardPopup.HasInstance && RewardPopup.Instance.HasPendingRewards)
        )
            return;
        isStale = false;
        ShowTotals();
        if (HomeScreen.HasInstance)
            HomeScreen.Instance.ShowSavingGoal();
    }

    public static void RefreshPendingChanges()
    {
        if (HasInstance)
            Instance.PendingChangesText?.SetActive(GameSettings.ArePendingChangesShown());
    }

    void ShowTotals()
    {
        CountUp(GoldText, shownGold, Wallet.Gold, value => shownGold = value);
        CountUp(CrystalsText, shownCrystals, Wallet.Crystals, value => shownCrystals = value);
        if (EnergyText != null)
            EnergyText.Value = $"{PlayerEnergy.GetAmount()}/{GameNumbers.MaxEnergy}";
    }

    /// <param name="onStep">Receives each number that is shown on the way.</param>
    static void CountUp(Text? text, float from, int to, Action<float> onStep)
    {
        if (!text.Exists())
            return;
        Tweens.StopAll(text.GameObject);
        text.Transform.LocalScale = Vector2.One;
        if (to > from)
            text.Transform.BounceScale(new Vector2(0.22f), CountUpSeconds, 2).RunWhilePaused();
        Tween
            .Value(
                from,
                to,
                from == to ? 0 : CountUpSeconds,
                value =>
                {
                    onStep(value);
                    text.Value = FormatNumber(MathF.Round(value));
                },
                text.GameObject
            )
            .Ease(Ease.OutCubic)
            .RunWhilePaused()
            .OnComplete(() =>
            {
                onStep(to);
                text.Value = FormatNumber(to);
            });
    }

    /// <summary>Labels the crystal button while a sale is running. It may begin or end on this very screen.</summary>
    void UpdateSaleLabel() => CrystalSaleLabel?.SetActive(BestSale.IsRunning);

    public void ClickGold() => OpenShop(GoldShopPage);

    public void ClickCrystal() => OpenShop(CrystalShopPage);

    public void ClickEnergy()
    {
        if (TryAcceptShopClick())
            EnergyOfferPopup.Show();
    }

    void OpenShop(ShopContents.Tab tab)
    {
        if (!TryAcceptShopClick())
            return;
        if (HomeScreen.HasInstance)
            HomeScreen.Instance.SetAvatarVisible(false);
        ShopPopup.Show(tab);
    }

    /// <summary>
    /// Returns whether a click in the bar may open a popup, and plays the sound of the click. Beginners have no shop
    /// yet, so for them nothing happens. While something else needs the player's attention, there is only the sound.
    /// </summary>
    static bool TryAcceptShopClick()
    {
        if (
            Instance.IsInBattle
            || OpenScreens.IsWaitingForServer
            || ProtectedData.Get(SaveKeys.CampaignLevel) < FirstShopLevel
        )
            return false;
        SoundManager.PlayClick();
        return !IsPlayerBusy;
    }

    /// <summary>Whether the screen shows an animation, a gift, a question or an introduction.</summary>
    static bool IsPlayerBusy =>
        MatchRankingScreen.IsRowGliding
        || OpenScreens.IsFrozenGiftOpen
        || RetryOfferPopup.HasInstance
        || OpenScreens.IsRatingOpen
        || !OpenScreens.CanOpenShop
        || IsWheelOrChestPlaying
        || OpenScreens.IsModeIntroductionRunning;

    static bool IsWheelOrChestPlaying =>
        OpenScreens.IsWheelOpen
        && HomeScreen.HasInstance
        && (HomeScreen.Instance.IsDrawingPrize || HomeScreen.Instance.IsChestOpening);
}
