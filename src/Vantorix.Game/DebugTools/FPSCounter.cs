/*
 * Counts updates and divides them by real time, so a changed game speed does not distort the
 * rates. Wake starts both measurements; Update then renews the short one after each interval and
 * writes both rates to whichever text is set.
 */
namespace Vantorix.Game;

/// <summary>Measures updates per second of real time, both over short intervals and since the last reset.</summary>
public sealed class FPSCounter : Component
{
    public static FPSCounter? instance;

    public int frameRate;
    public int avgFrameRate;
    public int avgFrameCount;
    public Text? txt;
    public TextMesh? txtMesh;
    public float fps_updateInterval = 0.2f;

    int frames;
    double windowStart;
    double avgTimeStart;

    protected override void Wake()
    {
        instance = this;
        GameObject.Persist();
        windowStart = Time.RealSinceStart;
        ResetAverage();
    }

    public void ResetAverage()
    {
        avgTimeStart = Time.RealSinceStart;
        avgFrameCount = 0;
        avgFrameRate = 0;
    }

    protected override void Update()
    {
        double now = Time.RealSinceStart;
        if (Time.Delta <= 0)
        {
            // There is nothing to measure while the game is paused.
            frames = 0;
            // The short interval starts afresh, so the pause does not lower the next frameRate.
            windowStart = now;
            return;
        }
        frames++;
        avgFrameCount++;
        // The lower limit of a millisecond prevents a division by zero right after a reset.
        avgFrameRate = (int)Math.Round(avgFrameCount / Math.Max(1e-3, now - avgTimeStart));
        if (now - windowStart < fps_updateInterval)
            return;
        // Divides by the time that really passed, not by the nominal interval: 15 frames in 0.25
        // seconds give 60. The cast cuts off decimals, while the average is rounded.
        frameRate = (int)(frames / (now - windowStart));
        frames = 0;
        windowStart = now;
        string line = $"FPS - {frameRate} - avg {avgFrameRate}/{avgFrameCount}";
        if (txt != null)
            txt.Value = line;
        if (txtMesh != null)
            txtMesh.Value = line;
    }
}
