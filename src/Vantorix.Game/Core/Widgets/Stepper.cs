namespace Vantorix.Game;

/// <summary>
/// An amount between two arrow buttons. At either end of the range, the arrow in that direction is hidden.
/// </summary>
public sealed class Stepper : Component
{
    public Text words = null!;
    public Button less = null!;
    public Button more = null!;

    int step;
    int highest;
    int at;
    Func<int, string> format = null!;
    Action changed = null!;

    /// <summary>A multiple of the step, provided that the initial value is one.</summary>
    public int Value => at;

    public void Show(int value, int min, int max, int step, Func<int, string> format, Action? onChanged = null)
    {
        this.step = step;
        highest = max;
        this.format = format;
        changed = onChanged ?? (static () => { });
        void ChangeBy(int amount)
        {
            SoundManager.PlayClick();
            Set(at + amount, min);
            changed();
        }
        less.OnClick.Set(() => ChangeBy(-step));
        more.OnClick.Set(() => ChangeBy(step));
        Set(value, min);
    }

    void Set(int value, int min)
    {
        at = Math.Clamp(value, min, highest);
        words.Value = format(at);
        less.GameObject.SetActive(at > min);
        more.GameObject.SetActive(at + step <= highest);
    }
}
