using System.Text.Json;

namespace Vantorix.Game;

/// <summary>
/// The client's connection to a match room. Changes take effect only when the server sends them back, so that all
/// clients receive everything in the same order. After a lost connection, <see cref="ReturnToSeat"/> takes the seat
/// again, which the server keeps for half a minute.
/// </summary>
public sealed class RoomLink : IDisposable
{
    /// <summary>Clients with different versions are never matched, because their battles differ.</summary>
    public const string Version = "1";

    /// <summary>Raised when the player has entered a room, also after a lost connection.</summary>
    public readonly Signal Entered = new();

    /// <summary>Raised when the server does not let the player into a room.</summary>
    public readonly Signal Refused = new();

    /// <summary>Raised when the player has no seat any more, for example because the room was closed.</summary>
    public readonly Signal Left = new();
    public readonly Signal ConnectionLost = new();

    /// <summary>
    /// Raised with the terms of a room that was looked up but not entered, and with the player who waits there.
    /// </summary>
    public readonly Signal<(MatchTerms Terms, MatchCard? Host)> RoomFound = new();

    /// <summary>Raised when a player joins, returns or leaves.</summary>
    public readonly Signal PlayersChanged = new();

    /// <summary>
    /// Raised with the new values, and with the player to whom they belong, or null for the room's own.
    /// </summary>
    public readonly Signal<(RoomPlayer? Player, IReadOnlyDictionary<string, JsonElement> Values)> ValuesChanged = new();

    /// <summary>Raised for an event from another player.</summary>
    public readonly Signal<(int From, int Code, JsonElement Data)> EventReceived = new();

    /// <summary>Raised with the result of a match whose end this client has missed.</summary>
    public readonly Signal<(string Match, MatchOutcome Outcome)> Settled = new();

    public RoomClock Clock { get; } = new();

    /// <summary>Why the server has last refused entry to a room or closed it.</summary>
    public RoomRefusal Refusal { get; private set; }

    readonly List<RoomPlayer> players = [];
    WebSocketLink? connection;

    /// <summary>Whether the game waits for a response (see <see cref="SetGameWaiting"/>).</summary>
    bool isGameWaiting;

    /// <summary>The current room, or null.</summary>
    public RoomState? Room { get; private set; }

    /// <summary>All players in order of arrival.</summary>
    public IReadOnlyList<RoomPlayer> Players => players;

    public RoomPlayer? Me => players.Find(player => player.Number == Room?.OwnNumber);

    /// <summary>Whether this player is the first one in the room whose client is connected.</summary>
    public bool IsLeader => players.Find(static player => player.IsConnected) is { } first && first == Me;

    /// <summary>Data about this player that the others receive as soon as the player joins.</summary>
    public MatchCard? OwnCard { get; init; }

    /// <summary>Returns a value of a room or of a player; null if there is none.</summary>
    public static T? ReadValue<T>(IReadOnlyDictionary<string, JsonElement> values, string key)
        where T : class => values.TryGetValue(key, out JsonElement value) ? value.Deserialize<T>() : null;

    Dictionary<string, JsonElement>? OwnValues => OwnCard == null ? null : ToValues(MatchCard.Key, OwnCard);

    /// <summary>
    /// Joins a room of the given size with one of these filters, in order of preference, or opens a new room.
    /// </summary>
    public void Search(int[] filters, int seatCount, MatchTerms? terms = null) =>
        SendOrConnect(
            new(
                RoomProtocol.Search,
                Version: Version,
                SeatCount: seatCount,
                Filters: filters,
                ChangedValues: OwnValues,
                Terms: terms
            )
        );

    /// <summary>Opens a room that others can join by its name. For matches, that is the room code.</summary>
    public void Create(string name, int seatCount, MatchTerms? terms = null) =>
        SendOrConnect(new(RoomProtocol.Create, name, Version, seatCount, ChangedValues: OwnValues, Terms: terms));

    public void Join(string name) => SendOrConnect(new(RoomProtocol.Join, name, Version, ChangedValues: OwnValues));

    /// <summary>Asks for the terms of a room without entering it. See <see cref="RoomFound"/>.</summary>
    public void LookUp(string name) => SendOrConnect(new(RoomProtocol.LookUpRoom, name, Version));

    /// <summary>Asks for the result of a match that this client has missed. See <see cref="Settled"/>.</summary>
    public void RequestResult(string matchId) => SendOrConnect(new(RoomProtocol.AskForResult, matchId));

    public void ReturnToSeat()
    {
        if (Room is { } room)
            Join(room.Name);
    }

    /// <summary>
    /// Replaces a silent connection by a new one. Does nothing while a connection is still being opened.
    /// </summary>
    public void ReplaceConnection()
    {
        if (Room == null || connection is not { IsOpen: true })
            return;
        connection.Dispose();
        ReturnToSeat();
    }

    /// <summary>Clears the room, because the player has no seat there any more.</summary>
    public void ClearRoom()
    {
        Room = null;
        players.Clear();
    }

    public void Leave() => Send(new(RoomProtocol.Leave));

    public void SetOwnValue(string key, object value) =>
        Send(new(RoomProtocol.ChangeSelf, ChangedValues: ToValues(key, value)));

    public void SetRoomValue(string key, object value) =>
        Send(new(RoomProtocol.ChangeRoom, ChangedValues: ToValues(key, value)));

    public void SendEvent(int code, object data) =>
        Send(new(RoomProtocol.RaiseEvent, EventCode: code, EventData: JsonSerializer.SerializeToElement(data)));

    internal static Dictionary<string, JsonElement> ToValues(string key, object value) =>
        new() { [key] = JsonSerializer.SerializeToElement(value) };

    void Send(RoomRequest request) => connection?.Send(JsonSerializer.Serialize(request));

    /// <summary>
    /// Makes the game wait for the server. Without a window, it would otherwise simulate minutes until the response
    /// arrives.
    /// </summary>
    void SetGameWaiting(bool mustWait)
    {
        if (isGameWaiting == mustWait)
            return;
        isGameWaiting = mustWait;
        ServerLink.AddPendingResponses(mustWait ? 1 : -1);
    }

    /// <summary>Sends the request, once there is a connection.</summary>
    void SendOrConnect(RoomRequest request)
    {
        SetGameWaiting(true);
        if (connection is { IsOpen: true })
        {
            Send(request);
            return;
        }
        connection?.Dispose();
        WebSocketLink newLink = new();
        connection = newLink;
        newLink.Opened.Add(() => Send(request));
        newLink.Received.Add(HandleMessage);
        newLink.Closed.Add(() =>
        {
            bool isReplaced = connection != newLink;
            if (isReplaced)
                return;
            SetGameWaiting(false);
            if (Room == null)
                AnalyticsManager.Instance.ReportMatchConnectionFailure("closed");
            else
                AnalyticsManager.Instance.ReportOwnDisconnection(null);
            ConnectionLost.Raise();
        });
        newLink.Connect(RoomProtocol.Path);
    }

    void HandleMessage(string text)
    {
        SetGameWaiting(false);
        using JsonDocument message = JsonDocument.Parse(text);
        int code = message.RootElement.GetProperty("c").GetInt32();
        if (code == RoomProtocol.Entered)
            EnterRoom(JsonSerializer.Deserialize<RoomState>(text)!);
        else
            HandleEvent(JsonSerializer.Deserialize<RoomEvent>(text)!);
    }

    void EnterRoom(RoomState room)
    {
        Room = room;
        players.Clear();
        players.AddRange(room.Players);
        Clock.Begin(room.RoomTime, room.ClockSpeed);
        AnalyticsManager.Instance.ReportReconnection();
        Entered.Raise();
    }

    void HandleEvent(RoomEvent news)
    {
        // Messages from outside a room contain no time.
        if (news.RoomTime > 0)
            Clock.Synchronise(news.RoomTime);
        switch (news.MessageCode)
        {
            case RoomProtocol.MatchResult:
                Settled.Raise((news.EventData?.GetString() ?? "", (MatchOutcome)news.EventCode));
                break;
            case RoomProtocol.RoomFound:
                bool hasHost = (news.ChangedValues ?? []).TryGetValue(MatchCard.Key, out JsonElement card);
                RoomFound.Raise((news.Terms!, hasHost ? card.Deserialize<MatchCard>() : null));
                break;
            case RoomProtocol.Refused:
                Refusal = (RoomRefusal)news.EventCode;
                ClearRoom();
                Refused.Raise();
                break;
            case RoomProtocol.Left:
                Refusal = (RoomRefusal)news.EventCode;
                ClearRoom();
                Left.Raise();
                break;
            default:
                if (Room != null)
                    UpdateRoom(Room, news);
                break;
        }
    }

    /// <summary>Updates the room after a change that the server has sent to everybody in it.</summary>
    void UpdateRoom(RoomState room, RoomEvent news)
    {
        switch (news.MessageCode)
        {
            case RoomProtocol.PlayerJoined or RoomProtocol.PlayerLeft:
                UpdatePlayer(news);
                break;
            case RoomProtocol.PlayerChanged:
                if (players.Find(player => player.Number == news.PlayerNumber) is { } changed)
                    ApplyValues(changed, changed.Values, news);
                break;
            case RoomProtocol.RoomChanged:
                Room = room with { Filter = news.Filter, IsOpen = news.IsOpen };
                ApplyValues(null, room.Values, news);
                break;
            case RoomProtocol.EventRaised:
                EventReceived.Raise((news.PlayerNumber, news.EventCode, news.EventData ?? default));
                break;
        }
    }

    /// <summary>Adds, updates or removes a player who has joined, lost the connection, returned or left.</summary>
    void UpdatePlayer(RoomEvent news)
    {
        int index = players.FindIndex(player => player.Number == news.PlayerNumber);
        bool isKnown = index >= 0;
        bool hasLeft = news.MessageCode == RoomProtocol.PlayerLeft;
        if (hasLeft && !isKnown)
            return;
        // The server sends no data about a player who has left for good.
        if (!isKnown)
            players.Add(news.Player!);
        else if (news.Player == null)
            players.RemoveAt(index);
        else
            players[index] = news.Player;
        if (hasLeft)
            AnalyticsManager.Instance.ReportOpponentDisconnected();
        PlayersChanged.Raise();
    }

    /// <param name="player">The player to whom the values belong; null for the room's own.</param>
    void ApplyValues(RoomPlayer? player, Dictionary<string, JsonElement> values, RoomEvent news)
    {
        foreach ((string key, JsonElement value) in news.ChangedValues ?? [])
            values[key] = value;
        ValuesChanged.Raise((player, news.ChangedValues ?? []));
    }

    public void Dispose()
    {
        SetGameWaiting(false);
        connection?.Dispose();
        connection = null;
    }
}
