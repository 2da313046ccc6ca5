namespace Vantorix.Game;

/// <summary>Who stops the battle: the button, the back key, and another window in front. In a battle nobody else hears the back key.</summary>
public partial class UIGameplay : IBackStep
{
    const int InPlay = 2;

    /// <summary>Nobody looks: minimised, or behind another window.</summary>
    public bool isAway;

    public void ClickPause()
    {
        if (GameManager.Instance.countMove < InPlay || GameManager.state == GameManager.State.WaitWin)
            return;
        SoundManager.instance.PlaySoundUI(GAMESTATE.SOUND_CLICK);
        Pause();
    }

    /// <summary>An endless run may be left from here, and is kept for that. What is won can't be left any more.</summary>
    static void Pause()
    {
        if (AskToLeaveOthers())
            return;
        if (!GameManager.Instance.Mode.CanPause || GameManager.Instance.IsWon || GameManager.HasEnded)
            return;
        GameManager.Instance.SaveEndless();
        UIPause.PauseActive();
    }

    static bool isAgainstPlayers => GameManager.Instance is { multiPlayer: true } or { fourPvP: true } or { survival: true };

    protected override void OnAppPause(bool paused) => isAway = paused;

    /// <summary>As soon as it can be: it may still be flying in, or a wheel may turn. A bot needs nobody who looks.</summary>
    protected override void Update()
    {
        if (isAway && GameManager.isPlaying && GameManager.Instance.countMove == InPlay && TimeScale.Current > 0 && !isAgainstPlayers && MatchFlow.Current == null
            && !UISpinEndless.hasInstance && !(MGPlayerAI.instance.IsAlive() && MGPlayerAI.instance.Enabled))
            Pause();
    }

    int IBackStep.BackOrder => IBackStep.Always;

    bool IBackStep.GoBack()
    {
        if (GameManager.hasInstance)
            AnswerBackKey();
        return true;
    }

    void AnswerBackKey()
    {
        if ((MatchFlow.Current != null || SurvivalManager.Current != null) && PopupManager.Instance.popupStacks.Count > 0)
            PopupManager.Instance.SequenceHidePopup();
        else if (!IsEndComing && !AskToLeaveOthers())
            AnswerBackKeyAlone();
    }

    /// <summary>Whoever wanted a pause, or out of the flight, has not seen yet how it has ended: Escape waits as long as the buttons there.</summary>
    static bool IsEndComing =>
        GameObject.FindFirst<MatchResult>() is { IsComing: true } || GameObject.FindFirst<UISurvivalEndgame>() is { IsComing: true } || GameObject.FindFirst<UIUniverseXEndgame>() is { IsComing: true };

    /// <summary>False where one flies alone: what others fly too never stands still.</summary>
    static bool AskToLeaveOthers()
    {
        if (MatchFlow.Current is { } match)
            match.AskToLeave();
        else if (SurvivalManager.Current is { } race)
            race.AskToLeave();
        else
            return false;
        return true;
    }

    void AnswerBackKeyAlone()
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
        if (GameManager.Instance.Ended != BattleEnd.None)
        {
            if (PopupManager.Instance.popupStacks.Count > 0)
                PopupManager.Instance.SequenceHidePopup();
            else if (frozenGift is { IsActiveAndEnabled: true })
                frozenGift.ClickSkip();
            else if (holdsPlayer)
                wantsHome = true;
            else
                ClickHome();
            return;
        }
        if (GAMESTATE.isPauseAds || GameManager.IsAtRest || GameManager.state == GameManager.State.WaitWin)
            return;
        if (PopupManager.Instance.popupStacks.Exists(static popup => popup is not UIPause))
            PopupManager.Instance.SequenceHidePopup();
        else if (UIPause.hasInstance && UIPause.Instance.IsShowed)
            UIPause.Instance.ClickResume();
        else if (GameManager.Instance.countMove >= InPlay && GameManager.state == GameManager.State.Playing)
            Pause();
    }

    void DeclineRevive()
    {
        if (PopupManager.Instance.popupStacks.Count > 0)
            PopupManager.Instance.SequenceHidePopup();
        // Whoever wanted a pause has not read yet what is offered.
        else if (UISaveMe.instance is { } offer && offer.btnSkip.IsWithinReach(GoOnKey.JustAppeared))
            offer.ClickSkip();
    }
}
