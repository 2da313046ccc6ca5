using Vantorix.Server;

namespace Vantorix.Tests;

/// <summary>The gifts and lent items of survival races, and their prices.</summary>
public sealed class SurvivalRaceTests : GameTest
{
    static void Begin()
    {
        TestProfile.CreatePlayer();
        TypicalPlayers.SetUpPlayer(40);
    }

    static void TakeOff()
    {
        MatchLevelGenerator.Instance.CreateSurvivalWaves();
        Scenes.Load(BattleMode.Survival.Scene);
        RunUntil(static () => LevelManager.HasInstance && LevelManager.Instance.AreWavesLoaded);
        LevelManager.Instance.StartEndless();
        RunFrames(30);
    }

    /// <summary>Starts the event that counts defeated opponents.</summary>
    static void StartMatchEvent() => TestEvents.Start(days: 3, MiniEvent.Matches);

    /// <summary>Starts a race against one opponent.</summary>
    static void Fly(SurvivalRaceKind kind)
    {
        SurvivalRaceState room = new()
        {
            Kind = kind,
            Id = "race",
            Phase = SurvivalRacePhase.Playing,
            WavesJson = SurvivalRace.CreateLevelData(),
            Racers = [new() { PlayerId = "me", SquadId = 1 }, new() { PlayerId = "rival", SquadId = 2 }],
        };
        SurvivalRace.OpenWaitingRoom(new() { OwnId = "me", Race = room }, SurvivalPrice.Free, isMasterLeague: false);
        TestServer.RunUntil(static () => SurvivalRace.Current!.IsFlying);
    }

    /// <summary>In all other races, every ship starts without an evolve level.</summary>
    [Theory]
    [InlineData(SurvivalRaceKind.Survival30, 0, 1)]
    [InlineData(SurvivalRaceKind.SurvivalSquad, 3, 3)]
    public void Ships_use_their_own_evolve_level_only_in_squad_races(SurvivalRaceKind kind, int before, int after)
    {
        Begin();
        ProtectedData.Set(SaveKeys.ShipEvolveStage + 1, 3);
        SurvivalGifts.RestoreOwnEquipment();
        Fly(kind);
        Assert.Equal(before, BattleEquipment.EvolveStages[1]);
        SurvivalGifts.Current!.TakeGift(new(SurvivalGiftType.Evolve) { EvolveStage = 1 });
        Assert.Equal(after, BattleEquipment.EvolveStages[1]);
        Scenes.Load("Home");
        World.RunFrame();
        Assert.Equal(3, BattleEquipment.EvolveStages[1]);
    }

    [Fact]
    public void Evolve_gift_never_lowers_the_evolve_level_of_a_ship_in_a_race()
    {
        Begin();
        Fly(SurvivalRaceKind.Survival30);
        SurvivalGifts.Current!.TakeGift(new(SurvivalGiftType.Evolve) { EvolveStage = 3 });
        SurvivalGifts.Current!.TakeGift(new(SurvivalGiftType.Evolve) { EvolveStage = 1 });
        Assert.Equal(3, PlayerShip.Instance.EvolveStage);
    }

    [Fact]
    public void Later_waves_of_a_race_repeat_after_the_last_one()
    {
        Begin();
        MatchLevelGenerator.Instance.CreateSurvivalWaves();
        Assert.Equal(MatchLevelGenerator.Instance.Waves[16], MatchLevelGenerator.Instance.Waves[47]);
    }

    /// <summary>The pilots have just taken part in another battle.</summary>
    [Fact]
    public void No_pilot_squad_is_active_in_a_race()
    {
        Begin();
        int[] crew = [.. PilotBook.Squads[0].Members];
        PilotManager.SetCaptain(crew[0]);
        PilotManager.SetCoPilot(1, crew[1]);
        PilotManager.SetCoPilot(2, crew[2]);
        PilotManager.SetSquadUnlocked((int)PilotBook.Squads[0].Id, true);
        BattleEquipment.IsCaptainActive = BattleEquipment.IsCoPilot1Active = BattleEquipment.IsCoPilot2Active = true;
        TakeOff();
        Assert.Equal(0, BattleScreen.Instance!.ActivePilotSquad);
    }

    /// <summary>The ship's usual maximum does not apply there.</summary>
    [Fact]
    public void Power_display_of_a_race_shows_the_maximum_exactly_when_it_is_reached()
    {
        Begin();
        TakeOff();
        for (int taken = 0; taken <= WeaponPower.MaxLevel; taken++)
        {
            SurvivalGifts.Current!.TakeGift(new(SurvivalGiftType.Power));
            Assert.Equal(PlayerController.Instance.Power.IsAtCap, PowerDisplay.Instance.LevelText!.Value == "M");
        }
    }

    [Theory]
    [InlineData(2, 1.2f, 0)]
    [InlineData(3, 1, 2)]
    public void Wings_lent_in_a_race_take_effect_at_once(int wings, float damage, float longer)
    {
        Begin();
        TakeOff();
        PlayerController ship = PlayerController.Instance;
        SurvivalGifts.Current!.TakeGift(new(SurvivalGiftType.SuperWing) { Wing = 1 });
        float usual = ship.SuperMode.SecondsBeforeClosing;
        SurvivalGifts.Current!.TakeGift(new(SurvivalGiftType.SuperWing) { Wing = wings });
        Assert.Equal((damage, usual + longer), (ship.SuperMode.WingDamageFactor, ship.SuperMode.SecondsBeforeClosing));
    }

    /// <summary>The server may be down, and the race gone with it.</summary>
    [Fact]
    public void Leaving_a_race_without_a_connection_does_not_yet_count_as_a_defeat()
    {
        Begin();
        Fly(SurvivalRaceKind.Survival30);
        TestServer.RunUntil(static () => SurvivalRace.Current!.IsConnectionInterrupted);
        SurvivalRace.Current!.AskToLeave();
        ConfirmPopup.Instance.ClickYes();
        Run(1);
        Assert.Equal((false, 0), (OpenMatches.HasNoOpenMatch, ProtectedData.Get(SaveKeys.PvpPoints)));
    }

    [Fact]
    public void Players_who_enter_together_appear_one_after_the_other()
    {
        Begin();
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
        Run(2);
        race.Racers.AddRange([new(), new(), new()]);
        Text count = GameObject.FindFirst<SurvivalWaitingRoomScreen>()!.PlayerCountText;
        HashSet<string> shown = [];
        for (int frame = 0; frame < 60; frame++)
        {
            World.RunFrame();
            shown.Add(count.Value);
        }
        Assert.Equal(["2/30", "3/30", "4/30"], shown);
    }

    static void SpendFreeRaces()
    {
        while (SurvivalPricing.GetForToday().FreeRacesLeft > 0)
            SurvivalPricing.CountRace("flown");
    }

    static void BeginNextDay()
    {
        PlayerValues.WriteTimestamp("survivalDay2", TrustedTime.Instance.Now);
        SurvivalPricing.BeginDayIfDue();
    }

    /// <summary>Joins a race that is loading, and pays for it.</summary>
    static void LoadRaceFor4Crystals()
    {
        SurvivalRace.OpenWaitingRoom(
            new()
            {
                OwnId = "me",
                Race = new()
                {
                    Id = "race",
                    Phase = SurvivalRacePhase.Playing,
                    BattleLoadTime = 60_000,
                    WavesJson = SurvivalRace.CreateLevelData(),
                },
            },
            new(Amount: 4),
            isMasterLeague: false
        );
        TestServer.RunUntil(static () => !OpenMatches.HasNoOpenMatch);
    }

    /// <summary>This does not need the server.</summary>
    [Fact]
    public void Leaving_a_race_before_its_start_refunds_the_price_at_once()
    {
        Begin();
        SpendFreeRaces();
        int crystals = Rewards.GetOwnedAmount(RewardType.Crystal);
        int flown = SurvivalPricing.RacesToday;
        LoadRaceFor4Crystals();
        Assert.Equal(crystals - 4, Rewards.GetOwnedAmount(RewardType.Crystal));
        SurvivalRace.Current!.AskToLeave();
        Assert.Equal(
            (true, crystals, flown),
            (OpenMatches.HasNoOpenMatch, Rewards.GetOwnedAmount(RewardType.Crystal), SurvivalPricing.RacesToday)
        );
    }

    [Fact]
    public void Race_that_starts_on_a_new_day_is_free_even_if_a_price_was_accepted_the_day_before()
    {
        Begin();
        SpendFreeRaces();
        int crystals = Rewards.GetOwnedAmount(RewardType.Crystal);
        PlayerValues.WriteTimestamp("survivalDay2", TrustedTime.Instance.Now);
        LoadRaceFor4Crystals();
        Assert.Equal((crystals, 1), (Rewards.GetOwnedAmount(RewardType.Crystal), SurvivalPricing.RacesToday));
    }

    /// <summary>The player's machine slept while the race was loading, and the server has stopped waiting.</summary>
    [Fact]
    public void Player_who_is_out_of_a_race_before_its_start_gets_the_price_back()
    {
        Begin();
        // Without a connection, nobody can join. This does not prevent the next attempt.
        SurvivalRace.Join(SurvivalRaceKind.Survival30, SurvivalPrice.Free);
        TestServer.RunUntil(static () =>
            ToastManager.Instance.MessageText.Value == Localizer.Localize("msg_check_internet")
        );
        using TestServer server = new(5);
        server.Connect();
        SpendFreeRaces();
        int crystals = Rewards.GetOwnedAmount(RewardType.Crystal);
        SurvivalRace.Join(SurvivalRaceKind.Survival30, new(Amount: 4));
        TestServer.RunUntil(static () => !OpenMatches.HasNoOpenMatch);
        ClanRequests.Send(new LeaveSurvivalRaceRequest { RaceId = SurvivalRace.Current!.State.Id });
        TestServer.RunUntil(static () => SurvivalRace.Current!.Result != null);
        Assert.Equal((true, crystals), (OpenMatches.HasNoOpenMatch, Rewards.GetOwnedAmount(RewardType.Crystal)));
    }

    [Fact]
    public void Lent_items_are_returned_after_a_race_and_found_gold_and_crystals_are_kept()
    {
        Begin();
        EquippedLooks.SetSkin(4, 2);
        ProtectedData.Set(SaveKeys.ShipEvolveStage + 4, 1);
        SessionStart.RefreshCachedValues();
        SurvivalGifts.RestoreOwnEquipment();
        object Chosen() =>
            (
                BattleSkins.GetSkin(4),
                BattleEquipment.EvolveStages[4],
                BattleEquipment.Wing,
                string.Join(' ', BattleEquipment.DroneSkins)
            );
        object before = Chosen();
        TakeOff();
        SurvivalGifts run = SurvivalGifts.Current!;
        Assert.Equal(1, PlayerController.Instance.CurrentShip);
        run.TakeGift(new(SurvivalGiftType.Skin) { Ship = 4, Skin = 3 });
        Assert.Equal((4, 3), (PlayerController.Instance.CurrentShip, BattleSkins.GetSkin(4)));
        foreach (
            SurvivalGift gift in new SurvivalGift[]
            {
                new(SurvivalGiftType.Evolve) { EvolveStage = 3 },
                new(SurvivalGiftType.SuperWing) { Wing = 7 },
                new(SurvivalGiftType.DroneWithSkin) { Drone = 2 },
                new(SurvivalGiftType.Bomb),
                new(SurvivalGiftType.Shield),
                new(SurvivalGiftType.Card) { Card = new(SurvivalCardType.Damage, SurvivalCardLevel.Platinum) },
                new(SurvivalGiftType.Gold) { Amount = 300 },
                new(SurvivalGiftType.Crystal),
            }
        )
            run.TakeGift(gift);
        Assert.Equal((300, 1), (run.Gold, run.Crystals));
        Assert.NotEqual(before, Chosen());
        Scenes.Load("Home");
        World.RunFrame();
        Assert.Equal(before, Chosen());
    }

    [Fact]
    public void Gifts_of_the_next_wave_replace_those_that_were_not_taken()
    {
        Begin();
        TakeOff();
        for (int wave = 2; wave <= 3; wave++)
        {
            Run(2);
            SurvivalGifts.Current!.OfferGifts(wave);
            Run(1.5f);
            Assert.Equal(3, Battlefield.Pickups.OfType<SurvivalGiftPickup>().Count());
        }
    }

    [Fact]
    public void Gifts_disappear_when_the_race_is_over_although_the_ship_still_flies()
    {
        Begin();
        Fly(SurvivalRaceKind.Survival30);
        SurvivalGifts.Current!.OfferGifts(2);
        Run(1.5f);
        Assert.NotEmpty(SurvivalGifts.Current.OfferedPickups);
        SurvivalRace.Current!.AskToLeave();
        ConfirmPopup.Instance.ClickYes();
        Run(1);
        Assert.Equal((false, 0), (PlayerShip.Instance.IsDead, SurvivalGifts.Current!.OfferedPickups.Count));
    }

    /// <summary>Bullets, beams, homing missiles and drones.</summary>
    [Fact]
    public void Damage_card_increases_every_type_of_damage()
    {
        Begin();
        TakeOff();
        static float[] Strike() =>
            [.. Enum.GetValues<DamageType>().Select(static kind => HitDamage.ApplyBonuses(100, kind))];
        float[] before = Strike();
        SurvivalGifts.Current!.TakeGift(
            new(SurvivalGiftType.Card) { Card = new(SurvivalCardType.Damage, SurvivalCardLevel.Platinum) }
        );
        Assert.All(Strike().Zip(before), static hit => Assert.Equal(1.2f, hit.First / hit.Second, 1e-3f));
    }

    /// <summary>Enemies are pooled, so most of them already existed before the card was taken.</summary>
    [Fact]
    public void Slowing_cards_also_affect_enemies_that_already_exist()
    {
        Begin();
        TakeOff();
        Enemy enemy = Pools.Spawn<Enemy>("Enemies/WaveEnemy", new(0, 4));
        World.RunFrame();
        foreach (SurvivalCardType card in new[] { SurvivalCardType.SlowBullets, SurvivalCardType.SlowEnemies })
            SurvivalGifts.Current!.TakeGift(
                new(SurvivalGiftType.Card) { Card = new(card, SurvivalCardLevel.Platinum) }
            );
        Assert.Equal((0.07f, 0.07f), (SlowdownTalents.TotalBulletSlowdown, SlowdownTalents.TotalJumpSlowdown));
    }

    [Fact]
    public void Gold_from_a_boss_is_paid_and_listed_in_the_result_even_if_the_ship_is_lost()
    {
        Begin();
        TakeOff();
        Templates.Create("Bosses/Common/Whack").SetActive(true);
        WhackGame.Instance!.AddScore(40, Vector2.Zero);
        int before = Rewards.GetOwnedAmount(RewardType.Gold);
        MatchBattleEnd.EndBattle(MatchOutcome.Lost);
        Assert.Equal(before + 40, Rewards.GetOwnedAmount(RewardType.Gold));
        Assert.Equal([(RewardType.Gold, 40)], BattleEndRewards.GetFoundRewards(BattleManager.Instance));
    }

    /// <summary>As in every other result, this is the final amount. The text below only explains it.</summary>
    [Fact]
    public void Leaving_a_race_pays_the_collected_gold_and_shows_it_doubled()
    {
        Begin();
        Fly(SurvivalRaceKind.Survival30);
        SurvivalGifts.Current!.TakeGift(new(SurvivalGiftType.Gold) { Amount = 3000 });
        int before = Wallet.Gold;
        SurvivalRace.Current!.AskToLeave();
        ConfirmPopup.Instance.ClickYes();
        Run(3);
        Assert.Equal(before + 6000, Wallet.Gold);
        SurvivalResultScreen result = GameObject.FindFirst<SurvivalResultScreen>()!;
        Assert.Equal(("+6,000", Localizer.Localize("match_lost")), (result.GoldText.Value, result.TitleText.Value));
    }

    [Fact]
    public void Battle_is_silent_behind_the_result_of_a_race()
    {
        Begin();
        Fly(SurvivalRaceKind.Survival30);
        SurvivalRace.Current!.AskToLeave();
        ConfirmPopup.Instance.ClickYes();
        Run(3);
        int before = Audio.PlayingVoiceCount;
        SoundManager.Instance.PlayEffect("transform-end");
        Assert.Equal(before, Audio.PlayingVoiceCount);
    }

    /// <summary>While the player is flying, the names must not cover any enemies.</summary>
    [Fact]
    public void Names_of_the_squad_are_above_the_enemies_only_while_the_player_watches()
    {
        Begin();
        Fly(SurvivalRaceKind.SurvivalSquad);
        SurvivalHud panel = GameObject.FindFirst<SurvivalHud>()!;
        bool IsAboveEnemies() =>
            SortingLayers.IndexOf(panel.SquadList.GetInParent<Canvas>()!.SortingLayer)
            > SortingLayers.IndexOf("Enemies");
        Assert.False(IsAboveEnemies());
        SurvivalRace.Current!.LoseShip();
        Run(1);
        Assert.True(panel.WatchingNotice.IsActiveSelf && IsAboveEnemies());
    }

    /// <summary>
    /// The place that the squad reaches counts for all members. Without a squad, there is nothing to wait for.
    /// </summary>
    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void After_a_minute_offline_the_player_stays_in_the_race_only_while_a_squad_member_flies(bool hasMate)
    {
        Begin();
        Fly(SurvivalRaceKind.SurvivalSquad);
        SurvivalRace race = SurvivalRace.Current!;
        if (hasMate)
            race.State.Racers.Add(new() { PlayerId = "mate", SquadId = race.Me!.SquadId });
        const int Minute = 60;
        race.Clock.IgnoreStandstill(-Minute);
        Run(1);
        Assert.Equal((hasMate, !hasMate), (race.IsDefeated, ConfirmPopup.HasInstance && ConfirmPopup.Instance.IsShown));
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
        Begin();
        StartMatchEvent();
        Fly(kind);
        SurvivalRace.Current!.State.Racers.Clear();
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
        SurvivalRace.Current!.AskToLeave();
        ConfirmPopup.Instance.ClickYes();
        Run(1);
        Assert.Equal(beaten, MatchRecords.GetOpponentsBeatenInSurvival());
    }

    /// <summary>The confirmation is still closing while the race ends, and can be clicked until it is gone.</summary>
    [Fact]
    public void Confirming_twice_to_leave_a_race_pays_only_once()
    {
        Begin();
        Fly(SurvivalRaceKind.Survival30);
        for (int press = 0; press < 2; press++)
        {
            SurvivalRace.Current!.AskToLeave();
            ConfirmPopup.Instance.ClickYes();
        }
        Run(3);
        Assert.Equal(
            (SurvivalRace.Current!.Result!.Points, 1),
            (ProtectedData.Get(SaveKeys.PvpPoints), AchievementManager.SurvivalMatchesPlayed)
        );
    }

    /// <summary>All players of a race get the same waves.</summary>
    [Fact]
    public void Health_of_small_crossing_enemies_in_a_race_does_not_depend_on_the_last_campaign_level()
    {
        static float Strength(int before)
        {
            Begin();
            GameRandom.Seed(1);
            CurrentBattle.Level = before;
            TakeOff();
            PlayerShip.Instance.CanDie = false;
            PlayerController.Instance.FiringBan.IsDisabledByBoss = true;
            static Enemy? Light() => Battlefield.Enemies.Find(static enemy => enemy.IsInExtraWave);
            for (int second = 0; second < 30 && Light() == null; second++)
            {
                // Keep a few alive. The small enemies come while only few others are left.
                foreach (Enemy enemy in Battlefield.Enemies.Skip(3).ToArray())
                    enemy.Kill();
                Run(1);
            }
            return Light()!.MaxHealth;
        }
        Assert.Equal(Strength(1), Strength(100));
    }

    /// <summary>Only the server knows who has won. A win here would be paid like a campaign level.</summary>
    [Fact]
    public void Finishing_all_waves_of_a_race_does_not_win_it()
    {
        Begin();
        TakeOff();
        LevelManager waves = LevelManager.Instance;
        waves.WaveIndex = waves.WaveCount - 1;
        waves.HasWaveStarted = true;
        waves.FinishWave();
        Assert.Equal(BattleState.Playing, BattleManager.State);
    }

    [Fact]
    public void Every_gift_has_an_icon_and_a_text_and_every_trap_type_is_defined()
    {
        Begin();
        for (int wave = 1; wave <= 40; wave++)
        {
            foreach (SurvivalGift gift in new SurvivalGiftLottery(isMasterLeague: wave % 2 == 1).PickGifts(wave))
            {
                GiftLook look = GiftLook.Of(gift);
                Assert.True(
                    Sprite.Exists(look.Picture) && look.Label != LocalizationManager.MissingText,
                    $"{gift}: {look}"
                );
            }
        }
        Assert.All(
            Enum.GetValues<TrapType>(),
            static trap => Assert.Contains(BattleTrap.All, known => known.Type == trap)
        );
    }

    [Fact]
    public void Each_race_costs_one_crystal_more_than_the_last_one_until_the_next_day()
    {
        Begin();
        List<(int, int, bool)> prices = [];
        for (int race = 0; race < 7; race++)
        {
            SurvivalPricing cost = SurvivalPricing.GetForToday();
            prices.Add((cost.GetCrystalPrice(), cost.GetGoldPrice(), cost.CanTakeFreeReward()));
            SurvivalPricing.CountRace($"{race}");
        }
        Assert.Equal(
            [
                (0, 0, false),
                (0, 0, false),
                (0, 0, false),
                (1, 0, true),
                (2, 4000, false),
                (3, 8000, false),
                (4, 0, false),
            ],
            prices
        );
        SurvivalPricing.RefundRace("6");
        SurvivalPricing.RefundRace("6");
        Assert.Equal(6, SurvivalPricing.RacesToday);
        SurvivalPricing.CountWin();
        SurvivalRecords.CrystalsToday = 10;
        BeginNextDay();
        Assert.Equal(
            (2, 0, 0),
            (SurvivalPricing.GetForToday().FreeRacesLeft, SurvivalPricing.WinsToday, SurvivalRecords.CrystalsToday)
        );
    }

    /// <summary>
    /// Players who leave the waiting room, or whose race is called off, do not have to watch another one.
    /// </summary>
    [Fact]
    public void Watched_video_pays_for_one_race_that_really_starts()
    {
        Begin();
        SurvivalPricing.GetForToday();
        for (int race = 0; race < 3; race++)
            SurvivalPricing.CountRace($"{race}");
        SurvivalPricing.MakeNextRaceFree();
        for (int tried = 0; tried < 2; tried++)
        {
            Assert.Equal(0, SurvivalPricing.GetForToday().GetCrystalPrice());
            SurvivalPricing.CountRace("called off");
            Assert.Equal(2, SurvivalPricing.GetForToday().GetCrystalPrice());
            SurvivalPricing.RefundRace("called off");
        }
        SurvivalPricing.CountRace("flown");
        Assert.Equal(2, SurvivalPricing.GetForToday().GetCrystalPrice());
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
        Begin();
        server.Connect();
        StartMatchEvent();
        int gold = Rewards.GetOwnedAmount(RewardType.Gold);
        SurvivalResult.RaceTerms race = new(
            SurvivalRaceKind.Survival30,
            IsInMasterLeague: false,
            IsDoubled: true,
            SquadCount: 30,
            OpponentCount: 29
        );
        Assert.True(
            OpenMatches.TryPayAndAdd(
                new("race", ServerLink.Address, TrustedTime.Instance.UtcNow.AddDays(-3), 10, Race: race)
            )
        );
        server.Store(
            ProgressSync.GetPlayerId(),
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
        Assert.Equal(
            (1, 1),
            (
                AchievementManager.SurvivalMatchesPlayed,
                QuestManager.Instance.Daily.GetProgress((int)DailyQuest.FlyMatch)
            )
        );
        bool isWon = outcome == MatchOutcome.Won;
        Assert.InRange(Rewards.GetOwnedAmount(RewardType.Gold) - gold, isWon ? 2000 : 0, isWon ? 4000 : 0);
        Assert.Equal((isWon, isWon ? 1 : 0), (UnclaimedRewards.EndPeriodsAndTake() != null, SurvivalPricing.WinsToday));
    }

    /// <summary>
    /// The server only knows the outcome, and the game itself first notices that the player has missed the wave limit.
    /// </summary>
    [Fact]
    public void Result_says_that_the_player_was_away_if_the_machine_slept_until_after_the_race()
    {
        using TestServer server = new();
        Begin();
        Fly(SurvivalRaceKind.Survival30);
        LevelManager.Instance.WaveNumber = 2;
        SurvivalRace.Current!.State.RequiredWave = 2;
        World.RunFrame();
        Assert.False(SurvivalRace.Current.IsDefeated);
        SurvivalRace.Current.State.RequiredWave = 6;
        World.RunFrame();
        Assert.True(SurvivalRace.Current.IsDefeated);
        server.Connect();
        server.Store(
            ProgressSync.GetPlayerId(),
            new MatchHistory { Matches = [new(new() { MatchId = "race", Outcome = MatchOutcome.Lost }, null)] }
        );
        TestServer.RunUntil(static () => GameObject.FindFirst<SurvivalResultScreen>() is { Panel.IsActive: true });
        SurvivalResultScreen result = GameObject.FindFirst<SurvivalResultScreen>()!;
        Assert.Equal(
            (Localizer.Localize("match_lost"), Localizer.Localize("match_was_away")),
            (result.TitleText.Value, result.OutcomeDescriptionText.Value)
        );
    }

    [Fact]
    public void Input_field_for_the_squad_number_is_focused_again_after_a_wrong_number()
    {
        using TestServer server = new();
        Begin();
        ProgressStore.SetPlayerName("Player");
        server.Connect();
        SquadEntryPopup window = SquadEntryPopup.Instance;
        window.Show(SquadEntry.Join, isMasterLeague: false);
        EnterInvalidCode(window.SquadNumberInput, "survival_squad_not_found");
        Assert.True(window.IsShown);
    }

    [Fact]
    public void Input_field_for_the_match_code_is_focused_again_after_a_wrong_code()
    {
        using TestServer server = new();
        Begin();
        ProgressStore.SetPlayerName("Player");
        server.Connect();
        MatchSetupPopup.Open(withFriends: true);
        MatchSetupPopup.Instance.CodeInput.Focus();
        EnterInvalidCode(MatchSetupPopup.Instance.CodeInput, "match_room_NotFound");
    }

    [Fact]
    public void Squad_can_start_its_race_after_a_failed_attempt()
    {
        using TestServer server = new();
        Begin();
        server.Connect();
        SquadLobbyScreen.EnterSquad(SquadEntry.Create, 0, SurvivalPrice.Free, isMasterLeague: false, static () => { });
        TestServer.RunUntil(static () => GameObject.FindFirst<SquadLobbyScreen>() is { MemberCountText.Value: "1/4" });
        SquadLobbyScreen lobby = GameObject.FindFirst<SquadLobbyScreen>()!;
        int squad = int.Parse(lobby.SquadNumberText.Value);
        server.AskClan("berta", new JoinSquadRequest { Name = "Berta", SquadId = squad });
        TestServer.RunUntil(() => lobby.MemberCountText.Value == "2/4");
        ServerLink.Close();
        lobby.StartButton.Click();
        TestServer.RunUntil(static () => ConfirmPopup.HasInstance);
        ConfirmPopup.Instance.Hide();
        server.Connect();
        lobby.StartButton.Click();
        TestServer.RunUntil(static () => Scenes.ActiveName == SurvivalRace.WaitingRoomScene);
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void Again_after_a_squad_race_brings_the_same_players_into_the_same_league(bool isMasterLeague)
    {
        const int Squad = 4711;
        using TestServer server = new();
        Begin();
        ProgressStore.SetPlayerName("Player");
        server.Connect();
        SurvivalRace.OpenWaitingRoom(
            new()
            {
                OwnId = "me",
                Race = new() { WavesJson = SurvivalRace.CreateLevelData() },
            },
            SurvivalPrice.Free,
            isMasterLeague,
            Squad
        );
        new GameObject("Result").Add<SurvivalResultScreen>().ClickRematch();
        TestServer.Run(0.5f);
        SquadEntryPopup.Instance.PayRow.FreeButton.Click();
        TestServer.RunUntil(static () => GameObject.FindFirst<SquadLobbyScreen>() is { MemberCountText.Value: "1/4" });
        server.AskClan("berta", new CreateSquadRequest { Name = "Berta", SquadId = Squad });
        SquadLobbyScreen lobby = GameObject.FindFirst<SquadLobbyScreen>()!;
        TestServer.RunUntil(() => lobby.MemberCountText.Value == "2/4");
        lobby.StartButton.Click();
        TestServer.RunUntil(static () =>
            SurvivalRace.Current?.State.Racers.Exists(static racer => racer.Name == "Berta") == true
        );
        Assert.Equal(isMasterLeague, SurvivalRace.Current!.IsInMasterLeague);
    }

    static void EnterInvalidCode(InputField field, string refusal)
    {
        ScriptedInput hand = new();
        Input.Source = hand;
        World.RunFrame();
        hand.Type("99");
        hand.PressKey(Key.Enter);
        TestServer.RunUntil(() => ToastManager.Instance.MessageText.Value == Localizer.Localize(refusal));
        TestServer.RunUntil(() => field.IsFocused);
    }

    /// <summary>"Play again" leads from the result of a race to the hub, where the choice of races opens.</summary>
    [Fact]
    public void Choice_of_races_opens_by_itself_only_after_a_race()
    {
        using TestServer server = new();
        Begin();
        SaveData.SetInt(MatchHub.WelcomeKey, 1);
        server.Connect();
        NextScreen.ShouldOpenSurvival = true;
        foreach (bool isAfterRace in (bool[])[true, false])
        {
            Scenes.Load(MatchHub.Scene);
            TestServer.Run(1);
            Assert.Equal(isAfterRace, SurvivalEntryPopup.HasInstance);
            PopupManager.Instance.HideAllPopups();
            TestServer.Run(1);
        }
    }

    [Fact]
    public void Match_hub_updates_when_the_master_league_opens()
    {
        using TestServer server = new();
        Begin();
        DateTime now = server.Clock.UtcNow;
        server.Clock.Move(now.Date.AddDays(7 + DayOfWeek.Thursday - now.DayOfWeek).AddHours(17.5) - now);
        server.Connect();
        TestServer.RunUntil(static () => RaceOfTheDay.GetName() != "");
        Assert.StartsWith(RaceOfTheDay.GetName(), RaceOfTheDay.GetNameWithTimeLeft());
        server.Clock.Move(TimeSpan.FromHours(1));
        // The game asks at most once a minute.
        RunFrames(3600);
        TestServer.RunUntil(static () =>
            RaceOfTheDay.GetName() != ""
            && !RaceOfTheDay.GetNameWithTimeLeft().StartsWith(RaceOfTheDay.GetName(), StringComparison.Ordinal)
        );
    }

    /// <summary>Otherwise, it could be claimed on every device, or on none.</summary>
    [Fact]
    public void Claimed_race_prizes_of_the_day_follow_the_player_to_another_device()
    {
        Begin();
        foreach (SurvivalRaceKind kind in Enum.GetValues<SurvivalRaceKind>())
            SurvivalAwards.RecordPlace(kind, 1);
        foreach (SurvivalAward award in SurvivalAwards.All.Where(static award => award.WorstPlace == 1))
        {
            Assert.NotNull(SurvivalAwards.Claim(award));
            Assert.Null(SurvivalAwards.Claim(award));
        }
        PlayerProgress moved = PlayerProgress.Parse(ProgressStore.ReadProgress().ToJson())!;
        Begin();
        ProgressStore.ReplaceProgress(moved);
        Assert.All(
            SurvivalAwards.All,
            static award =>
                Assert.Equal((award, true, award.WorstPlace == 1), (award, award.IsReached, award.IsClaimed))
        );
        BeginNextDay();
        Assert.All(
            SurvivalAwards.All,
            static award => Assert.Equal((award, false, false), (award, award.IsReached, award.IsClaimed))
        );
    }

    /// <summary>
    /// If the server's day ends at noon, two types of race are open on the player's day, but the screen shows only one.
    /// </summary>
    [Fact]
    public void Prizes_of_one_type_of_race_are_granted_when_the_next_type_is_shown()
    {
        Begin();
        SurvivalAwards.RecordPlace(SurvivalRaceKind.Survival30, 7);
        int crystals = Rewards.GetOwnedAmount(RewardType.Crystal);
        SurvivalEntryPopup.Instance.Show(
            new(SurvivalRaceKind.Survival100, DateTime.MaxValue, false, DateTime.MaxValue)
        );
        Assert.Equal((crystals + 1, 0), (Rewards.GetOwnedAmount(RewardType.Crystal), SurvivalAwards.ClaimableCount));
    }

    [Fact]
    public void Each_award_of_match_points_reduces_the_next_one_and_doubling_does_not_reduce_it_further()
    {
        Begin();
        int Fly(int place, bool isDoubled = false) =>
            SurvivalPointCalculator.AwardPoints(SurvivalRaceKind.Survival30, place, 10, false, isDoubled);
        Assert.Equal([100, 75, 56], [Fly(1), Fly(1), Fly(1)]);
        BeginNextDay();
        Assert.Equal([200, 150, 56], [Fly(1, true), Fly(1, true), Fly(1)]);
        Assert.Equal(
            [100, 50, 50, 35, 2],
            new[] { 1, 2, 6, 7, 100 }.Select(static place =>
                SurvivalPointCalculator.GetPointsForPlace(SurvivalRaceKind.Survival100, place)
            )
        );
    }

    [Fact]
    public void Waves_of_a_race_never_become_easier_and_end_up_as_hard_as_elsewhere()
    {
        EnemyAdjustments[] waves = [.. Enumerable.Range(1, 30).Select(SurvivalWaveSettings.GetSettings)];
        Assert.Equal(waves.OrderBy(static wave => wave.FiredShotPercent), waves);
        Assert.Equal(waves.OrderBy(static wave => wave.BulletSpeedChange), waves);
        Assert.Equal(waves.OrderBy(static wave => wave.HealthChangePercent), waves);
        Assert.Equal(
            (25, 100, 0),
            (waves[0].FiredShotPercent, waves[^1].FiredShotPercent, waves[^1].HealthChangePercent)
        );
    }

    [Fact]
    public void Strong_ships_come_later_for_players_who_have_won_races_today()
    {
        Begin();
        Assert.InRange(AverageShip(wins: 4), 1, AverageShip(wins: 0) - 0.5);

        static double AverageShip(int wins)
        {
            GameRandom.Seed(1);
            SurvivalShipLottery lottery = new(isMasterLeague: false, wins, handicap: 0);
            return Enumerable.Range(0, 8000).Average(draw => lottery.PickShipWithoutSkin(1 + draw % 8)!.Ship);
        }
    }

    [Fact]
    public void Buttons_for_a_further_race_show_its_price_in_crystals_and_in_gold()
    {
        Begin();
        SurvivalPricing.GetForToday();
        for (int race = 0; race < 4; race++)
            SurvivalPricing.CountRace($"{race}");
        SurvivalPayRow row = SurvivalEntryPopup.Instance.PayRow;
        row.Show(static _ => { });
        Assert.Equal(("2", "4,000"), (row.CrystalPriceText.Value, row.GoldPriceText.Value));
    }
}
