using System.Collections;

namespace Vantorix.Game;

/// <summary>
/// A frozen gift that appears after some campaign levels. Everybody can open the first one, which contains an item as
/// well. The others count as free rewards, and can be opened only while these are available.
/// </summary>
public class FrozenGiftPanel : Component
{
    /// <summary>Campaign levels after which a gift appears.</summary>
    public static readonly int[] Levels = [3, 10, 16, 24, 36, 48, 60, 76, 96, 116, 136, 156, 168];

    /// <summary>
    /// Gold in the first gift, in the second and so on. All further gifts contain as much as the last.
    /// </summary>
    static readonly int[] GoldByGift = [1500, 2000, 2500, 3000, 3500, 4000, 4500, 5000];
    const int RewardCrystals = 1;

    // The first gift has only the free button. The others have one to open the gift and one to skip it.
    public GameObject? FirstGiftButton;
    public GameObject? LaterGiftButton;
    public GameObject? SkipButton;

    /// <summary>Raised when the panel has closed, so that the screen behind it can continue.</summary>
    public readonly Signal Closed = new();

    /// <summary>The campaign level after which the gift has appeared.</summary>
    int giftLevel;
    bool isOpened;

    /// <summary>
    /// Returns the first completed level whose gift has not been taken yet, or 0. Gifts never expire.
    /// </summary>
    public static int FindUnopenedGiftLevel(int wonLevel) =>
        Array.Find(Levels, level => level <= wonLevel && SaveData.GetInt(SaveKeys.FrozenGiftTaken + level) == 0);

    /// <summary>Shows the gift for the given level, which must be one of <see cref="Levels"/>.</summary>
    public void ShowFor(int level)
    {
        giftLevel = level;
        bool isFirstGift = level == Levels[0];
        FirstGiftButton?.SetActive(isFirstGift);
        SkipButton?.SetActive(!isFirstGift);
        LaterGiftButton?.SetActive(!isFirstGift);
        if (!isFirstGift)
        {
            AnalyticsManager.Instance.FreeRewards.ReportOffer(FreeRewardPlace.FrozenGift);
            AnalyticsManager.Instance.FreeRewards.ReportFrozenGiftOffer(ProtectedData.Get(SaveKeys.CampaignLevel));
        }
        GameObject.SetActive(true);
    }

    protected override void OnEnable()
    {
        isOpened = false;
        SoundManager.Instance.PlayInterfaceSound(Sounds.TaskReward);
        OpenScreens.IsFrozenGiftOpen = true;
    }

    /// <summary>
    /// Tells the top bar that it can react to clicks again. The panel may also close without a click on it.
    /// </summary>
    protected override void OnDisable() => OpenScreens.IsFrozenGiftOpen = false;

    /// <summary>Opens the first gift.</summary>
    public void ClickOpenFirstGift()
    {
        SoundManager.PlayClick();
        if (isOpened)
            return;
        isOpened = true;
        FreeRewards.CountForQuests();
        GrantGift(boosters: 1);
    }

    /// <summary>Opens any other gift.</summary>
    public void ClickOpenLaterGift()
    {
        SoundManager.PlayClick();
        if (isOpened || !FreeRewards.AreEnabled())
            return;
        isOpened = true;
        FreeRewardCounters.CountClick();
        AnalyticsManager.Instance.FreeRewards.ReportFrozenGiftClick(CurrentBattle.Level);
        FreeRewards.GrantIfEnabled(GrantFreeReward(), FreeRewardPlace.FrozenGift);
    }

    /// <summary>Closes the panel. The gift is offered again later.</summary>
    public void ClickSkip()
    {
        SoundManager.PlayClick();
        if (!isOpened)
            Close();
    }

    IEnumerator GrantFreeReward()
    {
        yield return Wait.RealSeconds(0.1f);
        AnalyticsManager.Instance.FreeRewards.ReportFrozenGiftTaken(CurrentBattle.Level);
        GrantGift(boosters: 0);
    }

    void GrantGift(int boosters)
    {
        SaveData.SetInt(SaveKeys.FrozenGiftTaken + giftLevel, 1);
        RewardList rewards = new();
        if (ProfileChangeLog.IsEnabled)
            ProfileChangeLog.Instance.LogFrozenGift(rewards.BindingToken);
        int gift = Math.Min(Array.IndexOf(Levels, giftLevel), GoldByGift.Length - 1);
        rewards.Grant(RewardType.Gold, GoldByGift[gift], TransactionSource.FrozenGift);
        rewards.Grant(RewardType.Crystal, RewardCrystals, TransactionSource.FrozenGift);
        rewards.Grant(RewardType.PowerBooster, boosters, TransactionSource.FrozenGift);
        SaveData.Save();
        Close();
        RewardPopup.Instance.Show(rewards);
    }

    void Close()
    {
        GameObject.SetActive(false);
        Closed.Raise();
    }
}
