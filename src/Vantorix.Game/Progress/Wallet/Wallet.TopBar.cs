namespace Vantorix.Game;

// The bar at the top of the home screens, which also slides into a battle that is paused or over.
public partial class Wallet
{
    const float CountUpSeconds = 0.9f;
    const int FirstShopLevel = 5;
    const int FirstQuestLevel = 10;

    public Text? GoldText;
    public Text? CrystalsText;
    public Text? EnergyText;
    public Button? GoldButton;
    public Button? CrystalsButton;
    public Button? EnergyButton;

    /// <summary>Shop page that the gold button opens.</summary>
    public int GoldShopPage;

    /// <summary>Shop page that the crystal button opens.</summary>
    public int CrystalShopPage = 3;

    public GameObject? CrystalSaleLabel;
    public GameObject? PendingChangesText;

    /// <summary>Whether this is the bar of a battle.</summary>
    public bool IsInBattle;

    /// <summary>Whether this bar ignores notifications about friends.</summary>
    public bool ShouldIgnoreFriendNotices;

    /// <summary>Whether this bar does not reload the totals when it is enabled.</summary>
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
            Reload();
        shownGold = Gold;
        shownCrystals = Crystals;
        ShowTotals();
        GoldButton?.Clicked.SetOnlyListener(ClickGold);
        CrystalsButton?.Clicked.SetOnlyListener(ClickCrystal);
        EnergyButton?.Clicked.SetOnlyListener(ClickEnergy);
        if (ProtectedData.Get(SaveKeys.CampaignLevel) < FirstShopLevel)
            HidePlusSigns();
        CrystalSaleLabel?.SetActive(false);
        if (GoldButton != null)
            ShowSaleLabel();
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
        ShowChallengeInFront();
        if (IsInBattle)
            SlideWithBattle();
        else
            CheckReminders();
    }

    protected override void OnDestroy() => UnsubscribeFromFriends();

    /// <summary>Reloads and shows the totals after another feature has changed them in the save.</summary>
    public static void ReloadAndShowTotals()
    {
        Reload();
        RefreshSoon();
    }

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
        CountUp(GoldText, shownGold, Gold, value => shownGold = value);
        CountUp(CrystalsText, shownCrystals, Crystals, value => shownCrystals = value);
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

    public void ShowSaleLabel() => CrystalSaleLabel?.SetActive(AnnouncedSale.IsRunning);

    public void ClickGold() => OpenShop(GoldShopPage);

    public void ClickCrystal() => OpenShop(CrystalShopPage);

    public void ClickEnergy()
    {
        if (TryAcceptShopClick())
            EnergyOfferPopup.Show();
    }

    void OpenShop(int page)
    {
        if (!TryAcceptShopClick())
            return;
        if (HomeScreen.HasInstance)
            HomeScreen.Instance.SetAvatarVisible(false);
        ShopPopup.Show((ShopContents.Tab)page);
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
        bool isWheelOrChestBusy =
            OpenScreens.IsWheelOpen
            && HomeScreen.HasInstance
            && (HomeScreen.Instance.IsWheelTurning || HomeScreen.Instance.IsChestOpening);
        bool isPlayerBusy =
            MatchRankingScreen.IsRowGliding
            || OpenScreens.IsFrozenGiftOpen
            || RetryGift.IsOfferOpen
            || OpenScreens.IsRatingOpen
            || !OpenScreens.CanOpenShop
            || isWheelOrChestBusy
            || OpenScreens.IsModeIntroductionRunning;
        return !isPlayerBusy;
    }

    // Everything below is for the bar of a battle.

    public Animator? BarAnimator;
    public string HideAnimation = "TopBarUp";
    public string ShowAnimation = "TopBarDown";

    bool isShownInBattle;

    /// <summary>
    /// Whether the battle stands still. Everything at the top of the screen then makes room for the bar.
    /// </summary>
    public static bool IsBattleStopped
    {
        get
        {
            bool isRunning =
                ShipDeath.IsPlaying
                || BattleManager.State is BattleState.Playing or BattleState.Starting or BattleState.WaitingForWin;
            return CurrentBattle.IsPaused || !isRunning;
        }
    }

    /// <summary>Shows the bar when the battle stands still, and hides it when the battle continues.</summary>
    void SlideWithBattle()
    {
        if (CurrentBattle.Level == 0 || GameContext.Instance.IsTutorial)
            return;
        // In survival, a player whose ship is lost keeps watching the squad.
        if (SurvivalRace.Current is { Result: null })
            return;
        bool isStopped = IsBattleStopped;
        // The player card needs the full height of the screen.
        bool isWanted = isStopped && !PlayerCardPopup.HasInstance;
        bool isBeginningOrEnding = !isStopped && BattleManager.State != BattleState.Playing;
        if (isWanted == isShownInBattle || isBeginningOrEnding)
            return;
        isShownInBattle = isWanted;
        BarAnimator?.Play(isWanted ? ShowAnimation : HideAnimation);
        BattleScreen.Instance?.SetQuestCounterShown(
            !isStopped && DropCounters.CanDropQuestItems && ProtectedData.Get(SaveKeys.CampaignLevel) > FirstQuestLevel
        );
    }
}
