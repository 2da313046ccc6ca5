namespace Vantorix.Game;

/// <summary>Turns the colours of all pictures below it: to a preset, or as it moves across the screen.</summary>
public class MGColorChangeGroup : Component
{
    /// <summary>Degrees, by number.</summary>
    public float[] presets = [];
    public float hue;

    /// <summary>The colours follow its place; from one edge of the field to the other they turn by so many degrees.</summary>
    public float hueAcross;

    readonly List<SpriteRenderer> colorChanges = [];
    float oldHue;

    protected override void Start() => GameObject.GetAllInChildren(colorChanges, inactive: true);

    public void ApplyPreset(int number)
    {
        if (number < presets.Length)
            Tween.To(() => hue, turned => hue = turned, presets[number], 0.8f, this);
    }

    protected override void Update()
    {
        if (hueAcross != 0)
            hue = Transform.Position.X / (2 * GameManager.screenHalfWidth) * hueAcross;
        if (hue == oldHue)
            return;
        oldHue = hue;
        foreach (SpriteRenderer picture in colorChanges.Where(Alive.IsAlive))
            picture.Effects.Hue = Angles.Delta(0, hue);
    }
}
