namespace Vantorix.Game;

/// <summary>The shop: gold, packs, items and crystals, for sale or free.</summary>
public sealed class ShopPopup : SingletonPopup<ShopPopup>
{
    public List<HangarTab> Tabs = [];
    public ProductList Shelf = null!;
    public Button CloseButton = null!;
    public Button VipButton = null!;
    public Button TalentCardsButton = null!;
    public Button BalanceButton = null!;
    public GameObject VipRedDot = null!;
    public Image VipIcon = null!;
    public Image VipProgressBar = null!;
    public Text MissingVipPointsText = null!;
    public Text BalanceText = null!;

    ShopContents.Tab selectedTab;

    public static void Show(ShopContents.Tab tab)
    {
        ShopPopup shop = Instance;
        shop.selectedTab = tab;
        shop.ShowOnTop();
    }

    /// <summary>Reopens the shop after the player has looked up the benefits of a new VIP level, for example.</summary>
    protected override Action Reopen
    {
        get
        {
            ShopContents.Tab tab = selectedTab;
            return () => Show(tab);
        }
    }

    protected override void Start()
    {
        CloseButton.Clicked.SetOnlyListener(Hide);
        VipButton.Clicked.SetOnlyListener(OpenVipScreen);
        BalanceButton.Clicked.SetOnlyListener(ExplainBalance);
        TalentCardsButton.GameObject.SetActive(HomeEntries.Talents.IsUnlocked);
        TalentCardsButton.Clicked.SetOnlyListener(static () =>
        {
            SoundManager.PlayClick();
            TalentCardsPopup.Show();
        });
        for (int i = 0; i < Tabs.Count; i++)
        {
            ShopContents.Tab tab = (ShopContents.Tab)i;
            Tabs[i]
                .Button.Clicked.SetOnlyListener(() =>
                {
                    SoundManager.PlayClick();
                    ShowTab(tab);
                });
        }
        // The cards are sold on top of this popup for the same money, so update it afterwards.
        GameObject.Add<RefreshWhenUncovered>().Refresh = RefreshAfterPopup;
        ShowTab(selectedTab);
    }

    protected override void OnDestroy()
    {
        if (OpenScreens.IsHomeOpen)
            HomeScreen.Instance.SetAvatarVisible(true);
        base.OnDestroy();
    }

    void ShowTab(ShopContents.Tab tab)
    {
        selectedTab = tab;
        if (tab == BestSale.ShopTab)
            BestSale.MarkSeen();
        for (int i = 0; i < Tabs.Count; i++)
            Tabs[i].SetOpen(i == (int)tab);
        IReadOnlyList<ShopFreeReward> freeRewards = tab switch
        {
            ShopContents.Tab.Gold when ShopFreeRewards.IsFreeGoldEnabled => [ShopFreeRewards.GoldReward],
            ShopContents.Tab.Crystals => ShopFreeRewards.CrystalRewards,
            _ => [],
        };
        Shelf.Show(GetOffersAndRefreshBalance, freeRewards, () => CrystalExchange.GetTrades(tab));

        // The shelf asks for its offers again after each purchase, which also changes the balance.
        IEnumerable<ShopOffer> GetOffersAndRefreshBalance()
        {
            ShowBalanceAndVip();
            return ShopContents.GetOffers(tab);
        }
    }

    protected override void Update()
    {
        for (int i = 0; i < Tabs.Count; i++)
            Tabs[i].RedDot.SetActive(HasRedDot((ShopContents.Tab)i));
    }

    /// <summary>Returns whether something in the tab is free, or the best sale there has not been seen yet.</summary>
    static bool HasRedDot(ShopContents.Tab tab) =>
        (tab == ShopContents.Tab.Gold && ShopFreeRewards.IsGoldReady)
        || (tab == ShopContents.Tab.Crystals && ShopFreeRewards.ReadyCrystalRewardCount > 0)
        || (BestSale.IsUnseen && tab == BestSale.ShopTab);

    /// <summary>The balance decides which offers the player can pay for, so update them if it has changed.</summary>
    void RefreshAfterPopup()
    {
        string previousBalance = BalanceText.Value;
        ShowBalanceAndVip();
        if (BalanceText.Value != previousBalance)
            Shelf.Refresh();
    }

    void ShowBalanceAndVip()
    {
        BalanceText.Value = Localize("store_purse", PlayMoney.FormatAmount(PlayMoney.Balance));
        VipRedDot.SetActive(VipGifts.HasUnclaimedGift);
        int level = ProtectedData.Get(SaveKeys.VipLevel);
        int points = ProtectedData.Get(SaveKeys.VipPoints);
        VipIcon.Sprite = Sprite.Load("icons/vip-" + level);
        int needed = VipStatus.GetPointsForLevel(level + 1);
        VipProgressBar.Fill = needed == 0 ? 1 : (float)points / needed;
        MissingVipPointsText.Value =
            needed == 0 ? Localize("title_max") : Localize("msg_need_x_vip_point_for_vip", needed - points, level + 1);
    }

    static void ExplainBalance()
    {
        SoundManager.PlayClick();
        ToastManager.Instance.Show(
            Localize("store_purse_short", PlayMoney.FormatAmount(PlayMoney.Balance), PlayMoney.DailyAmountText)
        );
    }

    void OpenVipScreen() => VipScreen.OpenFromPopup(this, Reopen);
}
