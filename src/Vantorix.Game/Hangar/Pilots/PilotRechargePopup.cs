/*
 * Gives out a free pilot recharge whenever a saved waiting time is over, and sells packs through
 * the product store. Update compares the saved time with the trusted clock to enable the button or
 * show the countdown. A click hands the grant routine to FreeRewards; that routine saves the next
 * time, which restarts the countdown.
 */
using System.Collections;
using System.Globalization;

namespace Vantorix.Game;

/// <summary>Offers recharges for tired pilots: a free one every ten minutes, and packs to buy.</summary>
public sealed class PilotRechargePopup : SingletonPopup<PilotRechargePopup>
{
    const int SecondsBetweenFreeRecharges = 600;

    /// <summary>Numbers 0 to 4 belong to the daily free rewards of the shop.</summary>
    const string NextFreeRechargeKey = SaveKeys.DailyFreeRewardCooldownEnd + "5";

    /// <summary>
    /// PackPriceTexts needs an entry for each of these, in the same order.
    /// </summary>
    static readonly string[] PackSkus = ["pilotenergy2", "pilotenergy3"];

    public Button FreeRechargeButton = null!;
    public Text FreeRechargeText = null!;
    public Text[] PackPriceTexts = [];

    static DateTime Now => TrustedTime.Instance.Now;

    /// <summary>
    /// Zero or negative once a recharge is due. Without a saved time, Now is the fallback, so the
    /// first one is available at once.
    /// </summary>
    static TimeSpan TimeToFreeRecharge => PlayerValues.ReadTimestamp(NextFreeRechargeKey, Now) - Now;

    protected override void Start()
    {
        for (int pack = 0; pack < PackSkus.Length; pack++)
            PlainPrice.Show(PackPriceTexts[pack], ProductStore.GetProduct(PackSkus[pack]));
        AnalyticsManager.Instance.FreeRewards.ReportOffer(FreeRewardPlace.DailyPilotEnergy);
    }

    protected override void Update()
    {
        FreeRechargeButton.Interactable = TimeToFreeRecharge <= TimeSpan.Zero;
        FreeRechargeText.Value = FreeRechargeButton.Interactable
            ? Localize("pilot_recharge_free")
            : TimeToFreeRecharge.ToString(@"mm\:ss", CultureInfo.InvariantCulture);
    }

    public void ClickFreeRecharge()
    {
        SoundManager.PlayClick();
        FreeRewards.GrantIfEnabled(GrantFreeRecharge(), FreeRewardPlace.DailyPilotEnergy);
    }

    static IEnumerator GrantFreeRecharge()
    {
        yield return null;
        // The new wait is written before the grant, so the one save below covers both.
        PlayerValues.WriteTimestamp(NextFreeRechargeKey, Now.AddSeconds(SecondsBetweenFreeRecharges));
        RewardList rewards = new RewardList().Grant(RewardType.PilotRecharge, 1, TransactionSource.None);
        SaveData.Save();
        RewardPopup.Instance.Show(rewards);
        PilotPopups.Refresh();
    }

    /// <param name="pack">The number of the pack, from 1.</param>
    public void ClickBuy(int pack)
    {
        SoundManager.PlayClick();
        // Packs count from 1 but the array from 0, so pack 1 buys pilotenergy2.
        ProductStore.Buy(PackSkus[pack - 1], static _ => PilotPopups.Refresh());
    }

    public void ClickClose()
    {
        SoundManager.PlayClick();
        Hide();
    }
}
