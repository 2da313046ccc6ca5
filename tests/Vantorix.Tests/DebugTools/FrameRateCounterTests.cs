/*
 * Checks that frames and time during a pause do not enter the average, using a clock that the test
 * moves itself.
 */
namespace Vantorix.Tests;

public class FrameRateCounterTests : GameTest
{
    [Fact]
    public void Average_frame_rate_leaves_out_pauses()
    {
        double now = 0;
        Time.LaunchClock = () => now;
        FrameRateCounter counter = new GameObject("Counter").Add<FrameRateCounter>();
        GameSpeed.Request("test", 0);
        // Counting the pause would give 42 frames in 11 seconds, not 40 in one.
        RunFor(seconds: 10, frames: 2);
        GameSpeed.Release("test");
        RunFor(seconds: 1, frames: 40);
        Assert.Equal((40, 40), (counter.FramesSinceReset, counter.AverageFrameRate));

        void RunFor(double seconds, int frames)
        {
            for (int frame = 0; frame < frames; frame++)
            {
                now += seconds / frames;
                World.RunFrame();
            }
        }
    }
}
