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
        SoundManager.Instance.PlayEffect("meeting", side: SoundManager.GetSide(position));
        StatusReactionLabel label = Pools.Spawn<StatusReactionLabel>("UniverseX/MeetingWord");
        label.elapsedSeconds = 0;
        label.ReactionText.Value = reaction.DisplayName;
        label.ReactionText.Color = reaction.TextColor;
        // Measure the text at its full size, so that it will not leave the screen. Its bounds are twice as wide as the
        // text.
        label.Transform.LocalScale = Vector2.One;
        float halfTextWidth = (label.ReactionText.Bounds.Max.X - label.Transform.Position.X) / 2;
        float maxX = Math.Max(0, HalfScreenWidth - halfTextWidth);
        label.Transform.Position = new Vector2(Math.Clamp(position.X, -maxX, maxX), Math.Min(position.Y + 0.35f, 5.4f));
        label.Transform.LocalScale = new Vector2(0.4f);
    }

    protected override void Update()
    {
        elapsedSeconds += Time.Delta;
        if (elapsedSeconds >= LifetimeSeconds)
        {
            Pools.Despawn(GameObject);
            return;
        }
        float growth = Math.Min(1, elapsedSeconds / PopSeconds);
        Transform.LocalScale = new Vector2(0.4f + 0.6f * Easing.Evaluate(Ease.OutBack, growth));
        Transform.Position += new Vector2(0, RiseSpeed * Time.Delta);
        float alpha = Math.Clamp((LifetimeSeconds - elapsedSeconds) / FadeSeconds, 0, 1);
        ReactionText.Color = ReactionText.Color.WithAlpha(alpha);
    }
}
