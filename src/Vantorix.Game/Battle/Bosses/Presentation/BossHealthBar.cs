namespace Vantorix.Game;

/// <summary>
/// Marks where the next phases begin on a boss's health bar, and keeps lost health visible for a moment. A countdown at
/// the next mark tells when that phase starts by itself.
/// </summary>
public sealed class BossHealthBar : Component
{
    const float MarkHeight = 0.24f;
    const float MarkThickness = 0.04f;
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
    bool hasMarks;
    float secondsSinceLoss;
    float shown = 1;

    protected override void LateUpdate()
    {
        secondsSinceLoss = fill.LocalScale.X < shown ? 0 : secondsSinceLoss + Time.Delta;
        shown = fill.LocalScale.X;
        float lossEnd = lostFill.LocalScale.X;
        if (lossEnd < shown)
            lossEnd = shown;
        else if (secondsSinceLoss > LossVisibleSeconds || lossEnd - shown > LossDrainRate)
            lossEnd = Math.Max(shown, lossEnd - LossDrainRate * Time.Delta);
        lostFill.LocalScale = new Vector2(lossEnd, 1);
    }

    protected override void Update()
    {
        // If the boss survives, its bar would still show through the result screen.
        if (GameManager.HasEnded)
            GameObject.SetActive(false);
        ShowTime();
        if (hasMarks || boss.maxHp <= 0)
            return;
        hasMarks = true;
        // A boss that dies as a whole has no phases.
        if (!boss.modulesCanDie)
            return;
        float healthAfterPhase = boss.maxHp;
        foreach (List<MGBaseModule> phase in boss.phaseObjects)
        {
            healthAfterPhase -= phase.Sum(static part => part.maxHp);
            // More than a rounding error is left, so another phase follows.
            if (healthAfterPhase > boss.maxHp * 0.02f)
                Mark(healthAfterPhase / boss.maxHp);
        }
    }

    void ShowTime()
    {
        bool hasNextPhase = !boss.isPlayingDieAnim && boss.currentPhase < marks.Count;
        int secondsLeft = hasNextPhase ? (int)MathF.Ceiling(boss.curPhaseDur) : 0;
        if (secondsLeft <= 0)
        {
            time.Value = "";
            return;
        }
        time.Value = $"{secondsLeft / 60:00}:{secondsLeft % 60:00}";
        time.Transform.LocalPosition = new Vector2(marks[boss.currentPhase] + CountdownOffset, 0);
        // The bars of a pair are squeezed, so stretch the text back to its normal width.
        time.Transform.LocalScale = new Vector2(Transform.LocalScale.Y / Transform.LocalScale.X, 1);
    }

    void Mark(float healthFraction)
    {
        float x = width * (healthFraction - 0.5f);
        marks.Add(x);
        GameObject mark = new("Mark", parent: Transform);
        mark.Transform.LocalPosition = new Vector2(x, 0);
        mark.Transform.LocalScale = new Vector2(MarkThickness, MarkHeight) / Sprite.White.Size;
        SpriteRenderer renderer = mark.Add<SpriteRenderer>();
        renderer.Sprite = Sprite.White;
        renderer.SortingLayer = "Hud";
        renderer.Order = 2;
        renderer.Color = Color.Hex("#FFE6B0");
    }
}
