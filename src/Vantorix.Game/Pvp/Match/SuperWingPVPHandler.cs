namespace Vantorix.Game;

/// <summary>Reports the use of a super wing to the other players of a match, because some wings affect them.</summary>
public static class SuperWingPVPHandler
{
    public static void SendPVPSuperWingEvent() => MatchFlow.Current?.ReportWing(ItemManager.indexSuperWing);
}
