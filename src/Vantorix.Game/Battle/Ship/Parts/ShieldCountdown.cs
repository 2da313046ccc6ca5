using System.Numerics;

namespace Vantorix.Game;

/// <summary>Shows the remaining time of a shield as a percentage.</summary>
public class ShieldCountdown : Component
{
    /// <summary>Position of the lowest of these labels, relative to the ship.</summary>
    const float LowestOffset = -1.5f;

    /// <summary>Smallest distance between the middle of a label and the edge of the screen.</summary>
    const float EdgeDistance = 0.2f;

    public float TotalSeconds = 5;
    public float ElapsedSeconds;
    public bool IsRunning;
    public Text? PercentText;

    int shownPercent = -1;
    Vector2 labelOffset;

    Transform? Label => PercentText?.Transform.Parent;

    protected override void Start() => labelOffset = Label?.LocalPosition ?? default;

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

    /// <summary>
    /// Raises the label while the ship is at the bottom, where it would be outside the screen. All labels are raised by
    /// the same distance, because two shields may show their time at once.
    /// </summary>
    protected override void LateUpdate()
    {
        if (Label is not { Parent: { } shield } label)
            return;
        float lowestPosition = EdgeDistance - Camera.ViewHalfHeight;
        float missingHeight = lowestPosition - (shield.Position.Y + LowestOffset);
        label.LocalPosition = labelOffset + new Vector2(0, Math.Max(0, missingHeight));
    }

    void Show(int percent)
    {
        if (shownPercent == percent || PercentText == null)
            return;
        shownPercent = percent;
        PercentText.Value = $"{percent}%";
    }
}
