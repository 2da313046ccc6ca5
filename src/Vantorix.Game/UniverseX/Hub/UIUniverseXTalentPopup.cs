/*
 * Celebrates a talent right after UIUniverseXTalent has bought it. Show fills in the content,
 * opens the panel and animates the title and the icon, and Update turns the rays.
 */
namespace Vantorix.Game;

/// <summary>Shows a talent that was just learned, until the player taps.</summary>
public sealed class UIUniverseXTalentPopup : UniverseXPanel
{
    const float AppearSeconds = 0.35f;
    const float RaysPerSecond = 20;

    public Transform title = null!;
    public Transform holder = null!;
    public Transform rays = null!;
    public Image icon = null!;
    public Image frame = null!;
    public Text talentName = null!;
    public Text effect = null!;

    public void Show(UniverseXTalentSO talent)
    {
        icon.Sprite = talent.Icon;
        frame.Sprite = Sprite.Load(talent.NodeSprite);
        talentName.Value = talent.Name;
        effect.Value = talent.Effect;
        Open();
        title.TweenScale(1, AppearSeconds).From(0.2f).Ease(Ease.OutBack);
        // The icon shrinks from 1.9 to 1. The punch starts only when that is done, as two tweens
        // would compete for the same scale.
        holder
            .TweenScale(1, AppearSeconds)
            .From(1.9f)
            .Ease(Ease.InQuart)
            .OnComplete(() => holder.PunchScale(new Vector2(0.15f), 0.3f));
    }

    /// <summary>
    /// Scaled by the frame time, so the speed does not depend on the frame rate.
    /// </summary>
    protected override void Update() => rays.LocalRotation += RaysPerSecond * Time.Delta;
}
