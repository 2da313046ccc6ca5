namespace Vantorix.Game;

// What a click on "Claim" does: it closes the list, and continues what was waiting for that. This can be another list,
// the daily reward of a subscription, or a wheel.
public partial class RewardPopup
{
    /// <summary>Claims the shown rewards. The panels close at once, so a second click has no effect.</summary>
    public void ClickClaim()
    {
        if (!ListPanel.IsActiveSelf)
            return;
        shouldCloseByItself = false;
        FullScreenButton.SetActive(false);
        SoundManager.PlayClick();
        foreach (RewardCard card in ListCards.Where(static card => card.GameObject.IsActive))
            Flight.Send(card);
        HideList();
        if (remainingRewards != null)
        {
            Show(remainingRewards);
            return;
        }
        if (ShowListAfterClaim is { } showList)
        {
            ShowListAfterClaim = null;
            showList();
            return;
        }
        ShowSubscriptionReward();
        SessionNotices.ModeToAnnounce = "";
        ShouldShowEventButton = false;
        ContinueWheels();
    }

    /// <summary>Continues the wheels that have shown a reward and wait until it is claimed.</summary>
    static void ContinueWheels()
    {
        if (OpenScreens.IsResultWheelSpinning)
            ResultWheelPopup.ContinueAfterPrize();
        EndlessWheelPopup.ContinueAfterPrize();
    }

    /// <summary>
    /// Claims the rewards and opens the event. It can only be opened from the home screen, so that is loaded first.
    /// </summary>
    public void ClickOpenEvent()
    {
        ClickClaim();
        if (Scenes.ActiveName == "Home")
        {
            PopupManager.Instance.HideAllPopups(EventScreen.Enter);
            return;
        }
        ShouldOpenEventAtHome = true;
        if (BattleScreen.Instance.Exists())
            ResultButtons.LeaveBattle();
        else
            LoadingOverlay.LoadScene("Home");
    }

    /// <summary>
    /// Shows the daily reward of the next active subscription, if one is due. During a battle it waits until the end,
    /// because the popup would hide the battle.
    /// </summary>
    public void ShowSubscriptionReward()
    {
        bool isInBattle = BattleScreen.Instance.Exists() && !BattleManager.HasEnded;
        if (!CanShowSubscriptionReward || isInBattle || Subscriptions.ClaimDailyGoods() is not { } due)
            return;
        Show(due.Rewards);
        SetHeader(FindTitle(due.Kind)!, Localize("subscription_days_left", Subscriptions.GetDaysLeft(due.Kind)));
    }

    static string? FindTitle(SubscriptionKind kind) =>
        kind switch
        {
            SubscriptionKind.GoldenSubscription => Localize("txt_goldsub"),
            SubscriptionKind.CrystalSubscription => Localize("txt_crystalsub"),
            SubscriptionKind.LegendarySubscription => Localize("txt_legendarysub"),
            _ => null,
        };
}
