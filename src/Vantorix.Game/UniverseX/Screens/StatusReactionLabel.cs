namespace Vantorix.Game;

/// <summary>Text above an enemy that names the reaction of two status effects.</summary>
public sealed class StatusReactionLabel : Component
{
    const float PopSeconds = 0.18f;
    const float StaySeconds = 0.45f;
    const float FadeSeconds = 0.3f;
    const float RiseSpeed = 0.7f;
    const float MinInterval = 0.3f;
    const float HalfScreenWidth = 3.5f;

    static double lastShownTime;

    public WorldText ReactionText = null!;

    float elapsedSeconds;

    static StatusReactionLabel() => World.OnReset(static () => lastShownTime = 0);

    /// <summary>
    /// Does nothing if the last text has only just appeared, because whole groups of enemies react at once.
    /// </summary>
    public static void Show(EffectReaction reaction, Vector2 at)
    {
        if (Time.Now - lastShownTime is >= 0 and < MinInterval)
            return;
        lastShownTime = Time.Now;
        SoundManager.Instance.PlayEffect("meeting", side: SoundManager.PanOf(at));
        StatusReactionLabel label = Pools.Spawn<StatusReactionLabel>("UniverseX/MeetingWord");
        label.elapsedSeconds = 0;
        label.ReactionText.Value = reaction.DisplayName;
        label.ReactionText.Color = reaction.Light;
        label.Transform.LocalScale = Vector2.One;
        // The bounds are twice as wide as the text.
        float maxX = Math.Max(0, HalfScreenWidth - (label.ReactionText.Bounds.Max.X - label.Transform.Position.X) / 2);
        label.Transform.Position = new Vector2(Math.Clamp(at.X, -maxX, maxX), Math.Min(at.Y + 0.35f, 5.4f));
        label.Transform.LocalScale = new Vector2(0.4f);
    }

    protected override void Update()
    {
        elapsedSeconds += Time.Delta;
        if (elapsedSeconds >= PopSeconds + StaySeconds + FadeSeconds)
        {
            Pools.Despawn(GameObject);
            return;
        }
        Transform.LocalScale = new Vector2(
            0.4f + 0.6f * Easing.At(Ease.OutBack, Math.Min(1, elapsedSeconds / PopSeconds))
        );
        Transform.Position += new Vector2(0, RiseSpeed * Time.Delta);
        ReactionText.Color = ReactionText.Color.WithAlpha(
            Math.Clamp((PopSeconds + StaySeconds + FadeSeconds - elapsedSeconds) / FadeSeconds, 0, 1)
        );
    }
}
