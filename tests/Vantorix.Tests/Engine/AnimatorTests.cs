/*
 * Drives one animator through a small script and checks poses, events, transitions and pauses
 * against the times written there. The constructor builds an object with an arm and a gun, on
 * which the script moves the arm, sets a field and calls a method. Tests then advance the clock
 * and read the arm and the gun.
 */
namespace Vantorix.Tests;

public class AnimatorTests : GameTest
{
    /// <summary>
    /// Idle moves the arm from 0 to 1 and back in half a second and calls Fire with 3 at 0.1. Open
    /// lasts 0.2 seconds and leads to Idle. Hit can be entered from Idle alone.
    /// </summary>
    const string Clips = """
        state Idle loop 0.5
          Arm position 0:0,0 0.25:1,0~Linear 0.5:0,0~Linear
          at 0.1 Fire 3
        state Open once 0.2 next=Idle
          Arm rotation 0:0 0.2:90~Linear
          . Gun.Power 0:0 0.2:10~Linear
        when isOpen=true Open
        when attack=1 from=Idle Hit
        state Hit once 0.1
        """;

    public sealed class Gun : Component
    {
        public float Power;
        public List<int> Shots = [];

        /// <summary>
        /// Called by the animator through its name in the script, with the 3 written there.
        /// </summary>
        void Fire(int count) => Shots.Add(count);
    }

    readonly Animator animator;
    readonly Gun gun;
    readonly Transform arm;

    public AnimatorTests()
    {
        // Inactive until the script is loaded, so that the animator has its states when it starts.
        GameObject boss = new("boss", active: false);
        arm = new GameObject("Arm", parent: boss.Transform).Transform;
        gun = boss.Add<Gun>();
        animator = boss.Add<Animator>();
        animator.Data = AnimationData.Read(Clips, "test");
        boss.SetActive(true);
    }

    [Fact]
    public void Pose_follows_the_time_and_events_are_raised_once_per_loop()
    {
        Run(0.25f);
        Assert.Equal(1, arm.LocalPosition.X, 0.02f);
        Run(0.5f);
        // After 0.75 seconds the event at 0.1 has come up twice, at 0.1 and at 0.6.
        Assert.Equal([3, 3], gun.Shots);
    }

    [Fact]
    public void Parameter_starts_a_state_and_the_end_of_that_state_starts_the_next_one()
    {
        animator.SetBool("isOpen", true);
        Assert.Equal("Open", animator.State);
        Run(0.1f);
        // Halfway through the 0.2 seconds of Open: half of 90 degrees and half of 10.
        Assert.Equal(45, arm.LocalRotation, 1f);
        Assert.Equal(5, gun.Power, 0.2f);
        Run(0.15f);
        Assert.Equal("Idle", animator.State);
    }

    [Fact]
    public void Stopped_or_paused_animator_keeps_its_pose_and_raises_no_events()
    {
        Run(0.05f);
        animator.Speed = 0;
        float before = arm.LocalPosition.X;
        Run(0.5f);
        animator.Speed = 1;
        GameSpeed.Request("pause", 0);
        Run(0.5f);
        Assert.Equal(before, arm.LocalPosition.X);
        Assert.Empty(gun.Shots);
        animator.CanRunWhilePaused = true;
        // The clock stood still at 0.05, so another 0.1 seconds leads past the event at 0.1
        // exactly once.
        Run(0.1f);
        Assert.Single(gun.Shots);
    }

    [Fact]
    public void Trigger_stays_set_until_a_state_uses_it()
    {
        animator.Play("Open");
        animator.SetTrigger("attack");
        Assert.Equal("Open", animator.State);
        // Open ends at 0.2, Idle then accepts the waiting trigger, and at 0.25 the short Hit state
        // is still running.
        Run(0.25f);
        Assert.Equal("Hit", animator.State);
        Assert.False(animator.GetBool("attack"));
    }

    [Fact]
    public void Disabled_animator_keeps_its_pose_but_starts_again_when_its_object_is_reactivated()
    {
        animator.Play("Open");
        Run(0.1f);
        animator.Enabled = false;
        Run(0.5f);
        Assert.Equal(45, arm.LocalRotation, 1f);
        animator.Enabled = true;
        Assert.Equal("Open", animator.State);
        // Switching the component off kept state and pose. Switching the object off resets the
        // animator to its first state.
        gun.GameObject.SetActive(false);
        gun.GameObject.SetActive(true);
        Assert.Equal("Idle", animator.State);
    }
}
