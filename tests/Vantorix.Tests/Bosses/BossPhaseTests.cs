/*
 * Follows a boss from phase to phase until its wave ends, whether by destroyed parts, time limits,
 * skipped phases, death animations or escape. Each test builds a TinyBoss with a list of part
 * counts per phase and sets its rules in the callback, before the battle starts. Clip scripts
 * given as text define animation states and their events where a test depends on them. Tests then
 * kill parts or run time and compare PhaseIndex, health and whether the wave still exists.
 */
namespace Vantorix.Tests;

public class BossPhaseTests : GameTest
{
    [Fact]
    public void Phase_ends_when_all_its_parts_are_destroyed_and_the_wave_ends_with_the_last_phase()
    {
        TinyBoss tiny = new([2, 1, 1]);
        Assert.Equal(1000, tiny.Boss.Health, 0.01f);
        // Ordinary damage to a part of a phase that has not begun is ignored, so it keeps its full
        // 250, a quarter of 1000.
        tiny.GetPart(2).ChangeHealth(-100, DamageType.None);
        Assert.Equal(250, tiny.GetPart(2).Health);

        tiny.GetPart(0).ChangeHealth(-100, DamageType.None);
        Assert.Equal((150, 900), (tiny.GetPart(0).Health, tiny.Boss.Health));

        tiny.GetPart(0, 0).KillOrWeaken(false);
        Assert.Equal(0, tiny.Boss.PhaseIndex);
        tiny.GetPart(0, 1).KillOrWeaken(false);
        // The two parts of the first phase had 150 and 250 left. Killing them takes the boss from
        // 900 to 500.
        Assert.Equal((1, 500), (tiny.Boss.PhaseIndex, tiny.Boss.Health));
        // Jumping from phase 1 to phase 2 also kills the part of the phase that is cut short.
        tiny.Boss.StartPhase(2);
        Assert.Equal(2, tiny.Boss.PhaseIndex);
        Assert.True(tiny.GetPart(1).IsDead);
        tiny.GetPart(2).KillOrWeaken(false);
        Run(0.1f);
        Assert.False(tiny.Wave.Exists());
        Assert.Empty(BossController.AllBosses);
    }

    [Fact]
    public void Phase_ends_when_its_time_limit_is_reached()
    {
        TinyBoss tiny = new([1, 1], static boss => boss.Phases.ForEach(static phase => phase.TimeLimit = 2));
        Run(1.5f);
        Assert.Equal(0, tiny.Boss.PhaseIndex);
        Run(0.6f);
        Assert.Equal(1, tiny.Boss.PhaseIndex);
        // The last phase has the same limit of 2 seconds, but running out of time must not kill
        // the boss, so it is still there with its part alive after 5 more.
        Run(5);
        Assert.Equal(1, tiny.Boss.PhaseIndex);
        Assert.False(tiny.GetPart(1).IsDead);
    }

    [Fact]
    public void Phase_without_a_time_limit_ignores_the_timer_of_a_phase_that_ended_early()
    {
        TinyBoss tiny = new([1, 1, 1], static boss => boss.Phases[0].TimeLimit = 2);
        tiny.GetPart(0).KillOrWeaken(false);
        // Runs past the 2 seconds of the first phase, which ended at once. A timer that was still
        // counting would push the boss on to phase 2.
        Run(4);
        Assert.Equal((1, false), (tiny.Boss.PhaseIndex, tiny.GetPart(1).IsDead));
    }

    [Fact]
    public void Hits_on_a_weakened_part_of_a_later_phase_advance_the_boss_by_one_phase_each_up_to_its_own()
    {
        TinyBoss tiny = new([1, 1, 1], static boss => boss.Phases[2].Parts[0].PhaseEndHealthFraction = 0.5f);
        BossPart last = tiny.GetPart(2);
        List<int> phases = [];
        foreach (float left in new[] { 0.6f, 0.4f, 0.3f, 0.2f })
        {
            // Brings the health to an exact share of the maximum. With the threshold at 0.5, the
            // hit to 0.6 does nothing, those to 0.4 and 0.3 advance one phase each, and the one to
            // 0.2 finds the boss already in the part's own phase.
            last.ChangeHealth(left * last.MaxHealth - last.Health, DamageType.Fixed);
            phases.Add(tiny.Boss.PhaseIndex);
        }
        Assert.Equal([0, 1, 2, 2], phases);
    }

    [Fact]
    public void Death_animation_without_an_end_event_does_not_keep_the_battle_from_ending()
    {
        TinyBoss tiny = new(
            [1],
            static boss => boss.HasDeathAnimation = true,
            "state P0_S0 loop 100\nstate Die once 1"
        );
        tiny.GetPart(0).KillOrWeaken(false);
        // The Die clip lasts 1 second and has no event to report its end. The wave must outlast
        // the first half second and still be gone by 2.5 seconds.
        Run(0.5f);
        Assert.True(tiny.Wave.Exists());
        Run(2);
        Assert.False(tiny.Wave.Exists());
    }

    [Fact]
    public void Stunning_one_part_stops_the_whole_boss_and_delays_its_rage_until_the_stun_ends()
    {
        TinyBoss tiny = new(
            [1],
            static boss =>
            {
                boss.Phases[0].IsAngry = true;
                boss.GameObject.Add<BossTurner>();
            }
        );
        Animator animator = tiny.Boss.BodyAnimator!;
        tiny.Boss.Speed.BecomeAngry();
        tiny.GetPart(0).ApplyStun(2);
        // The ship moves to the side so that the boss has something to turn towards. During the
        // 2-second stun, neither rotation nor animation may move. By 3.5 seconds the boss has
        // turned and its animation runs faster than normal.
        tiny.Ship.Controller.Transform.Position = new Vector2(4, -4);
        Run(1.5f);
        Assert.Equal((0, 0), (animator.Speed, tiny.Boss.Transform.Rotation));
        Run(2);
        Assert.True(animator.Speed > 1.01f);
        Assert.NotEqual(0, tiny.Boss.Transform.Rotation);
    }

    /// <summary>The boss flees instead of starting its last phase, and the wave is still won.</summary>
    [Fact]
    public void Boss_that_flees_counts_as_defeated()
    {
        TinyBoss tiny = new([1, 1, 1], clips: "state P0_S0 loop 100\nstate P1_FlyAway once 1\n  at 0.9 OnFinish");
        // Escape is set for phase 1. Killing the part of phase 0 advances as usual, but killing
        // the next one starts the flight and leaves the index at 1.
        BossEscape.AddTo(tiny.Boss, 1);
        foreach (int phase in new[] { 0, 1 })
        {
            Assert.Equal((phase, false), (tiny.Boss.PhaseIndex, tiny.Boss.IsDying));
            tiny.GetPart(phase).Kill();
            Run(0.1f);
        }
        // The ship cannot be hurt while the boss is flying away, so a battle that is already won
        // cannot be lost.
        Assert.True(TheShip.Player!.Protection.IsInvulnerable);
        Run(1.2f);
        Assert.Equal((1, true), (tiny.Boss.PhaseIndex, tiny.Boss.IsDying));
        Assert.Empty(Battlefield.Enemies);
    }
}
