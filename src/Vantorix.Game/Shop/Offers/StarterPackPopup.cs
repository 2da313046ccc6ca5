/*
 * Displays the state that StarterPack keeps in the save data, and passes purchases and claims on.
 * Start wires the buttons, then Refresh fills the view and runs again after a purchase, a claim or
 * the end of the discount. Update drives the countdown and detects that end.
 */
namespace Vantorix.Game;

/// <summary>Shows what the starter pack contains on each of its three days.</summary>
public sealed class StarterPackPopup : SingletonPopup<StarterPackPopup>
{
    public List<GoodsView> DailyGoods = [];
    public List<Transform> ClaimedMarks = [];
    public Text PriceText = null!;
    public Text UsualPriceText = null!;
    public Text CountdownText = null!;
    public Text ComeBackTomorrowText = null!;
    public Button BuyButton = null!;
    public Button ClaimButton = null!;
    public Button CloseButton = null!;

    bool isDiscountShown;

    public static void Show()
    {
        if (StarterPack.IsOffered)
            Instance.ShowOnTop();
    }

    /// <summary>
    /// Reading CurrentSku in here starts the five-hour discount if the player has not seen the pack
    /// before.
    /// </summary>
    protected override void Start()
    {
        CloseButton.Clicked.SetOnlyListener(Hide);
        // The SKU is read at the click, so a click after the discount has ended buys at the usual
        // price.
        BuyButton.Clicked.SetOnlyListener(() => ProductStore.Buy(StarterPack.CurrentSku, _ => Refresh()));
        ClaimButton.Clicked.SetOnlyListener(() =>
        {
            StarterPack.ClaimNextDay();
            Refresh();
        });
        // The statistics know the pack under this misspelt name.
        AnalyticsManager.Instance.Purchases.ReportShopOffer("StaterPack", StarterPack.CurrentSku);
        GameObject.Add<RefreshWhenUncovered>().Refresh = Refresh;
        Refresh();
    }

    void Refresh()
    {
        if (!this.Exists())
            return;
        // DailyGoods needs an entry for each mark. With ClaimedDays at 2, days 0 and 1 are marked
        // and day 2 is not.
        for (int day = 0; day < ClaimedMarks.Count; day++)
        {
            bool isClaimed = day < StarterPack.ClaimedDays;
            DailyGoods[day].Show(StarterPack.GetGoods(day).Items, isClaimed);
            ClaimedMarks[day].GameObject.SetActive(isClaimed);
        }
        BuyButton.GameObject.SetActive(!StarterPack.IsBought);
        ClaimButton.GameObject.SetActive(StarterPack.CanClaim);
        // Visible after part 1 or 2 until the next can be claimed; hidden once all three are.
        ComeBackTomorrowText.GameObject.SetActive(
            StarterPack.IsBought && !StarterPack.CanClaim && StarterPack.ClaimedDays < StarterPack.DayCount
        );
        PlainPrice.Show(PriceText, ProductStore.GetProduct(StarterPack.CurrentSku));
        UsualPriceText.GameObject.SetActive(StarterPack.IsDiscounted);
        UsualPriceText.Value = ProductStore.GetPriceText(StarterPack.UsualSku);
    }

    protected override void Update()
    {
        TimeSpan left = StarterPack.DiscountEnd - TrustedTime.Instance.Now;
        bool isDiscounted = !StarterPack.IsBought && left > TimeSpan.Zero;
        CountdownText.Value = isDiscounted ? OfferPopup.FormatTimeLeft(left) : "";
        // At the end of the discount, the prices change.
        if (isDiscountShown && !isDiscounted)
            Refresh();
        // Kept for the next update, so that only the change from running to ended refreshes the
        // prices.
        isDiscountShown = isDiscounted;
    }
}
