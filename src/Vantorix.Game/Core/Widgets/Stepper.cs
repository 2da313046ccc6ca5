namespace Vantorix.Game;

/// <summary>
/// An amount between two arrow buttons. At either end of the range, the arrow in that direction is hidden.
/// </summary>
public sealed class Stepper : Component
{
    public Text ValueText = null!;
    public Button LessButton = null!;
    public Button MoreButton = null!;

    int stepSize;
    int maxValue;
    int currentValue;
    Func<int, string> formatValue = null!;
    Action onValueChanged = null!;

    /// <summary>A multiple of the step, provided that the initial value is one.</summary>
    public int Value => currentValue;

    public void Show(int value, int min, int max, int step, Func<int, string> format, Action? onChanged = null)
    {
        this.stepSize = step;
        maxValue = max;
        this.formatValue = format;
        onValueChanged = onChanged ?? (static () => { });
        void ChangeBy(int amount)
        {
            SoundManager.PlayClick();
            SetValue(currentValue + amount, min);
            onValueChanged();
        }
        LessButton.OnClick.SetOnlyListener(() => ChangeBy(-step));
        MoreButton.OnClick.SetOnlyListener(() => ChangeBy(step));
        SetValue(value, min);
    }

    void SetValue(int value, int min)
    {
        currentValue = Math.Clamp(value, min, maxValue);
        ValueText.Value = formatValue(currentValue);
        LessButton.GameObject.SetActive(currentValue > min);
        MoreButton.GameObject.SetActive(currentValue + stepSize <= maxValue);
    }
}
