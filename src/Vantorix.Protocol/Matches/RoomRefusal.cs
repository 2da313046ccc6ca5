namespace Vantorix.Protocol;

/// <summary>Why a room was not entered.</summary>
public enum RoomRefusal
{
    Unsound,
    Unknown,
    Full,
    UsedUp,
    OtherVersion,
    Taken,
}
