/*
 * Builds a fixed sheet of sprites, lines, masks and trails once in Start, and then animates it in
 * Update. The helper methods create children of this object, and what must change later goes into
 * three lists: changingSprites, lines and trails. Update walks only these lists, so an object that
 * is in none of them stays as Start left it. GetRowY turns a row number into a height, which all
 * the sections share.
 */
namespace Vantorix.Game;

/// <summary>A scene that shows all effects for sprites, lines and trails.</summary>
public sealed class PictureGallery : Component
{
    const float TopRowY = 5.4f;
    const float RowHeight = 2f;

    // The effects are in two rows. Each of the other rows shows something else.
    const int EffectsPerRow = 4;
    /// <summary>
    /// With a step of 1.8, the four columns are at -2.7, -0.9, 0.9 and 2.7, which is symmetric
    /// around 0.
    /// </summary>
    const float FirstEffectX = -2.7f;
    const float EffectWidth = 1.8f;
    const int SizesRow = 2;
    const int LinesRow = 3;
    const int MasksAndTrailsRow = 4;

    /// <summary>Distance between two masks or two trails.</summary>
    const float MaskWidth = 1.6f;

    /// <summary>Each effect with a function that sets its strength on a sprite, from 0 to 1.</summary>
    static readonly (string Name, Action<SpriteRenderer, float> Change)[] Effects =
    [
        ("plain", static (_, _) => { }),
        ("flash", static (sprite, strength) => sprite.Effects.Flash = strength),
        ("grey", static (sprite, strength) => sprite.Effects.Grey = strength),
        ("hue", static (sprite, strength) => sprite.Effects.Hue = strength * 360 - 180),
        ("dissolve", static (sprite, strength) => sprite.Effects.Dissolve = strength),
        (
            "outline",
            static (sprite, strength) =>
            {
                // The width runs from 1 to 5, so the outline does not vanish when the strength is
                // 0.
                sprite.Effects.OutlineWidth = 1 + 4 * strength;
                sprite.Effects.OutlineColor = Color.FromHex("#FFE066");
            }
        ),
        (
            "glow",
            static (sprite, strength) =>
            {
                sprite.Effects.GlowWidth = 4 + 14 * strength;
                sprite.Effects.GlowColor = Color.FromHex("#5FF0FF");
            }
        ),
    ];

    readonly List<(SpriteRenderer Sprite, Action<SpriteRenderer, float> Change)> changingSprites = [];
    readonly List<Transform> trails = [];
    readonly List<LineRenderer> lines = [];

    public static void Register() =>
        Scenes.Register(
            nameof(PictureGallery),
            static () => new GameObject(nameof(PictureGallery)).Add<PictureGallery>()
        );

    protected override void Start()
    {
        AddSprite("backgrounds/nebula-2", Vector2.Zero).SortingLayer = "Background";
        for (int i = 0; i < Effects.Length; i++)
        {
            // The remainder is the column and the quotient is the row. Effect 5, the outline, gets
            // column 1 of row 1, at (-0.9, 3.4). A ninth effect would land in row 2, where the
            // sizes are.
            Vector2 position = new(FirstEffectX + i % EffectsPerRow * EffectWidth, GetRowY(i / EffectsPerRow));
            changingSprites.Add((AddSprite("ships/ship-01", position), Effects[i].Change));
            AddLabel(Effects[i].Name, position - new Vector2(0, 0.8f));
        }
        ShowSizes(GetRowY(SizesRow));
        ShowLines(GetRowY(LinesRow));
        ShowMasks(GetRowY(MasksAndTrailsRow));
        AddTrail(Color.FromHex("#60F0FF"));
        AddTrail(Color.FromHex("#FFA040"));
    }

    static float GetRowY(int row) => TopRowY - row * RowHeight;

    void ShowSizes(float y)
    {
        float x = -3.3f;
        foreach (float scale in new[] { 0.15f, 0.25f, 0.4f, 0.6f, 1f, 1.5f })
        {
            // Half of the width is added before the ship and half after it, so that ships of
            // different sizes keep a gap of 0.1. The first is centred at -3.3 + 0.09 = -3.21. The
            // second begins at -3.02 and is centred at -2.87.
            float halfWidth = scale * 0.6f;
            x += halfWidth;
            SpriteRenderer ship = AddSprite("ships/ship-02", new Vector2(x, y));
            ship.Transform.LocalScale = new Vector2(scale);
            x += halfWidth + 0.1f;
        }
    }

    void ShowLines(float y)
    {
        // Each line is 1.8 wide and the starts are 2.3 apart, which leaves 0.5 between neighbours.
        LineRenderer plain = AddWavyLine(new Vector2(-3.2f, y), width: 0.05f);
        plain.StartColor = Color.White;
        plain.EndColor = Color.FromHex("#FF4060");

        LineRenderer beam = AddWavyLine(new Vector2(-0.9f, y), width: 0.4f);
        beam.Texture = Sprite.Load("effects/beam");
        beam.Additive = true;
        beam.StartColor = Color.FromHex("#60F0FF");
        beam.EndColor = Color.FromHex("#A060FF");

        LineRenderer lightning = AddWavyLine(new Vector2(1.4f, y), width: 0.5f);
        lightning.Texture = Sprite.Load("effects/lightning");
        lightning.TextureRepeat = 0.8f;
        lightning.Additive = true;
        lightning.StartColor = lightning.EndColor = Color.FromHex("#9BF0FF");
    }

    LineRenderer AddWavyLine(Vector2 start, float width)
    {
        LineRenderer line = new GameObject("Line", parent: Transform).Add<LineRenderer>();
        line.StartWidth = line.EndWidth = width;
        // Thirteen points make twelve steps of 0.15. The sine reaches 8.4 radians, about one and a
        // third waves.
        for (int point = 0; point <= 12; point++)
            line.Points.Add(start + new Vector2(point * 0.15f, 0.3f * MathF.Sin(point * 0.7f)));
        lines.Add(line);
        return line;
    }

    /// <summary>Shows a planet behind a square mask, and the same planet behind a round one.</summary>
    void ShowMasks(float y)
    {
        for (int i = 0; i < 2; i++)
        {
            SpriteRenderer planet = AddSprite("backgrounds/planet-1", new Vector2(-2.6f + i * MaskWidth, y));
            SpriteMask mask = new GameObject("Mask", parent: Transform).Add<SpriteMask>();
            // Both objects have the same parent, so the same local position puts the mask exactly
            // over the planet.
            mask.Transform.LocalPosition = planet.Transform.LocalPosition;
            mask.Size = new Vector2(1.2f);
            // The first mask gets 0 and stays square, the second gets 1 and is round.
            mask.Roundness = i;
            planet.Mask = mask;
        }
    }

    /// <summary>Adds a trail that <see cref="Update"/> moves in a circle.</summary>
    void AddTrail(Color color)
    {
        TrailRenderer trail = new GameObject("Trail", parent: Transform).Add<TrailRenderer>();
        trail.Seconds = 0.6f;
        trail.StartWidth = 0.2f;
        trail.Additive = true;
        trail.StartColor = color;
        // The count is read before the trail is added, so it equals the index that Update will use
        // for this trail: 0 for the first, 1 for the second.
        trail.Transform.LocalPosition = GetOrbitCenter(trails.Count);
        trails.Add(trail.Transform);
    }

    protected override void Update()
    {
        // Swings smoothly between 0 and 1. It is 0 at time 0, 1 after about 1.57 seconds, and 0
        // again after about 3.14.
        float strength = 0.5f - 0.5f * MathF.Cos((float)Time.Now * 2);
        foreach ((SpriteRenderer sprite, Action<SpriteRenderer, float> change) in changingSprites)
            change(sprite, strength);
        foreach (LineRenderer line in lines)
            line.TextureOffset += Time.Delta * 2;
        // The position comes from the current time and not from the last position, so no error
        // adds up. Both trails use the same angle and circle in step. With a radius of 0.5 and
        // centres 1.6 apart, the circles do not touch.
        for (int i = 0; i < trails.Count; i++)
            trails[i].LocalPosition = GetOrbitCenter(i) + Angles.ToDirection((float)Time.Now * 400) * 0.5f;
    }

    /// <summary>
    /// The centres are at x = 1 and 2.6, to the right of the masks, which end at -0.4.
    /// </summary>
    static Vector2 GetOrbitCenter(int trail) => new(1 + trail * MaskWidth, GetRowY(MasksAndTrailsRow));

    SpriteRenderer AddSprite(string sprite, Vector2 position)
    {
        SpriteRenderer renderer = new GameObject(sprite, parent: Transform).Add<SpriteRenderer>();
        renderer.Sprite = Sprite.Load(sprite);
        renderer.Transform.LocalPosition = position;
        return renderer;
    }

    void AddLabel(string text, Vector2 position)
    {
        WorldText label = new GameObject("Text", parent: Transform).Add<WorldText>();
        label.Value = text;
        label.Transform.LocalPosition = position;
    }
}
