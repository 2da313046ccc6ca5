namespace Vantorix.Game;

/// <summary>Opens the screens of the boss rush, from anywhere in the game.</summary>
static class BossRushScreens
{
    /// <summary>Opens the lobby. Asks the server for the season first, because the lobby shows its data.</summary>
    public static void OpenLobby() => Visit(static () => UIBossRush.Instance.Show());

    /// <summary>Opens the lobby at the level that was played last.</summary>
    public static void ReopenLobby() => Visit(static () => UIBossRush.Instance.Show(RushState.bossRushLevel));

    static void Visit(Action open) =>
        UIInputName.EnsureName(() =>
            OpenAfterRequest(GameRequests.JoinBossRushBehaviour.JoinBossRush, open, "rush_no_server")
        );

    public static void ShowLeague() =>
        OpenAfterRequest(
            GameRequests.ReadTopBossRushBehaviour.ReadTopBossRush,
            static () => UIBossRushLeague.Instance.Show(),
            "rush_no_league"
        );

    static void OpenAfterRequest(Action<Action<bool>> server, Action open, string failure)
    {
        if (GAMESTATE.isWaiting)
            return;
        UIWaiting.Instance.Show();
        server(isAnswered =>
            UIWaiting.Instance.Hide(() =>
            {
                if (isAnswered)
                    open();
                else
                    ToastManager.instance.Show(Localize(failure));
            })
        );
    }
}
