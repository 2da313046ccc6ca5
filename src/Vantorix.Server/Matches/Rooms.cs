using System.Text.Json;

namespace Vantorix.Server;

/// <summary>
/// Match rooms, found by search or by name. All events in a room have one order, and the player who causes an event receives it in that order like
/// everybody else, so that all games come to the same result.
/// </summary>
sealed partial class Rooms(Turns turns, ServerOptions options, Pilots pilots, MatchBook book, SurvivalRaces races, Bans bans) : LiveDoor<RoomWish>
{
    const int LeastSeats = 2, MostSeats = 4;

    /// <summary>Longest name of a room, and of the game version that its players must have.</summary>
    public const int LongestName = 64;

    /// <summary>How long a disconnected player keeps his seat: the first value in room time, but never less than the second in real time.</summary>
    static readonly TimeSpan Patience = TimeSpan.FromSeconds(30), Shortest = TimeSpan.FromSeconds(3);

    readonly List<Room> rooms = [];

    public override string Path => RoomDoor.Path;

    public override void Heard(Visitor visitor, RoomWish wish)
    {
        if (wish.c is RoomDoor.Search or RoomDoor.Create or RoomDoor.Join)
            Enter(visitor, wish);
        else if (wish.c == RoomDoor.Settle)
            Settle(visitor, wish.name);
        else if (wish.c == RoomDoor.Look)
            Tell(visitor, wish);
        else if (rooms.Find(room => room.SeatOf(visitor.Id)?.Visitor == visitor) is { } room)
            Do(room, room.SeatOf(visitor.Id)!, wish);
    }

    void Enter(Visitor visitor, RoomWish wish)
    {
        Room? found = wish switch
        {
            _ when bans.Has(visitor.Id, BFlag.pvp) => null,
            { terms: { } terms } when !MatchBets.MayOpen(terms, isSearch: wish.c == RoomDoor.Search) => null,
            { name.Length: > LongestName } or { version.Length: > LongestName } or { terms.code.Length: > LongestName } => null,
            { c: RoomDoor.Search, seats: >= LeastSeats and <= MostSeats, filters.Length: > 0 } => Search(wish),
            { c: RoomDoor.Create, seats: >= LeastSeats and <= MostSeats, name.Length: > 0 } when Named(wish) == null => Open(wish.name, wish),
            { c: RoomDoor.Join } when Named(wish) is { } room && (room.HasRoom || room.SeatOf(visitor.Id) != null) => room,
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
            room.Match?.MakeRoom();
        room.Enter(visitor, room.Match == null ? wish.values : Match.FirstValues(wish.values));
        room.Match?.Look();
    }

    /// <summary>Reports the result of a match whose end this game has missed. If the match is still running, the player gives it up.</summary>
    void Settle(Visitor visitor, string match)
    {
        if (rooms.Find(room => room.Match?.IsFlownBy(visitor.Id, match) == true) is { } room)
            GiveUp(room, room.SeatOf(visitor.Id)!);
        races.GiveUp(visitor.Id, match);
        visitor.Send(JsonSerializer.Serialize(new RoomNews(RoomDoor.Settled, code: (int)book.Find(visitor.Id, match), data: JsonSerializer.SerializeToElement(match))));
    }

    /// <summary>Removes a player whose current game knows nothing of the match, because it has restarted or is another one.</summary>
    void GiveUp(Room room, Room.Seat seat)
    {
        room.Match?.GiveUp();
        Dismiss(room, seat);
    }

    Room? Named(RoomWish wish) => rooms.Find(room => room.Name == wish.name && room.Version == wish.version);

    /// <summary>
    /// Two players who search at the same moment find each other, because the first one has opened a room before the second is served.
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
        Room room = new(name, wish.version, wish.terms?.Form.Seats ?? wish.seats, options.MatchPace, options.MatchPatience);
        rooms.Add(room);
        if (wish.terms is { } terms)
        {
            room.Match = new Match(room, terms, pilots, book, seat => Dismiss(room, seat));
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
        turns.Later(TimeSpan.FromSeconds(1 / room.Pace), () => Tick(room));
        room.Match!.Look();
    }

    void Do(Room room, Room.Seat seat, RoomWish wish)
    {
        switch (wish.c)
        {
            case RoomDoor.Leave:
                Dismiss(room, seat);
                break;
            case RoomDoor.ChangeSelf when room.Match?.Accepts(seat, wish.values ?? []) != false:
                room.ChangeSelf(seat, wish);
                room.Match?.Look();
                break;
            case RoomDoor.ChangeRoom when room.Match?.MayChange(wish) != false:
                room.Change(wish);
                break;
            case RoomDoor.Raise:
                room.Raise(seat, wish);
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
        room.Match?.Gone(seat);
        if (room.Seats.TrueForAll(static left => left.IsMadeUp))
            Close(room);
    }

    public override void Left(Visitor visitor)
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
        int loss = ++seat.Losses;
        TimeSpan patience = Patience / room.Pace, shortest = Shortest * options.MatchPatience;
        turns.Later(patience > shortest ? patience : shortest, () =>
        {
            // A player who returned and was lost again has a new time limit. If all players are gone, the match itself decides how it ends.
            if (seat.Visitor == null && seat.Losses == loss && room.Seats.Contains(seat) && room.Match?.IsDeserted != true)
                Free(room, seat);
        });
    }
}
