/*
 * Offers a free recharge with a waiting time, and two paid packs. Update compares a stored
 * timestamp with the current time in each frame, and enables the free button or shows the
 * countdown. VideoDone moves that timestamp forward and grants the recharge, while ClickBuy leaves
 * the timestamp alone.
 */
using System.Collections;
using System.Globalization;

namespace Vantorix.Game;

/// <summary>Recharges for tired pilots: a free one every ten minutes, and more in the store.</summary>
public sealed class UIPilotBuyEnergy : SingletonPopup<UIPilotBuyEnergy>
{
    const int SecondsBetweenVideos = 600;
    const int VideoKind = 5;
    const string ClockKey = SaveKeys.NEW_VIDEO_RECORD_CD;

    static readonly string[] Products = ["pilotenergy2", "pilotenergy3"];

    public Button btnAds = null!;
    public Text txtTimeAds = null!;
    public Text[] txtCostPack = [];

    static DateTime Now => TrustedTime.Instance.Now;

    /// <summary>
    /// Zero or less means that the free recharge is available.
    /// </summary>
    static TimeSpan Left => ItemManager.ReadTimestamp(ClockKey + VideoKind, Now) - Now;

    protected override void Start()
    {
        for (int pack = 0; pack < Products.Length; pack++)
            PlainPrice.Show(txtCostPack[pack], InAppManager.GetProduct(Products[pack]));
        AnalyticsManager.Instance.VideoPopupShow(PlacementName.DailyPilotEnergy);
    }

    protected override void Update()
    {
        btnAds.Interactable = Left <= TimeSpan.Zero;
        // The format shows just minutes and seconds, which is enough for a wait of 600 seconds: it
        // starts at 10:00.
        txtTimeAds.Value = btnAds.Interactable
            ? Localize("pilot_free")
            : Left.ToString(@"mm\:ss", CultureInfo.InvariantCulture);
    }

    public void ClickVideo()
    {
        SoundManager.PlayClick();
        FreeGifts.Give(VideoDone(), PlacementName.DailyPilotEnergy);
    }

    static IEnumerator VideoDone()
    {
        yield return null;
        // Stores the moment when the next recharge becomes available, not the moment of this one.
        // It is written before the save below, so that the save covers both the wait and the
        // reward.
        ItemManager.WriteTimestamp(ClockKey + VideoKind, Now.AddSeconds(SecondsBetweenVideos));
        RewardList reward = new RewardList().Grant(TypeRewardAll.PILOT_ITEM_RECHARGE, 1, TransactionSource.None);
        MGEncryptedData.Save(false);
        UIRewardAll.instance.Show(reward);
        UIPilotForce.RefreshAll();
    }

    /// <summary>Packs are numbered from 2. Number 1 is the free one.</summary>
    public void ClickBuy(int pack)
    {
        SoundManager.PlayClick();
        // Pack 2 is index 0 and pack 3 is index 1. Any other number is outside the array and
        // throws.
        InAppManager.Buy(Products[pack - 2], static _ => UIPilotForce.RefreshAll());
    }

    public void ClickClose()
    {
        SoundManager.PlayClick();
        Hide();
    }
}
