/*
 * Plays the big event against a test server: announcement, ranking, award, and the mail for
 * players who miss their award. Some tests speak to the server directly as named players through
 * Ask and Score, while others connect the game and follow with EventRequests. Requests answer
 * through callbacks, so helpers such as Follow, AskForAward and ClaimAward run the server until
 * the answer is there. SetDayOfEvent places the server's clock relative to an event and comes
 * before scores are reported, because Score takes the event's id from that clock.
 */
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
        // Asked as a player who has no score, so that reading the dates does not touch the players
        // of the test. Negative days lead to a time before the start.
        EventInfo next = server.Ask<ReadBigEventResponse>("watcher", new ReadBigEventRequest()).Info!;
        server.SkipTo(DateTime.UnixEpoch.AddMilliseconds(next.StartTime).AddDays(days));
    }

    void Follow()
    {
        // Null means that no answer has come yet; a failed request gives false and fails the
        // assertion.
        bool? isTold = null;
        EventRequests.ReadInfo(told => isTold = told);
        TestServer.RunUntil(() => isTold != null);
        Assert.True(isTold);
    }

    /// <summary>
    /// Reports a score directly to the server, without the game. It must be called at a time when
    /// the server takes scores, since it expects status 0.
    /// </summary>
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
        // Two events in turn. After 70 days the event and the time to claim are over, so the next
        // read sends the letter; anna reads twice and must still get only one for each event.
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
        // One coin and no level earn bert no award, so he gets no letter.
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
        // Day 1 plus 9.5 is day 10.5, when the award can be claimed. Three more days lead to 13.5,
        // after the time for claims.
        server.Clock.Move(TimeSpan.FromDays(9.5));
        Assert.Equal(
            EventAwardStatus.Ok,
            server
                .Ask<ClaimEventAwardResponse>("anna", new ClaimEventAwardRequest { EventId = id, WillConfirm = tells })
                .Status
        );
        server.Clock.Move(TimeSpan.FromDays(3));
        // A letter is due only if the game promised to confirm and then never named this event as
        // paid. The second visit must not add another.
        for (int visit = 0; visit < 2; visit++)
            server.Ask<ReadBigEventResponse>("anna", new ReadBigEventRequest { LastPaidEvent = hasHeard ? id : 0 });
        Assert.Equal(letters, server.ReadMail("anna").Count);
    }

    /// <summary>Plays the running event against two others, and becomes second.</summary>
    void Play()
    {
        // The game has to know the event before it makes progress in it, and it reads the event
        // again after its report to see its rank.
        Follow();
        Score("anna", 20, 30_000);
        Score("bernard", 13, 90_000);
        EventProgress.CompleteLevel(1);
        EventProgress.CompleteLevel(20);
        EventCounters.AddCoins(25_000, EventCoinSource.EventLevel, TransactionSource.None, null);
        bool isReported = false;
        EventRequests.ReportProgress(() => isReported = true);
        TestServer.RunUntil(() => isReported);
        Follow();
    }

    [Fact]
    public void Event_is_announced_when_it_comes_begins_and_has_an_award_and_leaves_nothing_behind()
    {
        // Half a day before the start, the event is upcoming. The skips below lead to day 1.5, day
        // 10.5 and day 13.5: running, over with an award, and gone.
        SetDayOfEvent(-0.5);
        server.Connect();
        Follow();
        Assert.Equal(BigEventStatus.Upcoming, BigEvent.Status);
        AssertAnnouncedOnce();
        server.Skip(TimeSpan.FromDays(2));
        Play();
        Assert.Equal(BigEventStatus.Running, BigEvent.Status);
        AssertAnnouncedOnce();
        // Kept to check that the event which is over is still the same one, not the next.
        string name = EventRuns.BigEventName;
        server.Skip(TimeSpan.FromDays(9));
        Follow();
        AskForAward();
        Assert.Equal((BigEventStatus.Over, name), (BigEvent.Status, EventRuns.BigEventName));
        Assert.True(EventListEntry.All[0].HasRedDot);
        AssertAnnouncedOnce();
        server.Skip(TimeSpan.FromDays(3));
        Follow();
        // Once the time to claim has passed, the level and the coins are back at their starting
        // values, so nothing is carried into the next event.
        Assert.Equal((BigEventStatus.None, 1, 0), (BigEvent.Status, EventProgress.NextLevel, EventCounters.GetCoins()));
    }

    [Fact]
    public void Players_are_ranked_by_levels_and_coins_and_get_their_award_once_after_the_event()
    {
        SetDayOfEvent(1);
        server.Connect();
        Play();
        // Levels count first and coins only break ties: 90,000 coins with 13 levels stay behind
        // 25,000 with 20.
        Assert.Equal(
            [(20, 30_000), (20, 25_000), (13, 90_000)],
            EventLeaderboard.Rows.Take(3).Select(static row => (row.CompletedLevels, row.Coins))
        );
        Assert.Equal(2, EventLeaderboard.Rank);
        Assert.Null(ClaimAward());
        server.Skip(TimeSpan.FromDays(9));
        Follow();
        AskForAward();
        // Second place earns 50,000 and 50. The later attempts return null, and a balance of 50
        // crystals shows that only one payment arrived.
        Assert.Equal([50_000, 50], ClaimAward()!.Amounts);
        Assert.Null(ClaimAward());
        Assert.Null(EventRankAward.PayInterruptedClaim());
        Assert.Equal(50, ProtectedData.Get(SaveKeys.Crystals));
    }

    /// <summary>The game does not know the player's rank yet, either.</summary>
    [Fact]
    public void Award_that_is_claimed_before_the_screen_has_received_its_offer_is_paid_once()
    {
        SetDayOfEvent(1);
        server.Connect();
        Play();
        server.Clock.Move(TimeSpan.FromDays(9));
        using NetworkProxy line = new(server.Address);
        // The game is connected again through a proxy, which can hold back a response while other
        // messages pass.
        ServerLink.Open(line.Address);
        TestServer.RunUntil(static () => ServerLink.IsUp);
        Follow();
        line.HoldNext();
        EventRequests.ReadAward();
        TestServer.RunUntil(() => line.IsHolding);
        // The offer is still held on the line, and an empty response leaves the game without rows
        // or a rank. The claim must work even so.
        EventLeaderboard.ApplyResponse(new ReadEventLeaderboardResponse());
        Assert.NotNull(ClaimAward());
        // The outdated offer arrives only after the claim. It must not make the award claimable
        // again.
        line.ReleaseResponse();
        TestServer.Run(0.1f);
        Assert.Equal(AwardState.Claimed, EventLeaderboard.Award);
        Assert.Null(ClaimAward());
    }

    /// <summary>
    /// The event is announced on the day before, when it begins, and when it has an award for the player.
    /// </summary>
    static void AssertAnnouncedOnce()
    {
        // Marking must silence the entry, yet the next phase of the event has to announce itself
        // anew, because the test calls this once in each phase.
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
        // Null is a valid answer, for when there is nothing to claim, so a separate flag tells
        // whether an answer has come.
        EventRankAward.Claim(rewards => answer = (true, rewards));
        TestServer.RunUntil(() => answer.IsAnswered);
        return answer.Rewards;
    }

    [Fact]
    public void Event_score_is_refused_outside_the_event_and_limited_to_what_is_possible()
    {
        // Two days before the start the calendar already names the event, so the refusal is about
        // the time and not about an unknown id.
        SetDayOfEvent(-2);
        int id = EventCalendar.GetCurrentBigEvent(server.Clock.UtcNow).Id;
        Assert.Equal(
            EventAwardStatus.WrongTime,
            server.Ask<ReportEventScoreResponse>("anna", new ReportEventScoreRequest { EventId = id }).Status
        );
        SetDayOfEvent(1);
        // Impossible values are accepted but limited: the levels become 20, the coins 0, and the
        // name loses its direction mark and line break.
        Score("mallory", int.MaxValue, -5, "Mal\u202Elory\n");
        EventScore row = server
            .Ask<ReadEventLeaderboardResponse>("anna", new ReadEventLeaderboardRequest { EventId = id, RowCount = 10 })
            .Rows![0];
        Assert.Equal(("mallory", "Mallory", 20, 0), (row.PlayerId, row.Name, row.CompletedLevels, row.Coins));
    }
}
