using System.Text.Json;

namespace Vantorix.Game;

/// <summary>
/// The game's seat in a match room. What it changes counts only once the room tells of it: everybody hears everything in the same
/// order. When the connection is lost, <see cref="Return"/> takes the seat up again, for half a minute.
/// </summary>
public sealed class RoomLink : IDisposable
{
    /// <summary>Other versions fly other matches.</summary>
    public const string Version = "1";

    public readonly Signal Entered = new(), Refused = new(), Left = new(), Lost = new();

    /// <summary>Why the room that one wished for was closed.</summary>
    public RoomRefusal Refusal { get; private set; }

    /// <summary>What one would fly for in a room that was looked at, and who waits there.</summary>
    public readonly Signal<(MatchTerms Terms, MatchCard? Host)> Seen = new();

    /// <summary>Somebody came, came back or went.</summary>
    public readonly Signal PlayersChanged = new();

    /// <summary>Who it was, or none for the room itself, and the new values.</summary>
    public readonly Signal<(RoomPlayer? Player, IReadOnlyDictionary<string, JsonElement> Values)> ValuesChanged = new();

    /// <summary>What somebody else has raised.</summary>
    public readonly Signal<(int From, int Code, JsonElement Data)> Raised = new();

    /// <summary>How a match came out that this game has not seen the end of.</summary>
    public readonly Signal<(string Match, MatchOutcome Outcome)> Settled = new();

    public RoomClock Clock { get; } = new();

    readonly List<RoomPlayer> players = [];
    LiveLink? link;

    /// <summary>None outside a room.</summary>
    public RoomState? Room { get; private set; }

    /// <summary>In the order in which they came.</summary>
    public IReadOnlyList<RoomPlayer> Players => players;

    public RoomPlayer? Me => players.Find(player => player.number == Room?.you);

    /// <summary>The first one whose game is there.</summary>
    public bool IsLeader => players.Find(static player => player.isHere) is { } first && first == Me;

    /// <summary>What the others know of this player from the first moment on.</summary>
    public MatchCard? Card { get; init; }

    Dictionary<string, JsonElement>? Own => Card == null ? null : Values(MatchCard.Key, Card);

    /// <summary>Into a room of that size that carries one of these, the first ones before the others, or into a new one.</summary>
    public void Search(int[] filters, int seats, MatchTerms? terms = null) => Enter(new(RoomDoor.Search, version: Version, seats: seats, filters: filters, values: Own, terms: terms));

    public void Create(string name, int seats, MatchTerms? terms = null) => Enter(new(RoomDoor.Create, name, Version, seats, values: Own, terms: terms));

    public void Join(string name) => Enter(new(RoomDoor.Join, name, Version, values: Own));

    public void Look(string name) => Enter(new(RoomDoor.Look, name, Version));

    public void Settle(string match) => Enter(new(RoomDoor.Settle, match));

    public void Return()
    {
        if (Room is { } room)
            Join(room.name);
    }

    /// <summary>Over a new line, where nobody speaks on the old one. One that is still being opened is waited for.</summary>
    public void CallAnew()
    {
        if (Room == null || link is not { IsOpen: true } silent)
            return;
        silent.Dispose();
        Return();
    }

    /// <summary>The player has no seat there any more.</summary>
    public void Forget()
    {
        Room = null;
        players.Clear();
    }

    public void Leave() => Say(new(RoomDoor.Leave));

    public void ChangeSelf(string key, object value) => Say(new(RoomDoor.ChangeSelf, values: Values(key, value)));

    public void ChangeRoom(string key, object value) => Say(new(RoomDoor.ChangeRoom, values: Values(key, value)));

    public void Raise(int code, object data) => Say(new(RoomDoor.Raise, code: code, data: JsonSerializer.SerializeToElement(data)));

    static Dictionary<string, JsonElement> Values(string key, object value) => new() { [key] = JsonSerializer.SerializeToElement(value) };

    void Say(RoomWish wish) => link?.Send(JsonSerializer.Serialize(wish));

    bool isAwaited;

    /// <summary>A run without a window would otherwise spend minutes at a door that opens at once.</summary>
    void Await(bool isOn)
    {
        if (isAwaited != isOn)
            ServerLink.Expect((isAwaited = isOn) ? 1 : -1);
    }

    void Enter(RoomWish wish)
    {
        Await(true);
        if (link is { IsOpen: true })
        {
            Say(wish);
            return;
        }
        link?.Dispose();
        LiveLink fresh = link = new LiveLink();
        fresh.Opened.Add(() => Say(wish));
        fresh.Heard.Add(Hear);
        fresh.Closed.Add(() =>
        {
            if (link != fresh)
                return;
            Await(false);
            if (Room == null)
                AnalyticsManager.Instance.TrackingEventPvPConnectionFailed("closed");
            else
                AnalyticsManager.Instance.TrackingEventMyPvPDisconnected(null);
            Lost.Raise();
        });
        fresh.Connect(RoomDoor.Path);
    }

    void Hear(string text)
    {
        Await(false);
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
        // What comes from outside a room has no time.
        if (news.t > 0)
            Clock.Hear(news.t);
        if (code == RoomDoor.Settled)
        {
            Settled.Raise((news.data?.GetString() ?? "", (MatchOutcome)news.code));
        }
        else if (code == RoomDoor.Seen)
        {
            Seen.Raise((news.terms!, news.values?.TryGetValue(MatchCard.Key, out JsonElement card) == true ? card.Deserialize<MatchCard>() : null));
        }
        else if (code is RoomDoor.Refused or RoomDoor.Left)
        {
            Refusal = (RoomRefusal)news.code;
            Forget();
            (code == RoomDoor.Left ? Left : Refused).Raise();
        }
        else if (Room != null)
        {
            Follow(Room, news);
        }
    }

    void Follow(RoomState room, RoomNews news)
    {
        int at = players.FindIndex(player => player.number == news.number);
        switch (news.c)
        {
            case RoomDoor.Came when at < 0:
                players.Add(news.player!);
                PlayersChanged.Raise();
                break;
            case RoomDoor.Came or RoomDoor.Went when at >= 0:
                if (news.player == null)
                    players.RemoveAt(at);
                else
                    players[at] = news.player;
                if (news.c == RoomDoor.Went)
                    AnalyticsManager.Instance.TrackingEventOpponentPvPDisconnected();
                PlayersChanged.Raise();
                break;
            case RoomDoor.PlayerChanged when at >= 0:
                Take(players[at], players[at].values, news);
                break;
            case RoomDoor.RoomChanged:
                Room = room with { filter = news.filter, isOpen = news.isOpen };
                Take(null, room.values, news);
                break;
            case RoomDoor.Raised:
                Raised.Raise((news.number, news.code, news.data ?? default));
                break;
        }
    }

    void Take(RoomPlayer? player, Dictionary<string, JsonElement> values, RoomNews news)
    {
        foreach ((string key, JsonElement value) in news.values ?? [])
            values[key] = value;
        ValuesChanged.Raise((player, news.values ?? []));
    }

    public void Dispose()
    {
        Await(false);
        link?.Dispose();
        link = null;
    }
}
