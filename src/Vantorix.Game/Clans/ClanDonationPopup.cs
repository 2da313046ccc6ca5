namespace Vantorix.Game;

/// <summary>The popup for the daily donation of gold and crystals to the clan.</summary>
public sealed class ClanDonationPopup : SingletonPopup<ClanDonationPopup>
{
    public Stepper GoldStepper = null!;
    public Stepper CrystalStepper = null!;
    public Text GainText = null!;

    Action<DonateClanRequest>? onSubmit;
    int earnedPoints;

    /// <param name="points">Clan points that the player earns for it.</param>
    public void Show(int points, Action<DonateClanRequest> onSubmit)
    {
        this.earnedPoints = points;
        this.onSubmit = onSubmit;
        GoldStepper.Show(
            ClanRules.DonationStep,
            ClanRules.DonationStep,
            ClanRules.MaxDonatedGold,
            ClanRules.DonationStep,
            static amount => Number(amount),
            ShowGain
        );
        CrystalStepper.Show(0, 0, ClanRules.MaxDonatedCrystals, 1, static amount => Number(amount), ShowGain);
        ShowGain();
        ShowOnTop();
    }

    void ShowGain() =>
        GainText.Value = Localize(
            "clan_donate_gain",
            Number(ClanRules.TreasuryGoldFor(GoldStepper.Value, CrystalStepper.Value)),
            earnedPoints
        );

    public void ClickGive()
    {
        SoundManager.PlayClick();
        if (!Wallet.HasGold(GoldStepper.Value))
            PurchasePopup.OfferMissingGold(GoldStepper.Value);
        else if (!Wallet.HasCrystals(CrystalStepper.Value))
            PurchasePopup.OfferMissingCrystals(CrystalStepper.Value);
        else
            Hide(() => onSubmit?.Invoke(new() { Gold = GoldStepper.Value, Crystals = CrystalStepper.Value }));
    }

    public void ClickClose()
    {
        SoundManager.PlayClick();
        Hide();
    }
}
