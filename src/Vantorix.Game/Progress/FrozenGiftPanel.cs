using System.Collections;

namespace Vantorix.Game;

/// <summary>
/// A frozen gift that appears after some campaign levels. All but the first can be opened only while free rewards are
/// available.
/// </summary>
public class FrozenGiftPanel : Component
{
    /// <summary>Campaign levels after which a gift appears. Later gifts contain more gold.</summary>
    public static readonly int[] Levels = [3, 10, 16, 24, 36, 48, 60, 76, 96, 116, 136, 156, 168];

    static readonly int[] goldByGift = [1500, 2000, 2500, 3000, 3500, 4000, 4500, 5000];
    const int RewardCrystals = 1;

    public GameObject? OpenButton;
    public GameObject? FreeButton;
    public GameObject? SkipButton;

    /// <summary>Index of the gift in <see cref="Levels"/>, limited to the number of gold amounts.</summary>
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

    /// <summary>Shows the gift for the given level. Only the first gift has the free button.</summary>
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
            AnalyticsManager.Instance.ReportFreeRewardOffer(FreeRewardPlace.FrozenGift);
            AnalyticsManager.Instance.ReportFrozenGiftOffer(ProtectedData.Get(SaveKeys.CampaignLevel));
        }
        GameObject.SetActive(true);
    }

    protected override void OnEnable()
    {
        isOpened = false;
        SoundManager.SharedInstance.PlayInterfaceSound(Sounds.TaskReward);
        GiftIndex = Math.Clamp(GiftIndex, 0, goldByGift.Length - 1);
        GameSession.IsFrozenGiftOpen = true;
    }

    /// <summary>
    /// Tells the top bar that it can react to clicks again. The panel may also close without a click on it.
    /// </summary>
    protected override void OnDisable() => GameSession.IsFrozenGiftOpen = false;

    public void ClickOpen()
    {
        SoundManager.PlayClick();
        if (isOpened || !FreeRewards.AreEnabled())
            return;
        isOpened = true;
        FreeRewardCounters.CountClick();
        AnalyticsManager.Instance.ReportFrozenGiftClick(BattleManager.PlayedLevel);
        FreeRewards.GrantIfEnabled(GrantGift(isFree: false), FreeRewardPlace.FrozenGift);
    }

    public void ClickFree()
    {
        SoundManager.PlayClick();
        if (isOpened)
            return;
        isOpened = true;
        FreeRewards.CountForQuests();
        StartRoutine(GrantGift(isFree: true));
    }

    public void ClickSkip()
    {
        SoundManager.PlayClick();
        if (!isOpened)
            Close();
    }

    IEnumerator GrantGift(bool isFree)
    {
        if (!isFree)
        {
            yield return Wait.RealSeconds(0.1f);
            AnalyticsManager.Instance.ReportFrozenGiftTaken(BattleManager.PlayedLevel);
        }
        SaveData.SetInt(SaveKeys.FrozenGiftShown + giftLevel, 1);
        RewardList rewards = new();
        if (ProfileChangeLog.IsEnabled)
            ProfileChangeLog.Instance.LogFrozenGift(rewards.BindingToken);
        rewards.Grant(RewardType.GOLD, goldByGift[GiftIndex], TransactionSource.FrozenGift);
        rewards.Grant(RewardType.CRYSTAL, RewardCrystals, TransactionSource.FrozenGift);
        if (isFree)
            rewards.Grant(RewardType.ITEM_POWER, 1, TransactionSource.FrozenGift);
        SaveData.Save(false);
        Close();
        RewardPopup.Instance.Show(rewards);
    }

    void Close()
    {
        GameObject.SetActive(false);
        Closed.Raise();
    }
}
