using System.Collections;

namespace Vantorix.Game;

/// <summary>The calendar of 28 daily gifts. Taking today's is also what begins the game's new day.</summary>
public class UIDailyGiftNew : SingletonPopup<UIDailyGiftNew>
{
    public const int Days = 28;

    const float HeightWithVip = 1170;

    public List<DailyGiftCell> cells = [];
    public GameObject vipObj = null!, btnClose = null!;
    public Image showVip = null!;
    public UIRect frame = null!;
    public Text txtHint = null!;

    /// <summary>What a VIP level adds every day, from its level on.</summary>
    public GameObject contentV1 = null!, contentV3 = null!, contentV5 = null!, contentV7 = null!, contentV8 = null!;

    int today, x;
    bool isGot, isClaiming;

    protected override void Start() => SoundManager.instance.PlaySoundUI(GAMESTATE.SOUND_DAILY_START);

    protected override void Update()
    {
        if (ItemManager.vip != x)
            ShowVip();
    }

    void ShowVip()
    {
        x = ItemManager.vip;
        vipObj.SetActive(x >= 1);
        frame.SizeDelta = frame.SizeDelta with { Y = x >= 1 ? HeightWithVip : HeightWithVip - 96 };
        if (x >= 1)
            showVip.Sprite = Sprite.Load($"icons/vip-{Math.Min(x, 12)}");
        foreach ((GameObject mark, int from) in new[] { (contentV1, 1), (contentV3, 3), (contentV5, 5), (contentV7, 7), (contentV8, 8) })
        {
            mark.SetActive(x >= from);
            mark.GetInChildren<Text>(inactive: true)!.Value = Number(DailyGifts.AmountOfVip(from));
        }
        foreach (DailyGiftCell cell in cells)
            cell.doubled.SetActive(x >= DailyGifts.VipOfDoubledGifts);
    }

    /// <summary>With <paramref name="isShowClose"/> only to look at.</summary>
    public void Show(int dayReturn, bool isShowClose)
    {
        (today, isClaiming) = (dayReturn, !isShowClose);
        UIRewardAll.instance.isAllowShowSub = isClaiming;
        if (isClaiming)
        {
            ItemManager.isShowDailyGift = true;
            ItemManager.SetTimeReceiveCrystal(0);
        }
        btnClose.SetActive(isShowClose);
        for (int i = 0; i < cells.Count; i++)
        {
            int index = i;
            cells[i].Fill(i);
            cells[i].button.OnClick.Set(() => ClickGetDailyGift(index));
            if (isClaiming && i == dayReturn - 1 && SyncUtils.dailyGiftClaimedDay != dayReturn)
                cells[i].Invite();
            else if (i < (isClaiming ? dayReturn - 1 : dayReturn))
                cells[i].Cover();
        }
        ShowVip();
        txtHint.Value = Say(isClaiming ? "daily_gift_tap" : "daily_gift_come_back");
        Show(null, true, null);
    }

    /// <summary>Everything is granted and stored before anything moves; a second tap finds it done.</summary>
    public void ClickGetDailyGift(int index)
    {
        if (!isClaiming || isGot || today != index + 1 || SyncUtils.dailyGiftClaimedDay == today)
            return;
        isGot = true;
        SoundManager.instance.PlaySoundUI(GAMESTATE.SOUND_DAILY_SUCCESS);
        RewardList rewards = DailyGifts.Claim(today);
        cells[index].Receive();
        ItemManager.isRewardDailyGift = true;
        UIRewardAll.instance.Show(rewards);
        if (DailyGifts.CanDouble(today) && Rng.Chance(ItemManager.rate_DailyGift_X2Reward))
            UIRewardAll.instance.ShowVideoX2(WaitShowReward(today), PlacementName.X2Reward, true);
    }

    /// <summary>Pays the day once more, after a video.</summary>
    static IEnumerator WaitShowReward(int day)
    {
        yield return Wait.RealSeconds(0.1f);
        ItemManager.SetDailyVideoWatched(1);
        RewardList rewards = new();
        DailyGifts.Pay(day, TransactionSource.DailyGiftX2, rewards);
        MGEncryptedData.Save(false);
        ItemManager.isRewardDailyGift = true;
        UIRewardAll.instance.Show(rewards);
    }

    /// <summary>Once the gift is claimed the calendar goes, and the offer of the day comes.</summary>
    public void ShowPopupInapp() => Hide(DailyGifts.FollowWithOffer);

    protected override void OnDisable() => ItemManager.isShowDailyGift = ItemManager.isRewardDailyGift = false;
}
