/*
 * Offers a revive after the ship is lost and carries it out. ShowSaveMe opens the offer,
 * AcceptRevive takes the video, free or paid route, and each route ends in Revive. isShowSaveMe
 * links them: it is true only while the offer is open, and a click or a finished video that finds
 * it false revives nobody.
 */
using System.Collections;

namespace Vantorix.Game;

/// <summary>The revives of a battle.</summary>
public partial class UIGameplay
{
    /// <summary>Number of revives used in this battle.</summary>
    public int countRevives;
    public bool isShowSaveMe;
    public bool isShowReviveBoss;

    /// <summary>Whether drones that appear now were bought with a revive. They fight at full power.</summary>
    public bool isSaveSpecial;

    /// <summary>
    /// Static, so handlers stay subscribed after this screen is gone unless they remove themselves.
    /// </summary>
    public static event Action? OnPlayerRevived;

    public void ShowSaveMe()
    {
        // Without a panel there is nothing to accept, so the battle ends as lost.
        if (dialogSaveMe == null)
        {
            ShowInappPopup(BattleOutcome.Lost);
            return;
        }
        isShowSaveMe = true;
        dialogSaveMe.SetActive(true);
    }

    public void HideSaveMe()
    {
        isShowSaveMe = false;
        dialogSaveMe?.SetActive(false);
    }

    public void ClickReviveFree() => AcceptRevive(ReviveOffer.Free);

    public void AcceptRevive(ReviveOffer offer)
    {
        SoundManager.PlayClick();
        AnalyticsManager.Instance.ClickSaveMe();
        if (!isShowSaveMe)
            return;
        if (offer.IsVideo)
        {
            ItemManager.CountClickVideoReward();
            FreeGifts.Give(AfterVideo(offer), PlacementName.SaveMe);
        }
        else if (offer.IsFree)
        {
            FreeGifts.CountFree();
            Revive(offer);
        }
        else if (TryPay(offer))
        {
            Revive(offer);
        }
    }

    static bool TryPay(ReviveOffer offer)
    {
        // Both costs are checked before either is taken, so lacking energy never costs the price.
        if (!EnergyTimeManager.CheckEnoughEnergy(offer.Energy) || !Purchase.CanAfford(offer.Price))
            return false;
        if (Purchase.TryPay(offer.Price, PaymentPurpose.Revive) == null)
            return false;
        // Energy is taken only once the payment has succeeded.
        if (offer.Energy > 0)
            ItemManager.SpendInBattle(offer.Energy);
        return true;
    }

    IEnumerator AfterVideo(ReviveOffer offer)
    {
        ItemManager.AddDailyVideoWatched();
        // The screen may be gone or the offer closed by now; the video still counts towards the
        // day.
        if (this.IsAlive() && isShowSaveMe)
            Revive(offer);
        yield break;
    }

    void Revive(ReviveOffer offer)
    {
        if (GameManager.Instance.dieByBossCampaign != 0)
            AnalyticsManager.Instance.Click_Revive_Boss(GameManager.levelScene, offer.Name);
        else
            AnalyticsManager.Instance.Click_Revive_Wave(GameManager.levelScene, offer.Name);
        HideSaveMe();
        // Only offers with Counts set use up a revive.
        if (offer.Counts)
            countRevives++;
        GameManager.Instance.Revive();
        offer.Brings?.Invoke();
        GameManager.Instance.hud?.UpdateBoosters();
        Player.Instance.GainSavedPower();
        // Raised after the offer's extras are applied, so handlers see them.
        OnPlayerRevived?.Invoke();
        PlayerController.RefreshPowerDisplay();
    }
}
