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

    /// <summary>Seconds for which lost health stays visible.</summary>
    const float LossVisibleSeconds = 0.5f;

    /// <summary>Fraction of the bar that lost health then drains per second.</summary>
    const float LossDrainRate = 0.35f;

    /// <summary>If more than this fraction of the bar is lost, it drains at once.</summary>
    const float MaxVisibleLoss = 0.35f;

    public BossController Boss = null!;
    public Transform Fill = null!;
    public Transform LostFill = null!;
    public WorldText CountdownText = null!;

    /// <summary>Width of the bar. Marks are placed relative to its middle.</summary>
    public float Width = 5.46f;

    readonly List<float> markPositions = [];
    bool hasMarks;
    float secondsSinceLoss;
    float previousHealthFraction = 1;

    protected override void Update()
    {
        // If the boss survives, its bar would still show through the result screen.
        if (BattleManager.HasEnded)
            GameObject.SetActive(false);
        ShowCountdown();
        if (hasMarks || Boss.MaxHealth <= 0)
            return;
        hasMarks = true;
        // A boss that dies as a whole has no phases.
        if (Boss.CanPartsDie)
            MarkPhases();
    }

    /// <summary>Lets the bar of the lost health, which is behind the other one, follow it after a moment.</summary>
    protected override void LateUpdate()
    {
        float healthFraction = Fill.LocalScale.X;
        secondsSinceLoss = healthFraction < previousHealthFraction ? 0 : secondsSinceLoss + Time.Delta;
        previousHealthFraction = healthFraction;
        float lostFraction = LostFill.LocalScale.X;
        bool isDraining = secondsSinceLoss > LossVisibleSeconds || lostFraction - healthFraction > MaxVisibleLoss;
        if (isDraining)
            lostFraction -= LossDrainRate * Time.Delta;
        LostFill.LocalScale = new Vector2(Math.Max(healthFraction, lostFraction), 1);
    }

    void ShowCountdown()
    {
        bool hasNextPhase = !Boss.IsPlayingDeathAnimation && Boss.PhaseIndex < markPositions.Count;
        int secondsLeft = hasNextPhase ? (int)MathF.Ceiling(Boss.PhaseSecondsLeft ?? 0) : 0;
        if (secondsLeft <= 0)
        {
            CountdownText.Value = "";
            return;
        }
        CountdownText.Value = $"{secondsLeft / 60:00}:{secondsLeft % 60:00}";
        CountdownText.Transform.LocalPosition = new Vector2(markPositions[Boss.PhaseIndex] + CountdownOffset, 0);
        // The bars of a pair are squeezed, so stretch the text back to its normal width.
        CountdownText.Transform.LocalScale = new Vector2(Transform.LocalScale.Y / Transform.LocalScale.X, 1);
    }

    void MarkPhases()
    {
        float healthAfterPhase = Boss.MaxHealth;
        foreach (BossPhase phase in Boss.Phases)
        {
            healthAfterPhase -= phase.Parts.Sum(static part => part.MaxHealth);
            // The last phase ends at the end of the bar, apart from rounding errors, and needs no mark.
            if (healthAfterPhase > Boss.MaxHealth * 0.02f)
                AddMark(healthAfterPhase / Boss.MaxHealth);
        }
    }

    void AddMark(float healthFraction)
    {
        float x = Width * (healthFraction - 0.5f);
        markPositions.Add(x);
        GameObject mark = new("Mark", parent: Transform);
        mark.Transform.LocalPosition = new Vector2(x, 0);
        mark.Transform.LocalScale = new Vector2(MarkThickness, MarkHeight) / Sprite.WhitePixel.Size;
        SpriteRenderer renderer = mark.Add<SpriteRenderer>();
        renderer.Sprite = Sprite.WhitePixel;
        renderer.SortingLayer = "Hud";
        renderer.Order = 2;
        renderer.Color = Color.FromHex("#FFE6B0");
    }
}
