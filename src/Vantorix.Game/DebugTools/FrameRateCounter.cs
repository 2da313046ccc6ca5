namespace Vantorix.Game;

/// <summary>Measures how often the game is updated per second of real time.</summary>
public sealed class FrameRateCounter : Component
{
    public static FrameRateCounter? Instance;

    /// <summary>Updates per second in the last interval.</summary>
    public int FrameRate;

    /// <summary>Updates per second since the last reset, without pauses.</summary>
    public int AverageFrameRate;

    /// <summary>Updates since the last reset, without pauses.</summary>
    public int FramesSinceReset;

    public Text? ScreenText;
    public WorldText? WorldText;
    public float UpdateIntervalSeconds = 0.2f;

    int framesInInterval;
    double intervalStartTime;
    double averageStartTime;
    double lastUpdateTime;

    protected override void Wake()
    {
        Instance = this;
        GameObject.KeepAcrossScenes();
        intervalStartTime = Time.SecondsSinceLaunch;
        ResetAverage();
    }

    public void ResetAverage()
    {
        averageStartTime = lastUpdateTime = Time.SecondsSinceLaunch;
        FramesSinceReset = 0;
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
            framesInInterval = 0;
            intervalStartTime = now;
            return;
        }
        framesInInterval++;
        FramesSinceReset++;
        AverageFrameRate = (int)Math.Round(FramesSinceReset / Math.Max(1e-3, now - averageStartTime));
        if (now - intervalStartTime < UpdateIntervalSeconds)
            return;
        FrameRate = (int)(framesInInterval / (now - intervalStartTime));
        framesInInterval = 0;
        intervalStartTime = now;
        string line = $"FPS - {FrameRate} - avg {AverageFrameRate}/{FramesSinceReset}";
        if (ScreenText != null)
            ScreenText.Value = line;
        if (WorldText != null)
            WorldText.Value = line;
    }
}
