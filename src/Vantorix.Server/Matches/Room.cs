using System.Diagnostics;
using System.Runtime.InteropServices;
using System.Text.Json;

namespace Vantorix.Server;

/// <summary>Players who fly one match, and what they tell each other. It lives as long as somebody has a seat in it.</summary>
/// <param name="pace">How fast its time runs.</param>
/// <param name="patience">How much longer it waits for a machine that is slow.</param>
sealed class Room(string name, string version, int seats, double pace = 1, double patience = 1)
{
    const int MostValues = 100, MostLetters = 16 << 10;

    readonly long opened = Stopwatch.GetTimestamp();

    public sealed class Seat(int number, string id)
    {
        public int Number => number;
        public string Id => id;
        public Dictionary<string, JsonElement> Values { get; } = [];

        /// <summary>None while his connection is lost.</summary>
        public Visitor? Visitor { get; set; }

        /// <summary>How often it was lost.</summary>
        public int Losses { get; set; }

        /// <summary>Nobody sits there: the server plays.</summary>
        public bool IsMadeUp { get; init; }

        /// <summary>When his game spoke last, and that it should have since.</summary>
        public long HeardAt { get; set; }
        public bool IsSilent { get; set; }

        public RoomPlayer Card => new(Number, Id, IsMadeUp || (Visitor != null && !IsSilent), Values);
    }

    readonly Dictionary<string, JsonElement> values = [];
    int lastNumber;

    public string Name => name;
    public string Version => version;
    public int Size => seats;
    public double Pace => pace;

    /// <summary>What is so long in real time, whatever the pace, and longer where machines are slow.</summary>
    public long Real(long milliseconds) => (long)(milliseconds * pace * patience);

    /// <summary>Milliseconds since it was opened.</summary>
    public long Now => (long)(Stopwatch.GetElapsedTime(opened).TotalMilliseconds * pace);

    /// <summary>None in a room that only passes on what its players say.</summary>
    public Match? Match { get; set; }
    public int Filter { get; private set; }
    public bool IsOpen { get; private set; } = true;

    /// <summary>The one who came first leads.</summary>
    public List<Seat> Seats { get; } = [];

    public bool HasRoom => IsOpen && (Match?.HasRoom ?? Seats.Count < seats);

    /// <summary>Whether a search may end here: only on the same terms, and where somebody waits who can be met.</summary>
    public bool Suits(RoomWish search, int filter) => HasRoom && Filter == filter && filter != 0 && seats == search.seats && version == search.version
        && Match?.Terms == search.terms && Seats.Exists(static seat => seat.Visitor != null);

    public Seat? SeatOf(string id) => Seats.Find(seat => seat.Id == id);

    /// <summary>On a seat of his own; who had one takes it up again.</summary>
    public void Enter(Visitor visitor, Dictionary<string, JsonElement>? own = null)
    {
        if (SeatOf(visitor.Id) is not { } seat)
            // His from the start: even if what he says of himself is refused, the seat is free again when he goes.
            Seats.Add(seat = new Seat(++lastNumber, visitor.Id) { Visitor = visitor });
        Merge(seat.Values, own);
        // Another game of the same player is told to go. Cut off it would come back, and the two would take the seat from each other for ever.
        if (seat.Visitor != visitor)
            seat.Visitor?.Send(JsonSerializer.Serialize(new RoomNews(RoomDoor.Left, t: Now)));
        (seat.Visitor, seat.IsSilent, seat.HeardAt) = (visitor, false, Now);
        Tell(new RoomNews(RoomDoor.Came, seat.Number, seat.Card), except: seat);
        visitor.Send(JsonSerializer.Serialize(new RoomState(RoomDoor.Entered, name, seat.Number, seats, Filter, IsOpen, [.. Seats.Select(static s => s.Card)], values, Now, pace)));
    }

    public Seat SeatMadeUp(string id, MatchCard card)
    {
        Seat seat = new(++lastNumber, id) { IsMadeUp = true };
        seat.Values[MatchCard.Key] = JsonSerializer.SerializeToElement(card);
        Seats.Add(seat);
        Tell(new RoomNews(RoomDoor.Came, seat.Number, seat.Card));
        return seat;
    }

    /// <summary>The others see at once whether somebody's game still speaks.</summary>
    public void Notice(Seat seat, bool isSilent)
    {
        if (seat.IsSilent == isSilent)
            return;
        seat.IsSilent = isSilent;
        Tell(new RoomNews(isSilent ? RoomDoor.Went : RoomDoor.Came, seat.Number, seat.Card));
    }

    /// <summary>The others hear of it at once, whether he may still come back or not.</summary>
    public void Lose(Seat seat, bool isForGood)
    {
        seat.Visitor = null;
        if (isForGood)
            Seats.Remove(seat);
        Tell(new RoomNews(RoomDoor.Went, seat.Number, isForGood ? null : seat.Card));
    }

    public void ChangeSelf(Seat seat, RoomWish wish)
    {
        Merge(seat.Values, wish.values);
        Tell(new RoomNews(RoomDoor.PlayerChanged, seat.Number, values: wish.values));
    }

    public void Set(string key, object value) => Change(new(RoomDoor.ChangeRoom, values: new() { [key] = JsonSerializer.SerializeToElement(value) }));

    public void SetSelf(Seat seat, string key, object value) => ChangeSelf(seat, new(RoomDoor.ChangeSelf, values: new() { [key] = JsonSerializer.SerializeToElement(value) }));

    public void Change(RoomWish wish)
    {
        Merge(values, wish.values);
        (Filter, IsOpen) = (wish.filters is [var filter, ..] ? filter : Filter, wish.isOpen ?? IsOpen);
        Tell(new RoomNews(RoomDoor.RoomChanged, filter: Filter, isOpen: IsOpen, values: wish.values));
    }

    public void Raise(Seat seat, RoomWish wish) => Tell(new RoomNews(RoomDoor.Raised, seat.Number, code: wish.code, data: wish.data), except: seat);

    /// <summary>All of them or none.</summary>
    static void Merge(Dictionary<string, JsonElement> known, Dictionary<string, JsonElement>? changes)
    {
        if (changes == null)
            return;
        if (known.Keys.Union(changes.Keys).Count() > MostValues)
            throw new InvalidOperationException("too many values");
        // Whoever enters is told all of it.
        if (changes.Concat(known.Where(one => !changes.ContainsKey(one.Key))).Sum(static one => one.Key.Length + JsonMarshal.GetRawUtf8Value(one.Value).Length) > MostLetters)
            throw new InvalidOperationException("too long values");
        // Half a sign, or what lies too deep, can be read but not told on: nobody else would get in, and the match would stand still.
        JsonSerializer.SerializeToUtf8Bytes(new RoomState(RoomDoor.Entered, "", 0, 0, 0, true, [new(0, "", true, changes)], []));
        foreach ((string key, JsonElement value) in changes)
            known[key] = value;
    }

    void Tell(RoomNews news, Seat? except = null)
    {
        string text = JsonSerializer.Serialize(news with { t = Now });
        foreach (Seat seat in Seats)
        {
            if (seat != except)
                seat.Visitor?.Send(text);
        }
    }
}
