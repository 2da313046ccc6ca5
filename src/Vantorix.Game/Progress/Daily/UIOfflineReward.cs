using System.Collections;

namespace Vantorix.Game;

/// <summary>
/// Popup for the gold earned while away. The gold is doubled if free gifts are available. The popup shows exactly what
/// will be paid.
/// </summary>
public class UIOfflineReward : SingletonPopup<UIOfflineReward>
{
    public Text txtGold = null!;
    public Text txtTime = null!;
    public Text txtGoldPerTime = null!;
    public GameObject btnClaim = null!;
    public UIRect btnDouble = null!;

    const int DoubleFactor = 2;

    int goldOff;
    bool isTaken;

    public void Show()
    {
        if (Factor > 1)
        {
            // Nobody would choose the single amount when the double one is free.
            btnClaim.SetActive(false);
            btnDouble.AnchoredPosition = btnDouble.AnchoredPosition with { X = 0 };
            AnalyticsManager.Instance.VideoPopupShow(PlacementName.OfflineGold);
        }
        ShowAmounts();
        ShowOnTop();
    }

    static int Factor => FreeGifts.AreOpen() ? DoubleFactor : 1;

    /// <summary>
    /// More gold comes in while the popup is open, perhaps overnight. It must be included, because claiming restarts
    /// the count.
    /// </summary>
    protected override void Update()
    {
        if (!isTaken && OfflineGold.Amount != goldOff)
            ShowAmounts();
    }

    void ShowAmounts()
    {
        goldOff = OfflineGold.Amount;
        txtGold.Value = Number(Factor * goldOff);
        // Gold stops after a day, so do not show a longer time.
        TimeSpan paid = TimeSpan.FromMinutes(OfflineGold.Minutes);
        txtTime.Value = Localize(
            "txt_total_playtime",
            CountDownClock.FormatTime((int)paid.TotalHours, paid.Minutes, paid.Seconds)
        );
        txtGoldPerTime.Value = Localize("offline_rate", Number(Factor * OfflineGold.Rate, "0.#"));
    }

    public void ClickClaim()
    {
        SoundManager.PlayClick();
        GetReward(1);
    }

    public void ClickClaimAds()
    {
        SoundManager.PlayClick();
        if (isTaken || !FreeGifts.AreOpen())
            return;
        ItemManager.CountClickVideoReward();
        FreeGifts.Give(WaitDoneAds(), PlacementName.OfflineGold);
    }

    IEnumerator WaitDoneAds()
    {
        yield return Wait.RealSeconds(0.2f);
        GetReward(DoubleFactor);
    }

    public void ClickClose()
    {
        SoundManager.PlayClick();
        Hide();
    }

    /// <summary>Pays the gold and restarts the count at once; the popup closes after that.</summary>
    public void GetReward(float factor)
    {
        if (isTaken)
            return;
        isTaken = true;
        int gold = (int)(factor * goldOff);
        Wallet.UpdateGold(gold, CollectGold.GoldOffline);
        OfflineGold.Restart();
        MGEncryptedData.Save(false);
        Hide(() =>
        {
            SoundManager.instance.PlaySoundUI(Sounds.SOUND_CLICK_GETCOINDAILY);
            UIRewardAll.instance.ShowGold(gold);
        });
    }
}
