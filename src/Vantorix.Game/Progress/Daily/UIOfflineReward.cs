using System.Collections;

namespace Vantorix.Game;

/// <summary>Gold for the time away: double, unless there is nothing free to be had. What it says is what comes.</summary>
public class UIOfflineReward : SingletonPopup<UIOfflineReward>
{
    public Text txtGold = null!, txtTime = null!, txtGoldPerTime = null!;
    public GameObject btnClaim = null!;
    public UIRect btnDouble = null!;

    const int Doubled = 2;

    int goldOff;
    bool isTaken;

    public void Show()
    {
        if (Factor > 1)
        {
            // Nobody would take the half when all of it is free.
            btnClaim.SetActive(false);
            btnDouble.AnchoredPosition = btnDouble.AnchoredPosition with { X = 0 };
            AnalyticsManager.Instance.VideoPopupShow(PlacementName.OfflineGold);
        }
        Tell();
        Show(null, true, null);
    }

    static int Factor => FreeGifts.AreOpen() ? Doubled : 1;

    /// <summary>More comes in while it stands open, over night as well: the clock begins anew with what is taken.</summary>
    protected override void Update()
    {
        if (!isTaken && OfflineGold.Amount != goldOff)
            Tell();
    }

    void Tell()
    {
        goldOff = OfflineGold.Amount;
        txtGold.Value = Number(Factor * goldOff);
        // After a day no more comes in.
        TimeSpan paid = TimeSpan.FromMinutes(OfflineGold.Minutes);
        txtTime.Value = Say("txt_total_playtime", CountDownClock.FormatTime((int)paid.TotalHours, paid.Minutes, paid.Seconds));
        txtGoldPerTime.Value = Say("offline_rate", Number(Factor * OfflineGold.Rate, "0.#"));
    }

    public void ClickClaim()
    {
        SoundManager.instance.PlaySoundUI(GAMESTATE.SOUND_CLICK);
        GetReward(1);
    }

    public void ClickClaimAds()
    {
        SoundManager.instance.PlaySoundUI(GAMESTATE.SOUND_CLICK);
        if (isTaken || !FreeGifts.AreOpen())
            return;
        ItemManager.CountClickVideoReward();
        FreeGifts.Give(WaitDoneAds(), PlacementName.OfflineGold);
    }

    IEnumerator WaitDoneAds()
    {
        yield return Wait.RealSeconds(0.2f);
        GetReward(Doubled);
    }

    public void ClickClose()
    {
        SoundManager.instance.PlaySoundUI(GAMESTATE.SOUND_CLICK);
        Hide();
    }

    /// <summary>Pays at once and restarts the clock with it; the popup only closes afterwards.</summary>
    public void GetReward(float valueX)
    {
        if (isTaken)
            return;
        isTaken = true;
        int gold = (int)(valueX * goldOff);
        Wallet.UpdateGold(gold, CollectGold.GoldOffline);
        OfflineGold.Restart();
        MGEncryptedData.Save(false);
        Hide(() =>
        {
            SoundManager.instance.PlaySoundUI(GAMESTATE.SOUND_CLICK_GETCOINDAILY);
            UIRewardAll.instance.ShowGold(gold);
        });
    }
}
