namespace Vantorix.Game;

/// <summary>
/// Shifts the hue of all sprites below it, by a fixed angle or depending on its position on the screen.
/// </summary>
public class HueShifter : Component
{
    /// <summary>The present shift in degrees.</summary>
    public float Hue;

    /// <summary>
    /// Degrees by which the hue changes from one edge of the field to the other; 0 keeps it independent of the
    /// position.
    /// </summary>
    public float HueAcrossField;

    readonly List<SpriteRenderer> shiftedSprites = [];
    float shownHue;

    protected override void Start() => GameObject.GetAllInChildren(shiftedSprites, inactive: true);

    public void FadeTo(float hue) => Tween.To(() => Hue, value => Hue = value, hue, 0.8f, this);

    protected override void Update()
    {
        if (HueAcrossField != 0)
            Hue = Transform.Position.X / (2 * Battlefield.HalfWidth) * HueAcrossField;
        if (Hue == shownHue)
            return;
        shownHue = Hue;
        foreach (SpriteRenderer sprite in shiftedSprites.Where(Alive.Exists))
            sprite.Effects.Hue = Angles.GetShortestTurn(0, Hue);
    }
}
