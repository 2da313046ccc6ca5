namespace Vantorix.Game;

// The claim, and what waits for it.
public partial class UIRewardAll
{
    /// <summary>One tap is one claim: what it closes can not be tapped again.</summary>
    public void ClickClaim()
    {
        if (!uiRewardResult.ActiveSelf && !uiRewardResultTotal.ActiveSelf)
            return;
        isBrief = false;
        anywhere.SetActive(false);
        SoundManager.instance.PlaySoundUI(GAMESTATE.SOUND_CLICK);
        foreach (ItemRewardAll card in itemReward.Concat(itemRewardTotal).Where(static card => card.GameObject.Active))
            flight.Send(card);
        foreach (GameObject panel in new[] { uiRewardResult, uiRewardResultTotal, eventObj, btnGoEvent.GameObject, backdrop })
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
        GoOn();
    }

    /// <summary>Flows that showed a reward and wait until it is claimed.</summary>
    static void GoOn()
    {
        if (ItemManager.isSpinningEndgame)
            UISpinEndgame.GoOn();
        UISpinEndless.GoOn();
    }
}
