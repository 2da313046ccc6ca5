using System.Runtime.InteropServices;
using System.Text.Json;

namespace Vantorix.Server;

/// <summary>
/// A room in which players meet for a match. Each of them has a seat. Seats and the room itself have named values,
/// which all games receive. A room exists as long as somebody has a seat in it.
/// </summary>
/// <param name="clockSpeed">How many times faster than real time the room's clock runs.</param>
/// <param name="waitFactor">How many times longer the room waits for slow machines.</param>
sealed class Room(string name, string version, int seatCount, double clockSpeed = 1, double waitFactor = 1)
{
    public sealed class Seat(int number, string id)
    {
        public int Number => number;
        public string PlayerId => id;

        /// <summary>What the others know of the player, such as his card and his progress.</summary>
        public Dictionary<string, JsonElement> Values { get; } = [];

        /// <summary>Null while his connection is lost.</summary>
        public LiveConnection? Connection { get; set; }

        /// <summary>How often his connection was lost.</summary>
        public int ConnectionLossCount { get; set; }

        /// <summary>Whether this is a simulated player, for whom the server plays.</summary>
        public bool IsSimulated { get; init; }

        /// <summary>When his game last sent something, in room time.</summary>
        public long LastHeardTime { get; set; }

        /// <summary>Whether his game has sent nothing for too long.</summary>
        public bool IsSilent { get; set; }

        public RoomPlayer Player => new(Number, PlayerId, IsSimulated || (Connection != null && !IsSilent), Values);
    }

    // Limits for the values of the room, and for those of each seat.
    const int MaxValues = 100;
    const int MaxTotalLength = 16 << 10;

    readonly TimeSpan openedAt = Machine.Uptime;
    readonly Dictionary<string, JsonElement> values = [];

    /// <summary>Number of the seat that was added last.</summary>
    int lastSeatNumber;

    public string Name => name;
    public string Version => version;
    public int SeatCount => seatCount;
    public double ClockSpeed => clockSpeed;

    /// <summary>Milliseconds of room time since the room was opened.</summary>
    public long Now => (long)((Machine.Uptime - openedAt).TotalMilliseconds * clockSpeed);

    /// <summary>Converts milliseconds of real time into room time.</summary>
    public long ToRoomTime(long realMilliseconds) => (long)(realMilliseconds * clockSpeed);

    /// <summary>Converts a time limit for games into room time, and extends it for slow machines.</summary>
    public long ToRoomTimeLimit(long realMilliseconds) => (long)(realMilliseconds * clockSpeed * waitFactor);

    /// <summary>Null in a room that only passes on what its players send.</summary>
    public Match? Match { get; set; }

    /// <summary>Only a search for the same number finds this room. 0 hides it from all searches.</summary>
    public int Filter { get; private set; }

    public bool IsOpen { get; private set; } = true;

    /// <summary>In order of arrival. The first player is the host.</summary>
    public List<Seat> Seats { get; } = [];

    public bool HasFreeSeat => IsOpen && (Match?.HasFreeSeat ?? Seats.Count < seatCount);

    /// <summary>
    /// Whether a search may end in this room. The terms must be the same, and a connected player must be waiting.
    /// </summary>
    public bool MatchesSearch(RoomRequest search, int filter) =>
        HasFreeSeat
        && Filter == filter
        && filter != 0
        && seatCount == search.SeatCount
        && version == search.Version
        && Match?.Terms == search.Terms
        && Seats.Exists(static seat => seat.Connection != null);

    public Seat? FindSeat(string id) => Seats.Find(seat => seat.PlayerId == id);

    /// <summary>Gives a player a seat of his own, or the one that he already has.</summary>
    public void Enter(LiveConnection connection, Dictionary<string, JsonElement>? ownValues = null)
    {
        Seat? seat = FindSeat(connection.PlayerId);
        if (seat == null)
        {
            // The seat is his before his values are checked. Even if they are refused, it is freed when he leaves.
            seat = new Seat(++lastSeatNumber, connection.PlayerId) { Connection = connection };
            Seats.Add(seat);
        }
        Merge(seat.Values, ownValues);
        // If he has sat here with another game until now, tell that one to leave. If it were only disconnected, it
        // would reconnect, and the two would take the seat from each other for ever.
        if (seat.Connection != connection)
            seat.Connection?.Send(JsonSerializer.Serialize(new RoomEvent(RoomProtocol.Left, RoomTime: Now)));
        seat.Connection = connection;
        seat.IsSilent = false;
        seat.LastHeardTime = Now;
        SendToAll(new RoomEvent(RoomProtocol.PlayerJoined, seat.Number, seat.Player), except: seat);
        RoomState state = new(
            RoomProtocol.Entered,
            name,
            seat.Number,
            seatCount,
            Filter,
            IsOpen,
            [.. Seats.Select(static other => other.Player)],
            values,
            Now,
            clockSpeed
        );
        connection.Send(JsonSerializer.Serialize(state));
    }

    public Seat AddSimulatedPlayer(string id, MatchCard card)
    {
        Seat seat = new(++lastSeatNumber, id) { IsSimulated = true };
        seat.Values[MatchCard.Key] = JsonSerializer.SerializeToElement(card);
        Seats.Add(seat);
        SendToAll(new RoomEvent(RoomProtocol.PlayerJoined, seat.Number, seat.Player));
        return seat;
    }

    /// <summary>Tells the other players when somebody's game falls silent or is heard again.</summary>
    public void SetSilent(Seat seat, bool isSilent)
    {
        if (seat.IsSilent == isSilent)
            return;
        seat.IsSilent = isSilent;
        // This message contains the player's data, which means that he keeps his seat.
        SendToAll(
            new RoomEvent(isSilent ? RoomProtocol.PlayerLeft : RoomProtocol.PlayerJoined, seat.Number, seat.Player)
        );
    }

    /// <summary>Tells the other players that somebody's connection was lost. He keeps his seat.</summary>
    public void Disconnect(Seat seat)
    {
        seat.Connection = null;
        SendToAll(new RoomEvent(RoomProtocol.PlayerLeft, seat.Number, seat.Player));
    }

    /// <summary>Removes a seat, and tells the other players that somebody has left for good.</summary>
    public void RemoveSeat(Seat seat)
    {
        seat.Connection = null;
        Seats.Remove(seat);
        SendToAll(new RoomEvent(RoomProtocol.PlayerLeft, seat.Number));
    }

    /// <summary>Changes the values of a seat as requested, and tells everybody.</summary>
    public void ChangeSeatValues(Seat seat, RoomRequest request)
    {
        Merge(seat.Values, request.ChangedValues);
        SendToAll(new RoomEvent(RoomProtocol.PlayerChanged, seat.Number, ChangedValues: request.ChangedValues));
    }

    /// <summary>Sets a value of the room, and tells everybody.</summary>
    public void SetValue(string key, object value) =>
        ApplyChange(
            new(RoomProtocol.ChangeRoom, ChangedValues: new() { [key] = JsonSerializer.SerializeToElement(value) })
        );

    public void SetSeatValue(Seat seat, string key, object value) =>
        ChangeSeatValues(
            seat,
            new(RoomProtocol.ChangeSelf, ChangedValues: new() { [key] = JsonSerializer.SerializeToElement(value) })
        );

    /// <summary>Changes the room as requested, and tells everybody.</summary>
    public void ApplyChange(RoomRequest request)
    {
        Merge(values, request.ChangedValues);
        if (request.Filters is [var filter, ..])
            Filter = filter;
        IsOpen = request.IsOpen ?? IsOpen;
        SendToAll(
            new RoomEvent(
                RoomProtocol.RoomChanged,
                Filter: Filter,
                IsOpen: IsOpen,
                ChangedValues: request.ChangedValues
            )
        );
    }

    /// <summary>Passes an event on to all other players. The server does not know what it means.</summary>
    public void RelayEvent(Seat seat, RoomRequest request) =>
        SendToAll(
            new RoomEvent(
                RoomProtocol.EventRaised,
                seat.Number,
                EventCode: request.EventCode,
                EventData: request.EventData
            ),
            except: seat
        );

    /// <summary>Applies all changes or none.</summary>
    static void Merge(Dictionary<string, JsonElement> current, Dictionary<string, JsonElement>? changes)
    {
        if (changes == null)
            return;
        RejectInvalidChanges(current, changes);
        foreach ((string key, JsonElement value) in changes)
            current[key] = value;
    }

    static void RejectInvalidChanges(Dictionary<string, JsonElement> current, Dictionary<string, JsonElement> changes)
    {
        if (current.Keys.Union(changes.Keys).Count() > MaxValues)
            throw new JsonException("The room would have too many values.");
        // Limit the total length, because everybody who enters receives all values.
        int totalLength = changes
            .Concat(current.Where(pair => !changes.ContainsKey(pair.Key)))
            .Sum(static pair => pair.Key.Length + JsonMarshal.GetRawUtf8Value(pair.Value).Length);
        if (totalLength > MaxTotalLength)
            throw new JsonException("The values of the room would be too long.");
        RejectIfNotSerialisable(changes);
    }

    /// <summary>
    /// Tries to serialise the values, in a message like the one that the next player receives. Half a surrogate pair or
    /// a value that is nested too deeply can be parsed but not serialised. Nobody else could then join, and the match
    /// would hang.
    /// </summary>
    static void RejectIfNotSerialisable(Dictionary<string, JsonElement> changes)
    {
        RoomPlayer player = new(Number: 0, PlayerId: "", IsConnected: true, Values: changes);
        RoomState message = new(
            RoomProtocol.Entered,
            Name: "",
            OwnNumber: 0,
            SeatCount: 0,
            Filter: 0,
            IsOpen: true,
            Players: [player],
            Values: []
        );
        JsonSerializer.SerializeToUtf8Bytes(message);
    }

    void SendToAll(RoomEvent roomEvent, Seat? except = null)
    {
        string text = JsonSerializer.Serialize(roomEvent with { RoomTime = Now });
        foreach (Seat seat in Seats)
        {
            if (seat != except)
                seat.Connection?.Send(text);
        }
    }
}
