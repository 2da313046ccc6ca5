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
    int minValue;
    int maxValue;
    int currentValue;
    Func<int, string> formatValue = null!;
    Action onValueChanged = null!;

    /// <summary>The selected amount. It is a multiple of the step if the initial value is one.</summary>
    public int Value => currentValue;

    public void Show(int value, int min, int max, int step, Func<int, string> format, Action? onChanged = null)
    {
        stepSize = step;
        minValue = min;
        maxValue = max;
        formatValue = format;
        onValueChanged = onChanged ?? (static () => { });
        LessButton.Clicked.SetOnlyListener(() => ClickArrow(-step));
        MoreButton.Clicked.SetOnlyListener(() => ClickArrow(step));
        SetValue(value);
    }

    void ClickArrow(int change)
    {
        SoundManager.PlayClick();
        SetValue(currentValue + change);
        onValueChanged();
    }

    void SetValue(int value)
    {
        currentValue = Math.Clamp(value, minValue, maxValue);
        ValueText.Value = formatValue(currentValue);
        LessButton.GameObject.SetActive(currentValue > minValue);
        MoreButton.GameObject.SetActive(currentValue + stepSize <= maxValue);
    }
}
