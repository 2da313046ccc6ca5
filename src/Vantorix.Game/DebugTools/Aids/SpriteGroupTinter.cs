/*
 * Makes the separate sprites of an object visible by overlaying each with a flat colour and a dot
 * at its transform. ShowTints records every renderer's colour and effects before changing them,
 * and HideTints writes those values back and destroys the dots. The two lists hold what must be
 * undone, so they are filled and cleared together.
 */
namespace Vantorix.Game;

/// <summary>Tints each opaque sprite of an object in a colour of its own and marks its pivot.</summary>
public sealed class SpriteGroupTinter : Component
{
    static readonly Color[] tintColors =
    [
        .. "#FF4040 #40C8FF #FFD040 #9050FF #50E070 #FF60C0 #FF9030 #3060FF #C0FF40 #40FFD0"
            .Split(' ')
            .Select(Color.FromHex),
    ];

    readonly List<(SpriteRenderer Renderer, Color OriginalColor, SpriteEffects OriginalEffects)> tintedSprites = [];
    readonly List<GameObject> pivotDots = [];

    public float DotScale = 0.12f;

    /// <summary>
    /// Stays false if ShowTints found no opaque sprite, since it goes by the dots.
    /// </summary>
    public bool IsShown => pivotDots.Count > 0;

    public void ShowTints()
    {
        // Sprites that are still tinted have an alpha of 0.5 and would fail the opacity test
        // below, so they are restored first.
        HideTints();
        // The list is complete before the loop adds any dots, so new dots are not tinted
        // themselves.
        tintedSprites.AddRange(
            GetAllInChildren<SpriteRenderer>(inactive: true)
                .Where(static sprite => sprite.Color.A >= 1)
                .Select(static sprite => (sprite, sprite.Color, sprite.Effects))
        );
        for (int i = 0; i < tintedSprites.Count; i++)
        {
            SpriteRenderer renderer = tintedSprites[i].Renderer;
            // There are ten colours, so the sprite at index 10 gets the first one again.
            Color color = tintColors[i % tintColors.Length];
            renderer.Color = color.WithAlpha(0.5f);
            renderer.Effects.Flash = 1;
            AddPivotDot(renderer, color);
        }
    }

    void AddPivotDot(SpriteRenderer renderer, Color color)
    {
        GameObject dotObject = new("Dot - " + renderer.Name, parent: renderer.Transform);
        SpriteRenderer dot = dotObject.Add<SpriteRenderer>();
        dot.Sprite = Sprite.Load("effects/dot");
        dot.Color = color;
        dot.SortingLayer = "Hud";
        dot.Order = 100;
        // Dividing by the sprite's width makes the dot DotScale wide in the world: for a width of
        // 0.5, the scale is 0.12 / 0.5 = 0.24. The minimum of 0.01 prevents a division by zero.
        dot.Transform.WorldScale = new Vector2(DotScale / Math.Max(0.01f, dot.Sprite.Size.X));
        pivotDots.Add(dotObject);
    }

    public void HideTints()
    {
        foreach ((SpriteRenderer renderer, Color color, SpriteEffects effects) in tintedSprites)
        {
            if (!renderer.Exists())
                continue;
            renderer.Color = color;
            renderer.Effects = effects;
        }
        foreach (GameObject dot in pivotDots.Where(static d => d.Exists()))
            dot.Destroy();
        tintedSprites.Clear();
        pivotDots.Clear();
    }
}
