namespace Vantorix.Game;

/// <summary>Space behind the battle: a nebula and stars in three depths, drifting down at their own speeds and leaning against the ship.</summary>
public sealed class StarField : Component
{
    const float Tall = 12.8f;

    /// <summary>Picture, speed in units a second, how much it leans, order.</summary>
    static readonly (string Sprite, float Speed, float Lean, int Order)[] Layers =
    [
        ("backgrounds/nebula-1", 0.12f, 0.02f, 0),
        ("backgrounds/stars-far", 0.3f, 0.04f, 1),
        ("backgrounds/stars-mid", 0.8f, 0.08f, 2),
        ("backgrounds/stars-near", 2.2f, 0.16f, 3),
    ];

    readonly List<(Transform Place, float Speed, float Lean)> sheets = [];

    protected override void Wake()
    {
        foreach ((string sprite, float speed, float lean, int order) in Layers)
        {
            if (!Sprite.Exists(sprite))
                continue;
            Transform sheet = new GameObject(sprite, parent: Transform).Transform;
            for (int half = 0; half < 2; half++)
            {
                SpriteRenderer picture = new GameObject("Sheet", parent: sheet).Add<SpriteRenderer>();
                picture.Sprite = Sprite.Load(sprite);
                picture.SortingLayer = "Background";
                picture.Order = order;
                picture.Transform.LocalPosition = new Vector2(0, half * Tall);
            }
            sheets.Add((sheet, speed, lean));
        }
    }

    protected override void Update()
    {
        float aside = PlayerController.instanceExists ? PlayerController.Instance.Transform.Position.X : 0;
        foreach ((Transform place, float speed, float lean) in sheets)
        {
            float y = place.LocalPosition.Y - speed * Time.Delta;
            place.LocalPosition = new Vector2(-aside * lean, y <= -Tall ? y + Tall : y);
        }
    }
}
