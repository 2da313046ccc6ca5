namespace Vantorix.Game;

/// <summary>The way into the boss rush, from wherever it is asked for.</summary>
static class RushVisit
{
    /// <summary>The season is asked for first: the lobby shows what the server says.</summary>
    public static void Begin() => UIInputName.Before(static () => Ask(QuesselRequestBehaviour.JoinBossRushBehaviour.JoinBossRush, static () => UIBossRush.Instance.Show(), "rush_no_server"));

    public static void ShowLeague() => Ask(QuesselRequestBehaviour.ReadTopBossRushBehaviour.ReadTopBossRush, static () => UIBossRushLeague.Instance.Show(), "rush_no_league");

    static void Ask(Action<Action<bool>> server, Action open, string failure)
    {
        if (GAMESTATE.isWaitting)
            return;
        UIWating.Instance.Show();
        server(isAnswered => UIWating.Instance.Hide(() =>
        {
            if (isAnswered)
                open();
            else
                ToastManager.instance.Show(Say(failure));
        }));
    }
}
