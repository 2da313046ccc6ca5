using System.Text.Json;
using System.Text.Json.Serialization;

namespace Vantorix.Protocol;

/// <summary>
/// Connection for match rooms. Players in the same room see each other's values and events. Messages in both directions
/// are JSON texts. Their code, "c", says what they are about.
/// </summary>
public static class RoomProtocol
{
    public const string Path = "/rooms";

    // Codes of messages sent by the game (RoomRequest).
    public const int Search = 1;
    public const int Create = 2;
    public const int Join = 3;
    public const int Leave = 4;
    public const int ChangeSelf = 5;
    public const int ChangeRoom = 6;
    public const int RaiseEvent = 7;
    public const int AskForResult = 8;
    public const int LookUpRoom = 9;

    // Codes of messages sent by the server. Entered comes with a RoomState, the others are RoomEvents.
    public const int Entered = 20;
    public const int Refused = 21;
    public const int Left = 22;
    public const int PlayerJoined = 23;
    public const int PlayerLeft = 24;
    public const int PlayerChanged = 25;
    public const int RoomChanged = 26;
    public const int EventRaised = 27;
    public const int MatchResult = 28;
    public const int RoomFound = 29;
}

/// <summary>A message from the game. Fields that its code does not need are left out.</summary>
/// <param name="Name">Name of the room to create or join.</param>
/// <param name="Version">Version of the game. Players with different versions are never matched.</param>
/// <param name="Filters">
/// Only rooms and searches with the same filter meet. A search looks for an open room with the first of these filters,
/// then with the second, and so on. If there is none, it opens a room with the first. A change of a room sends a single
/// filter, which becomes that of the room.
/// </param>
/// <param name="ChangedValues">
/// Values to set. All others stay as they are. On entering a room, these are the player's initial values.
/// </param>
/// <param name="EventCode">For <see cref="RoomProtocol.RaiseEvent"/>: what has happened in the match.</param>
/// <param name="Terms">If set when a room is opened, the server referees its matches.</param>
[StoredAs("RoomWish")]
public sealed record RoomRequest(
    [property: JsonPropertyName("c")] int MessageCode,
    [property: JsonPropertyName("name")] string Name = "",
    [property: JsonPropertyName("version")] string Version = "",
    [property: JsonPropertyName("seats")] int SeatCount = 0,
    [property: JsonPropertyName("filters")] int[]? Filters = null,
    [property: JsonPropertyName("isOpen")] bool? IsOpen = null,
    [property: JsonPropertyName("values")] Dictionary<string, JsonElement>? ChangedValues = null,
    [property: JsonPropertyName("code")] int EventCode = 0,
    [property: JsonPropertyName("data")] JsonElement? EventData = null,
    [property: JsonPropertyName("terms")] MatchTerms? Terms = null
);

/// <summary>A player in a room. Numbers count from 1 and are never reused.</summary>
/// <param name="IsConnected">False while the connection is lost. The player's place is kept for a while.</param>
public sealed record RoomPlayer(
    [property: JsonPropertyName("number")] int Number,
    [property: JsonPropertyName("id")] string PlayerId,
    [property: JsonPropertyName("isHere")] bool IsConnected,
    [property: JsonPropertyName("values")] Dictionary<string, JsonElement> Values
);

/// <summary>The state of a room, sent to a player who enters it. The first player is the leader.</summary>
/// <param name="RoomTime">Room time in milliseconds, as in all events.</param>
/// <param name="ClockSpeed">Speed of the room time; 1 except in tests.</param>
public sealed record RoomState(
    [property: JsonPropertyName("c")] int MessageCode,
    [property: JsonPropertyName("name")] string Name,
    [property: JsonPropertyName("you")] int OwnNumber,
    [property: JsonPropertyName("seats")] int SeatCount,
    [property: JsonPropertyName("filter")] int Filter,
    [property: JsonPropertyName("isOpen")] bool IsOpen,
    [property: JsonPropertyName("players")] List<RoomPlayer> Players,
    [property: JsonPropertyName("values")] Dictionary<string, JsonElement> Values,
    [property: JsonPropertyName("t")] long RoomTime = 0,
    [property: JsonPropertyName("pace")] double ClockSpeed = 1
);

/// <summary>An event in a room. All players receive the events in the same order.</summary>
/// <param name="PlayerNumber">Number of the player that the event is about.</param>
/// <param name="EventCode">For <see cref="RoomProtocol.EventRaised"/>: what has happened in the match.</param>
public sealed record RoomEvent(
    [property: JsonPropertyName("c")] int MessageCode,
    [property: JsonPropertyName("number")] int PlayerNumber = 0,
    [property: JsonPropertyName("player")] RoomPlayer? Player = null,
    [property: JsonPropertyName("filter")] int Filter = 0,
    [property: JsonPropertyName("isOpen")] bool IsOpen = false,
    [property: JsonPropertyName("values")] Dictionary<string, JsonElement>? ChangedValues = null,
    [property: JsonPropertyName("code")] int EventCode = 0,
    [property: JsonPropertyName("data")] JsonElement? EventData = null,
    [property: JsonPropertyName("t")] long RoomTime = 0,
    [property: JsonPropertyName("terms")] MatchTerms? Terms = null
);
