namespace Vantorix.Game;

/// <summary>
/// Pauses the battle: by the button, by the back key, or when the window goes into the background.
/// </summary>
public sealed class BattlePause : Component, IBackStep
{
    /// <summary>Whether the window is minimised or in the background.</summary>
    public bool IsInBackground;

    static BattleScreen Screen => BattleScreen.Instance!;

    protected override void Start() => Screen.PauseButton?.Clicked.SetOnlyListener(ClickPause);

    public void ClickPause()
    {
        bool isFlyingIn = BattleManager.Instance.FlightPhase < FlightPhase.InPlay;
        if (isFlyingIn || BattleManager.State == BattleState.WaitingForWin)
            return;
        SoundManager.PlayClick();
        PauseOrAskToLeave();
    }

    /// <summary>
    /// In a battle with other players, asks whether to leave it. Pauses any other battle that is still undecided, and
    /// saves an endless run in case the player leaves it now.
    /// </summary>
    static void PauseOrAskToLeave()
    {
        if (TryAskToLeaveMatch())
            return;
        if (!BattleManager.Instance.Mode.CanPause || BattleManager.Instance.IsWon || BattleManager.HasEnded)
            return;
        EndlessRun.Save(BattleManager.Instance);
        PausePopup.PauseBattle();
    }

    static bool IsAgainstPlayers => BattleMode.Current.IsLive;

    protected override void OnBackgroundChanged(bool paused) => IsInBackground = paused;

    protected override void Update()
    {
        // Not everything can be paused at once: the ship may still be flying in, or a wheel may be spinning.
        if (IsInBackground && CanPauseInBackground)
            PauseOrAskToLeave();
    }

    static bool CanPauseInBackground =>
        BattleManager.IsPlaying
        && BattleManager.Instance.FlightPhase == FlightPhase.InPlay
        && GameSpeed.Current > 0
        && !IsAgainstPlayers
        && MatchFlow.Current == null
        && !EndlessWheelPopup.HasInstance
        && !IsBotFlying;

    static bool IsBotFlying => PlayerBot.Instance.Exists() && PlayerBot.Instance.Enabled;

    int IBackStep.BackOrder => IBackStep.AlwaysActiveOrder;

    /// <summary>Always returns true, so that nothing else handles the key during a battle.</summary>
    bool IBackStep.GoBack()
    {
        if (BattleManager.HasInstance)
            HandleBackKey();
        return true;
    }

    static void HandleBackKey()
    {
        if ((MatchFlow.Current != null || SurvivalRace.Current != null) && PopupManager.Instance.OpenPopups.Count > 0)
            PopupManager.Instance.HideTopPopup();
        else if (!IsResultAppearing && !TryAskToLeaveMatch())
            HandleSinglePlayerBackKey();
    }

    /// <summary>
    /// Whether the result is still appearing. A player who wanted to pause or leave has not seen it yet, so Escape is
    /// ignored until its buttons are enabled.
    /// </summary>
    static bool IsResultAppearing =>
        GameObject.FindFirst<MatchResultScreen>() is { IsAppearing: true }
        || GameObject.FindFirst<SurvivalResultScreen>() is { IsAppearing: true }
        || GameObject.FindFirst<UniverseXResultScreen>() is { IsAppearing: true };

    /// <summary>
    /// Asks whether to leave a battle with other players, which cannot be paused. Returns false in a single-player
    /// battle.
    /// </summary>
    static bool TryAskToLeaveMatch()
    {
        if (MatchFlow.Current is { } match)
            match.AskToLeave();
        else if (SurvivalRace.Current is { } race)
            race.AskToLeave();
        else
            return false;
        return true;
    }

    /// <summary>Handles the back key in a single-player battle: it closes, declines or pauses what is there.</summary>
    static void HandleSinglePlayerBackKey()
    {
        if (EndlessWheelPopup.HasInstance)
            EndlessWheelPopup.Instance.Hide();
        // Nothing else reacts to the key while the wheel is still there.
        if (EndlessWheelPopup.HasInstance || IsAgainstPlayers)
            return;
        if (Screen.Shows(static screen => screen.RevivePanel))
        {
            DeclineRevive();
            return;
        }
        if (BattleManager.Instance.Outcome != BattleOutcome.None)
        {
            LeaveResult();
            return;
        }
        bool isWaiting = CurrentBattle.IsPausedByAdvert || BattleManager.State == BattleState.WaitingForWin;
        if (!isWaiting && !BattleManager.IsShipGone)
            PauseOrResume();
    }

    static void LeaveResult()
    {
        if (PopupManager.Instance.OpenPopups.Count > 0)
            PopupManager.Instance.HideTopPopup();
        else if (Screen.FrozenGift is { IsActiveAndEnabled: true } gift)
            gift.ClickSkip();
        else if (Screen.IsResultLocked)
            Screen.HasPressedBack = true;
        else
            ResultButtons.LeaveBattle();
    }

    static void PauseOrResume()
    {
        bool isFlying =
            BattleManager.Instance.FlightPhase >= FlightPhase.InPlay && BattleManager.State == BattleState.Playing;
        if (PopupManager.Instance.OpenPopups.Exists(static popup => popup is not PausePopup))
            PopupManager.Instance.HideTopPopup();
        else if (PausePopup.HasInstance && PausePopup.Instance.IsShown)
            PausePopup.Instance.ClickResume();
        else if (isFlying)
            PauseOrAskToLeave();
    }

    static void DeclineRevive()
    {
        if (PopupManager.Instance.OpenPopups.Count > 0)
            PopupManager.Instance.HideTopPopup();
        // Ignore the key just after the offer appears: the player wanted to pause, and has not read it yet.
        else if (ReviveOfferPanel.Instance is { } offer && offer.SkipButton.CanBeClicked(ContinueKey.NewButtonSeconds))
            offer.ClickSkip();
    }
}
