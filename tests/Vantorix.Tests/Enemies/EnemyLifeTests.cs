/*
 * Checks what an enemy carries from one life into the next, and how its health, marks, drops and
 * removal are handled during a life. Many tests follow one path: send an enemy, change it, remove
 * it, send another and use Assert.Same to prove that the pool returned the same object, since
 * otherwise nothing about reuse would be tested. Run lets game time pass between the steps, so its
 * lengths are chosen to fall before or after a certain moment. Wave count, kill count, level and
 * match bonus are static and shared with the game code.
 */
using System.Reflection;

namespace Vantorix.Tests;

public class EnemyLifeTests : GameTest
{
    /// <summary>
    /// Covers private state too, but GetFields does not return the private fields that a base class
    /// declares.
    /// </summary>
    const BindingFlags AllFields = BindingFlags.Public | BindingFlags.NonPublic | BindingFlags.Instance;

    /// <summary>
    /// xUnit creates a new instance of the class for each test case, so each case has its own ship.
    /// </summary>
    readonly TestShip ship;

    public EnemyLifeTests()
    {
        ship = TestShip.CreateIdle(new Vector2(3, -6));
    }

    /// <summary>
    /// Returns the simple fields of the enemy and what belongs to it, and the state of all its objects.
    /// </summary>
    static Dictionary<string, object?> Values(Enemy enemy)
    {
        Dictionary<string, object?> values = [];
        FormationAttacks attacks = enemy.FormationAttacks!;
        // The list is kept by hand: state in a component that is missing here is not compared.
        // Each entry must exist on the enemy, because GetType is called on it.
        object[] parts =
        [
            enemy,
            enemy.Flight!,
            enemy.Flight!.Jump,
            enemy.Flight.FlyPast,
            enemy.Flight.Swap,
            enemy.Flight.Ring,
            enemy.Flight.Tour,
            attacks,
            attacks.Dive,
            attacks.Teleport,
            attacks.Fly,
            enemy.LargeAttack!,
            enemy.DeathShot!,
            enemy.Drops,
            enemy.Fire,
            enemy.Guns,
            enemy.Hits,
            enemy.Shield,
            enemy.Status,
        ];
        foreach (object part in parts)
        {
            foreach (FieldInfo field in part.GetType().GetFields(AllFields))
            {
                // Only types that compare by value are kept; a reference would say nothing about
                // the state of the object behind it. Keys look like "EnemyDrops.QuestDropChance",
                // so two parts of the same type would overwrite each other's entries.
                if (field.FieldType.IsPrimitive || field.FieldType.IsEnum || field.FieldType == typeof(Vector2))
                    values[part.GetType().Name + "." + field.Name] = field.GetValue(part);
            }
        }
        // Hidden children count too, because a mark left visible or hidden by mistake is just what
        // a reused enemy could inherit. An object with several components is found several times,
        // hence Distinct. Objects that share a name share an entry, and the last one wins.
        foreach (
            GameObject child in enemy.GetAllInChildren<Component>(inactive: true).Select(c => c.GameObject).Distinct()
        )
            (values[child.Name + " shows"], values[child.Name + " stands"], values[child.Name + " measures"]) = (
                child.IsActiveSelf,
                child.Transform.LocalPosition,
                child.Transform.LocalScale
            );
        values["body"] = enemy.Transform.GetChild(0).LocalPosition;
        values["colour"] = enemy.BodySprite!.Color;
        values["size"] = enemy.Transform.LocalScale;
        values["turn"] = enemy.Transform.LocalRotation;
        values["hit box"] = enemy.Get<BoxCollider>()!.Enabled;
        return values;
    }

    /// <summary>
    /// Each action brings a living enemy into a state in which it is then killed. The test looks it
    /// up by name, so the test data consists of plain strings.
    /// </summary>
    static readonly Dictionary<string, Action<Enemy, TestShip>> LastMoments = new()
    {
        ["many effects"] = static (enemy, ship) =>
        {
            // This freeze lasts half a second and is over before the next effects begin, so the
            // enemy has been through a whole freeze as well as the unfinished one below.
            enemy.Flight!.Freeze(0.5f);
            Run(1);
            // Nine seconds is far longer than the enemy still has to live, so these effects are
            // still running when it is killed.
            enemy.Status.ApplyBurn(9);
            enemy.Status.ApplySlow(9, 0.5f);
            enemy.ApplyStun(9);
            enemy.Status.OpenWeakSpot(9);
            enemy.Guns.ApplyEmp(9);
            enemy.Status.ApplyToxicBlast();
            enemy.Flight.Freeze(9);
            Run(0.5f);
            // Its freezing attack meets a ship that is already frozen.
            ship.Controller.Stun.FreezeWeapon(99);
            enemy.FrostMark!.SetActive(enemy.IsFrostEnemy = true);
            enemy.TakeAreaDamage(1, DamageType.None);
            enemy.Transform.LocalScale = new Vector2(2);
            enemy.DeathBlastElement = ElementType.Fire;
            enemy.Drops.HasDropped = enemy.Guns.IsHeldByWind = enemy.IsInExtraWave = true;
            enemy.LaserShield = new LaserShield();
            enemy.Flight.FlyPast.Start();
            enemy.Flight.Swap.Start();
        },
        ["a hit that made it flinch"] = static (enemy, _) =>
        {
            enemy.Hits.Flinch();
            // The pause is short so that the kill follows closely on the start of the flinch.
            Run(0.1f);
        },
        ["its arrival from the depth"] = static (enemy, _) =>
        {
            // The enemy is killed first so that the pool hands out the same object for an arrival
            // in another manner. The caller's reference therefore stays valid, and its next Kill
            // hits the enemy while its hit box is still off.
            enemy.Kill();
            Assert.Same(enemy, TestEnemy.Send(appears: EnemyAppearance.Shrinks));
            Run(0.7f);
            Assert.False(enemy.Get<BoxCollider>()!.Enabled);
        },
    };

    public static TheoryData<string> LastMomentNames => [.. LastMoments.Keys];

    [Theory, MemberData(nameof(LastMomentNames))]
    public void Enemy_reused_from_the_pool_has_the_same_state_as_a_new_one_despite(string lastMoment)
    {
        // Both lives start from the same seed. Otherwise values drawn at random would differ and
        // look like leftovers of the first life.
        GameRandom.Seed(3);
        Enemy first = TestEnemy.Send(isShield: true);
        // Taken before any time passes, as is the second snapshot, so both show the same moment of
        // a life.
        Dictionary<string, object?> fresh = Values(first);
        Run(1);
        LastMoments[lastMoment](first, ship);
        first.Kill();
        Assert.False(first.GameObject.IsActive);
        // Time passes with the enemy in the pool, so that anything its first life left pending can
        // act on it before it is reused.
        Run(1);

        GameRandom.Seed(3);
        Enemy second = TestEnemy.Send(isShield: true);
        Assert.Same(first, second);
        Dictionary<string, object?> again = Values(second);
        // These entries may differ between the two lives. A name added here is no longer checked
        // at all.
        string[] free =
        [
            // They pulse.
            "Shield measures",
            "Ring measures",
            // These are set before they are used.
            "EnemyFlight.ReturnPosition",
            "EnemyDrops.QuestDropChance",
            "EnemyDrops.BossQuestDropChance",
            "Enemy.HasStarted",
        ];
        // Lists the names of the entries that differ, so a failure shows which state was left
        // over. An entry missing from the second life makes the lookup throw, while one that only
        // the second life has goes unnoticed.
        Assert.Empty(
            fresh.Where(value => !Equals(value.Value, again[value.Key])).Select(value => value.Key).Except(free)
        );
        // Equal fields are not enough: the reused enemy must also reach its place near (0, 3) and
        // fire.
        Run(1.2f);
        Assert.True(Vector2.Distance(new Vector2(0, 3), second.Transform.Position) < 0.3f);
        Assert.True(PatternField.Count > 0);
    }

    /// <summary>A frozen enemy is not slowed, so this needs another life.</summary>
    [Fact]
    public void Enemy_killed_while_it_is_slowed_and_takes_damage_over_time_can_suffer_both_again_when_reused()
    {
        for (int life = 0; life < 2; life++)
        {
            Enemy enemy = TestEnemy.Send();
            Run(1);
            // In the second life this is the real check for leftovers: full health and a speed
            // factor of 1, although the enemy died slowed and burning down.
            Assert.Equal((100, 1), (enemy.Health, enemy.Status.MoveSpeedFactor));
            enemy.Status.ApplySlow(9, 0.5f);
            enemy.Status.ApplyDamageOverTime(90, 9, DamageType.None);
            Run(1);
            // 90 points over 9 seconds are about 10 a second, so roughly 90 of 100 should be left.
            // The range allows for the exact moments at which the damage falls.
            Assert.InRange(enemy.Health, 80, 95);
            Assert.Equal(0.5f, enemy.Status.MoveSpeedFactor);
            enemy.Kill();
        }
    }

    /// <summary>The bomb strikes each enemy a moment later, and its object may already be another enemy then.</summary>
    [Fact]
    public void Bomb_spares_enemies_that_enter_after_it()
    {
        Enemy enemy = TestEnemy.Send(hp: 10);
        Run(0.6f);
        BombAndShield.Instance.DetonateBomb(isFree: true);
        // The enemy dies and its object is sent out again before any time passes, so the strike
        // that is still on its way finds a different enemy in the same object.
        enemy.Kill();
        Assert.Same(enemy, TestEnemy.Send(hp: 10));
        // Long enough for the delayed strike to land; checking at once would pass even if the bomb
        // hit the newcomer.
        Run(1.2f);
        Assert.Equal(10, enemy.Health);
    }

    /// <summary>
    /// Enemies that come from a trap or from a special enemy get their health only from their template.
    /// </summary>
    [Theory]
    [InlineData("Enemies/WaveEnemy", 120)]
    [InlineData("Traps/Diver", 24)]
    public void Enemies_of_a_player_who_often_wins_matches_have_extra_health_each_time_they_are_reused(
        string template,
        float health
    )
    {
        ship.Battle.Mode = MatchMode.GetMode(MatchFormat.ForKind(MatchKind.PvP1vs1));
        MatchDifficulty.EnemyHealthBonusPercent = 20;
        // The bonus must be added to the base value in each life: 100 becomes 120 three times.
        // Added to the health of the previous life, it would give 120, 144 and 172.8.
        float[] lives = new float[3];
        for (int life = 0; life < lives.Length; life++)
        {
            Enemy enemy = template == "Enemies/WaveEnemy" ? TestEnemy.Send() : Pools.Spawn<Enemy>(template);
            World.RunFrame();
            lives[life] = enemy.Health;
            enemy.Kill();
        }
        // The bonus is static and would reach other tests. It is set back before the assertion,
        // because a failing assertion would skip whatever follows it.
        MatchDifficulty.EnemyHealthBonusPercent = 0;
        Assert.Equal([health, health, health], lives);
    }

    [Fact]
    public void Sprite_of_an_enemy_that_is_hit_while_it_appears_stays_in_its_hit_box()
    {
        Enemy enemy = TestEnemy.Send();
        // Sixty hits of 0.1 take only about 6 of 100 points, so the enemy survives while a new hit
        // arrives in each frame, before the flinch from the last one can end.
        for (int hit = 0; hit < 60; hit++)
        {
            enemy.TakeAreaDamage(0.1f, DamageType.None);
            World.RunFrame();
        }
        Run(0.5f);
        // The offset must be exactly zero. A flinch that took an already shifted position as its
        // resting place would leave the body a little further away with each hit.
        Assert.Equal(Vector2.Zero, enemy.Transform.GetChild(0).LocalPosition);
    }

    /// <summary>
    /// The effects would cover the whole field while the enemy appears at ten times its size, and mark an empty place
    /// while it teleports.
    /// </summary>
    [Fact]
    public void Effects_of_a_gift_and_of_a_last_shot_are_hidden_while_the_enemy_appears_or_teleports()
    {
        Enemy enemy = TestEnemy.Send(appears: EnemyAppearance.Shrinks, gift: EnemyDrop.PowerUp);
        enemy.DeathShot!.IsArmed = true;
        Run(0.7f);
        // Makes sure that the enemy is still oversized at 0.7 seconds; otherwise the hidden marks
        // would prove nothing. Half a second later it has arrived and both marks must show.
        Assert.True(enemy.Transform.LocalScale.X > 2);
        Assert.Equal((false, false), Marks());
        Run(0.5f);
        Assert.Equal((true, true), Marks());
        enemy.FormationAttacks!.Teleport.Begin();
        Run(4.2f);
        // The disabled hit box shows that the enemy is away in the middle of its teleport. The
        // same check after another 3.2 seconds shows that it is back.
        Assert.False(enemy.Get<BoxCollider>()!.Enabled);
        Assert.Equal((false, false), Marks());
        Run(3.2f);
        Assert.True(enemy.Get<BoxCollider>()!.Enabled);
        Assert.Equal((true, true), Marks());

        (bool, bool) Marks() => (enemy.PowerUpMark!.IsActive, enemy.DeathShot!.Mark.IsActive);
    }

    [Fact]
    public void Enemy_with_a_lifetime_destroys_itself_in_each_life()
    {
        Enemy enemy = TestEnemy.Send();
        enemy.Kill();
        // Set while the enemy lies in the pool, so that it holds from the first moment of the next
        // life. It is not set again for the second one.
        enemy.LifetimeSeconds = 1;
        for (int life = 0; life < 2; life++)
        {
            Assert.Same(enemy, TestEnemy.Send());
            // 0.8 seconds lie before the end of the one-second life and 1.2 seconds after it. Time
            // carried over from the first life would make the second end too early.
            Run(0.8f);
            Assert.True(enemy.GameObject.IsActive);
            Run(0.4f);
            Assert.False(enemy.GameObject.IsActive);
        }
    }

    [Fact]
    public void Reused_enemy_has_a_return_point_again_after_the_old_one_was_destroyed_with_its_formation()
    {
        GameObject formation = new("Formation");
        Enemy enemy = TestEnemy.Send();
        FormationAttacks attacks = enemy.FormationAttacks!;
        // The marker now belongs to the formation and is destroyed with it, while the enemy itself
        // has already gone back to the pool.
        attacks.SlotMarker!.SetParent(formation.Transform);
        BattlePool.Despawn(enemy.Transform);
        formation.DestroyNow();
        Assert.Same(enemy, TestEnemy.Send());
        Assert.Same(enemy.Transform, attacks.SlotMarker.Parent);
        // A planned flight out of the formation makes the enemy use its flight attack, and it must
        // still be alive a second later.
        attacks.Fly.IsPlanned = true;
        Run(1);
        Assert.True(enemy.GameObject.IsActive);
    }

    /// <summary>
    /// The text names the case in a failure message. The last entry destroys the object outright.
    /// </summary>
    public static TheoryData<string, Action<Enemy>> Removals =>
        new()
        {
            { "a shot", enemy => enemy.Kill() },
            { "a cleared screen", enemy => enemy.Despawn() },
            { "an escape", enemy => enemy.GameObject.Add<PrizeCarrier>().Leave() },
            { "a forgotten one taken back", enemy => BattlePool.Despawn(enemy.Transform) },
            { "the end of its wave", enemy => enemy.GameObject.DestroyNow() },
        };

    [Theory]
    [MemberData(nameof(Removals))]
    public void Wave_counts_each_enemy_exactly_once_however_it_is_removed(string how, Action<Enemy> end)
    {
        Enemy first = TestEnemy.Send();
        Enemy second = TestEnemy.Send();
        Assert.Equal(2, WaveTracker.Count);
        Run(0.5f);
        int killed = Battlefield.TotalKills;
        end(first);
        // The enemy has already been removed, so a late death check must not count it a second
        // time.
        first.DieIfOutOfHealth();
        // Not each kind of removal is a kill, so the total may stay the same or rise by one, but
        // not by two.
        Assert.True(Battlefield.TotalKills <= killed + 1, how);
        Assert.True(WaveTracker.Count == 1, how);
        Run(0.5f);
        end(second);
        Assert.Equal(0, WaveTracker.Count);
        Assert.Empty(Battlefield.Enemies);
    }

    [Fact]
    public void Hatchling_reused_from_the_pool_has_full_health()
    {
        Enemy first = Pools.Spawn<Enemy>("Enemies/Hatchling", Vector2.Zero);
        float health = first.Health;
        first.TakePureDamage(1000);
        // Nothing sets the health between the two spawns, so it has to be restored by the spawning
        // itself.
        Enemy again = Pools.Spawn<Enemy>("Enemies/Hatchling", Vector2.Zero);
        Assert.Same(first, again);
        Assert.Equal(health, again.Health);
    }

    /// <summary>All players of a match must meet the same enemies.</summary>
    [Fact]
    public void Health_of_enemies_in_a_match_does_not_depend_on_the_last_campaign_level()
    {
        CurrentBattle.Level = 125;
        float InMode(BattleModeId id)
        {
            // The mode must be set before the enemy is sent, because it decides the health that
            // the enemy receives.
            ship.Battle.Mode = BattleMode.All.First(mode => mode.Id == id);
            return TestEnemy.Send().MaxHealth;
        }
        // At level 125 a campaign enemy has 150 points, while a match enemy keeps the 100 that
        // TestEnemy gives it.
        Assert.Equal((150, 100), (InMode(BattleModeId.Campaign), InMode(BattleModeId.Match)));
    }

    [Fact]
    public void Trial_ship_drops_once_in_its_level_but_not_in_other_modes()
    {
        CurrentBattle.Level = 9;
        new GameObject("Waves").Add<LevelManager>().WaveNumber = 9;
        bool DropsIn(BattleModeId id)
        {
            ship.Battle.Mode = BattleMode.All.First(mode => mode.Id == id);
            return TestEnemy.Send().Drops.TryDropTrialShip();
        }
        // The calls run from left to right, and their order matters. The first two must refuse
        // without using up the drop, the third gets it, and the fourth finds it already taken.
        Assert.Equal(
            (false, false, true, false),
            (
                DropsIn(BattleModeId.Match),
                DropsIn(BattleModeId.Endless),
                DropsIn(BattleModeId.Campaign),
                DropsIn(BattleModeId.Campaign)
            )
        );
    }
}
