namespace Vantorix.Protocol;

/// <summary>Why a room was not entered.</summary>
public enum RoomRefusal
{
    /// <summary>The request was invalid.</summary>
    InvalidRequest,

    /// <summary>There is no room with that name.</summary>
    NotFound,

    Full,

    /// <summary>The room is already closed.</summary>
    Closed,

    /// <summary>The room is for players with another version of the game.</summary>
    OtherVersion,

    /// <summary>A new room cannot have that name, because another one has it.</summary>
    NameTaken,
}
