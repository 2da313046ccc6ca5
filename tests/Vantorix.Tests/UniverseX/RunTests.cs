/*
 * Checks the rules of a roguelite run: boxes and skill cards, the end of waves, coins and records,
 * and what the next run starts with. Begin opens the battle scene, and TestRun.PlayUntil lets the
 * game go on until the run reaches a given step, such as OpeningBox, ChoosingCards or Resuming. A
 * test then acts on the run, the ship or the skills and compares the state after some more time.
 * The properties below look up their instance at each use, so they also work after another scene
 * was loaded. Tests that need talents learn them before the battle scene opens.
 */
using static Vantorix.Game.UniverseXRun;

namespace Vantorix.Tests;

public class RunTests : GameTest
{
    static UniverseXRun CurrentRun => UniverseXRun.Instance!;
    static UniverseXManager Mode => UniverseXManager.Instance;
    static UniverseXShipStats Ship => UniverseXShipStats.Instance;

    static void Begin() => TestBattle.Begin(scene: "UniverseX");

    [Fact]
    public void Each_box_between_two_waves_offers_three_skill_cards_and_pauses_the_game()
    {
        Begin();
        TestRun.PlayUntil(RunStep.ChoosingCards);
        int wave = Mode.Run.CurrentWave;
        Assert.Equal((3, 0f), (CurrentRun.OfferedSkills.Distinct().Count(), Time.Speed));
        UniverseXSkill skill = CurrentRun.OfferedSkills[0];
        int level = skill.SkillLevel;
        CurrentRun.TakeCard(skill);
        // By now the choice is over, as with a second click that comes too late. The game must
        // still run at normal speed and go on to the next wave.
        CurrentRun.TakeCard(CurrentRun.OfferedSkills[1]);
        Assert.Equal((level + 1, 1f), (skill.SkillLevel, Time.Speed));
        Run(2.5f);
        Assert.Equal(wave + 1, Mode.Run.CurrentWave);
        TestRun.PlayUntil(RunStep.ChoosingCards);
    }

    /// <summary>Keys have no effect while the cards are still spinning.</summary>
    [Fact]
    public void Skill_cards_can_be_chosen_and_replaced_with_the_keyboard()
    {
        UniverseXTalentTree.LearnAllTalents();
        Begin();
        TestRun.PlayUntil(RunStep.ChoosingCards);
        ScriptedInput hand = new();
        Input.Source = hand;
        List<(int Learned, bool HasOthers, RunStep)> seen = [];
        // Each key is pressed after its own wait, and another half second follows. So the first
        // two presses come 0.1 and 0.7 seconds after the cards appear, and are ignored. The third,
        // at 1.3 seconds, replaces the cards, which then spin again. The last one comes 1.7
        // seconds after that and takes the second card.
        foreach ((Key key, float after) in new[] { (Key.D2, 0.1f), (Key.D4, 0.1f), (Key.D4, 0.1f), (Key.D2, 1.2f) })
        {
            Run(after);
            // Looked up before each key, because replacing the cards changes the offer.
            UniverseXSkill second = CurrentRun.OfferedSkills[1];
            int level = second.SkillLevel;
            string others = UniverseXRunScreen.Instance!.RerollText.Value;
            hand.PressKey(key);
            Run(0.5f);
            seen.Add(
                (second.SkillLevel - level, others != UniverseXRunScreen.Instance!.RerollText.Value, CurrentRun.Step)
            );
        }
        Assert.Equal(
            [
                (0, false, RunStep.ChoosingCards),
                (0, false, RunStep.ChoosingCards),
                (0, true, RunStep.ChoosingCards),
                (1, false, RunStep.Resuming),
            ],
            seen
        );
    }

    /// <summary>
    /// Takes an enemy after which no other spawns. Otherwise, one could reuse its pooled object, and with it the mark
    /// of its place.
    /// </summary>
    [Fact]
    public void Wave_ends_even_if_an_enemy_that_was_going_to_attack_has_left_the_field()
    {
        Begin();
        UniverseXMiniWaves.Instance!.GameObject.Destroy();
        // Waits up to a minute of 60 frames per second. At first there may be no spawner at all,
        // which counts as not finished.
        for (
            int i = 0;
            i < 3600 && LevelManager.Instance.Spawners.ElementAtOrDefault(0) is not { IsFullySpawned: true };
            i++
        )
            World.RunFrame();
        Enemy enemy = Battlefield.Enemies.Find(static enemy => !enemy.IsInExtraWave)!;
        // With this much health the enemy cannot be shot before it leaves. It has to go by its
        // path, as that is the case under test.
        enemy.SetFullHealth(1e6f);
        // The enemy leaves while its attack is still planned. The wave must not wait for an attack
        // that will never come.
        enemy.FormationAttacks!.Fly.IsPlanned = true;
        enemy.Flight!.StartFlight(
            new() { EntryPoints = [new(0, 8), new(0, 3)], EntrySeconds = 0.5f },
            shouldDespawnAfterPath: true
        );
        // A little longer than the path of half a second, so the enemy is gone before the wait for
        // the box begins.
        Run(0.6f);
        TestRun.PlayUntil(RunStep.BoxDropped, 20);
    }

    /// <summary>Mini waves come until then, and would otherwise attack the winner.</summary>
    [Fact]
    public void Run_is_won_as_soon_as_the_boss_of_the_last_wave_is_gone()
    {
        Begin();
        // The index starts at zero, so this is the last wave.
        LevelManager.Instance.WaveIndex = UniverseXWaves.WaveCount - 1;
        UniverseXLevel.ShowWave(LevelManager.Instance);
        BattleManager battle = BattleManager.Instance;
        for (int i = 0; i < 3600 && !battle.Boss.HasDied; i++)
        {
            TestRun.RunFrameAndKillAll();
            // The game stands still while cards are offered, so one has to be taken for the boss
            // to come.
            if (CurrentRun.Step == RunStep.ChoosingCards)
                CurrentRun.TakeCard(CurrentRun.OfferedSkills[0]);
        }
        // The wait is short on purpose: the win has to follow from the death of the boss, not from
        // a later clearing of the field.
        Run(0.1f);
        Assert.Equal((true, BattleState.WaitingForWin), (battle.Boss.HasDied, BattleManager.State));
    }

    /// <summary>In late waves, a ship removes a twentieth of the lucky enemy's health per second.</summary>
    [Fact]
    public void Constant_fire_defeats_the_lucky_enemy_before_it_leaves()
    {
        Begin();
        Run(1);
        UniverseXLuckyEnemy.Spawn(new Vector2(0, 3), tier: 0);
        Enemy guest = GameObject.FindFirst<UniverseXLuckyEnemy>()!.Enemy;
        guest.MaxHealth = guest.Health = 10_000;
        for (int tenth = 0; tenth < 100 && guest.Health > 0; tenth++)
        {
            // 50 points every tenth of a second are 500 per second, a twentieth of 10,000. In the
            // ten seconds of the loop this adds up to only 5,000, so the guest falls only if the
            // game makes up for the other half.
            UniverseXTarget.FindOrAdd(guest.GameObject)!.TakeDamage(50);
            Run(0.1f);
        }
        Assert.True(guest.Health <= 0, $"{guest.Health} of {guest.MaxHealth} left");
    }

    [Fact]
    public void Losing_the_ship_while_a_box_opens_gives_no_cards_and_pays_once_for_the_last_wave()
    {
        Begin();
        TestRun.PlayUntil(RunStep.OpeningBox);
        // Only the difference to this amount is checked, so coins from before do not matter.
        int coins = UniverseXWallet.Coins;
        PlayerShip.Instance.Die(true);
        Run(5);
        Assert.Equal((RunStep.Over, 1f, 1), (CurrentRun.Step, Time.Speed, Mode.Run.Chapter.HighestWave));
        Assert.Equal(CalculateCoins(1, 1, 0), UniverseXWallet.Coins - coins);
        // The run is already over here. Ending it again must not pay a second time, so the same
        // difference is expected as above.
        Mode.Run.End(true);
        Assert.Equal(CalculateCoins(1, 1, 0), UniverseXWallet.Coins - coins);
    }

    [Fact]
    public void Reaching_the_best_wave_again_in_less_time_is_a_new_record()
    {
        Begin();
        // The first box opens after wave 1, so this run only equals the best wave. The mark can
        // then come only from the time, which is far below 999.
        Mode.SetHighestWave(1, chapterNumber: 1);
        Mode.SetBestTime(999, chapterNumber: 1);
        TestRun.PlayUntil(RunStep.OpeningBox);
        PlayerShip.Instance.Die(true);
        Run(5);
        Assert.True(GameObject.FindFirst<UniverseXResultScreen>()!.NewRecordMark.IsActive);
    }

    [Fact]
    public void Lost_run_grants_experience_like_any_other_battle()
    {
        Begin();
        BattleManager.Instance.Experience.SecondsWithCurrentShip = 95;
        PlayerShip.Instance.Die(true);
        Run(5);
        Assert.True(EventCounters.GetWaitingPiggyBankExperience() > 0);
    }

    [Fact]
    public void Hub_shows_the_hit_points_with_which_the_next_run_begins()
    {
        Begin();
        // Read before the skill changes the health for this run. The hub has to show this value
        // and not the changed one.
        int first = Ship.CurrentHealth;
        TestRun.Learn<EnergyRecipeSkill>();
        Assert.NotEqual(first, Ship.CurrentHealth);
        PlayerShip.Instance.Die(true);
        Run(5);
        // Has to be set before the hub is loaded, so that the hub opens with the tab whose text is
        // read below.
        Mode.TabToOpen = UniverseXHubScreen.ShipTab;
        Scenes.Load("UniverseXHub");
        World.RunFrame();
        Assert.Equal($"{first}", GameObject.FindFirst<UniverseXShipTab>()!.HealthText.Value);
    }

    /// <summary>The stats of the ship exist once for all runs, and some talents work once in each run.</summary>
    [Fact]
    public void Second_run_begins_with_the_same_bonuses_and_talents_as_the_first()
    {
        List<string> starts = [];
        // This starts the player's first season, which has no talents yet.
        Mode.PrepareHub();
        UniverseXTalentTree.LearnAllTalents();
        TestBattle.Begin(scene: "UniverseX");
        for (int run = 1; run <= 2; run++)
        {
            bool isBerserker = Ship.HasTalentSkill(UniverseXTypes.TalentSkillId.Berserker);
            // Everything a run starts with goes into one text, so a failed comparison shows at
            // once which value was carried over.
            starts.Add(
                $"health {Ship.CurrentHealth}, armour {Ship.Armor}, damage +{Ship.RunDamageBonusPercent}%, "
                    + $"evasion +{Ship.RunEvadePercent}%, wave {Ship.ReachedWave}, berserker {isBerserker}, "
                    + $"weapon {UniverseXSkillManager.Instance!.Weapon.SkillLevel}, "
                    + UniverseXRunScreen.Instance!.RerollText.Value
            );
            // From here on, the run spoils all it can: it changes the bonuses, boosts the damage,
            // uses up a talent and loses the ship. Whatever is not reset shows up in the start of
            // the second run.
            Ship.RunDamageBonusPercent = Ship.RunEvadePercent = 5;
            Ship.RunHealthBonus = Ship.Armor = Ship.ReachedWave = 5;
            Ship.BoostDamage(60, 50);
            // Joins the text of the same run, so the boost must also have the same effect in both
            // runs.
            starts[^1] += $", boosted damage +{Ship.RunDamageBonusPercent}%";
            Ship.TryConsumeTalentSkill(UniverseXTypes.TalentSkillId.Berserker);
            PlayerShip.Instance.Die(true);
            Run(5);
            Scenes.Load("UniverseXHub");
            Run(1);
            Scenes.Load("UniverseX");
            Run(1.8f);
        }
        Assert.Equal(starts[0], starts[1]);
    }

    [Fact]
    public void Result_screen_shows_the_gold_that_bosses_have_dropped_during_the_run()
    {
        Begin();
        BossGameRewards.Pay(gold: 52);
        BattleManager.Instance.EndLostBattle();
        Run(3);
        Assert.Equal("x52", GameObject.FindFirst<FoundItemsResultPanel>()!.GameObject.GetInChildren<Text>()!.Value);
    }

    [Fact]
    public void Hit_shakes_the_camera_for_a_moment()
    {
        Begin();
        // Read before the hit. Half a second later the camera must be back at exactly this place,
        // so shaking may not leave it shifted.
        Vector2 rest = Camera.Main.Transform.Position;
        Ship.TakeHit(1);
        World.RunFrame();
        Assert.NotEqual(rest, Camera.Main.Transform.Position);
        Run(0.5f);
        Assert.Equal(rest, Camera.Main.Transform.Position);
    }

    [Fact]
    public void Later_waves_and_chapters_and_bonuses_bring_more_coins()
    {
        int usual = CalculateCoins(1, 5, 0);
        // Each call differs from the usual one in a single argument: 5 becomes 6, 1 becomes 2, or
        // 0 becomes 40. So each has to raise the coins by itself.
        Assert.All(
            [CalculateCoins(1, 6, 0), CalculateCoins(2, 5, 0), CalculateCoins(1, 5, 40)],
            coins => Assert.True(coins > usual)
        );
    }

    [Fact]
    public void Run_continues_without_cards_when_all_skills_have_reached_the_highest_level()
    {
        Begin();
        UniverseXSkillManager host = UniverseXSkillManager.Instance!;
        // The weapon is levelled too, because an upgrade for it would be something left to offer.
        foreach (
            UniverseXSkill skill in host.OfferableActiveSkills.Concat(host.OfferablePassiveSkills).Append(host.Weapon)
        )
            skill.SetLevel(UniverseXSkill.MaxLevel);
        TestRun.PlayUntil(RunStep.Resuming);
        TestRun.PlayUntil(RunStep.Fighting, 4);
    }

    /// <summary>
    /// A gain of one point is healing, so only the early hit counts and the box after wave 6 gives
    /// two cards. A loss of one point is a hit in wave 2, which is too late for five waves without
    /// one, so there is one card.
    /// </summary>
    [Theory]
    [InlineData(1, 2)]
    [InlineData(-1, 1)]
    public void Five_waves_without_a_hit_grant_an_extra_card_even_if_the_ship_was_healed(int later, int cards)
    {
        Begin();
        UniverseXSkillManager host = UniverseXSkillManager.Instance!;
        host.LearnOrUpgradeSkill(host.AllPassiveSkills.Find(static skill => skill is PerfectionistTalentSkill)!);
        // Comes before wave 2 is reached and leaves room for healing, so that the later point can
        // really be added.
        Ship.TakeHit(2);
        Ship.ReachedWave = 2;
        Ship.ChangeHealth(later);
        Mode.Run.StartWave(6);
        TestRun.PlayUntil(RunStep.ChoosingCards);
        Assert.Equal(cards, CurrentRun.CardsToTake);
    }

    [Fact]
    public void Extra_card_from_a_lucky_enemy_counts_only_for_the_next_choice()
    {
        Begin();
        // Another lucky enemy could drop a card, too.
        UniverseXMiniWaves.Instance!.GameObject.Destroy();
        CurrentRun.AddExtraCard();
        // The calls run from left to right: the first box gives the extra card, and the second is
        // back to one.
        Assert.Equal([2, 1], [TakeAllCards(), TakeAllCards()]);

        static int TakeAllCards()
        {
            TestRun.PlayUntil(RunStep.ChoosingCards);
            // Read before any card is taken, as it tells how many are still to take.
            int cards = CurrentRun.CardsToTake;
            while (CurrentRun.Step == RunStep.ChoosingCards)
                CurrentRun.TakeCard(CurrentRun.OfferedSkills[0]);
            return cards;
        }
    }

    [Fact]
    public void Mini_boss_in_a_run_has_about_as_much_health_as_the_other_enemies_at_each_spawn()
    {
        Begin();
        Mode.Run.ChapterNumber = UniverseXManager.ChapterCount;
        LevelManager.Instance.GameObject.SetActive(false);
        // The second round spawns the wave again after all enemies were killed, so health that is
        // right only at the first spawn would fail.
        for (int visit = 0; visit < 2; visit++)
        {
            EnemySpawner wave = WaveTemplates.Create("Level7-4")!.Get<EnemySpawner>()!;
            World.RunFrame();
            wave.GameObject.SetActive(true);
            wave.StartSpawning();
            Run(0.5f);
            Enemy guest = Battlefield.Enemies.Single(static enemy => enemy.IsMiniBoss);
            // The mini boss may have one to four times the health of a usual enemy in wave 1 of
            // the last chapter.
            Assert.InRange(guest.MaxHealth / Mode.Run.Waves.GetEnemyHealth(1), 1, 4);
            // Goes through a copy, because killing enemies can change the list during the loop.
            foreach (Enemy enemy in Battlefield.Enemies.ToArray())
                enemy.Kill();
            Run(1);
        }
    }
}
