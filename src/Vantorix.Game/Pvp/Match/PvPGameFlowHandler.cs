namespace Vantorix.Game;

/// <summary>What the battle tells its match. Ships and lives are read anew each frame, so that is only the end of loading.</summary>
public static class PvPGameFlowHandler
{
    public static void HasLoaded()
    {
        MatchFlow.Current?.HasLoaded();
        CoUpRoomEventManager.Current?.HasLoaded();
    }
}
