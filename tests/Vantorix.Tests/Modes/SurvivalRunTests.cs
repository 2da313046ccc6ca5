using Vantorix.Server;

namespace Vantorix.Tests;

/// <summary>What a race gives and lends, and what it costs.</summary>
public sealed class SurvivalRunTests : IDisposable
{
    public void Dispose() => World.Reset();

    static void Begin()
    {
        TestProfile.Fresh();
        MGEncryptedData.OpenWithoutBoot();
        GameStart.Register();
        TypicalPlayers.Become(40);
    }

    static void TakeOff()
    {
        PvPLevelGenerator.Instance.CreateSurvivalLevelData();
        Scenes.Load(BattleMode.Survival.Scene);
        for (int frame = 0; frame < 600 && !(LevelManager.instanceExists && LevelManager.Instance.preloadCompleted); frame++)
            World.Tick();
        LevelManager.Instance.StartEndless();
        for (int frame = 0; frame < 30; frame++)
            World.Tick();
    }

    /// <summary>A race of two.</summary>
    static void Fly(PvPSurvivalType kind)
    {
        PvPSurvivalRoom room = new() { type = kind, roomId = "race", roomStatus = RoomStatus.PLAYING, dataLevel = SurvivalManager.DrawLevel(), users = [new() { id = "me", tId = 1 }, new() { id = "rival", tId = 2 }] };
        SurvivalManager.Enter(new() { you = "me", room = room }, SurvivalPrice.Free, isMaster: false);
        TestServer.RunUntil(static () => SurvivalManager.Current!.IsFlying);
    }

    /// <summary>In the other races all begin alike.</summary>
    [Theory]
    [InlineData(PvPSurvivalType.Survival30, 0, 1)]
    [InlineData(PvPSurvivalType.SurvivalSquad, 3, 3)]
    public void In_a_squad_ships_keep_what_they_have_learned(PvPSurvivalType kind, int before, int after)
    {
        Begin();
        DecodeData.Set(GAMESTATE.SHIP_UNLOCK_EVOLVE + 1, 3);
        SurvivalRun.GiveBack();
        Fly(kind);
        Assert.Equal(before, ItemManager.evolveLevel[0]);
        SurvivalRun.Current!.Take(new(SurvivalItem.Evolve, 1));
        Assert.Equal(after, ItemManager.evolveLevel[0]);
    }

    [Fact]
    public void A_ship_that_has_learned_more_in_a_race_forgets_nothing_for_a_smaller_gift()
    {
        Begin();
        Fly(PvPSurvivalType.Survival30);
        SurvivalRun.Current!.Take(new(SurvivalItem.Evolve, 3));
        SurvivalRun.Current!.Take(new(SurvivalItem.Evolve, 1));
        Assert.Equal(3, Player.Instance.evolveLevel);
    }

    [Fact]
    public void Whoever_outlives_all_waves_of_a_race_meets_the_later_ones_again()
    {
        Begin();
        PvPLevelGenerator.Instance.CreateSurvivalLevelData();
        Assert.Equal(PvPLevelGenerator.Instance.Levels[16], PvPLevelGenerator.Instance.Levels[47]);
    }

    /// <summary>It has just come from another battle.</summary>
    [Fact]
    public void No_squad_flies_along_in_a_race()
    {
        Begin();
        int[] crew = [.. PilotBook.Squads[0].Members];
        PilotManager.SetPilotUsing(crew[0]);
        PilotManager.SetCoPilotUsing(1, crew[1]);
        PilotManager.SetCoPilotUsing(2, crew[2]);
        PilotManager.SetSquadUnlock((int)PilotBook.Squads[0].Id, 1);
        ItemManager.isActivePilot = ItemManager.isActiveCoPilot1 = ItemManager.isActiveCoPilot2 = true;
        TakeOff();
        Assert.Equal(0, UIGameplay.instance!.pilotSquadActive);
    }

    /// <summary>What a ship can hold at home does not count there.</summary>
    [Fact]
    public void The_power_display_of_a_race_says_when_no_more_can_be_had()
    {
        Begin();
        TakeOff();
        for (int taken = 0; taken <= PlayerController.MaxPower; taken++)
        {
            SurvivalRun.Current!.Take(new(SurvivalItem.Power, 1));
            Assert.Equal(PlayerController.Instance.isMaxLevelBull, PowerController.Instance.mesh!.Value == "M");
        }
    }

    [Theory]
    [InlineData(2, 1.2f, 0)]
    [InlineData(3, 1, 2)]
    public void The_wings_that_a_race_lends_work_at_once(int wings, float damage, float longer)
    {
        Begin();
        TakeOff();
        PlayerController ship = PlayerController.Instance;
        SurvivalRun.Current!.Take(new(SurvivalItem.Super, 1));
        float usual = ship.timeSuperFinal;
        SurvivalRun.Current!.Take(new(SurvivalItem.Super, wings));
        Assert.Equal((damage, usual + longer), (ship.dmgSuperWing, ship.timeSuperFinal));
    }

    /// <summary>The server may be gone, and the race with it.</summary>
    [Fact]
    public void Whoever_leaves_a_race_that_he_hears_no_more_of_has_not_lost_it_yet()
    {
        Begin();
        Fly(PvPSurvivalType.Survival30);
        TestServer.RunUntil(static () => SurvivalManager.Current!.HasNoLine);
        SurvivalManager.Current!.AskToLeave();
        DialogConfirm.Instance.OnClickYes();
        TestShip.Run(1);
        Assert.Equal((false, 0), (Stakes.AllSettled, DecodeData.Get(GAMESTATE.PVP_POINT)));
    }

    static void SpendFreeRaces()
    {
        while (new SurvivalJoinCost().FreeTurnsLeft > 0)
            SurvivalJoinCost.IncreaseMatchCount("flown");
    }

    /// <summary>No server has to say so.</summary>
    [Fact]
    public void Whoever_leaves_before_he_has_taken_off_gets_back_at_once_what_he_has_paid()
    {
        Begin();
        SpendFreeRaces();
        (int crystals, int flown) = (Rewards.Owned(TypeRewardAll.CRYSTAL), SurvivalJoinCost.FlownToday);
        SurvivalManager.Enter(new() { you = "me", room = new() { roomId = "race", roomStatus = RoomStatus.PLAYING, beginTime = 60_000, dataLevel = SurvivalManager.DrawLevel() } }, new(Amount: 4), isMaster: false);
        TestServer.RunUntil(static () => !Stakes.AllSettled);
        Assert.Equal(crystals - 4, Rewards.Owned(TypeRewardAll.CRYSTAL));
        SurvivalManager.Current!.AskToLeave();
        Assert.Equal((true, crystals, flown), (Stakes.AllSettled, Rewards.Owned(TypeRewardAll.CRYSTAL), SurvivalJoinCost.FlownToday));
    }

    [Fact]
    public void Nobody_pays_on_a_new_day_what_he_has_chosen_on_the_last_one()
    {
        Begin();
        SpendFreeRaces();
        int crystals = Rewards.Owned(TypeRewardAll.CRYSTAL);
        ItemManager.WriteTimestamp("survivalDay2", TrustedTime.Instance.Now);
        SurvivalManager.Enter(new() { you = "me", room = new() { roomId = "race", roomStatus = RoomStatus.PLAYING, beginTime = 60_000, dataLevel = SurvivalManager.DrawLevel() } }, new(Amount: 4), isMaster: false);
        TestServer.RunUntil(static () => !Stakes.AllSettled);
        Assert.Equal((crystals, 1), (Rewards.Owned(TypeRewardAll.CRYSTAL), SurvivalJoinCost.FlownToday));
    }

    /// <summary>His machine slept while the race loaded, and the server has waited long enough.</summary>
    [Fact]
    public void Whoever_is_out_before_he_has_taken_off_gets_back_what_he_has_paid()
    {
        Begin();
        using TestServer server = new(5);
        server.Connect();
        SpendFreeRaces();
        int crystals = Rewards.Owned(TypeRewardAll.CRYSTAL);
        SurvivalManager.Join(PvPSurvivalType.Survival30, new(Amount: 4));
        TestServer.RunUntil(static () => !Stakes.AllSettled);
        GameRequests.AskClan(new LeavePvPSurvivalRequest { roomId = SurvivalManager.Current!.Room.roomId });
        TestServer.RunUntil(static () => SurvivalManager.Current!.Result != null);
        Assert.Equal((true, crystals), (Stakes.AllSettled, Rewards.Owned(TypeRewardAll.CRYSTAL)));
    }

    [Fact]
    public void What_is_lent_goes_back_and_what_is_found_stays()
    {
        Begin();
        MGEncryptedData.SetInt("SkinActive4", 2);
        DecodeData.Set(GAMESTATE.SHIP_UNLOCK_EVOLVE + 4, 1);
        ItemManager.UpdateData();
        SurvivalRun.GiveBack();
        object Chosen() => (ItemManager.SkinOf(4), ItemManager.evolveLevel[3], ItemManager.indexSuperWing, string.Join(' ', ItemManager.indexSkinDrone), ItemManager.isPVPSurvival);
        object before = Chosen();
        TakeOff();
        SurvivalRun run = SurvivalRun.Current!;
        Assert.Equal(0, PlayerController.Instance.typeBull);
        run.Take(new(SurvivalItem.Skin, 4, 3));
        Assert.Equal((3, 3), (PlayerController.Instance.typeBull, ItemManager.SkinOf(4)));
        foreach (SurvivalItemInfo gift in new SurvivalItemInfo[]
        {
            new(SurvivalItem.Evolve, 3), new(SurvivalItem.Super, 7), new(SurvivalItem.DroneSkin1, 2), new(SurvivalItem.Bomb), new(SurvivalItem.Shield), new(SurvivalItem.Card, 24),
            new(SurvivalItem.GoldRightGroup, 300), new(SurvivalItem.Crystal),
        })
            run.Take(gift);
        Assert.Equal((300, 1), (run.Gold, run.Crystals));
        Assert.NotEqual(before, Chosen());
        Scenes.Load("Home");
        World.Tick();
        Assert.Equal(before, Chosen());
    }

    /// <summary>Bullets, beams, seekers and drones alike.</summary>
    [Fact]
    public void The_damage_card_strengthens_all_that_strikes()
    {
        Begin();
        TakeOff();
        static float[] Strike() => [.. Enum.GetValues<DamageType>().Select(static kind => GameManager.ApplyDmgMults(100, kind))];
        float[] before = Strike();
        SurvivalRun.Current!.Take(new(SurvivalItem.Card, new CardInfo(CardType.DamageCard, CardLevel.Platinum).ToIntValue()));
        Assert.All(Strike().Zip(before), static hit => Assert.Equal(1.2f, hit.First / hit.Second, 1e-3f));
    }

    /// <summary>Enemies come back from where those of earlier waves went.</summary>
    [Fact]
    public void Cards_that_slow_enemies_and_their_shots_count_whenever_they_are_taken()
    {
        Begin();
        TakeOff();
        Enemy enemy = Pools.Spawn<Enemy>("EnemyNew", new(0, 4));
        World.Tick();
        foreach (CardType card in new[] { CardType.SlowBulletCard, CardType.SlowEnemyCard })
            SurvivalRun.Current!.Take(new(SurvivalItem.Card, new CardInfo(card, CardLevel.Platinum).ToIntValue()));
        Assert.Equal((0.07f, 0.07f), (enemy.speedSlowPer, enemy.eFly!.speedEnemySlow));
    }

    [Fact]
    public void Gold_that_a_boss_pays_in_flight_stands_in_the_result_though_the_ship_has_fallen()
    {
        Begin();
        TakeOff();
        Templates.Create("Bosses/Common/Whack").SetActive(true);
        MGWhackThemAll.instance!.AddScore(40, Vector2.Zero);
        int before = Rewards.Owned(TypeRewardAll.GOLD);
        GameManager.Instance.EndMatch(MatchOutcome.Lost);
        Assert.Equal(before + 40, Rewards.Owned(TypeRewardAll.GOLD));
        Assert.Equal([(TypeRewardAll.GOLD, 40)], EndRewards.FoundIn(GameManager.Instance));
    }

    /// <summary>As on every other result, what lies below only tells why it is so much.</summary>
    [Fact]
    public void Who_leaves_a_race_has_what_he_found_and_sees_it_doubled()
    {
        Begin();
        Fly(PvPSurvivalType.Survival30);
        SurvivalRun.Current!.Take(new(SurvivalItem.GoldRightGroup, 3000));
        int before = Wallet.gold;
        SurvivalManager.Current!.AskToLeave();
        DialogConfirm.Instance.OnClickYes();
        TestShip.Run(3);
        Assert.Equal(before + 6000, Wallet.gold);
        UISurvivalEndgame result = GameObject.FindFirst<UISurvivalEndgame>()!;
        Assert.Equal(("+6,000", Words.Say("match_lost")), (result.gold.Value, result.txtTitle.Value));
    }

    [Fact]
    public void Behind_the_result_of_a_race_its_battle_is_silent()
    {
        Begin();
        Fly(PvPSurvivalType.Survival30);
        SurvivalManager.Current!.AskToLeave();
        DialogConfirm.Instance.OnClickYes();
        TestShip.Run(3);
        int before = Audio.VoicesPlaying;
        SoundManager.Instance.PlaySoundFx("transform-end");
        Assert.Equal(before, Audio.VoicesPlaying);
    }

    /// <summary>While he flies himself they hide no enemy from him.</summary>
    [Fact]
    public void Whoever_only_watches_his_squad_reads_its_names_above_the_enemies()
    {
        Begin();
        Fly(PvPSurvivalType.SurvivalSquad);
        UISurvivalGame panel = GameObject.FindFirst<UISurvivalGame>()!;
        bool IsAboveEnemies() => SortingLayers.Index(panel.squad.GetInParent<Canvas>()!.SortingLayer) > SortingLayers.Index("Enemies");
        Assert.False(IsAboveEnemies());
        SurvivalManager.Current!.LoseShip();
        TestShip.Run(1);
        Assert.True(panel.watching.ActiveSelf && IsAboveEnemies());
    }

    /// <summary>What his squad still reaches is his, too. Nobody else has anything to wait for.</summary>
    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void Whose_line_is_cut_for_a_minute_stays_in_the_race_as_long_as_a_mate_flies(bool hasMate)
    {
        Begin();
        Fly(PvPSurvivalType.SurvivalSquad);
        SurvivalManager race = SurvivalManager.Current!;
        if (hasMate)
            race.Room.users.Add(new() { id = "mate", tId = race.Me!.tId });
        const int Minute = 60;
        race.clock.Excuse(-Minute);
        TestShip.Run(1);
        Assert.Equal((hasMate, !hasMate), (race.HasFallen, DialogConfirm.hasInstance && DialogConfirm.Instance.IsShowed));
    }

    /// <summary>The match event asks for opponents, whether they fly alone or in squads.</summary>
    [Theory]
    [InlineData(PvPSurvivalType.Survival30, 1, 5, 7)]
    [InlineData(PvPSurvivalType.SurvivalSquad, 4, 8, 4)]
    public void All_who_came_less_far_have_been_beaten(PvPSurvivalType kind, int squad, int flying, int beaten)
    {
        Begin();
        GAMESTATE.miniEventInfo = [new() { id = 1, type = (int)MiniEvent.PVP_CHAMPION, enable = true, endTime = DateTimeOffset.UtcNow.AddDays(2).ToUnixTimeMilliseconds() }];
        Fly(kind);
        SurvivalManager.Current!.Room.users.Clear();
        SurvivalManager.Current!.Room.users.AddRange(Enumerable.Range(0, 12).Select(i => new PvPSurvivalUser { id = i == 0 ? "me" : $"{i}", tId = 1 + i / squad, dead = i >= flying }));
        SurvivalManager.Current!.AskToLeave();
        DialogConfirm.Instance.OnClickYes();
        TestShip.Run(1);
        Assert.Equal(beaten, ItemManager.GetOPDefeatedSurvival());
    }

    /// <summary>The question still closes as the race ends, and can be answered until it is gone.</summary>
    [Fact]
    public void A_race_pays_once_however_often_its_player_says_that_he_leaves()
    {
        Begin();
        Fly(PvPSurvivalType.Survival30);
        for (int press = 0; press < 2; press++)
        {
            SurvivalManager.Current!.AskToLeave();
            DialogConfirm.Instance.OnClickYes();
        }
        TestShip.Run(3);
        Assert.Equal((SurvivalManager.Current!.Result!.Points, 1), (DecodeData.Get(GAMESTATE.PVP_POINT), AchievementManager.playPVPSurvival));
    }

    /// <summary>Everybody flies the same waves there.</summary>
    [Fact]
    public void Light_ships_of_a_race_are_as_strong_whatever_its_player_has_flown_before()
    {
        static float Strength(int before)
        {
            Begin();
            Rng.Seed(1);
            GameManager.levelScene = before;
            TakeOff();
            (Player.Instance.canDie, PlayerController.Instance.shootBanned) = (false, true);
            static Enemy? Light() => GameManager.aliveEnemies.Find(static enemy => enemy.isMiniWave);
            for (int second = 0; second < 30 && Light() == null; second++)
            {
                // Some always stay.
                foreach (Enemy enemy in GameManager.aliveEnemies.Skip(3).ToArray())
                    enemy.Kill();
                TestShip.Run(1);
            }
            return Light()!.maxHp;
        }
        Assert.Equal(Strength(1), Strength(100));
    }

    /// <summary>Only the server knows who has won. It would pay like a level of the campaign.</summary>
    [Fact]
    public void Who_has_flown_all_waves_of_a_race_has_not_won_by_that()
    {
        Begin();
        TakeOff();
        LevelManager waves = LevelManager.Instance;
        (waves.waveIndex, waves.nextWaveSpawned) = (waves.waveLength - 1, true);
        waves.SpawnNextWave();
        Assert.Equal(GameManager.State.Playing, GameManager.state);
    }

    [Fact]
    public void Each_gift_has_its_look_and_each_trap_its_hazard()
    {
        Begin();
        for (int wave = 0; wave < 40; wave++)
        {
            foreach (SurvivalItemInfo gift in new SurvivalItemManager(isMaster: wave % 2 == 1).Draw(wave))
            {
                GiftLook look = GiftLook.Of(gift);
                Assert.True(Sprite.Exists(look.Picture) && look.Words != LocalizationManager.missingTextString, $"{gift}: {look}");
            }
        }
        Assert.All(Enum.GetValues<TrapType>(), static trap => Assert.Contains(BattleTrap.All, known => known.Type == trap));
    }

    [Fact]
    public void Races_grow_dearer_by_one_crystal_and_begin_anew_the_next_day()
    {
        Begin();
        List<(int, int, bool)> prices = [];
        for (int race = 0; race < 7; race++)
        {
            SurvivalJoinCost cost = new();
            prices.Add((cost.GetBetAmount(), cost.GetSecondChoiceBet(), cost.IsSecondChoiceWatchVideo()));
            SurvivalJoinCost.IncreaseMatchCount($"{race}");
        }
        Assert.Equal([(0, 0, false), (0, 0, false), (0, 0, false), (1, 0, true), (2, 4000, false), (3, 8000, false), (4, 0, false)], prices);
        SurvivalJoinCost.GiveBack("6");
        SurvivalJoinCost.GiveBack("6");
        Assert.Equal(6, SurvivalJoinCost.FlownToday);
        ItemManager.WriteTimestamp("survivalDay2", TrustedTime.Instance.Now);
        Assert.Equal(2, new SurvivalJoinCost().FreeTurnsLeft);
    }

    /// <summary>Who leaves the waiting room, or whose race is called off, does not watch another one.</summary>
    [Fact]
    public void A_watched_video_is_good_for_one_race_that_is_flown()
    {
        Begin();
        _ = new SurvivalJoinCost();
        for (int race = 0; race < 3; race++)
            SurvivalJoinCost.IncreaseMatchCount($"{race}");
        SurvivalJoinCost.WatchVideo();
        for (int tried = 0; tried < 2; tried++)
        {
            Assert.Equal(0, new SurvivalJoinCost().GetBetAmount());
            SurvivalJoinCost.IncreaseMatchCount("called off");
            Assert.Equal(2, new SurvivalJoinCost().GetBetAmount());
            SurvivalJoinCost.GiveBack("called off");
        }
        SurvivalJoinCost.IncreaseMatchCount("flown");
        Assert.Equal(2, new SurvivalJoinCost().GetBetAmount());
    }

    /// <summary>The program ended in the middle of a race, and the player comes back days later. He had an hour of doubled wins then.</summary>
    [Theory]
    [InlineData(MatchOutcome.Won, 1, 200, 29)]
    [InlineData(MatchOutcome.Lost, 30, 4, 0)]
    public void A_race_counts_though_nobody_was_there_to_hear_of_its_end(MatchOutcome outcome, int place, int points, int beaten)
    {
        using TestServer server = new();
        Begin();
        server.Connect();
        GAMESTATE.miniEventInfo = [new() { id = 1, type = (int)MiniEvent.PVP_CHAMPION, enable = true, endTime = DateTimeOffset.UtcNow.AddDays(2).ToUnixTimeMilliseconds() }];
        int gold = Rewards.Owned(TypeRewardAll.GOLD);
        SurvivalResult.Race race = new(PvPSurvivalType.Survival30, IsMaster: false, IsDoubled: true, Teams: 30, Rivals: 29);
        Assert.True(Stakes.Take(new("race", ServerLink.Address, TrustedTime.Instance.UtcNow.AddDays(-3), 10, race: race)));
        server.Store(SyncGameManager.GetCurrentOrDeviceId(false), new MatchHistory { Matches = [new(new() { pvpId = "race", outcome = outcome }, null)] });
        Stakes.AskForOpenOnes();
        TestServer.RunUntil(static () => Stakes.AllSettled);
        Assert.Equal((place, points, beaten), (SurvivalAwards.BestOf(PvPSurvivalType.Survival30), DecodeData.Get(GAMESTATE.PVP_POINT), ItemManager.GetOPDefeatedSurvival()));
        Assert.Equal((1, 1), (AchievementManager.playPVPSurvival, NewQuestManager.instance.Daily.GetProgress(NewQuestManager.FlyMatch)));
        bool isWon = outcome == MatchOutcome.Won;
        Assert.InRange(Rewards.Owned(TypeRewardAll.GOLD) - gold, isWon ? 2000 : 0, isWon ? 4000 : 0);
        Assert.Equal((isWon, isWon ? 1 : 0), (EarnedBefore.Take() != null, SurvivalJoinCost.WonToday));
    }

    /// <summary>The server knows only how it came out for him, and his own game finds first that he has missed a limit.</summary>
    [Fact]
    public void Whose_machine_slept_until_after_the_race_reads_that_he_was_away()
    {
        using TestServer server = new();
        Begin();
        Fly(PvPSurvivalType.Survival30);
        SurvivalManager.Current!.Room.restrictWave = 6;
        server.Connect();
        server.Store(SyncGameManager.GetCurrentOrDeviceId(false), new MatchHistory { Matches = [new(new() { pvpId = "race", outcome = MatchOutcome.Lost }, null)] });
        TestServer.RunUntil(static () => GameObject.FindFirst<UISurvivalEndgame>() is { panel.Active: true });
        UISurvivalEndgame result = GameObject.FindFirst<UISurvivalEndgame>()!;
        Assert.Equal((Words.Say("match_lost"), Words.Say("match_was_away")), (result.txtTitle.Value, result.txtAbout.Value));
    }

    [Fact]
    public void Who_has_mistyped_the_number_of_a_squad_types_it_anew()
    {
        using TestServer server = new();
        Begin();
        SyncDataUtil.SetNameUser("Player");
        server.Connect();
        UiPlaySurvivalGame window = UiPlaySurvivalGame.Instance;
        window.Show(SquadWay.Join, isMaster: false);
        EnterWrong(window.inputText, "survival_squad_not_found");
        Assert.True(window.IsShowed);
    }

    [Fact]
    public void Who_has_mistyped_the_code_of_a_match_types_it_anew()
    {
        using TestServer server = new();
        Begin();
        SyncDataUtil.SetNameUser("Player");
        server.Connect();
        UIMatchTable.Open(isFriend: true);
        UIMatchTable.Instance.code.Offer();
        EnterWrong(UIMatchTable.Instance.code, "room_Unknown");
    }

    static void EnterWrong(InputField field, string refusal)
    {
        ScriptedInput hand = new();
        Input.Backend = hand;
        World.Tick();
        hand.Type("99");
        hand.Strike(Key.Enter);
        TestServer.RunUntil(() => ToastManager.instance.textToast.Value == Words.Say(refusal));
        TestServer.RunUntil(() => field.IsFocused);
        Input.Backend = null;
    }

    [Fact]
    public void Who_stays_hears_in_the_hub_of_matches_when_the_master_league_opens()
    {
        using TestServer server = new();
        Begin();
        DateTime now = server.Clock.UtcNow;
        server.Clock.Move(now.Date.AddDays(7 + DayOfWeek.Thursday - now.DayOfWeek).AddHours(17.5) - now);
        server.Connect();
        TestServer.RunUntil(static () => RaceOfTheDay.Name != "");
        Assert.StartsWith(RaceOfTheDay.Name, RaceOfTheDay.Note);
        server.Clock.Move(TimeSpan.FromHours(1));
        // Nobody asks more often than once a minute.
        for (int frame = 0; frame < 3600; frame++)
            World.Tick();
        TestServer.RunUntil(static () => RaceOfTheDay.Name != "" && !RaceOfTheDay.Note.StartsWith(RaceOfTheDay.Name, StringComparison.Ordinal));
    }

    /// <summary>Else it could be taken on each of them, or on none.</summary>
    [Fact]
    public void What_a_race_has_earned_today_follows_the_player_to_another_device()
    {
        Begin();
        foreach (PvPSurvivalType kind in Enum.GetValues<PvPSurvivalType>())
            SurvivalAwards.OfferBest(kind, 1);
        foreach (SurvivalAward award in SurvivalAwards.All.Where(static award => award.Place == 1))
            Assert.NotNull(SurvivalAwards.Claim(award));
        SyncData moved = SyncData.Parse(SyncDataUtil.GetAllPlayerPrefData().ToJson())!;
        Begin();
        SyncDataUtil.SetAllPlayerPrefData(moved, SetSyncDataSource.NONE);
        Assert.All(SurvivalAwards.All, static award => Assert.Equal((award, true, award.Place == 1), (award, award.IsReached, award.IsTaken)));
    }

    /// <summary>Where the server's day ends at noon, two kinds are open on the player's day, and the page shows one.</summary>
    [Fact]
    public void What_a_kind_of_race_has_earned_comes_when_the_next_one_is_looked_at()
    {
        Begin();
        SurvivalAwards.OfferBest(PvPSurvivalType.Survival30, 7);
        int crystals = Rewards.Owned(TypeRewardAll.CRYSTAL);
        UISurvivalPlayCost.Instance.Show(new(PvPSurvivalType.Survival100, DateTime.MaxValue, false, DateTime.MaxValue));
        Assert.Equal((crystals + 1, 0), (Rewards.Owned(TypeRewardAll.CRYSTAL), SurvivalAwards.WaitingToday));
    }

    [Fact]
    public void Each_award_of_a_day_makes_the_next_one_smaller_and_a_doubled_one_no_more_than_others()
    {
        Begin();
        int Fly(int place, bool isDoubled = false) => SurvivalPVPPointCalculator.GetRankPoint(PvPSurvivalType.Survival30, place, 10, false, isDoubled);
        Assert.Equal([100, 75, 56], [Fly(1), Fly(1), Fly(1)]);
        SurvivalPVPPointCalculator.Reset();
        Assert.Equal([200, 150, 56], [Fly(1, true), Fly(1, true), Fly(1)]);
        Assert.Equal([100, 50, 50, 35, 2], new[] { 1, 2, 6, 7, 100 }.Select(static place => SurvivalPVPPointCalculator.CalRankPoint(PvPSurvivalType.Survival100, place)));
    }
}
