namespace Vantorix.Desktop;

/// <summary>
/// Notices that the machine was asleep. Uses the date, because on some systems every other clock stops during sleep.
/// </summary>
sealed class WakeUpDetector
{
    /// <summary>A gap between two frames that is longer than this means that the machine was asleep.</summary>
    static readonly TimeSpan MinSleepGap = TimeSpan.FromSeconds(5);

    /// <summary>
    /// Frames for which the machine counts as just woken up, because the player needs a moment until the screen is on.
    /// </summary>
    const int WakeUpFrames = 30;

    DateTime lastFrameDate;
    int wakeUpFramesLeft;

    public bool HasJustWokenUp => wakeUpFramesLeft > 0;

    /// <summary>Must be called before the first frame.</summary>
    public void Start() => lastFrameDate = DateTime.UtcNow;

    /// <summary>Must be called once per frame.</summary>
    public void Update()
    {
        DateTime now = DateTime.UtcNow;
        bool wasAsleep = now - lastFrameDate > MinSleepGap;
        wakeUpFramesLeft = wasAsleep ? WakeUpFrames : Math.Max(0, wakeUpFramesLeft - 1);
        lastFrameDate = now;
    }
}
