using System.Text.Json;

namespace Vantorix.Protocol;

/// <summary>The place of match rooms: JSON texts with a code "c" in both directions.</summary>
public static class RoomDoor
{
    public const string Path = "/rooms";

    // What a game says.
    public const int Search = 1, Create = 2, Join = 3, Leave = 4, ChangeSelf = 5, ChangeRoom = 6, Raise = 7, Settle = 8, Look = 9;

    // What it hears.
    public const int Entered = 20, Refused = 21, Left = 22, Came = 23, Went = 24, PlayerChanged = 25, RoomChanged = 26, Raised = 27, Settled = 28, Seen = 29;
}

/// <summary>Everything that a game can say; what a code does not need is left out.</summary>
/// <param name="name">Of the room that is to be created or joined.</param>
/// <param name="version">Games of different versions never meet.</param>
/// <param name="filters">
/// A search finds an open room that carries the first of them, else the second, and so on; where there is none it opens
/// one with the first. To a change of the room it is the new one, which later searches go by.
/// </param>
/// <param name="values">Take the place of those that have the same names. Who enters brings his first ones.</param>
/// <param name="terms">Who opens a room with terms has its matches decided by the server.</param>
public sealed record RoomWish(
    int c, string name = "", string version = "", int seats = 0, int[]? filters = null, bool? isOpen = null,
    Dictionary<string, JsonElement>? values = null, int code = 0, JsonElement? data = null, MatchTerms? terms = null);

/// <summary>A player in a room. Numbers count from 1 and are never given twice.</summary>
/// <param name="isHere">Who lost the connection keeps his seat for a while.</param>
public sealed record RoomPlayer(int number, string id, bool isHere, Dictionary<string, JsonElement> values);

/// <summary>A room as it is to somebody who enters it. The first player is the one who leads.</summary>
/// <param name="t">The room's time in milliseconds, as in all news.</param>
/// <param name="pace">How fast that runs: 1 outside tests.</param>
public sealed record RoomState(
    int c, string name, int you, int seats, int filter, bool isOpen, List<RoomPlayer> players, Dictionary<string, JsonElement> values, long t = 0, double pace = 1);

/// <summary>What happened in the room, in the one order that all its players hear.</summary>
/// <param name="number">Whom it is about.</param>
public sealed record RoomNews(
    int c, int number = 0, RoomPlayer? player = null, int filter = 0, bool isOpen = false, Dictionary<string, JsonElement>? values = null, int code = 0, JsonElement? data = null, long t = 0,
    MatchTerms? terms = null);
