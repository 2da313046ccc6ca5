namespace Vantorix.Game;

/// <summary>
/// Pauses the battle: by the button, by the back key, or when the window goes into the background. Also decides what
/// else the back key does during a battle.
/// </summary>
public sealed class BattlePause : Component, IBackStep
{
    /// <summary>Whether the window is minimised or in the background.</summary>
    public bool IsInBackground;

    static BattleScreen Screen => BattleScreen.Instance!;

    /// <summary>Whether other players take part, so that the battle cannot be paused.</summary>
    static bool IsAgainstPlayers => BattleMode.Current.IsLive || MatchFlow.Current != null;

    protected override void Start() => Screen.PauseButton?.Clicked.SetOnlyListener(ClickPause);

    public void ClickPause()
    {
        bool isFlyingIn = BattleManager.Instance.FlightPhase < FlightPhase.InPlay;
        if (isFlyingIn || BattleManager.State == BattleState.WaitingForWin)
            return;
        SoundManager.PlayClick();
        PauseOrAskToLeave();
    }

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
        && !EndlessWheelPopup.HasInstance
        && !IsBotFlying;

    static bool IsBotFlying => PlayerBot.Instance.Exists() && PlayerBot.Instance.Enabled;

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

    /// <summary>Asks whether to leave a match or a race. Returns false if there is none.</summary>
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

    int IBackStep.BackOrder => IBackStep.AlwaysActiveOrder;

    /// <summary>Always returns true, so that nothing else handles the key during a battle.</summary>
    bool IBackStep.GoBack()
    {
        if (!BattleManager.HasInstance)
            return true;
        bool isMatchOrRace = MatchFlow.Current != null || SurvivalRace.Current != null;
        if (isMatchOrRace && TryHideTopPopup())
            return true;
        if (!IsResultAppearing && !TryAskToLeaveMatch())
            HandleKeyOfSinglePlayer();
        return true;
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
    /// Handles the back key in a battle without other players. What is in front decides: the wheel, the offer of a
    /// revive, the result, or the battle itself.
    /// </summary>
    static void HandleKeyOfSinglePlayer()
    {
        if (EndlessWheelPopup.HasInstance)
            EndlessWheelPopup.Instance.Hide();
        // Nothing else reacts to the key while the wheel is still there.
        if (EndlessWheelPopup.HasInstance || IsAgainstPlayers)
            return;
        bool isReviveOffered = Screen.Shows(static screen => screen.RevivePanel);
        if (isReviveOffered || BattleManager.HasEnded)
        {
            if (TryHideTopPopup())
                return;
            if (isReviveOffered)
                DeclineRevive();
            else
                LeaveResult();
            return;
        }
        bool isWaiting = CurrentBattle.IsPausedByAdvert || BattleManager.State == BattleState.WaitingForWin;
        if (!isWaiting && !BattleManager.IsShipGone)
            PauseOrResume();
    }

    static bool TryHideTopPopup()
    {
        if (PopupManager.Instance.OpenPopups.Count == 0)
            return false;
        PopupManager.Instance.HideTopPopup();
        return true;
    }

    /// <summary>
    /// Declines the revive, but not just after the offer has appeared: the player wanted to pause, and has not read it
    /// yet.
    /// </summary>
    static void DeclineRevive()
    {
        if (ReviveOfferPanel.Instance is { } offer && offer.SkipButton.CanBeClicked(ContinueKey.NewButtonSeconds))
            offer.ClickSkip();
    }

    static void LeaveResult()
    {
        if (Screen.FrozenGift is { IsActiveAndEnabled: true } gift)
            gift.ClickSkip();
        else if (Screen.IsResultLocked)
            Screen.ShouldLeaveResult = true;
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
}
