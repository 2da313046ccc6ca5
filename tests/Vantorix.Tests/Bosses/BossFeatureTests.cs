namespace Vantorix.Tests;

/// <summary>Abilities that only certain bosses have, apart from their shots.</summary>
public class BossFeatureTests
{
    static MGBossController Meet(int number, out GameObject wave, GamePlayMode mode = GamePlayMode.Campaign)
    {
        TestShip ship = new();
        Rng.Seed(3);
        GameStart.Register();
        ship.Battle.Mode = BattleMode.All.First(one => one.Id == mode);
        ship.Controller.Enabled = false;
        ship.Controller.Transform.Position = new Vector2(0, -5);
        ship.State.SetInvul(999);
        wave = Templates.Create(BossBook.WaveOf(number, 1));
        // A level creates its waves inactive and sets the boss's speed when the wave begins. In a match, the boss is
        // not created before that.
        wave.SetActive(false);
        MGBossVariant variant = wave.Get<MGBossVariant>()!;
        variant.bulletSpeedMult *= 1.1f;
        variant.ApplyDifficult();
        wave.SetActive(true);
        TestShip.Run(4);
        return MGBossController.instances[0];
    }

    [Theory]
    [InlineData(GamePlayMode.Campaign)]
    [InlineData(GamePlayMode.PVP)]
    public void Shielded_boss_takes_no_damage_until_both_generators_are_destroyed_and_is_then_stunned(GamePlayMode mode)
    {
        MGBossController boss = Meet(25, out _, mode);
        MGBaseModule armour = boss.phase0Objs[2];
        foreach (MGBaseModule generator in boss.shieldGens.ToArray())
        {
            armour.AddHealth(-1, DamageType._NONE);
            Assert.Equal(armour.maxHp, armour.hp);
            generator.Kill(false);
        }
        armour.AddHealth(-1, DamageType._NONE);
        Assert.True(armour.hp < armour.maxHp && boss.stunDuration > 1);
    }

    [Fact]
    public void Survivor_of_a_boss_pair_is_replaced_by_one_stronger_boss_whose_death_ends_the_wave()
    {
        MGBossController boss = Meet(43, out GameObject wave);
        MGBossController[] Fighting() =>
            [
                .. MGBossController.instances.Where(static one =>
                    one.IsActiveAndEnabled && !one.isBossDestroyed && !one.isPlayingDieAnim
                ),
            ];
        Assert.Equal(2, Fighting().Length);
        MGBossController other = boss.sibling!;
        Assert.NotEqual(boss.phase0Objs[0].hitFlash!.Effects.Hue, other.phase0Objs[0].hitFlash!.Effects.Hue);
        boss.BossDes();
        TestShip.Run(5);
        MGBossController greater = Assert.Single(Fighting());
        Assert.NotEqual(other, greater);
        Assert.Equal(other.bulletSpeedMult, greater.bulletSpeedMult);
        TestShip.Run(60);
        Assert.Equal(greater.maxHp, greater.hp);
        greater.BossDes();
        TestShip.Run(6);
        Assert.False(wave.IsAlive());
    }

    [Fact]
    public void Some_destroyed_arms_revive_in_the_next_phase_with_a_third_of_their_health()
    {
        MGBossController boss = Meet(31, out _);
        boss.KillCurrentPhase(false);
        TestShip.Run(6);
        MGBaseModule[] back = [.. boss.phase0Objs.Where(static arm => !arm.isDead)];
        Assert.Equal((1, 2), (boss.currentPhase, back.Length));
        Assert.All(back, static arm => Assert.InRange(arm.hpPercent, 0.3f, 0.4f));
        back[0].Kill(false);
        Assert.Equal(1, boss.currentPhase);
        boss.KillCurrentPhase(false);
        Assert.Equal((2, false, true), (boss.currentPhase, back[0].hitBox!.Enabled, back[1].hitBox!.Enabled));
    }

    [Fact]
    public void Every_third_shot_change_sends_a_trap_and_none_repeats_before_all_have_been_used()
    {
        TinyBoss tiny = new([1]);
        tiny.Boss.traps = [TrapType.TrapGhostFly, TrapType.TrapWallArena];
        List<int> sent = [];
        for (int change = 1; change <= 6; change++)
        {
            tiny.Boss.SwitchShotType(0, "");
            TestShip.Run(4);
            // Walls come in pairs, so count kinds of traps rather than objects.
            if (new[] { "Traps/Ghosts", "Traps/Wall" }.Count(static trap => Pools.LiveCount(trap) > 0) > sent.Count)
                sent.Add(change);
        }
        Assert.Equal([3, 6], sent);
        Assert.Equal(1, Pools.LiveCount("Traps/Ghosts"));
    }

    [Fact]
    public void Trap_avoidance_also_works_against_traps_sent_by_bosses()
    {
        TinyBoss tiny = new([1], static boss => boss.traps = [TrapType.TrapGhostFly]);
        tiny.Ship.Battle.mod_TrapAvoidChance.AddMod("test", 1, replace: true);
        tiny.Boss.UsePvpSkill();
        TestShip.Run(4);
        Assert.Equal(0, Pools.LiveCount("Traps/Ghosts"));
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
        tiny.Part(phaseMet).Get<CircleCollider>()!.Enabled = true;
        tiny.Part(phaseMet).GameObject.Layer = Layers.Enemy;
        MGAttractMine mine = Pools.Spawn<MGAttractMine>("Bosses/Common/Mine", tiny.Part(0).Transform.Position);
        TestShip.Run(0.1f);
        mine.level = level;
        mine.Explode();
        Assert.Equal((1000 - loss, level), (MathF.Round(tiny.Boss.hp), MathF.Round(tiny.Boss.stunDuration)));
    }
}
