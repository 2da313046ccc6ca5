/*
 * Checks the timing, ending and final values of tweens by running a fixed number of frames, 60 to
 * the second. The tests act on one target, which the constructor makes anew for each test case
 * because xUnit creates a new instance every time. Exact comparisons at the end show that a tween
 * lands on its goal and not just near it.
 */
namespace Vantorix.Tests;

public class TweenTests : GameTest
{
    readonly Transform target;

    public TweenTests() => target = new GameObject("target").Transform;

    [Fact]
    public void Tween_completes_on_time_according_to_its_own_time_scale()
    {
        int done = 0;
        Tween tween = target.TweenX(1, 1).Ease(Ease.Linear).OnComplete(() => done++);
        // Thirty frames cover half of the second. At half speed the other half takes 60 frames, so
        // the tween is still unfinished after 59.
        RunFrames(30);
        Assert.Equal(0.5f, target.Position.X, 3);
        tween.SpeedFactor = 0.5f;
        RunFrames(59);
        Assert.Equal(0, done);
        RunFrames(1);
        Assert.Equal((1, 1f), (done, target.Position.X));
    }

    [Theory]
    [InlineData("kill", 0, false)]
    [InlineData("complete", 1, true)]
    [InlineData("destroy", 0, false)]
    [InlineData("switch off", 1, true)]
    [InlineData("pause", 0, false)]
    public void Tween_completes_or_stops_depending_on_how_it_is_ended(string ending, int completions, bool arrives)
    {
        int done = 0;
        target.TweenX(8, 0.5f).OnComplete(() => done++);
        // Only 2 of 30 frames have passed, so the target is still on its way when the tween is
        // ended.
        RunFrames(2);
        GameObject owner = target.GameObject;
        switch (ending)
        {
            case "kill":
                Tweens.StopAll(owner);
                break;
            case "complete":
                Tweens.StopAll(owner, complete: true);
                break;
            case "destroy":
                owner.DestroyNow();
                break;
            case "switch off":
                owner.SetActive(false);
                break;
            case "pause":
                Tweens.PauseAll(owner);
                break;
        }
        // This is longer than the tween would have needed, so one that was wrongly left running
        // would arrive and be noticed.
        RunFrames(60);
        Assert.Equal((completions, arrives), (done, target.LocalPosition.X == 8));
    }

    [Fact]
    public void Tween_without_duration_ends_in_the_next_frame_even_when_started_in_a_callback()
    {
        int done = 0;
        void Again()
        {
            done++;
            // Each callback starts the next delay. If that one ran in the same frame, the chain
            // would never end; it waits, so three frames give three calls.
            Tween.Delay(0, Again, target);
        }
        Tween.Delay(0, Again, target);
        Assert.Equal(0, done);
        RunFrames(3);
        Assert.Equal(3, done);
        // At speed zero even a delay without duration must wait.
        GameSpeed.Request("pause", 0);
        RunFrames(3);
        Assert.Equal(3, done);
    }

    [Fact]
    public void Ping_pong_loop_ends_where_it_began()
    {
        int passes = 0;
        target.TweenX(2, 0.25f).Loops(4, pingPong: true).OnLoopEnd(() => passes++);
        // One pass takes 15 frames, so the target is at the far end now. After the fourth pass, an
        // even number, it is back at zero.
        RunFrames(15);
        Assert.Equal(2, target.Position.X, 2);
        RunFrames(45);
        Assert.Equal((4, 0f), (passes, target.Position.X));
    }

    [Theory]
    [InlineData(PathKind.Straight)]
    [InlineData(PathKind.Smooth)]
    public void Path_is_followed_at_constant_speed_through_all_its_points(PathKind kind)
    {
        Vector2[] points = [new(0.5f, 1), new(4, 1), new(4, -3)];
        target.TweenPath(points, 2, kind).Ease(Ease.Linear);
        RunFrames(1);
        List<float> steps = [];
        float nearest = 9;
        // With the single frames before and after the loop this makes 120 frames, the full two
        // seconds.
        for (int i = 0; i < 118; i++)
        {
            Vector2 before = target.Position;
            RunFrames(1);
            steps.Add(Vector2.Distance(before, target.Position));
            nearest = Math.Min(nearest, Vector2.Distance(points[1], target.Position));
        }
        RunFrames(1);
        Assert.Equal(points[2], target.Position);
        Assert.InRange(nearest, 0, 0.05f);
        float usual = steps.Average();
        // A step that cuts a corner covers less distance, down to about 0.71 of the usual one at a
        // right angle, so two steps may differ.
        Assert.True(steps.Count(s => MathF.Abs(s - usual) > usual * 0.1f) <= 2);
    }

    [Fact]
    public void Shakes_and_punches_leave_position_and_scale_unchanged()
    {
        target.BounceScale(new Vector2(0.3f), 0.5f);
        RunFrames(4);
        Assert.NotEqual(Vector2.One, target.LocalScale);
        // The second bounce starts while the first has changed the scale. It must still return to
        // the resting scale and not to the one it found.
        target.BounceScale(new Vector2(0.3f), 0.5f);
        RunFrames(4);
        Tween shake = target.ShakePosition(1, 0.5f);
        RunFrames(4);
        shake.Stop();
        RunFrames(40);
        Assert.Equal((Vector2.One, Vector2.Zero), (target.LocalScale, target.LocalPosition));
    }

    [Fact]
    public void Rotation_takes_the_shortest_way_unless_a_full_turn_is_requested()
    {
        target.Rotation = 350;
        target.TweenRotation(10, 0.1f);
        RunFrames(10);
        // From 350 the short way to 10 is 20 degrees forwards. The angle is not folded back to 10,
        // and the next tween starts from 370.
        Assert.Equal(370, target.Rotation, 3);
        target.TweenRotation(-360, 0.1f, shortest: false);
        RunFrames(10);
        Assert.Equal(-360, target.Rotation, 3);
    }
}
