namespace Vantorix.Game;

/// <summary>The shop: gold, packs, items and crystals, for sale or free.</summary>
public sealed class DialogShop : SingletonPopup<DialogShop>
{
    public List<HangarTab> tabs = [];
    public CardShelf shelf = null!;
    public Button btnClose = null!;
    public Button btnVip = null!;
    public Button btnCards = null!;
    public Button btnBalance = null!;
    public GameObject notiVip = null!;
    public Image imgVip = null!;
    public Image imgVipProgress = null!;
    public Text txtVip = null!;
    public Text txtBalance = null!;

    Action? closed;
    ShopShelves.Tab shown;

    /// <summary>Opens a tab: 0 gold, 1 packs, 2 items, 3 crystals.</summary>
    public static void Show(int indexShow, bool overlay, Action? callback)
    {
        DialogShop shop = Instance;
        shop.shown = (ShopShelves.Tab)Math.Clamp(indexShow, 0, 3);
        shop.closed = callback;
        shop.Show(null, overlay, null);
    }

    /// <summary>Reopens the shop after the player has looked up the benefits of a new VIP level, for example.</summary>
    protected override Action Reopen
    {
        get
        {
            int page = (int)shown;
            return () => Show(page, true, null);
        }
    }

    protected override void Start()
    {
        btnClose.OnClick.Set(Hide);
        btnVip.OnClick.Set(GoVip);
        btnBalance.OnClick.Set(ShowBalanceNotice);
        btnCards.GameObject.SetActive(HomeEntries.Talents.IsOpen);
        btnCards.OnClick.Set(static () =>
        {
            SoundManager.PlayClick();
            UICards.Show();
        });
        for (int i = 0; i < tabs.Count; i++)
        {
            ShopShelves.Tab tab = (ShopShelves.Tab)i;
            tabs[i]
                .button.OnClick.Set(() =>
                {
                    SoundManager.PlayClick();
                    ShowTab(tab);
                });
        }
        // The cards are sold on top of this popup for the same money, so update it afterwards.
        GameObject.Add<RefreshWhenUncovered>().Look = RefreshAfterPopup;
        ShowTab(shown);
    }

    protected override void OnDestroy()
    {
        if (ItemManager.isHome)
            HomeController.Instance.CheckShowAvatar(true);
        base.OnDestroy();
        Action? then = closed;
        closed = null;
        then?.Invoke();
    }

    void ShowTab(ShopShelves.Tab tab)
    {
        shown = tab;
        if (tab == BestSale.ShopTab)
            BestSale.MarkSeen();
        for (int i = 0; i < tabs.Count; i++)
            tabs[i].Show(i == (int)tab);
        shelf.Show(
            () =>
            {
                ShowBalanceAndVip();
                return ShopShelves.OffersIn(tab);
            },
            tab switch
            {
                ShopShelves.Tab.Gold when ShopGifts.HasGold => [ShopGifts.Gold],
                ShopShelves.Tab.Crystals => ShopGifts.Crystals,
                _ => [],
            },
            () => CrystalExchange.TradesIn(tab)
        );
    }

    protected override void Update()
    {
        for (int i = 0; i < tabs.Count; i++)
            tabs[i].notice.SetActive(HasRedDot((ShopShelves.Tab)i));
    }

    /// <summary>Returns whether something in the tab is free, or the big sale there has not been seen yet.</summary>
    static bool HasRedDot(ShopShelves.Tab tab) =>
        (tab == ShopShelves.Tab.Gold && ShopGifts.IsGoldReady)
        || (tab == ShopShelves.Tab.Crystals && ShopGifts.ReadyCrystals > 0)
        || (BestSale.IsNew && tab == BestSale.ShopTab);

    /// <summary>The balance decides which offers the player can pay for, so update them if it has changed.</summary>
    void RefreshAfterPopup()
    {
        string previousBalance = txtBalance.Value;
        ShowBalanceAndVip();
        if (txtBalance.Value != previousBalance)
            shelf.Fill();
    }

    void ShowBalanceAndVip()
    {
        txtBalance.Value = Localize("store_purse", PlayMoney.Text(PlayMoney.Balance));
        notiVip.SetActive(VipLevels.HasUnclaimedGift);
        int level = DecodeData.Get(SaveKeys.VIP);
        int points = DecodeData.Get(SaveKeys.VIP_POINT);
        imgVip.Sprite = Sprite.Load("icons/vip-" + level);
        int needed = ItemManager.PointsForVipLevel(level + 1);
        imgVipProgress.Fill = needed == 0 ? 1 : (float)points / needed;
        txtVip.Value =
            needed == 0 ? Localize("title_max") : Localize("msg_need_x_vip_point_for_vip", needed - points, level + 1);
    }

    static void ShowBalanceNotice()
    {
        SoundManager.PlayClick();
        ToastManager.instance.Show(
            Localize("store_purse_short", PlayMoney.Text(PlayMoney.Balance), PlayMoney.DailyText)
        );
    }

    void GoVip() => VipController.Enter(this, Reopen);
}
