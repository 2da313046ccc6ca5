namespace Vantorix.Game;

/// <summary>Shifts the hue of all sprites below it, either to a preset or with its position on the screen.</summary>
public class MGColorChangeGroup : Component
{
    /// <summary>Hue shifts in degrees, by preset number.</summary>
    public float[] presets = [];
    public float hue;

    /// <summary>
    /// Degrees by which the hue changes from one edge of the field to the other; 0 keeps it independent of the
    /// position.
    /// </summary>
    public float hueAcrossField;

    readonly List<SpriteRenderer> colorChanges = [];
    float oldHue;

    protected override void Start() => GameObject.GetAllInChildren(colorChanges, inactive: true);

    public void ApplyPreset(int number)
    {
        if (number < presets.Length)
            Tween.To(() => hue, value => hue = value, presets[number], 0.8f, this);
    }

    protected override void Update()
    {
        if (hueAcrossField != 0)
            hue = Transform.Position.X / (2 * GameManager.screenHalfWidth) * hueAcrossField;
        if (hue == oldHue)
            return;
        oldHue = hue;
        foreach (SpriteRenderer picture in colorChanges.Where(Alive.IsAlive))
            picture.Effects.Hue = Angles.Delta(0, hue);
    }
}
