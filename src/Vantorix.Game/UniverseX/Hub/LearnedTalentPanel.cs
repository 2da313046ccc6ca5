/*
 * Presents a newly learned talent: Show fills in the texts and images, opens the panel and starts
 * the entrance animation, while Update keeps the rays turning.
 */
namespace Vantorix.Game;

/// <summary>Shows a talent that was just learned, until the player taps.</summary>
public sealed class LearnedTalentPanel : UniverseXPanel
{
    const float AppearSeconds = 0.35f;
    /// <summary>
    /// At 20 degrees per second, a full turn takes 18 seconds.
    /// </summary>
    const float RaysDegreesPerSecond = 20;

    public Transform Title = null!;
    public Transform IconHolder = null!;
    public Transform Rays = null!;
    public Image IconImage = null!;
    public Image FrameImage = null!;
    public Text TalentNameText = null!;
    public Text EffectText = null!;

    public void Show(UniverseXTalent talent)
    {
        IconImage.Sprite = talent.Icon;
        FrameImage.Sprite = Sprite.Load(talent.LearnedFrame);
        TalentNameText.Value = talent.Name;
        EffectText.Value = talent.Effect;
        Open();
        Title.TweenScale(1, AppearSeconds).From(0.2f).Ease(Ease.OutBack);
        // The icon drops from 1.9 times its size. The bounce waits for the end of this tween
        // because both change the same scale.
        IconHolder
            .TweenScale(1, AppearSeconds)
            .From(1.9f)
            .Ease(Ease.InQuart)
            .OnComplete(() => IconHolder.BounceScale(new Vector2(0.15f), 0.3f));
    }

    protected override void Update() => Rays.LocalRotation += RaysDegreesPerSecond * Time.Delta;
}
