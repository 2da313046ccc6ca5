using System.Text.Json;

namespace Vantorix.Server;

/// <summary>
/// Match rooms, found by search or by name. All events in a room have one order, and the player who causes an event
/// receives it in that order like everybody else, so that all games come to the same result.
/// </summary>
sealed partial class Rooms(
    TurnQueue turns,
    ServerOptions options,
    SimulatedOpponents opponents,
    MatchResults results,
    SurvivalRaces races,
    Bans bans
) : LiveDoor<RoomRequest>
{
    const int MinSeats = 2;
    const int MaxSeats = 4;

    /// <summary>Longest name of a room, and of the game version that its players must have.</summary>
    public const int MaxNameLength = 64;

    /// <summary>
    /// How long a disconnected player keeps his seat: the first value in room time, but never less than the second in
    /// real time.
    /// </summary>
    static readonly TimeSpan ReconnectTimeout = TimeSpan.FromSeconds(30);
    static readonly TimeSpan MinReconnectTimeout = TimeSpan.FromSeconds(3);

    readonly List<Room> rooms = [];

    public override string Path => RoomProtocol.Path;

    public override void OnReceived(LiveConnection visitor, RoomRequest wish)
    {
        if (wish.Code is RoomProtocol.Search or RoomProtocol.Create or RoomProtocol.Join)
            Enter(visitor, wish);
        else if (wish.Code == RoomProtocol.AskForResult)
            SendMissedResult(visitor, wish.Name);
        else if (wish.Code == RoomProtocol.LookUpRoom)
            SendTerms(visitor, wish);
        else if (rooms.Find(room => room.SeatOf(visitor.PlayerId)?.Connection == visitor) is { } room)
            HandleRequest(room, room.SeatOf(visitor.PlayerId)!, wish);
    }

    void Enter(LiveConnection visitor, RoomRequest wish)
    {
        Room? found = wish switch
        {
            _ when bans.IsBanned(visitor.PlayerId, ClosableFeatures.pvp) => null,
            { Terms: { } terms } when !MatchStakes.CanOpen(terms, isSearch: wish.Code == RoomProtocol.Search) => null,
            { Name.Length: > MaxNameLength }
            or { Version.Length: > MaxNameLength }
            or { Terms.RoomCode.Length: > MaxNameLength } => null,
            { Code: RoomProtocol.Search, SeatCount: >= MinSeats and <= MaxSeats, Filters.Length: > 0 } => Search(wish),
            { Code: RoomProtocol.Create, SeatCount: >= MinSeats and <= MaxSeats, Name.Length: > 0 }
                when FindByName(wish) == null => Open(wish.Name, wish),
            { Code: RoomProtocol.Join }
                when FindByName(wish) is { } room && (room.HasFreeSeat || room.SeatOf(visitor.PlayerId) != null) =>
                room,
            _ => null,
        };
        foreach (Room other in rooms.Where(other => other != found).ToArray())
        {
            // He may be seated there with another game, which must be told to leave.
            if (other.SeatOf(visitor.PlayerId) is { } seat)
            {
                if (seat.Connection == visitor)
                    FreeSeat(other, seat);
                else
                    GiveUp(other, seat);
            }
        }
        if (found == null)
            Refuse(visitor, wish);
        else
            Enter(visitor, wish, found);
    }

    static void Enter(LiveConnection visitor, RoomRequest wish, Room room)
    {
        if (room.SeatOf(visitor.PlayerId) == null)
            room.Match?.FreeSeatForRealPlayer();
        room.Enter(visitor, room.Match == null ? wish.ChangedValues : Match.InitialValues(wish.ChangedValues));
        room.Match?.Update();
    }

    /// <summary>
    /// Reports the result of a match whose end this game has missed. If the match is still running, the player gives it
    /// up.
    /// </summary>
    void SendMissedResult(LiveConnection visitor, string matchId)
    {
        if (rooms.Find(room => room.Match?.IsPlayedBy(visitor.PlayerId, matchId) == true) is { } room)
            GiveUp(room, room.SeatOf(visitor.PlayerId)!);
        races.GiveUp(visitor.PlayerId, matchId);
        visitor.Send(
            JsonSerializer.Serialize(
                new RoomEvent(
                    RoomProtocol.MatchResult,
                    EventCode: (int)results.OutcomeOf(visitor.PlayerId, matchId),
                    EventData: JsonSerializer.SerializeToElement(matchId)
                )
            )
        );
    }

    /// <summary>
    /// Removes a player whose current game knows nothing of the match, because it has restarted or is another one.
    /// </summary>
    void GiveUp(Room room, Room.Seat seat)
    {
        room.Match?.CallOffIfDeserted();
        RemovePlayer(room, seat);
    }

    Room? FindByName(RoomRequest wish) => rooms.Find(room => room.Name == wish.Name && room.Version == wish.Version);

    /// <summary>
    /// Two players who search at the same moment find each other, because the first one has opened a room before the
    /// second is served.
    /// </summary>
    Room Search(RoomRequest wish)
    {
        foreach (int filter in wish.Filters!)
        {
            if (rooms.Find(room => room.MatchesSearch(wish, filter)) is { } room)
                return room;
        }
        Room opened = Open(Guid.NewGuid().ToString("N"), wish);
        opened.Change(new(RoomProtocol.ChangeRoom, Filters: wish.Filters));
        return opened;
    }

    Room Open(string name, RoomRequest wish)
    {
        Room room = new(
            name,
            wish.Version,
            wish.Terms?.Format.PlayerCount ?? wish.SeatCount,
            options.MatchSpeed,
            options.MatchWaitFactor
        );
        rooms.Add(room);
        if (wish.Terms is { } terms)
        {
            room.Match = new Match(room, terms, opponents, results, seat => RemovePlayer(room, seat));
            room.Set(MatchTerms.Key, terms);
            room.Match.StartGathering();
            Tick(room);
        }
        return room;
    }

    void Tick(Room room)
    {
        if (!rooms.Contains(room))
            return;
        turns.RunLater(TimeSpan.FromSeconds(1 / room.ClockSpeed), () => Tick(room));
        room.Match!.Update();
    }

    void HandleRequest(Room room, Room.Seat seat, RoomRequest wish)
    {
        switch (wish.Code)
        {
            case RoomProtocol.Leave:
                RemovePlayer(room, seat);
                break;
            case RoomProtocol.ChangeSelf when room.Match?.TryAccept(seat, wish.ChangedValues ?? []) != false:
                room.ChangeSeatValues(seat, wish);
                room.Match?.Update();
                break;
            case RoomProtocol.ChangeRoom when room.Match?.TryAcceptLevel(wish) != false:
                room.Change(wish);
                break;
            case RoomProtocol.RaiseEvent:
                room.RelayEvent(seat, wish);
                break;
        }
    }

    void RemovePlayer(Room room, Room.Seat seat)
    {
        seat.Connection?.Send(JsonSerializer.Serialize(new RoomEvent(RoomProtocol.Left, RoomTime: room.Now)));
        FreeSeat(room, seat);
    }

    void FreeSeat(Room room, Room.Seat seat)
    {
        room.MarkAsGone(seat, isForGood: true);
        room.Match?.OnSeatLeft(seat);
        if (room.Seats.TrueForAll(static other => other.IsSimulated))
            Close(room);
    }

    public override void OnDisconnected(LiveConnection visitor)
    {
        if (rooms.Find(room => room.SeatOf(visitor.PlayerId)?.Connection == visitor) is not { } room)
            return;
        Room.Seat seat = room.SeatOf(visitor.PlayerId)!;
        if (room.Match is { KeepsSeats: false })
        {
            FreeSeat(room, seat);
            return;
        }
        room.MarkAsGone(seat, isForGood: false);
        int losses = ++seat.ConnectionLossCount;
        TimeSpan timeout = ReconnectTimeout / room.ClockSpeed;
        TimeSpan minTimeout = MinReconnectTimeout * options.MatchWaitFactor;
        turns.RunLater(
            timeout > minTimeout ? timeout : minTimeout,
            () =>
            {
                // A player who returned and was lost again has a new time limit. If all players are gone, the match
                // itself decides how it ends.
                if (
                    seat.Connection == null
                    && seat.ConnectionLossCount == losses
                    && room.Seats.Contains(seat)
                    && room.Match?.IsDeserted != true
                )
                    FreeSeat(room, seat);
            }
        );
    }
}
