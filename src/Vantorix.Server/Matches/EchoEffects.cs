using System.Diagnostics;
using System.Runtime.InteropServices;
using System.Text.Json;

namespace Vantorix.Server;

/// <summary>
/// The players of a match and the values and messages that they share. A room exists as long as somebody has a seat in
/// it.
/// </summary>
/// <param name="pace">How many times faster than real time the room's clock runs.</param>
/// <param name="patience">How many times longer the room waits for slow machines.</param>
sealed class Room(string name, string version, int seats, double pace = 1, double patience = 1)
{
    const int MaxValues = 100;
    const int MaxTotalLength = 16 << 10;

    readonly long openedAt = Stopwatch.GetTimestamp();

    public sealed class Seat(int number, string id)
    {
        public int Number => number;
        public string PlayerId => id;
        public Dictionary<string, JsonElement> Values { get; } = [];

        /// <summary>Null while his connection is lost.</summary>
        public LiveConnection? Connection { get; set; }

        /// <summary>How often his connection was lost.</summary>
        public int ConnectionLossCount { get; set; }

        /// <summary>Whether this is a simulated player, for whom the server plays.</summary>
        public bool IsSimulated { get; init; }

        /// <summary>When his game last sent something, and whether it has been silent for too long since.</summary>
        public long LastHeardTime { get; set; }
        public bool IsSilent { get; set; }

        public RoomPlayer Player => new(Number, PlayerId, IsSimulated || (Connection != null && !IsSilent), Values);
    }

    readonly Dictionary<string, JsonElement> values = [];
    int lastNumber;

    public string Name => name;
    public string Version => version;
    public int SeatCount => seats;
    public double ClockSpeed => pace;

    /// <summary>Converts milliseconds of real time into room time, and extends them for slow machines.</summary>
    public long FromRealTime(long milliseconds) => (long)(milliseconds * pace * patience);

    /// <summary>Milliseconds of room time since the room was opened.</summary>
    public long Now => (long)(Stopwatch.GetElapsedTime(openedAt).TotalMilliseconds * pace);

    /// <summary>Null in a room that only passes on what its players send.</summary>
    public Match? Match { get; set; }
    public int Filter { get; private set; }
    public bool IsOpen { get; private set; } = true;

    /// <summary>In order of arrival. The first player is the host.</summary>
    public List<Seat> Seats { get; } = [];

    public bool HasFreeSeat => IsOpen && (Match?.HasFreeSeat ?? Seats.Count < seats);

    /// <summary>
    /// Whether a search may end in this room. The terms must be the same, and a connected player must be waiting.
    /// </summary>
    public bool MatchesSearch(RoomRequest search, int filter) =>
        HasFreeSeat
        && Filter == filter
        && filter != 0
        && seats == search.SeatCount
        && version == search.Version
        && Match?.Terms == search.Terms
        && Seats.Exists(static seat => seat.Connection != null);

    public Seat? SeatOf(string id) => Seats.Find(seat => seat.PlayerId == id);

    /// <summary>Gives a player a seat of his own, or the one that he already has.</summary>
    public void Enter(LiveConnection visitor, Dictionary<string, JsonElement>? own = null)
    {
        Seat? seat = SeatOf(visitor.PlayerId);
        if (seat == null)
        {
            // The seat is his before his values are checked. Even if they are refused, it is freed when he leaves.
            seat = new Seat(++lastNumber, visitor.PlayerId) { Connection = visitor };
            Seats.Add(seat);
        }
        Merge(seat.Values, own);
        // Tell another game of the same player to leave. If it were only disconnected, it would reconnect, and the two
        // would take the seat from each other for ever.
        if (seat.Connection != visitor)
            seat.Connection?.Send(JsonSerializer.Serialize(new RoomEvent(RoomProtocol.Left, RoomTime: Now)));
        seat.Connection = visitor;
        seat.IsSilent = false;
        seat.LastHeardTime = Now;
        SendToAll(new RoomEvent(RoomProtocol.PlayerCame, seat.Number, seat.Player), except: seat);
        RoomState state = new(
            RoomProtocol.Entered,
            name,
            seat.Number,
            seats,
            Filter,
            IsOpen,
            [.. Seats.Select(static s => s.Player)],
            values,
            Now,
            pace
        );
        visitor.Send(JsonSerializer.Serialize(state));
    }

    public Seat AddSimulated(string id, MatchCard card)
    {
        Seat seat = new(++lastNumber, id) { IsSimulated = true };
        seat.Values[MatchCard.Key] = JsonSerializer.SerializeToElement(card);
        Seats.Add(seat);
        SendToAll(new RoomEvent(RoomProtocol.PlayerCame, seat.Number, seat.Player));
        return seat;
    }

    /// <summary>Tells the other players when somebody's game falls silent or is heard again.</summary>
    public void SetSilent(Seat seat, bool isSilent)
    {
        if (seat.IsSilent == isSilent)
            return;
        seat.IsSilent = isSilent;
        SendToAll(
            new RoomEvent(isSilent ? RoomProtocol.PlayerWent : RoomProtocol.PlayerCame, seat.Number, seat.Player)
        );
    }

    /// <summary>Tells the other players that somebody is gone, whether or not he may come back.</summary>
    public void MarkAsGone(Seat seat, bool isForGood)
    {
        seat.Connection = null;
        if (isForGood)
            Seats.Remove(seat);
        SendToAll(new RoomEvent(RoomProtocol.PlayerWent, seat.Number, isForGood ? null : seat.Player));
    }

    public void ChangeSeatValues(Seat seat, RoomRequest wish)
    {
        Merge(seat.Values, wish.ChangedValues);
        SendToAll(new RoomEvent(RoomProtocol.PlayerChanged, seat.Number, ChangedValues: wish.ChangedValues));
    }

    public void Set(string key, object value) =>
        Change(new(RoomProtocol.ChangeRoom, ChangedValues: new() { [key] = JsonSerializer.SerializeToElement(value) }));

    public void SetSeatValue(Seat seat, string key, object value) =>
        ChangeSeatValues(
            seat,
            new(RoomProtocol.ChangeSelf, ChangedValues: new() { [key] = JsonSerializer.SerializeToElement(value) })
        );

    public void Change(RoomRequest wish)
    {
        Merge(values, wish.ChangedValues);
        if (wish.Filters is [var filter, ..])
            Filter = filter;
        IsOpen = wish.IsOpen ?? IsOpen;
        SendToAll(
            new RoomEvent(RoomProtocol.RoomChanged, Filter: Filter, IsOpen: IsOpen, ChangedValues: wish.ChangedValues)
        );
    }

    public void RelayEvent(Seat seat, RoomRequest wish) =>
        SendToAll(
            new RoomEvent(RoomProtocol.EventRaised, seat.Number, EventCode: wish.EventCode, EventData: wish.EventData),
            except: seat
        );

    /// <summary>Applies all changes or none.</summary>
    static void Merge(Dictionary<string, JsonElement> current, Dictionary<string, JsonElement>? changes)
    {
        if (changes == null)
            return;
        if (current.Keys.Union(changes.Keys).Count() > MaxValues)
            throw new InvalidOperationException("The room would have too many values.");
        // Limit the total length, because everybody who enters receives all values.
        int totalLength = changes
            .Concat(current.Where(pair => !changes.ContainsKey(pair.Key)))
            .Sum(static pair => pair.Key.Length + JsonMarshal.GetRawUtf8Value(pair.Value).Length);
        if (totalLength > MaxTotalLength)
            throw new InvalidOperationException("The values of the room would be too long.");
        // Half a surrogate pair or a value that is nested too deeply can be parsed but not serialised. Nobody else
        // could join, and the match would hang, so fail here.
        JsonSerializer.SerializeToUtf8Bytes(
            new RoomState(RoomProtocol.Entered, "", 0, 0, 0, true, [new(0, "", true, changes)], [])
        );
        foreach ((string key, JsonElement value) in changes)
            current[key] = value;
    }

    void SendToAll(RoomEvent news, Seat? except = null)
    {
        string text = JsonSerializer.Serialize(news with { RoomTime = Now });
        foreach (Seat seat in Seats)
        {
            if (seat != except)
                seat.Connection?.Send(text);
        }
    }
}
