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
        reward = gift;
        TitleText.Value = Localize(gift.TitleKey);
        Goods.Show(gift.Goods.Items);
        ClaimButton.Clicked.SetOnlyListener(() => ClickClaim(gift));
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
        ClaimButtonText.Value = reward.NextClaim() is { } claim
            ? Localize("free_part", claim.Next, claim.Of)
            : Localize("btn_watch");
    }

    static void ClickClaim(ShopFreeReward gift)
    {
        SoundManager.PlayClick();
        FreeRewardCounters.CountClick();
        if (FreeRewards.AreEnabled())
            FreeRewards.GrantIfEnabled(Claim([gift]), gift.Place);
    }

    /// <summary>Claims all rewards that are ready and shows them together.</summary>
    public static void ClaimAll(IEnumerable<ShopFreeReward> gifts)
    {
        SoundManager.PlayClick();
        ShopFreeReward[] readyGifts = [.. gifts.Where(static gift => gift.IsReady)];
        if (readyGifts.Length > 0)
            FreeRewards.GrantIfEnabled(Claim(readyGifts), readyGifts[0].Place, readyGifts.Length);
    }

    static IEnumerator Claim(IReadOnlyList<ShopFreeReward> gifts)
    {
        RewardList all = new();
        foreach (ShopFreeReward gift in gifts)
            all.AppendAll(Claim(gift));
        if (all.Ids.Count > 0)
            RewardPopup.Instance.Show(all);
        else if (gifts[0].NextClaim() is { } claim)
            ToastManager.Instance.Show(Localize("free_part_taken", claim.Next - 1, claim.Of));
        yield break;
    }

    /// <summary>
    /// Makes as many claims as the reward takes, until there is a pause. Returns null if it takes more.
    /// </summary>
    static RewardList? Claim(ShopFreeReward gift)
    {
        bool isGranted;
        do
        {
            FreeRewardCounters.CountTakenToday();
            isGranted = gift.CountClaim();
        } while (!isGranted && gift.IsReady);
        if (!isGranted)
            return null;
        RewardList rewards = gift.Goods.Grant(null, TransactionSource.WatchVideoInShop);
        if (ProfileChangeLog.IsEnabled)
            ProfileChangeLog.Instance.LogFreeShopGift(gift.Place, rewards);
        return rewards;
    }
}
