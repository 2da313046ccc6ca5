namespace Vantorix.Game;

/// <summary>
/// Ends the battle when the tournament is over. A player who is just being offered a revive is not asked to pay for a
/// life that would end at once.
/// </summary>
sealed class TournamentEndWatcher : Component
{
    ScheduledTournament? tournament;

    protected override void Start() => tournament = CurrentTournament.Instance.CurrentOrNext;

    protected override void Update()
    {
        if (tournament == null || tournament.GetPhase(TrustedTime.Instance.UtcNow) == TournamentPhase.Running)
            return;
        if (BattleScreen.Instance is { ReviveDialog.IsOpen: true })
        {
            ToastManager.Instance.Show(Localize("txt_tournament_end"));
            DeclineRevive();
        }
        else if (BattleManager.State == BattleState.Playing)
        {
            ToastManager.Instance.Show(Localize("txt_tournament_end"));
            BattleManager.Instance.TournamentResult.EndWithTournament();
        }
    }

    static void DeclineRevive()
    {
        // The player may be confirming the payment.
        if (ConfirmPopup.HasInstance)
            ConfirmPopup.Instance.Hide();
        ReviveOfferPanel.Instance!.ClickSkip();
    }
}
