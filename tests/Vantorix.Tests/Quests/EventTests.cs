using System.Globalization;
using Vantorix.Server;

namespace Vantorix.Tests;

public class EventTests : IDisposable
{
    readonly TestServer server = new();

    public EventTests()
    {
        TestProfile.CreatePlayer();
        MGEncryptedData.OpenWithoutBoot();
        ItemManager.InitInstance();
        DecodeData.Set(SaveKeys.LEVEL, 30);
    }

    public void Dispose() => server.Dispose();

    /// <summary>Moves the server's clock to the given number of days after the start of the next event.</summary>
    void SetDayOfEvent(double days)
    {
        EventInfo next = server.Ask<GetEventInfoResponse>("watcher", new GetEventInfoRequest()).info!;
        server.Clock.Move(DateTime.UnixEpoch.AddMilliseconds(next.beginTime).AddDays(days) - server.Clock.UtcNow);
    }

    void Follow()
    {
        bool? isTold = null;
        GameRequests.mGetEventInfo.Request(told => isTold = told);
        TestServer.RunUntil(() => isTold != null);
        Assert.True(isTold);
    }

    void Score(string player, int levels, int coins, string? name = null)
    {
        int id = EventCalendar.CurrentBigEvent(server.Clock.UtcNow).id;
        Assert.Equal(
            0,
            server
                .Ask<PushEventResponse>(
                    player,
                    new PushEventRequest
                    {
                        eventId = id,
                        evt = new()
                        {
                            b = name ?? player,
                            d = levels,
                            e = coins,
                        },
                    }
                )
                .status
        );
    }

    [Fact]
    public void Player_who_returns_late_finds_the_event_award_in_the_mail_once()
    {
        SetDayOfEvent(1);
        Score("anna", 20, 30_000);
        Score("bert", 0, 1);
        server.Clock.Move(TimeSpan.FromDays(70));
        foreach (string player in new[] { "anna", "anna", "bert" })
            server.Ask<GetEventInfoResponse>(player, new GetEventInfoRequest());
        List<Inbox> Letters(string player) =>
            server.AskClan<FetchInboxResponse>(player, new FetchReceivedInboxRequest()).records;
        Assert.Equal([100_000, 100], Letters("anna").Single().itemsAmount);
        Assert.Empty(Letters("bert"));
    }

    /// <summary>
    /// Older games never confirm an award. For them, it counts as paid as soon as the server has recorded the claim.
    /// </summary>
    [Theory]
    [InlineData(true, false, 1)]
    [InlineData(true, true, 0)]
    [InlineData(false, false, 0)]
    public void Event_award_that_never_reached_the_game_is_sent_by_mail(bool tells, bool hasHeard, int letters)
    {
        SetDayOfEvent(1);
        Score("anna", 20, 30_000);
        int id = EventCalendar.CurrentBigEvent(server.Clock.UtcNow).id;
        server.Clock.Move(TimeSpan.FromDays(9.5));
        Assert.Equal(
            EventStt.OK,
            server
                .Ask<ClaimAwardEventResponse>("anna", new ClaimAwardEventRequest { eventId = id, tells = tells })
                .status
        );
        server.Clock.Move(TimeSpan.FromDays(3));
        for (int visit = 0; visit < 2; visit++)
            server.Ask<GetEventInfoResponse>("anna", new GetEventInfoRequest { paid = hasHeard ? id : 0 });
        Assert.Equal(
            letters,
            server.AskClan<FetchInboxResponse>("anna", new FetchReceivedInboxRequest()).records.Count
        );
    }

    [Fact]
    public void Event_is_announced_and_played_and_pays_its_award_exactly_once()
    {
        SetDayOfEvent(-0.5);
        server.Connect();
        Follow();
        Assert.Equal(TimeEvent.Upcoming, TimeEvent.status);
        AssertAnnouncedOnce();

        server.Clock.Move(TimeSpan.FromDays(2));
        server.Connect();
        Follow();
        Assert.Equal(TimeEvent.Running, TimeEvent.status);
        AssertAnnouncedOnce();
        string name = GAMESTATE.nameEvent;
        Score("anna", 20, 30_000);
        Score("bernard", 13, 90_000);
        EventProgress.CompleteLevel(1);
        EventProgress.CompleteLevel(20);
        ItemManager.AddEventCoin(25_000, EventCoinSource.EventLevel, TransactionSource.None, null);
        bool isPushed = false;
        GameRequests.mPushEvent.Request(() => isPushed = true);
        TestServer.RunUntil(() => isPushed);
        Follow();
        Assert.Equal(
            ["20 30000", "20 25000", "13 90000"],
            EventBoard
                .Rows.Take(3)
                .Select(static row => string.Create(CultureInfo.InvariantCulture, $"{row.d} {row.e}"))
        );
        Assert.Equal(2, EventBoard.Rank);
        Assert.Null(ClaimAward());

        server.Clock.Move(TimeSpan.FromDays(9));
        using NetworkProxy line = new(server.Address);
        ServerLink.Open(line.Address);
        TestServer.RunUntil(static () => ServerLink.IsUp);
        Follow();
        Assert.Equal((TimeEvent.Over, name), (TimeEvent.status, GAMESTATE.nameEvent));
        AskForAward();
        Assert.True(EventListEntry.All[0].HasRedDot);
        AssertAnnouncedOnce();
        // The player claims the award before the screen has received the response that offers it.
        line.HoldNext();
        GameRequests.mGetAwardEvent.Request();
        TestServer.RunUntil(() => line.IsHolding);
        // The game does not know the player's rank yet, either.
        EventBoard.ApplyResponse(new GetTopEventResponse());
        Assert.Equal([50_000, 50], ClaimAward()!.Amounts);
        line.ReleaseResponse();
        TestServer.Run(0.1f);
        Assert.Equal(AwardState.Taken, EventBoard.Award);
        Assert.Null(ClaimAward());
        AskForAward();
        Assert.Null(EventAward.PayInterruptedClaim());
        Assert.Equal(50, DecodeData.Get(SaveKeys.CRYSTAl));

        server.Clock.Move(TimeSpan.FromDays(3));
        server.Connect();
        Follow();
        Assert.Equal((TimeEvent.None, 1, 0), (TimeEvent.status, EventProgress.Next, ItemManager.GetEventCoin()));
    }

    /// <summary>The event is stored in the save file, and the home screen reads it at every start.</summary>
    [Theory]
    [InlineData(long.MinValue)]
    [InlineData(long.MaxValue)]
    public void Event_with_an_impossible_date_is_ignored(long time)
    {
        TimeEvent.StoreInfo(
            new()
            {
                id = 1,
                enable = true,
                beginTime = time,
                endTime = time,
            }
        );
        Assert.Equal(TimeEvent.None, TimeEvent.status);
    }

    [Fact]
    public void Retrying_an_event_level_costs_as_much_energy_as_the_first_try()
    {
        TestBattle.Begin(scene: "LevelEvent");
        DateTimeOffset now = DateTimeOffset.UtcNow;
        TimeEvent.StoreInfo(
            new()
            {
                id = 1,
                enable = true,
                beginTime = now.AddDays(-1).ToUnixTimeMilliseconds(),
                endTime = now.AddDays(1).ToUnixTimeMilliseconds(),
            }
        );
        int energy = ItemManager.GetPVPEnergy();
        GameManager.Instance.ShowLose();
        UIGameplay.instance!.ClickReplayLose();
        Assert.Equal(energy - ItemManager.costEnergyCampaign, ItemManager.GetPVPEnergy());
    }

    /// <summary>
    /// The event is announced on the day before, when it begins, and when it has an award for the player.
    /// </summary>
    static void AssertAnnouncedOnce()
    {
        Assert.True(EventListEntry.All[0].IsNew);
        EventListEntry.All[0].MarkAnnounced();
        Assert.False(EventListEntry.All[0].IsNew);
    }

    static void AskForAward()
    {
        bool isAsked = false;
        GameRequests.mGetAwardEvent.Request(() => isAsked = true);
        TestServer.RunUntil(() => isAsked);
    }

    static RewardList? ClaimAward()
    {
        (bool IsAnswered, RewardList? Rewards) answer = default;
        EventAward.Claim(rewards => answer = (true, rewards));
        TestServer.RunUntil(() => answer.IsAnswered);
        return answer.Rewards;
    }

    [Fact]
    public void Event_score_is_refused_outside_the_event_and_limited_to_what_is_possible()
    {
        SetDayOfEvent(-2);
        int id = EventCalendar.CurrentBigEvent(server.Clock.UtcNow).id;
        Assert.Equal(
            EventStt.TIME_OUT_OF_RANGE,
            server.Ask<PushEventResponse>("anna", new PushEventRequest { eventId = id }).status
        );
        SetDayOfEvent(1);
        Score("mallory", int.MaxValue, -5, "Mal\u202Elory\n");
        EventGame row = server
            .Ask<GetTopEventResponse>("anna", new GetTopEventRequest { eventId = id, size = 10 })
            .records![0];
        Assert.Equal(("mallory", "Mallory", 20, 0), (row.c, row.b, row.d, row.e));
    }

    [Fact]
    public void Mini_events_take_turns_and_each_run_has_an_id_of_its_own()
    {
        DateTime day = new(2027, 1, 10, 0, 0, 0, DateTimeKind.Utc);
        List<int> ids = [];
        List<int> kinds = [];
        for (int i = 0; i < 154; i++)
        {
            EventMiniInfo turn = Assert.Single(EventCalendar.Mini(day.AddDays(i)), static info => info.type < 5);
            Assert.InRange(
                day.AddDays(i),
                DateTime.UnixEpoch.AddMilliseconds(turn.beginTime),
                DateTime.UnixEpoch.AddMilliseconds(turn.endTime - 1)
            );
            if (ids.LastOrDefault() != turn.id)
            {
                ids = [.. ids, turn.id];
                kinds = [.. kinds, turn.type];
            }
        }
        Assert.Equal(ids.Count, ids.Distinct().Count());
        Assert.Equal([1, 2, 3, 4], kinds.Distinct().Order());
    }
}
