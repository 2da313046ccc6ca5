namespace Vantorix.Game;

/// <summary>
/// Marks where the next phases begin on a boss's health bar, and keeps lost health visible for a moment. A countdown at
/// the next mark tells when that phase starts by itself.
/// </summary>
public sealed class BossHealthBar : Component
{
    const float Height = 0.24f;
    const float Thickness = 0.04f;
    const float CountdownOffset = 0.06f;

    public MGBossController boss = null!;
    public Transform fill = null!;
    public Transform lostFill = null!;
    public TextMesh time = null!;

    /// <summary>Width of the bar. Marks are placed relative to its middle.</summary>
    public float width = 5.46f;

    /// <summary>
    /// Seconds for which lost health stays visible, and the fraction of the bar that then drains per second.
    /// </summary>
    const float LossVisibleSeconds = 0.5f;
    const float LossDrainRate = 0.35f;

    readonly List<float> marks = [];
    bool isMarked;
    float sinceLoss;
    float shown = 1;

    protected override void LateUpdate()
    {
        sinceLoss = fill.LocalScale.X < shown ? 0 : sinceLoss + Time.Delta;
        shown = fill.LocalScale.X;
        float left = lostFill.LocalScale.X;
        if (left < shown)
            left = shown;
        else if (sinceLoss > LossVisibleSeconds || left - shown > LossDrainRate)
            left = Math.Max(shown, left - LossDrainRate * Time.Delta);
        lostFill.LocalScale = new Vector2(left, 1);
    }

    protected override void Update()
    {
        // If the boss survives, its bar would still show through the result screen.
        if (GameManager.HasEnded)
            GameObject.SetActive(false);
        ShowTime();
        if (isMarked || boss.maxHp <= 0)
            return;
        isMarked = true;
        // A boss that dies as a whole has no phases.
        if (!boss.modulesCanDie)
            return;
        float left = boss.maxHp;
        foreach (List<MGBaseModule> phase in boss.phaseObjects)
        {
            left -= phase.Sum(static part => part.maxHp);
            if (left > boss.maxHp * 0.02f)
                Mark(left / boss.maxHp);
        }
    }

    void ShowTime()
    {
        int left = boss.isPlayingDieAnim || boss.currentPhase >= marks.Count ? 0 : (int)MathF.Ceiling(boss.curPhaseDur);
        time.Value = left > 0 ? $"{left / 60:00}:{left % 60:00}" : "";
        if (left <= 0)
            return;
        time.Transform.LocalPosition = new Vector2(marks[boss.currentPhase] + CountdownOffset, 0);
        // The bars of a pair are squeezed, so stretch the text back to its normal width.
        time.Transform.LocalScale = new Vector2(Transform.LocalScale.Y / Transform.LocalScale.X, 1);
    }

    void Mark(float share)
    {
        GameObject mark = new("Mark", parent: Transform);
        marks.Add(width * (share - 0.5f));
        mark.Transform.LocalPosition = new Vector2(marks[^1], 0);
        mark.Transform.LocalScale = new Vector2(Thickness, Height) / 0.01f;
        SpriteRenderer picture = mark.Add<SpriteRenderer>();
        picture.Sprite = Sprite.White;
        picture.SortingLayer = "Hud";
        picture.Order = 2;
        picture.Color = Color.Hex("#FFE6B0");
    }
}
