namespace Vantorix.Game;

// The bar over the home screens, and the one that slides into a battle that stands still.
public partial class Wallet
{
    const float CountSeconds = 0.9f;

    public Text? txtGold, txtCrystal, txtEnergy;
    public Button? btnGold, btnCrystal, btnEnergy;

    /// <summary>The shop's pages that the two buttons open.</summary>
    public int idShowGold, idShowCrystal = 3;

    public GameObject? labelCrystalSale, txtSync;

    /// <summary>This is the bar of a battle.</summary>
    public bool inGame;

    /// <summary>It takes no friends' notices.</summary>
    public bool InvitePvP;

    /// <summary>It does not load the totals when it is switched on.</summary>
    public bool notUpdate;

    /// <summary>The numbers as last shown: they count up to a gain instead of jumping.</summary>
    float shownGold, shownCrystal;

    bool isStale;

    /// <summary>Where its total stands in the bar; none for what is not there.</summary>
    public static Transform? PlaceOf(TypeRewardAll id) => !instanceExists ? null : (id switch
    {
        TypeRewardAll.GOLD => Instance.btnGold,
        TypeRewardAll.CRYSTAL => Instance.btnCrystal,
        TypeRewardAll.ENERGY => Instance.btnEnergy,
        _ => null,
    })?.Transform.Find("Icon");

    /// <summary>The sign of a best sale is on the crystal button.</summary>
    public static bool ShowsCrystalSale => instanceExists && Instance.labelCrystalSale is { ActiveSelf: true };

    protected override void Wake() => SetInstance(this);

    protected override void OnEnable()
    {
        if (!notUpdate)
            Reload();
        (shownGold, shownCrystal) = (gold, crystal);
        ShowTotals();
        btnGold?.OnClick.Set(ClickGold);
        btnCrystal?.OnClick.Set(ClickCrystal);
        btnEnergy?.OnClick.Set(ClickEnergy);
        if (DecodeData.Get(GAMESTATE.LEVEL) < LevelOfShop)
            HidePlusSigns();
        labelCrystalSale?.SetActive(false);
        if (btnGold != null)
            ShowSaleLabel();
    }

    /// <summary>Nothing promises what is not to be had yet.</summary>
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
        ShowNews();
        LiftQuestion();
        if (inGame)
            SlideWithBattle();
        else
            CheckReminders();
    }

    protected override void OnDestroy() => UnsubscribeFromFriends();

    /// <summary>Another feature has written the stored total.</summary>
    public static void UpdateUI()
    {
        Reload();
        Refresh();
    }

    /// <summary>The bar shows what has changed as soon as it may.</summary>
    public static void Refresh()
    {
        if (instanceExists)
            Instance.isStale = true;
    }

    /// <summary>New totals wait until the player has seen what was given and claims it. The bar of a battle counts only where he can see it.</summary>
    void ShowNews()
    {
        if (!isStale || (inGame && !move) || WheelFace.IsAnyTurning || ChestReveal.IsAnyOpening || (UIRewardAll.hasInstance && UIRewardAll.instance.HoldsTopBar))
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
        Tween.Value(from, to, from == to ? 0 : CountSeconds, value =>
        {
            remember(value);
            text.Value = Number(MathF.Round(value));
        }, text.GameObject).Ease(Ease.OutCubic).Unscaled().OnComplete(() =>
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
        if (TakesClick())
            PopupBonusEnergy.Show();
    }

    void OpenShop(int page)
    {
        if (!TakesClick())
            return;
        if (HomeController.instanceExists)
            HomeController.Instance.CheckShowAvatar(false);
        DialogShop.Show(page, true, null);
    }

    /// <summary>Beginners have no shop yet, and nobody is led away from what is going on.</summary>
    static bool TakesClick()
    {
        if (Instance.inGame || GAMESTATE.isWaiting || DecodeData.Get(GAMESTATE.LEVEL) < LevelOfShop)
            return false;
        SoundManager.instance.PlaySoundUI(GAMESTATE.SOUND_CLICK);
        bool spins = ItemManager.isSpinChest && HomeController.instanceExists && (HomeController.Instance.isSpinning || HomeController.Instance.isOpenChest);
        return !(UIPVPRanking.isJumpingRank || ItemManager.isFrozenChest || ItemManager.isShowRetryBooster || ItemManager.isShowRate || !ItemManager.allowClickShop
            || spins || ItemManager.isTutorial);
    }

    const int LevelOfShop = 5, LevelOfQuests = 10;

    public Animator? anim;
    public string strAnimUp = "TopBarUp", strAnimDown = "TopBarDown";

    bool move;

    /// <summary>Whatever stands at the upper edge gives way to the bar.</summary>
    public static bool BattleRests => ItemManager.isPause
        || !ShipDeath.IsPlaying && GameManager.state is not (GameManager.State.Playing or GameManager.State.StartGame or GameManager.State.WaitWin);

    /// <summary>It comes when the battle stands still and goes when it moves on.</summary>
    void SlideWithBattle()
    {
        if (GameManager.levelScene == 0 || GameContext.Instance.isTutorial)
            return;
        // Who has fallen watches his squad.
        if (SurvivalManager.Current is { Result: null })
            return;
        // A player's card needs the whole height.
        bool rests = BattleRests, isWanted = rests && !UIPlayerCard.hasInstance;
        if (isWanted == move || (!rests && GameManager.state != GameManager.State.Playing))
            return;
        move = isWanted;
        anim?.Play(isWanted ? strAnimDown : strAnimUp);
        UIGameplay.instance?.ShowQuests(!rests && ItemManager.isQuestAvailable && DecodeData.Get(GAMESTATE.LEVEL) > LevelOfQuests);
    }
}
