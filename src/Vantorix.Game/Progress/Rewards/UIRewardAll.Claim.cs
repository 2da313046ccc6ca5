namespace Vantorix.Game;

// Claims the rewards, and continues what was waiting for that.
public partial class UIRewardAll
{
    /// <summary>Claims the shown rewards. The panels close at once, so a second click has no effect.</summary>
    public void ClickClaim()
    {
        if (!uiRewardResult.ActiveSelf && !uiRewardResultTotal.ActiveSelf)
            return;
        isBrief = false;
        fullScreenButton.SetActive(false);
        SoundManager.PlayClick();
        foreach (ItemRewardAll card in itemReward.Concat(itemRewardTotal).Where(static card => card.GameObject.Active))
            flight.Send(card);
        foreach (
            GameObject panel in new[] { uiRewardResult, uiRewardResultTotal, eventObj, btnGoEvent.GameObject, backdrop }
        )
            panel.SetActive(false);
        if (rest is { } more)
        {
            Show(more);
            return;
        }
        if (Next is { } next)
        {
            Next = null;
            next();
            return;
        }
        ShowRewardSubscription();
        ItemManager.unlockedMode = "";
        isShowEvent = false;
        ContinueWheels();
    }

    /// <summary>Continues the wheels that have shown a reward and wait until it is claimed.</summary>
    static void ContinueWheels()
    {
        if (ItemManager.isSpinningEndgame)
            UISpinEndgame.ContinueAfterPrize();
        UISpinEndless.ContinueAfterPrize();
    }
}
