/*
 * Checks the requests about rankings, permission, results and match histories, mostly against a
 * TestServer. Requests answer through callbacks, so a test starts one and then calls
 * TestServer.RunUntil until the answer is there; WaitForResponse wraps both steps and returns the
 * reply. Where a test needs matches that were never flown, it puts them into the server with
 * Store, and it uses Ask to see the data as another player does.
 */
namespace Vantorix.Tests;

public class MatchRequestTests : GameTest
{
    [Fact]
    public void Points_of_an_ended_season_are_in_the_history_and_no_longer_in_the_ranking()
    {
        using TestServer server = new();
        // The clock is set two days before the end of a month, so that the three days added below
        // lead into the next month and past the end of the season.
        server.SkipTo(new(2027, 1, 30, 0, 0, 0));
        server.Connect();
        bool? isTold = null;
        MatchRequests.ReportPoints(2400, success => isTold = success);
        TestServer.RunUntil(() => isTold == true);
        ReadMatchLeaderboardResponse silver = WaitForResponse<ReadMatchLeaderboardResponse>(static done =>
            MatchRequests.ReadSeasonRanking(false, MatchLeague.Silver, done)
        );
        // The place is text and counts from 1, so place \"1\" is row 0. Parsing also fails on
        // \"--\", which stands for a player without a place.
        Assert.Equal(2400, silver.Rows[int.Parse(silver.OwnPlace) - 1].Points);
        Assert.All(
            silver.Rows,
            static record => Assert.Equal(MatchLeague.Silver, MatchPointLevels.GetLeague(record.Points))
        );

        server.Clock.Move(TimeSpan.FromDays(3));
        Assert.Equal("--", ReadPlace());
        // The new season lists the player only after the old one has been claimed: the place is
        // \"--\" before this request and a real one after it.
        Assert.True(WaitForResponse<ClaimSeasonResponse>(static done => MatchRequests.ClaimSeason(5, done)).IsClaimed);
        Assert.NotEqual("--", ReadPlace());
        Assert.Equal(
            [2400],
            WaitForResponse<ReadSeasonHistoryResponse>(static done =>
                MatchRequests.ReadPastSeasons("", done)
            ).PointsBySeason
        );

        static string ReadPlace() =>
            WaitForResponse<ReadMatchLeaderboardResponse>(static done =>
                MatchRequests.ReadSeasonRanking(true, MatchLeague.None, done)
            ).OwnPlace;
    }

    /// <summary>
    /// Turns a request with a callback into a call that returns its reply. Null marks the time
    /// before the answer, hence the class constraint, and a null reply is waited over like a
    /// missing one.
    /// </summary>
    static T WaitForResponse<T>(Action<Action<T?>> ask)
        where T : class
    {
        T? answer = null;
        ask(reply => answer = reply);
        TestServer.RunUntil(() => answer != null);
        return answer!;
    }

    [Fact]
    public void Match_does_not_start_without_permission_from_the_server_and_a_dialog_says_why()
    {
        List<bool> answers = [];
        MatchRequests.CheckPermissionAndNotify(answers.Add);
        TestServer.RunUntil(static () => ConfirmPopup.HasInstance && ConfirmPopup.Instance.IsShown);
        // The caller must not hear of the refusal while the dialog is still open. Hiding it brings
        // the single answer, false.
        Assert.Empty(answers);
        Assert.Equal(Localizer.Localize("server_no_answer"), ConfirmPopup.Instance.ContentText.Value);
        ConfirmPopup.Instance.Hide();
        TestServer.RunUntil(() => answers.Count > 0);
        Assert.Equal([false], answers);
    }

    /// <summary>
    /// The data tells how rich and how strong the player was. Its size is limited, so that no client can fill up the
    /// server.
    /// </summary>
    [Fact]
    public void User_data_sent_with_a_match_result_is_visible_to_nobody_else()
    {
        ProtectedData.Set(SaveKeys.Gold, 700);
        using TestServer server = new();
        // This object is the summary sent along with each report, so changing it between the two
        // reports changes what the second one carries.
        AccountSummary told = GameContext.Instance.AccountAtStart;
        server.Connect();
        string own = ServerIdentity.GetDeviceId();
        server.Store(
            own,
            new Vantorix.Server.MatchHistory
            {
                Matches =
                [
                    .. new[] { "first", "second" }.Select(static match => new Vantorix.Server.RatedMatch(
                        new() { MatchId = match, Outcome = MatchOutcome.Won },
                        null
                    )),
                ],
            }
        );
        Tell("first");
        // With 100,000 characters in one field, the summary exceeds the limit. The server then
        // drops the summary but still accepts the report, which is why the second match is listed
        // with null instead of 700.
        told.InstallId = new('x', 100_000);
        Tell("second");
        Assert.Equal(
            [700, null],
            WaitForResponse<List<MatchHistoryEntry>>(done => MatchRequests.ReadHistory(own, done))
                .Select(static match => match.AccountSummary?.Gold)
        );
        Assert.All(
            server
                .Ask<ReadPlayedMatchesResponse>("anna", new ReadPlayedMatchesRequest { PlayerId = own, MaxCount = 9 })
                .Matches,
            static match => Assert.Null(match.AccountSummary)
        );

        static void Tell(string match)
        {
            bool? isTold = null;
            MatchRequests.ReportPoints(20, success => isTold = success, match, 20);
            TestServer.RunUntil(() => isTold == true);
        }
    }

    [Fact]
    public void Match_history_shows_a_match_as_called_off_instead_of_naming_an_absent_opponent()
    {
        using TestServer server = new();
        server.Connect();
        string own = ServerIdentity.GetDeviceId();
        server.Store(
            own,
            new Vantorix.Server.MatchHistory
            {
                Matches =
                [
                    new(
                        new()
                        {
                            MatchId = "left",
                            Kind = MatchKind.PvP1vs1,
                            Outcome = MatchOutcome.CalledOff,
                        },
                        null
                    ),
                ],
            }
        );
        MatchHistoryPopup.RequestAndShow(new PlayerProfile { Id = own, Name = "Anna" });
        // Looks the row up anew at each call, because rows are filled only when the answer
        // arrives. A row without a time does not show a match yet.
        MatchHistoryRow? Row() =>
            GameObject.FindAll<MatchHistoryRow>().FirstOrDefault(static row => row.TimeText.Value != "");
        TestServer.RunUntil(() => Row() != null);
        Assert.Equal(
            ("1 vs 1", "", "Called off"),
            (Row()!.NameText.Value, Row()!.ModeText.Value, Row()!.ResultText.Value)
        );
    }

    /// <summary>Otherwise, the match history on a player card would reveal simulated players.</summary>
    [Fact]
    public void Match_histories_of_simulated_players_agree_with_each_other()
    {
        using TestServer server = new();
        List<MatchHistoryEntry> Read(string id) =>
            server
                .Ask<ReadPlayedMatchesResponse>("anna", new ReadPlayedMatchesRequest { PlayerId = id, MaxCount = 50 })
                .Matches;
        List<MatchHistoryEntry> own = Read("rival-012");
        Assert.InRange(own.Count, 5, 50);
        Assert.Equal(own.OrderByDescending(static match => match.Timestamp), own);
        MatchHistoryEntry first = own[0];
        // Follows the newest match to another participant and looks for the same id in that
        // player's history. A match missing there would leave null and fail the test below.
        MatchHistoryEntry same = Read(first.Participants.Find(static flyer => flyer.PlayerId != "rival-012")!.PlayerId)
            .Find(match => match.MatchId == first.MatchId)!;
        Assert.Equal(
            (first.Timestamp, first.Participants[0].PlayerId),
            (same.Timestamp, same.Participants[0].PlayerId)
        );
        // Each history tells the outcome from its owner's side, so a win in one has to be
        // something else in the other.
        Assert.NotEqual(first.Outcome, same.Outcome);
    }
}
