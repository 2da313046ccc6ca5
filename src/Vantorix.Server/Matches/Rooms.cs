using System.Text.Json;

namespace Vantorix.Server;

/// <summary>
/// All match rooms. Players find one by search or by its name. Everybody in a room receives its events in the same
/// order, also the player who caused them, so that all games come to the same result.
/// </summary>
sealed partial class Rooms(
    TurnQueue turns,
    ServerOptions options,
    OpponentChooser opponentChooser,
    MatchResults results,
    SurvivalRaces races,
    Bans bans
) : LiveDoor<RoomRequest>
{
    const int MinSeats = 2;
    const int MaxSeats = 4;

    /// <summary>Longest name of a room, and of the game version that its players must have.</summary>
    public const int MaxNameLength = 64;

    /// <summary>How long a disconnected player keeps his seat, in room time.</summary>
    static readonly TimeSpan ReconnectTimeout = TimeSpan.FromSeconds(30);

    /// <summary>How long a disconnected player keeps his seat at least, in real time.</summary>
    static readonly TimeSpan MinReconnectTimeout = TimeSpan.FromSeconds(3);

    readonly List<Room> rooms = [];

    public override string Path => RoomProtocol.Path;

    public override void OnReceived(LiveConnection connection, RoomRequest request)
    {
        switch (request.MessageCode)
        {
            case RoomProtocol.Search or RoomProtocol.Create or RoomProtocol.Join:
                Enter(connection, request);
                break;
            case RoomProtocol.AskForResult:
                SendMissedResult(connection, request.Name);
                break;
            case RoomProtocol.LookUpRoom:
                SendTerms(connection, request);
                break;
            default:
                if (FindRoom(connection) is { } room)
                    HandleRequest(room, room.FindSeat(connection.PlayerId)!, request);
                break;
        }
    }

    /// <summary>Returns the room in which this game has a seat, not another game of the same player.</summary>
    Room? FindRoom(LiveConnection connection) =>
        rooms.Find(room => room.FindSeat(connection.PlayerId)?.Connection == connection);

    void Enter(LiveConnection connection, RoomRequest request)
    {
        Room? room = FindOrOpenRoom(connection, request);
        LeaveOtherRooms(connection, room);
        if (room == null)
        {
            Refuse(connection, request);
            return;
        }
        if (room.FindSeat(connection.PlayerId) == null)
            room.Match?.FreeSeatForRealPlayer();
        Dictionary<string, JsonElement>? values =
            room.Match == null ? request.ChangedValues : Match.SanitiseInitialValues(request.ChangedValues);
        room.Enter(connection, values);
        room.Match?.Update();
    }

    /// <summary>Returns the room that this request leads to, or null if it must be refused.</summary>
    Room? FindOrOpenRoom(LiveConnection connection, RoomRequest request)
    {
        if (bans.IsBanned(connection.PlayerId, ClosableFeatures.pvp) || !AreTermsAndNamesValid(request))
            return null;
        bool isSeatCountValid = request.SeatCount is >= MinSeats and <= MaxSeats;
        switch (request.MessageCode)
        {
            case RoomProtocol.Search:
                return isSeatCountValid && request.Filters is { Length: > 0 } ? Search(request) : null;
            case RoomProtocol.Create:
                bool isNameFree = request.Name is { Length: > 0 } && FindByName(request) == null;
                return isSeatCountValid && isNameFree ? Open(request.Name, request) : null;
            case RoomProtocol.Join:
                Room? room = FindByName(request);
                bool canEnter = room != null && (room.HasFreeSeat || room.FindSeat(connection.PlayerId) != null);
                return canEnter ? room : null;
            default:
                return null;
        }
    }

    static bool AreTermsAndNamesValid(RoomRequest request)
    {
        bool isNameTooLong =
            request
            is { Name.Length: > MaxNameLength }
                or { Version.Length: > MaxNameLength }
                or { Terms.RoomCode.Length: > MaxNameLength };
        bool isSearch = request.MessageCode == RoomProtocol.Search;
        return !isNameTooLong && (request.Terms is not { } terms || MatchStakes.CanOpen(terms, isSearch));
    }

    void LeaveOtherRooms(LiveConnection connection, Room? chosenRoom)
    {
        foreach (Room room in rooms.Where(room => room != chosenRoom).ToArray())
        {
            if (room.FindSeat(connection.PlayerId) is not { } seat)
                continue;
            // He may sit there with another game, which must be told to leave.
            if (seat.Connection == connection)
                FreeSeat(room, seat);
            else
                GiveUpSeat(room, seat);
        }
    }

    /// <summary>
    /// Reports the result of a match whose end this game has missed. If the match is still running, the player gives it
    /// up.
    /// </summary>
    void SendMissedResult(LiveConnection connection, string matchId)
    {
        if (rooms.Find(room => room.Match?.IsPlayedBy(connection.PlayerId, matchId) == true) is { } room)
            GiveUpSeat(room, room.FindSeat(connection.PlayerId)!);
        races.GiveUp(connection.PlayerId, matchId);
        connection.Send(
            JsonSerializer.Serialize(
                new RoomEvent(
                    RoomProtocol.MatchResult,
                    EventCode: (int)results.GetOutcome(connection.PlayerId, matchId),
                    EventData: JsonSerializer.SerializeToElement(matchId)
                )
            )
        );
    }

    /// <summary>
    /// Removes a player who cannot go on playing here, because his game has restarted or runs on another device.
    /// </summary>
    void GiveUpSeat(Room room, Room.Seat seat)
    {
        room.Match?.CallOffIfDeserted();
        SendAway(room, seat);
    }

    Room? FindByName(RoomRequest request) =>
        rooms.Find(room => room.Name == request.Name && room.Version == request.Version);

    /// <summary>
    /// Returns a room in which somebody waits, or opens a new one. Players who search at the same moment find each
    /// other, because requests are served one after another.
    /// </summary>
    Room Search(RoomRequest request)
    {
        foreach (int filter in request.Filters!)
        {
            if (rooms.Find(room => room.MatchesSearch(request, filter)) is { } room)
                return room;
        }
        Room newRoom = Open(Machine.CreateId(), request);
        newRoom.ApplyChange(new(RoomProtocol.ChangeRoom, Filters: request.Filters));
        return newRoom;
    }

    Room Open(string name, RoomRequest request)
    {
        Room room = new(
            name,
            request.Version,
            request.Terms?.Format.PlayerCount ?? request.SeatCount,
            options.MatchSpeed,
            options.MatchWaitFactor
        );
        rooms.Add(room);
        if (request.Terms is { } terms)
        {
            room.Match = new Match(room, terms, opponentChooser, results, seat => SendAway(room, seat));
            room.SetValue(MatchTerms.Key, terms);
            room.Match.StartGathering();
            UpdateRegularly(room);
        }
        return room;
    }

    /// <summary>Updates the match in a room once a second of room time, until the room is closed.</summary>
    void UpdateRegularly(Room room)
    {
        if (!rooms.Contains(room))
            return;
        turns.RunLater(TimeSpan.FromSeconds(1 / room.ClockSpeed), () => UpdateRegularly(room));
        room.Match!.Update();
    }

    /// <summary>Handles a request from somebody in a room. A room without a match accepts everything.</summary>
    void HandleRequest(Room room, Room.Seat seat, RoomRequest request)
    {
        switch (request.MessageCode)
        {
            case RoomProtocol.Leave:
                SendAway(room, seat);
                break;
            case RoomProtocol.ChangeSelf
                when room.Match == null || room.Match.TryAcceptSeatValues(seat, request.ChangedValues ?? []):
                room.ChangeSeatValues(seat, request);
                room.Match?.Update();
                break;
            case RoomProtocol.ChangeRoom when room.Match == null || room.Match.TryAcceptLevel(request):
                room.ApplyChange(request);
                break;
            case RoomProtocol.RaiseEvent:
                room.RelayEvent(seat, request);
                break;
        }
    }

    /// <summary>Tells a player's game to leave, and frees his seat.</summary>
    void SendAway(Room room, Room.Seat seat)
    {
        seat.Connection?.Send(JsonSerializer.Serialize(new RoomEvent(RoomProtocol.Left, RoomTime: room.Now)));
        FreeSeat(room, seat);
    }

    /// <summary>Frees a player's seat for good. A room without real players closes.</summary>
    void FreeSeat(Room room, Room.Seat seat)
    {
        room.RemoveSeat(seat);
        room.Match?.OnSeatLeft(seat);
        if (room.Seats.TrueForAll(static other => other.IsSimulated))
            Close(room);
    }

    public override void OnDisconnected(LiveConnection connection)
    {
        if (FindRoom(connection) is not { } room)
            return;
        Room.Seat seat = room.FindSeat(connection.PlayerId)!;
        if (room.Match is { HasStartedLoading: false })
        {
            FreeSeat(room, seat);
            return;
        }
        room.Disconnect(seat);
        seat.ConnectionLossCount++;
        int lossCount = seat.ConnectionLossCount;
        TimeSpan timeout = ReconnectTimeout / room.ClockSpeed;
        TimeSpan minTimeout = MinReconnectTimeout * options.MatchWaitFactor;
        turns.RunLater(timeout > minTimeout ? timeout : minTimeout, () => FreeSeatIfStillGone(room, seat, lossCount));
    }

    /// <param name="lossCount">How often his connection had been lost when his time to return began.</param>
    void FreeSeatIfStillGone(Room room, Room.Seat seat, int lossCount)
    {
        // A player who returned and was lost again has a new time limit.
        bool isStillGone = seat.Connection == null && seat.ConnectionLossCount == lossCount;
        // If all players are gone, the match itself decides how it ends.
        if (isStillGone && room.Seats.Contains(seat) && room.Match?.IsDeserted != true)
            FreeSeat(room, seat);
    }
}
