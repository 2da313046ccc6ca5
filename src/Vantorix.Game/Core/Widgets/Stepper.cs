namespace Vantorix.Game;

/// <summary>
/// An amount between two arrow buttons. At either end of the range, the arrow in that direction is hidden.
/// </summary>
public sealed class Stepper : Component
{
    public Text words = null!;
    public Button less = null!;
    public Button more = null!;

    int step,
        most,
        at;
    Func<int, string> format = null!;
    Action changed = null!;

    /// <summary>A multiple of the step, provided that the initial value is one.</summary>
    public int Value => at;

    public void Show(int value, int least, int highest, int by, Func<int, string> tell, Action? whenChanged = null)
    {
        step = by;
        most = highest;
        format = tell;
        changed = whenChanged ?? (static () => { });
        void Turn(int way)
        {
            SoundManager.instance.PlaySoundUI(GAMESTATE.SOUND_CLICK);
            Set(at + way * step, least);
            changed();
        }
        less.OnClick.Set(() => Turn(-1));
        more.OnClick.Set(() => Turn(1));
        Set(value, least);
    }

    void Set(int value, int least)
    {
        at = Math.Clamp(value, least, most);
        words.Value = format(at);
        less.GameObject.SetActive(at > least);
        more.GameObject.SetActive(at + step <= most);
    }
}
