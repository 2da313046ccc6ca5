namespace Vantorix.Tests;

public class MatchRequestTests
{
    [Fact]
    public void Season_reward_can_be_claimed_once_after_the_season_has_ended()
    {
        using TestServer server = new();
        server.Clock.Move(new DateTime(2027, 1, 30, 0, 0, 0, DateTimeKind.Utc) - DateTime.UtcNow);
        TestProfile.CreatePlayer();
        MGEncryptedData.OpenWithoutBoot();
        server.Connect();
        bool? isTold = null;
        GameRequests.UpdatePvPLeaderboard.UpdateUserData(2400, success => isTold = success);
        TestServer.RunUntil(() => isTold == true);

        QueryPvPLeaderboardResponse silver = WaitForResponse<QueryPvPLeaderboardResponse>(done =>
            GameRequests.QueryPvPLeaderboard.RequestLeaderboard(false, PvPBadge.Silver, done)
        );
        Assert.Equal(2400, silver.records[int.Parse(silver.rank) - 1].pvpPoint);
        Assert.All(
            silver.records,
            static record => Assert.Equal(PvPBadge.Silver, MatchLevels.BadgeOf(record.pvpPoint))
        );
        Assert.False(Read().claimable);

        server.Clock.Move(TimeSpan.FromDays(3));
        Assert.True(Read().claimable);
        Assert.Equal("--", Rank());
        ClaimPVPSeasonResponse Claim(long mark) =>
            WaitForResponse<ClaimPVPSeasonResponse>(done => GameRequests.ClaimPvPSeason.ClaimPVP(mark, done));
        Assert.Equal(
            [(true, 1200), (true, 1200), (false, 0)],
            new[] { Claim(5), Claim(5), Claim(6) }.Select(static claim => (claim.success, claim.newPoint))
        );
        Assert.Equal((false, 1200), (Read().claimable, Read().mine!.pvpPoint));
        Assert.Equal(
            [2400],
            WaitForResponse<ReadPvPSeasonHistoryResponse>(GameRequests.ReadSeasonHistory.ReadSeasonHistory).point
        );

        Assert.NotEqual("--", Rank());

        static string Rank() =>
            WaitForResponse<QueryPvPLeaderboardResponse>(static done =>
                GameRequests.QueryPvPLeaderboard.RequestLeaderboard(true, PvPBadge.None, done)
            ).rank;
        static ReadPvPUserScoreResponse Read() =>
            WaitForResponse<ReadPvPUserScoreResponse>(GameRequests.ReadPvPUserScore.ReadPvP);
    }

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
        TestProfile.CreatePlayer();
        MGEncryptedData.OpenWithoutBoot();
        List<bool> answers = [];
        GameRequests.ValidateBeforePlay(answers.Add);
        TestServer.RunUntil(static () => DialogConfirm.hasInstance && DialogConfirm.Instance.IsShowed);
        Assert.Empty(answers);
        DialogConfirm.Instance.Hide();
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
        TestProfile.CreatePlayer();
        MGEncryptedData.OpenWithoutBoot();
        DecodeData.Set(SaveKeys.GOLD, 700);
        using TestServer server = new();
        UserFootprint told = GameContext.Instance.UserFootprint;
        server.Connect();
        string own = SyncUtils.GetDeviceId();
        server.Store(
            own,
            new Vantorix.Server.MatchHistory
            {
                Matches =
                [
                    .. new[] { "first", "second" }.Select(static match => new Vantorix.Server.FlownMatch(
                        new() { pvpId = match, outcome = MatchOutcome.Won },
                        null
                    )),
                ],
            }
        );
        Tell("first");
        told.afid = new('x', 100_000);
        Tell("second");
        Assert.Equal(
            [700, null],
            WaitForResponse<List<PvPUserHistory>>(done => GameRequests.mReadUserPvPHistory.Request(own, done))
                .Select(static match => match.uf?.gld)
        );
        Assert.All(
            server
                .Ask<ReadPvPUserHistoryResponse>("anna", new ReadPvPUserHistoryRequest { id = own, limit = 9 })
                .records,
            static match => Assert.Null(match.uf)
        );

        static void Tell(string match)
        {
            bool? isTold = null;
            GameRequests.UpdatePvPLeaderboard.UpdateUserData(20, success => isTold = success, match, 20);
            TestServer.RunUntil(() => isTold == true);
        }
    }

    [Fact]
    public void Match_history_shows_a_match_as_called_off_instead_of_naming_an_absent_opponent()
    {
        TestProfile.CreatePlayer();
        MGEncryptedData.OpenWithoutBoot();
        GameStart.Register();
        using TestServer server = new();
        server.Connect();
        string own = SyncUtils.GetDeviceId();
        server.Store(
            own,
            new Vantorix.Server.MatchHistory
            {
                Matches =
                [
                    new(
                        new()
                        {
                            pvpId = "left",
                            pvpType = PVPType.PvP1vs1,
                            outcome = MatchOutcome.CalledOff,
                        },
                        null
                    ),
                ],
            }
        );
        UiUserPvPHistory.Open(new User { k = own, n = "Anna" });
        ShowUserPvPHistory? Row() =>
            GameObject.FindAll<ShowUserPvPHistory>().FirstOrDefault(static row => row.txtWhen.Value != "");
        TestServer.RunUntil(() => Row() != null);
        Assert.Equal(("1 vs 1", "", "Called off"), (Row()!.txtName.Value, Row()!.txtMode.Value, Row()!.txtWaves.Value));
    }

    /// <summary>Otherwise, the match history on a player card would reveal simulated players.</summary>
    [Fact]
    public void Match_histories_of_simulated_players_agree_with_each_other()
    {
        using TestServer server = new();
        List<PvPUserHistory> Read(string id) =>
            server
                .Ask<ReadPvPUserHistoryResponse>("anna", new ReadPvPUserHistoryRequest { id = id, limit = 50 })
                .records;
        List<PvPUserHistory> own = Read("rival-012");
        Assert.InRange(own.Count, 5, 50);
        Assert.Equal(own.OrderByDescending(static match => match.timestamp), own);
        PvPUserHistory first = own[0];
        PvPUserHistory same = Read(first.flyers.Find(static flyer => flyer.id != "rival-012")!.id)
            .Find(match => match.pvpId == first.pvpId)!;
        Assert.Equal((first.timestamp, first.flyers[0].id), (same.timestamp, same.flyers[0].id));
        Assert.NotEqual(first.outcome, same.outcome);
    }
}
