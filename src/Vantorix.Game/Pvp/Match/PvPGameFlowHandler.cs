namespace Vantorix.Game;

/// <summary>What the battle tells its match.</summary>
public static partial class PvPGameFlowHandler
{
    /// <summary>Ships and lives are read anew each frame, so only the end of loading has to be told.</summary>
    public static void FireGameEvent(PvPSyncDataCode gameEvent, PvPPlayerData? data = null)
    {
        if (gameEvent != PvPSyncDataCode.LoadGamePlayCompleted)
            return;
        MatchFlow.Current?.HasLoaded();
        CoUpRoomEventManager.Current?.HasLoaded();
    }
}
