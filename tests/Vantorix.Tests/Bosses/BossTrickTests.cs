/*
 * Plays short scenes with boss gadgets such as jets, eggs, worms, snakes, healers and a ball game,
 * and checks the state they leave behind. The constructor places an idle ship and seeds the random
 * numbers; a test then builds its objects, sets their fields and lets simulated time pass with
 * Run, RunFrame or RunUntil before it asserts. Objects come from templates or pools or are
 * assembled by hand, and those assembled inactive get their fields before SetActive. The times
 * passed to Run are matched to the delays of the tested objects, so changing such a delay can
 * shift what a test sees.
 */
namespace Vantorix.Tests;

public class BossTrickTests : GameTest
{
    readonly TestShip ship;

    /// <summary>
    /// xUnit creates a new instance for each test case, so each one starts with its own ship and
    /// the same random sequence.
    /// </summary>
    public BossTrickTests()
    {
        ship = TestShip.CreateIdle(new Vector2(0, -5));
        GameRandom.Seed(3);
    }

    [Fact]
    public void Jet_spawner_replaces_lost_jets_up_to_its_limit_and_removes_all_jets_when_disabled()
    {
        // The bay stays inactive until its limit, interval and delay are set, so that it begins
        // its work with these values and not with its defaults.
        JetSpawner bay = new GameObject("Bay", active: false)
        {
            Transform = { Position = new Vector2(0, 3) },
        }.Add<JetSpawner>();
        bay.MaxJets = 2;
        // Equal ends fix the interval at 0.5 seconds. Without a start delay, three seconds leave
        // time for about six jets, so a count of two shows that the limit holds.
        bay.SpawnIntervalRange = [0.5f, 0.5f];
        bay.StartDelay = 0;
        bay.GameObject.SetActive(true);
        Run(3);
        Assert.Equal(2, bay.Jets.Count);
        bay.Jets[0].Enemy.Kill();
        // No frame has passed since the kill: the lost jet must leave the list at once.
        Assert.Single(bay.Jets);
        Run(1);
        Assert.Equal(2, bay.Jets.Count);
        bay.GameObject.SetActive(false);
        // The pool is counted too, because a jet that is merely dropped from the list would still
        // be flying.
        Assert.Equal((0, 0), (bay.Jets.Count, Pools.CountInUse("Bosses/Common/JetPlane")));
    }

    [Fact]
    public void Jet_that_leaves_the_screen_returns_from_the_top()
    {
        JetPlane jet = Pools.Spawn<JetPlane>("Bosses/Common/JetPlane", new Vector2(3, -6), 180);
        jet.BeginFlight(ship.State.Transform, isReturning: false);
        Run(2);
        // After leaving the screen, the jet waits at its return height and counts as not launched.
        Assert.Equal((jet.ReturnHeight, false), (jet.Transform.Position.Y, jet.IsLaunched));
        int frames = 0;
        // The limit of 400 ends the loop even if the jet never returns; the count is then 400,
        // which lies outside the accepted range. The lower bound of 100 rejects a jet that comes
        // back too soon.
        for (; frames < 400 && jet.Transform.Position.Y > 6; frames++)
            World.RunFrame();
        Assert.InRange(frames, 100, 399);
    }

    [Fact]
    public void Crate_rewards_that_appear_together_turn_in_different_ways()
    {
        const int Ways = 4;
        Transform[] icons =
        [
            .. Enumerable
                .Range(0, Ways)
                .Select(static _ => Pools.Spawn("Bosses/Common/CrateRewardToken").Transform.GetChild(0)),
        ];
        Run(0.3f);
        // Four distinct rotations are only possible if no two icons turn alike, although all were
        // spawned in the same frame.
        Assert.Equal(Ways, icons.Select(static icon => icon.LocalRotation).Distinct().Count());
    }

    [Fact]
    public void Each_ripe_egg_drops_once_and_is_replaced_and_its_hatched_units_are_counted_while_they_live()
    {
        EggNest group = new GameObject("Eggs").Add<EggNest>();
        for (int i = 0; i < 2; i++)
        {
            EggSlot slot = new GameObject("Slot", active: false)
            {
                Transform = { Position = new Vector2(i, 4) },
            }.Add<EggSlot>();
            slot.EggTemplates = ["Bosses/Common/BroodEgg"];
            slot.Nest = group;
            slot.GrowthDelay = 1;
            slot.GameObject.SetActive(true);
        }
        // Both slots ripen after their delay of one second, so two eggs are ready.
        Run(1.1f);
        // Three drops are requested for two ripe eggs. The third finds none and must do no harm.
        for (int i = 0; i < 3; i++)
            group.DropEgg();
        Assert.Empty(group.RipeSlots);
        // This is long enough for both slots to ripen again and for the dropped eggs to hatch.
        Run(4.2f);
        Assert.Equal(2, group.RipeSlots.Count);
        int hatched = HatchedUnits.UnitsByBrood["brood"].Count;
        // The two eggs together must have left two to four living units.
        Assert.InRange(hatched, 2, 4);
        HatchedUnits.UnitsByBrood["brood"][0].Get<Enemy>()!.Kill();
        // A killed unit must be uncounted at once, as no frame runs in between.
        Assert.Equal(hatched - 1, HatchedUnits.UnitsByBrood["brood"].Count);
    }

    /// <summary>
    /// With the ship at the worm, one charge is drained in the first second: 0.5 percent of the
    /// boss's maximum of 1000 is 5, so its health rises from 100 to 105. At a distance of 3.5
    /// nothing is drained, and it stays at 100.
    /// </summary>
    [Theory]
    [InlineData(0, 105)]
    [InlineData(3.5f, 100)]
    public void Worm_heals_the_boss_only_by_what_it_has_drained_from_a_nearby_ship(float away, float health)
    {
        WormSpawner nest = new GameObject("Nest").Add<WormSpawner>();
        Enemy boss = new GameObject("Boss").Add<Enemy>();
        (boss.Health, boss.MaxHealth, nest.HealTarget) = (100, 1000, boss);
        nest.Spawn();
        Worm worm = nest.Worms.Single();
        // Without its own movement, the worm stays where the test puts it, so the distance to the
        // ship is exactly the given one.
        worm.Movement.Enabled = false;
        worm.HealPercentPerCharge = 0.5f;
        worm.ChargeSeconds = 1;
        worm.Enemy.Transform.Position = Vector2.Zero;
        ship.Controller.Transform.Position = new Vector2(away, 0);
        // The ship must outlast the contact with the worm. The drain is expected to work in spite
        // of the invulnerability.
        ship.State.Protection.ExtendInvulnerability(99);
        Run(1);
        // From down here the worm has to end its flight: four seconds later it must be back in its
        // pool, whether or not it had anything to deliver.
        worm.Transform.Position = new Vector2(0, -6);
        Run(4);
        Assert.Equal((health, 0), (MathF.Round(boss.Health), Pools.CountInUse(nest.WormTemplate)));
    }

    [Fact]
    public void Snake_closes_the_gap_of_a_destroyed_link_and_reassembles_after_spreading_out()
    {
        GameObject wave = Templates.Create(BossCatalog.GetWavePath(4, 1));
        Snake snake = wave.GetInChildren<Snake>(inactive: true)!;
        BossController boss = wave.GetInChildren<BossController>(inactive: true)!;
        // The boss would otherwise jump around and bend the snake, which would distort the
        // measured lengths.
        boss.Get<JumpingBossMove>()!.Enabled = false;
        // A single volley keeps the scattering short enough for the snake to reassemble within the
        // test.
        snake.ScatterVolleyCount = 1;
        boss.Transform.Position = new Vector2(0, 3);
        Run(4);
        float length = Length();
        snake.Nodes[3].Get<BossPart>()!.KillOrWeaken(false);
        Run(2);
        // The snake must be shorter than before, because the gap has closed, but must not have
        // collapsed into its head.
        Assert.InRange(Length(), length * 0.3f, length * 0.95f);
        snake.StartScatterFire();
        Run(1.5f);
        // Between head and tail the snake starts with six links. One has been destroyed, so five
        // spread out.
        Assert.Equal(5, snake.ScatteredNodes.Count);
        // The smallest distance is tested, so all the scattered links must be more than one unit
        // from the head.
        Assert.True(
            snake.ScatteredNodes.Min(node => Vector2.Distance(node.NextPosition, snake.Nodes[0].NextPosition)) > 1
        );
        Run(4);
        Assert.True(Length() < length * 0.95f);

        // Measures the straight line from head to tail at the time of the call, so a bent snake
        // counts as shorter than it is.
        float Length() => Vector2.Distance(snake.Nodes[0].NextPosition, snake.Nodes[^1].NextPosition);
    }

    /// <summary>Even in the frame in which the links turn towards the places they fly to.</summary>
    [Fact]
    public void Health_bars_of_snake_links_stay_beside_the_links_when_these_spread_out()
    {
        Snake snake = TestBattle.CreateBoss<Snake>(4);
        Run(4);
        // Leaves out the head and the tail, which are the first and the last node.
        List<SnakeNode> links = [.. snake.Nodes.Skip(1).SkipLast(1)];
        for (int hit = 0; hit < 2; hit++)
        {
            links.ForEach(static link => link.Get<BossPart>()!.ChangeHealth(-1, DamageType.None));
            Run(0.1f);
        }
        snake.StartScatterFire();
        World.RunFrame();
        // The bar has to be to the right of the collider's right edge. A bar that turned along
        // with its link could end up on another side.
        Assert.All(
            links,
            static link =>
                Assert.True(
                    link.GetInChildren<PartHealthBar>()!.Transform.Position.X > link.Get<CircleCollider>()!.Bounds.Max.X
                )
        );
    }

    /// <summary>The tail is the only part that can still be hit.</summary>
    [Fact]
    public void Tail_of_a_snake_without_links_stays_visible_beside_the_moving_head()
    {
        GameObject wave = Templates.Create(BossCatalog.GetWavePath(4, 1));
        Snake snake = wave.GetInChildren<Snake>(inactive: true)!;
        BossController boss = wave.GetInChildren<BossController>(inactive: true)!;
        boss.Get<JumpingBossMove>()!.Enabled = false;
        Run(3);
        CircleCollider tail = snake.Nodes[^1].Get<CircleCollider>()!;
        // Half the height of the head's sprite serves as its radius in the check below.
        float head = snake.Nodes[0].GetInChildren<SpriteRenderer>()!.Bounds.Size.Y / 2;
        // Destroys the links, so that the tail has only the head to follow.
        boss.KillCurrentPhaseParts(false);
        // The head moves sideways, back, down and up again, so the tail is dragged along in
        // several directions and could slip under the head at a turn.
        foreach (Vector2 place in (Vector2[])[new(0, 3), new(2, 3), new(0, 3), new(0, 1), new(0, 3)])
        {
            boss.Transform.TweenPosition(place, 1);
            // The movement takes one second; the other half gives the tail time to settle.
            Run(1.5f);
            // Subtracting the tail's radius from the distance of the centres gives the distance to
            // its nearest edge. If that exceeds the head's radius, the whole tail is uncovered.
            Assert.True(
                Vector2.Distance(snake.Nodes[0].NextPosition, tail.Bounds.Center) - tail.Bounds.Size.X / 2 > head
            );
        }
    }

    [Fact]
    public void New_link_joins_the_snake_in_front_of_its_tail_unless_it_is_destroyed_first()
    {
        Snake snake = TestBattle.CreateBoss<Snake>(4);
        Run(0.1f);
        SnakeNode tail = snake.Nodes[^1];
        snake.SendNewNode();
        snake.SendNewNode();
        // Destroyed on its way, this link must never join, and it must leave the list at once for
        // Single to succeed.
        snake.NewNodes[0].Enemy.Kill();
        NewSnakeNode fresh = snake.NewNodes.Single();
        Run(9);
        // Eight nodes at the start and one that arrived make nine. The newcomer is the last but
        // one, and the tail is still the same node.
        Assert.Equal((9, fresh.Node, tail), (snake.Nodes.Count, snake.Nodes[^2], snake.Nodes[^1]));
        // The snake may have scattered by itself in the past nine seconds. Clearing the flag lets
        // the next attack start from a known state.
        snake.AreNodesScattered = false;
        snake.ScatterVolleyCount = 1;
        snake.StartScatterFire();
        Run(0.5f);
        // The body has seven links, but the formation only six places.
        Assert.Equal(6, snake.ScatteredNodes.Count);
        // Once it has joined, the new link is in both lists, and its death must remove it from
        // both.
        fresh.Enemy.Kill();
        Assert.Equal((8, 0), (snake.Nodes.Count, snake.NewNodes.Count));
    }

    [Fact]
    public void Pong_shield_returns_the_ball_and_a_ball_that_passes_the_boss_damages_it()
    {
        ship.Controller.FrontShield = new GameObject("Bat", parent: ship.Controller.Transform).Add<Shield>();
        PongGame game = TestBattle.CreateBoss<PongGame>(11);
        Run(0.1f);
        // Otherwise, a ball that passes the boss could not take any health from it.
        game.Boss.CanPartsTakeDamage = true;
        game.StartGame();
        Run(2.3f);
        PongBall ball = game.Ball;
        Assert.Equal((false, true), (ship.Controller.Steering.CanMoveVertically, ball.IsMoving));
        float health = game.Boss.Health;
        // The ball falls at 8 units per second from just above the shield, so it meets the shield
        // well within the 0.2 seconds.
        ball.Transform.Position = new Vector2(0, -4);
        ball.Body.Velocity = new Vector2(0, -8);
        ship.Controller.FrontShield.Transform.Position = new Vector2(0.3f, -4.2f);
        // The opponent's bat must not return the ball that is sent past the boss below.
        game.Opponent!.Enabled = false;
        Run(0.2f);
        Assert.True(ball.Body.Velocity.Y > 0);
        ball.Transform.Position = new Vector2(3, 4.8f);
        ball.Body.Velocity = new Vector2(0, 8);
        Run(0.2f);
        // At the top the ball must both bounce back and cost the boss health.
        Assert.True(ball.Body.Velocity.Y < 0 && game.Boss.Health < health);
        game.StopGame();
        Assert.Equal((true, false), (ship.Controller.Steering.CanMoveVertically, ball.GameObject.IsActive));
        // The ball of a game that was stopped at its start does not fly early in the next one.
        game.StartGame();
        Run(1);
        game.StopGame();
        game.StartGame();
        // This is 2.5 seconds after the first start but only 1.5 after the second. A launch left
        // over from the stopped game would have set the ball moving by now, as the first game had
        // it moving after 2.3 seconds.
        Run(1.5f);
        Assert.False(ball.IsMoving);
        Run(1);
        Assert.True(ball.IsMoving);
    }

    [Fact]
    public void Repair_bot_heals_the_most_damaged_part_until_the_bot_is_destroyed()
    {
        RepairBot mender = TestBattle.CreateBoss<RepairBot>(6);
        Run(0.1f);
        BossPart part = mender.Boss.Phases[0].Parts[2];
        // This part is damaged as well, but only by a tenth. The bot must prefer the one that has
        // lost half.
        mender.Boss.Phases[0].Parts[1].Health *= 0.9f;
        float hurt = part.Health = part.MaxHealth / 2;
        Run(6);
        Assert.True(part.Health > hurt);
        mender.Enemy.Kill();
        // Read again after the kill, since the part was healed until then; from here on it must
        // not change at all.
        hurt = part.Health;
        Run(2);
        Assert.Equal((hurt, false), (part.Health, mender.GameObject.IsActive));
    }

    [Fact]
    public void Each_lost_freighter_costs_a_fifth_of_the_convoy_bar_and_the_last_fighter_wins_the_minigame()
    {
        GameObject field = Templates.Create("Bosses/Common/Convoy");
        field.SetActive(true);
        ConvoyDefenseGame convoy = field.Get<ConvoyDefenseGame>()!;
        Run(9);
        Assert.InRange(convoy.Freighters.Count, 2, 3);
        Assert.Distinct(convoy.Freighters.Select(static ally => ally.Lane));
        ConvoyFreighter lost = convoy.Freighters[0];
        int lane = lost.Lane;
        lost.TakeHit(lost.MaxHealth);
        // The second hit strikes a freighter that is already lost and must cost nothing: one loss
        // leaves 1 - 0.2 = 0.8, while counting it twice would leave 0.6.
        lost.TakeHit(lost.MaxHealth);
        Assert.Equal((0.8f, null), (MathF.Round(convoy.ConvoyStrength, 2), convoy.FreightersByLane[lane]));
        // Nine lost fighters keep the game running; the tenth ends it and deactivates the field.
        for (int i = 0; i < 9; i++)
            convoy.OnFighterLost();
        Assert.True(field.IsActive);
        convoy.OnFighterLost();
        Assert.False(field.IsActive);
    }

    /// <summary>
    /// Damage bonuses of the ship apply to the port as well. A bomb damages the boss itself, so it must not count again
    /// for each port.
    /// </summary>
    [Fact]
    public void Shots_at_a_port_reduce_the_bar_of_the_enemy_side_but_bombs_do_not()
    {
        GameObject field = Templates.Create("Bosses/Common/Convoy");
        field.SetActive(true);
        ConvoyDefenseGame convoy = field.Get<ConvoyDefenseGame>()!;
        ConvoyBossPart port = Templates.Create("Bosses/Common/ConvoyBossPart").Get<ConvoyBossPart>()!;
        Run(0.1f);
        port.ChangeHealth(-10_000, DamageType.None);
        Assert.Equal(0.9f, convoy.EnemyStrength, 3);
        // A bonus of 1 doubles the damage. The first shot took a tenth of the bar, so the same
        // shot now takes two tenths: 0.9 becomes 0.7.
        ship.Battle.Stats.DamageBonus.AddBonus("gift", 1, true);
        port.ChangeHealth(-10_000, DamageType.None);
        Assert.Equal(0.7f, convoy.EnemyStrength, 3);
        BombAndShield.Instance.DetonateBomb(true);
        Run(1.2f);
        Assert.Equal(0.7f, convoy.EnemyStrength, 3);
    }

    /// <summary>The boss flees instead of starting its last phase, and the wave is still won.</summary>
    [Fact]
    public void Boss_that_flees_counts_as_defeated()
    {
        // Three phases with one part each. The flight clip raises OnFinish 0.9 seconds after its
        // start, and that is what ends the boss.
        TinyBoss tiny = new([1, 1, 1], clips: "state P0_S0 loop 100\nstate P1_FlyAway once 1\n  at 0.9 OnFinish");
        BossEscape.AddTo(tiny.Boss, 1);
        foreach (int phase in new[] { 0, 1 })
        {
            Assert.Equal((phase, false), (tiny.Boss.PhaseIndex, tiny.Boss.IsDying));
            tiny.GetPart(phase).Kill();
            Run(0.1f);
        }
        // While the boss is fleeing, nothing may hurt the winner any more.
        Assert.True(TheShip.Player!.Protection.IsInvulnerable);
        Run(1.2f);
        // The index stays at 1, which shows that the third phase never began.
        Assert.Equal((1, true), (tiny.Boss.PhaseIndex, tiny.Boss.IsDying));
        Assert.Empty(Battlefield.Enemies);
    }

    /// <summary>
    /// The egg hatches a boss. As a larva it takes several times the damage; later it grows up with full health. It
    /// dies with its nest.
    /// </summary>
    [Fact]
    public void Boss_larva_grows_up_with_full_health_and_dies_with_its_nest()
    {
        TinyBoss tiny = new([1]);
        GameObject nest = Templates.Create("Bosses/Common/Nest", parent: tiny.Boss.Transform);
        nest.SetActive(true);
        // Waits for the hatching itself rather than for a fixed time; the larva is then the only
        // boss besides the tiny one.
        RunUntil(static () => BossController.AllBosses.Count >= 2);
        BossController young = Assert.Single(BossController.AllBosses, boss => boss != tiny.Boss);
        Run(0.1f);
        Assert.Equal((true, 50), (young.Get<BossLarva>()!.IsLarva, young.MaxHealth));
        young.Phases[0].Parts[0].TakePureDamage(5);
        // Pure damage of 5 costs 20 of the 50 health, so a larva takes four times the damage.
        Assert.Equal(30, young.Health);
        Run(6.2f);
        // Health is back at 50 rather than 30: growing up also makes up for the damage taken as a
        // larva.
        Assert.Equal((false, 50), (young.Get<BossLarva>()!.IsLarva, young.Health));
        nest.SetActive(false);
        Run(0.1f);
        Assert.True(young.IsDying);
    }

    [Fact]
    public void Dropped_egg_does_not_hatch_after_the_boss_has_died()
    {
        TinyBoss tiny = new([1]);
        Templates.Create("Bosses/Common/Nest", parent: tiny.Boss.Transform).SetActive(true);
        RunUntil(static () => GameObject.FindAll<Egg>().Any(static egg => egg.IsFalling));
        Egg egg = Assert.Single(GameObject.FindAll<Egg>(), static egg => egg.IsFalling);
        // This is the boss's only part, so its loss kills the boss while the egg is still in the
        // air.
        tiny.GetPart(0).Kill();
        Run(3);
        Assert.False(egg.IsFalling);
        // Covers both the dead boss and one that might have hatched.
        Assert.Empty(BossController.AllBosses);
    }

    /// <summary>
    /// The most damaged living part regains about a hundredth of its health per second. A lost healer is replaced only
    /// after a while.
    /// </summary>
    [Fact]
    public void Healers_repair_the_most_damaged_living_part_and_are_not_replaced_at_once()
    {
        TinyBoss tiny = new([3]);
        GameObject menders = Templates.Create("Bosses/Common/Menders", parent: tiny.Boss.Transform);
        tiny.GetPart(0, 0).Health = 100;
        tiny.GetPart(0, 1).Health = 200;
        // A destroyed part has the least health of all, so a healer that ignored its death would
        // choose it.
        tiny.GetPart(0, 2).Kill();
        menders.SetActive(true);
        Run(3.5f);
        BossRepairer[] ships = [.. Battlefield.Enemies.OfType<BossRepairer>()];
        Assert.Equal((2, true), (ships.Length, Array.TrueForAll(ships, ship => ship.TargetPart == tiny.GetPart(0, 0))));
        // Only the chosen part gains health; the less damaged one must remain at exactly 200.
        Assert.Equal((true, 200), (tiny.GetPart(0, 0).Health > 105, tiny.GetPart(0, 1).Health));
        ships[0].Kill();
        Run(8);
        Assert.Single(Battlefield.Enemies.OfType<BossRepairer>());
    }

    [Fact]
    public void Healer_reused_from_the_pool_does_not_show_the_beam_of_its_previous_use()
    {
        TinyBoss tiny = new([1]);
        BossRepairer Send() => Pools.Spawn<BossRepairer>("Bosses/Common/BossRepairer", Vector2.Zero);
        // The damage gives the healer something to repair, so that its beam is switched on.
        tiny.GetPart(0).Health = 1;
        BossRepairer first = Send();
        first.Boss = tiny.Boss;
        Run(0.1f);
        Assert.True(first.RepairBeam.GameObject.IsActive);
        // Returned to the pool while its beam is on, which is the state that must not reach the
        // next user.
        Pools.Despawn(first.GameObject);
        Assert.False(Send().RepairBeam.GameObject.IsActive);
    }

    [Fact]
    public void Repairs_of_a_part_by_all_healers_together_are_limited_to_its_full_health()
    {
        TinyBoss tiny = new([1]);
        BossRepairer healer = Templates.Create("Bosses/Common/BossRepairer").Get<BossRepairer>()!;
        healer.Boss = tiny.Boss;
        healer.RepairedFractionPerSecond = 2;
        GameObject bot = new("Bot", active: false);
        RepairBot other = bot.Add<RepairBot>();
        (other.Boss, other.Enemy, other.Arm, other.RepairEffect, other.RepairedFractionPerSecond) = (
            tiny.Boss,
            bot.Add<Enemy>(),
            bot.Transform,
            new("Ray"),
            2
        );
        bot.SetActive(true);
        // Adds up the health regained in all rounds. Without a shared limit, two healers at twice
        // the full health per second would restore up to eight times the full health in the two
        // seconds.
        float mended = 0;
        for (int i = 0; i < 20; i++)
        {
            // Reset in each round, so that the part is never full and only the limit on the total
            // can stop the repairs.
            tiny.GetPart(0).Health = 1;
            Run(0.1f);
            mended += tiny.GetPart(0).Health - 1;
        }
        Assert.Equal(tiny.GetPart(0).MaxHealth, mended, 0.1f);
    }

    [Fact]
    public void Mini_boss_heals_itself_by_no_more_than_its_full_health_in_total()
    {
        TinyBoss tiny = new([1]);
        SelfHealing mending = tiny.Wave.Add<SelfHealing>();
        mending.Enemy = tiny.GetPart(0);
        mending.HealFraction = 0.5f;
        float mended = 0;
        // Four heals of half the health each would restore twice the full amount, so the limit has
        // to cut the later ones.
        for (int i = 0; i < 4; i++)
        {
            tiny.GetPart(0).Health = 1;
            mending.HealEnemy();
            Run(1.2f);
            mended += tiny.GetPart(0).Health - 1;
        }
        Assert.Equal(tiny.GetPart(0).MaxHealth, mended, 1f);
    }
}
