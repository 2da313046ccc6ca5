namespace Vantorix.Game;

/// <summary>The player's other ships stand around the dock, so that the home screen shows what he has become.</summary>
public sealed class HomeFleet : Component
{
    const float Wide = 2.2f, Deep = 0.6f, Largest = 0.62f, Row = 4.2f, Bob = 0.03f, From = 198, To = 342;

    readonly List<(Transform Ship, Vector2 Place)> ships = [];

    protected override void Start()
    {
        Stand();
        // One that was won over the home screen need not be the best.
        GameObject.Add<LooksAgain>().Look = Stand;
    }

    /// <summary>Again when another one hovers before the planet: the last one takes its place here.</summary>
    internal void Stand()
    {
        foreach ((Transform ship, _) in ships)
            ship.GameObject.Destroy();
        ships.Clear();
        int shown = FavouriteShip.Shown.Ship;
        int[] owned = [.. Enumerable.Range(1, GameNumbers.MAX_SHIP).Where(ship => ship != shown && Ships.IsOwned(ship))];
        for (int i = 0; i < owned.Length; i++)
        {
            // Along the front rim, side by side.
            float angle = (From + (To - From) * (i + 0.5f) / owned.Length) * MathF.PI / 180;
            Vector2 place = new(MathF.Cos(angle) * Wide, MathF.Sin(angle) * Deep);
            SpriteRenderer picture = new GameObject("Ship" + owned[i], parent: Transform).Add<SpriteRenderer>();
            (picture.Sprite, picture.SortingLayer, picture.Order) = (Sprite.Load(ShipLooks.SpriteOf(owned[i])), "Background", 22);
            picture.Transform.LocalScale = new Vector2(Math.Min(Largest, Row / owned.Length));
            ships.Add((picture.Transform, place));
        }
    }

    /// <summary>Late: whatever came in this frame is in its place, too.</summary>
    protected override void LateUpdate()
    {
        foreach ((Transform ship, Vector2 place) in ships)
            ship.LocalPosition = place + new Vector2(0, Bob * (float)Math.Sin(Time.Now * 1.2 + 2 * place.X));
    }
}
