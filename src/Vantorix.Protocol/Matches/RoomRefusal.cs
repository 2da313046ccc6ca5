namespace Vantorix.Protocol;

/// <summary>Why a room was not entered.</summary>
public enum RoomRefusal
{
    InvalidRequest,

    /// <summary>There is no room with that name.</summary>
    NotFound,
    Full,

    /// <summary>The players in the room do not wait for anybody else.</summary>
    Closed,

    /// <summary>The players in the room have another version of the game.</summary>
    OtherVersion,

    /// <summary>A room with that name cannot be created, because there is one already.</summary>
    NameTaken,
}
