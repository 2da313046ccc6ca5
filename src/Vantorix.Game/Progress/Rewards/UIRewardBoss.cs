/*
 * Shows the three-star reward of one boss and pays it out on a click. CheckRewardBoss must run
 * first, because it stores the boss, fills the panel and attaches the click handler. The click
 * hands WaitDone to FreeGifts; that routine sets the saved claim flag, grants the reward and opens
 * the reward popup. The panel and the payout both ask RewardOf, so they agree on the amount.
 */
using System.Collections;

namespace Vantorix.Game;

/// <summary>
/// The reward for beating a boss with three stars. It can be claimed once, as one of the free rewards.
/// </summary>
public class UIRewardBoss : Component
{
    const int Stars = 3;

    /// <summary>
    /// Rewards by boss, counted from 0; each row is valid up to the given boss. Gold is multiplied by the number of the
    /// boss.
    /// </summary>
    static readonly (int UpTo, TypeRewardAll Id, int Amount)[] Kinds =
    [
        (4, TypeRewardAll.GOLD, 2000),
        (9, TypeRewardAll.CRYSTAL, 1),
        (14, TypeRewardAll.TICKET_MINISHIP, 2),
        (19, TypeRewardAll.CRYSTAL, 2),
        (24, TypeRewardAll.NORMAL_CHEST, 1),
        (29, TypeRewardAll.NORMAL_CHEST, 2),
        (34, TypeRewardAll.EPIC_CHEST, 1),
        (44, TypeRewardAll.MYTHICAL_CHEST, 1),
    ];

    public GameObject objReward = null!;
    public GameObject objVideo = null!;
    public GameObject groupStar = null!;
    public Image imgItemReward = null!;
    public Text txtValueReward = null!;
    public Button btnClaimReward = null!;
    public Image[] starReward = [];

    int boss;

    /// <summary>
    /// Takes the first row whose limit is not below the boss, so the rows must stay in rising
    /// order. Boss 4 gets 2000 * 5 = 10000 gold, and boss 5 gets 1 crystal. Above 44 no row
    /// matches, and the default row gives an amount of 0.
    /// </summary>
    public static (TypeRewardAll Id, int Amount) RewardOf(int boss)
    {
        (_, TypeRewardAll id, int amount) = Array.Find(Kinds, kind => boss <= kind.UpTo);
        return (id, id == TypeRewardAll.GOLD ? amount * (boss + 1) : amount);
    }

    static string ClaimKey(int boss) => SaveKeys.CLAIM_CHEST_BOSS + boss;

    public static bool IsClaimed(int boss) => MGEncryptedData.GetInt(ClaimKey(boss)) != 0;

    public void CheckRewardBoss(int indexBoss, int starBoss)
    {
        boss = indexBoss;
        bool isWon = starBoss >= Stars;
        // Before the win the button stays visible but cannot be pressed; it disappears once the
        // reward is both won and claimed.
        btnClaimReward.GameObject.SetActive(!isWon || !IsClaimed(indexBoss));
        btnClaimReward.Interactable = isWon;
        btnClaimReward.OnClick.Set(ClickClaimReward);
        objVideo.SetActive(!IsClaimed(indexBoss));
        groupStar.SetActive(!isWon);
        if (isWon && !IsClaimed(indexBoss))
            AnalyticsManager.Instance.VideoPopupShow(PlacementName.BossMode3Star);
        for (int star = 0; star < starReward.Length; star++)
            starReward[star].Color = starBoss > star ? Color.White : Color.Black;
        (TypeRewardAll id, int amount) = RewardOf(indexBoss);
        imgItemReward.Sprite = Rewards.Icon(id);
        TooltipTarget.Attach(imgItemReward.GameObject, id);
        txtValueReward.Value = Rewards.AmountText(id, amount, "");
    }

    public void ClickClaimReward()
    {
        SoundManager.PlayClick();
        if (FreeGifts.AreOpen())
            FreeGifts.Give(WaitDone(boss), PlacementName.BossMode3Star);
    }

    /// <summary>
    /// The boss comes as an argument, fixed at the click, so a later CheckRewardBoss cannot change
    /// which boss is paid.
    /// </summary>
    IEnumerator WaitDone(int boss)
    {
        yield return Wait.RealSeconds(0.1f);
        // Checked again after the wait, so that a second routine started before the flag was set
        // pays nothing.
        if (IsClaimed(boss))
            yield break;
        SoundManager.instance.PlaySoundUI(Sounds.SOUND_DAILYTASK_SUCCESS);
        MGEncryptedData.SetInt(ClaimKey(boss), 1);
        RewardList rewards = new();
        if (UpdateProfileBehaviour.ENABLED)
            UpdateProfileBehaviour.instance.OnClaimBossReward(boss, rewards.BindingToken);
        (TypeRewardAll id, int amount) = RewardOf(boss);
        rewards.Grant(id, amount, TransactionSource.BossReward);
        MGEncryptedData.Save(false);
        UIRewardAll.instance.Show(rewards);
        objReward.SetActive(false);
    }
}
