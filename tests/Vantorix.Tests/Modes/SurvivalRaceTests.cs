/*
 * Checks a survival race from the waiting room through the waves to its result, and the way back
 * to the hub. An outcome reaches the game in two ways: the player leaves a running race, or
 * OpenMatches fetches the stored outcome from the server later. Both ways must pay points, gold
 * and awards, and do so once. Tests of the first kind call Fly or StartWaves and then end the
 * battle. Those of the second kind store a MatchHistory on a TestServer, whose match id has to
 * equal that of the open match.
 */
using Vantorix.Server;
using static Vantorix.Tests.TestRace;

namespace Vantorix.Tests;

/// <summary>The course of a survival race, and its result.</summary>
public sealed class SurvivalRaceTests : GameTest
{
    public SurvivalRaceTests() => TypicalPlayers.SetUpPlayer(40);

    /// <summary>Starts the event that counts defeated opponents.</summary>
    static void StartMatchEvent() => TestEvents.Start(days: 3, MiniEvent.Matches);

    [Fact]
    public void Race_does_not_run_out_of_waves_before_the_hundredth()
    {
        MatchLevelGenerator.Instance.CreateSurvivalWaves();
        // The upper end is left open, as more waves than needed do no harm.
        Assert.InRange(MatchLevelGenerator.Instance.Waves.Length, 100, int.MaxValue);
    }

    /// <summary>The pilots have just taken part in another battle.</summary>
    [Fact]
    public void No_pilot_squad_is_active_in_a_race()
    {
        // Seats a complete and unlocked squad as captain and co-pilots, which is what a squad
        // needs to become active. The flags are switched on as another battle would have left
        // them, so starting the race has to override them.
        int[] crew = [.. PilotBook.Squads[0].Members];
        PilotManager.SetCaptain(crew[0]);
        PilotManager.SetCoPilot(1, crew[1]);
        PilotManager.SetCoPilot(2, crew[2]);
        PilotManager.SetSquadUnlocked((int)PilotBook.Squads[0].Id, true);
        BattleEquipment.IsCaptainActive = BattleEquipment.IsCoPilot1Active = BattleEquipment.IsCoPilot2Active = true;
        StartWaves();
        Assert.Equal(0, BattleScreen.Instance!.ActivePilotSquad);
    }

    /// <summary>The server may be down, and the race gone with it.</summary>
    [Fact]
    public void Leaving_a_race_without_a_connection_does_not_yet_count_as_a_defeat()
    {
        Fly(SurvivalRaceKind.Survival30);
        // No server is started in this test, so the race notices the interruption by itself after
        // a while.
        TestServer.RunUntil(static () => SurvivalRace.Current!.IsConnectionInterrupted);
        Leave();
        Run(1);
        // The match has to stay open and bring no points yet, so that the outcome can still be
        // settled once the server answers.
        Assert.Equal((false, 0), (OpenMatches.HasNoOpenMatch, ProtectedData.Get(SaveKeys.PvpPoints)));
    }

    [Fact]
    public void Players_who_enter_together_appear_one_after_the_other()
    {
        // The test keeps a reference to this state. Racers added to it later appear in the waiting
        // room as if the server had reported them.
        SurvivalRaceState race = new()
        {
            Kind = SurvivalRaceKind.Survival30,
            WavesJson = SurvivalRace.CreateLevelData(),
            Racers = [new() { PlayerId = "me" }],
        };
        SurvivalRace.OpenWaitingRoom(
            new()
            {
                OwnId = "me",
                Race = race,
                MaxRacerCount = 30,
            },
            SurvivalPrice.Free,
            isMasterLeague: false
        );
        TestServer.RunUntil(static () => Scenes.ActiveName == SurvivalRace.WaitingRoomScene);
        // Lets the display settle at the first player before the others arrive.
        Run(2);
        race.Racers.AddRange([new(), new(), new()]);
        Text count = GameObject.FindFirst<SurvivalWaitingRoomScreen>()!.PlayerCountText;
        // Collects every text that is visible in any frame. If the count jumped straight from 1 to
        // 4, "2/30" and "3/30" would be missing from the set.
        HashSet<string> shown = [];
        for (int frame = 0; frame < 60; frame++)
        {
            World.RunFrame();
            shown.Add(count.Value);
        }
        Assert.Equal(["2/30", "3/30", "4/30"], shown);
    }

    [Fact]
    public void Gold_from_a_boss_is_paid_and_listed_in_the_result_even_if_the_ship_is_lost()
    {
        StartWaves();
        Templates.Create("Bosses/Common/Whack").SetActive(true);
        // The score of this boss turns into gold one to one, so 40 points must arrive as 40 gold.
        WhackGame.Instance!.AddScore(40, Vector2.Zero);
        int before = Rewards.GetOwnedAmount(RewardType.Gold);
        // The battle is ended as lost on purpose, because the gold must not depend on a win.
        MatchBattleEnd.EndBattle(MatchOutcome.Lost);
        Assert.Equal(before + 40, Rewards.GetOwnedAmount(RewardType.Gold));
        Assert.Equal([(RewardType.Gold, 40)], BattleEndRewards.GetFoundRewards(BattleManager.Instance));
    }

    /// <summary>As in every other result, this is the final amount. The text below only explains it.</summary>
    [Fact]
    public void Leaving_a_race_pays_the_collected_gold_and_shows_it_doubled()
    {
        Fly(SurvivalRaceKind.Survival30);
        SurvivalGifts.Current!.TakeGift(new(SurvivalGiftType.Gold) { Amount = 3000 });
        // Read after the gift was taken. Found gold stays with the race until its end and is then
        // paid in one sum, here twice 3000. If it had been paid at once, the difference would be
        // smaller than 6000.
        int before = Wallet.Gold;
        Leave();
        Run(3);
        Assert.Equal(before + 6000, Wallet.Gold);
        SurvivalResultScreen result = GameObject.FindFirst<SurvivalResultScreen>()!;
        Assert.Equal(("+6,000", Localizer.Localize("match_lost")), (result.GoldText.Value, result.TitleText.Value));
    }

    [Fact]
    public void Battle_is_silent_behind_the_result_of_a_race()
    {
        Fly(SurvivalRaceKind.Survival30);
        // Proves that the effect can be heard during the race. Otherwise, the silence afterwards
        // would say nothing.
        Assert.True(CanBeHeard());
        Leave();
        Run(3);
        Assert.False(CanBeHeard());

        // Judges by the number of playing voices: an effect that is suppressed does not add one.
        static bool CanBeHeard()
        {
            int before = Audio.PlayingVoiceCount;
            SoundManager.Instance.PlayEffect("transform-end");
            return Audio.PlayingVoiceCount > before;
        }
    }

    /// <summary>The match event counts defeated opponents, both of single players and of squads.</summary>
    [Theory]
    [InlineData(SurvivalRaceKind.Survival30, 1, 5, 7)]
    [InlineData(SurvivalRaceKind.SurvivalSquad, 4, 8, 4)]
    public void All_players_with_a_worse_place_count_as_defeated(
        SurvivalRaceKind kind,
        int squad,
        int flying,
        int beaten
    )
    {
        // The defeated opponents are counted by the event, so it has to be running before the race
        // ends.
        StartMatchEvent();
        Fly(kind);
        // Removes the racers that Fly has set up, so that exactly twelve remain for the
        // calculation.
        SurvivalRace.Current!.State.Racers.Clear();
        // Integer division forms the squads: with 4 per squad, racers 0 to 3 are in squad 1 and 8
        // to 11 in squad 3. If 8 still fly, squad 3 is the one behind the player, which makes 4
        // beaten. For single players with 5 still flying, racers 5 to 11 are behind, which makes
        // 7.
        SurvivalRace.Current!.State.Racers.AddRange(
            Enumerable
                .Range(0, 12)
                .Select(i => new RacerInfo
                {
                    PlayerId = i == 0 ? "me" : $"{i}",
                    SquadId = 1 + i / squad,
                    IsDefeated = i >= flying,
                })
        );
        Leave();
        Run(1);
        Assert.Equal(beaten, MatchRecords.GetOpponentsBeatenInSurvival());
    }

    /// <summary>The confirmation is still closing while the race ends, and can be clicked until it is gone.</summary>
    [Fact]
    public void Confirming_twice_to_leave_a_race_pays_only_once()
    {
        Fly(SurvivalRaceKind.Survival30);
        // No frame runs between the two passes, so the second click meets a popup that has not
        // finished closing.
        for (int press = 0; press < 2; press++)
        {
            SurvivalRace.Current!.AskToLeave();
            ConfirmPopup.Instance.ClickYes();
        }
        Run(3);
        // A second payment would show as twice the points of the result, or as two races played.
        Assert.Equal(
            (SurvivalRace.Current!.Result!.Points, 1),
            (ProtectedData.Get(SaveKeys.PvpPoints), AchievementManager.SurvivalMatchesPlayed)
        );
    }

    /// <summary>Only the server knows who has won. A win here would be paid like a campaign level.</summary>
    [Fact]
    public void Finishing_all_waves_of_a_race_does_not_win_it()
    {
        StartWaves();
        LevelManager waves = LevelManager.Instance;
        // Jumps to the last wave and marks it as started, so that FinishWave ends the whole series
        // at once instead of flying through all of it.
        waves.WaveIndex = waves.WaveCount - 1;
        waves.HasWaveStarted = true;
        waves.FinishWave();
        // The battle simply goes on until the server reports the outcome.
        Assert.Equal(BattleState.Playing, BattleManager.State);
    }

    /// <summary>
    /// The game was closed during a race, and the player returns days later. At that time, a boost doubled all wins.
    /// </summary>
    [Theory]
    [InlineData(MatchOutcome.Won, 1, 200, 29)]
    [InlineData(MatchOutcome.Lost, 30, 4, 0)]
    public void Race_that_was_decided_while_the_game_was_closed_is_still_paid(
        MatchOutcome outcome,
        int place,
        int points,
        int beaten
    )
    {
        using TestServer server = new();
        server.Connect();
        StartMatchEvent();
        int gold = Rewards.GetOwnedAmount(RewardType.Gold);
        // These terms are kept with the open match, because the race itself no longer exists when
        // the player returns. Everything that the payment needs beyond the outcome has to be in
        // here.
        SurvivalResult.RaceTerms race = new(
            SurvivalRaceKind.Survival30,
            IsInMasterLeague: false,
            IsDoubled: true,
            SquadCount: 30,
            OpponentCount: 29
        );
        // Enters the match as if it had been joined three days ago. It must succeed, since there
        // would be nothing to pay otherwise.
        Assert.True(
            OpenMatches.TryPayAndAdd(
                new("race", ServerLink.Address, TrustedTime.Instance.UtcNow.AddDays(-3), 10, Race: race)
            )
        );
        // The server delivers an outcome but no place, so the place follows from the terms: a win
        // is place 1 with all 29 opponents beaten, and a defeat is the last of 30 places with
        // none.
        server.Store(
            CurrentPlayer.PlayerId,
            new MatchHistory { Matches = [new(new() { MatchId = "race", Outcome = outcome }, null)] }
        );
        OpenMatches.RequestOpenResults();
        TestServer.RunUntil(static () => OpenMatches.HasNoOpenMatch);
        Assert.Equal(
            (place, points, beaten),
            (
                SurvivalAwards.GetBestPlace(SurvivalRaceKind.Survival30),
                ProtectedData.Get(SaveKeys.PvpPoints),
                MatchRecords.GetOpponentsBeatenInSurvival()
            )
        );
        // Playing counts for achievements and for the daily quest whether the race was won or
        // lost.
        Assert.Equal(
            (1, 1),
            (
                AchievementManager.SurvivalMatchesPlayed,
                QuestManager.Instance.Daily.GetProgress((int)DailyQuest.FlyMatch)
            )
        );
        bool isWon = outcome == MatchOutcome.Won;
        // A win must bring between 2000 and 4000 gold. For a defeat, both ends of the range are 0,
        // so any gold at all fails.
        Assert.InRange(Rewards.GetOwnedAmount(RewardType.Gold) - gold, isWon ? 2000 : 0, isWon ? 4000 : 0);
        // A win also leaves an unclaimed reward and counts as a win of the current day, although
        // the race was joined days before.
        Assert.Equal((isWon, isWon ? 1 : 0), (UnclaimedRewards.EndPeriodsAndTake() != null, SurvivalPricing.WinsToday));
    }

    /// <summary>
    /// The server only knows the outcome, and the game itself first notices that the player has missed the wave limit.
    /// </summary>
    [Fact]
    public void Result_says_that_the_player_was_away_if_the_machine_slept_until_after_the_race()
    {
        using TestServer server = new();
        Fly(SurvivalRaceKind.Survival30);
        LevelManager.Instance.WaveNumber = 2;
        // Reaching exactly the required wave is enough to stay in the race. Only when the
        // requirement rises to 6 is the player, still in wave 2, out of it.
        SurvivalRace.Current!.State.RequiredWave = 2;
        World.RunFrame();
        Assert.False(SurvivalRace.Current.IsDefeated);
        SurvivalRace.Current.State.RequiredWave = 6;
        World.RunFrame();
        Assert.True(SurvivalRace.Current.IsDefeated);
        // The connection is made after the defeat, so the game must have noticed it without the
        // server. The stored outcome says no more than "lost", and the explanation has to come
        // from what the game remembers.
        server.Connect();
        server.Store(
            CurrentPlayer.PlayerId,
            new MatchHistory { Matches = [new(new() { MatchId = "race", Outcome = MatchOutcome.Lost }, null)] }
        );
        // The pattern is false both while the screen is missing and while its panel is still
        // hidden.
        TestServer.RunUntil(static () => GameObject.FindFirst<SurvivalResultScreen>() is { Panel.IsActive: true });
        SurvivalResultScreen result = GameObject.FindFirst<SurvivalResultScreen>()!;
        Assert.Equal(
            (Localizer.Localize("match_lost"), Localizer.Localize("match_was_away")),
            (result.TitleText.Value, result.OutcomeDescriptionText.Value)
        );
    }

    /// <summary>"Play again" leads from the result of a race to the hub, where the choice of races opens.</summary>
    [Fact]
    public void Choice_of_races_opens_by_itself_only_after_a_race()
    {
        using TestServer server = new();
        // Marks the welcome of the hub as seen, so that it cannot get in the way of the popup
        // under test.
        SaveData.SetInt(MatchHub.WelcomeKey, 1);
        server.Connect();
        // Set once, before the loop. The first visit to the hub has to use it up, or the choice of
        // races would open on the second visit as well.
        NextScreen.ShouldOpenSurvival = true;
        foreach (bool isAfterRace in (bool[])[true, false])
        {
            Scenes.Load(MatchHub.Scene);
            TestServer.Run(1);
            Assert.Equal(isAfterRace, SurvivalEntryPopup.HasInstance);
            // The check asks whether an instance exists, so the popup of the first pass must be
            // gone before the hub is loaded again. The run below gives it time to close.
            PopupManager.Instance.HideAllPopups();
            TestServer.Run(1);
        }
    }

    [Fact]
    public void Match_hub_updates_when_the_master_league_opens()
    {
        using TestServer server = new();
        DateTime now = server.Clock.UtcNow;
        // Moves to 17:30 on a Thursday that is 5 to 11 days ahead. The added 7 keeps the step
        // positive on every weekday: on a Saturday it is 7 + 4 - 6 = 5 days, on a Sunday 7 + 4 - 0
        // = 11.
        server.Clock.Move(now.Date.AddDays(7 + DayOfWeek.Thursday - now.DayOfWeek).AddHours(17.5) - now);
        server.Connect();
        TestServer.RunUntil(static () => RaceOfTheDay.GetName() != "");
        // Before the opening, the text begins with the name of the race.
        Assert.StartsWith(RaceOfTheDay.GetName(), RaceOfTheDay.GetNameWithTimeLeft());
        // At 18:30 the master league is open, and the text must no longer begin with that name.
        // The hub has to find this out without a new connection.
        server.Clock.Move(TimeSpan.FromHours(1));
        // The game asks at most once a minute.
        RunFrames(3600);
        TestServer.RunUntil(static () =>
            RaceOfTheDay.GetName() != ""
            && !RaceOfTheDay.GetNameWithTimeLeft().StartsWith(RaceOfTheDay.GetName(), StringComparison.Ordinal)
        );
    }

    [Fact]
    public void Waves_of_a_race_never_become_easier_and_end_up_as_hard_as_elsewhere()
    {
        EnemyAdjustments[] waves = [.. Enumerable.Range(1, 30).Select(SurvivalWaveSettings.GetSettings)];
        // OrderBy is stable, so waves with equal values keep their places and pass. A wave that is
        // easier than an earlier one changes the order and fails. The three values are checked
        // separately, because one could fall while another rises.
        Assert.Equal(waves.OrderBy(static wave => wave.FiredShotPercent), waves);
        Assert.Equal(waves.OrderBy(static wave => wave.BulletSpeedChange), waves);
        Assert.Equal(waves.OrderBy(static wave => wave.HealthChangePercent), waves);
        // The first wave fires a quarter of the usual shots. By wave 30, all shots are fired and
        // the health is unchanged, and since health rises in order, no earlier wave has more than
        // the usual health.
        Assert.Equal(
            (25, 100, 0),
            (waves[0].FiredShotPercent, waves[^1].FiredShotPercent, waves[^1].HealthChangePercent)
        );
    }
}
