/*
 * Presents one Offer, sells it and tells the caller when the popup closes. Show stores the offer
 * and the callback, fills the view and opens it; Buy passes the result of the purchase to
 * AfterBuying. Declining, buying and running out of time all go through Hide, which hands over the
 * callback. TimeText also serves the countdowns of other popups.
 */
using System.Globalization;

namespace Vantorix.Game;

/// <summary>Shows a single offer. It closes when the player declines it or its countdown ends.</summary>
public sealed class UIOffer : SingletonPopup<UIOffer>
{
    public Text txtTitle = null!;
    public Text txtAbout = null!;
    public Text txtPrice = null!;
    public Text txtUsual = null!;
    public Text txtBadge = null!;
    public Text txtTime = null!;
    public Text txtVip = null!;
    public GameObject badge = null!;
    public GameObject clock = null!;
    public GoodsView goods = null!;
    public Button btnBuy = null!;
    public Button btnClose = null!;

    const int MaxDaysInHours = 3;

    Offer? offer;
    Action? closed;

    /// <summary><paramref name="closed"/> runs once, whatever the player does.</summary>
    public static void Show(Offer offer, Action? closed = null)
    {
        UIOffer popup = Instance;
        popup.offer = offer;
        popup.closed = closed;
        popup.Fill(offer);
        SoundManager.instance.PlaySoundUI(Sounds.SOUND_DAILY_START, isOneShot: true);
        AnalyticsManager.Instance.OfferShown("PopupSale", offer.Sku);
        popup.ShowOnTop();
    }

    protected override void Start()
    {
        btnClose.OnClick.Set(Hide);
        btnBuy.OnClick.Set(Buy);
    }

    void Fill(Offer offer)
    {
        PackGoods pack = offer.Product.Goods;
        txtTitle.Value = pack.Title;
        // The description appears only for a pack that has no goods to show.
        txtAbout.Value = pack.Goods.Count == 0 ? pack.About : "";
        PlainPrice.Show(txtPrice, offer.Product);
        txtVip.Value = "+" + Number(offer.Product.Dollars);
        badge.SetActive(offer.Badge != "");
        txtBadge.Value = offer.Badge;
        txtUsual.GameObject.SetActive(offer.Badge != "");
        txtUsual.Value = offer.UsualPrice;
        goods.Show(pack.Goods);
        clock.SetActive(offer.Ends != null);
    }

    protected override void Update()
    {
        // An offer without an end has no countdown and stays until the player closes it or buys.
        if (offer?.Ends is not { } ends || !IsShowed)
            return;
        TimeSpan left = ends - TrustedTime.Instance.Now;
        txtTime.Value = TimeText(left);
        // An open UIStoreCard delays the closing, and the countdown stays at 00:00:00 until then.
        if (left <= TimeSpan.Zero && !UIStoreCard.hasInstance)
            Hide();
    }

    /// <summary>
    /// Formats the remaining time in hours, even beyond a day. More than three days are shown in days.
    /// </summary>
    public static string TimeText(TimeSpan left)
    {
        if (left <= TimeSpan.Zero)
            return "00:00:00";
        // Exactly 3 days still give 72:00:00. Anything longer is cut to whole days, so 3 days and
        // 20 hours show 3.
        if (left.TotalDays > MaxDaysInHours)
            return Localize("txt_event_day", (int)left.TotalDays);
        // TotalHours includes the days, unlike Hours: 2 days and 5 hours give 53.
        int hours = (int)left.TotalHours;
        return string.Create(CultureInfo.InvariantCulture, $"{hours:D2}:{left.Minutes:D2}:{left.Seconds:D2}");
    }

    void Buy()
    {
        SoundManager.PlayClick();
        // The offer is captured here, because the field may hold another one by the time the
        // result arrives.
        if (offer is { } shownOffer)
            InAppManager.Buy(shownOffer.Sku, result => AfterBuying(shownOffer, result));
    }

    void AfterBuying(Offer boughtOffer, PurchaseCallBack result)
    {
        if (!result.success)
            return;
        // Runs even if the popup is gone by now, since the purchase has succeeded either way. Only
        // the closing depends on the popup.
        boughtOffer.Bought?.Invoke();
        AnalyticsManager.Instance.ClickBuyAfterShowPopup(boughtOffer.Sku);
        if (this.IsAlive())
            Hide();
    }

    public override void Hide()
    {
        if (!IsShowed)
            return;
        // Taking the callback out of the field first means that a second Hide finds null and
        // cannot run it again.
        Action? then = closed;
        closed = null;
        Hide(then);
    }
}
