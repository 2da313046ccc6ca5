namespace Vantorix.Game;

// Claims the rewards, and continues what was waiting for that.
public partial class RewardPopup
{
    /// <summary>Claims the shown rewards. The panels close at once, so a second click has no effect.</summary>
    public void ClickClaim()
    {
        if (!ListPanel.IsActiveItself && !TotalsPanel.IsActiveItself)
            return;
        shouldCloseByItself = false;
        FullScreenButton.SetActive(false);
        SoundManager.PlayClick();
        foreach (RewardCard card in ListCards.Concat(TotalCards).Where(static card => card.GameObject.IsActive))
            Flight.Send(card);
        foreach (GameObject panel in new[] { ListPanel, TotalsPanel, EventText, OpenEventButton.GameObject, Backdrop })
            panel.SetActive(false);
        if (rewardsForNextList is { } more)
        {
            Show(more);
            return;
        }
        if (ShowNextList is { } next)
        {
            ShowNextList = null;
            next();
            return;
        }
        ShowSubscriptionReward();
        SessionNotices.ModeToAnnounce = "";
        ShouldShowEvent = false;
        ContinueWheels();
    }

    /// <summary>Continues the wheels that have shown a reward and wait until it is claimed.</summary>
    static void ContinueWheels()
    {
        if (OpenScreens.IsResultWheelSpinning)
            ResultWheelPopup.ContinueAfterPrize();
        EndlessWheelPopup.ContinueAfterPrize();
    }
}
