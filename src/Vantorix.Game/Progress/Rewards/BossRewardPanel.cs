using System.Collections;

namespace Vantorix.Game;

/// <summary>
/// The reward for beating a boss with three stars. It can be claimed once, as one of the free rewards.
/// </summary>
public class BossRewardPanel : Component
{
    const int RequiredStars = 3;

    /// <summary>
    /// Rewards by boss. Each row begins after the last boss of the previous one. Gold is multiplied by the number of
    /// the boss.
    /// </summary>
    static readonly (int LastBoss, RewardType Id, int Amount)[] RewardsByBoss =
    [
        (5, RewardType.Gold, 2000),
        (10, RewardType.Crystal, 1),
        (15, RewardType.DroneTicket, 2),
        (20, RewardType.Crystal, 2),
        (25, RewardType.NormalChest, 1),
        (30, RewardType.NormalChest, 2),
        (35, RewardType.EpicChest, 1),
        (int.MaxValue, RewardType.MythicalChest, 1),
    ];

    public GameObject RewardSection = null!;
    public GameObject FreeRewardMark = null!;
    public GameObject StarSection = null!;
    public Image RewardImage = null!;
    public Text AmountText = null!;
    public Button ClaimButton = null!;
    public Image[] StarImages = [];

    int shownBoss;

    public static (RewardType Id, int Amount) GetReward(int boss)
    {
        (_, RewardType id, int amount) = Array.Find(RewardsByBoss, row => boss <= row.LastBoss);
        return (id, id == RewardType.Gold ? amount * boss : amount);
    }

    // Saves count these bosses from 0.
    static string GetClaimKey(int boss) => SaveKeys.BossChestClaimed + (boss - 1);

    public static bool IsClaimed(int boss) => SaveData.GetInt(GetClaimKey(boss)) != 0;

    public void ShowReward(int boss, int stars)
    {
        shownBoss = boss;
        ShowItem(boss);
        bool isEarned = stars >= RequiredStars;
        bool isClaimed = IsClaimed(boss);
        if (isEarned && !isClaimed)
            AnalyticsManager.Instance.FreeRewards.ReportOffer(FreeRewardPlace.BossMode3Star);
        FreeRewardMark.SetActive(!isClaimed);
        // The button is greyed out until the reward is earned, and disappears when it is claimed.
        ClaimButton.GameObject.SetActive(!isEarned || !isClaimed);
        ClaimButton.Interactable = isEarned;
        ClaimButton.Clicked.SetOnlyListener(ClickClaimReward);
        StarSection.SetActive(!isEarned);
        for (int i = 0; i < StarImages.Length; i++)
            StarImages[i].Color = i < stars ? Color.White : Color.Black;
    }

    void ShowItem(int boss)
    {
        (RewardType id, int amount) = GetReward(boss);
        RewardImage.Sprite = Rewards.FindIcon(id);
        TooltipTarget.Attach(RewardImage.GameObject, id);
        AmountText.Value = Rewards.FormatAmount(id, amount, "");
    }

    public void ClickClaimReward()
    {
        SoundManager.PlayClick();
        if (FreeRewards.AreEnabled())
            FreeRewards.GrantIfEnabled(GrantReward(shownBoss), FreeRewardPlace.BossMode3Star);
    }

    IEnumerator GrantReward(int boss)
    {
        yield return Wait.RealSeconds(0.1f);
        if (IsClaimed(boss))
            yield break;
        SoundManager.Instance.PlayInterfaceSound(Sounds.TaskReward);
        SaveData.SetInt(GetClaimKey(boss), 1);
        RewardList rewards = new();
        if (ProfileChangeLog.IsEnabled)
            ProfileChangeLog.Instance.LogBossReward(boss, rewards.BindingToken);
        (RewardType id, int amount) = GetReward(boss);
        rewards.Grant(id, amount, TransactionSource.BossReward);
        SaveData.Save();
        RewardPopup.Instance.Show(rewards);
        RewardSection.SetActive(false);
    }
}
