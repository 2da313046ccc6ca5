namespace Vantorix.Game;

/// <summary>Measures how often the game is updated per second of real time.</summary>
public sealed class FrameRateCounter : Component
{
    public static FrameRateCounter? Instance;

    /// <summary>Updates per second in the last interval.</summary>
    public int FrameRate;

    /// <summary>Updates per second since the last reset, without pauses.</summary>
    public int AverageFrameRate;
    public int AveragedFrameCount;
    public Text? ScreenText;
    public WorldText? WorldText;
    public float UpdateIntervalSeconds = 0.2f;

    int framesInWindow;
    double windowStartTime;
    double averageStartTime;
    double lastUpdateTime;

    protected override void Wake()
    {
        Instance = this;
        GameObject.KeepAcrossScenes();
        windowStartTime = Time.SecondsSinceLaunch;
        ResetAverage();
    }

    public void ResetAverage()
    {
        averageStartTime = lastUpdateTime = Time.SecondsSinceLaunch;
        AveragedFrameCount = 0;
        AverageFrameRate = 0;
    }

    protected override void Update()
    {
        double now = Time.SecondsSinceLaunch;
        double secondsSinceUpdate = now - lastUpdateTime;
        lastUpdateTime = now;
        if (Time.Delta <= 0)
        {
            // There is nothing to measure while the game is paused.
            averageStartTime += secondsSinceUpdate;
            framesInWindow = 0;
            windowStartTime = now;
            return;
        }
        framesInWindow++;
        AveragedFrameCount++;
        AverageFrameRate = (int)Math.Round(AveragedFrameCount / Math.Max(1e-3, now - averageStartTime));
        if (now - windowStartTime < UpdateIntervalSeconds)
            return;
        FrameRate = (int)(framesInWindow / (now - windowStartTime));
        framesInWindow = 0;
        windowStartTime = now;
        string line = $"FPS - {FrameRate} - avg {AverageFrameRate}/{AveragedFrameCount}";
        if (ScreenText != null)
            ScreenText.Value = line;
        if (WorldText != null)
            WorldText.Value = line;
    }
}
