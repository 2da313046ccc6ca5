namespace Vantorix.Tests;

public class BossTrickTests
{
    readonly TestShip ship = new();

    public BossTrickTests()
    {
        Rng.Seed(3);
        GameStart.Register();
        ship.Battle.Mode = BattleMode.Campaign;
        ship.Controller.Enabled = false;
        ship.Controller.Transform.Position = new Vector2(0, -5);
    }

    [Fact]
    public void Jet_spawner_replaces_lost_jets_up_to_its_limit_and_removes_all_jets_when_disabled()
    {
        MGJetSpawner bay = new GameObject("Bay", active: false)
        {
            Transform = { Position = new Vector2(0, 3) },
        }.Add<MGJetSpawner>();
        bay.maxPlanes = 2;
        bay.spawnInterval = [0.5f, 0.5f];
        bay.startDelay = 0;
        bay.GameObject.SetActive(true);
        TestShip.Run(3);
        Assert.Equal(2, bay.planes.Count);
        bay.planes[0].enemy.Kill();
        Assert.Single(bay.planes);
        TestShip.Run(1);
        Assert.Equal(2, bay.planes.Count);
        bay.GameObject.SetActive(false);
        Assert.Equal((0, 0), (bay.planes.Count, Pools.LiveCount("Bosses/Common/JetPlane")));
    }

    [Fact]
    public void Jet_that_leaves_the_screen_returns_from_the_top()
    {
        MGJetPlane jet = Pools.Spawn<MGJetPlane>("Bosses/Common/JetPlane", new Vector2(3, -6), 180);
        jet.Spawn(ship.State.Transform, fromOutside: false);
        TestShip.Run(2);
        Assert.Equal((jet.spawnY, false), (jet.Transform.Position.Y, jet.isLaunched));
        int frames = 0;
        for (; frames < 400 && jet.Transform.Position.Y > 6; frames++)
            World.Tick();
        Assert.InRange(frames, 100, 399);
    }

    [Fact]
    public void Each_ripe_egg_drops_once_and_its_hatched_units_are_counted_while_they_live()
    {
        MGEggSlotGroup group = new GameObject("Eggs").Add<MGEggSlotGroup>();
        for (int i = 0; i < 2; i++)
        {
            MGEggSlot slot = new GameObject("Slot", active: false)
            {
                Transform = { Position = new Vector2(i, 4) },
            }.Add<MGEggSlot>();
            slot.eggTemplates = ["Bosses/Common/BroodEgg"];
            slot.group = group;
            slot.loadTime = 1;
            slot.GameObject.SetActive(true);
        }
        TestShip.Run(1.1f);
        for (int i = 0; i < 3; i++)
            group.Launch();
        Assert.Empty(group.availSlots);
        TestShip.Run(4.2f);
        int hatched = MGEggSpawnManager.spawned["brood"].Count;
        Assert.InRange(hatched, 2, 4);
        MGEggSpawnManager.spawned["brood"][0].Get<Enemy>()!.Kill();
        Assert.Equal(hatched - 1, MGEggSpawnManager.spawned["brood"].Count);
    }

    [Theory]
    [InlineData(0, 105)]
    [InlineData(3.5f, 100)]
    public void Worm_heals_the_boss_only_by_what_it_has_drained_from_a_nearby_ship(float away, float health)
    {
        MGSpawnWorms nest = new GameObject("Nest").Add<MGSpawnWorms>();
        Enemy boss = new GameObject("Boss").Add<Enemy>();
        (boss.hp, boss.maxHp, nest.healTarget) = (100, 1000, boss);
        nest.Spawn();
        MGWorm worm = nest.worms.Single();
        worm.nav.Enabled = false;
        worm.maxHealPercent = 0.5f;
        worm.chargeTime = 1;
        worm.enemy.Transform.Position = Vector2.Zero;
        ship.Controller.Transform.Position = new Vector2(away, 0);
        ship.State.SetInvul(99);
        TestShip.Run(1);
        worm.Transform.Position = new Vector2(0, -6);
        TestShip.Run(4);
        Assert.Equal((health, 0), (MathF.Round(boss.hp), Pools.LiveCount(nest.wormTemplate)));
    }

    [Fact]
    public void Snake_closes_the_gap_of_a_destroyed_link_and_reassembles_after_spreading_out()
    {
        GameObject wave = Templates.Create(BossBook.WaveOf(4, 1));
        MGSnake snake = wave.GetInChildren<MGSnake>(inactive: true)!;
        MGBossController boss = wave.GetInChildren<MGBossController>(inactive: true)!;
        boss.Get<MGBossMove>()!.Enabled = false;
        snake.matrixLoopCount = 1;
        boss.Transform.Position = new Vector2(0, 3);
        TestShip.Run(4);
        float length = Length();
        snake.nodes[3].Get<MGBaseModule>()!.Kill(false);
        TestShip.Run(2);
        Assert.InRange(Length(), length * 0.3f, length * 0.95f);
        snake.UseSkill_Matrix();
        TestShip.Run(1.5f);
        Assert.Equal(5, snake.splitNodes.Count);
        Assert.True(snake.splitNodes.Min(node => Vector2.Distance(node.place, snake.nodes[0].place)) > 1);
        TestShip.Run(4);
        Assert.True(Length() < length * 0.95f);

        float Length() => Vector2.Distance(snake.nodes[0].place, snake.nodes[^1].place);
    }

    /// <summary>Even in the frame in which the links turn towards the places they fly to.</summary>
    [Fact]
    public void Health_bars_of_snake_links_stay_beside_the_links_when_these_spread_out()
    {
        GameObject wave = Templates.Create(BossBook.WaveOf(4, 1));
        MGSnake snake = wave.GetInChildren<MGSnake>(inactive: true)!;
        TestShip.Run(4);
        List<MGSnakeNode> links = [.. snake.nodes.Skip(1).SkipLast(1)];
        for (int hit = 0; hit < 2; hit++)
        {
            links.ForEach(static link => link.Get<MGBaseModule>()!.AddHealth(-1, DamageType._NONE));
            TestShip.Run(0.1f);
        }
        snake.UseSkill_Matrix();
        World.Tick();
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
        GameObject wave = Templates.Create(BossBook.WaveOf(4, 1));
        MGSnake snake = wave.GetInChildren<MGSnake>(inactive: true)!;
        MGBossController boss = wave.GetInChildren<MGBossController>(inactive: true)!;
        boss.Get<MGBossMove>()!.Enabled = false;
        TestShip.Run(3);
        CircleCollider tail = snake.nodes[^1].Get<CircleCollider>()!;
        float head = snake.nodes[0].GetInChildren<SpriteRenderer>()!.Bounds.Size.Y / 2;
        boss.KillCurrentPhase(false);
        foreach (Vector2 place in (Vector2[])[new(0, 3), new(2, 3), new(0, 3), new(0, 1), new(0, 3)])
        {
            boss.Transform.TweenPosition(place, 1);
            TestShip.Run(1.5f);
            Assert.True(Vector2.Distance(snake.nodes[0].place, tail.Bounds.Center) - tail.Bounds.Size.X / 2 > head);
        }
    }

    [Fact]
    public void New_link_joins_the_snake_in_front_of_its_tail_unless_it_is_destroyed_first()
    {
        GameObject wave = Templates.Create(BossBook.WaveOf(4, 1));
        MGSnake snake = wave.GetInChildren<MGSnake>(inactive: true)!;
        TestShip.Run(0.1f);
        MGSnakeNode tail = snake.nodes[^1];
        snake.CallIn();
        snake.CallIn();
        snake.freshNodes[0].enemy.Kill();
        MGSnakeCallIn fresh = snake.freshNodes.Single();
        TestShip.Run(9);
        Assert.Equal((9, fresh.node, tail), (snake.nodes.Count, snake.nodes[^2], snake.nodes[^1]));
        snake.isSplit = false;
        snake.matrixLoopCount = 1;
        snake.UseSkill_Matrix();
        TestShip.Run(0.5f);
        // The body has seven links, but the formation only six places.
        Assert.Equal(6, snake.splitNodes.Count);
        fresh.enemy.Kill();
        Assert.Equal((8, 0), (snake.nodes.Count, snake.freshNodes.Count));
    }

    [Fact]
    public void Pong_shield_returns_the_ball_and_a_ball_that_passes_the_boss_damages_it()
    {
        ship.Controller.frontShield = new GameObject("Bat", parent: ship.Controller.Transform).Add<MGShield>();
        GameObject wave = Templates.Create(BossBook.WaveOf(11, 1));
        MGPongGame game = wave.GetInChildren<MGPongGame>(inactive: true)!;
        TestShip.Run(0.1f);
        game.mgbc.canTakeDamage = true;
        game.StartGame();
        TestShip.Run(2.3f);
        MGPongBall ball = game.ball;
        Assert.Equal((false, true), (ship.Controller.canMoveY, ball.isMoving));
        float health = game.mgbc.hp;
        ball.Transform.Position = new Vector2(0, -4);
        ball.rig.Velocity = new Vector2(0, -8);
        ship.Controller.frontShield.Transform.Position = new Vector2(0.3f, -4.2f);
        game.mover!.Enabled = false;
        TestShip.Run(0.2f);
        Assert.True(ball.rig.Velocity.Y > 0);
        ball.Transform.Position = new Vector2(3, 4.8f);
        ball.rig.Velocity = new Vector2(0, 8);
        TestShip.Run(0.2f);
        Assert.True(ball.rig.Velocity.Y < 0 && game.mgbc.hp < health);
        game.StopGame();
        Assert.Equal((true, false), (ship.Controller.canMoveY, ball.GameObject.Active));
    }

    [Fact]
    public void Repair_bot_heals_the_most_damaged_part_until_the_bot_is_destroyed()
    {
        GameObject wave = Templates.Create(BossBook.WaveOf(6, 1));
        MGUFOBot mender = wave.GetInChildren<MGUFOBot>(inactive: true)!;
        TestShip.Run(0.1f);
        MGBaseModule part = mender.boss.phaseObjects[0][2];
        mender.boss.phaseObjects[0][1].hp *= 0.9f;
        float hurt = part.hp = part.maxHp / 2;
        TestShip.Run(6);
        Assert.True(part.hp > hurt);
        mender.enemy.Kill();
        hurt = part.hp;
        TestShip.Run(2);
        Assert.Equal((hurt, false), (part.hp, mender.GameObject.Active));
    }

    [Fact]
    public void Each_lost_freighter_costs_a_fifth_of_the_convoy_bar_and_the_last_fighter_wins_the_minigame()
    {
        GameObject field = Templates.Create("Bosses/Common/Convoy");
        field.SetActive(true);
        MGMinigame_ConvoyDefense convoy = field.Get<MGMinigame_ConvoyDefense>()!;
        TestShip.Run(9);
        Assert.InRange(convoy.allies.Count, 2, 3);
        Assert.Distinct(convoy.allies.Select(static ally => ally.laneIndex));
        MGCD_Ally lost = convoy.allies[0];
        int lane = lost.laneIndex;
        lost.TakeHit(lost.maxHp);
        lost.TakeHit(lost.maxHp);
        Assert.Equal((0.8f, null), (MathF.Round(convoy.hpAlly, 2), convoy.allyLanes[lane]));
        for (int i = 0; i < 9; i++)
            convoy.OnEnemyDie();
        Assert.True(field.Active);
        convoy.OnEnemyDie();
        Assert.False(field.Active);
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
        MGMinigame_ConvoyDefense convoy = field.Get<MGMinigame_ConvoyDefense>()!;
        MGCD_EnemyHit port = Templates.Create("Bosses/Common/Port").Get<MGCD_EnemyHit>()!;
        TestShip.Run(0.1f);
        port.AddHealth(-10_000, DamageType._NONE);
        Assert.Equal(0.9f, convoy.hpEnemy, 3);
        ship.Battle.mod_Damage.AddMod("gift", 1, true);
        port.AddHealth(-10_000, DamageType._NONE);
        Assert.Equal(0.7f, convoy.hpEnemy, 3);
        ItemInGamePlay.Instance.BoomClick(true);
        TestShip.Run(1.2f);
        Assert.Equal(0.7f, convoy.hpEnemy, 3);
    }

    /// <summary>The boss flees instead of starting its last phase, and the wave is still won.</summary>
    [Fact]
    public void Boss_that_flees_counts_as_defeated()
    {
        TinyBoss tiny = new([1, 1, 1], clips: "state P0_S0 loop 100\nstate P1_FlyAway once 1\n  at 0.9 OnFinish");
        MGBossFlyAway.EnableFor(tiny.Boss, 1);
        foreach (int phase in new[] { 0, 1 })
        {
            Assert.Equal((phase, false), (tiny.Boss.currentPhase, tiny.Boss.isBossDestroyed));
            tiny.Part(phase).Kill();
            TestShip.Run(0.1f);
        }
        Assert.True(TheShip.Player!.isInvul);
        TestShip.Run(1.2f);
        Assert.Equal((1, true), (tiny.Boss.currentPhase, tiny.Boss.isBossDestroyed));
        Assert.Empty(GameManager.aliveEnemies);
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
        for (int i = 0; i < 100 && MGBossController.instances.Count < 2; i++)
            TestShip.Run(0.1f);
        MGBossController young = Assert.Single(MGBossController.instances, boss => boss != tiny.Boss);
        TestShip.Run(0.1f);
        Assert.Equal((true, 50), (young.isLarva, young.maxHp));
        young.phase0Objs[0].TakePureDamage(5);
        Assert.Equal(30, young.hp);
        TestShip.Run(6.2f);
        Assert.Equal((false, 50), (young.isLarva, young.hp));
        nest.SetActive(false);
        TestShip.Run(0.1f);
        Assert.True(young.isBossDestroyed);
    }

    [Fact]
    public void Dropped_egg_does_not_hatch_after_the_boss_has_died()
    {
        TinyBoss tiny = new([1]);
        Templates.Create("Bosses/Common/Nest", parent: tiny.Boss.Transform).SetActive(true);
        for (int i = 0; i < 100 && !GameObject.FindAll<MGEgg>().Any(static egg => egg.isDropping); i++)
            TestShip.Run(0.1f);
        MGEgg egg = Assert.Single(GameObject.FindAll<MGEgg>(), static egg => egg.isDropping);
        tiny.Part(0).Kill();
        TestShip.Run(3);
        Assert.False(egg.isDropping);
        Assert.Empty(MGBossController.instances);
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
        tiny.Part(0, 0).hp = 100;
        tiny.Part(0, 1).hp = 200;
        tiny.Part(0, 2).Kill();
        menders.SetActive(true);
        TestShip.Run(3.5f);
        MGHealer[] ships = [.. GameManager.aliveEnemies.OfType<MGHealer>()];
        Assert.Equal((2, true), (ships.Length, Array.TrueForAll(ships, ship => ship.targetModule == tiny.Part(0, 0))));
        Assert.Equal((true, 200), (tiny.Part(0, 0).hp > 105, tiny.Part(0, 1).hp));
        ships[0].Kill();
        TestShip.Run(8);
        Assert.Single(GameManager.aliveEnemies.OfType<MGHealer>());
    }

    [Fact]
    public void Healer_reused_from_the_pool_does_not_show_the_beam_of_its_previous_use()
    {
        TinyBoss tiny = new([1]);
        MGHealer Send() => Pools.Spawn<MGHealer>("Bosses/Common/Healer", Vector2.Zero);
        tiny.Part(0).hp = 1;
        MGHealer first = Send();
        first.targetShip = tiny.Boss;
        TestShip.Run(0.1f);
        Assert.True(first.healingToolContainer.GameObject.Active);
        Pools.Despawn(first.GameObject);
        Assert.False(Send().healingToolContainer.GameObject.Active);
    }

    [Fact]
    public void Repairs_of_a_part_by_all_healers_together_are_limited_to_its_full_health()
    {
        TinyBoss tiny = new([1]);
        MGHealer healer = Templates.Create("Bosses/Common/Healer").Get<MGHealer>()!;
        healer.targetShip = tiny.Boss;
        healer.healingRate = 2;
        GameObject bot = new("Bot", active: false);
        MGUFOBot other = bot.Add<MGUFOBot>();
        (other.boss, other.enemy, other.arm, other.repairEffect, other.repairShare) = (
            tiny.Boss,
            bot.Add<Enemy>(),
            bot.Transform,
            new("Ray"),
            2
        );
        bot.SetActive(true);
        float mended = 0;
        for (int i = 0; i < 20; i++)
        {
            tiny.Part(0).hp = 1;
            TestShip.Run(0.1f);
            mended += tiny.Part(0).hp - 1;
        }
        Assert.Equal(tiny.Part(0).maxHp, mended, 0.1f);
    }

    [Fact]
    public void Mini_boss_heals_itself_by_no_more_than_its_full_health_in_total()
    {
        TinyBoss tiny = new([1]);
        EnemyHealer mending = tiny.Wave.Add<EnemyHealer>();
        mending.enemy = tiny.Part(0);
        mending.share = 0.5f;
        float mended = 0;
        for (int i = 0; i < 4; i++)
        {
            tiny.Part(0).hp = 1;
            mending.Mend();
            TestShip.Run(1.2f);
            mended += tiny.Part(0).hp - 1;
        }
        Assert.Equal(tiny.Part(0).maxHp, mended, 1f);
    }
}
