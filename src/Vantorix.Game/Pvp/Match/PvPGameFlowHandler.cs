namespace Vantorix.Game;

/// <summary>
/// Events that the battle reports to its match. The match reads ships and lives itself in every frame, so the end of
/// loading is the only one.
/// </summary>
public static class PvPGameFlowHandler
{
    public static void OnBattleLoaded()
    {
        MatchFlow.Current?.ReportLoaded();
        CoUpRoomEventManager.Current?.ReportReady();
    }
}
