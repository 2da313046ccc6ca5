using System.Collections;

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

    ShopFreeReward? reward;

    public void Show(ShopFreeReward gift)
    {
        this.reward = gift;
        TitleText.Value = Localize(gift.Title);
        Goods.Show(gift.Goods.Goods);
        ClaimButton.OnClick.SetOnlyListener(() => ClickClaim(gift));
        Refresh();
    }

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
        ClaimButtonText.Value = reward.NextClaim() is { } step
            ? Localize("free_part", step.Next, step.Of)
            : Localize("btn_watch");
    }

    static void ClickClaim(ShopFreeReward gift)
    {
        SoundManager.PlayClick();
        PlayerState.CountFreeRewardClick();
        if (FreeRewards.AreEnabled())
            FreeRewards.GrantIfEnabled(Claim([gift]), gift.Place);
    }

    /// <summary>Claims all rewards that are ready and shows them together.</summary>
    public static void ClaimAll(IEnumerable<ShopFreeReward> gifts)
    {
        SoundManager.PlayClick();
        ShopFreeReward[] ready = [.. gifts.Where(static gift => gift.IsReady)];
        if (ready.Length > 0)
            FreeRewards.GrantIfEnabled(Claim(ready), ready[0].Place, ready.Length);
    }

    static IEnumerator Claim(IReadOnlyList<ShopFreeReward> gifts)
    {
        RewardList all = new();
        foreach (ShopFreeReward gift in gifts)
            all.AppendAll(Claim(gift));
        if (all.Ids.Count > 0)
            RewardPopup.Instance.Show(all);
        else if (gifts[0].NextClaim() is { } step)
            ToastManager.Instance.Show(Localize("free_part_taken", step.Next - 1, step.Of));
        yield break;
    }

    /// <summary>
    /// Makes all claims that the reward takes at once, unless there is a pause between them. Returns null if it needs
    /// more.
    /// </summary>
    static RewardList? Claim(ShopFreeReward gift)
    {
        bool isPaid;
        do
        {
            PlayerState.CountFreeRewardToday();
            isPaid = gift.Watched();
        } while (!isPaid && gift.IsReady);
        if (!isPaid)
            return null;
        RewardList rewards = gift.Goods.Grant(null, TransactionSource.WatchVideoInShop);
        if (ProfileChangeLog.IsEnabled)
            ProfileChangeLog.Instance.LogFreeShopGift(gift.Place, rewards);
        return rewards;
    }
}
