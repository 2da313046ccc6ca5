/*
 * Shows a free reward with its progress and claim button, and holds the claiming code shared by
 * single cards and the claim-all action. Both ClickClaim and ClaimAll pass ClaimAndShow to
 * FreeRewards as a callback, so claims are counted and goods granted only when that callback runs.
 * ClaimAndShow then combines everything granted into one popup.
 */
namespace Vantorix.Game;

/// <summary>A free reward in the shop's list.</summary>
public sealed class FreeRewardCard : Component
{
    public Text TitleText = null!;
    public Text AvailabilityText = null!;
    public Text ProgressText = null!;
    public Text ClaimButtonText = null!;
    public GoodsView Goods = null!;
    public Button ClaimButton = null!;
    public GameObject RedDot = null!;

    /// <summary>
    /// Null until Show runs; Refresh checks for this because Update can come earlier.
    /// </summary>
    ShopFreeReward? reward;

    public void Show(ShopFreeReward reward)
    {
        this.reward = reward;
        TitleText.Value = Localize(reward.TitleKey);
        Goods.Show(reward.Goods.Items);
        ClaimButton.Clicked.SetOnlyListener(() => ClickClaim(reward));
        Refresh();
    }

    /// <summary>
    /// Polls on every update, so the button, red dot and texts follow the reward's state without
    /// anyone having to notify the card.
    /// </summary>
    protected override void Update() => Refresh();

    void Refresh()
    {
        if (reward == null)
            return;
        bool isReady = reward.IsReady;
        ClaimButton.Interactable = isReady;
        RedDot.SetActive(isReady);
        ProgressText.Value = reward.ProgressText();
        AvailabilityText.Value = reward.AvailabilityText;
        ClaimButtonText.Value = reward.NextClaim() is { } claim
            ? Localize("free_today_part", claim.Number, claim.Total)
            : Localize("btn_watch");
    }

    static void ClickClaim(ShopFreeReward reward)
    {
        SoundManager.PlayClick();
        FreeRewardCounters.CountClick();
        if (FreeRewards.AreEnabled())
            FreeRewards.GrantIfEnabled(() => ClaimAndShow([reward]), reward.Place);
    }

    /// <summary>Claims all rewards that are ready and shows them together.</summary>
    public static void ClaimAll(IEnumerable<ShopFreeReward> rewards)
    {
        SoundManager.PlayClick();
        // The array fixes the set of rewards before the grant is requested, so the count passed on
        // matches what the callback claims. The length check also makes ready[0] valid.
        ShopFreeReward[] ready = [.. rewards.Where(static reward => reward.IsReady)];
        if (ready.Length > 0)
            FreeRewards.GrantIfEnabled(() => ClaimAndShow(ready), ready[0].Place, ready.Length);
    }

    /// <summary>
    /// Needs at least one reward, since rewards[0] is read when nothing was granted; both callers
    /// ensure this.
    /// </summary>
    static void ClaimAndShow(IReadOnlyList<ShopFreeReward> rewards)
    {
        RewardList granted = new();
        foreach (ShopFreeReward reward in rewards)
        {
            if (MakeClaims(reward))
                granted.AppendAll(GrantGoods(reward));
        }
        // If no goods came out, a toast reports the progress of the first reward only. NextClaim
        // names the claim still to come, hence the minus one: when claim 2 of 4 is next, the toast
        // says 1 of 4.
        if (granted.Ids.Count > 0)
            RewardPopup.Instance.Show(granted);
        else if (rewards[0].NextClaim() is { } next)
            ToastManager.Instance.Show(Localize("free_today_part_taken", next.Number - 1, next.Total));
    }

    /// <summary>
    /// Makes claims until the reward is granted, or until the player has to wait for the next claim. Returns whether it
    /// is granted.
    /// </summary>
    static bool MakeClaims(ShopFreeReward reward)
    {
        // The first claim is made without checking IsReady again. A reward that takes 4 claims is
        // granted in one call if it stays ready in between, but a wait after the first claim ends
        // the loop with false. Each pass raises the daily count.
        do
        {
            FreeRewardCounters.CountTakenToday();
            if (reward.MakeClaim())
                return true;
        } while (reward.IsReady);
        return false;
    }

    static RewardList GrantGoods(ShopFreeReward reward)
    {
        RewardList rewards = reward.Goods.Grant(null, TransactionSource.WatchVideoInShop);
        if (ProfileChangeLog.IsEnabled)
            ProfileChangeLog.Instance.LogFreeShopGift(reward.Place, rewards);
        return rewards;
    }
}
