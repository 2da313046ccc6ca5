/*
 * Sells subscriptions one at a time, with kind as the state that all parts share. Show sets kind
 * and the callback before the popup opens, because Start already reads kind for the analytics
 * report and for Fill. The arrows change kind and call Fill again, which redraws the texts, goods,
 * benefits and buttons. A successful purchase closes the popup through Hide, which also counts the
 * showing and hands over the callback.
 */
namespace Vantorix.Game;

/// <summary>
/// Offers a subscription and shows its goods: at once, per day and in total. The arrows lead to the other
/// subscriptions.
/// </summary>
public sealed class UiSubscription : SingletonPopup<UiSubscription>
{
    public Text txtTitle = null!;
    public Text txtAbout = null!;
    public Text txtDays = null!;
    public Text txtPrice = null!;
    public Text txtNow = null!;
    public Text txtDaily = null!;
    public Text txtWhole = null!;
    public Text txtBenefits = null!;
    public UIRect benefits = null!;
    public GameObject activeLabel = null!;
    public GoodsView atOnce = null!;
    public GoodsView daily = null!;
    public GoodsView whole = null!;
    public Button btnBuy = null!;
    public Button btnNext = null!;
    public Button btnBack = null!;
    public Button btnClose = null!;

    SubscriptionState kind;
    Action? closed;

    public static void Show(SubscriptionState kind, Action? callback)
    {
        // Nothing has no page here, so the callback runs at once and the caller's flow continues.
        if (kind == SubscriptionState.Nothing)
        {
            callback?.Invoke();
            return;
        }
        UiSubscription popup = Instance;
        popup.kind = kind;
        popup.closed = callback;
        popup.ShowOnTop();
    }

    protected override void Start()
    {
        btnClose.OnClick.Set(Hide);
        AnalyticsManager.Instance.OfferShown("Subscription", ClientSubscriptionManager.Products[kind]);
        btnNext.OnClick.Set(() => SwitchSubscription(1));
        btnBack.OnClick.Set(() => SwitchSubscription(-1));
        // The handler reads kind when it is clicked, so it buys the subscription that the arrows
        // have led to.
        btnBuy.OnClick.Set(() =>
            InAppManager.Buy(
                ClientSubscriptionManager.Products[kind],
                result =>
                {
                    // A failed purchase leaves the popup open for another try. The result may also
                    // arrive after the popup is gone.
                    if (result.success && this.IsAlive())
                        Hide();
                }
            )
        );
        Fill();
    }

    /// <param name="step">1 for the next subscription, -1 for the previous one.</param>
    void SwitchSubscription(int step)
    {
        SoundManager.PlayClick();
        // Adding count keeps the index from going negative on the way back. With 3 subscriptions,
        // going back from 1 gives (1 - 1 - 1 + 3) % 3 = 2, which is value 3. This relies on the
        // values running from 1 to count without gaps.
        int count = ClientSubscriptionManager.Products.Count;
        // The values of the subscriptions start with 1.
        int index = ((int)kind - 1 + step + count) % count;
        kind = (SubscriptionState)(index + 1);
        Fill();
    }

    void Fill()
    {
        Product product = ProductCatalog.Find(ClientSubscriptionManager.Products[kind])!;
        PackGoods initialGoods = ClientSubscriptionManager.InitialGoods(kind);
        PackGoods dailyGoods = ClientSubscriptionManager.DailyGoods(kind);
        txtTitle.Value = product.Goods.Title;
        txtAbout.Value = product.Goods.About;
        bool isActive = ClientSubscriptionManager.IsActive(kind);
        txtDays.Value = isActive
            ? Localize("sub_days_left", ClientSubscriptionManager.DaysLeft(kind))
            : Localize("sub_days", ClientSubscriptionManager.DaysOf(kind));
        PlainPrice.Show(txtPrice, product);
        // The captions of empty goods lists are hidden, so that no heading stands above nothing.
        txtNow.GameObject.SetActive(initialGoods.Goods.Count > 0);
        txtDaily.GameObject.SetActive(dailyGoods.Goods.Count > 0);
        atOnce.Show(initialGoods.Goods);
        daily.Show(dailyGoods.Goods);
        txtWhole.GameObject.SetActive(dailyGoods.Goods.Count > 0);
        whole.Show(ClientSubscriptionManager.TotalGoods(kind).Goods);
        ShowBenefits([.. ClientSubscriptionManager.BenefitsOf(kind)], hasGoods: initialGoods.Goods.Count > 0);
        btnBuy.GameObject.SetActive(!isActive);
        activeLabel.SetActive(isActive);
    }

    /// <summary>A subscription without goods uses their space for its benefits.</summary>
    void ShowBenefits(string[] lines, bool hasGoods)
    {
        const float HeightBelowGoods = 84;
        const float YBelowGoods = -250;
        const float YWithoutGoods = 60;
        const float LineHeightWithoutGoods = 120;
        benefits.GameObject.SetActive(lines.Length > 0);
        // Below goods the height is fixed. Without goods it grows with the text: 3 benefits take 3
        // * 120 = 360.
        benefits.SizeDelta = benefits.SizeDelta with
        {
            Y = hasGoods ? HeightBelowGoods : lines.Length * LineHeightWithoutGoods,
        };
        benefits.AnchoredPosition = new Vector2(0, hasGoods ? YBelowGoods : YWithoutGoods);
        txtBenefits.Value = hasGoods ? string.Join("\n", lines) : string.Join("\n\n", lines);
    }

    public override void Hide()
    {
        if (!IsShowed)
            return;
        // Counts the subscription on display at closing, which the arrows may have changed since
        // Show. The check above keeps a second Hide from counting again.
        ItemManager.SetCountShowSub((int)kind, ItemManager.GetCountShowSub((int)kind) + 1);
        Action? then = closed;
        // Cleared before closing, so that the callback is handed over only once.
        closed = null;
        Hide(then);
    }
}
