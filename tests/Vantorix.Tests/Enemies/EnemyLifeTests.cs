using System.Reflection;

namespace Vantorix.Tests;

public class EnemyLifeTests : GameTest
{
    const BindingFlags AllFields = BindingFlags.Public | BindingFlags.NonPublic | BindingFlags.Instance;

    readonly TestShip ship;

    public EnemyLifeTests()
    {
        ship = TestShip.CreateIdle(new Vector2(3, -6));
        CurrentBattle.Level = 1;
        CurrentBattle.CampaignDifficulty = Difficulties.Normal;
    }

    static Enemy Send(
        string template = "Enemies/WaveEnemy",
        int hp = 100,
        bool isShield = false,
        EnemyAppearance appears = EnemyAppearance.FliesIn,
        EnemyDrop gift = EnemyDrop.None
    )
    {
        Enemy enemy = Pools.Spawn<Enemy>(template, new Vector2(8, 0));
        enemy.ApplyWaveData(
            new()
            {
                Health = hp,
                FireStartDelay = 0.5f,
                BulletSpeed = 4,
                IsShooter = true,
                ShouldFireRepeatedly = true,
                FireInterval = 1,
                HasShieldCycle = isShield,
                ShieldPhaseSeconds = 1,
                CarriedDrop = gift,
            }
        );
        enemy.StartInWave();
        enemy.Flight!.StartFlight(
            new()
            {
                EntryPoints = [new Vector2(0, 8), new Vector2(0, 3)],
                EntrySeconds = 0.5f,
                Appearance = appears,
            }
        );
        return enemy;
    }

    /// <summary>
    /// Returns the simple fields of the enemy and what belongs to it, and the state of all its objects.
    /// </summary>
    static Dictionary<string, object?> Values(Enemy enemy)
    {
        Dictionary<string, object?> values = [];
        FormationAttacks attacks = enemy.FormationAttacks!;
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
                if (field.FieldType.IsPrimitive || field.FieldType.IsEnum)
                    values[part.GetType().Name + "." + field.Name] = field.GetValue(part);
            }
        }
        foreach (
            GameObject child in enemy.GetAllInChildren<Component>(inactive: true).Select(c => c.GameObject).Distinct()
        )
            (values[child.Name + " shows"], values[child.Name + " stands"], values[child.Name + " measures"]) = (
                child.IsActiveSelf,
                child.Transform.LocalPosition,
                child.Transform.LocalScale
            );
        values["colour"] = enemy.BodySprite!.Color;
        values["size"] = enemy.Transform.LocalScale;
        values["turn"] = enemy.Transform.LocalRotation;
        return values;
    }

    [Fact]
    public void Enemy_reused_from_the_pool_has_the_same_state_as_a_new_one_despite_earlier_effects()
    {
        GameRandom.Seed(3);
        Enemy first = Send(isShield: true);
        Dictionary<string, object?> fresh = Values(first);
        Run(1);
        first.Flight!.Freeze(0.5f);
        Run(1);
        first.Status.ApplyBurn(9);
        first.Status.ApplySlow(9, 0.5f);
        first.ApplyStun(9);
        first.Status.OpenWeakSpot(9);
        first.Guns.ApplyEmp(9);
        first.Status.ApplyToxicBlast();
        first.Flight.Freeze(9);
        Run(0.5f);
        // Its freezing attack meets a ship that is already frozen.
        ship.Controller.Stun.FreezeWeapon(99);
        first.FrostMark!.SetActive(first.IsFrostEnemy = true);
        first.TakeAreaDamage(1, DamageType.None);
        first.Transform.LocalScale = new Vector2(2);
        first.DeathBlastElement = ElementType.Fire;
        first.Drops.HasDropped = first.Guns.IsHeldByWind = first.IsInExtraWave = true;
        first.LaserShield = new LaserShield();
        first.Flight.FlyPast.Start();
        first.Flight.Swap.Start();
        first.Kill();
        Assert.False(first.GameObject.IsActive);
        Run(1);

        GameRandom.Seed(3);
        Enemy second = Send(isShield: true);
        Assert.Same(first, second);
        Dictionary<string, object?> again = Values(second);
        string[] free =
        [
            // They pulse.
            "Shield measures",
            "Ring measures",
            "EnemyDrops.QuestDropChance",
            "EnemyDrops.BossQuestDropChance",
            "Enemy.HasStarted",
        ];
        Assert.Empty(
            fresh.Where(value => !Equals(value.Value, again[value.Key])).Select(value => value.Key).Except(free)
        );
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
            Enemy enemy = Send();
            Run(1);
            Assert.Equal((100, 1), (enemy.Health, enemy.Status.MoveSpeedFactor));
            enemy.Status.ApplySlow(9, 0.5f);
            enemy.Status.ApplyDamageOverTime(90, 9, DamageType.None);
            Run(1);
            Assert.InRange(enemy.Health, 80, 95);
            Assert.Equal(0.5f, enemy.Status.MoveSpeedFactor);
            enemy.Kill();
        }
    }

    /// <summary>The bomb strikes each enemy a moment later, and its object may already be another enemy then.</summary>
    [Fact]
    public void Bomb_spares_enemies_that_enter_after_it()
    {
        Enemy enemy = Send(hp: 10);
        Run(0.6f);
        BombAndShield.Instance.DetonateBomb(isFree: true);
        enemy.Kill();
        Assert.Same(enemy, Send(hp: 10));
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
        float[] lives = new float[3];
        for (int life = 0; life < lives.Length; life++)
        {
            Enemy enemy = template == "Enemies/WaveEnemy" ? Send() : Pools.Spawn<Enemy>(template);
            World.RunFrame();
            lives[life] = enemy.Health;
            enemy.Kill();
        }
        MatchDifficulty.EnemyHealthBonusPercent = 0;
        Assert.Equal([health, health, health], lives);
    }

    [Fact]
    public void Sprite_of_an_enemy_killed_while_it_flinched_is_back_in_its_hit_box_when_reused()
    {
        Enemy enemy = Send();
        for (int life = 0; life < 5; life++)
        {
            enemy.Hits.Flinch();
            Run(0.1f);
            enemy.Kill();
            Assert.Same(enemy, Send());
        }
        enemy.Hits.Flinch();
        Run(0.5f);
        Assert.Equal(Vector2.Zero, enemy.Transform.GetChild(0).LocalPosition);
    }

    [Fact]
    public void Sprite_of_an_enemy_that_is_hit_while_it_appears_stays_in_its_hit_box()
    {
        Enemy enemy = Send();
        for (int hit = 0; hit < 60; hit++)
        {
            enemy.TakeAreaDamage(0.1f, DamageType.None);
            World.RunFrame();
        }
        Run(0.5f);
        Assert.Equal(Vector2.Zero, enemy.Transform.GetChild(0).LocalPosition);
    }

    /// <summary>
    /// The effects would cover the whole field while the enemy appears at ten times its size, and mark an empty place
    /// while it teleports.
    /// </summary>
    [Fact]
    public void Effects_of_a_gift_and_of_a_last_shot_are_hidden_while_the_enemy_appears_or_teleports()
    {
        Enemy enemy = Send(appears: EnemyAppearance.Shrinks, gift: EnemyDrop.PowerUp);
        enemy.DeathShot!.IsArmed = true;
        Run(0.7f);
        Assert.True(enemy.Transform.LocalScale.X > 2);
        Assert.Equal((false, false), Marks());
        Run(0.5f);
        Assert.Equal((true, true), Marks());
        enemy.FormationAttacks!.Teleport.Begin();
        Run(4.2f);
        Assert.False(enemy.Get<BoxCollider>()!.Enabled);
        Assert.Equal((false, false), Marks());
        Run(3.2f);
        Assert.True(enemy.Get<BoxCollider>()!.Enabled);
        Assert.Equal((true, true), Marks());

        (bool, bool) Marks() => (enemy.PowerUpMark!.IsActive, enemy.DeathShot!.Mark.IsActive);
    }

    [Fact]
    public void Enemy_killed_while_it_appears_from_the_depth_can_be_hit_when_reused()
    {
        Enemy enemy = Send(appears: EnemyAppearance.Shrinks);
        Run(0.7f);
        Assert.False(enemy.Get<BoxCollider>()!.Enabled);
        enemy.Kill();
        Assert.Same(enemy, Send());
        Assert.True(enemy.Get<BoxCollider>()!.Enabled);
    }

    /// <summary>Some guns fire in a rhythm, others are fired by an animation or by the enemy itself.</summary>
    [Theory]
    [InlineData("Bosses/MiniTwoGuns")]
    [InlineData("Bosses/MiniGolem")]
    [InlineData("Hell/Turret")]
    public void EMP_silences_every_kind_of_gun_until_it_is_over(string template)
    {
        GameObject thing = Pools.Spawn(template, new Vector2(0, 3));
        Run(8);
        Assert.NotEqual(0, PatternField.Count);
        thing.GetInChildren<Enemy>()!.Guns.ApplyEmp(10);
        // Attacks that began before the EMP may finish.
        Run(2);
        PatternField.Clear();
        Run(7);
        Assert.Equal(0, PatternField.Count);
        Run(8);
        Assert.NotEqual(0, PatternField.Count);
    }

    [Fact]
    public void Thin_shield_of_an_enemy_that_flies_in_can_be_broken_and_does_not_affect_its_next_shield()
    {
        Enemy enemy = Send();
        enemy.Shield.SetEntryShield(true);
        EnemyShield.Break(enemy.ShieldBubble!);
        Assert.False(enemy.Shield.IsUp);
        enemy.Shield.SetEntryShield(true);
        enemy.Kill();
        Assert.Same(enemy, Send(isShield: true));
        Run(1.2f);
        Assert.Equal((true, 1f), (enemy.Shield.IsUp, enemy.ShieldBubble!.Get<SpriteRenderer>()!.Color.A));
    }

    [Fact]
    public void Enemy_that_was_frozen_several_times_fires_at_its_usual_rate()
    {
        Enemy enemy = Send();
        Run(2);
        for (int i = 0; i < 3; i++)
        {
            enemy.Flight!.Freeze(0.3f);
            int held = PatternField.Count;
            Run(0.25f);
            Assert.Equal(held, PatternField.Count);
            Run(0.2f);
        }
        Run(1);
        PatternField.Clear();
        Run(3);
        Assert.Equal(3, PatternField.Count);
    }

    /// <summary>
    /// The ice shield slows everything to a twentieth, so a delay that starts under it would last for minutes.
    /// </summary>
    [Theory]
    [InlineData(0, 0.3f)]
    [InlineData(Enemy.Sniper, 2)]
    public void Enemy_fires_at_its_usual_rate_after_any_two_status_effects_have_ended(int kind, float after)
    {
        (string Name, Action<Enemy> Do)[] effects =
        [
            ("nothing", static _ => { }),
            ("ice", static enemy => enemy.Flight!.Freeze(1.5f)),
            ("a stun", static enemy => enemy.Flight!.Stun(1)),
            ("a pulse", static enemy => enemy.Guns.ApplyEmp(2)),
            ("a chill", static enemy => enemy.Status.ApplySlow(2, 0.5f)),
            ("the ice shield", static enemy => enemy.Status.ApplySlow(3, 0.05f)),
        ];
        int usual = Shots(effects[0].Do, effects[0].Do);
        foreach ((string first, Action<Enemy> begin) in effects)
        {
            foreach ((string second, Action<Enemy> follow) in effects)
                Assert.True(Math.Abs(Shots(begin, follow) - usual) <= 3, $"{first}, then {second}");
        }

        int Shots(Action<Enemy> begin, Action<Enemy> follow)
        {
            GameRandom.Seed(3);
            Enemy enemy = Send();
            enemy.Kind = kind;
            enemy.Fire.IsShooter = kind != Enemy.Sniper;
            Run(after);
            begin(enemy);
            Run(0.4f);
            follow(enemy);
            Run(4.5f);
            int shots = 0;
            for (int second = 0; second < 15; second++)
            {
                PatternField.Clear();
                Run(1);
                shots += PatternField.Count;
            }
            enemy.Kill();
            return shots;
        }
    }

    [Fact]
    public void Enemy_jumps_only_after_it_has_thawed_and_can_jump_again_when_reused()
    {
        Vector2 place = new(0, 3);
        Enemy enemy = Send();
        Run(1);
        enemy.Flight!.Freeze(1);
        enemy.Flight.Jump.Start();
        Run(0.8f);
        Assert.Equal(place, enemy.Transform.Position);
        Run(0.6f);
        Assert.True(Vector2.Distance(place, enemy.Transform.Position) > 0.5f);
        enemy.Kill();

        Assert.Same(enemy, Send(appears: EnemyAppearance.TeleportsIn));
        Run(1);
        Assert.Equal(place, enemy.Transform.Position);
        enemy.Flight.Jump.Start();
        Run(0.4f);
        Assert.True(Vector2.Distance(place, enemy.Transform.Position) > 0.5f);
    }

    [Fact]
    public void Enemy_with_a_lifetime_destroys_itself_in_each_life()
    {
        Enemy enemy = Send();
        enemy.Kill();
        enemy.LifetimeSeconds = 1;
        for (int life = 0; life < 2; life++)
        {
            Assert.Same(enemy, Send());
            Run(0.8f);
            Assert.True(enemy.GameObject.IsActive);
            Run(0.4f);
            Assert.False(enemy.GameObject.IsActive);
        }
    }

    [Fact]
    public void Enemy_frozen_during_a_dive_returns_to_its_normal_size()
    {
        Enemy enemy = Send();
        Run(1);
        DiveAttack dive = enemy.FormationAttacks!.Dive;
        dive.Interval = 0.1f;
        dive.AimedChance = 101;
        dive.Begin();
        Run(1);
        Assert.True(enemy.Transform.LocalScale.X > 1);
        enemy.Flight!.Freeze(1.5f);
        Run(2.4f);
        Assert.Equal(Vector2.One, enemy.Transform.LocalScale);
    }

    [Fact]
    public void Reused_enemy_has_a_return_point_again_after_the_old_one_was_destroyed_with_its_formation()
    {
        GameObject formation = new("Formation");
        Enemy enemy = Send();
        FormationAttacks attacks = enemy.FormationAttacks!;
        attacks.SlotMarker!.SetParent(formation.Transform);
        BattlePool.Despawn(enemy.Transform);
        formation.DestroyNow();
        Assert.Same(enemy, Send());
        Assert.Same(enemy.Transform, attacks.SlotMarker.Parent);
        attacks.Fly.IsPlanned = true;
        Run(1);
        Assert.True(enemy.GameObject.IsActive);
    }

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
        Enemy first = Send();
        Enemy second = Send();
        Assert.Equal(2, WaveTracker.Count);
        Run(0.5f);
        int killed = Battlefield.TotalKills;
        end(first);
        first.DieIfOutOfHealth();
        Assert.True(Battlefield.TotalKills <= killed + 1, how);
        Assert.True(WaveTracker.Count == 1, how);
        Run(0.5f);
        end(second);
        Assert.Equal(0, WaveTracker.Count);
        Assert.Empty(Battlefield.Enemies);
    }

    public static TheoryData<string, Action<Enemy>, DamageType, float> Losses =>
        new()
        {
            { "plain", _ => { }, DamageType.Projectile, 40 },
            { "burned", enemy => enemy.Status.BurnSecondsLeft = 1, DamageType.Projectile, 50 },
            { "burned, final", enemy => enemy.Status.BurnSecondsLeft = 1, DamageType.Fixed, 40 },
            { "not to be hurt", enemy => enemy.IsVulnerable = false, DamageType.Fixed, 0 },
            { "laser shield", enemy => enemy.LaserShield = new LaserShield(), DamageType.Projectile, 0 },
            { "only pure", enemy => enemy.IsImmuneToOrdinaryDamage = true, DamageType.Explosion, 0 },
            { "only pure, pure", enemy => enemy.IsImmuneToOrdinaryDamage = true, DamageType.ShieldPiercing, 40 },
        };

    [Theory]
    [MemberData(nameof(Losses))]
    public void Protection_and_weaknesses_change_the_damage_taken(
        string what,
        Action<Enemy> prepare,
        DamageType kind,
        float loss
    )
    {
        ship.Controller.CurrentShip = 2;
        Enemy enemy = Send();
        float factor = HitDamage.ApplyBonuses(1, kind, enemy);
        prepare(enemy);
        enemy.ChangeHealth(kind == DamageType.Fixed ? -40 : -40 / factor, kind);
        Assert.True(Math.Abs(100 - loss - enemy.Health) < 0.01f, $"{what}: {enemy.Health}");
    }

    [Fact]
    public void Gradual_healing_stops_just_below_full_health_and_does_not_revive_the_dead()
    {
        Enemy enemy = Send();
        enemy.Health = 95;
        enemy.HealGradually(50);
        Run(1.5f);
        Assert.Equal(99.9f, enemy.Health, 0.01f);
        enemy.Health = 0;
        enemy.HealGradually(50);
        Run(0.5f);
        Assert.Equal(0, enemy.Health);
    }

    [Fact]
    public void Hatchling_reused_from_the_pool_has_full_health()
    {
        Enemy first = Pools.Spawn<Enemy>("Enemies/Hatchling", Vector2.Zero);
        float health = first.Health;
        first.TakePureDamage(1000);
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
            ship.Battle.Mode = BattleMode.All.First(mode => mode.Id == id);
            return Send().MaxHealth;
        }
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
            return Send().Drops.TryDropTrialShip();
        }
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
