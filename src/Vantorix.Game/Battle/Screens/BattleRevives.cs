/*
 * Runs the revive offer of a battle from showing it to bringing the ship back. OfferOrLose opens
 * the panel, or ends the battle as lost if the screen has none. Accept then takes the player's
 * choice by one of three ways: a free reward, a free offer or a payment, which all end in Revive.
 * IsOffered links the steps: it is set while the offer is open, and without it no revive goes
 * through.
 */
using System.Collections;

namespace Vantorix.Game;

/// <summary>The revives of a battle: their offer, their payment, and how many the player has used.</summary>
public sealed class BattleRevives(BattleScreen screen)
{
    /// <summary>Number of revives used in this battle.</summary>
    public int Count;
    public bool IsOffered { get; private set; }
    public bool HasOfferedLast;

    /// <summary>Whether drones that appear now were bought with a revive. They fight at full power.</summary>
    public bool ShouldStrengthenNewDrones;

    /// <summary>
    /// Static, so handlers stay subscribed across battles until they are removed.
    /// </summary>
    public static event Action? OnPlayerRevived;

    public void OfferOrLose()
    {
        if (screen.RevivePanel == null)
        {
            BattleManager.Instance.EndLostBattle();
            return;
        }
        IsOffered = true;
        screen.RevivePanel.SetActive(true);
    }

    public void HideOffer()
    {
        IsOffered = false;
        screen.RevivePanel?.SetActive(false);
    }

    public void AcceptFree() => Accept(ReviveOffer.Free);

    public void Accept(ReviveOffer offer)
    {
        SoundManager.PlayClick();
        AnalyticsManager.Instance.ReportReviveAccepted();
        // Revive clears IsOffered through HideOffer, so a second click on the same offer stops
        // here and neither pays nor revives again.
        if (!IsOffered)
            return;
        if (offer.IsFreeReward)
        {
            FreeRewardCounters.CountClick();
            FreeRewards.GrantIfEnabled(ReviveWithFreeReward(offer), FreeRewardPlace.SaveMe);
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
        // Energy and price are both checked before anything is taken, so a player who lacks one of
        // them does not lose the other.
        if (!EnergyRegeneration.RegenerateAndCheckEnergy(offer.Energy) || !Purchase.CanAfford(offer.Price))
            return false;
        if (Purchase.TryPay(offer.Price, PaymentPurpose.Revive) == null)
            return false;
        if (offer.Energy > 0)
            PlayerEnergy.SpendInBattle(offer.Energy);
        return true;
    }

    IEnumerator ReviveWithFreeReward(ReviveOffer offer)
    {
        FreeRewardCounters.CountTakenToday();
        // The offer may have closed, or the screen may be gone, by the time this routine runs, so
        // both are checked again.
        if (screen.Exists() && IsOffered)
            Revive(offer);
        yield break;
    }

    void Revive(ReviveOffer offer)
    {
        if (BattleManager.Instance.Revives.LastOfferBoss != 0)
            AnalyticsManager.Instance.ReportReviveAnswerAtBoss(CurrentBattle.Level, offer.Name);
        else
            AnalyticsManager.Instance.ReportReviveAnswerAtWave(CurrentBattle.Level, offer.Name);
        // Closes the offer before the battle resumes.
        HideOffer();
        if (offer.IsCountedAsRevive)
            Count++;
        BattleManager.Instance.Revive();
        offer.BringExtras?.Invoke();
        BattleManager.Instance.Hud?.RefreshBoosterButtons();
        PlayerShip.Instance.PowerLoss.GainSavedPower();
        OnPlayerRevived?.Invoke();
        PowerDisplay.Refresh();
    }
}
