namespace Vantorix.Game;

// The bar at the top of the home screens, which also slides into a battle that is paused or over.
public partial class Wallet
{
    const float CountSeconds = 0.9f;

    public Text? txtGold;
    public Text? txtCrystal;
    public Text? txtEnergy;
    public Button? btnGold;
    public Button? btnCrystal;
    public Button? btnEnergy;

    /// <summary>Shop pages that the gold and the crystal button open.</summary>
    public int idShowGold;
    public int idShowCrystal = 3;

    public GameObject? labelCrystalSale;
    public GameObject? txtSync;

    /// <summary>Whether this is the bar of a battle.</summary>
    public bool inGame;

    /// <summary>Whether this bar ignores notifications about friends.</summary>
    public bool InvitePvP;

    /// <summary>Whether this bar does not reload the totals when it is enabled.</summary>
    public bool notUpdate;

    /// <summary>The totals as last shown. A gain counts up from them.</summary>
    float shownGold;
    float shownCrystal;

    bool isStale;

    /// <summary>Returns the icon beside the item's total in the bar; null if the bar has none.</summary>
    public static Transform? IconOf(TypeRewardAll id)
    {
        if (!instanceExists)
            return null;
        Button? button = id switch
        {
            TypeRewardAll.GOLD => Instance.btnGold,
            TypeRewardAll.CRYSTAL => Instance.btnCrystal,
            TypeRewardAll.ENERGY => Instance.btnEnergy,
            _ => null,
        };
        return button?.Transform.Find("Icon");
    }

    /// <summary>Whether the crystal button shows the label of a sale.</summary>
    public static bool ShowsCrystalSale => instanceExists && Instance.labelCrystalSale is { ActiveSelf: true };

    protected override void Wake() => SetInstance(this);

    protected override void OnEnable()
    {
        if (!notUpdate)
            Reload();
        shownGold = gold;
        shownCrystal = crystal;
        ShowTotals();
        btnGold?.OnClick.Set(ClickGold);
        btnCrystal?.OnClick.Set(ClickCrystal);
        btnEnergy?.OnClick.Set(ClickEnergy);
        if (DecodeData.Get(SaveKeys.LEVEL) < FirstShopLevel)
            HidePlusSigns();
        labelCrystalSale?.SetActive(false);
        if (btnGold != null)
            ShowSaleLabel();
    }

    /// <summary>Hides the plus icons on the buttons while the shop is still locked.</summary>
    void HidePlusSigns()
    {
        foreach (Button? button in new[] { btnGold, btnCrystal, btnEnergy })
            button?.Transform.Find("Plus")?.GameObject.SetActive(false);
    }

    protected override void Start()
    {
        SubscribeToFriends();
        ShowSyncText();
    }

    protected override void Update()
    {
        ShowNewTotals();
        ShowChallengeInFront();
        if (inGame)
            SlideWithBattle();
        else
            CheckReminders();
    }

    protected override void OnDestroy() => UnsubscribeFromFriends();

    /// <summary>Reloads and shows the totals after another feature has changed them in the save.</summary>
    public static void UpdateUI()
    {
        Reload();
        Refresh();
    }

    /// <summary>Makes the bar show the new totals as soon as it may.</summary>
    public static void Refresh()
    {
        if (instanceExists)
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
            || (inGame && !move)
            || WheelFace.IsAnyTurning
            || ChestReveal.IsAnyOpening
            || (UIRewardAll.hasInstance && UIRewardAll.instance.HasPendingRewards)
        )
            return;
        isStale = false;
        ShowTotals();
        if (HomeController.instanceExists)
            HomeController.Instance.ShowGoal();
    }

    public static void ShowSyncText()
    {
        if (instanceExists)
            Instance.txtSync?.SetActive(ItemManager.GetMoreInfo() > 0);
    }

    void ShowTotals()
    {
        Count(txtGold, shownGold, gold, value => shownGold = value);
        Count(txtCrystal, shownCrystal, crystal, value => shownCrystal = value);
        if (txtEnergy != null)
            txtEnergy.Value = $"{ItemManager.GetPVPEnergy()}/{GameNumbers.MAX_ENERGY_TIME}";
    }

    static void Count(Text? text, float from, int to, Action<float> remember)
    {
        if (!text.IsAlive())
            return;
        Tweens.KillAll(text.GameObject);
        text.Transform.LocalScale = Vector2.One;
        if (to > from)
            text.Transform.PunchScale(new Vector2(0.22f), CountSeconds, 2).Unscaled();
        Tween
            .Value(
                from,
                to,
                from == to ? 0 : CountSeconds,
                value =>
                {
                    remember(value);
                    text.Value = Number(MathF.Round(value));
                },
                text.GameObject
            )
            .Ease(Ease.OutCubic)
            .Unscaled()
            .OnComplete(() =>
            {
                remember(to);
                text.Value = Number(to);
            });
    }

    public void ShowSaleLabel() => labelCrystalSale?.SetActive(GAMESTATE.isBestSale);

    public void ClickGold() => OpenShop(idShowGold);

    public void ClickCrystal() => OpenShop(idShowCrystal);

    public void ClickEnergy()
    {
        if (TryAcceptClick())
            PopupBonusEnergy.Show();
    }

    void OpenShop(int page)
    {
        if (!TryAcceptClick())
            return;
        if (HomeController.instanceExists)
            HomeController.Instance.CheckShowAvatar(false);
        DialogShop.Show(page, true, null);
    }

    /// <summary>
    /// Returns whether a click in the bar may open a popup. It may not for beginners, who have no shop yet, and while
    /// something else needs the player's attention.
    /// </summary>
    static bool TryAcceptClick()
    {
        if (Instance.inGame || GAMESTATE.isWaiting || DecodeData.Get(SaveKeys.LEVEL) < FirstShopLevel)
            return false;
        SoundManager.PlayClick();
        bool isWheelOrChestBusy =
            ItemManager.isSpinChest
            && HomeController.instanceExists
            && (HomeController.Instance.isSpinning || HomeController.Instance.isOpenChest);
        return !(
            UIPVPRanking.isJumpingRank
            || ItemManager.isFrozenChest
            || ItemManager.isShowRetryBooster
            || ItemManager.isShowRate
            || !ItemManager.allowClickShop
            || isWheelOrChestBusy
            || ItemManager.isTutorial
        );
    }

    const int FirstShopLevel = 5;
    const int FirstQuestLevel = 10;

    public Animator? anim;
    public string strAnimUp = "TopBarUp";
    public string strAnimDown = "TopBarDown";

    bool move;

    /// <summary>
    /// Whether the battle stands still. Everything at the top of the screen then makes room for the bar.
    /// </summary>
    public static bool IsBattleStopped =>
        ItemManager.isPause
        || (
            !ShipDeath.IsPlaying
            && GameManager.state
                is not (GameManager.State.Playing or GameManager.State.StartGame or GameManager.State.WaitWin)
        );

    /// <summary>Shows the bar when the battle stands still, and hides it when the battle continues.</summary>
    void SlideWithBattle()
    {
        if (GameManager.levelScene == 0 || GameContext.Instance.isTutorial)
            return;
        // In survival, a player whose ship is lost keeps watching the squad.
        if (SurvivalManager.Current is { Result: null })
            return;
        // The player card needs the full height of the screen.
        bool isStopped = IsBattleStopped;
        bool isWanted = isStopped && !UIPlayerCard.hasInstance;
        if (isWanted == move || (!isStopped && GameManager.state != GameManager.State.Playing))
            return;
        move = isWanted;
        anim?.Play(isWanted ? strAnimDown : strAnimUp);
        UIGameplay.instance?.ShowQuests(
            !isStopped && ItemManager.isQuestAvailable && DecodeData.Get(SaveKeys.LEVEL) > FirstQuestLevel
        );
    }
}
