/*
 * Shows one free reward and passes its claims to FreeGifts. Show binds a gift, and Update then
 * reads its state again each frame, so the waiting time and the button follow the clock. A click,
 * or ClaimAll for several gifts, hands the Claim iterator to FreeGifts.Give. That iterator counts
 * claims through gift.Watched, grants the goods of completed gifts and shows them together.
 */
using System.Collections;

namespace Vantorix.Game;

/// <summary>A free reward in the shop's list.</summary>
public sealed class ShopVideo : Component
{
    public Text txtTitle = null!;
    public Text txtWait = null!;
    public Text txtProgress = null!;
    public Text txtWatch = null!;
    public GoodsView goods = null!;
    public Button btnWatch = null!;
    public GameObject noti = null!;

    ShopGift? gift;

    public void Show(ShopGift gift)
    {
        this.gift = gift;
        txtTitle.Value = Localize(gift.Title);
        goods.Show(gift.Goods.Goods);
        btnWatch.OnClick.Set(() => Watch(gift));
        Refresh();
    }

    protected override void Update() => Refresh();

    void Refresh()
    {
        // Update can run before Show has set a gift.
        if (gift == null)
            return;
        bool isReady = gift.IsReady;
        btnWatch.Interactable = isReady;
        noti.SetActive(isReady);
        txtProgress.Value = gift.Progress();
        txtWait.Value = gift.AvailabilityText;
        txtWatch.Value = gift.Step() is { } step ? Localize("free_part", step.Next, step.Of) : Localize("btn_watch");
    }

    static void Watch(ShopGift gift)
    {
        SoundManager.PlayClick();
        ItemManager.CountClickVideoReward();
        if (FreeGifts.AreOpen())
            FreeGifts.Give(Claim([gift]), gift.Place);
    }

    /// <summary>Claims all rewards that are ready and shows them together.</summary>
    public static void ClaimAll(IEnumerable<ShopGift> gifts)
    {
        SoundManager.PlayClick();
        // Copied into an array because claiming changes IsReady, which a lazy query would evaluate
        // again.
        ShopGift[] ready = [.. gifts.Where(static gift => gift.IsReady)];
        if (ready.Length > 0)
            FreeGifts.Give(Claim(ready), ready[0].Place, ready.Length);
    }

    /// <summary>
    /// As an iterator, this claims nothing when called, only once the enumerator is advanced.
    /// </summary>
    static IEnumerator Claim(IReadOnlyList<ShopGift> gifts)
    {
        RewardList all = new();
        foreach (ShopGift gift in gifts)
            all.Add(Claim(gift));
        // Without a grant, Step already points to the next claim, so after the first of three it
        // is 2 and the message says 1.
        if (all.Ids.Count > 0)
            UIRewardAll.instance.Show(all);
        else if (gifts[0].Step() is { } step)
            ToastManager.instance.Show(Localize("free_part_taken", step.Next - 1, step.Of));
        yield break;
    }

    /// <summary>
    /// Makes all claims that the reward takes at once, unless there is a pause between them. Returns null if it needs
    /// more.
    /// </summary>
    static RewardList? Claim(ShopGift gift)
    {
        bool isPaid;
        // Watched counts before IsReady is checked: a pack of three claims without a pause loops
        // three times, while a new pause ends the loop unpaid.
        do
        {
            ItemManager.AddDailyVideoWatched();
            isPaid = gift.Watched();
        } while (!isPaid && gift.IsReady);
        if (!isPaid)
            return null;
        RewardList rewards = gift.Goods.Grant(null, TransactionSource.WatchVideoInShop);
        if (UpdateProfileBehaviour.ENABLED)
            UpdateProfileBehaviour.instance.OnWatchedInShop(gift.Place, rewards);
        return rewards;
    }
}
