namespace Vantorix.Game;

/// <summary>
/// Pauses the battle: by the button, by the back key, or when the window goes into the background. During a battle,
/// nothing else handles the back key.
/// </summary>
public partial class UIGameplay : IBackStep
{
    /// <summary>Whether the window is minimised or in the background.</summary>
    public bool isInBackground;

    public void ClickPause()
    {
        if (GameManager.Instance.countMove < ShipPhase.InPlay || GameManager.state == GameManager.State.WaitWin)
            return;
        SoundManager.PlayClick();
        Pause();
    }

    /// <summary>
    /// Pauses the battle, and saves an endless run in case the player leaves it now. A battle that is already won
    /// cannot be paused or left.
    /// </summary>
    static void Pause()
    {
        if (AskToLeaveMatch())
            return;
        if (!GameManager.Instance.Mode.CanPause || GameManager.Instance.IsWon || GameManager.HasEnded)
            return;
        GameManager.Instance.SaveEndless();
        UIPause.PauseActive();
    }

    static bool isAgainstPlayers =>
        GameManager.Instance is { multiPlayer: true } or { fourPvP: true } or { survival: true };

    protected override void OnAppPause(bool paused) => isInBackground = paused;

    /// <summary>
    /// While the window is in the background, pauses as soon as possible: the ship may still be flying in, or a wheel
    /// may be spinning. A bot plays on.
    /// </summary>
    protected override void Update()
    {
        if (
            isInBackground
            && GameManager.isPlaying
            && GameManager.Instance.countMove == ShipPhase.InPlay
            && TimeScale.Current > 0
            && !isAgainstPlayers
            && MatchFlow.Current == null
            && !UISpinEndless.hasInstance
            && !(MGPlayerAI.instance.IsAlive() && MGPlayerAI.instance.Enabled)
        )
            Pause();
    }

    int IBackStep.BackOrder => IBackStep.AlwaysActiveOrder;

    bool IBackStep.GoBack()
    {
        if (GameManager.hasInstance)
            HandleBackKey();
        return true;
    }

    void HandleBackKey()
    {
        if (
            (MatchFlow.Current != null || SurvivalManager.Current != null)
            && PopupManager.Instance.popupStacks.Count > 0
        )
            PopupManager.Instance.SequenceHidePopup();
        else if (!IsResultAppearing && !AskToLeaveMatch())
            HandleBackKeySolo();
    }

    /// <summary>
    /// Whether the result is still appearing. A player who wanted to pause or leave has not seen it yet, so Escape is
    /// ignored until its buttons are enabled.
    /// </summary>
    static bool IsResultAppearing =>
        GameObject.FindFirst<MatchResult>() is { IsAppearing: true }
        || GameObject.FindFirst<UISurvivalEndgame>() is { IsAppearing: true }
        || GameObject.FindFirst<UIUniverseXEndgame>() is { IsAppearing: true };

    /// <summary>
    /// Asks whether to leave a battle with other players, which cannot be paused. Returns false in a single-player
    /// battle.
    /// </summary>
    static bool AskToLeaveMatch()
    {
        if (MatchFlow.Current is { } match)
            match.AskToLeave();
        else if (SurvivalManager.Current is { } race)
            race.AskToLeave();
        else
            return false;
        return true;
    }

    void HandleBackKeySolo()
    {
        if (UISpinEndless.hasInstance)
            UISpinEndless.Instance.Hide();
        if (UISpinEndless.hasInstance || isAgainstPlayers)
            return;
        if (this.Shows(screen => screen.dialogSaveMe))
        {
            DeclineRevive();
            return;
        }
        if (GameManager.Instance.Outcome != BattleOutcome.None)
        {
            if (PopupManager.Instance.popupStacks.Count > 0)
                PopupManager.Instance.SequenceHidePopup();
            else if (frozenGift is { IsActiveAndEnabled: true })
                frozenGift.ClickSkip();
            else if (isResultLocked)
                wantsHome = true;
            else
                ClickHome();
            return;
        }
        if (GAMESTATE.isPauseAds || GameManager.IsShipGone || GameManager.state == GameManager.State.WaitWin)
            return;
        if (PopupManager.Instance.popupStacks.Exists(static popup => popup is not UIPause))
            PopupManager.Instance.SequenceHidePopup();
        else if (UIPause.hasInstance && UIPause.Instance.IsShowed)
            UIPause.Instance.ClickResume();
        else if (GameManager.Instance.countMove >= ShipPhase.InPlay && GameManager.state == GameManager.State.Playing)
            Pause();
    }

    void DeclineRevive()
    {
        if (PopupManager.Instance.popupStacks.Count > 0)
            PopupManager.Instance.SequenceHidePopup();
        // Ignore the key just after the offer appears: the player wanted to pause, and has not read it yet.
        else if (UISaveMe.instance is { } offer && offer.btnSkip.CanBeClicked(ContinueKey.NewButtonSeconds))
            offer.ClickSkip();
    }
}
