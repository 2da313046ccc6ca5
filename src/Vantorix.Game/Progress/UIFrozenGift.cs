using System.Collections;

namespace Vantorix.Game;

/// <summary>
/// A frozen gift that appears after some campaign levels. All but the first can be opened only while free rewards are
/// available.
/// </summary>
public class UIFrozenGift : Component
{
    /// <summary>Campaign levels after which a gift appears. Later gifts contain more gold.</summary>
    public static readonly int[] Levels = [3, 10, 16, 24, 36, 48, 60, 76, 96, 116, 136, 156, 168];

    static readonly int[] goldReward = [1500, 2000, 2500, 3000, 3500, 4000, 4500, 5000];
    const int crystalReward = 1;

    public GameObject? btnOpen;
    public GameObject? btnFree;
    public GameObject? btnSkip;

    /// <summary>Index of the gift in <see cref="Levels"/>, limited to the number of gold amounts.</summary>
    public int levelShow;

    /// <summary>Raised when the panel has closed, so that the screen behind it can continue.</summary>
    public readonly Signal Closed = new();

    bool isTaken;

    int level;

    /// <summary>
    /// Returns the first completed level whose gift has not been taken yet, or 0. Gifts never expire.
    /// </summary>
    public static int UnopenedGiftLevel(int wonLevel) =>
        Array.Find(
            Levels,
            level => level <= wonLevel && MGEncryptedData.GetInt(SaveKeys.FROZEN_GIFT_SHOW + level) == 0
        );

    /// <summary>Shows the gift for the given level. Only the first gift has the free button.</summary>
    public void ShowFor(int level)
    {
        int step = Array.IndexOf(Levels, level);
        this.level = level;
        levelShow = step;
        btnFree?.SetActive(step == 0);
        btnSkip?.SetActive(step > 0);
        btnOpen?.SetActive(step > 0);
        if (step > 0)
        {
            AnalyticsManager.Instance.VideoPopupShow(PlacementName.FrozenGift);
            AnalyticsManager.Instance.VideoFrozenShow(DecodeData.Get(SaveKeys.LEVEL));
        }
        GameObject.SetActive(true);
    }

    protected override void OnEnable()
    {
        isTaken = false;
        SoundManager.instance.PlaySoundUI(Sounds.SOUND_DAILYTASK_SUCCESS);
        levelShow = Math.Clamp(levelShow, 0, goldReward.Length - 1);
        ItemManager.isFrozenChest = true;
    }

    /// <summary>
    /// Reset here, because the panel may also close without a click, and the top bar ignores clicks while this is set.
    /// </summary>
    protected override void OnDisable() => ItemManager.isFrozenChest = false;

    public void ClickOpen()
    {
        SoundManager.PlayClick();
        if (isTaken || !FreeGifts.AreOpen())
            return;
        isTaken = true;
        ItemManager.CountClickVideoReward();
        AnalyticsManager.Instance.VideoFrozenClick(GameManager.levelScene);
        FreeGifts.Give(VideoDone(isFree: false), PlacementName.FrozenGift);
    }

    public void ClickFree()
    {
        SoundManager.PlayClick();
        if (isTaken)
            return;
        isTaken = true;
        FreeGifts.CountFree();
        StartRoutine(VideoDone(isFree: true));
    }

    public void ClickSkip()
    {
        SoundManager.PlayClick();
        if (!isTaken)
            Close();
    }

    IEnumerator VideoDone(bool isFree)
    {
        if (!isFree)
        {
            yield return Wait.RealSeconds(0.1f);
            AnalyticsManager.Instance.VideoFrozenWatched(GameManager.levelScene);
        }
        MGEncryptedData.SetInt(SaveKeys.FROZEN_GIFT_SHOW + level, 1);
        RewardList rewards = new();
        if (UpdateProfileBehaviour.ENABLED)
            UpdateProfileBehaviour.instance.OnClaimFrozenGift(rewards.BindingToken);
        rewards.Grant(TypeRewardAll.GOLD, goldReward[levelShow], TransactionSource.FrozenGift);
        rewards.Grant(TypeRewardAll.CRYSTAL, crystalReward, TransactionSource.FrozenGift);
        if (isFree)
            rewards.Grant(TypeRewardAll.ITEM_POWER, 1, TransactionSource.FrozenGift);
        MGEncryptedData.Save(false);
        Close();
        UIRewardAll.instance.Show(rewards);
    }

    void Close()
    {
        GameObject.SetActive(false);
        Closed.Raise();
    }
}
