namespace Vantorix.Game;

/// <summary>
/// Events that the battle reports to its match. The end of loading is the only one, because the match itself reads
/// ships and lives in every frame.
/// </summary>
public static class BattleLoadedNotifier
{
    public static void ReportBattleLoaded()
    {
        MatchFlow.Current?.ReportLoaded();
        CoopRoom.Current?.ReportReady();
    }
}
