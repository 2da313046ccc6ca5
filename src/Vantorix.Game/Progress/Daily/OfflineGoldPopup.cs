using System.Collections;

namespace Vantorix.Game;

/// <summary>
/// Popup for the gold earned while away. The gold is doubled if free gifts are available. The popup shows exactly what
/// will be paid.
/// </summary>
public class OfflineGoldPopup : SingletonPopup<OfflineGoldPopup>
{
    public Text GoldText = null!;
    public Text TimeAwayText = null!;
    public Text GoldRateText = null!;
    public GameObject ClaimButton = null!;
    public UIRect DoubleButton = null!;

    const int DoubleFactor = 2;

    int earnedGold;
    bool isClaimed;

    public void Show()
    {
        if (PayoutFactor > 1)
        {
            // Nobody would choose the single amount when the double one is free.
            ClaimButton.SetActive(false);
            DoubleButton.AnchoredPosition = DoubleButton.AnchoredPosition with { X = 0 };
            AnalyticsManager.Instance.FreeRewards.ReportOffer(FreeRewardPlace.OfflineGold);
        }
        ShowAmounts();
        ShowOnTop();
    }

    static int PayoutFactor => FreeRewards.AreEnabled() ? DoubleFactor : 1;

    /// <summary>
    /// Includes the gold that comes in while the popup is open, perhaps overnight. It would be lost otherwise, because
    /// claiming restarts the count.
    /// </summary>
    protected override void Update()
    {
        if (!isClaimed && OfflineGold.EarnedGold != earnedGold)
            ShowAmounts();
    }

    void ShowAmounts()
    {
        earnedGold = OfflineGold.EarnedGold;
        GoldText.Value = FormatNumber(PayoutFactor * earnedGold);
        // Gold stops after a day, so do not show a longer time.
        TimeSpan paid = TimeSpan.FromMinutes(OfflineGold.MinutesAway);
        TimeAwayText.Value = Localize(
            "offline_gold_time",
            CountdownClock.FormatTime((int)paid.TotalHours, paid.Minutes, paid.Seconds)
        );
        GoldRateText.Value = Localize(
            "offline_gold_rate",
            FormatNumber(PayoutFactor * OfflineGold.GoldPerFiveMinutes, "0.#")
        );
    }

    public void ClickClaim()
    {
        SoundManager.PlayClick();
        PayGoldAndClose(1);
    }

    public void ClickClaimDouble()
    {
        SoundManager.PlayClick();
        if (isClaimed || !FreeRewards.AreEnabled())
            return;
        FreeRewardCounters.CountClick();
        FreeRewards.GrantIfEnabled(PayDoubleGold(), FreeRewardPlace.OfflineGold);
    }

    IEnumerator PayDoubleGold()
    {
        // Let the button spring back before the popup closes.
        yield return Wait.RealSeconds(0.2f);
        PayGoldAndClose(DoubleFactor);
    }

    public void ClickClose()
    {
        SoundManager.PlayClick();
        Hide();
    }

    /// <summary>Pays the gold and restarts the count at once; the popup closes after that.</summary>
    /// <param name="factor">1 for the earned gold, 2 to double it.</param>
    public void PayGoldAndClose(int factor)
    {
        if (isClaimed)
            return;
        isClaimed = true;
        int gold = factor * earnedGold;
        Wallet.EarnGold(gold, GoldSource.GoldOffline);
        OfflineGold.Restart();
        SaveData.Save();
        Hide(() =>
        {
            SoundManager.Instance.PlayInterfaceSound(Sounds.GiftCollect);
            RewardPopup.Instance.ShowGold(gold);
        });
    }
}
