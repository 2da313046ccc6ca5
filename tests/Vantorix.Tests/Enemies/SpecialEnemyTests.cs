/*
 * Plays out special enemies in a simulated battle and checks what is left on the field after set
 * stretches of game time. The constructor supplies an idle ship that cannot die, which gives the
 * enemies a target. A test spawns its enemy through SpecialEnemy.Find or straight from Pools, lets
 * time pass with Run, and then compares pool counts, WaveTracker.Count and PatternField.Count.
 * Several tests go through two lives, because the second spawn can receive the object that the
 * first one gave back, along with whatever state it failed to reset.
 */
namespace Vantorix.Tests;

public class SpecialEnemyTests : GameTest
{
    readonly TestShip ship;

    public SpecialEnemyTests()
    {
        ship = TestShip.CreateIdle(new Vector2(3, -6));
        // Enemies fire during these tests, some of which last a minute of game time, and the ship
        // has to outlast them.
        ship.State.CanDie = false;
    }

    /// <summary>
    /// Counts anew at each read, so the same expression can be compared before and after a step.
    /// </summary>
    static (int Eggs, int Bats) EggsAndBats => (Pools.CountInUse("Enemies/Egg"), Pools.CountInUse("Enemies/EggBat"));

    /// <summary>
    /// Three bats hatch from the egg. One that survives turns into an egg with one more bat. The wave waits for all of
    /// them.
    /// </summary>
    [Fact]
    public void Bat_that_survives_for_a_while_turns_into_an_egg()
    {
        BatEgg egg = Pools.Spawn<BatEgg>("Enemies/Egg", new Vector2(0, 6));
        // The health values expected below relate to this number: 20 for a bat is a twentieth of
        // it, and 200 for the last egg is half.
        egg.Enemy.SetFullHealth(400);
        Run(3);
        Assert.Equal((1, 0), EggsAndBats);
        // After three seconds at height 6 no bat has hatched. At height 2 three of them hatch
        // within four seconds.
        egg.Transform.Position = new Vector2(0, 2);
        Run(4);
        Assert.Equal((1, 3), EggsAndBats);
        Assert.Equal(4, WaveTracker.Count);
        // Battlefield.Enemies holds the egg too. Get finds no EggBat on it, and OfType drops that
        // null, so the array holds just the three bats.
        EggBat[] bats = [.. Battlefield.Enemies.Select(static enemy => enemy.Get<EggBat>()).OfType<EggBat>()];
        Assert.All(bats, static bat => Assert.Equal(20, bat.Enemy.Health));
        bats[0].Enemy.Kill();
        bats[1].Enemy.Kill();
        // With two bats and the egg gone, bats[2] is the one that can turn into an egg during the
        // next four seconds.
        egg.Enemy.Kill();
        Run(4);
        Assert.Equal((1, 0), EggsAndBats);
        Enemy nest = Assert.Single(Battlefield.Enemies);
        Assert.Equal((200, 1), (nest.Health, nest.Get<BatEgg>()!.MaxBats));
        nest.Kill();
        Run(0.1f);
        Assert.Equal(0, WaveTracker.Count);
        // The pool can hand out an egg that was limited to one bat a moment ago, so the limit has
        // to be back at 3.
        Assert.Equal(3, Pools.Spawn<BatEgg>("Enemies/Egg").MaxBats);
    }

    [Theory]
    [InlineData(2, 5, 4)]
    [InlineData(3, 2, 3)]
    public void Enemies_spat_out_by_a_mouth_disappear_with_it(int numMini, int maxMini, int spat)
    {
        MouthEnemy mouth = Pools.Spawn<MouthEnemy>("Enemies/Mouth2", new Vector2(0, 2));
        (mouth.MouthsPerVolley, mouth.MaxMouths) = (numMini, maxMini);
        Run(14);
        // The limit does not cut a volley. Pairs with a limit of 5 stop at 4 instead of filling
        // the fifth place, and a volley of three comes out whole although the limit is 2.
        Assert.Equal(spat, Pools.CountInUse("Enemies/SmallMouth2"));
        mouth.Get<Enemy>()!.Kill();
        // No time passes after the kill, so the small mouths have to go back to their pool within
        // the call to Kill.
        Assert.Equal(0, Pools.CountInUse("Enemies/SmallMouth2"));
    }

    /// <summary>All players of a match must meet the same enemy.</summary>
    [Fact]
    public void Variant_of_a_mouth_in_a_match_depends_on_its_wave_and_not_on_the_last_campaign_level()
    {
        ship.Battle.Mode = BattleMode.All.First(static mode => mode.Id == BattleModeId.Match);
        // The object stays inactive, so the spawner serves as a carrier of the wave name and sends
        // nothing itself.
        BaseSpawner wave = new GameObject("Wave", active: false).Add<EnemySpawner>();
        wave.WaveDataName = "3-1";
        new GameObject("Waves").Add<LevelManager>().Spawners.Add(wave);
        // The two sources disagree: the wave name begins with 3 and the campaign level is 1. The
        // expected kind 3 therefore shows that the wave decides.
        CurrentBattle.Level = 1;
        Assert.Equal(3, SpecialEnemy.Find("mouth")!.Spawn(null, 10).Get<MouthEnemy>()!.SmallMouthKind);
    }

    [Fact]
    public void Mother_ship_replaces_lost_fighters_but_never_has_more_than_four()
    {
        SpecialEnemy.Find("mother")!.Spawn(null, 100);
        for (int loss = 0; loss < 2; loss++)
        {
            Run(30);
            Assert.Equal(4, Pools.CountInUse("Enemies/MotherShipFighter"));
            // IsEscort picks a fighter and passes over the mother ship, whose death would end the
            // replacements.
            Battlefield.Enemies.Find(static enemy => enemy.IsEscort)!.Kill();
            // Counted before any time passes, so the gap is still open. The next round's 30
            // seconds must fill it up to four again, and no further.
            Assert.Equal(3, Pools.CountInUse("Enemies/MotherShipFighter"));
        }
    }

    /// <summary>They are spawned in the middle of a frame, and drawn before their first update.</summary>
    [Fact]
    public void Spawned_fighters_and_hatchlings_show_their_own_sprite_from_the_first_frame()
    {
        // A fixed seed makes the random choices, and so the frames in which fighters appear, the
        // same in each run.
        GameRandom.Seed(3);
        SpecialEnemy.Find("mother")!.Spawn(null, 100);
        HashSet<Enemy> sent = [];
        while (sent.Count < 4)
        {
            World.RunFrame();
            // Add returns true just for an enemy not yet in the set, so a fighter is checked once,
            // at the end of the frame in which it first shows up.
            foreach (Enemy fighter in Battlefield.Enemies.Where(enemy => enemy.IsEscort && sent.Add(enemy)))
                Assert.Equal(fighter.Kind, fighter.Look!.Kind);
        }
        for (int egg = 0; egg < 6; egg++)
        {
            Enemy young = null!;
            // The delay of 0 makes the spawn happen inside the next RunFrame instead of between
            // two frames, and that call fills in the variable before it is read.
            ship.State.CallLater(() => young = Pools.Spawn<Enemy>("Enemies/Hatchling", new Vector2(0, 3)), 0);
            World.RunFrame();
            Sprite? first = young.Look!.Body.Sprite;
            World.RunFrame();
            // By now the hatchling has had a full frame of its own. A sprite left over from an
            // earlier life would have been replaced in it and would differ from the first.
            Assert.Equal(first, young.Look.Body.Sprite);
        }
    }

    /// <summary>One destroyed post is enough. A wall reused from the pool has both again.</summary>
    [Fact]
    public void Trap_wall_ends_when_either_of_its_posts_is_destroyed()
    {
        for (int life = 0; life < 2; life++)
        {
            LightningPosts wall = SpecialEnemy.Find("wall")!.Spawn(null, 10).Get<LightningPosts>()!;
            Run(6);
            // Both posts count as enemies of the wave, hence 2. After one is killed the count must
            // fall to 0, so the surviving post has to leave the wave as well.
            Assert.Equal((2, true), (WaveTracker.Count, wall.GameObject.IsActive));
            (life == 0 ? wall.LeftPost : wall.RightPost).GameObject.Get<Enemy>()!.Kill();
            Run(0.1f);
            Assert.Equal((0, false), (WaveTracker.Count, wall.GameObject.IsActive));
        }
    }

    /// <summary>One reused from the pool must not still see the ship that has destroyed it.</summary>
    [Fact]
    public void Searchlight_enemy_fires_only_at_a_ship_in_its_light()
    {
        ship.Controller.GameObject.Add<CircleCollider>().Radius = 0.1f;
        for (int life = 0; life < 2; life++)
        {
            // Off to the side and out of the light: 14 seconds must pass without a bullet. In the
            // second life this also shows that the ship seen in the first one is forgotten.
            ship.Controller.Transform.Position = new Vector2(3.4f, 5);
            GameObject watcher = SpecialEnemy.Find("watcher")!.Spawn(null, 100);
            Run(14);
            Assert.Equal(0, PatternField.Count);
            ship.Controller.Transform.Position = new Vector2(0, -3);
            Run(9);
            Assert.NotEqual(0, PatternField.Count);
            LineOfSight sight = watcher.Get<Searchlight>()!.Sight;
            // The enemy has to die while its sight still holds the ship. Otherwise nothing could
            // be carried over, and the second life would prove nothing.
            RunUntil(() => sight.ShipColliders.Count > 0);
            watcher.Get<Enemy>()!.Kill();
            Run(0.1f);
            // Bullets left from this life would break the expected count of 0 in the next one.
            PatternField.Clear();
        }
    }

    /// <summary>Charges burn a ship that stays in their rings. Without the sapper they never ignite.</summary>
    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void Charges_disappear_at_once_when_their_sapper_is_shot_and_otherwise_after_they_have_burned(bool isShot)
    {
        GameObject sapper = SpecialEnemy.Find("sapper")!.Spawn(null, 100);
        Run(6.2f);
        // At 6.2 seconds all seven charges have been laid and none has burned out yet, so both
        // cases start from the same state.
        Assert.Equal(7, Pools.CountInUse("Enemies/SapperCharge"));
        if (isShot)
            sapper.Get<Enemy>()!.Kill();
        Run(isShot ? 0.1f : 3);
        Assert.Equal(0, Pools.CountInUse("Enemies/SapperCharge"));
    }

    [Theory]
    [InlineData("Traps/GiftDrone")]
    [InlineData("Enemies/Thrower")]
    public void Traps_and_enemies_reused_from_the_pool_fire_again(string template)
    {
        for (int life = 0; life < 2; life++)
        {
            GameObject thing = Pools.Spawn(template, new Vector2(0, 4));
            Run(4.5f);
            // One template may fire bullets and the other throw rocks. The sum accepts either, and
            // the message names the template and the life that failed.
            Assert.True(PatternField.Count + Pools.CountInUse("ThrownRock") > 0, $"{template}, life {life}");
            Pools.Despawn(thing);
            PatternField.Clear();
            // Clear empties the bullet field, but rocks are counted in a pool. They get eight
            // seconds to leave, or one from the first life could pass for a shot of the second.
            Run(8);
        }
    }

    [Fact]
    public void Only_ripe_pods_burst_into_bullets()
    {
        GameObject pods = SpecialEnemy.Find("pods")!.Spawn(null, 10);
        Run(4);
        // Skips the first enemy found, so that one stays alive to ripen. The array fixes the list
        // before the kills begin to change the objects.
        foreach (Enemy pod in pods.GetAllInChildren<Enemy>().Skip(1).ToArray())
            pod.Kill();
        Assert.Equal((1, 0), (WaveTracker.Count, PatternField.Count));
        RunUntil(static () => PatternField.Count != 0);
        Run(0.1f);
        // The last pod bursts into 11 bullets, and with it the whole group leaves the wave and is
        // switched off.
        Assert.Equal((0, 11, false), (WaveTracker.Count, PatternField.Count, pods.IsActive));
    }

    /// <summary>
    /// The plate absorbs the shot, the jewel behind it takes no damage, and a bullet is fired back at the ship.
    /// </summary>
    [Fact]
    public void Mirror_enemy_reflects_shots()
    {
        GameObject mirror = SpecialEnemy.Find("mirror")!.Spawn(null, 100);
        Run(3.6f);
        // Stops the enemy's own fire. Together with the clearing below, this makes the reflected
        // bullet the only one that can be counted.
        mirror.GetInChildren<ShotListRepeater>()!.StopAllRoutines();
        PatternField.Clear();
        ReflectShield plate = mirror.GetInChildren<ReflectShield>()!;
        PlayerBullet shot = Pools.Spawn<PlayerBullet>("PlayerBullet", plate.Transform.Position);
        shot.Initialise(BulletHitShape.Needle, 10, 14);
        Run(0.1f);
        Enemy jewel = mirror.Get<Enemy>()!;
        Assert.Equal((jewel.MaxHealth, false, 1), (jewel.Health, shot.GameObject.IsActive, PatternField.Count));
        BulletHandle[] answer = new BulletHandle[1];
        // The array has room for one handle, and a circle of radius 30 around the middle takes in
        // the whole field. The handle lets the test follow the bullet's position afterwards.
        Assert.Equal(1, PatternField.FindInCircle(Vector2.Zero, 30, answer));
        Vector2 target = ship.Controller.Transform.Position;
        float distance = Vector2.Distance(answer[0].Position, target);
        Run(0.5f);
        // A smaller distance half a second later shows that the bullet flies towards the ship, not
        // just that it exists.
        Assert.True(Vector2.Distance(answer[0].Position, target) < distance);
    }

    /// <summary>The chain swings freely, and is complete again when the enemy is reused.</summary>
    [Fact]
    public void Flail_enemy_reused_from_the_pool_swings_its_chain_again()
    {
        for (int life = 0; life < 2; life++)
        {
            GameObject flail = SpecialEnemy.Find("flail")!.Spawn(null, 10);
            Chain chain = flail.GetInChildren<Chain>()!;
            Run(5);
            Transform ball = chain.Weight!.Transform;
            float length = Vector2.Distance(ball.Position, chain.Hook.Transform.Position);
            // A ball more than 1 from the hook shows that the chain has unfolded, and less than 5
            // that it has not come apart.
            Assert.True(ball.GameObject.IsActive && length is > 1 and < 5, $"{length}");
            flail.Get<Enemy>()!.Kill();
            Run(0.1f);
            // The ball has to go with its enemy, and the check for an active ball in the second
            // life requires that it comes back.
            Assert.False(ball.GameObject.IsActive);
        }
    }

    [Fact]
    public void Destroyed_twin_comes_back_unless_the_other_one_is_destroyed_soon_after_it()
    {
        GameObject twins = SpecialEnemy.Find("twins")!.Spawn(null, 10);
        Run(4);
        Enemy[] both = [.. twins.GetAllInChildren<Enemy>()];
        both[0].Kill();
        Run(1);
        Assert.Equal(1, WaveTracker.Count);
        // Five seconds have now passed since the kill. After one the twin was still missing, and
        // now it has to be back.
        Run(4);
        // A twin comes back with less health each time, so that weak ships can beat the pair as well.
        Assert.Equal(2, WaveTracker.Count);
        Assert.InRange(both[0].Health, 0.2f * both[0].MaxHealth, 0.8f * both[0].MaxHealth);
        both[0].Kill();
        Run(1);
        both[1].Kill();
        // The second kill came one second after the first. Six more seconds exceed the five in
        // which a twin returned before, so a late return would be noticed.
        Run(6);
        Assert.Equal((0, false), (WaveTracker.Count, twins.IsActive));
    }

    /// <summary>A blast must return to its pool unchanged, or later ones would do no damage.</summary>
    [Fact]
    public void Egg_is_opened_by_beams_and_blasts_without_ending_the_blast()
    {
        FallingEgg[] eggs = [.. Pools.Spawn("Enemies/FallingEggs", new Vector2(0, 4)).GetAllInChildren<FallingEgg>()];
        // The first egg takes its damage directly, without a bullet, while the second is left to
        // the blast. Both amounts equal the full health, so one hit is enough.
        ShotTargets.TryDamage(eggs[0].GameObject, eggs[0].FullHealth);
        PlayerBullet blast = Pools.Spawn<GrowingExplosion>("Ship4MissileExplosion", eggs[1].Transform.Position).Bullet!;
        blast.Damage = eggs[1].FullHealth;
        // Short enough for the blast to be still burning. If opening the egg had used it up like
        // an ordinary shot, it would be inactive here.
        Run(0.3f);
        Assert.Equal(
            (false, false, true),
            (eggs[0].GameObject.IsActive, eggs[1].GameObject.IsActive, blast.GameObject.IsActive)
        );
    }

    [Theory]
    [InlineData("Enemies/Twins")]
    [InlineData("Enemies/Mouth")]
    [InlineData("Enemies/Eye")]
    [InlineData("Enemies/Flail")]
    [InlineData("Bosses/Common/Guard")]
    public void Roaming_enemy_neither_stops_nor_leaps(string template)
    {
        GameRandom.Seed(1);
        Enemy enemy = Pools.Spawn(template, new Vector2(0, 2)).GetInChildren<Enemy>()!;
        enemy.SetFullHealth(1e6f);
        // Lets the enemy finish its arrival, so that the measurement covers just its roaming.
        Run(20);
        Vector2 start = enemy.Transform.Position;
        Vector2 last = start;
        float farthest = 0;
        for (int frame = 0; frame < 16 * 60; frame++)
        {
            World.RunFrame();
            Vector2 position = enemy.Transform.Position;
            // At 60 frames a second, 0.3 per frame allows a speed of 18 units a second. Anything
            // above that counts as a leap.
            Assert.InRange(Vector2.Distance(last, position), 0, 0.3f);
            // Measures the distance from the start and not the length of the path, so an enemy
            // that trembles on the spot does not pass as roaming.
            farthest = Math.Max(farthest, Vector2.Distance(start, position));
            last = position;
        }
        Assert.True(farthest > 0.5f);
    }
}
