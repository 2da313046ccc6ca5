using System.Collections;

namespace Vantorix.Game;

/// <summary>Offers a revive to the player, takes the payment, and brings the ship back.</summary>
public sealed class ReviveDialog(BattleScreen screen)
{
    public bool IsOpen { get; private set; }

    /// <summary>Whether drones that appear now were bought with a revive. They fight at full power.</summary>
    public bool ShouldStrengthenNewDrones;

    public static event Action? OnPlayerRevived;

    static Revives Revives => BattleManager.Instance.Revives;

    /// <summary>Opens the offer. If the screen has none, the battle is lost.</summary>
    public void OfferOrLose()
    {
        if (screen.RevivePanel == null)
        {
            BattleManager.Instance.EndLostBattle();
            return;
        }
        IsOpen = true;
        screen.RevivePanel.SetActive(true);
    }

    public void Hide()
    {
        IsOpen = false;
        screen.RevivePanel?.SetActive(false);
    }

    public void AcceptFree() => Accept(ReviveOffer.Free);

    public void Accept(ReviveOffer offer)
    {
        SoundManager.PlayClick();
        AnalyticsManager.Instance.ReportReviveAccepted();
        if (!IsOpen)
            return;
        if (offer.IsFreeReward)
        {
            FreeRewardCounters.CountClick();
            FreeRewards.GrantIfEnabled(ReviveAsFreeReward(offer), FreeRewardPlace.SaveMe);
        }
        else if (offer.IsFree)
        {
            FreeRewards.CountForQuests();
            Revive(offer);
        }
        else if (TryPay(offer))
        {
            Revive(offer);
        }
    }

    static bool TryPay(ReviveOffer offer)
    {
        if (!EnergyRegeneration.RegenerateAndCheckEnergy(offer.Energy) || !Purchase.CanAfford(offer.Price))
            return false;
        if (Purchase.TryPay(offer.Price, PaymentPurpose.Revive) == null)
            return false;
        if (offer.Energy > 0)
            PlayerEnergy.PayForRevive(offer.Energy);
        return true;
    }

    /// <summary>Has nothing to wait for, but free rewards are granted by routines.</summary>
    IEnumerator ReviveAsFreeReward(ReviveOffer offer)
    {
        FreeRewardCounters.CountTakenToday();
        if (screen.Exists() && IsOpen)
            Revive(offer);
        yield break;
    }

    void Revive(ReviveOffer offer)
    {
        if (Revives.LastOfferBoss != 0)
            AnalyticsManager.Instance.ReportReviveAtBoss(CurrentBattle.Level, offer.Name);
        else
            AnalyticsManager.Instance.ReportReviveAtWave(CurrentBattle.Level, offer.Name);
        Hide();
        if (offer.IsCountedAsRevive)
            Revives.UsedCount++;
        BattleManager.Instance.Revive();
        offer.BringExtras?.Invoke();
        BattleManager.Instance.Hud?.RefreshBoosterButtons();
        PlayerShip.Instance.PowerLoss.GainSavedPower();
        OnPlayerRevived?.Invoke();
        PowerDisplay.Refresh();
    }
}
