/*
 * Runs survival races through the real game objects and checks what gifts and lent items do to the
 * ship, what a race costs, when the price comes back and what a result pays. Begin sets up a
 * player and comes before any flight. After it, TakeOff loads the scene and starts the waves
 * directly, while Fly enters a prepared room through SurvivalManager. Most of the state lives in
 * statics and singletons, so tests advance frames themselves with World.Tick, TestShip.Run or
 * TestServer.RunUntil before they read it, and Dispose resets the world afterwards.
 */
using Vantorix.Server;

namespace Vantorix.Tests;

/// <summary>The gifts and lent items of survival races, and their prices.</summary>
public sealed class SurvivalRunTests : IDisposable
{
    /// <summary>
    /// xUnit creates a new instance for each test case and disposes it afterwards, so this also
    /// runs between the data rows of one theory. The statics would otherwise outlive the instance.
    /// </summary>
    public void Dispose() => World.Reset();

    /// <summary>
    /// Two tests call this twice within one case, to get a second player without a Dispose in
    /// between.
    /// </summary>
    static void Begin()
    {
        TestProfile.CreatePlayer();
        MGEncryptedData.OpenWithoutBoot();
        GameStart.Register();
        TypicalPlayers.SetUpPlayer(40);
    }

    /// <summary>
    /// Starts the waves without a room and without SurvivalManager, for tests that need only the
    /// ship, the enemies and SurvivalRun. Tests that read SurvivalManager.Current use Fly or enter
    /// a room themselves.
    /// </summary>
    static void TakeOff()
    {
        PvPLevelGenerator.Instance.CreateSurvivalLevelData();
        Scenes.Load(BattleMode.Survival.Scene);
        // The manager exists only some time after the scene starts loading, so instanceExists is
        // checked before Instance is read. The wait ends after 600 frames without failing by
        // itself, so a preload that never completes shows up only in the lines after the loop.
        for (
            int frame = 0;
            frame < 600 && !(LevelManager.instanceExists && LevelManager.Instance.preloadCompleted);
            frame++
        )
            World.Tick();
        LevelManager.Instance.StartEndless();
        for (int frame = 0; frame < 30; frame++)
            World.Tick();
    }

    /// <summary>Starts a race against one opponent.</summary>
    static void Fly(PvPSurvivalType kind)
    {
        // The two users have different tId values, which makes them opponents even in a squad
        // race: users of one squad share their tId. No beginTime is set here, unlike in the tests
        // that leave or pay before the start.
        PvPSurvivalRoom room = new()
        {
            type = kind,
            roomId = "race",
            roomStatus = RoomStatus.PLAYING,
            dataLevel = SurvivalManager.DrawLevel(),
            users = [new() { id = "me", tId = 1 }, new() { id = "rival", tId = 2 }],
        };
        // The free price keeps crystals out of the tests that only need a flight.
        SurvivalManager.Enter(new() { you = "me", room = room }, SurvivalPrice.Free, isMaster: false);
        // SurvivalRun.Current and the ship are used right after this method, so it returns only
        // once the race is really flying.
        TestServer.RunUntil(static () => SurvivalManager.Current!.IsFlying);
    }

    /// <summary>In all other races, every ship starts without an evolve level.</summary>
    [Theory]
    [InlineData(PvPSurvivalType.Survival30, 0, 1)]
    [InlineData(PvPSurvivalType.SurvivalSquad, 3, 3)]
    public void Ships_use_their_own_evolve_level_only_in_squad_races(PvPSurvivalType kind, int before, int after)
    {
        Begin();
        // The player's own ship 1 has evolve level 3. RestorePlayerLooks has to run before the
        // race, so that this saved level is the one the race either hides or keeps.
        DecodeData.Set(SaveKeys.SHIP_UNLOCK_EVOLVE + 1, 3);
        SurvivalRun.RestorePlayerLooks();
        Fly(kind);
        Assert.Equal(before, ItemManager.evolveLevel[ShipIndex.Ship1]);
        // The gift has level 1. A ship that starts at 0 rises to 1, while the squad ship stays at
        // its own 3, because the higher level counts.
        SurvivalRun.Current!.Take(new(SurvivalItem.Evolve, 1));
        Assert.Equal(after, ItemManager.evolveLevel[ShipIndex.Ship1]);
    }

    [Fact]
    public void Evolve_gift_never_lowers_the_evolve_level_of_a_ship_in_a_race()
    {
        Begin();
        Fly(PvPSurvivalType.Survival30);
        // The higher gift comes first on purpose: in the reverse order, the level would end at 3
        // even if each gift simply replaced the one before.
        SurvivalRun.Current!.Take(new(SurvivalItem.Evolve, 3));
        SurvivalRun.Current!.Take(new(SurvivalItem.Evolve, 1));
        Assert.Equal(3, Player.Instance.evolveLevel);
    }

    [Fact]
    public void Later_waves_of_a_race_repeat_after_the_last_one()
    {
        Begin();
        PvPLevelGenerator.Instance.CreateSurvivalLevelData();
        // Both levels are read by index, so the generated list must reach at least index 47. That
        // level must equal the one 31 places before it.
        Assert.Equal(PvPLevelGenerator.Instance.Levels[16], PvPLevelGenerator.Instance.Levels[47]);
    }

    /// <summary>The pilots have just taken part in another battle.</summary>
    [Fact]
    public void No_pilot_squad_is_active_in_a_race()
    {
        Begin();
        // The three members of one squad fill all three seats, and the squad is unlocked and all
        // seats are active. With any of this missing, a result of 0 would prove nothing about
        // races.
        int[] crew = [.. PilotBook.Squads[0].Members];
        PilotManager.SetPilotUsing(crew[0]);
        PilotManager.SetCoPilotUsing(1, crew[1]);
        PilotManager.SetCoPilotUsing(2, crew[2]);
        PilotManager.SetSquadUnlock((int)PilotBook.Squads[0].Id, 1);
        ItemManager.isActivePilot = ItemManager.isActiveCoPilot1 = ItemManager.isActiveCoPilot2 = true;
        TakeOff();
        Assert.Equal(0, UIGameplay.instance!.pilotSquadActive);
    }

    /// <summary>The ship's usual maximum does not apply there.</summary>
    [Fact]
    public void Power_display_of_a_race_shows_the_maximum_exactly_when_it_is_reached()
    {
        Begin();
        TakeOff();
        // The comparison runs after each gift, so it fails both when the "M" comes too early and
        // when it comes too late. The loop takes MaxPower + 1 gifts, so it does not stop just as
        // the count reaches the maximum.
        for (int taken = 0; taken <= PlayerController.MaxPower; taken++)
        {
            SurvivalRun.Current!.Take(new(SurvivalItem.Power, 1));
            Assert.Equal(PlayerController.Instance.isMaxLevelBull, PowerController.Instance.mesh!.Value == "M");
        }
    }

    /// <summary>
    /// The first row expects 1.2 times the damage and no extra time, the second normal damage and 2
    /// more on the super time.
    /// </summary>
    [Theory]
    [InlineData(2, 1.2f, 0)]
    [InlineData(3, 1, 2)]
    public void Wings_lent_in_a_race_take_effect_at_once(int wings, float damage, float longer)
    {
        Begin();
        TakeOff();
        PlayerController ship = PlayerController.Instance;
        SurvivalRun.Current!.Take(new(SurvivalItem.Super, 1));
        // The time with wings 1 is the base for the comparison, so the expected values hold
        // whatever that time is. No frame passes between taking the other wings and reading the
        // ship, which is what "at once" means here.
        float usual = ship.timeSuperFinal;
        SurvivalRun.Current!.Take(new(SurvivalItem.Super, wings));
        Assert.Equal((damage, usual + longer), (ship.dmgSuperWing, ship.timeSuperFinal));
    }

    /// <summary>The server may be down, and the race gone with it.</summary>
    [Fact]
    public void Leaving_a_race_without_a_connection_does_not_yet_count_as_a_defeat()
    {
        Begin();
        Fly(PvPSurvivalType.Survival30);
        // No TestServer exists in this test, so the race finds itself without a connection after a
        // while. Leaving before that point would test an ordinary exit.
        TestServer.RunUntil(static () => SurvivalManager.Current!.IsConnectionInterrupted);
        SurvivalManager.Current!.AskToLeave();
        DialogConfirm.Instance.OnClickYes();
        TestShip.Run(1);
        // The stake stays open and no match points are booked, so the outcome can still be settled
        // later.
        Assert.Equal((false, 0), (Stakes.AllSettled, DecodeData.Get(SaveKeys.PVP_POINT)));
    }

    /// <summary>
    /// Uses up the free races of the day, so that the next race has a price. A new SurvivalJoinCost
    /// is created for each check to read the current count. The repeated id "flown" still counts
    /// each time, and the loop depends on that to end.
    /// </summary>
    static void SpendFreeRaces()
    {
        while (new SurvivalJoinCost().FreeTurnsLeft > 0)
            SurvivalJoinCost.IncreaseMatchCount("flown");
    }

    /// <summary>This does not need the server.</summary>
    [Fact]
    public void Leaving_a_race_before_its_start_refunds_the_price_at_once()
    {
        Begin();
        SpendFreeRaces();
        // Both values are read after the free races are spent, because the refund must restore
        // exactly this state, including the number of races flown today.
        int crystals = Rewards.Owned(TypeRewardAll.CRYSTAL);
        int flown = SurvivalJoinCost.FlownToday;
        // With this beginTime the room is entered but its start still lies ahead, so the player
        // can leave before any flight.
        SurvivalManager.Enter(
            new()
            {
                you = "me",
                room = new()
                {
                    roomId = "race",
                    roomStatus = RoomStatus.PLAYING,
                    beginTime = 60_000,
                    dataLevel = SurvivalManager.DrawLevel(),
                },
            },
            new(Amount: 4),
            isMaster: false
        );
        // The price is taken when the stake is opened, not when Enter returns, so the crystals are
        // compared only after this wait.
        TestServer.RunUntil(static () => !Stakes.AllSettled);
        Assert.Equal(crystals - 4, Rewards.Owned(TypeRewardAll.CRYSTAL));
        // Before the start, asking is enough: there is no dialog to confirm and no frame to wait
        // for, and the very next line expects the stake settled and the count reduced again.
        SurvivalManager.Current!.AskToLeave();
        Assert.Equal(
            (true, crystals, flown),
            (Stakes.AllSettled, Rewards.Owned(TypeRewardAll.CRYSTAL), SurvivalJoinCost.FlownToday)
        );
    }

    [Fact]
    public void Race_that_starts_on_a_new_day_is_free_even_if_a_price_was_accepted_the_day_before()
    {
        Begin();
        SpendFreeRaces();
        int crystals = Rewards.Owned(TypeRewardAll.CRYSTAL);
        // Writing the current time here makes the counter begin a new day, although the free races
        // have just been spent. It happens before Enter, so the price of 4 was accepted under the
        // old day.
        ItemManager.WriteTimestamp("survivalDay2", TrustedTime.Instance.Now);
        SurvivalManager.Enter(
            new()
            {
                you = "me",
                room = new()
                {
                    roomId = "race",
                    roomStatus = RoomStatus.PLAYING,
                    beginTime = 60_000,
                    dataLevel = SurvivalManager.DrawLevel(),
                },
            },
            new(Amount: 4),
            isMaster: false
        );
        TestServer.RunUntil(static () => !Stakes.AllSettled);
        // No crystals are taken despite the amount of 4, and the count of 1 shows that this race
        // is already the first of the new day.
        Assert.Equal((crystals, 1), (Rewards.Owned(TypeRewardAll.CRYSTAL), SurvivalJoinCost.FlownToday));
    }

    /// <summary>The player's machine slept while the race was loading, and the server has stopped waiting.</summary>
    [Fact]
    public void Player_who_is_out_of_a_race_before_its_start_gets_the_price_back()
    {
        Begin();
        using TestServer server = new(5);
        server.Connect();
        SpendFreeRaces();
        int crystals = Rewards.Owned(TypeRewardAll.CRYSTAL);
        // This race is joined through the server rather than entered from a prepared room, because
        // the server itself has to end it for this player.
        SurvivalManager.Join(PvPSurvivalType.Survival30, new(Amount: 4));
        TestServer.RunUntil(static () => !Stakes.AllSettled);
        // The request goes straight to the server and bypasses AskToLeave. The game therefore
        // learns only from the server's answer that the player is out, as it would after a long
        // sleep.
        GameRequests.SendClanRequest(new LeavePvPSurvivalRequest { roomId = SurvivalManager.Current!.Room.roomId });
        TestServer.RunUntil(static () => SurvivalManager.Current!.Result != null);
        Assert.Equal((true, crystals), (Stakes.AllSettled, Rewards.Owned(TypeRewardAll.CRYSTAL)));
    }

    [Fact]
    public void Lent_items_are_returned_after_a_race_and_found_gold_and_crystals_are_kept()
    {
        Begin();
        // Ship 4 gets a skin and an evolve level that differ from those lent later (2 against 3,
        // and 1 against 3), so a value that is not returned becomes visible.
        ItemManager.SetSkinActive(4, 2);
        DecodeData.Set(SaveKeys.SHIP_UNLOCK_EVOLVE + 4, 1);
        ItemManager.UpdateData();
        SurvivalRun.RestorePlayerLooks();
        // Takes a snapshot that can be compared by value. The drone skins are joined into a string
        // because arrays in a tuple are compared by reference, and because the same array could
        // change after the snapshot.
        object Chosen() =>
            (
                ItemManager.SkinOf(4),
                ItemManager.evolveLevel[ShipIndex.Ship4],
                ItemManager.indexSuperWing,
                string.Join(' ', ItemManager.indexSkinDrone),
                ItemManager.isPVPSurvival
            );
        object before = Chosen();
        TakeOff();
        SurvivalRun run = SurvivalRun.Current!;
        Assert.Equal(ShipIndex.Ship1, PlayerController.Instance.typeBull);
        // A skin gift names a ship and a skin: 4 and 3 switch the flying ship from ship 1 to ship
        // 4 and give it skin 3.
        run.Take(new(SurvivalItem.Skin, 4, 3));
        Assert.Equal((ShipIndex.Ship4, 3), (PlayerController.Instance.typeBull, ItemManager.SkinOf(4)));
        foreach (
            SurvivalItemInfo gift in new SurvivalItemInfo[]
            {
                new(SurvivalItem.Evolve, 3),
                new(SurvivalItem.Super, 7),
                new(SurvivalItem.DroneSkin1, 2),
                new(SurvivalItem.Bomb),
                new(SurvivalItem.Shield),
                new(SurvivalItem.Card, 24),
                new(SurvivalItem.GoldRightGroup, 300),
                new(SurvivalItem.Crystal),
            }
        )
            run.Take(gift);
        // The gold gift carries its amount of 300. The crystal gift names none and counts as one.
        Assert.Equal((300, 1), (run.Gold, run.Crystals));
        // Makes sure that the gifts really changed the look. Otherwise, the last comparison would
        // also pass if nothing had ever been lent.
        Assert.NotEqual(before, Chosen());
        // Loading another scene ends the run, and the items are back after one more frame.
        Scenes.Load("Home");
        World.Tick();
        Assert.Equal(before, Chosen());
    }

    /// <summary>Bullets, beams, homing missiles and drones.</summary>
    [Fact]
    public void Damage_card_increases_every_type_of_damage()
    {
        Begin();
        TakeOff();
        // Sends a base damage of 100 through the multipliers for each DamageType, so a type added
        // to the enum is tested without a change here.
        static float[] Strike() =>
            [.. Enum.GetValues<DamageType>().Select(static kind => GameManager.ApplyDmgMults(100, kind))];
        float[] before = Strike();
        // ToIntValue packs the type and the level of the card into the single number that a gift
        // carries.
        SurvivalRun.Current!.Take(
            new(SurvivalItem.Card, new CardInfo(CardType.DamageCard, CardLevel.Platinum).ToIntValue())
        );
        // Each type is compared with its own earlier value, so multipliers that were active before
        // the card cancel out. Only the factor of 1.2 remains, within a small tolerance for float
        // rounding.
        Assert.All(Strike().Zip(before), static hit => Assert.Equal(1.2f, hit.First / hit.Second, 1e-3f));
    }

    /// <summary>Enemies are pooled, so most of them already existed before the card was taken.</summary>
    [Fact]
    public void Slowing_cards_also_affect_enemies_that_already_exist()
    {
        Begin();
        TakeOff();
        // The enemy is spawned and lives through one frame before the cards, so it has already set
        // its own speeds.
        Enemy enemy = Pools.Spawn<Enemy>("EnemyNew", new(0, 4));
        World.Tick();
        foreach (CardType card in new[] { CardType.SlowBulletCard, CardType.SlowEnemyCard })
            SurvivalRun.Current!.Take(new(SurvivalItem.Card, new CardInfo(card, CardLevel.Platinum).ToIntValue()));
        // No frame runs after the cards are taken, so they must reach the living enemy directly
        // and not only through its next update or spawn.
        Assert.Equal((0.07f, 0.07f), (enemy.speedSlowPer, enemy.eFly!.speedEnemySlow));
    }

    [Fact]
    public void Gold_from_a_boss_is_paid_and_listed_in_the_result_even_if_the_ship_is_lost()
    {
        Begin();
        TakeOff();
        Templates.Create("Bosses/Common/Whack").SetActive(true);
        MGWhackThemAll.instance!.AddScore(40, Vector2.Zero);
        // Read after the score is added, so the 40 gold must come from EndMatch and not from
        // AddScore.
        int before = Rewards.Owned(TypeRewardAll.GOLD);
        GameManager.Instance.EndMatch(MatchOutcome.Lost);
        Assert.Equal(before + 40, Rewards.Owned(TypeRewardAll.GOLD));
        Assert.Equal([(TypeRewardAll.GOLD, 40)], EndRewards.FoundIn(GameManager.Instance));
    }

    /// <summary>As in every other result, this is the final amount. The text below only explains it.</summary>
    [Fact]
    public void Leaving_a_race_pays_the_collected_gold_and_shows_it_doubled()
    {
        Begin();
        Fly(PvPSurvivalType.Survival30);
        SurvivalRun.Current!.Take(new(SurvivalItem.GoldRightGroup, 3000));
        // Read after the gift: the collected 3000 are not in the wallet yet, and the full 6000
        // must arrive through the result.
        int before = Wallet.gold;
        SurvivalManager.Current!.AskToLeave();
        DialogConfirm.Instance.OnClickYes();
        // Gives the race time to end and the result to open before the panel is searched for.
        TestShip.Run(3);
        Assert.Equal(before + 6000, Wallet.gold);
        UISurvivalEndgame result = GameObject.FindFirst<UISurvivalEndgame>()!;
        Assert.Equal(("+6,000", Localizer.Localize("match_lost")), (result.gold.Value, result.txtTitle.Value));
    }

    [Fact]
    public void Battle_is_silent_behind_the_result_of_a_race()
    {
        Begin();
        Fly(PvPSurvivalType.Survival30);
        SurvivalManager.Current!.AskToLeave();
        DialogConfirm.Instance.OnClickYes();
        TestShip.Run(3);
        // Counted once the result is open, so voices that are still playing do not matter. The
        // sound effect below must not add one.
        int before = Audio.VoicesPlaying;
        SoundManager.Instance.PlaySoundFx("transform-end");
        Assert.Equal(before, Audio.VoicesPlaying);
    }

    /// <summary>While the player is flying, the names must not cover any enemies.</summary>
    [Fact]
    public void Names_of_the_squad_are_above_the_enemies_only_while_the_player_watches()
    {
        Begin();
        Fly(PvPSurvivalType.SurvivalSquad);
        UISurvivalGame panel = GameObject.FindFirst<UISurvivalGame>()!;
        // Compares positions in the sorting order, where a higher index is drawn on top. It is a
        // function because the layer of the canvas changes between the two checks.
        bool IsAboveEnemies() =>
            SortingLayers.Index(panel.squad.GetInParent<Canvas>()!.SortingLayer) > SortingLayers.Index("Enemies");
        Assert.False(IsAboveEnemies());
        // Losing the ship turns the player into a spectator, and the panel follows within the next
        // second.
        SurvivalManager.Current!.LoseShip();
        TestShip.Run(1);
        Assert.True(panel.watching.ActiveSelf && IsAboveEnemies());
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
        Fly(PvPSurvivalType.SurvivalSquad);
        SurvivalManager race = SurvivalManager.Current!;
        // Fly puts the player and the rival into different squads, so the player has no mate until
        // one is added with the same tId.
        if (hasMate)
            race.Room.users.Add(new() { id = "mate", tId = race.Me!.tId });
        const int Minute = 60;
        // A negative standstill moves the race clock a minute ahead without playing that minute.
        race.clock.IgnoreStandstill(-Minute);
        TestShip.Run(1);
        // With a mate, the ship counts as fallen and no dialog appears, so the race goes on.
        // Without one, HasFallen stays false and the dialog is shown instead.
        Assert.Equal(
            (hasMate, !hasMate),
            (race.HasFallen, DialogConfirm.hasInstance && DialogConfirm.Instance.IsShowed)
        );
    }

    /// <summary>The match event counts defeated opponents, both of single players and of squads.</summary>
    [Theory]
    [InlineData(PvPSurvivalType.Survival30, 1, 5, 7)]
    [InlineData(PvPSurvivalType.SurvivalSquad, 4, 8, 4)]
    public void All_players_with_a_worse_place_count_as_defeated(
        PvPSurvivalType kind,
        int squad,
        int flying,
        int beaten
    )
    {
        Begin();
        // Defeated opponents are counted for this event, so it must be enabled and must not have
        // ended. The end time is in Unix milliseconds.
        GAMESTATE.miniEventInfo =
        [
            new()
            {
                id = 1,
                type = (int)MiniEvent.PVP_CHAMPION,
                enable = true,
                endTime = DateTimeOffset.UtcNow.AddDays(2).ToUnixTimeMilliseconds(),
            },
        ];
        Fly(kind);
        SurvivalManager.Current!.Room.users.Clear();
        // Twelve users replace those from Fly, and user 0 is the player. In the first row, users 0
        // to 4 fly and 5 to 11 are dead, so 7 are beaten. In the second, integer division by 4
        // forms the squads 0 to 3, 4 to 7 and 8 to 11. With 8 users flying, only the last squad is
        // dead, so 4 are beaten.
        SurvivalManager.Current!.Room.users.AddRange(
            Enumerable
                .Range(0, 12)
                .Select(i => new PvPSurvivalUser
                {
                    id = i == 0 ? "me" : $"{i}",
                    tId = 1 + i / squad,
                    dead = i >= flying,
                })
        );
        SurvivalManager.Current!.AskToLeave();
        DialogConfirm.Instance.OnClickYes();
        TestShip.Run(1);
        Assert.Equal(beaten, ItemManager.GetOPDefeatedSurvival());
    }

    /// <summary>The confirmation is still closing while the race ends, and can be clicked until it is gone.</summary>
    [Fact]
    public void Confirming_twice_to_leave_a_race_pays_only_once()
    {
        Begin();
        Fly(PvPSurvivalType.Survival30);
        // Both clicks happen before any time passes, so the second one meets a race that is ending
        // but not yet gone.
        for (int press = 0; press < 2; press++)
        {
            SurvivalManager.Current!.AskToLeave();
            DialogConfirm.Instance.OnClickYes();
        }
        TestShip.Run(3);
        // The saved points must equal those of one result, and the race must count as played once.
        Assert.Equal(
            (SurvivalManager.Current!.Result!.Points, 1),
            (DecodeData.Get(SaveKeys.PVP_POINT), AchievementManager.playPVPSurvival)
        );
    }

    /// <summary>All players of a race get the same waves.</summary>
    [Fact]
    public void Health_of_small_crossing_enemies_in_a_race_does_not_depend_on_the_last_campaign_level()
    {
        // Returns the health of the first small crossing enemy in a race that follows the given
        // campaign level. If none appears in time, the last line throws, so the test cannot pass
        // without a real value.
        static float Strength(int before)
        {
            Begin();
            // Both runs use the same seed, set before the level data is created, so the campaign
            // level is the only difference between them.
            Rng.Seed(1);
            GameManager.levelScene = before;
            TakeOff();
            // The ship can neither be lost nor shoot, so the course of the waves depends only on
            // the kills made below.
            Player.Instance.canDie = false;
            PlayerController.Instance.shootBanned = true;
            static Enemy? Light() => GameManager.aliveEnemies.Find(static enemy => enemy.isMiniWave);
            // Looks once per second, for at most 30 seconds. The enemies to kill are copied into
            // an array first, because a kill can change the list that is being read.
            for (int second = 0; second < 30 && Light() == null; second++)
            {
                // Keep a few alive. The small enemies come while only few others are left.
                foreach (Enemy enemy in GameManager.aliveEnemies.Skip(3).ToArray())
                    enemy.Kill();
                TestShip.Run(1);
            }
            return Light()!.maxHp;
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
        // Jumps to the last wave and marks it as spawned, so the call below asks for a wave beyond
        // the end without playing the others.
        waves.waveIndex = waves.waveLength - 1;
        waves.nextWaveSpawned = true;
        waves.SpawnNextWave();
        Assert.Equal(GameManager.State.Playing, GameManager.state);
    }

    [Fact]
    public void Every_gift_has_an_icon_and_a_text_and_every_trap_type_is_defined()
    {
        Begin();
        // Covers 40 waves and alternates between normal races on even numbers and master races on
        // odd ones, since the gifts are drawn for a wave and a league.
        for (int wave = 0; wave < 40; wave++)
        {
            foreach (SurvivalItemInfo gift in new SurvivalItemManager(isMaster: wave % 2 == 1).Draw(wave))
            {
                GiftLook look = GiftLook.Of(gift);
                Assert.True(
                    Sprite.Exists(look.Picture) && look.Words != LocalizationManager.missingTextString,
                    $"{gift}: {look}"
                );
            }
        }
        // A new value of TrapType fails here until BattleTrap.All has an entry for it.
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
            SurvivalJoinCost cost = new();
            // Each entry holds the price, the price of the second choice, and whether that choice
            // is a video. The price must be read before the race is counted, because counting
            // raises it.
            prices.Add((cost.GetBetAmount(), cost.GetSecondChoiceBet(), cost.IsSecondChoiceWatchVideo()));
            SurvivalJoinCost.IncreaseMatchCount($"{race}");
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
        // Refunding the same race twice takes it off only once: 7 counted races become 6, not 5.
        SurvivalJoinCost.RefundRace("6");
        SurvivalJoinCost.RefundRace("6");
        Assert.Equal(6, SurvivalJoinCost.FlownToday);
        ItemManager.WriteTimestamp("survivalDay2", TrustedTime.Instance.Now);
        // A later day has two free races, while a new player has three, as the first three prices
        // show.
        Assert.Equal(2, new SurvivalJoinCost().FreeTurnsLeft);
    }

    /// <summary>
    /// Players who leave the waiting room, or whose race is called off, do not have to watch another one.
    /// </summary>
    [Fact]
    public void Watched_video_pays_for_one_race_that_really_starts()
    {
        Begin();
        _ = new SurvivalJoinCost();
        // Three races use up the free ones, so the next would cost 1 crystal without the video.
        for (int race = 0; race < 3; race++)
            SurvivalJoinCost.IncreaseMatchCount($"{race}");
        SurvivalJoinCost.WatchVideo();
        // While the video is unused, the price is 0. Counting the race uses it up, and the next
        // race, the fifth, costs 2. The refund returns both the race and the video, so the second
        // round starts at 0 again.
        for (int tried = 0; tried < 2; tried++)
        {
            Assert.Equal(0, new SurvivalJoinCost().GetBetAmount());
            SurvivalJoinCost.IncreaseMatchCount("called off");
            Assert.Equal(2, new SurvivalJoinCost().GetBetAmount());
            SurvivalJoinCost.RefundRace("called off");
        }
        // This race is not refunded, so the video stays spent and the price stays at 2.
        SurvivalJoinCost.IncreaseMatchCount("flown");
        Assert.Equal(2, new SurvivalJoinCost().GetBetAmount());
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
        GAMESTATE.miniEventInfo =
        [
            new()
            {
                id = 1,
                type = (int)MiniEvent.PVP_CHAMPION,
                enable = true,
                endTime = DateTimeOffset.UtcNow.AddDays(2).ToUnixTimeMilliseconds(),
            },
        ];
        int gold = Rewards.Owned(TypeRewardAll.GOLD);
        // The game has no room to look at after a restart, so the stake itself carries all that
        // the payment needs: the type, the size of the field and whether a boost was active when
        // the race was flown.
        SurvivalResult.Race race = new(
            PvPSurvivalType.Survival30,
            IsMaster: false,
            IsDoubled: true,
            Teams: 30,
            Rivals: 29
        );
        Assert.True(
            Stakes.TryTake(new("race", ServerLink.Address, TrustedTime.Instance.UtcNow.AddDays(-3), 10, race: race))
        );
        // The history gives only the outcome. A win therefore counts as place 1 with all 29 rivals
        // beaten, and a defeat as the last place, 30 of 30 teams, with none beaten.
        server.Store(
            SyncGameManager.GetCurrentOrDeviceId(false),
            new MatchHistory { Matches = [new(new() { pvpId = "race", outcome = outcome }, null)] }
        );
        Stakes.RequestOpenResults();
        TestServer.RunUntil(static () => Stakes.AllSettled);
        Assert.Equal(
            (place, points, beaten),
            (
                SurvivalAwards.BestPlaceOf(PvPSurvivalType.Survival30),
                DecodeData.Get(SaveKeys.PVP_POINT),
                ItemManager.GetOPDefeatedSurvival()
            )
        );
        // The race counts as played for the achievement and the daily quest, whether it was won or
        // lost.
        Assert.Equal(
            (1, 1),
            (AchievementManager.playPVPSurvival, NewQuestManager.instance.Daily.GetProgress(NewQuestManager.FlyMatch))
        );
        bool isWon = outcome == MatchOutcome.Won;
        // The gold for a win is checked only as a range from 2000 to 4000. For a defeat, both
        // limits are 0, so it must be exactly nothing.
        Assert.InRange(Rewards.Owned(TypeRewardAll.GOLD) - gold, isWon ? 2000 : 0, isWon ? 4000 : 0);
        Assert.Equal((isWon, isWon ? 1 : 0), (UnclaimedRewards.Take() != null, SurvivalJoinCost.WonToday));
    }

    /// <summary>
    /// The server only knows the outcome, and the game itself first notices that the player has missed the wave limit.
    /// </summary>
    [Fact]
    public void Result_says_that_the_player_was_away_if_the_machine_slept_until_after_the_race()
    {
        using TestServer server = new();
        Begin();
        Fly(PvPSurvivalType.Survival30);
        // The limit is set while the player is still in an early wave, so the game may notice the
        // missed limit before it hears from the server. The result must explain the defeat in
        // either case.
        SurvivalManager.Current!.Room.restrictWave = 6;
        server.Connect();
        server.Store(
            SyncGameManager.GetCurrentOrDeviceId(false),
            new MatchHistory { Matches = [new(new() { pvpId = "race", outcome = MatchOutcome.Lost }, null)] }
        );
        // The panel object can exist before it is shown, so the wait also requires it to be
        // active.
        TestServer.RunUntil(static () => GameObject.FindFirst<UISurvivalEndgame>() is { panel.Active: true });
        UISurvivalEndgame result = GameObject.FindFirst<UISurvivalEndgame>()!;
        Assert.Equal(
            (Localizer.Localize("match_lost"), Localizer.Localize("match_was_away")),
            (result.txtTitle.Value, result.txtAbout.Value)
        );
    }

    [Fact]
    public void Input_field_for_the_squad_number_is_focused_again_after_a_wrong_number()
    {
        using TestServer server = new();
        Begin();
        SyncDataUtil.SetNameUser("Player");
        server.Connect();
        UiPlaySurvivalGame window = UiPlaySurvivalGame.Instance;
        window.Show(SquadEntry.Join, isMaster: false);
        EnterInvalidCode(window.inputText, "survival_squad_not_found");
        // A refused number must leave the window open, so that the player can try again there.
        Assert.True(window.IsShowed);
    }

    [Fact]
    public void Input_field_for_the_match_code_is_focused_again_after_a_wrong_code()
    {
        using TestServer server = new();
        Begin();
        SyncDataUtil.SetNameUser("Player");
        server.Connect();
        UIMatchTable.Open(isFriend: true);
        // The field is focused here by the test, whereas the squad window is expected to be ready
        // for typing after Show.
        UIMatchTable.Instance.code.FocusAndSelect();
        EnterInvalidCode(UIMatchTable.Instance.code, "room_Unknown");
    }

    /// <summary>
    /// Types a code that does not exist and waits for the refusal with the given text key. The
    /// field must have the focus at the start, since the keys go to whatever is focused.
    /// </summary>
    static void EnterInvalidCode(InputField field, string refusal)
    {
        ScriptedInput hand = new();
        Input.Backend = hand;
        World.Tick();
        hand.Type("99");
        hand.PressKey(Key.Enter);
        TestServer.RunUntil(() => ToastManager.instance.textToast.Value == Localizer.Localize(refusal));
        // The focus may return some frames after the message appears, so it is awaited separately.
        TestServer.RunUntil(() => field.IsFocused);
        // The backend is static, so the scripted one is removed when the input is done.
        Input.Backend = null;
    }

    [Fact]
    public void Match_hub_updates_when_the_master_league_opens()
    {
        using TestServer server = new();
        Begin();
        DateTime now = server.Clock.UtcNow;
        // Moves the clock to 17:30 on the Thursday of the next week, counted from Sunday. From a
        // Monday, that is 7 + 4 - 1 = 10 days ahead, and from a Saturday 7 + 4 - 6 = 5. The 7
        // keeps the move forward on any weekday.
        server.Clock.Move(now.Date.AddDays(7 + DayOfWeek.Thursday - now.DayOfWeek).AddHours(17.5) - now);
        server.Connect();
        TestServer.RunUntil(static () => RaceOfTheDay.Name != "");
        Assert.StartsWith(RaceOfTheDay.Name, RaceOfTheDay.Note);
        // Moves on to 18:30, past the opening of the league. The note, which began with the name
        // of the current race before, must then begin differently.
        server.Clock.Move(TimeSpan.FromHours(1));
        // The game asks at most once a minute.
        for (int frame = 0; frame < 3600; frame++)
            World.Tick();
        TestServer.RunUntil(static () =>
            RaceOfTheDay.Name != "" && !RaceOfTheDay.Note.StartsWith(RaceOfTheDay.Name, StringComparison.Ordinal)
        );
    }

    /// <summary>Otherwise, it could be claimed on every device, or on none.</summary>
    [Fact]
    public void Claimed_race_prizes_of_the_day_follow_the_player_to_another_device()
    {
        Begin();
        // A first place reaches the awards for all lower places too. Only those for place 1 are
        // claimed, so the other device must show both taken and open awards.
        foreach (PvPSurvivalType kind in Enum.GetValues<PvPSurvivalType>())
            SurvivalAwards.RecordPlace(kind, 1);
        foreach (SurvivalAward award in SurvivalAwards.All.Where(static award => award.Place == 1))
            Assert.NotNull(SurvivalAwards.Claim(award));
        // The data goes through JSON and back, so a value that is lost in the saved form is missed
        // here as well.
        SyncData moved = SyncData.Parse(SyncDataUtil.GetAllPlayerPrefData().ToJson())!;
        Begin();
        SyncDataUtil.SetAllPlayerPrefData(moved, SetSyncDataSource.NONE);
        // The award is part of both tuples only so that a failure names it.
        Assert.All(
            SurvivalAwards.All,
            static award => Assert.Equal((award, true, award.Place == 1), (award, award.IsReached, award.IsTaken))
        );
    }

    /// <summary>
    /// If the server's day ends at noon, two types of race are open on the player's day, but the screen shows only one.
    /// </summary>
    [Fact]
    public void Prizes_of_one_type_of_race_are_granted_when_the_next_type_is_shown()
    {
        Begin();
        // Place 7 reaches one award that nobody claims. Showing the window for another type must
        // pay its 1 crystal and leave nothing to claim.
        SurvivalAwards.RecordPlace(PvPSurvivalType.Survival30, 7);
        int crystals = Rewards.Owned(TypeRewardAll.CRYSTAL);
        UISurvivalPlayCost.Instance.Show(new(PvPSurvivalType.Survival100, DateTime.MaxValue, false, DateTime.MaxValue));
        Assert.Equal((crystals + 1, 0), (Rewards.Owned(TypeRewardAll.CRYSTAL), SurvivalAwards.ClaimableCount));
    }

    [Fact]
    public void Each_award_of_match_points_reduces_the_next_one_and_doubling_does_not_reduce_it_further()
    {
        Begin();
        // This local function hides the Fly method of the class and returns the points for one
        // finished race. Each call counts as an award, so the order of the calls matters.
        int Fly(int place, bool isDoubled = false) =>
            SurvivalPVPPointCalculator.GetRankPoint(PvPSurvivalType.Survival30, place, 10, false, isDoubled);
        // Each award is worth three quarters of the one before: 100, 75, then 56.25, cut to 56.
        Assert.Equal([100, 75, 56], [Fly(1), Fly(1), Fly(1)]);
        SurvivalPVPPointCalculator.Reset();
        // Doubling is applied after the reduction: 2 x 100 and 2 x 75. The third award is back at
        // 56, so the doubled ones reduced it no more than normal ones. Reset is needed first,
        // since the earlier calls have already lowered the value.
        Assert.Equal([200, 150, 56], [Fly(1, true), Fly(1, true), Fly(1)]);
        // CalRankPoint gives the plain points for a place and is not reduced by earlier calls.
        // Places 2 and 6 both give 50, and place 7 drops to 35.
        Assert.Equal(
            [100, 50, 50, 35, 2],
            new[] { 1, 2, 6, 7, 100 }.Select(static place =>
                SurvivalPVPPointCalculator.CalRankPoint(PvPSurvivalType.Survival100, place)
            )
        );
    }
}
