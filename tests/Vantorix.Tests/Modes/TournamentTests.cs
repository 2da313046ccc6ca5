/*
 * Runs tournaments from entry to prize against a TestServer whose clock the tests move themselves.
 * Enter, Score and the Join that takes a player send requests straight to the server for named
 * players, while Load, the Join without parameters and AllTimeRank go through the game's own
 * requests and need server.Connect() first. Both ways share the server's clock, which the
 * constructor leaves one minute into a tournament, so that 20 more minutes end it and 30 lead into
 * the next one. Replies come later, so these game helpers run the game until a callback has set a
 * local variable.
 */
using Vantorix.Server;

namespace Vantorix.Tests;

public class TournamentTests : GameTest, IDisposable
{
    /// <summary>
    /// xUnit creates a new instance of the class for each test case, so each one has its own server
    /// and clock.
    /// </summary>
    readonly TestServer server = new();

    public TournamentTests()
    {
        SessionRunner.EnsureInstance();
        // Combat power decides the league: 300,000 belongs to league 2, the one that Enter and
        // Score send.
        PlayerSession.CombatPower = 300_000;
        // Starts early in a tournament, but not in the last one of the day, because none is announced after it.
        DateTime early = TournamentSchedule.GetCurrentSlot(server.Clock.UtcNow).Start.AddMinutes(31);
        // Tournaments start every 30 minutes, so early is one minute into the one after the
        // current. If the current one started at 23:00, early is 23:31 and half an hour later is
        // the next day, so the clock goes to 00:01 instead.
        server.SkipTo(early.AddMinutes(30).Date == early.Date ? early : early.AddMinutes(30));
    }

    public void Dispose() => server.Dispose();

    (string Date, string Start) Now
    {
        get
        {
            // Read from the server's clock at each call, so Enter and Score address another
            // tournament as soon as the clock has passed its start.
            DateTime start = TournamentSchedule.GetCurrentSlot(server.Clock.UtcNow).Start;
            return (start.ToString("yyyy'/'MM'/'dd", null), start.ToString("HH':'mm':'ss", null));
        }
    }

    /// <summary>
    /// Zero means that the server accepted the entry.
    /// </summary>
    int Join(string player) => Enter(player).Status;

    EnterTournamentResponse Enter(string player) =>
        server.Ask<EnterTournamentResponse>(
            player,
            new EnterTournamentRequest
            {
                Date = Now.Date,
                StartTime = Now.Start,
                League = 2,
            }
        );

    /// <summary>
    /// Sends a finished flight for the current tournament. The tests read Standing only for players
    /// who have joined.
    /// </summary>
    ReportTournamentScoreResponse Score(string player, int wave, string time) =>
        server.Ask<ReportTournamentScoreResponse>(
            player,
            new ReportTournamentScoreRequest
            {
                Date = Now.Date,
                StartTime = Now.Start,
                League = 2,
                RowCount = 10,
                Score = new()
                {
                    Name = player,
                    Wave = wave,
                    DurationText = time,
                },
            }
        );

    static void Load()
    {
        bool isLoaded = false;
        void Loaded() => isLoaded = CurrentTournament.Instance.Ranking != null;
        // Subscribes before the request, so that the change is not missed. Changed may also be
        // raised while Ranking is still null, and then the wait goes on.
        CurrentTournament.Instance.Changed += Loaded;
        CurrentTournament.Instance.LoadLeague();
        TestServer.RunUntil(() => isLoaded);
        // The tournament object outlives this call, so without this each Load would leave another
        // handler behind.
        CurrentTournament.Instance.Changed -= Loaded;
    }

    static bool Join()
    {
        // Null means that there is no answer yet, which keeps a refusal (false) apart from a reply
        // that is still on its way.
        bool? isIn = null;
        CurrentTournament.Instance.Join(joined => isIn = joined);
        TestServer.RunUntil(() => isIn != null);
        return isIn!.Value;
    }

    static string AllTimeRank()
    {
        string? rank = null;
        // A missing reply leaves rank null, and the wait goes on. An empty place ends it, which is
        // why the callers compare the result with an empty string.
        TournamentRequests.ReadAllTimeRanking(reply => rank = reply?.OwnPlace);
        TestServer.RunUntil(() => rank != null);
        return rank!;
    }

    [Fact]
    public void Only_the_best_flight_of_players_who_have_joined_is_ranked()
    {
        Assert.NotEqual(0, Score("anna", 20, "09:00").Status);
        Assert.Equal(0, Join("anna"));
        Score("anna", 60, "15:00");
        // The weaker second flight, 50 waves after 60, must leave both the wave and the time of
        // the first in place.
        List<TournamentScore> rows = Score("anna", 50, "16:00").Standing!.Rows!;
        Assert.Equal(("anna", 60, "15:00"), (rows[0].PlayerId, rows[0].Wave, rows[0].DurationText));
        // From minute 1, 29 more minutes reach the start of the next tournament. Score now names
        // that one, which anna has not joined, so even 70 waves are refused.
        server.Clock.Move(TimeSpan.FromMinutes(29));
        Assert.NotEqual(0, Score("anna", 70, "16:00").Status);
    }

    [Fact]
    public void Player_who_flies_again_pays_again_but_is_counted_only_once()
    {
        EnterTournamentResponse first = Enter("anna");
        EnterTournamentResponse again = Enter("anna");
        // Fees add up per entry, but players are counted by name: two entries make one player and
        // twice the fee.
        Assert.Equal((1, 1), (first.PlayerCount, again.PlayerCount));
        Assert.Equal(2 * first.TotalFees, again.TotalFees);
    }

    /// <summary>A minute is too short for a hundred waves.</summary>
    [Fact]
    public void Player_with_an_impossible_flight_does_not_win_a_tournament()
    {
        // Anna comes first, so she already leads when mallory reports 100 waves in one minute. She
        // has to be in the first row after both reports.
        foreach ((string player, int wave, string time) in new[] { ("anna", 60, "15:00"), ("mallory", 100, "01:00") })
        {
            Assert.Equal(0, Join(player));
            Assert.Equal("anna", Score(player, wave, time).Standing!.Rows![0].PlayerId);
        }
    }

    [Fact]
    public void Result_sent_after_the_end_of_a_tournament_is_ranked_and_its_prize_is_paid_only_once()
    {
        CurrentTournament tour = CurrentTournament.Instance;
        // With 60 after 61, BestWave can equal 60 only if it belongs to the current tournament and
        // is not carried over from the one before.
        foreach (int wave in (int[])[61, 60])
        {
            server.Connect();
            Load();
            Assert.Equal(TournamentPhase.Running, tour.Phase);
            Assert.True(Join());

            // Minute 1 plus 20 is minute 21, when flights are over and prizes can be claimed. The
            // result is reported only then.
            server.Skip(TimeSpan.FromMinutes(20));
            tour.ReportResult(wave, "18:30");
            TestServer.RunUntil(() => tour.OwnPlace > 0);
            Assert.Equal((TournamentPhase.Claiming, 1, wave), (tour.Phase, tour.OwnPlace, CurrentTournament.BestWave));
            Assert.Equal([(int)RewardType.Crystal], tour.Claim()!.Ids);
            Assert.Null(tour.Claim());
            // Together with the 20 minutes above this makes 30, so the next round starts at minute
            // 1 of the next tournament.
            server.Clock.Move(TimeSpan.FromMinutes(10));
        }
    }

    [Theory, InlineData(true, "tournament_claim_prize"), InlineData(false, "tournament_next")]
    public void Tournament_screen_mentions_a_prize_only_to_players_who_have_won_one(bool hasFlown, string words)
    {
        server.Connect();
        Load();
        if (hasFlown)
            Join();
        server.Skip(TimeSpan.FromMinutes(20));
        if (hasFlown)
            CurrentTournament.Instance.ReportResult(60, "18:30");
        Scenes.Load("Tournament");
        TestServer.RunUntil(() =>
            GameObject.FindFirst<TournamentScreen>() is { RankingPanel.IsActive: true } lobby
            && lobby.ClaimButton.GameObject.IsActive == hasFlown
        );
        World.RunFrame();
        // Filling the placeholder with '|' and cutting there leaves the words before it, so the
        // comparison does not depend on the value that the screen shows in its place.
        Assert.StartsWith(
            Localizer.Localize(words, '|').Split('|')[0],
            GameObject.FindFirst<TournamentScreen>()!.StateText.Value,
            StringComparison.Ordinal
        );
    }

    /// <param name="later">
    /// Minutes between the end and the player's return. After ten, the next tournament is running, which the game does
    /// not know yet.
    /// </param>
    [Theory, InlineData(0), InlineData(10)]
    public void Flight_that_is_paused_at_the_end_of_its_tournament_ends_as_well(int later)
    {
        server.Connect();
        Load();
        CurrentTournament tour = CurrentTournament.Instance;
        Assert.True(Join());
        Scenes.Load("TournamentBattle");
        Run(4);
        PausePopup.PauseBattle();
        PausePopup.Instance.ClickLeave();
        server.Skip(TimeSpan.FromMinutes(20));
        TestServer.RunUntil(() => tour.OwnPlace > 0 && BattleManager.Instance.Outcome == BattleOutcome.RunEnded);
        // The flight only got to wave 1, and no popup from pausing or leaving may stay open over
        // the result.
        Assert.Equal((1, 0), (CurrentTournament.BestWave, PopupManager.Instance.OpenPopups.Count));
        // A function and not a variable, because the place and the number of players have to be
        // read anew at each check.
        string Place() => Localizer.Localize("tournament_place", tour.OwnPlace, tour.Ranking!.PlayerCount);
        Text remark = GameObject.FindFirst<BattleResult>()!.RemarkText;
        // Other players are still flying, so the place can change until then.
        TestServer.RunUntil(() => remark.Value.Contains(Place(), StringComparison.Ordinal));
        string shownAtEnd = remark.Value;

        server.Skip(TimeSpan.FromMinutes(later));
        // With 0 more minutes the clock stays at minute 21, the claiming phase. With 10 it is
        // minute 31 and the next tournament is running, whose data must not change the text of the
        // finished flight.
        TestServer.RunUntil(() => tour.Phase == (later == 0 ? TournamentPhase.Claiming : TournamentPhase.Running));
        Run(1);
        Assert.Equal(shownAtEnd, remark.Value);
    }

    /// <summary>The player may be about to confirm the payment.</summary>
    [Fact]
    public void Revive_offer_closes_with_a_message_when_the_tournament_ends()
    {
        server.Connect();
        Load();
        Assert.True(Join());
        Scenes.Load("TournamentBattle");
        Run(4);
        // With one life left, losing the ship opens the revive offer.
        BattleManager.Instance.Lives.Remaining = 1;
        TestBattle.LoseShip();
        Assert.True(BattleScreen.Instance!.ReviveDialog.IsOpen);
        // Puts a question over the offer, as when a payment is to be confirmed. The end of the
        // tournament has to close both, so 0 open popups are expected.
        ConfirmPopup.Instance.Show("?", static () => { });
        server.Skip(TimeSpan.FromMinutes(20));
        TestServer.RunUntil(static () => BattleManager.Instance.Outcome == BattleOutcome.RunEnded);
        Run(1);
        Assert.Equal(
            (Localizer.Localize("txt_tournament_end"), 0),
            (ToastManager.Instance.MessageText.Value, PopupManager.Instance.OpenPopups.Count)
        );
    }

    [Fact]
    public void Player_who_returns_after_the_end_gets_the_prize_and_the_points_only_once()
    {
        server.Connect();
        Load();
        CurrentTournament tour = CurrentTournament.Instance;
        Join();
        tour.ReportResult(60, "18:30");
        TestServer.RunUntil(() => tour.OwnPlace > 0);
        // The tournament is still running, so nothing may be paid yet. The crystals are counted
        // afterwards: a payment made here would already be in that number, and the 3 expected
        // later would be missing.
        UnpaidTournaments.PayEnded();
        int crystals = Rewards.GetOwnedAmount(RewardType.Crystal);

        server.Skip(TimeSpan.FromHours(3));
        Load();
        TestServer.RunUntil(static () => CurrentTournament.AllTimePoints > 0);
        // The only player in the ranking wins it, which brings 3 crystals and 100 points without a
        // call of Claim.
        Assert.Equal(
            (crystals + 3, 100, 60),
            (
                Rewards.GetOwnedAmount(RewardType.Crystal),
                CurrentTournament.AllTimePoints,
                CurrentTournament.BestWaveEver
            )
        );
        Assert.Equal([(int)RewardType.Crystal], UnclaimedRewards.EndPeriodsAndTake()!.Ids);
        Assert.NotEqual("", AllTimeRank());
        // Neither paying nor loading again may add to the 3 crystals already received.
        UnpaidTournaments.PayEnded();
        Load();
        Assert.Equal(crystals + 3, Rewards.GetOwnedAmount(RewardType.Crystal));

        // The same happens after the next one.
        Assert.True(Join());
        tour.ReportResult(60, "18:30");
        TestServer.RunUntil(() => tour.OwnPlace > 0);
        server.Skip(TimeSpan.FromHours(3));
        Load();
        // Exactly 200, which is 100 for each of the two tournaments.
        TestServer.RunUntil(static () => CurrentTournament.AllTimePoints == 200);
    }

    [Fact]
    public void Guest_who_creates_an_account_during_a_tournament_gets_its_prize_once()
    {
        server.Connect();
        bool isSynced = false;
        ProgressSync.Instance.SyncUntilAccepted(() => isSynced = true);
        TestServer.RunUntil(() => isSynced);
        Load();
        CurrentTournament tour = CurrentTournament.Instance;
        Join();
        tour.ReportResult(60, "18:30");
        TestServer.RunUntil(() => tour.OwnPlace > 0);
        TestDevice.SignIn("anna");
        Load();
        // After the sign-in the result has to be found under the account as well.
        TestServer.RunUntil(() => tour.OwnPlace > 0);
        int crystals = Rewards.GetOwnedAmount(RewardType.Crystal);
        server.Skip(TimeSpan.FromHours(3));
        Load();
        TestServer.RunUntil(static () => CurrentTournament.AllTimePoints > 0);
        // If the result were paid for the guest and again for the account, there would be 6
        // crystals and 200 points.
        Assert.Equal(
            (crystals + 3, 100),
            (Rewards.GetOwnedAmount(RewardType.Crystal), CurrentTournament.AllTimePoints)
        );
    }

    /// <summary>The second tournament begins at the same time of the next day.</summary>
    [Fact]
    public void Points_of_each_tournament_count_once_even_if_a_response_was_lost()
    {
        for (int day = 1; day <= 2; day++)
        {
            Join("anna");
            // On the second day this must be 6 and not the 60 of the day before, because the two
            // tournaments differ only in their date.
            Assert.Equal(6, Score("anna", 6, "15:00").Standing!.Rows!.Find(static row => row.PlayerId == "anna")?.Wave);
            Score("anna", 60, "15:00");
            // Built before the clock moves, since Now would name a later tournament an hour from
            // here.
            AddTournamentPointsRequest report = new()
            {
                Date = Now.Date,
                StartTime = Now.Start,
                League = 2,
            };
            server.Clock.Move(TimeSpan.FromHours(1));
            // Sends the same report three times, as a game does that got no response. The total
            // may still grow by only 100 a day: 100, then 200.
            for (int i = 0; i < 3; i++)
                server.Ask<AddTournamentPointsResponse>("anna", report);
            server.RunInTurn<Store>(store => Assert.Equal(100 * day, store.FindScore("tournaments", "anna")));
            // One hour and 23 more make a full day, which leads to the same start time again.
            server.Clock.Move(TimeSpan.FromHours(23));
        }
        Assert.NotEqual(
            "",
            server.Ask<ReadTournamentTotalsResponse>("anna", new ReadTournamentTotalsRequest()).OwnPlace
        );
    }

    [Fact]
    public void Unsent_points_reach_the_server_before_the_all_time_leaderboard_is_read()
    {
        server.Connect();
        Load();
        Join();
        server.Skip(TimeSpan.FromMinutes(20));
        CurrentTournament.Instance.ReportResult(60, "18:30");
        TestServer.RunUntil(static () => CurrentTournament.Instance.CanClaim);
        ServerLink.Close();
        // Claims without a connection, so the points cannot be sent yet. After the reconnection
        // the leaderboard is asked for at once, and the player has a place there only if the
        // points arrived first.
        Assert.NotNull(CurrentTournament.Instance.Claim());
        TestServer.RunUntil(static () => !ServerLink.HasPendingResponses);
        server.Connect();
        Assert.NotEqual("", AllTimeRank());
    }

    /// <summary>The player has paid for it, and may not open the tournament again before its end.</summary>
    [Fact]
    public void Result_that_could_not_be_sent_is_sent_as_soon_as_the_server_is_available()
    {
        server.Connect();
        Load();
        Join();
        ServerLink.Close();
        CurrentTournament.Instance.ReportResult(60, "18:30");
        TestServer.RunUntil(static () => !ServerLink.HasPendingResponses);
        // The report waits under this key until the server has it. After the reconnection the test
        // only waits for the key to become empty, so the game has to send the report by itself.
        Assert.NotEqual("", SaveData.GetString("TOURWAIT"));
        server.Connect();
        TestServer.RunUntil(static () => SocialConnection.Instance.IsLoggedIn && SaveData.GetString("TOURWAIT") == "");
    }

    [Fact]
    public void Only_the_better_of_two_unsent_results_of_a_tournament_is_kept()
    {
        // The stored text consists of date, start, league, wave and flight time. Both reports are
        // about the same tournament, so 40 waves stay and 7 are dropped.
        new TournamentReport("2026/03/05", "00:30:00", 2, 40, "12:00").Store();
        new TournamentReport("2026/03/05", "00:30:00", 2, 7, "02:00").Store();
        Assert.Equal("2026/03/05 00:30:00 2 40 12:00", SaveData.GetString("TOURWAIT"));
        // Another tournament replaces the stored report even with 7 waves against 40, because
        // results are compared only within one tournament.
        new TournamentReport("2026/03/05", "01:00:00", 2, 7, "02:00").Store();
        Assert.Equal("2026/03/05 01:00:00 2 7 02:00", SaveData.GetString("TOURWAIT"));
    }

    [Fact]
    public void Tournaments_fill_the_whole_day_and_every_moment_belongs_to_a_phase()
    {
        // The time of day does not matter: noon goes in, and the second tournament still starts at
        // 00:30.
        IReadOnlyList<ScheduledTournament> slots = ScheduledTournament.CreateSchedule(
            TournamentSchedule.CreateDay(new DateTime(2026, 3, 5, 12, 0, 0, DateTimeKind.Utc), 1)
        );
        Assert.Equal(48, slots.Count);
        Assert.Equal("2026/03/05 00:30:00", slots[1].Id);
        // Minutes count from the start of the first tournament, so the second starts at 30. It
        // still runs after 20 minutes (50) and can be claimed after 21 (51), and at 58 the
        // schedule is waiting for the next start.
        foreach (
            (int minute, TournamentPhase state) in new[]
            {
                (30, TournamentPhase.Running),
                (50, TournamentPhase.Running),
                (51, TournamentPhase.Claiming),
                (58, TournamentPhase.Upcoming),
            }
        )
        {
            DateTime now = slots[0].Start.AddMinutes(minute);
            Assert.Equal(state, ScheduledTournament.ChooseCurrent(slots, now)!.GetPhase(now));
        }
        // The list covers one day, so 24 hours after its first start there is nothing left to
        // choose.
        Assert.Null(ScheduledTournament.ChooseCurrent(slots, slots[0].Start.AddDays(1)));
    }

    [Fact]
    public void League_follows_combat_power_but_does_not_change_during_a_joined_tournament()
    {
        server.Connect();
        Load();
        Assert.Equal(2, CurrentTournament.OwnLeague);
        // The player has not joined yet, so the next Load follows the new power from league 2 to
        // 3.
        PlayerSession.CombatPower = 600_000;
        Load();
        Assert.Equal(
            (3, TournamentSchedule.GetFee(3)),
            (CurrentTournament.Instance.ViewedLeague, CurrentTournament.Instance.Fee.Gold)
        );
        // A purchase in a popup must not move the player to a league other than the one on display.
        PlayerSession.CombatPower = 2_000_000;
        Join();
        Load();
        Assert.Equal(3, CurrentTournament.OwnLeague);

        // Minute 31 belongs to the next tournament, which the player has not joined, so the power
        // of 2,000,000 counts now and leads to league 5.
        server.Skip(TimeSpan.FromMinutes(30));
        Load();
        TestServer.RunUntil(static () => CurrentTournament.Instance is { IsOwnLeague: true, Ranking: not null });
        Assert.Equal(5, CurrentTournament.Instance.ViewedLeague);
    }

    /// <summary>Nobody must reach the end, and bosses would be too hard for the first ships.</summary>
    [Fact]
    public void Every_tournament_league_begins_without_bosses_which_then_get_stronger_and_stronger()
    {
        TournamentLevelGenerator run = TournamentLevelGenerator.Instance;
        for (int league = 1; league <= CurrentTournament.LeagueCount; league++)
        {
            // The leagues share one generator, so the waves of the league before have to go first,
            // or the checks would see them too.
            run.Waves.Clear();
            run.SetPowerRange(league);
            run.GenerateWaves();
            int[] bosses = [.. run.Waves.Select(static wave => wave.BossHealth).Where(static health => health > 0)];
            // Distinct and Order change nothing only if each boss has more health than the one
            // before, so a repeated value fails as well as a lower one.
            Assert.Equal(bosses.Distinct().Order(), bosses);
            Assert.InRange(bosses.Length, 50, run.Waves.Count / 2);
            Assert.All(run.Waves.Take(5), static wave => Assert.Equal(0, wave.BossHealth));
        }
    }

    [Fact]
    public void Next_tournament_flight_has_other_waves()
    {
        TournamentLevelGenerator.Instance.GenerateWaves();
        Scenes.Load("Tournament");
        World.RunFrame();
        // The generator is shared and keeps its waves, so opening the tournament screen has to
        // empty the list.
        Assert.Empty(TournamentLevelGenerator.Instance.Waves);
    }

    [Fact]
    public void Wave_that_was_reached_counts_if_the_player_leaves_the_battle()
    {
        server.Connect();
        Load();
        Assert.True(Join());
        Scenes.Load("TournamentBattle");
        Run(4);
        PausePopup.PauseBattle();
        PausePopup.Instance.ClickLeave();
        Run(1);
        // Leaving can lead to a question first, which is answered only if it is there.
        if (ConfirmPopup.HasInstance)
            ConfirmPopup.Instance.YesButton.Click();
        // A place comes from a result that was sent, so it shows that leaving has reported the
        // flight.
        TestServer.RunUntil(static () => CurrentTournament.Instance.OwnPlace > 0);
    }

    /// <summary>A wave that was just beaten is followed by the next one, even if the ship is already leaving.</summary>
    [Fact]
    public void Result_shows_the_wave_that_counted_when_the_tournament_ended()
    {
        server.Connect();
        Load();
        Assert.True(Join());
        Scenes.Load("TournamentBattle");
        Run(4);
        LevelManager.Instance.FinishWave();
        // Ends the flight right after the wave was beaten. The game still moves on to wave 2, but
        // the result has to name wave 1, the one that counted.
        BattleManager.Instance.TournamentResult.EndWithTournament();
        Run(4);
        Assert.Equal((1, 2), (CurrentTournament.BestWave, LevelManager.Instance.WaveNumber));
        BattleResult result = GameObject.FindFirst<BattleResult>()!;
        Assert.Equal(
            (Localizer.Localize("battle_wave_reached", 1), "1"),
            (result.TitleText.Value, result.WaveText.Value)
        );
    }
}
