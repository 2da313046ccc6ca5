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
) : LiveDoor<RoomWish>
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

    public override string Path => RoomDoor.Path;

    public override void Received(Visitor visitor, RoomWish wish)
    {
        if (wish.c is RoomDoor.Search or RoomDoor.Create or RoomDoor.Join)
            Enter(visitor, wish);
        else if (wish.c == RoomDoor.Settle)
            SendMissedResult(visitor, wish.name);
        else if (wish.c == RoomDoor.Look)
            SendTerms(visitor, wish);
        else if (rooms.Find(room => room.SeatOf(visitor.Id)?.Visitor == visitor) is { } room)
            HandleWish(room, room.SeatOf(visitor.Id)!, wish);
    }

    void Enter(Visitor visitor, RoomWish wish)
    {
        Room? found = wish switch
        {
            _ when bans.Has(visitor.Id, BFlag.pvp) => null,
            { terms: { } terms } when !MatchBets.MayOpen(terms, isSearch: wish.c == RoomDoor.Search) => null,
            { name.Length: > MaxNameLength }
            or { version.Length: > MaxNameLength }
            or { terms.code.Length: > MaxNameLength } => null,
            { c: RoomDoor.Search, seats: >= MinSeats and <= MaxSeats, filters.Length: > 0 } => Search(wish),
            { c: RoomDoor.Create, seats: >= MinSeats and <= MaxSeats, name.Length: > 0 }
                when FindByName(wish) == null => Open(wish.name, wish),
            { c: RoomDoor.Join }
                when FindByName(wish) is { } room && (room.HasFreeSeat || room.SeatOf(visitor.Id) != null) => room,
            _ => null,
        };
        foreach (Room other in rooms.Where(other => other != found).ToArray())
        {
            // He may be seated there with another game, which must be told to leave.
            if (other.SeatOf(visitor.Id) is { } seat)
            {
                if (seat.Visitor == visitor)
                    Free(other, seat);
                else
                    GiveUp(other, seat);
            }
        }
        if (found == null)
            Refuse(visitor, wish);
        else
            Enter(visitor, wish, found);
    }

    static void Enter(Visitor visitor, RoomWish wish, Room room)
    {
        if (room.SeatOf(visitor.Id) == null)
            room.Match?.FreeSeat();
        room.Enter(visitor, room.Match == null ? wish.values : Match.InitialValues(wish.values));
        room.Match?.Update();
    }

    /// <summary>
    /// Reports the result of a match whose end this game has missed. If the match is still running, the player gives it
    /// up.
    /// </summary>
    void SendMissedResult(Visitor visitor, string matchId)
    {
        if (rooms.Find(room => room.Match?.IsFlownBy(visitor.Id, matchId) == true) is { } room)
            GiveUp(room, room.SeatOf(visitor.Id)!);
        races.GiveUp(visitor.Id, matchId);
        visitor.Send(
            JsonSerializer.Serialize(
                new RoomNews(
                    RoomDoor.Settled,
                    code: (int)results.OutcomeOf(visitor.Id, matchId),
                    data: JsonSerializer.SerializeToElement(matchId)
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
        Dismiss(room, seat);
    }

    Room? FindByName(RoomWish wish) => rooms.Find(room => room.Name == wish.name && room.Version == wish.version);

    /// <summary>
    /// Two players who search at the same moment find each other, because the first one has opened a room before the
    /// second is served.
    /// </summary>
    Room Search(RoomWish wish)
    {
        foreach (int filter in wish.filters!)
        {
            if (rooms.Find(room => room.Suits(wish, filter)) is { } room)
                return room;
        }
        Room opened = Open(Guid.NewGuid().ToString("N"), wish);
        opened.Change(new(RoomDoor.ChangeRoom, filters: wish.filters));
        return opened;
    }

    Room Open(string name, RoomWish wish)
    {
        Room room = new(
            name,
            wish.version,
            wish.terms?.Form.Seats ?? wish.seats,
            options.MatchPace,
            options.MatchWaitFactor
        );
        rooms.Add(room);
        if (wish.terms is { } terms)
        {
            room.Match = new Match(room, terms, opponents, results, seat => Dismiss(room, seat));
            room.Set(MatchTerms.Key, terms);
            room.Match.Open();
            Tick(room);
        }
        return room;
    }

    void Tick(Room room)
    {
        if (!rooms.Contains(room))
            return;
        turns.RunLater(TimeSpan.FromSeconds(1 / room.Pace), () => Tick(room));
        room.Match!.Update();
    }

    void HandleWish(Room room, Room.Seat seat, RoomWish wish)
    {
        switch (wish.c)
        {
            case RoomDoor.Leave:
                Dismiss(room, seat);
                break;
            case RoomDoor.ChangeSelf when room.Match?.TryAccept(seat, wish.values ?? []) != false:
                room.ChangeSeatValues(seat, wish);
                room.Match?.Update();
                break;
            case RoomDoor.ChangeRoom when room.Match?.TryAcceptLevel(wish) != false:
                room.Change(wish);
                break;
            case RoomDoor.Raise:
                room.RelayEvent(seat, wish);
                break;
        }
    }

    void Dismiss(Room room, Room.Seat seat)
    {
        seat.Visitor?.Send(JsonSerializer.Serialize(new RoomNews(RoomDoor.Left, t: room.Now)));
        Free(room, seat);
    }

    void Free(Room room, Room.Seat seat)
    {
        room.Lose(seat, isForGood: true);
        room.Match?.OnSeatLeft(seat);
        if (room.Seats.TrueForAll(static other => other.IsSimulated))
            Close(room);
    }

    public override void Disconnected(Visitor visitor)
    {
        if (rooms.Find(room => room.SeatOf(visitor.Id)?.Visitor == visitor) is not { } room)
            return;
        Room.Seat seat = room.SeatOf(visitor.Id)!;
        if (room.Match is { KeepsSeats: false })
        {
            Free(room, seat);
            return;
        }
        room.Lose(seat, isForGood: false);
        int losses = ++seat.Losses;
        TimeSpan timeout = ReconnectTimeout / room.Pace;
        TimeSpan minTimeout = MinReconnectTimeout * options.MatchWaitFactor;
        turns.RunLater(
            timeout > minTimeout ? timeout : minTimeout,
            () =>
            {
                // A player who returned and was lost again has a new time limit. If all players are gone, the match
                // itself decides how it ends.
                if (
                    seat.Visitor == null
                    && seat.Losses == losses
                    && room.Seats.Contains(seat)
                    && room.Match?.IsDeserted != true
                )
                    Free(room, seat);
            }
        );
    }
}
