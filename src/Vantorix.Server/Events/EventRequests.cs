using System.Globalization;
using System.Text.Json.Serialization;

namespace Vantorix.Server;

/// <summary>Requests for the big event, its leaderboard and its awards, and for the list of mini events.</summary>
public sealed class EventRequests(
    ServerClock clock,
    Store store,
    Standings standings,
    SimulatedPlayers simulatedPlayers,
    MailService post,
    SettingsFiles files
) : RequestGroup
{
    const int LevelCount = 20;
    const int MaxCoins = 99_999_999;
    const int MaxRows = 100;
    const int MaxNameLength = 30;
    const int HighestVipLevel = 12;

    /// <summary>Number of past events whose awards can still be paid.</summary>
    const int MaxPastEvents = 12;

    sealed class AwardTaken
    {
        /// <summary>Whether the game has not yet confirmed that it received the award.</summary>
        [JsonPropertyName("IsUnheard")]
        public bool IsUnconfirmed;
    }

    static string BoardNameOf(int eventId) => "event" + eventId.ToString(CultureInfo.InvariantCulture);

    static string Key(int eventId, string player) => $"{eventId}/{player}";

    EventInfo Current => EventCalendar.CurrentBigEvent(clock.UtcNow);

    /// <summary>
    /// Whether the operator has events switched on. Awards that were already earned are sent by mail in any case.
    /// </summary>
    bool AreEventsEnabled => files.Get<FeatureSwitches>().Events != 0;

    public GetMiniEventsResponse ReadMiniEvents(Call call, GetMiniEventsRequest request) =>
        new() { Events = AreEventsEnabled ? [.. EventCalendar.MiniEventsAt(clock.UtcNow)] : [] };

    public GetEventInfoResponse ReadBigEvent(Call call, GetEventInfoRequest request)
    {
        EventInfo info = Current;
        if (store.Find<AwardTaken>(Key(request.LastPaidEvent, call.PlayerId)) is { IsUnconfirmed: true })
            store.Put(Key(request.LastPaidEvent, call.PlayerId), new AwardTaken());
        for (int pastEvent = info.Id - MaxPastEvents; pastEvent < info.Id; pastEvent++)
            MailUnclaimedAward(call.PlayerId, pastEvent);
        info.IsEnabled = AreEventsEnabled;
        return AddStandings(new GetEventInfoResponse { Info = info }, info.Id, call.PlayerId, request.RowCount);
    }

    public GetTopEventResponse ReadTop(Call call, GetTopEventRequest request) =>
        AddStandings(new GetTopEventResponse(), request.EventId, call.PlayerId, request.RowCount);

    T AddStandings<T>(T reply, int eventId, string player, int size)
        where T : GetTopEventResponse
    {
        reply.Records =
        [
            .. standings
                .Top(
                    BoardNameOf(eventId),
                    Math.Clamp(size, 0, MaxRows),
                    rival => EventScoreOf(rival, eventId).SortScore
                )
                .Select(place => EventScoreOf(place.Id, eventId)),
        ];
        int place = PlaceOf(player, eventId);
        reply.OwnPlace = place > 0 ? place.ToString(CultureInfo.InvariantCulture) : "";
        return reply;
    }

    int PlaceOf(string player, int eventId) =>
        standings.PlaceOf(BoardNameOf(eventId), player, rival => EventScoreOf(rival, eventId).SortScore);

    EventScore EventScoreOf(string id, int eventId) =>
        simulatedPlayers.Find(id) is { } rival ? EventScoreOf(rival, eventId) : store.Get<EventScore>(Key(eventId, id));

    /// <summary>
    /// Mails the award of a past event to a player who did not claim it in time, or whose game never confirmed
    /// receiving it.
    /// </summary>
    void MailUnclaimedAward(string player, int eventId)
    {
        if (
            store.Find<EventScore>(Key(eventId, player)) == null
            || store.Find<AwardTaken>(Key(eventId, player)) is { IsUnconfirmed: false }
        )
            return;
        store.Put(Key(eventId, player), new AwardTaken());
        int place = PlaceOf(player, eventId);
        if (place is 0 or > EventAwards.PlaceCount)
            return;
        post.Deliver(
            player,
            new()
            {
                Title = "mail_event",
                Text = "mail_event_text",
                PlaceholderValues = [place.ToString(CultureInfo.InvariantCulture)],
                Items = [MailItem.GOLD, MailItem.CRYSTAL],
                ItemAmounts = [EventAwards.GoldByPlace[place - 1], EventAwards.CrystalsByPlace[place - 1]],
            }
        );
    }

    /// <summary>
    /// Returns a rival's simulated result. The best few rivals clear the last level, so that coins decide the ranking
    /// there too. Past results stay available for as long as awards can be paid.
    /// </summary>
    EventScore EventScoreOf(SimulatedPlayer rival, int eventId)
    {
        const int CoinsPerLevel = 180;
        const int Ahead = 3;
        int current = Current.Id;
        EventInfo info = EventCalendar.GetBigEvent(Math.Clamp(eventId, current - MaxPastEvents, current));
        int levels = 0;
        if (eventId == info.Id)
        {
            DateTime begin = DateTime.UnixEpoch.AddMilliseconds(info.BeginTime);
            DateTime end = EventCalendar.EndOf(info);
            long cleared = rival.PointsAt(clock.UtcNow, begin, end, LevelCount + Ahead, BoardNameOf(eventId));
            levels = (int)Math.Min(LevelCount, cleared);
        }
        EventScore game = new()
        {
            Name = rival.Name,
            PlayerId = rival.Id,
            CompletedLevels = levels,
            Coins = (int)(levels * CoinsPerLevel * (1 + rival.StableRandom(BoardNameOf(eventId), levels))),
            VipLevel = rival.Card.VipLevel,
            Country = rival.Card.CountryCode,
            Avatar = rival.Card.Avatar,
        };
        game.SortScore = SortScoreOf(game);
        return game;
    }

    /// <summary>Levels count first, then coins.</summary>
    static int SortScoreOf(EventScore game) => game.CompletedLevels * (MaxCoins + 1) + game.Coins;

    /// <summary>Accepts a score only while the event runs, and limits it to what can be reached.</summary>
    public PushEventResponse SubmitScore(Call call, PushEventRequest request)
    {
        EventInfo info = Current;
        if (
            request.EventId != info.Id
            || clock.UtcMilliseconds < info.BeginTime
            || clock.UtcMilliseconds >= info.EndTime
        )
            throw new Refusal(EventAwards.TimeOutOfRange);
        EventScore game = request.Score;
        game.Name = PlayerCards.CleanName(game.Name, MaxNameLength);
        game.PlayerId = call.PlayerId;
        game.CompletedLevels = Math.Clamp(game.CompletedLevels, 0, LevelCount);
        game.Coins = Math.Clamp(game.Coins, 0, MaxCoins);
        game.VipLevel = Math.Clamp(game.VipLevel, 0, HighestVipLevel);
        game.Country = game.Country.Length == 2 ? game.Country : "";
        game.SortScore = SortScoreOf(game);
        store.Put(Key(info.Id, call.PlayerId), game);
        store.SetScore(BoardNameOf(info.Id), call.PlayerId, game.SortScore);
        return new();
    }

    public GetAwardEventResponse ReadAwardStatus(Call call, GetAwardEventRequest request) =>
        new() { Status = AwardStatusOf(call.PlayerId, request.EventId) };

    public ClaimAwardEventResponse Claim(Call call, ClaimAwardEventRequest request)
    {
        int status = AwardStatusOf(call.PlayerId, request.EventId);
        if (status == EventAwards.Ok)
            store.Put(Key(request.EventId, call.PlayerId), new AwardTaken { IsUnconfirmed = request.CanConfirm });
        return new() { Status = status };
    }

    int AwardStatusOf(string player, int eventId)
    {
        EventInfo info = Current;
        if (eventId != info.Id || clock.UtcMilliseconds < info.EndTime)
            return EventAwards.TimeOutOfRange;
        if (PlaceOf(player, eventId) is 0 or > EventAwards.PlaceCount)
            return EventAwards.RewardNotFound;
        return store.Find<AwardTaken>(Key(eventId, player)) == null ? EventAwards.Ok : EventAwards.AlreadyClaimed;
    }
}
