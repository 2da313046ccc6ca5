namespace Vantorix.Game;

/// <summary>Shifts the hue of all sprites below it, either to a preset or with its position on the screen.</summary>
public class HueShifter : Component
{
    /// <summary>Hue shifts in degrees, by preset number.</summary>
    public float[] PresetHues = [];
    public float Hue;

    /// <summary>
    /// Degrees by which the hue changes from one edge of the field to the other; 0 keeps it independent of the
    /// position.
    /// </summary>
    public float HueAcrossField;

    readonly List<SpriteRenderer> shiftedSprites = [];
    float shownHue;

    protected override void Start() => GameObject.GetAllInChildren(shiftedSprites, inactive: true);

    public void FadeToPreset(int number)
    {
        if (number < PresetHues.Length)
            Tween.To(() => Hue, value => Hue = value, PresetHues[number], 0.8f, this);
    }

    protected override void Update()
    {
        if (HueAcrossField != 0)
            Hue = Transform.Position.X / (2 * BattleManager.FieldHalfWidth) * HueAcrossField;
        if (Hue == shownHue)
            return;
        shownHue = Hue;
        foreach (SpriteRenderer sprite in shiftedSprites.Where(Alive.IsAlive))
            sprite.Effects.Hue = Angles.ShortestTurn(0, Hue);
    }
}
