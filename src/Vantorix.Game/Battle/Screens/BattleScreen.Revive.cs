/*
 * Handles the revive offer as part of the battle screen. OfferReviveOrLose shows the panel, or
 * records a loss through EndBattle when there is none. AcceptRevive sorts the chosen offer into
 * free reward, free or paid, and Revive carries out the result for all three. IsReviveOffered
 * guards this path: it is true from opening the panel until HideReviveOffer.
 */
using System.Collections;

namespace Vantorix.Game;

/// <summary>The revives of a battle.</summary>
public partial class BattleScreen
{
    /// <summary>Number of revives used in this battle.</summary>
    public int ReviveCount;
    public bool IsReviveOffered;
    public bool HasOfferedLastRevive;

    /// <summary>Whether drones that appear now were bought with a revive. They fight at full power.</summary>
    public bool ShouldStrengthenNewDrones;

    public static event Action? OnPlayerRevived;

    public void OfferReviveOrLose()
    {
        if (RevivePanel == null)
        {
            EndBattle(BattleOutcome.Lost);
            return;
        }
        IsReviveOffered = true;
        RevivePanel.SetActive(true);
    }

    public void HideReviveOffer()
    {
        IsReviveOffered = false;
        RevivePanel?.SetActive(false);
    }

    /// <summary>
    /// Takes the same path as a chosen offer, so it has no effect on the ship unless an offer is
    /// open.
    /// </summary>
    public void ReviveForFree() => AcceptRevive(ReviveOffer.Free);

    public void AcceptRevive(ReviveOffer offer)
    {
        SoundManager.PlayClick();
        AnalyticsManager.Instance.ReportReviveAccepted();
        if (!IsReviveOffered)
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
        if (!EnergyRegeneration.RegenerateAndCheckEnergy(offer.Energy) || !Purchase.CanAfford(offer.Price))
            return false;
        // A null result means that the payment failed. Energy is spent after this point, so a
        // failed payment costs none.
        if (Purchase.TryPay(offer.Price, PaymentPurpose.Revive) == null)
            return false;
        if (offer.Energy > 0)
            PlayerEnergy.SpendInBattle(offer.Energy);
        return true;
    }

    IEnumerator ReviveWithFreeReward(ReviveOffer offer)
    {
        FreeRewardCounters.CountTakenToday();
        // Checked again because the reward routine runs separately from the click, and the offer
        // may have been hidden in the meantime.
        if (this.Exists() && IsReviveOffered)
            Revive(offer);
        yield break;
    }

    void Revive(ReviveOffer offer)
    {
        // A LastOfferBoss other than 0 files the answer under a boss, and 0 files it under a wave.
        if (BattleManager.Instance.LastOfferBoss != 0)
            AnalyticsManager.Instance.ReportReviveAnswerAtBoss(CurrentBattle.Level, offer.Name);
        else
            AnalyticsManager.Instance.ReportReviveAnswerAtWave(CurrentBattle.Level, offer.Name);
        HideReviveOffer();
        // Offers without this flag revive the ship but leave ReviveCount as it was.
        if (offer.IsCountedAsRevive)
            ReviveCount++;
        BattleManager.Instance.Revive();
        offer.BringExtras?.Invoke();
        BattleManager.Instance.Hud?.RefreshBoosterButtons();
        PlayerShip.Instance.PowerLoss.GainSavedPower();
        OnPlayerRevived?.Invoke();
        PowerDisplay.Refresh();
    }
}
