namespace Vantorix.Game;

/// <summary>The way into the boss rush, from wherever it is asked for.</summary>
static class RushVisit
{
    /// <summary>The season is asked for first: the lobby shows what the server says.</summary>
    public static void Begin() => Visit(static () => UIBossRush.Instance.Show());

    /// <summary>To the boss that was fought last.</summary>
    public static void Return() => Visit(static () => UIBossRush.Instance.Show(RushState.bossRushLevel));

    static void Visit(Action open) => UIInputName.Before(() => Ask(GameRequests.JoinBossRushBehaviour.JoinBossRush, open, "rush_no_server"));

    public static void ShowLeague() => Ask(GameRequests.ReadTopBossRushBehaviour.ReadTopBossRush, static () => UIBossRushLeague.Instance.Show(), "rush_no_league");

    static void Ask(Action<Action<bool>> server, Action open, string failure)
    {
        if (GAMESTATE.isWaiting)
            return;
        UIWaiting.Instance.Show();
        server(isAnswered => UIWaiting.Instance.Hide(() =>
        {
            if (isAnswered)
                open();
            else
                ToastManager.instance.Show(Say(failure));
        }));
    }
}
