using System.Text.Json;

namespace Vantorix.Game;

/// <summary>
/// The client's connection to a match room. Changes take effect only when the server sends them back, so that all
/// clients receive everything in the same order. After a lost connection, <see cref="Rejoin"/> takes the seat again,
/// which the server keeps for half a minute.
/// </summary>
public sealed class RoomLink : IDisposable
{
    /// <summary>Clients with different versions are never matched, because their battles differ.</summary>
    public const string Version = "1";

    public readonly Signal Entered = new();
    public readonly Signal Refused = new();
    public readonly Signal Left = new();
    public readonly Signal ConnectionLost = new();

    /// <summary>Why the server has refused or closed the room.</summary>
    public RoomRefusal Refusal { get; private set; }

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

    readonly List<RoomPlayer> players = [];
    LiveLink? link;

    /// <summary>The current room, or null.</summary>
    public RoomState? Room { get; private set; }

    /// <summary>All players in order of arrival.</summary>
    public IReadOnlyList<RoomPlayer> Players => players;

    public RoomPlayer? Me => players.Find(player => player.number == Room?.you);

    /// <summary>Whether this player is the first one in the room whose client is connected.</summary>
    public bool IsLeader => players.Find(static player => player.isHere) is { } first && first == Me;

    /// <summary>Data about this player that the others receive as soon as the player joins.</summary>
    public MatchCard? Card { get; init; }

    Dictionary<string, JsonElement>? Own => Card == null ? null : ToValues(MatchCard.Key, Card);

    /// <summary>
    /// Joins a room of the given size with one of these filters, in order of preference, or opens a new room.
    /// </summary>
    public void Search(int[] filters, int seats, MatchTerms? terms = null) =>
        SendOrConnect(
            new(RoomDoor.Search, version: Version, seats: seats, filters: filters, values: Own, terms: terms)
        );

    public void Create(string name, int seats, MatchTerms? terms = null) =>
        SendOrConnect(new(RoomDoor.Create, name, Version, seats, values: Own, terms: terms));

    public void Join(string name) => SendOrConnect(new(RoomDoor.Join, name, Version, values: Own));

    public void LookUp(string name) => SendOrConnect(new(RoomDoor.Look, name, Version));

    public void RequestResult(string match) => SendOrConnect(new(RoomDoor.Settle, match));

    public void Rejoin()
    {
        if (Room is { } room)
            Join(room.name);
    }

    /// <summary>
    /// Replaces a silent connection by a new one. Does nothing while a connection is still being opened.
    /// </summary>
    public void ReplaceConnection()
    {
        if (Room == null || link is not { IsOpen: true } silent)
            return;
        silent.Dispose();
        Rejoin();
    }

    /// <summary>Clears the room, because the player has no seat there any more.</summary>
    public void ClearRoom()
    {
        Room = null;
        players.Clear();
    }

    public void Leave() => Send(new(RoomDoor.Leave));

    public void ChangeSelf(string key, object value) => Send(new(RoomDoor.ChangeSelf, values: ToValues(key, value)));

    public void ChangeRoom(string key, object value) => Send(new(RoomDoor.ChangeRoom, values: ToValues(key, value)));

    public void SendEvent(int code, object data) =>
        Send(new(RoomDoor.Raise, code: code, data: JsonSerializer.SerializeToElement(data)));

    static Dictionary<string, JsonElement> ToValues(string key, object value) =>
        new() { [key] = JsonSerializer.SerializeToElement(value) };

    void Send(RoomWish wish) => link?.Send(JsonSerializer.Serialize(wish));

    bool isWaiting;

    /// <summary>
    /// Makes the game wait for the server. Without a window, it would otherwise simulate minutes until the response
    /// arrives.
    /// </summary>
    void SetWaiting(bool isOn)
    {
        if (isWaiting == isOn)
            return;
        isWaiting = isOn;
        ServerLink.AddPendingResponses(isOn ? 1 : -1);
    }

    void SendOrConnect(RoomWish wish)
    {
        SetWaiting(true);
        if (link is { IsOpen: true })
        {
            Send(wish);
            return;
        }
        link?.Dispose();
        LiveLink newLink = link = new LiveLink();
        newLink.Opened.Add(() => Send(wish));
        newLink.Received.Add(HandleMessage);
        newLink.Closed.Add(() =>
        {
            if (link != newLink)
                return;
            SetWaiting(false);
            if (Room == null)
                AnalyticsManager.Instance.TrackingEventPvPConnectionFailed("closed");
            else
                AnalyticsManager.Instance.TrackingEventMyPvPDisconnected(null);
            ConnectionLost.Raise();
        });
        newLink.Connect(RoomDoor.Path);
    }

    void HandleMessage(string text)
    {
        SetWaiting(false);
        using JsonDocument message = JsonDocument.Parse(text);
        int code = message.RootElement.GetProperty("c").GetInt32();
        if (code == RoomDoor.Entered)
        {
            Room = JsonSerializer.Deserialize<RoomState>(text)!;
            players.Clear();
            players.AddRange(Room.players);
            Clock.Begin(Room.t, Room.pace);
            AnalyticsManager.Instance.TrackingEventReconnect();
            Entered.Raise();
            return;
        }
        RoomNews news = JsonSerializer.Deserialize<RoomNews>(text)!;
        // Messages from outside a room contain no time.
        if (news.t > 0)
            Clock.Synchronise(news.t);
        if (code == RoomDoor.Settled)
        {
            Settled.Raise((news.data?.GetString() ?? "", (MatchOutcome)news.code));
        }
        else if (code == RoomDoor.Seen)
        {
            bool hasHost = (news.values ?? []).TryGetValue(MatchCard.Key, out JsonElement card);
            RoomFound.Raise((news.terms!, hasHost ? card.Deserialize<MatchCard>() : null));
        }
        else if (code is RoomDoor.Refused or RoomDoor.Left)
        {
            Refusal = (RoomRefusal)news.code;
            ClearRoom();
            (code == RoomDoor.Left ? Left : Refused).Raise();
        }
        else if (Room != null)
        {
            ApplyNews(Room, news);
        }
    }

    void ApplyNews(RoomState room, RoomNews news)
    {
        int index = players.FindIndex(player => player.number == news.number);
        switch (news.c)
        {
            case RoomDoor.Came when index < 0:
                players.Add(news.player!);
                PlayersChanged.Raise();
                break;
            case RoomDoor.Came or RoomDoor.Went when index >= 0:
                if (news.player == null)
                    players.RemoveAt(index);
                else
                    players[index] = news.player;
                if (news.c == RoomDoor.Went)
                    AnalyticsManager.Instance.TrackingEventOpponentPvPDisconnected();
                PlayersChanged.Raise();
                break;
            case RoomDoor.PlayerChanged when index >= 0:
                ApplyValues(players[index], players[index].values, news);
                break;
            case RoomDoor.RoomChanged:
                Room = room with { filter = news.filter, isOpen = news.isOpen };
                ApplyValues(null, room.values, news);
                break;
            case RoomDoor.Raised:
                EventReceived.Raise((news.number, news.code, news.data ?? default));
                break;
        }
    }

    void ApplyValues(RoomPlayer? player, Dictionary<string, JsonElement> values, RoomNews news)
    {
        foreach ((string key, JsonElement value) in news.values ?? [])
            values[key] = value;
        ValuesChanged.Raise((player, news.values ?? []));
    }

    public void Dispose()
    {
        SetWaiting(false);
        link?.Dispose();
        link = null;
    }
}
