/*
 * Presents the starter pack day by day and lets the player buy it or claim a day. Show either runs
 * the callback at once, when the pack is not offered, or stores it in closed for Hide to pass on.
 * SetInfo redraws everything from StarterPack, and runs at the start, after a purchase attempt,
 * after a claim and through RefreshWhenUncovered. Update handles only the countdown, and calls
 * SetInfo when the cheap price ends.
 */
namespace Vantorix.Game;

/// <summary>Shows what the starter pack contains on each of its three days.</summary>
public sealed class UIStarterPack3Day : SingletonPopup<UIStarterPack3Day>
{
    public List<GoodsView> days = [];
    public List<Transform> done = [];
    public Text txtPrice = null!;
    public Text txtUsual = null!;
    public Text txtTime = null!;
    public Text textComeback = null!;
    public Button btnBuy = null!;
    public Button btnClaim = null!;
    public Button btnClose = null!;

    Action? closed;

    public static void Show(Action? callback = null)
    {
        if (!StarterPack.IsOffered)
        {
            callback?.Invoke();
            return;
        }
        UIStarterPack3Day popup = Instance;
        popup.closed = callback;
        popup.ShowOnTop();
    }

    protected override void Start()
    {
        btnClose.OnClick.Set(Hide);
        btnBuy.OnClick.Set(() => InAppManager.Buy(StarterPack.Sku, _ => SetInfo()));
        btnClaim.OnClick.Set(() =>
        {
            StarterPack.ClaimDay();
            SetInfo();
        });
        AnalyticsManager.Instance.OfferShown("StaterPack", StarterPack.Sku);
        GameObject.Add<RefreshWhenUncovered>().Look = SetInfo;
        SetInfo();
    }

    void SetInfo()
    {
        // The store can answer after this popup is gone, and the purchase callback leads here.
        if (!this.IsAlive())
            return;
        for (int day = 0; day < done.Count; day++)
        {
            // Claimed is a count and day starts at 0: with 1 claimed, only day 0 is marked. The
            // loop runs over done, so days needs at least as many entries.
            bool isClaimed = day < StarterPack.Claimed;
            days[day].Show(StarterPack.GoodsOf(day).Goods, isClaimed);
            done[day].GameObject.SetActive(isClaimed);
        }
        btnBuy.GameObject.SetActive(!StarterPack.IsBought);
        btnClaim.GameObject.SetActive(StarterPack.CanClaim);
        textComeback.GameObject.SetActive(
            StarterPack.IsBought && !StarterPack.CanClaim && StarterPack.Claimed < StarterPack.Days
        );
        PlainPrice.Show(txtPrice, InAppManager.GetProduct(StarterPack.Sku));
        txtUsual.GameObject.SetActive(StarterPack.IsCheap);
        txtUsual.Value = InAppManager.GetPrice(StarterPack.UsualSku);
    }

    protected override void Update()
    {
        TimeSpan left = StarterPack.CheapUntil - TrustedTime.Instance.Now;
        // The text of the previous frame serves as the memory of whether the price was cheap, so
        // SetInfo runs once at the change and not in each frame.
        bool wasCheap = txtTime.Value != "";
        bool isCheap = !StarterPack.IsBought && left > TimeSpan.Zero;
        txtTime.Value = isCheap ? UIOffer.TimeText(left) : "";
        if (wasCheap && !isCheap)
            SetInfo();
    }

    public override void Hide()
    {
        if (!IsShowed)
            return;
        Action? then = closed;
        closed = null;
        Hide(then);
    }
}
