/*
 * Checks shields, boss pairs, reviving arms, traps, mines and escorts. Tests of catalogued bosses
 * go through Meet, which loads a wave and waits until its boss is fighting, while the others
 * attach one ability to a TinyBoss. Results are often read from BossController.AllBosses and the
 * pool counts, which are shared by all objects in the battle, so each test must account for
 * everything its boss has spawned.
 */
namespace Vantorix.Tests;

/// <summary>Abilities that only certain bosses have, apart from their shots.</summary>
public class BossFeatureTests : GameTest
{
    /// <summary>
    /// Loads the boss's wave at the given difficulty, activates it and returns the first registered
    /// boss after four seconds. The ship is invulnerable for 999 s, so long tests do not end with
    /// its loss.
    /// </summary>
    static BossController Meet(
        int number,
        out GameObject wave,
        BattleModeId mode = BattleModeId.Campaign,
        int difficulty = 1
    )
    {
        TestShip ship = TestShip.CreateIdle(new Vector2(0, -5));
        GameRandom.Seed(3);
        ship.Battle.Mode = BattleMode.All.First(one => one.Id == mode);
        ship.State.Protection.ExtendInvulnerability(999);
        wave = Templates.Create(BossCatalog.GetWavePath(number, difficulty));
        // A level creates its waves inactive and sets the boss's speed when the wave begins. In a match, the boss is
        // not created before that.
        wave.SetActive(false);
        BossVariant variant = wave.Get<BossVariant>()!;
        // The speed must change before CreateOrUpdateBoss, which builds the boss from the variant.
        // The pair test later relies on this value being passed on.
        variant.BulletSpeedFactor *= 1.1f;
        variant.CreateOrUpdateBoss();
        wave.SetActive(true);
        Run(4);
        return BossController.AllBosses[0];
    }

    [Theory]
    [InlineData(BattleModeId.Campaign)]
    [InlineData(BattleModeId.Match)]
    public void Shielded_boss_takes_no_damage_until_both_generators_are_destroyed_and_is_then_stunned(BattleModeId mode)
    {
        BossController boss = Meet(25, out _, mode);
        BossPart armour = boss.Phases[0].Parts[2];
        // The copy allows generators to leave the list as they die. The armour is tested before
        // each kill, so it is hit once with two generators and once with one.
        foreach (BossPart generator in boss.Get<BossShield>()!.Generators.ToArray())
        {
            armour.ChangeHealth(-1, DamageType.None);
            Assert.Equal(armour.MaxHealth, armour.Health);
            generator.KillOrWeaken(false);
        }
        armour.ChangeHealth(-1, DamageType.None);
        // The same hit of 1 now counts, and the stun must have more than a second left.
        Assert.True(armour.Health < armour.MaxHealth && boss.Stun.SecondsLeft > 1);
    }

    [Fact]
    public void Survivor_of_a_boss_pair_is_replaced_by_one_stronger_boss_whose_death_ends_the_wave()
    {
        BossController boss = Meet(43, out GameObject wave, difficulty: 2);
        // Bosses that are inactive or already dying stay out of the count, even if they are still
        // registered.
        BossController[] Fighting() =>
            [.. BossController.AllBosses.Where(static one => one.IsActiveAndEnabled && !one.IsDying)];
        Assert.Equal(2, Fighting().Length);
        BossController other = boss.Get<BossPair>()!.Other;
        // The two bosses must differ in hue so that players can tell them apart.
        Assert.NotEqual(
            boss.Phases[0].Parts[0].FlashingSprite!.Effects.Hue,
            other.Phases[0].Parts[0].FlashingSprite!.Effects.Hue
        );
        boss.Defeat();
        Run(5);
        BossController greater = Assert.Single(Fighting());
        // The survivor itself must not remain: the single fighter has to be a new boss that takes
        // over its bullet speed and attack rounds.
        Assert.NotEqual(other, greater);
        Assert.Equal(other.Speed.BulletFactor, greater.Speed.BulletFactor);
        Assert.Equal(other.Attacks.MainAttackRoundsRange, greater.Attacks.MainAttackRoundsRange);
        // After a full minute, even a slow loss of health would show.
        Run(60);
        Assert.Equal(greater.MaxHealth, greater.Health);
        greater.Defeat();
        Run(6);
        Assert.False(wave.Exists());
    }

    [Fact]
    public void Extra_bullets_of_a_fan_that_is_fired_at_once_get_their_own_directions()
    {
        Meet(6, out GameObject wave, difficulty: 2);
        SwayingFanBurstShot fan = wave.GetInChildren<SwayingFanBurstShot>(inactive: true)!;
        // The number of ways must equal the number of bullets; with fewer ways, some of the 11
        // bullets would share a direction.
        Assert.Equal((11, 11), (fan.BulletCount, fan.WayCount));
    }

    [Fact]
    public void Bursting_web_shell_leaves_one_web()
    {
        _ = new TestShip();
        Pools.Spawn<BurstingBullet>("Bosses/Common/WebShell", new Vector2(0, 3)).Explode();
        Assert.Equal((1, 0), (Pools.CountInUse("Bosses/Common/SpiderWeb"), Pools.CountInUse("Bosses/Common/WebShell")));
    }

    [Fact]
    public void Some_destroyed_arms_revive_in_the_next_phase_with_a_third_of_their_health()
    {
        BossController boss = Meet(31, out _);
        boss.KillCurrentPhaseParts(false);
        Run(6);
        // Phase 0 is searched although the boss is in phase 1, because the revived arms still
        // belong to their old phase.
        BossPart[] back = [.. boss.Phases[0].Parts.Where(static arm => !arm.IsDead)];
        Assert.Equal((1, 2), (boss.PhaseIndex, back.Length));
        Assert.All(back, static arm => Assert.InRange(arm.HealthFraction, 0.3f, 0.4f));
        back[0].KillOrWeaken(false);
        // Losing a revived arm must not count towards finishing the current phase.
        Assert.Equal(1, boss.PhaseIndex);
        boss.KillCurrentPhaseParts(false);
        // The second kill ends phase 1. The arm destroyed again has no active hit box, while the
        // other revived arm can still be hit.
        Assert.Equal((2, false, true), (boss.PhaseIndex, back[0].HitBox!.Enabled, back[1].HitBox!.Enabled));
    }

    [Fact]
    public void Every_third_shot_change_sends_a_trap_and_none_repeats_before_all_have_been_used()
    {
        TinyBoss tiny = new([1]);
        tiny.Boss.GameObject.Add<BossTraps>().Traps = [TrapType.TrapGhostFly, TrapType.TrapWallArena];
        List<int> sent = [];
        for (int change = 1; change <= 6; change++)
        {
            tiny.Boss.Attacks.Play(0);
            Run(4);
            // Walls come in pairs, so count kinds of traps rather than objects.
            if (new[] { "Traps/Ghosts", "Traps/Wall" }.Count(static trap => Pools.CountInUse(trap) > 0) > sent.Count)
                sent.Add(change);
        }
        Assert.Equal([3, 6], sent);
        Assert.Equal(1, Pools.CountInUse("Traps/Ghosts"));
    }

    [Fact]
    public void Trap_avoidance_also_works_against_traps_sent_by_bosses()
    {
        TinyBoss tiny = new([1], static boss => boss.GameObject.Add<BossTraps>().Traps = [TrapType.TrapGhostFly]);
        // A chance of 1 makes avoidance certain, so the result does not depend on the random seed.
        tiny.Ship.Battle.Stats.TrapAvoidChance.AddBonus("test", 1, replace: true);
        tiny.Boss.Get<BossTraps>()!.SendTrap();
        Run(4);
        Assert.Equal(0, Pools.CountInUse("Traps/Ghosts"));
    }

    /// <summary>
    /// A level-1 mine takes 10 of the boss's 1000 health and stuns it for a second; a level-2 mine takes 30 and stuns
    /// for two. This also holds if it hits a part of a later phase.
    /// </summary>
    [Theory]
    [InlineData(1, 10, 0)]
    [InlineData(2, 30, 1)]
    public void Mine_that_explodes_at_its_own_boss_damages_and_stuns_it(int level, float loss, int phaseMet)
    {
        TinyBoss tiny = new([1, 1]);
        // The collider and layer are set by hand so that a part of a phase that has not begun can
        // be hit by the explosion.
        tiny.GetPart(phaseMet).Get<CircleCollider>()!.Enabled = true;
        tiny.GetPart(phaseMet).GameObject.Layer = CollisionLayers.Enemy;
        HomingMine mine = Pools.Spawn<HomingMine>("Bosses/Common/Mine", tiny.GetPart(0).Transform.Position);
        Run(0.1f);
        mine.Level = level;
        mine.Explode();
        Assert.Equal(
            (1000 - loss, level),
            (MathF.Round(tiny.Boss.Health), MathF.Round(tiny.Boss.Stun.SecondsLeft ?? 0))
        );
    }

    [Fact]
    public void Lost_escort_of_a_boss_is_replaced_every_time()
    {
        TinyBoss tiny = new([1]);
        EscortSpawner escort = Templates
            .Create("Bosses/Common/Escort", parent: tiny.Boss.Transform)
            .Get<EscortSpawner>()!;
        escort.GameObject.SetActive(true);
        for (int loss = 0; loss < 3; loss++)
        {
            // The pause after a loss plus five seconds gives the spawner time to refill to its
            // limit before the ships are counted and killed again.
            Run(escort.LossPauseSeconds + 5);
            Assert.Equal(escort.MaxShipCount, Pools.CountInUse(escort.ShipTemplate));
            foreach (ReusableMiniBoss guard in escort.SpawnedShips.ToArray())
                guard.Kill();
        }
    }
}
