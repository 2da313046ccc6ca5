using System.Globalization;

namespace Vantorix.Server;

/// <summary>Requests for the big event, its leaderboard and its awards, and for the list of mini events.</summary>
public sealed class EventRequests(
    ServerClock clock,
    Store store,
    Standings standings,
    SimulatedPlayers simulatedPlayers,
    PostOffice post,
    SettingsFiles files
) : Requests
{
    const int Levels = 20;
    const int MaxCoins = 99_999_999;
    const int MaxRows = 100;
    const int MaxNameLength = 30;
    const int HighestVipLevel = 12;

    /// <summary>Number of past events whose awards can still be paid.</summary>
    const int MaxPastEvents = 12;

    sealed class AwardTaken
    {
        /// <summary>Whether the game has not yet confirmed that it received the award.</summary>
        public bool IsUnheard;
    }

    static string Board(int eventId) => "event" + eventId.ToString(CultureInfo.InvariantCulture);

    static string Key(int eventId, string player) => $"{eventId}/{player}";

    EventInfo Current => EventCalendar.CurrentBigEvent(clock.UtcNow);

    /// <summary>
    /// Whether the operator has events switched on. Awards that were already earned are sent by mail in any case.
    /// </summary>
    bool AreEventsEnabled => files.Get<ControlFirebaseDatabase>().isEvent != 0;

    public GetEventMiniInfoResponse MiniEvents(Call call, GetEventMiniInfoRequest request) =>
        new() { infos = AreEventsEnabled ? [.. EventCalendar.Mini(clock.UtcNow)] : [] };

    public GetEventInfoResponse Info(Call call, GetEventInfoRequest request)
    {
        EventInfo info = Current;
        if (store.Find<AwardTaken>(Key(request.paid, call.Id)) is { IsUnheard: true })
            store.Put(Key(request.paid, call.Id), new AwardTaken());
        for (int pastEvent = info.id - MaxPastEvents; pastEvent < info.id; pastEvent++)
            MailUnclaimedAward(call.Id, pastEvent);
        info.enable = AreEventsEnabled;
        return AddStandings(new GetEventInfoResponse { info = info }, info.id, call.Id, request.size);
    }

    public GetTopEventResponse Top(Call call, GetTopEventRequest request) =>
        AddStandings(new GetTopEventResponse(), request.eventId, call.Id, request.size);

    T AddStandings<T>(T reply, int eventId, string player, int size)
        where T : GetTopEventResponse
    {
        reply.records =
        [
            .. standings
                .Top(Board(eventId), Math.Clamp(size, 0, MaxRows), rival => GameOf(rival, eventId).a)
                .Select(place => GameOf(place.Id, eventId)),
        ];
        int place = PlaceOf(player, eventId);
        reply.rank = place > 0 ? place.ToString(CultureInfo.InvariantCulture) : "";
        return reply;
    }

    int PlaceOf(string player, int eventId) =>
        standings.PlaceOf(Board(eventId), player, rival => GameOf(rival, eventId).a);

    EventGame GameOf(string id, int eventId) =>
        simulatedPlayers.Find(id) is { } rival ? GameOf(rival, eventId) : store.Get<EventGame>(Key(eventId, id));

    /// <summary>
    /// Mails the award of a past event to a player who did not claim it in time, or whose game never confirmed
    /// receiving it.
    /// </summary>
    void MailUnclaimedAward(string player, int eventId)
    {
        if (
            store.Find<EventGame>(Key(eventId, player)) == null
            || store.Find<AwardTaken>(Key(eventId, player)) is { IsUnheard: false }
        )
            return;
        store.Put(Key(eventId, player), new AwardTaken());
        int place = PlaceOf(player, eventId);
        if (place is 0 or > EventStt.Places)
            return;
        post.Deliver(
            player,
            new()
            {
                title = "mail_event",
                text = "mail_event_text",
                values = [place.ToString(CultureInfo.InvariantCulture)],
                itemsType = [InboxItem.GOLD, InboxItem.CRYSTAL],
                itemsAmount = [EventStt.Gold[place - 1], EventStt.Crystals[place - 1]],
            }
        );
    }

    /// <summary>
    /// Returns a rival's simulated result. The best few rivals clear the last level, so that coins decide the ranking
    /// there too. Past results stay available for as long as awards can be paid.
    /// </summary>
    EventGame GameOf(SimulatedPlayer rival, int eventId)
    {
        const int CoinsPerLevel = 180;
        const int Ahead = 3;
        int current = Current.id;
        EventInfo info = EventCalendar.GetBigEvent(Math.Clamp(eventId, current - MaxPastEvents, current));
        int levels = 0;
        if (eventId == info.id)
        {
            DateTime begin = DateTime.UnixEpoch.AddMilliseconds(info.beginTime);
            DateTime end = EventCalendar.EndOf(info);
            long cleared = rival.PointsAt(clock.UtcNow, begin, end, Levels + Ahead, Board(eventId));
            levels = (int)Math.Min(Levels, cleared);
        }
        EventGame game = new()
        {
            b = rival.Name,
            c = rival.Id,
            d = levels,
            e = (int)(levels * CoinsPerLevel * (1 + rival.Chance(Board(eventId), levels))),
            vip = rival.Card.vip,
            country = rival.Card.idCountry,
            avaOff = rival.Card.offlineAvatar,
        };
        game.a = ScoreOf(game);
        return game;
    }

    /// <summary>Levels count first, then coins.</summary>
    static int ScoreOf(EventGame game) => game.d * (MaxCoins + 1) + game.e;

    /// <summary>Accepts a score only while the event runs, and limits it to what can be reached.</summary>
    public PushEventResponse Push(Call call, PushEventRequest request)
    {
        EventInfo info = Current;
        if (
            request.eventId != info.id
            || clock.UtcMilliseconds < info.beginTime
            || clock.UtcMilliseconds >= info.endTime
        )
            throw new Refusal(EventStt.TIME_OUT_OF_RANGE);
        EventGame game = request.evt;
        game.b = PlayerCards.CleanName(game.b, MaxNameLength);
        game.c = call.Id;
        game.d = Math.Clamp(game.d, 0, Levels);
        game.e = Math.Clamp(game.e, 0, MaxCoins);
        game.vip = Math.Clamp(game.vip, 0, HighestVipLevel);
        game.country = game.country.Length == 2 ? game.country : "";
        game.a = ScoreOf(game);
        store.Put(Key(info.id, call.Id), game);
        store.SetScore(Board(info.id), call.Id, game.a);
        return new();
    }

    public GetAwardEventResponse Award(Call call, GetAwardEventRequest request) =>
        new() { status = AwardStatusOf(call.Id, request.eventId) };

    public ClaimAwardEventResponse Claim(Call call, ClaimAwardEventRequest request)
    {
        int status = AwardStatusOf(call.Id, request.eventId);
        if (status == EventStt.OK)
            store.Put(Key(request.eventId, call.Id), new AwardTaken { IsUnheard = request.tells });
        return new() { status = status };
    }

    int AwardStatusOf(string player, int eventId)
    {
        EventInfo info = Current;
        if (eventId != info.id || clock.UtcMilliseconds < info.endTime)
            return EventStt.TIME_OUT_OF_RANGE;
        if (PlaceOf(player, eventId) is 0 or > EventStt.Places)
            return EventStt.REWARD_NOT_FOUND;
        return store.Find<AwardTaken>(Key(eventId, player)) == null ? EventStt.OK : EventStt.HAD_REWARDED;
    }
}
