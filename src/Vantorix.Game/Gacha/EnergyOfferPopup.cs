/*
 * Sells 75 energy for crystals and gives 15 for free after a cooldown. The end of the cooldown is
 * stored under SaveKeys.FreeEnergyCooldownEnd and copied to nextFreeEnergyTime by
 * UpdateFreeEnergyButton, which must therefore run after each write. Update only counts down to
 * that copy, and both ways of getting energy end in GrantEnergy.
 */
using System.Globalization;

namespace Vantorix.Game;

/// <summary>Offers play energy for crystals, or for free at intervals.</summary>
public sealed class EnergyOfferPopup : SingletonPopup<EnergyOfferPopup>
{
    const int BoughtEnergy = 75;
    const int FreeEnergy = 15;

    public Button BuyButton = null!;
    public Button FreeEnergyButton = null!;
    public Button CloseButton = null!;
    public Text FreeEnergyCountdownText = null!;
    public Text PriceText = null!;
    /// <summary>
    /// Start writes this to the label once, while BuyEnergy reads it at each click, so a later
    /// change would charge a price that is not shown.
    /// </summary>
    public int CrystalPrice = 5;
    public int FreeEnergyCooldownSeconds = 300;

    DateTime nextFreeEnergyTime;

    public static void Show() => Instance.ShowOnTop();

    protected override void Start()
    {
        BuyButton.Clicked.SetOnlyListener(BuyEnergy);
        FreeEnergyButton.Clicked.SetOnlyListener(ClaimFreeEnergy);
        CloseButton.Clicked.SetOnlyListener(Hide);
        PlainPrice.Show(PriceText, RewardType.Crystal, CrystalPrice);
        AnalyticsManager.Instance.FreeRewards.ReportOffer(FreeRewardPlace.BonusEnergy);
        UpdateFreeEnergyButton();
    }

    void UpdateFreeEnergyButton()
    {
        DateTime now = TrustedTime.Instance.Now;
        nextFreeEnergyTime = PlayerValues.ReadTimestamp(SaveKeys.FreeEnergyCooldownEnd, now);
        FreeEnergyButton.Interactable = nextFreeEnergyTime <= now;
        FreeEnergyCountdownText.Value = "";
    }

    protected override void Update()
    {
        // An enabled button means that no cooldown is running. When the time is up,
        // UpdateFreeEnergyButton enables it and clears the text, which ends the countdown.
        if (FreeEnergyButton.Interactable)
            return;
        TimeSpan left = nextFreeEnergyTime - TrustedTime.Instance.Now;
        if (left <= TimeSpan.Zero)
            UpdateFreeEnergyButton();
        else
            FreeEnergyCountdownText.Value = left.ToString(@"hh\:mm\:ss", CultureInfo.InvariantCulture);
    }

    void BuyEnergy()
    {
        SoundManager.PlayClick();
        // The whole pack must fit, and this is settled before any crystals are taken. If MaxOwned
        // were 100, a player with 25 could buy and one with 26 could not.
        bool hasRoom = PlayerEnergy.GetAmount() + BoughtEnergy <= PlayerEnergy.MaxOwned;
        if (!hasRoom)
            ToastManager.Instance.Show(Localize("notification_energy"));
        else if (Wallet.TryPay(CrystalPrice, CrystalUse.BuyEnergy, null, TransactionSource.None))
            GrantEnergy(BoughtEnergy, EnergySource.Crystal);
        else
            Purchase.ShowMissingResources(new(Crystals: CrystalPrice));
    }

    static void GrantEnergy(int energy, EnergySource source)
    {
        PlayerEnergy.Add(energy, source);
        RewardPopup.Instance.Show(new RewardList().AddGranted(RewardType.Energy, energy));
    }

    void ClaimFreeEnergy()
    {
        SoundManager.PlayClick();
        FreeRewardCounters.CountClick();
        if (FreeRewards.AreEnabled())
            FreeRewards.GrantIfEnabled(GrantFreeEnergy, FreeRewardPlace.BonusEnergy);
    }

    void GrantFreeEnergy()
    {
        // Stored before the button is updated, since that reads the time back. With 300 seconds
        // the countdown starts at about 00:05:00.
        PlayerValues.WriteTimestamp(
            SaveKeys.FreeEnergyCooldownEnd,
            TrustedTime.Instance.Now.AddSeconds(FreeEnergyCooldownSeconds)
        );
        GrantEnergy(FreeEnergy, EnergySource.VideoAds);
        UpdateFreeEnergyButton();
    }
}
