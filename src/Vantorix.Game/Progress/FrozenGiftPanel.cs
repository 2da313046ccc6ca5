using System.Collections;

namespace Vantorix.Game;

/// <summary>
/// A frozen gift that appears after some campaign levels. The first one is for everybody and contains an item as well.
/// The others count as free rewards, and can be opened only while these are available.
/// </summary>
public class FrozenGiftPanel : Component
{
    /// <summary>Campaign levels after which a gift appears.</summary>
    public static readonly int[] Levels = [3, 10, 16, 24, 36, 48, 60, 76, 96, 116, 136, 156, 168];

    /// <summary>
    /// Gold in the first gift, in the second and so on. All further gifts contain as much as the last.
    /// </summary>
    static readonly int[] goldByGift = [1500, 2000, 2500, 3000, 3500, 4000, 4500, 5000];
    const int RewardCrystals = 1;

    public GameObject? OpenButton;
    public GameObject? FreeButton;
    public GameObject? SkipButton;

    /// <summary>Index of the gift's gold in <see cref="goldByGift"/>.</summary>
    public int GiftIndex;

    /// <summary>Raised when the panel has closed, so that the screen behind it can continue.</summary>
    public readonly Signal Closed = new();

    bool isOpened;
    int giftLevel;

    /// <summary>
    /// Returns the first completed level whose gift has not been taken yet, or 0. Gifts never expire.
    /// </summary>
    public static int FindUnopenedGiftLevel(int wonLevel) =>
        Array.Find(Levels, level => level <= wonLevel && SaveData.GetInt(SaveKeys.FrozenGiftShown + level) == 0);

    /// <summary>
    /// Shows the gift for the given level. The first gift has only the free button. The others have one to open the
    /// gift and one to skip it.
    /// </summary>
    public void ShowFor(int level)
    {
        giftLevel = level;
        GiftIndex = Array.IndexOf(Levels, level);
        bool isFirstGift = GiftIndex == 0;
        FreeButton?.SetActive(isFirstGift);
        SkipButton?.SetActive(!isFirstGift);
        OpenButton?.SetActive(!isFirstGift);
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
        SoundManager.SharedInstance.PlayInterfaceSound(Sounds.TaskReward);
        GiftIndex = Math.Clamp(GiftIndex, 0, goldByGift.Length - 1);
        OpenScreens.IsFrozenGiftOpen = true;
    }

    /// <summary>
    /// Tells the top bar that it can react to clicks again. The panel may also close without a click on it.
    /// </summary>
    protected override void OnDisable() => OpenScreens.IsFrozenGiftOpen = false;

    public void ClickOpen()
    {
        SoundManager.PlayClick();
        if (isOpened || !FreeRewards.AreEnabled())
            return;
        isOpened = true;
        FreeRewardCounters.CountClick();
        AnalyticsManager.Instance.FreeRewards.ReportFrozenGiftClick(CurrentBattle.Level);
        FreeRewards.GrantIfEnabled(GrantGift(isFirstGift: false), FreeRewardPlace.FrozenGift);
    }

    /// <summary>Opens the first gift.</summary>
    public void ClickFree()
    {
        SoundManager.PlayClick();
        if (isOpened)
            return;
        isOpened = true;
        FreeRewards.CountForQuests();
        StartRoutine(GrantGift(isFirstGift: true));
    }

    /// <summary>Closes the panel. The gift is offered again later.</summary>
    public void ClickSkip()
    {
        SoundManager.PlayClick();
        if (!isOpened)
            Close();
    }

    IEnumerator GrantGift(bool isFirstGift)
    {
        if (!isFirstGift)
        {
            yield return Wait.RealSeconds(0.1f);
            AnalyticsManager.Instance.FreeRewards.ReportFrozenGiftTaken(CurrentBattle.Level);
        }
        SaveData.SetInt(SaveKeys.FrozenGiftShown + giftLevel, 1);
        RewardList rewards = new();
        if (ProfileChangeLog.IsEnabled)
            ProfileChangeLog.Instance.LogFrozenGift(rewards.BindingToken);
        rewards.Grant(RewardType.Gold, goldByGift[GiftIndex], TransactionSource.FrozenGift);
        rewards.Grant(RewardType.Crystal, RewardCrystals, TransactionSource.FrozenGift);
        if (isFirstGift)
            rewards.Grant(RewardType.PowerBooster, 1, TransactionSource.FrozenGift);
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
