namespace Vantorix.Game;

/// <summary>Text above an enemy that names the reaction of two status effects.</summary>
public sealed class UIReactionLabel : Component
{
    const float PopSeconds = 0.18f;
    const float StaySeconds = 0.45f;
    const float FadeSeconds = 0.3f;
    const float RiseSpeed = 0.7f;
    const float MinInterval = 0.3f;
    const float HalfScreen = 3.5f;

    static double last;

    public TextMesh words = null!;

    float passed;

    static UIReactionLabel() => World.OnReset(static () => last = 0);

    /// <summary>
    /// Does nothing if the last text has only just appeared, because whole groups of enemies react at once.
    /// </summary>
    public static void Show(EffectReaction reaction, Vector2 at)
    {
        if (Time.Now - last is >= 0 and < MinInterval)
            return;
        last = Time.Now;
        SoundManager.Instance.PlaySoundFx("meeting", side: SoundManager.PanOf(at));
        UIReactionLabel label = Pools.Spawn<UIReactionLabel>("UniverseX/MeetingWord");
        label.passed = 0;
        label.words.Value = reaction.DisplayName;
        label.words.Color = reaction.Light;
        label.Transform.LocalScale = Vector2.One;
        // The bounds are twice as wide as the text.
        float maxX = Math.Max(0, HalfScreen - (label.words.Bounds.Max.X - label.Transform.Position.X) / 2);
        label.Transform.Position = new Vector2(Math.Clamp(at.X, -maxX, maxX), Math.Min(at.Y + 0.35f, 5.4f));
        label.Transform.LocalScale = new Vector2(0.4f);
    }

    protected override void Update()
    {
        passed += Time.Delta;
        if (passed >= PopSeconds + StaySeconds + FadeSeconds)
        {
            Pools.Despawn(GameObject);
            return;
        }
        Transform.LocalScale = new Vector2(0.4f + 0.6f * Easing.At(Ease.OutBack, Math.Min(1, passed / PopSeconds)));
        Transform.Position += new Vector2(0, RiseSpeed * Time.Delta);
        words.Color = words.Color.WithAlpha(
            Math.Clamp((PopSeconds + StaySeconds + FadeSeconds - passed) / FadeSeconds, 0, 1)
        );
    }
}
