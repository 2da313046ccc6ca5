namespace Vantorix.Game;

/// <summary>
/// Tells the match or co-op room that its battle is loaded. A battle need not report anything else, because ships and
/// lives are read in every frame.
/// </summary>
public static class BattleLoadedNotifier
{
    public static void ReportBattleLoaded()
    {
        MatchFlow.Current?.Battle.ReportLoaded();
        CoopRoom.Current?.ReportReady();
    }
}
