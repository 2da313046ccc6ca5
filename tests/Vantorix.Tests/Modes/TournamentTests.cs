using Vantorix.Server;

namespace Vantorix.Tests;

public class TournamentTests : IDisposable
{
    readonly TestServer server = new();

    public TournamentTests()
    {
        TestProfile.CreatePlayer();
        MGEncryptedData.OpenWithoutBoot();
        ItemManager.InitInstance();
        ItemManager.combatPower = 300_000;
        // Starts early in a tournament, but not in the last one of the day, because none is announced after it.
        DateTime early = TournamentSchedule.Current(server.Clock.UtcNow).Start.AddMinutes(31);
        server.Clock.Move(
            (early.AddMinutes(30).Date == early.Date ? early : early.AddMinutes(30)) - server.Clock.UtcNow
        );
    }

    public void Dispose() => server.Dispose();

    (string Date, string Start) Now
    {
        get
        {
            DateTime start = TournamentSchedule.Current(server.Clock.UtcNow).Start;
            return (start.ToString("yyyy'/'MM'/'dd", null), start.ToString("HH':'mm':'ss", null));
        }
    }

    int Join(string player) =>
        server
            .Ask<PlayTournamentResponse>(
                player,
                new PlayTournamentRequest
                {
                    date = Now.Date,
                    start = Now.Start,
                    league = 2,
                }
            )
            .status;

    UpdateTopTournamentResponse Score(string player, int wave, string time) =>
        server.Ask<UpdateTopTournamentResponse>(
            player,
            new UpdateTopTournamentRequest
            {
                date = Now.Date,
                start = Now.Start,
                league = 2,
                size = 10,
                score = new()
                {
                    nickname = player,
                    wave = wave,
                    maTime = time,
                },
            }
        );

    static void Load()
    {
        bool isLoaded = false;
        void Loaded() => isLoaded = TournamentHandler.Instance.mTourDetail != null;
        TournamentHandler.Instance.OnTournamentStateChange += Loaded;
        TournamentHandler.Instance.LoadCurrentState();
        TestServer.RunUntil(() => isLoaded);
        TournamentHandler.Instance.OnTournamentStateChange -= Loaded;
    }

    static bool Join()
    {
        bool? isIn = null;
        TournamentHandler.Instance.JoinTournament(joined => isIn = joined);
        TestServer.RunUntil(() => isIn != null);
        return isIn!.Value;
    }

    static string AllTimeRank()
    {
        string? rank = null;
        GameRequests.ReadTopAllTournament.ReadTopAll(reply => rank = reply?.rank);
        TestServer.RunUntil(() => rank != null);
        return rank!;
    }

    [Fact]
    public void Only_the_best_flight_of_players_who_have_joined_is_ranked()
    {
        Assert.NotEqual(0, Score("anna", 20, "09:00").status);
        Assert.Equal(0, Join("anna"));
        Score("anna", 60, "15:00");
        List<TournamentUserScore> rows = Score("anna", 50, "16:00").detail!.records!;
        Assert.Equal(("anna", 60, "15:00"), (rows[0].id, rows[0].wave, rows[0].maTime));
        // A minute is too short for a hundred waves.
        Assert.Equal(0, Join("mallory"));
        Assert.Equal(
            21,
            Score("mallory", 100, "01:00").detail!.records!.Find(static row => row.id == "mallory")?.wave ?? 21
        );
        server.Clock.Move(TimeSpan.FromMinutes(29));
        Assert.NotEqual(0, Score("anna", 70, "16:00").status);
    }

    [Fact]
    public void Result_sent_after_the_end_of_a_tournament_is_ranked_and_its_prize_is_paid_only_once()
    {
        server.Connect();
        Load();
        TournamentHandler tour = TournamentHandler.Instance;
        Assert.Equal(EventState.OnGoing, tour.State);
        Assert.True(Join());

        server.Clock.Move(TimeSpan.FromMinutes(20));
        server.Connect();
        tour.SendUserMatchInfo(60, "18:30");
        TestServer.RunUntil(() => tour.MyTopPosition > 0);
        Assert.Equal((EventState.OnRewarding, 1), (tour.State, tour.MyTopPosition));
        Assert.Equal([(int)TypeRewardAll.CRYSTAL], tour.Claim()!.Ids);
        Assert.Null(tour.Claim());
    }

    [Theory, InlineData(true, "tour_paying"), InlineData(false, "tour_next")]
    public void Tournament_screen_mentions_a_prize_only_to_players_who_have_won_one(bool hasFlown, string words)
    {
        GameStart.Register();
        server.Connect();
        Load();
        if (hasFlown)
            Join();
        server.Clock.Move(TimeSpan.FromMinutes(20));
        server.Connect();
        if (hasFlown)
            TournamentHandler.Instance.SendUserMatchInfo(60, "18:30");
        Scenes.Load("Tournament");
        TestServer.RunUntil(() =>
            GameObject.FindFirst<TournamentManager>() is { board.Active: true } lobby
            && lobby.claimButton.GameObject.Active == hasFlown
        );
        World.Tick();
        Assert.StartsWith(
            Localizer.Localize(words, '|').Split('|')[0],
            GameObject.FindFirst<TournamentManager>()!.txtState.Value,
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
        GameStart.Register();
        server.Connect();
        Load();
        TournamentHandler tour = TournamentHandler.Instance;
        Assert.True(Join());
        Scenes.Load("GameTournament");
        TestShip.Run(4);
        UIPause.PauseActive();
        UIPause.Instance.ClickMenu();
        server.Clock.Move(TimeSpan.FromMinutes(20));
        server.Connect();
        TestServer.RunUntil(() => tour.MyTopPosition > 0 && GameManager.Instance.Outcome == BattleOutcome.RunOver);
        Assert.Equal((1, 0), (TournamentHandler.HighWave, PopupManager.Instance.popupStacks.Count));
        string Place() => Localizer.Localize("tour_place", tour.MyTopPosition, tour.mTourDetail!.players);
        Text remark = GameObject.FindFirst<BattleResult>()!.remark;
        // Other players are still flying, so the place can change until then.
        TestServer.RunUntil(() => remark.Value.Contains(Place(), StringComparison.Ordinal));
        string told = remark.Value;

        server.Clock.Move(TimeSpan.FromMinutes(later));
        server.Connect();
        TestServer.RunUntil(() => tour.State == (later == 0 ? EventState.OnRewarding : EventState.OnGoing));
        TestShip.Run(1);
        Assert.Equal(told, remark.Value);
    }

    /// <summary>The player may be about to confirm the payment.</summary>
    [Fact]
    public void Revive_offer_closes_with_a_message_when_the_tournament_ends()
    {
        GameStart.Register();
        server.Connect();
        Load();
        Assert.True(Join());
        Scenes.Load("GameTournament");
        TestShip.Run(4);
        GameManager.Instance.endlessLife = 1;
        Player.Instance.ClearInvulStatus();
        Player.Instance.Die(true);
        TestShip.Run(1.6f);
        Assert.True(UIGameplay.instance!.isShowSaveMe);
        DialogConfirm.Instance.Show("?", static () => { });
        server.Clock.Move(TimeSpan.FromMinutes(20));
        server.Connect();
        TestServer.RunUntil(static () => GameManager.Instance.Outcome == BattleOutcome.RunOver);
        TestShip.Run(1);
        Assert.Equal(
            (Localizer.Localize("txt_tournament_end"), 0),
            (ToastManager.instance.textToast.Value, PopupManager.Instance.popupStacks.Count)
        );
    }

    [Fact]
    public void Player_who_returns_after_the_end_gets_the_prize_and_the_points_only_once()
    {
        server.Connect();
        Load();
        TournamentHandler tour = TournamentHandler.Instance;
        Join();
        tour.SendUserMatchInfo(60, "18:30");
        TestServer.RunUntil(() => tour.MyTopPosition > 0);
        UnpaidTournaments.PayEnded();
        int crystals = Rewards.Owned(TypeRewardAll.CRYSTAL);

        server.Clock.Move(TimeSpan.FromHours(3));
        server.Connect();
        Load();
        TestServer.RunUntil(static () => TournamentHandler.Points > 0);
        Assert.Equal(
            (crystals + 3, 100, 60),
            (Rewards.Owned(TypeRewardAll.CRYSTAL), TournamentHandler.Points, TournamentHandler.HighestWave)
        );
        Assert.Equal([(int)TypeRewardAll.CRYSTAL], UnclaimedRewards.Take()!.Ids);
        Assert.NotEqual("", AllTimeRank());
        UnpaidTournaments.PayEnded();
        Load();
        Assert.Equal(crystals + 3, Rewards.Owned(TypeRewardAll.CRYSTAL));
    }

    [Fact]
    public void Unsent_points_reach_the_server_before_the_all_time_leaderboard_is_read()
    {
        server.Connect();
        Load();
        Join();
        server.Clock.Move(TimeSpan.FromMinutes(20));
        server.Connect();
        TournamentHandler.Instance.SendUserMatchInfo(60, "18:30");
        TestServer.RunUntil(static () => TournamentHandler.Instance.IsShowClaimButton);
        ServerLink.Close();
        Assert.NotNull(TournamentHandler.Instance.Claim());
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
        TournamentHandler.Instance.SendUserMatchInfo(60, "18:30");
        TestServer.RunUntil(static () => !ServerLink.HasPendingResponses);
        Assert.NotEqual("", MGEncryptedData.GetString("TOURWAIT"));
        server.Connect();
        TestServer.RunUntil(static () =>
            SocketManager.Instance.isLoggedIn && MGEncryptedData.GetString("TOURWAIT") == ""
        );
    }

    [Fact]
    public void Only_the_better_of_two_unsent_results_of_a_tournament_is_kept()
    {
        TournamentReport.Store(new("2026/03/05", "00:30:00", 2, 40, "12:00"));
        TournamentReport.Store(new("2026/03/05", "00:30:00", 2, 7, "02:00"));
        Assert.Equal("2026/03/05 00:30:00 2 40 12:00", MGEncryptedData.GetString("TOURWAIT"));
        TournamentReport.Store(new("2026/03/05", "01:00:00", 2, 7, "02:00"));
        Assert.Equal("2026/03/05 01:00:00 2 7 02:00", MGEncryptedData.GetString("TOURWAIT"));
    }

    [Fact]
    public void Tournaments_fill_the_whole_day_and_every_moment_belongs_to_a_phase()
    {
        IReadOnlyList<TournamentTimeInfo> slots = TournamentTimeInfo.ParseList(
            TournamentSchedule.At(new DateTime(2026, 3, 5, 12, 0, 0, DateTimeKind.Utc), 1)
        );
        Assert.Equal(48, slots.Count);
        Assert.Equal("2026/03/05 00:30:00", slots[1].Id);
        foreach (
            (int minute, EventState state) in new[]
            {
                (30, EventState.OnGoing),
                (50, EventState.OnGoing),
                (51, EventState.OnRewarding),
                (58, EventState.Coming),
            }
        )
        {
            DateTime now = slots[0].Start.AddMinutes(minute);
            Assert.Equal(state, TournamentTimeInfo.Choose(slots, now)!.StateAt(now));
        }
        Assert.Null(TournamentTimeInfo.Choose(slots, slots[0].Start.AddDays(1)));
    }

    [Fact]
    public void League_follows_combat_power_but_does_not_change_during_a_joined_tournament()
    {
        server.Connect();
        Load();
        Assert.Equal(2, TournamentHandler.MyLeague);
        ItemManager.combatPower = 600_000;
        Load();
        Assert.Equal((3, 3000), (TournamentHandler.Instance.ViewedLeague, TournamentHandler.Instance.Fee.Gold));
        // A purchase in a popup must not move the player to a league other than the one on display.
        ItemManager.combatPower = 2_000_000;
        Join();
        Load();
        Assert.Equal(3, TournamentHandler.MyLeague);

        server.Clock.Move(TimeSpan.FromMinutes(30));
        server.Connect();
        Load();
        TestServer.RunUntil(static () => TournamentHandler.Instance is { IsOwnLeague: true, mTourDetail: not null });
        Assert.Equal((5, 5000), (TournamentHandler.Instance.ViewedLeague, TournamentHandler.Instance.Fee.Gold));
    }

    [Fact]
    public void Every_tournament_league_has_500_waves_with_99_bosses()
    {
        for (int league = 1; league <= TournamentHandler.LeagueCount; league++)
        {
            TournamentLevelGenerator run = TournamentLevelGenerator.Instance;
            run.levels.Clear();
            run.Init(league);
            run.GenerateLevel();
            Assert.Equal((500, 99), (run.levels.Count, run.levels.Count(static wave => wave.bossHP > 0)));
            Assert.All(run.levels.Take(TournamentHandler.LeagueCount), static wave => Assert.Equal(0, wave.bossHP));
        }
    }
}
