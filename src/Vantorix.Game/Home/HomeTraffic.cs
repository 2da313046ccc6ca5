namespace Vantorix.Game;

/// <summary>Distant ships that cross the background, and an occasional shooting star.</summary>
public sealed class HomeTraffic : Component
{
    const float OffscreenX = 4.4f;
    const float MinY = -1.5f;
    const float MaxY = 5.2f;
    const float StarChance = 0.3f;

    static readonly Color DistantColor = Color.Hex("#8FB4E8C0");

    float wait = 1;

    protected override void Update()
    {
        wait -= Time.Delta;
        if (wait > 0)
            return;
        wait = Rng.Range(1.6f, 4.5f);
        if (Rng.Value < StarChance)
            SpawnTraveller(
                "effects/streak",
                Rng.Range(0.7f, 1.1f),
                new Vector2(0.9f, 0.35f),
                additive: true,
                fall: 3.4f
            );
        else
            SpawnTraveller(
                ShipLooks.SpriteOf(Rng.Range(1, 11)),
                Rng.Range(7f, 13f),
                new Vector2(Rng.Range(0.24f, 0.4f)),
                additive: false,
                fall: Rng.Range(-1.2f, 1.2f)
            );
    }

    void SpawnTraveller(string sprite, float seconds, Vector2 size, bool additive, float fall)
    {
        int side = Rng.Value < 0.5f ? -1 : 1;
        Vector2 from = new(side * OffscreenX, Rng.Range(MinY, MaxY));
        Vector2 to = new(-side * OffscreenX, from.Y - fall);
        SpriteRenderer traveller = new GameObject("Traveller", parent: Transform).Add<SpriteRenderer>();
        traveller.Sprite = Sprite.Load(sprite);
        traveller.SortingLayer = "Background";
        traveller.Order = 2;
        traveller.Color = DistantColor;
        traveller.Additive = additive;
        if (!additive)
            Glow(traveller.Transform);
        traveller.Transform.LocalPosition = from;
        traveller.Transform.LocalScale = size;
        traveller.Transform.LocalRotation = Angles.Of(to - from) - 90;
        traveller
            .Transform.TweenLocalPosition(to, seconds)
            .Ease(Ease.Linear)
            .OnComplete(() => traveller.GameObject.Destroy());
    }

    /// <summary>Adds a light trail, without which such a small ship could not be recognised.</summary>
    static void Glow(Transform ship)
    {
        SpriteRenderer trail = new GameObject("Trail", parent: ship).Add<SpriteRenderer>();
        trail.Sprite = Sprite.Load("effects/streak");
        trail.SortingLayer = "Background";
        trail.Order = 1;
        trail.Color = Color.Hex("#7FD0FF90");
        trail.Additive = true;
        trail.Transform.LocalPosition = new Vector2(0, -1.5f);
        trail.Transform.LocalScale = new Vector2(1, 1.6f);
    }
}
