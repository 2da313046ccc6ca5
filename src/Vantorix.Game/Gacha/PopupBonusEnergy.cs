/*
 * Sells a fixed amount of energy for crystals and gives a smaller one free, once per cooldown. The
 * end of the cooldown is stored as a timestamp, so it outlasts the popup: UpdateUIAds loads it
 * into dtCooldown, Update counts down to it, and FinishVideo writes the next one. Both ways end in
 * Give, which adds the energy and shows it.
 */
using System.Collections;
using System.Globalization;

namespace Vantorix.Game;

/// <summary>Offers play energy for crystals, or for free at intervals.</summary>
public sealed class PopupBonusEnergy : SingletonPopup<PopupBonusEnergy>
{
    const int EnergyForCrystals = 75;
    const int EnergyForVideo = 15;

    public Button btnBuy = null!;
    public Button btnWatch = null!;
    public Button btnClose = null!;
    public Text txtTimeAds = null!;
    public Text txtCost = null!;
    public int costCrystal = 5;
    /// <summary>
    /// In seconds: 300 keeps the free offer closed for five minutes.
    /// </summary>
    public int timeAds = 300;

    DateTime dtCooldown;

    public static void Show() => Instance.ShowOnTop();

    protected override void Start()
    {
        btnBuy.OnClick.Set(BuyEnergyByCrystal);
        btnWatch.OnClick.Set(Watch);
        btnClose.OnClick.Set(Hide);
        PlainPrice.Show(txtCost, TypeRewardAll.CRYSTAL, costCrystal);
        AnalyticsManager.Instance.VideoPopupShow(PlacementName.BonusEnergy);
        UpdateUIAds();
    }

    void UpdateUIAds()
    {
        DateTime now = TrustedTime.Instance.Now;
        dtCooldown = ItemManager.ReadTimestamp(SaveKeys.NEW_VIDEO_ENERGY_CD, now);
        btnWatch.Interactable = dtCooldown <= now;
        txtTimeAds.Value = "";
    }

    protected override void Update()
    {
        // While the button is usable there is nothing to count down. At zero, UpdateUIAds enables
        // it again and clears the text.
        if (btnWatch.Interactable)
            return;
        TimeSpan left = dtCooldown - TrustedTime.Instance.Now;
        if (left <= TimeSpan.Zero)
            UpdateUIAds();
        else
            txtTimeAds.Value = left.ToString(@"hh\:mm\:ss", CultureInfo.InvariantCulture);
    }

    void BuyEnergyByCrystal()
    {
        SoundManager.PlayClick();
        // Refuses before paying, so no crystals go on energy above the maximum: with a maximum of
        // 100, a player with 25 may buy, one with 26 may not.
        if (ItemManager.GetPVPEnergy() + EnergyForCrystals > ItemManager.MaxEnergy)
            ToastManager.instance.Show(Localize("txt_notifications7"));
        else if (Wallet.TryPay(costCrystal, SpendCrystal.BuyEnergy, null, TransactionSource.None))
            Give(EnergyForCrystals, CollectEnergy.Crystal);
        else
            Purchase.TellWhatIsMissing(new(Crystals: costCrystal));
    }

    static void Give(int energy, CollectEnergy source)
    {
        ItemManager.AddPVPEnergy(energy, source);
        UIRewardAll.instance.Show(new RewardList().Show(TypeRewardAll.ENERGY, energy));
    }

    void Watch()
    {
        SoundManager.PlayClick();
        ItemManager.CountClickVideoReward();
        if (FreeGifts.AreOpen())
            FreeGifts.Give(FinishVideo(), PlacementName.BonusEnergy);
    }

    /// <summary>Also runs if the popup was closed in the meantime.</summary>
    IEnumerator FinishVideo()
    {
        ItemManager.WriteTimestamp(SaveKeys.NEW_VIDEO_ENERGY_CD, TrustedTime.Instance.Now.AddSeconds(timeAds));
        Give(EnergyForVideo, CollectEnergy.VideoAds);
        // Only the button and the text need the popup; the cooldown and the energy are dealt with
        // above either way.
        if (this.IsAlive())
            UpdateUIAds();
        yield break;
    }
}
