namespace Vantorix.Game;

/// <summary>Opens the screens of the boss rush, from anywhere in the game.</summary>
static class BossRushScreens
{
    /// <summary>Opens the lobby. Asks the server for the season first, because the lobby shows its data.</summary>
    public static void OpenLobby() => JoinSeasonAndOpen(static () => BossRushLobbyPopup.Instance.Show());

    /// <summary>Opens the lobby at the level that was played last.</summary>
    public static void ReopenLobby() =>
        JoinSeasonAndOpen(static () => BossRushLobbyPopup.Instance.Show(RushState.Level));

    static void JoinSeasonAndOpen(Action open) =>
        PlayerNamePopup.EnsureName(() => OpenAfterRequest(GameRequests.JoinBossRush.Join, open, "rush_no_server"));

    public static void ShowLeague() =>
        OpenAfterRequest(
            GameRequests.ReadBossRushLeague.ReadLeague,
            static () => BossRushLeaguePopup.Instance.Show(),
            "rush_no_league"
        );

    static void OpenAfterRequest(Action<Action<bool>> server, Action open, string failure)
    {
        if (GameState.IsWaitingForServer)
            return;
        WaitingPopup.Instance.Show();
        server(isAnswered =>
            WaitingPopup.Instance.Hide(() =>
            {
                if (isAnswered)
                    open();
                else
                    ToastManager.Instance.Show(Localize(failure));
            })
        );
    }
}
