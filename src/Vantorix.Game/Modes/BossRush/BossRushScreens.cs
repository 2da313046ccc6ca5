namespace Vantorix.Game;

/// <summary>Opens the screens of the boss rush, from anywhere in the game.</summary>
static class BossRushScreens
{
    /// <summary>Opens the lobby. Asks the server for the season first, because the lobby shows its data.</summary>
    public static void OpenLobby() => JoinSeasonAndOpen(static () => BossRushLobbyPopup.Instance.Show());

    /// <summary>Opens the lobby at the level that was played last.</summary>
    public static void ReopenLobby() =>
        JoinSeasonAndOpen(static () => BossRushLobbyPopup.Instance.Show(BossRushState.Level));

    static void JoinSeasonAndOpen(Action open) =>
        PlayerNamePopup.EnsureName(() => OpenAfterRequest(BossRushRequests.Join, open, "boss_rush_no_server"));

    public static void ShowLeague() =>
        OpenAfterRequest(
            BossRushRequests.ReadLeague,
            static () => BossRushLeaguePopup.Instance.Show(),
            "boss_rush_no_league"
        );

    /// <param name="sendRequest">Sends a request, and reports whether it succeeded.</param>
    static void OpenAfterRequest(Action<Action<bool>> sendRequest, Action open, string failureKey)
    {
        if (OpenScreens.IsWaitingForServer)
            return;
        WaitingPopup.Instance.Show();
        sendRequest(hasSucceeded =>
            WaitingPopup.Instance.Finish(() =>
            {
                if (hasSucceeded)
                    open();
                else
                    ToastManager.Instance.Show(Localize(failureKey));
            })
        );
    }
}
