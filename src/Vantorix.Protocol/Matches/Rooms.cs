using System.Text.Json;

namespace Vantorix.Protocol;

/// <summary>Connection for match rooms. Messages in both directions are JSON texts with a code "c".</summary>
public static class RoomDoor
{
    public const string Path = "/rooms";

    // Codes of messages sent by the game.
    public const int Search = 1;
    public const int Create = 2;
    public const int Join = 3;
    public const int Leave = 4;
    public const int ChangeSelf = 5;
    public const int ChangeRoom = 6;
    public const int Raise = 7;
    public const int Settle = 8;
    public const int Look = 9;

    // Codes of messages sent by the server.
    public const int Entered = 20;
    public const int Refused = 21;
    public const int Left = 22;
    public const int Came = 23;
    public const int Went = 24;
    public const int PlayerChanged = 25;
    public const int RoomChanged = 26;
    public const int Raised = 27;
    public const int Settled = 28;
    public const int Seen = 29;
}

/// <summary>A message from the game. Fields that its code does not need are left out.</summary>
/// <param name="name">Name of the room to create or join.</param>
/// <param name="version">Version of the game. Players with different versions are never matched.</param>
/// <param name="filters">
/// A search looks for an open room with the first of these filters, then with the second, and so on. If there is none,
/// it opens a room with the first. When a room is changed, its new filter for later searches.
/// </param>
/// <param name="values">Values to set; others keep theirs. On entering a room, the player's initial values.</param>
/// <param name="terms">If set when a room is opened, the server referees its matches.</param>
public sealed record RoomWish(
    int c,
    string name = "",
    string version = "",
    int seats = 0,
    int[]? filters = null,
    bool? isOpen = null,
    Dictionary<string, JsonElement>? values = null,
    int code = 0,
    JsonElement? data = null,
    MatchTerms? terms = null
);

/// <summary>A player in a room. Numbers count from 1 and are never reused.</summary>
/// <param name="isHere">False while the connection is lost. The player's place is kept for a while.</param>
public sealed record RoomPlayer(int number, string id, bool isHere, Dictionary<string, JsonElement> values);

/// <summary>The state of a room, sent to a player who enters it. The first player is the leader.</summary>
/// <param name="t">Room time in milliseconds, as in all events.</param>
/// <param name="pace">Speed of the room time; 1 except in tests.</param>
public sealed record RoomState(
    int c,
    string name,
    int you,
    int seats,
    int filter,
    bool isOpen,
    List<RoomPlayer> players,
    Dictionary<string, JsonElement> values,
    long t = 0,
    double pace = 1
);

/// <summary>An event in a room. All players receive the events in the same order.</summary>
/// <param name="number">Number of the player that the event is about.</param>
public sealed record RoomNews(
    int c,
    int number = 0,
    RoomPlayer? player = null,
    int filter = 0,
    bool isOpen = false,
    Dictionary<string, JsonElement>? values = null,
    int code = 0,
    JsonElement? data = null,
    long t = 0,
    MatchTerms? terms = null
);
