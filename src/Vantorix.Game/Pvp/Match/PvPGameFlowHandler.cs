namespace Vantorix.Game;

[Unbuilt("matches between players")]
public static partial class PvPGameFlowHandler
{
    /// <summary>Tells the match and the other players.</summary>
    public static void FireGameEvent(PvPSyncDataCode gameEvent, PvPPlayerData? data = null) { }
}
