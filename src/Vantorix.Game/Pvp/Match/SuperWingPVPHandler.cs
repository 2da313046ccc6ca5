namespace Vantorix.Game;

/// <summary>The others in a match feel some of the super wings.</summary>
public static class SuperWingPVPHandler
{
    public static void SendPVPSuperWingEvent() => MatchFlow.Current?.TellOfWing(ItemManager.indexSuperWing);
}
