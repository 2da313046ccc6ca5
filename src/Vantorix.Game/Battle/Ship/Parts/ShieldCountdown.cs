namespace Vantorix.Game;

/// <summary>Shows the remaining time of a shield as a percentage.</summary>
public class ShieldCountdown : Component
{
    public float TotalSeconds = 5;
    public float ElapsedSeconds;
    public bool IsRunning;
    public Text? PercentText;

    int shownPercent = -1;

    protected override void OnEnable() => Restart();

    public void Restart()
    {
        ElapsedSeconds = 0;
        IsRunning = true;
        Show(100);
    }

    protected override void Update()
    {
        if (!IsRunning)
            return;
        ElapsedSeconds += Time.Delta;
        if (ElapsedSeconds < TotalSeconds)
        {
            Show((int)(100 - ElapsedSeconds / TotalSeconds * 100));
            return;
        }
        ElapsedSeconds = 0;
        IsRunning = false;
        shownPercent = -1;
        if (PercentText != null)
            PercentText.Value = "";
    }

    void Show(int percent)
    {
        if (shownPercent == percent || PercentText == null)
            return;
        shownPercent = percent;
        PercentText.Value = $"{percent}%";
    }
}
