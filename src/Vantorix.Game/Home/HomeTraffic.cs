/*
 * Sends small travellers across the home background at random intervals. Update counts down and
 * picks one of two kinds, whose methods differ only in the values they pass to SpawnTraveller.
 * That method creates a child object, lets a tween carry it across, and destroys it on arrival, so
 * nothing here keeps a list of travellers. Ships fly for longer than the pause between two spawns,
 * so several can be on their way at once.
 */
namespace Vantorix.Game;

/// <summary>Distant ships that cross the background, and an occasional shooting star.</summary>
public sealed class HomeTraffic : Component
{
    const float OffscreenX = 4.4f;
    const float MinY = -1.5f;
    const float MaxY = 5.2f;
    const float ShootingStarChance = 0.3f;

    static readonly Color DistantColor = Color.FromHex("#8FB4E8C0");

    float secondsUntilNext = 1;

    protected override void Update()
    {
        secondsUntilNext -= Time.Delta;
        if (secondsUntilNext > 0)
            return;
        // The timer is set anew, not added to, so a long frame still spawns a single traveller.
        secondsUntilNext = GameRandom.Range(1.6f, 4.5f);
        if (GameRandom.Fraction < ShootingStarChance)
            SpawnShootingStar();
        else
            SpawnDistantShip();
    }

    void SpawnShootingStar() =>
        SpawnTraveller(
            "effects/streak",
            seconds: GameRandom.Range(0.7f, 1.1f),
            size: new Vector2(0.9f, 0.35f),
            additive: true,
            descent: 3.4f
        );

    void SpawnDistantShip() =>
        SpawnTraveller(
            ShipLooks.GetSpriteName(GameRandom.Range(1, 11)),
            seconds: GameRandom.Range(7f, 13f),
            size: new Vector2(GameRandom.Range(0.24f, 0.4f)),
            additive: false,
            descent: GameRandom.Range(-1.2f, 1.2f)
        );

    /// <summary>Sends something from one side of the screen to the other.</summary>
    /// <param name="descent">How much lower it leaves the screen. If negative, it leaves higher.</param>
    void SpawnTraveller(string sprite, float seconds, Vector2 size, bool additive, float descent)
    {
        int side = GameRandom.Fraction < 0.5f ? -1 : 1;
        Vector2 from = new(side * OffscreenX, GameRandom.Range(MinY, MaxY));
        // A descent of 3.4 from a start at 5.2 ends at 1.8; a descent of -1.2 ends 1.2 higher than
        // it began.
        Vector2 to = new(-side * OffscreenX, from.Y - descent);
        SpriteRenderer traveller = new GameObject("Traveller", parent: Transform).Add<SpriteRenderer>();
        traveller.Sprite = Sprite.Load(sprite);
        traveller.SortingLayer = "Background";
        traveller.Order = 2;
        traveller.Color = DistantColor;
        traveller.Additive = additive;
        // The shooting star is a streak already, so only ships get a trail.
        if (!additive)
            AddLightTrail(traveller.Transform);
        traveller.Transform.LocalPosition = from;
        traveller.Transform.LocalScale = size;
        // The pictures point up, so a quarter turn is taken off to aim their tip along the path.
        traveller.Transform.LocalRotation = Angles.FromDirection(to - from) - 90;
        traveller
            .Transform.TweenLocalPosition(to, seconds)
            .Ease(Ease.Linear)
            .OnComplete(() => traveller.GameObject.Destroy());
    }

    /// <summary>Adds a light trail, without which such a small ship could not be recognised.</summary>
    static void AddLightTrail(Transform ship)
    {
        SpriteRenderer trail = new GameObject("Trail", parent: ship).Add<SpriteRenderer>();
        trail.Sprite = Sprite.Load("effects/streak");
        trail.SortingLayer = "Background";
        trail.Order = 1;
        trail.Color = Color.FromHex("#7FD0FF90");
        trail.Additive = true;
        // Below the ship in its own space means behind it in flight. The ship's scale applies too:
        // at 0.24 the distance of 1.5 shrinks to 0.36.
        trail.Transform.LocalPosition = new Vector2(0, -1.5f);
        trail.Transform.LocalScale = new Vector2(1, 1.6f);
    }
}
