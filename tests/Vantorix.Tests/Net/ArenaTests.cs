/*
 * Plays arena runs through the game's static state and checks hearts, wins, fees, prizes and the
 * server's leaderboard. Tests that play matches themselves call ArenaRun.Join, open a match with
 * Begin, settle it through OpenMatches and read the result from ArenaRun. EndAndClaim closes a
 * run, and until then another Join is refused. The tests of the leaderboard and of the claim
 * button use a TestServer, and the latter sets the state of the run directly.
 */
using Vantorix.Server;

namespace Vantorix.Tests;

public class ArenaTests : GameTest
{
    const int Hearts = ArenaRules.HeartCount;

    public ArenaTests() => Rewards.Grant(RewardType.Crystal, 20, TransactionSource.Cheat, null);

    static void Begin(string match)
    {
        // Energy is filled up first, so that paying for the match does not fail for lack of it.
        PlayerEnergy.ChangeAmount(100);
        Assert.True(
            OpenMatches.TryPayAndAdd(
                new(match, "", DateTime.UnixEpoch, 10, PointsAtStake: new(MatchKind.Arena, false, 20, 0, 15, ["rival"]))
            )
        );
    }

    static void PlayMatch(string match, MatchOutcome outcome)
    {
        Begin(match);
        OpenMatches.Settle(match, outcome);
    }

    [Fact]
    public void Arena_match_takes_a_heart_and_returns_it_after_a_win_or_a_cancellation()
    {
        Assert.True(ArenaRun.Join());
        Assert.False(ArenaRun.Join());
        Begin("a");
        // Closing the game now does not save the heart, and there is no prize before the server has reported the
        // result.
        Assert.Equal((Hearts - 1, true), (ArenaRun.Hearts, ArenaRun.IsLastMatchUndecided));
        Assert.Null(ArenaRun.EndAndClaim());
        OpenMatches.Settle("a", MatchOutcome.CalledOff);
        PlayMatch("b", MatchOutcome.Won);
        // A result that is reported twice must count once: one win, and no heart beyond the full
        // number.
        OpenMatches.Settle("b", MatchOutcome.Won);
        Assert.Equal((Hearts, 1), (ArenaRun.Hearts, ArenaRun.Wins));
        foreach (string match in (string[])["c", "d", "e"])
            PlayMatch(match, MatchOutcome.Lost);
        Assert.Equal(ArenaState.Lost, ArenaRun.State);
        int gold = Rewards.GetOwnedAmount(RewardType.Gold);
        Assert.NotNull(ArenaRun.EndAndClaim());
        Assert.Null(ArenaRun.EndAndClaim());
        // The gold was read after the last match, so the 2000 come from EndAndClaim alone, and the
        // second call added nothing.
        Assert.Equal((gold + 2000, ArenaState.NotJoined), (Rewards.GetOwnedAmount(RewardType.Gold), ArenaRun.State));

        Assert.True(ArenaRun.Join());
        Assert.Equal((Hearts, 0), (ArenaRun.Hearts, ArenaRun.Wins));
    }

    [Fact]
    public void Each_arena_run_of_a_day_costs_less_than_the_last_one()
    {
        PlayerSession.CombatPower = 2_000_000;
        // The second day must start at 3 again, which shows that the discount depends on the runs
        // of the same day.
        for (int day = 0; day < 2; day++)
        {
            DeviceClock.SystemClock = () => Record.Noon.AddDays(day);
            List<int> fees = [];
            for (int run = 0; run < 4; run++)
            {
                fees.Add(ArenaRun.Fee);
                Assert.True(ArenaRun.Join());
                // Ends the run without a match, because Join would refuse while it is still open.
                ArenaRun.EndAndClaim();
            }
            Assert.Equal([3, 2, 1, 1], fees);
        }
    }

    [Theory]
    [InlineData(0, 10)]
    [InlineData(1, 7)]
    [InlineData(2, 4)]
    public void Prize_for_twelve_wins_depends_on_the_hearts_left_and_the_arena_closes_for_the_day(
        int losses,
        int crystals
    )
    {
        DeviceClock.SystemClock = static () => Record.Noon;
        ArenaRun.Join();
        // Read after joining, so that the cost of joining does not enter the difference.
        int before = Rewards.GetOwnedAmount(RewardType.Crystal);
        // The losses come first, so that the run ends with its last win. With two losses, m0 and
        // m1 are lost and all later matches are won.
        for (int match = 0; match < ArenaRules.MaxWins + losses; match++)
            PlayMatch("m" + match, match < losses ? MatchOutcome.Lost : MatchOutcome.Won);
        Assert.Equal((ArenaState.Won, true), (ArenaRun.State, ArenaRun.IsClosedToday));
        ArenaRun.EndAndClaim();
        // The same wins also earn crystals for a winning streak. They are subtracted to leave only
        // the arena's prize.
        Assert.Equal(before + crystals, Rewards.GetOwnedAmount(RewardType.Crystal) - WinStreakCrystals);
        Assert.False(ArenaRun.Join());
        Assert.NotEmpty(MatchEntries.Arena.Note!());
        DeviceClock.SystemClock = static () => Record.Noon.AddDays(1);
        Assert.True(ArenaRun.Join());
    }

    [Theory]
    [InlineData(12, 3, true)]
    [InlineData(5, 1, true)]
    [InlineData(11, 3, false)]
    public void Leaderboard_accepts_a_run_only_if_the_server_knows_its_last_win(int wins, int hearts, bool isListed)
    {
        using TestServer server = new();
        MatchHistoryEntry Won(int winsSoFar) =>
            new()
            {
                Kind = MatchKind.Arena,
                Outcome = MatchOutcome.Won,
                ArenaWins = winsSoFar,
            };
        // The stored history knows a twelfth and a fifth win but no eleventh, so the run with 11
        // wins must not be listed.
        server.Store("anna", new MatchHistory { Matches = [new(Won(12), null), new(Won(5), null)] });
        // A worse run afterwards changes nothing.
        foreach (int heartsLeft in (int[])[hearts, hearts - 1])
            server.Ask<ReportArenaRunResponse>(
                "anna",
                new ReportArenaRunRequest { Wins = wins, HeartsLeft = heartsLeft }
            );
        ArenaRunScore? best = server
            .Ask<ReadArenaLeaderboardResponse>("anna", new ReadArenaLeaderboardRequest())
            .OwnBestRun;
        Assert.Equal<(int, int)?>(isListed ? (wins, hearts) : null, best == null ? null : (best.Wins, best.HeartsLeft));
    }

    [Fact]
    public void Claim_button_on_the_result_of_the_last_arena_match_grants_the_prize_at_once_and_only_once()
    {
        TypicalPlayers.SetUpPlayer(40);
        ProgressStore.SetPlayerName("Anna");
        // One win short of the maximum, so that a single match completes the run.
        ArenaRun.StartWithState(ArenaRules.MaxWins - 1, Hearts);
        using TestServer server = new(matchPace: 2);
        server.Connect();
        MatchFlow.SearchOpponents(ArenaRun.NextMatchTerms);
        server.StartMatch().LeaveRoom();
        TestServer.RunUntil(static () => MatchFlow.Current!.Outcome != null);

        MatchFlow.Current!.ContinueAfterResult();
        TestServer.RunUntil(static () =>
            Scenes.ActiveName == ArenaScreen.Scene && RewardPopup.HasInstance && RewardPopup.Instance.IsOpen
        );
        Assert.Equal(ArenaState.NotJoined, ArenaRun.State);

        // The claim belonged to the finished run. Opening the arena again must leave a new run
        // with 3 wins in progress and not end it too.
        ArenaRun.StartWithState(3, Hearts);
        Scenes.Load(ArenaScreen.Scene);
        TestServer.Run(1);
        Assert.Equal((ArenaState.InProgress, 3), (ArenaRun.State, ArenaRun.Wins));
    }

    /// <summary>Crystals for wins in a row, which also count in the arena.</summary>
    static int WinStreakCrystals =>
        WinStreakRewards
            .Steps.Take(MatchRecords.GetWinStreakRewardStep())
            .Where(static step => step.Prize.Id == RewardType.Crystal)
            .Sum(static step => step.Prize.Amount);
}
