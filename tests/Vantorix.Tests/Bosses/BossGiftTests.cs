/*
 * Exercises shields, pairs, reviving arms, traps and mines through the MG classes. Meet prepares a
 * catalogued boss inside its wave, while the smaller tests give a TinyBoss just the ability they
 * need. Time advances only through TestShip.Run, and the tests read bosses from the static
 * instances list and traps from the pools, so the order of kill, run and check matters.
 */
namespace Vantorix.Tests;

/// <summary>What single bosses can do beside the shots of their body.</summary>
public class BossGiftTests
{
    /// <summary>
    /// Sets up ship, seed and mode before the wave is created, then returns the first registered
    /// boss once four seconds have passed. The ship is invulnerable and its controller is off.
    /// </summary>
    static MGBossController Meet(int number, out GameObject wave, GamePlayMode mode = GamePlayMode.Campaign)
    {
        TestShip ship = new();
        Rng.Seed(3);
        GameStart.Register();
        (ship.Battle.Mode, ship.Controller.Enabled) = (BattleMode.All.First(one => one.Id == mode), false);
        ship.Controller.Transform.Position = new Vector2(0, -5);
        ship.State.SetInvul(999);
        wave = Templates.Create(BossBook.WaveOf(number, 1));
        // A level keeps its waves asleep until their turn, and sets the boss's pace then. In a match he is made only now.
        wave.SetActive(false);
        MGBossVariant variant = wave.Get<MGBossVariant>()!;
        // ApplyDifficult has to come after this change, because the boss takes his pace from the
        // variant there.
        variant.bulletSpeedMult *= 1.1f;
        variant.ApplyDifficult();
        wave.SetActive(true);
        TestShip.Run(4);
        return MGBossController.instances[0];
    }

    [Theory]
    [InlineData(GamePlayMode.Campaign)]
    [InlineData(GamePlayMode.PVP)]
    public void Nothing_harms_a_shielded_boss_until_both_generators_are_down_and_then_he_is_stunned(GamePlayMode mode)
    {
        MGBossController boss = Meet(25, out _, mode);
        MGBaseModule armour = boss.phase0Objs[2];
        // Generators may leave the list when killed, so a copy is walked. Each pass hits the
        // armour first, which proves that a single remaining generator still protects it.
        foreach (MGBaseModule generator in boss.shieldGens.ToArray())
        {
            armour.AddHealth(-1, DamageType._NONE);
            Assert.Equal(armour.maxHp, armour.hp);
            generator.Kill(false);
        }
        armour.AddHealth(-1, DamageType._NONE);
        // Both must hold: the hit now costs health, and more than one second of stun remains.
        Assert.True(armour.hp < armour.maxHp && boss.stunDuration > 1);
    }

    [Fact]
    public void Who_is_left_of_a_pair_gives_way_to_one_greater_boss_and_the_battle_ends_with_him()
    {
        MGBossController boss = Meet(43, out GameObject wave);
        // A boss playing his death animation can still be in the list, so he is filtered out as
        // well as a destroyed one.
        MGBossController[] Fighting() => [.. MGBossController.instances.Where(static one => one.IsActiveAndEnabled && !one.isBossDestroyed && !one.isPlayingDieAnim)];
        Assert.Equal(2, Fighting().Length);
        MGBossController other = boss.sibling!;
        Assert.NotEqual(boss.phase0Objs[0].hitFlash!.Effects.Hue, other.phase0Objs[0].hitFlash!.Effects.Hue);
        boss.BossDes();
        TestShip.Run(5);
        MGBossController greater = Assert.Single(Fighting());
        // The one fighter left is neither the fallen boss nor his sibling, yet he must keep the
        // sibling's bullet speed.
        Assert.NotEqual(other, greater);
        Assert.Equal(other.bulletSpeedMult, greater.bulletSpeedMult);
        TestShip.Run(60);
        Assert.Equal(greater.maxHp, greater.hp);
        greater.BossDes();
        TestShip.Run(6);
        // The wave object itself has to be gone six seconds after the last death.
        Assert.False(wave.IsAlive());
    }

    [Fact]
    public void Lost_arms_stir_again_in_the_next_phase_with_a_third_of_their_health()
    {
        MGBossController boss = Meet(31, out _);
        boss.KillCurrentPhase(false);
        TestShip.Run(6);
        // Revived arms are looked up in the list of phase 0, although currentPhase is already 1.
        MGBaseModule[] back = [.. boss.phase0Objs.Where(static arm => !arm.isDead)];
        Assert.Equal((1, 2), (boss.currentPhase, back.Length));
        Assert.All(back, static arm => Assert.InRange(arm.hpPercent, 0.3f, 0.4f));
        back[0].Kill(false);
        // Killing one revived arm leaves the phase unchanged, since it is not part of what must be
        // destroyed now.
        Assert.Equal(1, boss.currentPhase);
        boss.KillCurrentPhase(false);
        // After the next phase change, only the arm that was not killed again keeps its hit box.
        Assert.Equal((2, false, true), (boss.currentPhase, back[0].hitBox!.Enabled, back[1].hitBox!.Enabled));
    }

    [Fact]
    public void Every_third_change_of_shots_sends_a_trap_and_none_comes_twice_before_all_have_come()
    {
        TinyBoss tiny = new([1]);
        tiny.Boss.traps = [TrapType.TrapGhostFly, TrapType.TrapWallArena];
        List<int> sent = [];
        for (int change = 1; change <= 6; change++)
        {
            tiny.Boss.SwitchShotType(0, "");
            TestShip.Run(4);
            // Walls come in twos.
            if (new[] { "Traps/Ghosts", "Traps/Wall" }.Count(static trap => Pools.Live(trap) > 0) > sent.Count)
                sent.Add(change);
        }
        Assert.Equal([3, 6], sent);
        Assert.Equal(1, Pools.Live("Traps/Ghosts"));
    }

    [Fact]
    public void Who_escapes_all_traps_escapes_those_of_bosses()
    {
        TinyBoss tiny = new([1], static boss => boss.traps = [TrapType.TrapGhostFly]);
        // With a chance of 1, every trap is avoided, whatever the random numbers are.
        tiny.Ship.Battle.mod_TrapAvoidChance.AddMod("test", 1, replace: true);
        tiny.Boss.UsePvpSkill();
        TestShip.Run(4);
        Assert.Equal(0, Pools.Live("Traps/Ghosts"));
    }

    /// <summary>
    /// Of a boss with 1000 health a small mine takes a hundredth, one of two levels three times as much, and a second each, also where
    /// it meets a part whose phase has not come.
    /// </summary>
    [Theory]
    [InlineData(1, 10, 0)]
    [InlineData(2, 30, 1)]
    public void A_mine_that_is_lured_to_its_master_hurts_and_stuns_him(int level, float loss, int phaseMet)
    {
        TinyBoss tiny = new([1, 1]);
        // A part of a later phase is made hittable by hand, so the second row tests damage that
        // arrives through it.
        tiny.Part(phaseMet).Get<CircleCollider>()!.Enabled = true;
        tiny.Part(phaseMet).GameObject.Layer = Layers.Enemy;
        MGAttractMine mine = Pools.Spawn<MGAttractMine>("Bosses/Common/Mine", tiny.Part(0).Transform.Position);
        TestShip.Run(0.1f);
        mine.level = level;
        mine.Explode();
        Assert.Equal((1000 - loss, level), (MathF.Round(tiny.Boss.hp), MathF.Round(tiny.Boss.stunDuration)));
    }
}
