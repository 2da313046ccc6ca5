/*
 * ShowDebug records the opaque sprites in srs, tints them and adds a dot as a child of each;
 * HideDebug uses the recorded values to undo this. Both lists are filled and emptied together, and
 * the dots list also tells whether the view is shown.
 */
namespace Vantorix.Game;

/// <summary>Tints each opaque sprite of an object in a colour of its own and marks its pivot.</summary>
public sealed class MGDebugSpriteGroup : Component
{
    static readonly Color[] colors =
    [
        .. "#FF4040 #40C8FF #FFD040 #9050FF #50E070 #FF60C0 #FF9030 #3060FF #C0FF40 #40FFD0"
            .Split(' ')
            .Select(Color.Hex),
    ];

    readonly List<(SpriteRenderer Renderer, Color Color, SpriteEffects Effects)> srs = [];
    readonly List<GameObject> dots = [];

    public float dotScale = 0.12f;

    public bool isShown => dots.Count > 0;

    /// <summary>
    /// Adds to srs without clearing it, so the list must be empty before. Inactive children are
    /// included.
    /// </summary>
    public void GetAllVisibleSRs() =>
        srs.AddRange(
            GetAllInChildren<SpriteRenderer>(inactive: true)
                .Where(static s => s.Color.A >= 1)
                .Select(static s => (s, s.Color, s.Effects))
        );

    public void ShowDebug()
    {
        // Without this, a second call would keep the old entries and give each of them another
        // dot.
        HideDebug();
        GetAllVisibleSRs();
        for (int i = 0; i < srs.Count; i++)
        {
            SpriteRenderer renderer = srs[i].Renderer;
            // The ten colours repeat, so sprites 0 and 10 look the same.
            Color color = colors[i % colors.Length];
            renderer.Color = color.WithAlpha(0.5f);
            renderer.Effects.Flash = 1;
            GameObject dotObject = new("Dot - " + renderer.Name, parent: renderer.Transform);
            SpriteRenderer dot = dotObject.Add<SpriteRenderer>();
            dot.Sprite = Sprite.Load("effects/dot");
            dot.Color = color;
            dot.SortingLayer = "Hud";
            dot.Order = 100;
            // Dividing by the sprite's width makes the dot dotScale wide in the world, whatever
            // the parent's scale: a width of 0.48 gives 0.25. The minimum prevents a division by
            // zero.
            dot.Transform.WorldScale = new Vector2(dotScale / Math.Max(0.01f, dot.Sprite.Size.X));
            dots.Add(dotObject);
        }
    }

    public void HideDebug()
    {
        foreach ((SpriteRenderer renderer, Color color, SpriteEffects effects) in srs)
        {
            // A renderer may have been destroyed since ShowDebug recorded it.
            if (!renderer.IsAlive())
                continue;
            renderer.Color = color;
            renderer.Effects = effects;
        }
        foreach (GameObject dot in dots.Where(static d => d.IsAlive()))
            dot.Destroy();
        srs.Clear();
        dots.Clear();
    }
}
