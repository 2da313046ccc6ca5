namespace Vantorix.Game;

/// <summary>Text above an enemy that names the reaction of two status effects.</summary>
public sealed class StatusReactionLabel : Component
{
    const float PopSeconds = 0.18f;
    const float StaySeconds = 0.45f;
    const float FadeSeconds = 0.3f;
    const float LifetimeSeconds = PopSeconds + StaySeconds + FadeSeconds;
    const float RiseSpeed = 0.7f;

    /// <summary>Seconds between two texts. Whole groups of enemies can react at once.</summary>
    const float MinInterval = 0.3f;
    const float HalfScreenWidth = 3.5f;
    const float MaxY = 5.4f;
    const float StartSize = 0.4f;
    const float Growth = 0.6f;
    const string Template = "UniverseX/StatusReactionLabel";
    const string Sound = "reaction";

    static double lastShownTime;

    public WorldText ReactionText = null!;

    float elapsedSeconds;

    static StatusReactionLabel() => World.OnReset(static () => lastShownTime = 0);

    /// <summary>Shows the text, unless another one has only just appeared.</summary>
    public static void Show(EffectReaction reaction, Vector2 position)
    {
        if (Time.Now - lastShownTime is >= 0 and < MinInterval)
            return;
        lastShownTime = Time.Now;
        SoundManager.Instance.PlayEffect(Sound, side: SoundManager.GetSide(position));
        Pools.Spawn<StatusReactionLabel>(Template).Begin(reaction, position);
    }

    void Begin(EffectReaction reaction, Vector2 enemyPosition)
    {
        elapsedSeconds = 0;
        ReactionText.Value = reaction.DisplayName;
        ReactionText.Color = reaction.TextColor;
        float maxX = Math.Max(0, HalfScreenWidth - MeasureWidth() / 2);
        Transform.Position = new Vector2(
            Math.Clamp(enemyPosition.X, -maxX, maxX),
            Math.Min(enemyPosition.Y + 0.35f, MaxY)
        );
        Transform.LocalScale = new Vector2(StartSize);
    }

    /// <summary>Returns the width that the text will have when it has grown.</summary>
    float MeasureWidth()
    {
        Transform.LocalScale = Vector2.One;
        // The bounds are twice as wide as the text, because it could lie on either side of its position.
        return ReactionText.Bounds.Max.X - Transform.Position.X;
    }

    protected override void Update()
    {
        elapsedSeconds += Time.Delta;
        if (elapsedSeconds >= LifetimeSeconds)
        {
            Pools.Despawn(GameObject);
            return;
        }
        float progress = Math.Min(1, elapsedSeconds / PopSeconds);
        Transform.LocalScale = new Vector2(StartSize + Growth * Easing.Evaluate(Ease.OutBack, progress));
        Transform.Position += new Vector2(0, RiseSpeed * Time.Delta);
        float alpha = Math.Clamp((LifetimeSeconds - elapsedSeconds) / FadeSeconds, 0, 1);
        ReactionText.Color = ReactionText.Color.WithAlpha(alpha);
    }
}
