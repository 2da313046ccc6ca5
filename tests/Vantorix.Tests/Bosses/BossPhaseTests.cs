namespace Vantorix.Tests;

public class BossPhaseTests
{
    [Fact]
    public void A_boss_goes_through_its_phases_part_by_part_and_takes_its_wave_along()
    {
        TinyBoss tiny = new([2, 1, 1]);
        Assert.Equal(1000, tiny.Boss.hp, 0.01f);
        tiny.Part(2).AddHealth(-100, DamageType._NONE);
        Assert.Equal(250, tiny.Part(2).hp);

        tiny.Part(0).AddHealth(-100, DamageType._NONE);
        Assert.Equal((150, 900), (tiny.Part(0).hp, tiny.Boss.hp));

        tiny.Part(0, 0).Kill(false);
        Assert.Equal(0, tiny.Boss.currentPhase);
        tiny.Part(0, 1).Kill(false);
        Assert.Equal((1, 500), (tiny.Boss.currentPhase, tiny.Boss.hp));
        tiny.Boss.ChangePhase(2);
        Assert.Equal(2, tiny.Boss.currentPhase);
        Assert.True(tiny.Part(1).isDead);
        tiny.Part(2).Kill(false);
        TestShip.Run(0.1f);
        Assert.False(tiny.Wave.IsAlive());
        Assert.Empty(MGBossController.instances);
    }

    [Fact]
    public void A_great_hit_on_a_part_costs_the_whole_boss_no_more_than_that_part()
    {
        TinyBoss tiny = new([2, 2]);
        tiny.Part(0).AddHealth(-5000, DamageType.Final);
        TestShip.Run(0.1f);
        Assert.Equal((0, 750), (tiny.Part(0).hp, tiny.Boss.hp));
    }

    /// <summary>More of it, as large as he is, can give a seizure to whoever is sensitive to light.</summary>
    [Fact]
    public void A_boss_under_steady_fire_flashes_three_times_a_second_at_most()
    {
        MGBaseModule part = new TinyBoss([1]).Part(0);
        part.hitFlash = part.GameObject.Add<SpriteRenderer>();
        int flashes = 0;
        for (int frame = 0; frame < 60; frame++)
        {
            float before = part.hitFlash.Effects.Flash;
            part.AddHealth(-1, DamageType._NONE);
            World.Tick();
            flashes += part.hitFlash.Effects.Flash > before ? 1 : 0;
        }
        Assert.InRange(flashes, 1, 3);
    }

    [Fact]
    public void A_phase_ends_when_its_time_is_over()
    {
        TinyBoss tiny = new([1, 1], static boss => boss.phaseDuration = [2, 2]);
        TestShip.Run(1.5f);
        Assert.Equal(0, tiny.Boss.currentPhase);
        TestShip.Run(0.6f);
        Assert.Equal(1, tiny.Boss.currentPhase);
        TestShip.Run(5);
        Assert.Equal(1, tiny.Boss.currentPhase);
        Assert.False(tiny.Part(1).isDead);
    }

    [Fact]
    public void A_phase_without_a_limit_does_not_inherit_the_clock_of_a_phase_that_ended_early()
    {
        TinyBoss tiny = new([1, 1, 1], static boss => boss.phaseDuration = [2, 0, 0]);
        tiny.Part(0).Kill(false);
        TestShip.Run(4);
        Assert.Equal((1, false), (tiny.Boss.currentPhase, tiny.Part(1).isDead));
    }

    [Fact]
    public void A_boss_in_one_body_falls_to_hits_on_any_of_its_parts()
    {
        TinyBoss tiny = new([2], static boss => boss.modulesCanDie = false);
        for (int hit = 0; hit < 22 && tiny.Wave.IsAlive(); hit++)
        {
            tiny.Part(0).AddHealth(-50, DamageType.Final);
            TestShip.Run(0.05f);
        }
        Assert.False(tiny.Wave.IsAlive());
    }

    [Fact]
    public void The_survivor_of_a_pair_grieves_once()
    {
        TinyBoss tiny = new([1], static boss => boss.grief_restoration = false);
        tiny.Boss.OnSiblingDies(tiny.Boss);
        tiny.Boss.OnSiblingDies(tiny.Boss);
        Assert.Equal(new Vector2(tiny.Boss.grief_scale), tiny.Boss.Transform.LocalScale);
    }

    [Fact]
    public void A_part_of_a_later_phase_pushes_its_boss_on_at_each_hit_until_its_own()
    {
        TinyBoss tiny = new([1, 1, 1], static boss => boss.phase2Objs[0].percToChangePhase = 0.5f);
        MGBaseModule last = tiny.Part(2);
        List<int> phases = [];
        foreach (float left in new[] { 0.6f, 0.4f, 0.3f, 0.2f })
        {
            last.AddHealth(left * last.maxHp - last.hp, DamageType.Final);
            phases.Add(tiny.Boss.currentPhase);
        }
        Assert.Equal([0, 1, 2, 2], phases);
    }

    [Fact]
    public void A_die_animation_that_never_says_its_end_does_not_hold_the_battle()
    {
        TinyBoss tiny = new([1], static boss => boss.hasDieAnim = true, "state P0_S0 loop 100\nstate Die once 1");
        tiny.Part(0).Kill(false);
        TestShip.Run(0.5f);
        Assert.True(tiny.Wave.IsAlive());
        TestShip.Run(2);
        Assert.False(tiny.Wave.IsAlive());
    }

    [Fact]
    public void A_stun_holds_the_whole_boss_and_anger_waits_for_its_end()
    {
        TinyBoss tiny = new([1], static boss => boss.phaseAngry = [true]);
        Animator animator = tiny.Boss.anim!;
        tiny.Boss.SetAngry(true);
        tiny.Part(0).ApplyStun(2);
        TestShip.Run(1.5f);
        Assert.Equal(0, animator.Speed);
        TestShip.Run(2);
        Assert.True(animator.Speed > 1.01f);
    }
}
