using System.Globalization;
using System.Text.Json.Serialization;

namespace Vantorix.Server;

/// <summary>Requests for the big event, its leaderboard and its awards, and for the list of mini events.</summary>
public sealed class EventRequests(
    ServerClock clock,
    Store store,
    Standings standings,
    SimulatedPlayers simulatedPlayers,
    MailService mail,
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

    /// <summary>
    /// Stored for a player whose award for an event was paid. There are two ways to get it:
    /// <list type="bullet">
    /// <item>The game claims it after the event. The response may be lost, so the award is unconfirmed until the game
    /// has reported that it arrived.</item>
    /// <item>If it was not claimed or not confirmed by the next event, it is sent by mail.</item>
    /// </list>
    /// </summary>
    [StoredAs("AwardTaken")]
    sealed class PaidAward
    {
        [JsonPropertyName("IsUnheard")]
        public bool IsUnconfirmed;
    }

    static string GetBoardName(int eventId) => "event" + eventId.ToString(CultureInfo.InvariantCulture);

    /// <summary>Returns the id of the player's records about an event.</summary>
    static string GetKey(int eventId, string playerId) => $"{eventId}/{playerId}";

    EventInfo Current => EventCalendar.GetCurrentBigEvent(clock.UtcNow);

    /// <summary>
    /// Whether the operator has events switched on. Awards that were already earned are sent by mail in any case.
    /// </summary>
    bool AreEventsEnabled => files.Get<FeatureSwitches>().Events != 0;

    public ReadMiniEventsResponse ReadMiniEvents(Sender sender, ReadMiniEventsRequest request) =>
        new() { Events = AreEventsEnabled ? [.. EventCalendar.GetMiniEvents(clock.UtcNow)] : [] };

    /// <summary>Describes the current big event, and settles the awards of earlier ones.</summary>
    public ReadBigEventResponse ReadBigEvent(Sender sender, ReadBigEventRequest request)
    {
        ConfirmAward(sender.PlayerId, request.LastPaidEvent);
        EventInfo info = Current;
        for (int pastEvent = info.Id - MaxPastEvents; pastEvent < info.Id; pastEvent++)
            MailUnclaimedAward(sender.PlayerId, pastEvent);
        info.IsEnabled = AreEventsEnabled;
        return AddStandings(new ReadBigEventResponse { Info = info }, info.Id, sender.PlayerId, request.RowCount);
    }

    /// <summary>Records that the game has received the award of this event.</summary>
    void ConfirmAward(string playerId, int eventId)
    {
        string key = GetKey(eventId, playerId);
        if (store.Find<PaidAward>(key) is { IsUnconfirmed: true })
            store.Put(key, new PaidAward());
    }

    public ReadEventLeaderboardResponse ReadLeaderboard(Sender sender, ReadEventLeaderboardRequest request) =>
        AddStandings(new ReadEventLeaderboardResponse(), request.EventId, sender.PlayerId, request.RowCount);

    /// <summary>Adds the leaderboard of an event to a response.</summary>
    T AddStandings<T>(T response, int eventId, string playerId, int rowCount)
        where T : ReadEventLeaderboardResponse
    {
        response.Rows =
        [
            .. standings
                .GetTopPlaces(
                    GetBoardName(eventId),
                    Math.Clamp(rowCount, 0, MaxRows),
                    simulated => CreateSimulatedScore(simulated, eventId).SortScore
                )
                .Select(place => GetScore(place.Id, eventId)),
        ];
        int ownPlace = GetPlace(playerId, eventId);
        response.OwnPlace = ownPlace > 0 ? ownPlace.ToString(CultureInfo.InvariantCulture) : "";
        return response;
    }

    /// <summary>Returns the player's place from 1, or 0 if he has none.</summary>
    int GetPlace(string playerId, int eventId) =>
        standings.GetPlace(
            GetBoardName(eventId),
            playerId,
            simulated => CreateSimulatedScore(simulated, eventId).SortScore
        );

    EventScore GetScore(string id, int eventId) =>
        simulatedPlayers.Find(id) is { } simulated
            ? CreateSimulatedScore(simulated, eventId)
            : store.Get<EventScore>(GetKey(eventId, id));

    /// <summary>
    /// Mails the award of a past event to a player who did not claim it in time, or whose game never confirmed
    /// receiving it.
    /// </summary>
    void MailUnclaimedAward(string playerId, int eventId)
    {
        string key = GetKey(eventId, playerId);
        bool hasTakenPart = store.Find<EventScore>(key) != null;
        if (!hasTakenPart)
            return;
        bool hasReceivedAward = store.Find<PaidAward>(key) is { IsUnconfirmed: false };
        if (hasReceivedAward)
            return;
        store.Put(key, new PaidAward());
        int place = GetPlace(playerId, eventId);
        if (place is 0 or > EventAwards.PlaceCount)
            return;
        mail.Deliver(
            playerId,
            new()
            {
                Title = "mail_event",
                Text = "mail_event_text",
                PlaceholderValues = [place.ToString(CultureInfo.InvariantCulture)],
                Items = [MailItem.Gold, MailItem.Crystal],
                ItemAmounts = [EventAwards.GoldByPlace[place - 1], EventAwards.CrystalsByPlace[place - 1]],
            }
        );
    }

    /// <summary>
    /// Returns the result of a simulated player. It is empty for an event for which no awards are paid any more.
    /// </summary>
    EventScore CreateSimulatedScore(SimulatedPlayer simulated, int eventId)
    {
        const int CoinsPerLevel = 180;
        // The best few simulated players could clear more levels than there are. So several reach the last one, and
        // coins decide the ranking there too.
        const int LevelsBeyondLast = 3;
        int currentId = Current.Id;
        int levels = 0;
        if (eventId >= currentId - MaxPastEvents && eventId <= currentId)
        {
            EventInfo info = EventCalendar.GetBigEvent(eventId);
            DateTime start = DateTime.UnixEpoch.AddMilliseconds(info.StartTime);
            DateTime end = EventCalendar.GetEnd(info);
            int reachableLevels = LevelCount + LevelsBeyondLast;
            long cleared = simulated.CalculatePoints(clock.UtcNow, start, end, reachableLevels, GetBoardName(eventId));
            levels = (int)Math.Min(LevelCount, cleared);
        }
        EventScore score = new()
        {
            Name = simulated.Name,
            PlayerId = simulated.Id,
            CompletedLevels = levels,
            Coins = (int)(levels * CoinsPerLevel * (1 + simulated.GetStableRandom(GetBoardName(eventId), levels))),
            VipLevel = simulated.Card.VipLevel,
            CountryCode = simulated.Card.CountryCode,
            Avatar = simulated.Card.Avatar,
        };
        score.SortScore = GetSortScore(score);
        return score;
    }

    /// <summary>Levels count first, then coins.</summary>
    static int GetSortScore(EventScore score) => score.CompletedLevels * (MaxCoins + 1) + score.Coins;

    /// <summary>Accepts a score only while the event runs, and limits it to what can be reached.</summary>
    public ReportEventScoreResponse ReportScore(Sender sender, ReportEventScoreRequest request)
    {
        EventInfo info = Current;
        if (
            request.EventId != info.Id
            || clock.UtcMilliseconds < info.StartTime
            || clock.UtcMilliseconds >= info.EndTime
        )
            throw new Refusal(EventAwardStatus.WrongTime);
        EventScore score = request.Score;
        score.Name = PlayerCards.CleanName(score.Name, MaxNameLength);
        score.PlayerId = sender.PlayerId;
        score.CompletedLevels = Math.Clamp(score.CompletedLevels, 0, LevelCount);
        score.Coins = Math.Clamp(score.Coins, 0, MaxCoins);
        score.VipLevel = Math.Clamp(score.VipLevel, 0, HighestVipLevel);
        score.CountryCode = score.CountryCode.Length == 2 ? score.CountryCode : "";
        score.SortScore = GetSortScore(score);
        store.Put(GetKey(info.Id, sender.PlayerId), score);
        store.SetScore(GetBoardName(info.Id), sender.PlayerId, score.SortScore);
        return new();
    }

    public ReadEventAwardStatusResponse ReadAwardStatus(Sender sender, ReadEventAwardStatusRequest request) =>
        new() { Status = GetAwardStatus(sender.PlayerId, request.EventId) };

    public ClaimEventAwardResponse Claim(Sender sender, ClaimEventAwardRequest request)
    {
        int status = GetAwardStatus(sender.PlayerId, request.EventId);
        if (status == EventAwardStatus.Ok)
            store.Put(GetKey(request.EventId, sender.PlayerId), new PaidAward { IsUnconfirmed = request.WillConfirm });
        return new() { Status = status };
    }

    /// <summary>Returns one of the status codes in <see cref="EventAwardStatus"/>.</summary>
    int GetAwardStatus(string playerId, int eventId)
    {
        EventInfo info = Current;
        if (eventId != info.Id || clock.UtcMilliseconds < info.EndTime)
            return EventAwardStatus.WrongTime;
        if (GetPlace(playerId, eventId) is 0 or > EventAwards.PlaceCount)
            return EventAwardStatus.NoAward;
        return store.Find<PaidAward>(GetKey(eventId, playerId)) == null
            ? EventAwardStatus.Ok
            : EventAwardStatus.AlreadyClaimed;
    }
}
