namespace Vantorix.Game;

/// <summary>The popup for the daily donation of gold and crystals to the clan.</summary>
public sealed class ClanDonationPopup : SingletonPopup<ClanDonationPopup>
{
    public Stepper GoldStepper = null!;
    public Stepper CrystalStepper = null!;
    public Text GainText = null!;

    Action<DonateToClanRequest>? onDonate;
    int earnedPoints;

    /// <param name="earnedPoints">Clan points that the player gets for any donation.</param>
    public void Show(int earnedPoints, Action<DonateToClanRequest> onDonate)
    {
        this.earnedPoints = earnedPoints;
        this.onDonate = onDonate;
        GoldStepper.Show(
            value: ClanRules.DonationStep,
            min: ClanRules.DonationStep,
            max: ClanRules.MaxDonatedGold,
            step: ClanRules.DonationStep,
            static amount => FormatNumber(amount),
            ShowGain
        );
        CrystalStepper.Show(
            value: 0,
            min: 0,
            max: ClanRules.MaxDonatedCrystals,
            step: 1,
            static amount => FormatNumber(amount),
            ShowGain
        );
        ShowGain();
        ShowOnTop();
    }

    /// <summary>Shows the gold that the clan gets for the chosen amounts, and the player's points.</summary>
    void ShowGain() =>
        GainText.Value = Localize(
            "clan_donate_about",
            FormatNumber(ClanRules.ConvertToTreasuryGold(GoldStepper.Value, CrystalStepper.Value)),
            earnedPoints
        );

    public void ClickDonate()
    {
        SoundManager.PlayClick();
        if (!Wallet.HasGold(GoldStepper.Value))
            PurchasePopup.OfferMissingGold(GoldStepper.Value);
        else if (!Wallet.HasCrystals(CrystalStepper.Value))
            PurchasePopup.OfferMissingCrystals(CrystalStepper.Value);
        else
            Hide(() => onDonate?.Invoke(new() { Gold = GoldStepper.Value, Crystals = CrystalStepper.Value }));
    }

    public void ClickClose()
    {
        SoundManager.PlayClick();
        Hide();
    }
}
