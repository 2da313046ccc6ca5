/*
 * Checks the sums behind the window: converting between window and view, placing the first window,
 * and spreading game updates over frames. ViewArea keeps the view's proportions in a window of any
 * shape, and GameWindow converts positions and movements for the pointer. FramePacer is told the
 * refresh rate first and then, in every frame, the time that has passed.
 */
using Vantorix.Desktop;

namespace Vantorix.Tests;

public class WindowTests
{
    /// <summary>
    /// In a window of 1920 by 1080, the view's left edge is 304 pixels from the centre for 360
    /// units, and the bottom 540 for 640: the same scale both ways, with empty margins at the
    /// sides. The view counts upwards, so the bottom pixel row is 0.
    /// </summary>
    [Theory]
    [InlineData(720, 1280, 360, 640, 360, 640)]
    [InlineData(1920, 1080, 960, 540, 360, 640)]
    [InlineData(1920, 1080, 656, 1080, 0, 0)]
    [InlineData(500, 1280, 250, 640, 360, 640)]
    public void Pointer_position_in_the_window_matches_the_view_at_any_window_size(
        int width,
        int height,
        float x,
        float y,
        float viewX,
        float viewY
    )
    {
        ViewArea view = ViewArea.For(width, height);
        Vector2 at = view.ToView(new Vector2(x, y));
        Vector2 back = view.FromView(at);
        Assert.True(Vector2.Distance(new Vector2(viewX, viewY), at) < 1.5f, $"{at}");
        Assert.True(Vector2.Distance(new Vector2(x, y), back) < 0.1f, $"{back}");
    }

    [Fact]
    public void Movement_of_the_mouse_has_the_same_direction_and_length_as_that_of_the_pointer()
    {
        Vector2 from = new(300, 500);
        Vector2 movement = new(40, -30);
        // Subtracting two positions cancels the margin, so a movement must be scaled without it.
        Assert.Equal(
            GameWindow.ToViewPosition(from + movement) - GameWindow.ToViewPosition(from),
            GameWindow.ToViewMotion(movement)
        );
    }

    /// <summary>Windows reports a size of zero. Dividing by it would turn the ship's position into NaN.</summary>
    [Fact]
    public void Minimised_window_keeps_the_previous_view()
    {
        ViewArea view = ViewArea.For(1920, 1080);
        Assert.Equal((view, ViewArea.For(540, 960)), (view.Resize(0, 0), view.Resize(540, 960)));
    }

    /// <summary>The title bar and the task bar grow with the display scale.</summary>
    [Theory]
    [InlineData(1366, 768, 1)]
    [InlineData(1920, 1080, 1)]
    [InlineData(1920, 1080, 1.5f)]
    [InlineData(3840, 2160, 2)]
    public void First_window_fits_between_title_bar_and_task_bar(int width, int height, float scale)
    {
        (Vector2 at, Vector2 size) = WindowPlacement.CalculateDefaultPlacement(width, height, scale, 9);
        // On a display 1080 high at scale 1.5, the bars take 46.5 and 72 pixels and leave 961.5,
        // while the next check asks for a height of 918 to 972.
        Assert.InRange(at.Y, 31 * scale, height - 48 * scale - size.Y);
        Assert.InRange(size.Y, height * 0.85f, height * 0.9f);
    }

    /// <summary>Objects must move by the same distance in each frame and keep up with real time.</summary>
    [Theory]
    [InlineData(60, 60, 0.0)]
    [InlineData(59.94, 59, 0.2)]
    [InlineData(75, 75, 0.1)]
    [InlineData(144, 144, 0.2)]
    [InlineData(143.98, 143, 0.2)]
    [InlineData(48, 48, 0.2)]
    [InlineData(60, 50, 0.2)]
    [InlineData(60, 0, 0.2)]
    public void Motion_is_even_at_any_refresh_rate_despite_an_unsteady_clock(
        double rate,
        double reportedRate,
        double jitter
    )
    {
        FramePacer pace = new();
        // The reported rate may be rounded, wrong or zero, so it comes with a second rate, the one
        // at which the frames really arrive.
        pace.SetFrameRate(reportedRate, rate);
        // A fixed seed gives the same jitter in every run.
        Random random = new(5);
        double before = 0;
        double clock = 0;
        double seen = 0;
        double uneven = 0;
        double updates = 0;
        for (int i = 1; i <= 10 * rate; i++)
        {
            double now = (i + jitter * random.NextDouble()) / rate;
            updates += pace.TakeDueUpdates(now - clock);
            clock = now;
            before = seen;
            // Lag is taken off to get the moment that the frame shows. At 144 frames a second it
            // should advance by 60 / 144 = 0.417 updates each time.
            seen = updates - pace.Lag;
            // The first two frames are left out while the pace settles.
            if (i > 2 && Math.Abs(seen - before - 60 / rate) > 0.02)
                uneven++;
        }
        // Ten seconds at 60 updates a second are 600.
        Assert.InRange(updates, 598, 602);
        Assert.True(uneven <= 2, $"{uneven} uneven steps");
    }
}
