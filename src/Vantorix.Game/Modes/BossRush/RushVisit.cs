namespace Vantorix.Game;

/// <summary>The way into the boss rush, from wherever it is asked for.</summary>
static class RushVisit
{
    static string Say(string key) => LocalizationManager.Instance.GetLocalizedValue(key);

    /// <summary>The season is asked for first: the lobby shows what the server says.</summary>
    public static void Begin()
    {
        if (GAMESTATE.isWaitting)
            return;
        UIWating.Instance.Show();
        QuesselRequestBehaviour.JoinBossRushBehaviour.JoinBossRush(static isIn => UIWating.Instance.Hide(() =>
        {
            if (isIn)
                UIBossRush.Instance.Show();
            else
                ToastManager.instance.Show(Say("rush_no_server"));
        }));
    }

    public static void ShowLeague()
    {
        if (GAMESTATE.isWaitting)
            return;
        UIWating.Instance.Show();
        QuesselRequestBehaviour.ReadTopBossRushBehaviour.ReadTopBossRush(static isRead => UIWating.Instance.Hide(() =>
        {
            if (isRead)
                UIBossRushLeague.Instance.Show();
            else
                ToastManager.instance.Show(Say("rush_no_league"));
        }));
    }
}
