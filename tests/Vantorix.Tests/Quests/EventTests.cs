using System.Globalization;
using Vantorix.Server;

namespace Vantorix.Tests;

public class EventTests : GameTest, IDisposable
{
    readonly TestServer server = new();

    public EventTests()
    {
        SessionRunner.EnsureInstance();
        ProtectedData.Set(SaveKeys.CampaignLevel, 30);
    }

    public void Dispose() => server.Dispose();

    /// <summary>Moves the server's clock to the given number of days after the start of the next event.</summary>
    void SetDayOfEvent(double days)
    {
        EventInfo next = server.Ask<ReadBigEventResponse>("watcher", new ReadBigEventRequest()).Info!;
        server.SkipTo(DateTime.UnixEpoch.AddMilliseconds(next.StartTime).AddDays(days));
    }

    void Follow()
    {
        bool? isTold = null;
        EventRequests.ReadInfo(told => isTold = told);
        TestServer.RunUntil(() => isTold != null);
        Assert.True(isTold);
    }

    void Score(string player, int levels, int coins, string? name = null)
    {
        int id = EventCalendar.GetCurrentBigEvent(server.Clock.UtcNow).Id;
        Assert.Equal(
            0,
            server
                .Ask<ReportEventScoreResponse>(
                    player,
                    new ReportEventScoreRequest
                    {
                        EventId = id,
                        Score = new()
                        {
                            Name = name ?? player,
                            CompletedLevels = levels,
                            Coins = coins,
                        },
                    }
                )
                .Status
        );
    }

    [Fact]
    public void Player_who_returns_late_finds_the_award_of_each_event_in_the_mail_once()
    {
        for (int count = 1; count <= 2; count++)
        {
            SetDayOfEvent(1);
            Score("anna", 20, 30_000);
            Score("bert", 0, 1);
            server.Clock.Move(TimeSpan.FromDays(70));
            foreach (string player in new[] { "anna", "anna", "bert" })
                server.Ask<ReadBigEventResponse>(player, new ReadBigEventRequest());
            Assert.Equal(count, server.ReadMail("anna").Count);
            Assert.Equal([100_000, 100], server.ReadMail("anna")[0].ItemAmounts);
        }
        Assert.Empty(server.ReadMail("bert"));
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
        int id = EventCalendar.GetCurrentBigEvent(server.Clock.UtcNow).Id;
        server.Clock.Move(TimeSpan.FromDays(9.5));
        Assert.Equal(
            EventAwardStatus.Ok,
            server
                .Ask<ClaimEventAwardResponse>("anna", new ClaimEventAwardRequest { EventId = id, WillConfirm = tells })
                .Status
        );
        server.Clock.Move(TimeSpan.FromDays(3));
        for (int visit = 0; visit < 2; visit++)
            server.Ask<ReadBigEventResponse>("anna", new ReadBigEventRequest { LastPaidEvent = hasHeard ? id : 0 });
        Assert.Equal(letters, server.ReadMail("anna").Count);
    }

    [Fact]
    public void Event_is_announced_and_played_and_pays_its_award_exactly_once()
    {
        SetDayOfEvent(-0.5);
        server.Connect();
        Follow();
        Assert.Equal(BigEventStatus.Upcoming, BigEvent.Status);
        AssertAnnouncedOnce();

        server.Skip(TimeSpan.FromDays(2));
        Follow();
        Assert.Equal(BigEventStatus.Running, BigEvent.Status);
        AssertAnnouncedOnce();
        string name = EventRuns.BigEventName;
        Score("anna", 20, 30_000);
        Score("bernard", 13, 90_000);
        EventProgress.CompleteLevel(1);
        EventProgress.CompleteLevel(20);
        EventCounters.AddCoins(25_000, EventCoinSource.EventLevel, TransactionSource.None, null);
        bool isPushed = false;
        EventRequests.ReportProgress(() => isPushed = true);
        TestServer.RunUntil(() => isPushed);
        Follow();
        Assert.Equal(
            ["20 30000", "20 25000", "13 90000"],
            EventLeaderboard
                .Rows.Take(3)
                .Select(static row => string.Create(CultureInfo.InvariantCulture, $"{row.CompletedLevels} {row.Coins}"))
        );
        Assert.Equal(2, EventLeaderboard.Rank);
        Assert.Null(ClaimAward());

        server.Clock.Move(TimeSpan.FromDays(9));
        using NetworkProxy line = new(server.Address);
        ServerLink.Open(line.Address);
        TestServer.RunUntil(static () => ServerLink.IsUp);
        Follow();
        Assert.Equal((BigEventStatus.Over, name), (BigEvent.Status, EventRuns.BigEventName));
        AskForAward();
        Assert.True(EventListEntry.All[0].HasRedDot);
        AssertAnnouncedOnce();
        // The player claims the award before the screen has received the response that offers it.
        line.HoldNext();
        EventRequests.ReadAward();
        TestServer.RunUntil(() => line.IsHolding);
        // The game does not know the player's rank yet, either.
        EventLeaderboard.ApplyResponse(new ReadEventLeaderboardResponse());
        Assert.Equal([50_000, 50], ClaimAward()!.Amounts);
        line.ReleaseResponse();
        TestServer.Run(0.1f);
        Assert.Equal(AwardState.Claimed, EventLeaderboard.Award);
        Assert.Null(ClaimAward());
        AskForAward();
        Assert.Null(EventRankAward.PayInterruptedClaim());
        Assert.Equal(50, ProtectedData.Get(SaveKeys.Crystals));

        server.Skip(TimeSpan.FromDays(3));
        Follow();
        Assert.Equal((BigEventStatus.None, 1, 0), (BigEvent.Status, EventProgress.NextLevel, EventCounters.GetCoins()));
    }

    /// <summary>The event is stored in the save file, and the home screen reads it at every start.</summary>
    [Theory]
    [InlineData(long.MinValue)]
    [InlineData(long.MaxValue)]
    public void Event_with_an_impossible_date_is_ignored(long time)
    {
        BigEvent.StoreInfo(
            new()
            {
                Id = 1,
                IsEnabled = true,
                StartTime = time,
                EndTime = time,
            }
        );
        Assert.Equal(BigEventStatus.None, BigEvent.Status);
    }

    [Fact]
    public void Retrying_an_event_level_costs_as_much_energy_as_the_first_try()
    {
        TestProfile.CreatePlayer();
        TestBattle.Begin(scene: "EventBattle");
        DateTimeOffset now = DateTimeOffset.UtcNow;
        BigEvent.StoreInfo(
            new()
            {
                Id = 1,
                IsEnabled = true,
                StartTime = now.AddDays(-1).ToUnixTimeMilliseconds(),
                EndTime = now.AddDays(1).ToUnixTimeMilliseconds(),
            }
        );
        int energy = PlayerEnergy.GetAmount();
        BattleManager.Instance.RecordLossAndShowResult();
        ResultButtons.Replay();
        Assert.Equal(energy - PlayerEnergy.CampaignCost, PlayerEnergy.GetAmount());
    }

    /// <summary>
    /// The event is announced on the day before, when it begins, and when it has an award for the player.
    /// </summary>
    static void AssertAnnouncedOnce()
    {
        Assert.True(EventListEntry.All[0].ShouldAnnounceStart);
        EventListEntry.All[0].MarkAnnounced();
        Assert.False(EventListEntry.All[0].ShouldAnnounceStart);
    }

    static void AskForAward()
    {
        bool isAsked = false;
        EventRequests.ReadAward(() => isAsked = true);
        TestServer.RunUntil(() => isAsked);
    }

    static RewardList? ClaimAward()
    {
        (bool IsAnswered, RewardList? Rewards) answer = default;
        EventRankAward.Claim(rewards => answer = (true, rewards));
        TestServer.RunUntil(() => answer.IsAnswered);
        return answer.Rewards;
    }

    [Fact]
    public void Event_score_is_refused_outside_the_event_and_limited_to_what_is_possible()
    {
        SetDayOfEvent(-2);
        int id = EventCalendar.GetCurrentBigEvent(server.Clock.UtcNow).Id;
        Assert.Equal(
            EventAwardStatus.WrongTime,
            server.Ask<ReportEventScoreResponse>("anna", new ReportEventScoreRequest { EventId = id }).Status
        );
        SetDayOfEvent(1);
        Score("mallory", int.MaxValue, -5, "Mal\u202Elory\n");
        EventScore row = server
            .Ask<ReadEventLeaderboardResponse>("anna", new ReadEventLeaderboardRequest { EventId = id, RowCount = 10 })
            .Rows![0];
        Assert.Equal(("mallory", "Mallory", 20, 0), (row.PlayerId, row.Name, row.CompletedLevels, row.Coins));
    }

    [Fact]
    public void Mini_events_take_turns_and_each_run_has_an_id_of_its_own()
    {
        DateTime day = new(2027, 1, 10, 0, 0, 0, DateTimeKind.Utc);
        List<int> ids = [];
        List<int> kinds = [];
        for (int i = 0; i < 154; i++)
        {
            MiniEventInfo turn = Assert.Single(
                EventCalendar.GetMiniEvents(day.AddDays(i)),
                static info => info.Kind < 5
            );
            Assert.InRange(
                day.AddDays(i),
                DateTime.UnixEpoch.AddMilliseconds(turn.StartTime),
                DateTime.UnixEpoch.AddMilliseconds(turn.EndTime - 1)
            );
            if (ids.LastOrDefault() != turn.RunNumber)
            {
                ids = [.. ids, turn.RunNumber];
                kinds = [.. kinds, turn.Kind];
            }
        }
        Assert.Equal(ids.Count, ids.Distinct().Count());
        Assert.Equal([1, 2, 3, 4], kinds.Distinct().Order());
    }
}
