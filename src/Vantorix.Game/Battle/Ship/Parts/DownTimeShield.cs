/*
 * Counts sec up to timeShield and shows what is left, starting again at 100% whenever the object
 * is enabled or ResetTime is called.
 */
namespace Vantorix.Game;

/// <summary>Shows the remaining time of a shield as a percentage.</summary>
public class DownTimeShield : Component
{
    public float timeShield = 5;
    public float sec;
    public bool check;
    public Text? text;

    int shown = -1;

    protected override void OnEnable() => ResetTime();

    public void ResetTime()
    {
        sec = 0;
        check = true;
        Show(100);
    }

    protected override void Update()
    {
        if (!check)
            return;
        sec += Time.Delta;
        if (sec < timeShield)
        {
            // The cast drops the fraction: 1.26 of 5 seconds leaves 74.8, shown as 74%.
            Show((int)(100 - sec / timeShield * 100));
            return;
        }
        sec = 0;
        check = false;
        // The text is now empty, so Show must not skip a number equal to the last one.
        shown = -1;
        if (text != null)
            text.Value = "";
    }

    void Show(int percent)
    {
        if (shown == percent || text == null)
            return;
        shown = percent;
        text.Value = $"{percent}%";
    }
}
