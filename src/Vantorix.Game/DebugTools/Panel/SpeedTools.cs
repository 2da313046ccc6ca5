namespace Vantorix.Game;

/// <summary>The controls for the speed of the game.</summary>
public sealed class SpeedTools
{
    // Names under which the panel requests its speed; see GameSpeed.
    const string SpeedOwner = "DevPanel.Speed";
    const string PauseOwner = "DevPanel.Pause";

    // The slider shows slow motion in its first half and fast motion in its second.
    const float SliderEnd = 100;
    const float SliderMiddle = SliderEnd / 2;

    public float MaxTimeScale = 10;
    public float TargetTimeScale = 1;

    /// <summary>Whether the selected speed is kept if the next scene is a battle, too.</summary>
    public bool ShouldKeepTimeScale;

    internal DevRow[] CreateRows() =>
        [
            DevRow.CreateSlider(
                "Speed",
                0,
                SliderEnd,
                () => TimeScaleToSlider(TargetTimeScale),
                SelectTimeScale,
                slider => $"{MathF.Ceiling(SliderToTimeScale(slider) * 100)}%"
            ),
            DevRow.CreateSwitch("Keep this speed", () => ShouldKeepTimeScale, on => ShouldKeepTimeScale = on),
            DevRow.CreateSwitch("Count updates", static () => FrameRateCounter.Instance.Exists(), SetUpdatesCounted),
            DevRow.CreateTextField("Updates/second", static () => FrameRateText, static _ => { }),
            DevRow.CreateSwitch("Pause", static () => GameSpeed.IsRequestedBy(PauseOwner), SetPaused),
            DevRow.CreateSwitch(
                "Use server clock",
                static () => !TrustedTime.UsesDeviceTime,
                static on => TrustedTime.UsesDeviceTime = !on
            ),
        ];

    /// <summary>Starts or stops counting frames and reporting slow ones.</summary>
    static void SetUpdatesCounted(bool on)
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

    /// <summary>
    /// Returns the speed at a place on the slider: 0 at the beginning, 1 in the middle, and <see cref="MaxTimeScale"/>
    /// at the end.
    /// </summary>
    float SliderToTimeScale(float slider)
    {
        if (slider <= SliderMiddle)
            return slider / SliderMiddle;
        return 1 + (slider - SliderMiddle) / SliderMiddle * (MaxTimeScale - 1);
    }

    /// <summary>Returns the place of a speed on the slider.</summary>
    public float TimeScaleToSlider(float scale)
    {
        if (scale <= 1)
            return scale * SliderMiddle;
        return SliderMiddle + (scale - 1) / (MaxTimeScale - 1) * SliderMiddle;
    }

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
