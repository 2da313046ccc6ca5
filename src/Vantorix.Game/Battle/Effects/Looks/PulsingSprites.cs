/*
 * Steps a looping fraction each frame, from which Show derives both the object's scale and the
 * sprites' opacity, so the two stay in step.
 */
namespace Vantorix.Game;

/// <summary>Makes a group of sprites grow and fade out, again and again.</summary>
public class PulsingSprites : Component
{
    public List<SpriteRenderer> Sprites = [];
    public float[] ScaleRange = [1, 1.3f];
    public float StartAlpha = 0.5f;
    public float PulseSeconds = 1;

    float pulseFraction;

    public float Alpha
    {
        get;
        set
        {
            field = value;
            Sprites.ForEach(sprite => sprite.Color = sprite.Color.WithAlpha(value));
        }
    } = 1;

    protected override void OnEnable() => RestartPulse();

    public void RestartPulse() => Show(0);

    /// <summary>
    /// The remainder carries overshoot into the next pulse: 0.9 plus a step of 0.2 gives 0.1.
    /// </summary>
    protected override void Update() => Show((pulseFraction + Time.Delta / PulseSeconds) % 1);

    void Show(float fraction)
    {
        pulseFraction = fraction;
        // Halfway, OutQuad yields 0.75, so the defaults give scale 1.225 and alpha 0.125.
        float progress = Easing.Evaluate(Ease.OutQuad, fraction);
        Transform.LocalScale = new Vector2(ScaleRange[0] + (ScaleRange[1] - ScaleRange[0]) * progress);
        Alpha = StartAlpha * (1 - progress);
    }
}
