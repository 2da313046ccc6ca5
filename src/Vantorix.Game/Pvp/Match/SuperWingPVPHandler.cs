namespace Vantorix.Game;

[Unbuilt("matches between players")]
public static partial class SuperWingPVPHandler
{
    public static void SendPVPSuperWingEvent() { }
}
