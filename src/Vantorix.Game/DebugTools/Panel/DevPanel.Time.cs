namespace Vantorix.Game;

// The speed of the game.
public partial class DevPanel
{
    const string SpeedOwner = "MGDebugHotkey.Speed";
    const string PauseOwner = "MGDebugHotkey.Pause";

    /// <summary>End of the slider. Normal speed is in the middle, and <see cref="MaxTimeScale"/> at the end.</summary>
    const float SliderEnd = 100;

    public float MaxTimeScale = 10;
    public float TargetTimeScale = 1;

    /// <summary>Whether the selected speed is kept if the next scene is a battle, too.</summary>
    public bool ShouldKeepTimeScale;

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

    void KeepOrResetTimeScale()
    {
        if (!ShouldKeepTimeScale || !isBattleScene)
            TargetTimeScale = 1;
        ApplyTimeScale();
    }

    public void SetPause(bool on)
    {
        if (on)
            GameSpeed.Request(PauseOwner, 0);
        else
            GameSpeed.Release(PauseOwner);
    }
}
