using Raylib_cs;

namespace Vantorix.Desktop;

/// <summary>
/// Adapts the game to the refresh rate of the screen, which changes when the window moves to another screen.
/// </summary>
sealed class RefreshRate(FramePacer pacer)
{
    /// <summary>Frames between two checks of the refresh rate.</summary>
    const int CheckFrames = 100;

    int frameCount;

    /// <summary>When the refresh rate was last checked.</summary>
    double lastCheck;

    /// <summary>Frame rate limit set by the game; 0 while the driver keeps to the screen's refresh rate.</summary>
    int frameRateLimit;

    /// <summary>Must be called once per frame.</summary>
    public void Update(double now)
    {
        bool isCheck = frameCount % CheckFrames == 0;
        frameCount++;
        if (!isCheck)
            return;
        int reportedRate = Raylib.GetMonitorRefreshRate(Raylib.GetCurrentMonitor());
        double measuredRate = CheckFrames / (now - lastCheck);
        lastCheck = now;
        pacer.SetFrameRate(reportedRate, measuredRate);
        LimitFrameRate(reportedRate, measuredRate);
    }

    /// <summary>
    /// Limits the frame rate by the clock where the driver does not wait for the screen. The loop would otherwise use a
    /// whole processor.
    /// </summary>
    void LimitFrameRate(int reportedRate, double measuredRate)
    {
        // Windows reports 143 Hz for a screen with 143.98. A limit that low would miss one of its frames every second,
        // so set it higher by 1.
        int newLimit = reportedRate > 60 ? reportedRate + 1 : 60;
        bool lacksLimit = frameRateLimit == 0 && measuredRate > FramePacer.MeasuringTolerance * newLimit;
        // The refresh rate changes with the screen, and while the window is minimised, so the limit must follow it.
        bool hasWrongLimit = frameRateLimit > 0 && frameRateLimit != newLimit;
        if (!lacksLimit && !hasWrongLimit)
            return;
        frameRateLimit = newLimit;
        Raylib.SetTargetFPS(frameRateLimit);
    }
}
