/*
 * Gives each kind of match event an explicit byte value, so reordering the names does not change
 * their numbers.
 */
namespace Vantorix.Game;

/// <summary>What a match event is about.</summary>
public enum PvPSyncDataCode : byte
{
    /// <summary>
    /// Equals the enum's default, so an unset field reads as this.
    /// </summary>
    None = 0,
    LevelData = 1,
    RoomDataChange = 2,
    GameDataChange = 3,
    LoadGamePlayCompleted = 4,
    LoadRoomCompleted = 5,
    ResetState = 6,
    WinOnReachTargetFirst = 7,
    Death = 8,
    StartCountDown = 9,
    StopCountDown = 10,
    RequestReplay = 11,
    EndGamePlayersData = 12,
    ResetLoadRoomCompleted = 13,
    ForceRoomDataChange = 14,
    Reconnect = 15,
}
