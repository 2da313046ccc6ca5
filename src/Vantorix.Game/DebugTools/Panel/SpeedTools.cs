namespace Vantorix.Game;

/// <summary>The controls for the speed of the game.</summary>
public sealed class SpeedTools
{
    const string SpeedOwner = "MGDebugHotkey.Speed";
    const string PauseOwner = "MGDebugHotkey.Pause";

    /// <summary>End of the slider. Normal speed is in the middle, and <see cref="MaxTimeScale"/> at the end.</summary>
    const float SliderEnd = 100;

    public float MaxTimeScale = 10;
    public float TargetTimeScale = 1;

    /// <summary>Whether the selected speed is kept if the next scene is a battle, too.</summary>
    public bool ShouldKeepTimeScale;

    internal DevControl[] CreateControls() =>
        [
            DevControl.CreateSlider(
                "Speed",
                0,
                SliderEnd,
                () => TimeScaleToSlider(TargetTimeScale),
                SelectTimeScale,
                slider => $"{MathF.Ceiling(SliderToTimeScale(slider) * 100)}%"
            ),
            DevControl.CreateSwitch("Keep this speed", () => ShouldKeepTimeScale, on => ShouldKeepTimeScale = on),
            DevControl.CreateSwitch(
                "Count updates",
                static () => FrameRateCounter.Instance.Exists(),
                MeasurePerformance
            ),
            DevControl.CreateTextField("Updates/second", static () => FrameRateText, static _ => { }),
            DevControl.CreateSwitch("Pause", static () => GameSpeed.IsRequestedBy(PauseOwner), SetPaused),
            DevControl.CreateSwitch(
                "Use server clock",
                static () => !TrustedTime.UsesDeviceTime,
                static on => TrustedTime.UsesDeviceTime = !on
            ),
        ];

    /// <summary>Starts or stops counting frames and reporting slow ones.</summary>
    void MeasurePerformance(bool on)
    {
        if (on)
        {
            SingletonObjects.CreatePersistent<FrameRateCounter>(nameof(FrameRateCounter));
            SingletonObjects.CreatePersistent<PerformanceMonitor>(nameof(PerformanceMonitor));
            return;
        }
        FrameRateCounter.Instance?.GameObject.Destroy();
        PerformanceMonitor.Instance?.GameObject.Destroy();
    }

    static string FrameRateText =>
        FrameRateCounter.Instance is { } counter && counter.Exists()
            ? $"{counter.FrameRate}, on average {counter.AverageFrameRate}"
            : "";

    public float SliderToTimeScale(float slider)
    {
        float fraction = slider / SliderEnd;
        return fraction <= 0.5f ? 2 * fraction : (fraction - 0.5f) * 2 * (MaxTimeScale - 1) + 1;
    }

    public float TimeScaleToSlider(float scale) =>
        scale <= 1 ? scale * SliderEnd / 2 : SliderEnd / 2 + SliderEnd / 2 * (scale - 1) / (MaxTimeScale - 1);

    public void SelectTimeScale(float slider)
    {
        TargetTimeScale = SliderToTimeScale(slider);
        if (MathF.Abs(TargetTimeScale - 1) < 0.02f)
            TargetTimeScale = 1;
        ApplyTimeScale();
    }

    void ApplyTimeScale()
    {
        if (TargetTimeScale == 1)
            GameSpeed.Release(SpeedOwner);
        else
            GameSpeed.Request(SpeedOwner, TargetTimeScale);
    }

    internal void KeepOrResetTimeScale(bool isBattle)
    {
        if (!ShouldKeepTimeScale || !isBattle)
            TargetTimeScale = 1;
        ApplyTimeScale();
    }

    public void SetPaused(bool on)
    {
        if (on)
            GameSpeed.Request(PauseOwner, 0);
        else
            GameSpeed.Release(PauseOwner);
    }
}
