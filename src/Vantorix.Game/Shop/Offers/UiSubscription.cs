namespace Vantorix.Game;

/// <summary>Offers a subscription: what it pays now and every day. The arrows lead to the others.</summary>
public sealed class UiSubscription : SingletonPopup<UiSubscription>
{
    public Text txtTitle = null!, txtAbout = null!, txtDays = null!, txtPrice = null!, txtNow = null!, txtDaily = null!;
    public GoodsView atOnce = null!, daily = null!;
    public Button btnBuy = null!, btnNext = null!, btnBack = null!, btnClose = null!;

    SubscriptionState kind;
    Action? closed;

    public static void Show(SubscriptionState kind, Action? callback)
    {
        if (kind == SubscriptionState.Nothing)
        {
            callback?.Invoke();
            return;
        }
        UiSubscription popup = Instance;
        (popup.kind, popup.closed) = (kind, callback);
        popup.Show(null, true, null);
    }

    protected override void Start()
    {
        btnClose.OnClick.Set(Hide);
        AnalysticManager.Instance.OfferShown("Subscription", ClientSubscriptionManager.Products[kind]);
        btnNext.OnClick.Set(() => Turn(1));
        btnBack.OnClick.Set(() => Turn(-1));
        btnBuy.OnClick.Set(() => InAppManager.Buy(ClientSubscriptionManager.Products[kind], result =>
        {
            if (result.success && this.IsAlive())
                Hide();
        }));
        Fill();
    }

    void Turn(int by)
    {
        SoundManager.instance.PlaySoundUI(GAMESTATE.SOUND_CLICK);
        int count = ClientSubscriptionManager.Products.Count;
        kind = (SubscriptionState)(((int)kind - 1 + by + count) % count + 1);
        Fill();
    }

    void Fill()
    {
        Product product = ProductCatalog.Find(ClientSubscriptionManager.Products[kind])!;
        PackGoods now = ClientSubscriptionManager.AtOnce(kind), each = ClientSubscriptionManager.Daily(kind);
        txtTitle.Value = product.Goods.Title;
        txtAbout.Value = product.Goods.About;
        txtDays.Value = Say(ClientSubscriptionManager.IsActive(kind) ? "sub_days_left" : "sub_days",
            ClientSubscriptionManager.IsActive(kind) ? ClientSubscriptionManager.DaysLeft(kind) : ClientSubscriptionManager.DaysOf(kind));
        txtPrice.Value = product.PriceText;
        txtNow.GameObject.SetActive(now.Goods.Count > 0);
        txtDaily.GameObject.SetActive(each.Goods.Count > 0);
        atOnce.Show(now.Goods);
        daily.Show(each.Goods);
        btnBuy.Interactable = !ClientSubscriptionManager.IsActive(kind);
    }

    public override void Hide()
    {
        if (!IsShowed)
            return;
        ItemManager.SetCountShowSub((int)kind, ItemManager.GetCountShowSub((int)kind) + 1);
        Action? then = closed;
        closed = null;
        Hide(then);
    }
}
