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

    readonly List<(SpriteRenderer Picture, Color Color, SpriteEffects Effects)> srs = [];
    readonly List<GameObject> dots = [];

    public float dotScale = 0.12f;

    public bool isShown => dots.Count > 0;

    public void GetAllVisibleSRs() =>
        srs.AddRange(
            GetAllInChildren<SpriteRenderer>(inactive: true)
                .Where(static s => s.Color.A >= 1)
                .Select(static s => (s, s.Color, s.Effects))
        );

    public void ShowDebug()
    {
        HideDebug();
        GetAllVisibleSRs();
        for (int i = 0; i < srs.Count; i++)
        {
            SpriteRenderer picture = srs[i].Picture;
            Color color = colors[i % colors.Length];
            picture.Color = color.WithAlpha(0.5f);
            picture.Effects.Flash = 1;
            SpriteRenderer dot = new GameObject(
                "Dot - " + picture.Name,
                parent: picture.Transform
            ).Add<SpriteRenderer>();
            dot.Sprite = Sprite.Load("effects/dot");
            dot.Color = color;
            dot.SortingLayer = "Hud";
            dot.Order = 100;
            dot.Transform.WorldScale = new Vector2(dotScale / Math.Max(0.01f, dot.Sprite.Size.X));
            dots.Add(dot.GameObject);
        }
    }

    public void HideDebug()
    {
        foreach (
            (SpriteRenderer picture, Color color, SpriteEffects effects) in srs.Where(static s => s.Picture.IsAlive())
        )
            (picture.Color, picture.Effects) = (color, effects);
        foreach (GameObject dot in dots.Where(static d => d.IsAlive()))
            dot.Destroy();
        srs.Clear();
        dots.Clear();
    }
}
