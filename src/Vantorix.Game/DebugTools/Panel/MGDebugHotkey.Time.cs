namespace Vantorix.Game;

public partial class MGDebugHotkey
{
    const string SpeedOwner = "MGDebugHotkey.Speed";
    const string PauseOwner = "MGDebugHotkey.Pause";

    /// <summary>End of the slider. Normal speed is in the middle, and <see cref="maxTimeScale"/> at the end.</summary>
    const float SliderEnd = 100;

    public float maxTimeScale = 10;
    public float targetTimeScale = 1;

    /// <summary>Whether the selected speed is kept if the next scene is a battle, too.</summary>
    public bool togConstantTimeScale;

    public float SliderToTimeScale(float slider)
    {
        float fraction = slider / SliderEnd;
        return fraction <= 0.5f ? 2 * fraction : (fraction - 0.5f) * 2 * (maxTimeScale - 1) + 1;
    }

    public float TimeScaleToSlider(float scale) =>
        scale <= 1 ? scale * SliderEnd / 2 : SliderEnd / 2 + SliderEnd / 2 * (scale - 1) / (maxTimeScale - 1);

    public void OnSetTimeScale(float slider)
    {
        targetTimeScale = SliderToTimeScale(slider);
        if (MathF.Abs(targetTimeScale - 1) < 0.02f)
            targetTimeScale = 1;
        ApplyTimeScale();
    }

    void ApplyTimeScale()
    {
        if (targetTimeScale == 1)
            TimeScale.Release(SpeedOwner);
        else
            TimeScale.Request(SpeedOwner, targetTimeScale);
    }

    void KeepTimeScale()
    {
        if (!togConstantTimeScale || !isGameScene)
            targetTimeScale = 1;
        ApplyTimeScale();
    }

    public void SetPause(bool on)
    {
        if (on)
            TimeScale.Request(PauseOwner, 0);
        else
            TimeScale.Release(PauseOwner);
    }
}
