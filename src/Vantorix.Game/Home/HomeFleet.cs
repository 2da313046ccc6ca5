namespace Vantorix.Game;

/// <summary>The player's other ships around the dock, as a sign of progress.</summary>
public sealed class HomeFleet : Component
{
    const float RadiusX = 2.2f;
    const float RadiusY = 0.6f;

    /// <summary>The sum of the scales of all ships. The more there are, the smaller each one is.</summary>
    const float TotalScale = 4.2f;
    const float MaxScale = 0.62f;
    const float BobHeight = 0.03f;

    // The ships stand on the front half of an ellipse, between these angles.
    const float FirstAngle = 198;
    const float LastAngle = 342;

    readonly List<(Transform Ship, Vector2 Place)> ships = [];

    protected override void Start()
    {
        Rebuild();
        // A ship that was won in a popup appears here if it does not become the one in front.
        GameObject.Add<RefreshWhenUncovered>().Refresh = Rebuild;
    }

    /// <summary>Call this when the ship in front changes, because the previous one then belongs here.</summary>
    internal void Rebuild()
    {
        foreach ((Transform ship, _) in ships)
            ship.GameObject.Destroy();
        ships.Clear();
        int frontShip = FavouriteShip.Shown.Ship;
        int[] owned =
        [
            .. Enumerable.Range(1, GameNumbers.ShipCount).Where(ship => ship != frontShip && Ships.IsOwned(ship)),
        ];
        for (int i = 0; i < owned.Length; i++)
        {
            float degrees = FirstAngle + (LastAngle - FirstAngle) * (i + 0.5f) / owned.Length;
            float angle = degrees * MathF.PI / 180;
            Vector2 place = new(MathF.Cos(angle) * RadiusX, MathF.Sin(angle) * RadiusY);
            SpriteRenderer renderer = new GameObject("Ship" + owned[i], parent: Transform).Add<SpriteRenderer>();
            renderer.Sprite = Sprite.Load(ShipLooks.GetSpriteName(owned[i]));
            renderer.SortingLayer = "Background";
            renderer.Order = 22;
            renderer.Transform.LocalScale = new Vector2(Math.Min(MaxScale, TotalScale / owned.Length));
            ships.Add((renderer.Transform, place));
        }
    }

    /// <summary>Runs late, so that ships added in this frame are in place, too.</summary>
    protected override void LateUpdate()
    {
        foreach ((Transform ship, Vector2 place) in ships)
            ship.LocalPosition = place + new Vector2(0, BobHeight * (float)Math.Sin(Time.Now * 1.2 + 2 * place.X));
    }
}
