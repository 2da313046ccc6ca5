/*
 * Checks in which frame the callbacks of TimerManager and PooledTimer run, and when timers go back
 * to the pool. LogEvent notes the frame number with each event. The expected numbers rest on 60
 * frames per second of game time, so half a second is 30 frames.
 */
namespace Vantorix.Tests;

public class TimerTests : GameTest
{
    readonly List<string> events = [];

    void LogEvent(string what) => events.Add($"{what}@{Time.Frame}");

    [Fact]
    public void Waits_started_in_the_same_frame_share_a_timer_and_end_in_order_of_their_length()
    {
        TimerManager timers = TimerManager.Instance;
        RunFrames(1);
        // A late callback of an earlier test may still use a timer.
        int before = timers.InUseCount;
        timers.RunAfterSeconds(1, () => LogEvent("late"));
        timers.RunAfterSeconds(0.5f, () => LogEvent("early"));
        RunFrames(2);
        // Both waits together take one timer from the pool.
        Assert.Equal(before + 1, timers.InUseCount);
        RunFrames(70);
        // The waits start in frame 1. The shorter one ends first although it was requested second.
        Assert.Equal(["early@32", "late@62"], events);
        Assert.InRange(timers.InUseCount, 0, before);
    }

    [Fact]
    public void Pause_stops_only_the_scaled_waits()
    {
        TimerManager.Instance.RunAfterSeconds(0.1f, () => LogEvent("scaled"));
        TimerManager.Instance.RunAfterSeconds(0.1f, () => LogEvent("unscaled"), true);
        GameSpeed.Request("test", 0);
        // 30 frames are half a second, five times the length of the waits, so the scaled one would
        // have ended without the pause.
        RunFrames(30);
        Assert.Equal("unscaled", Assert.Single(events).Split('@')[0]);
    }

    [Fact]
    public void Loops_and_frame_waits_and_sequences_call_back_in_the_expected_frames()
    {
        TimerManager timers = TimerManager.Instance;
        RunFrames(1);
        timers.RunRepeatedly(0.5f, () => LogEvent("loop"), 3);
        timers.RunAfterFrames(3, () => LogEvent("frames"));
        timers.RunAfterFrames(0, () => LogEvent("now"));
        PooledTimer steps = timers.TakeTimer();
        steps.StartSequence([
            new(0.1f, () => LogEvent("a")),
            new(0.3f, () => LogEvent("b")),
            new(0.35f, () => LogEvent("c")),
        ]);
        RunFrames(120);
        // The times of a sequence count from its start, not from the step before: 0.3 seconds are
        // 18 frames, which gives b@19. A wait of 0 frames calls back at once.
        Assert.Equal(["now@1", "frames@4", "a@7", "b@19", "c@22", "loop@31", "loop@61", "loop@91"], events);
        // The loop and the frame waits have returned their timers. The one from TakeTimer stays in
        // use until ReturnTimer, even after its last step.
        Assert.Equal(1, timers.InUseCount);
        timers.StopAllTimers();
        timers.ReturnTimer(steps);
        Assert.Equal(0, timers.InUseCount);
    }

    [Fact]
    public void Timer_restarted_by_its_own_callback_keeps_running()
    {
        PooledTimer timer = TimerManager.Instance.TakeTimer();
        timer.Start(
            0.1f,
            () =>
            {
                LogEvent("first");
                // Restarting inside the callback must survive the end of the first run, otherwise
                // the second event would be lost.
                timer.Start(0.1f, () => LogEvent("second"));
            }
        );
        RunFrames(20);
        Assert.Equal(["first@6", "second@12"], events);
    }
}
