/*
 * Scatters pooled lights in a ring; each flies straight at first, then steers to the ship until it
 * arrives or grows too old, and returns to the pool.
 */
namespace Vantorix.Game;

/// <summary>A light that rises from a destroyed part of a boss and flies to the ship.</summary>
public class FollowingSoul : Component
{
    const float Speed = 9;
    const float ArrivalDistance = 0.3f;
    const float MaxAge = 4;
    const float TurnDelay = 0.25f;
    const float TurnAcceleration = 900;

    float age;

    public static void SpawnAt(Vector2 position, int count)
    {
        for (int i = 0; i < count; i++)
            Pools.Spawn("Battle/FollowingSoul", position, 360f * i / count + GameRandom.Range(0, 60));
    }

    protected override void OnEnable()
    {
        // A reused light still has the age of its last flight, which could end this one at once.
        age = 0;
        Get<TrailRenderer>()?.Clear();
    }

    protected override void Update()
    {
        age += Time.Delta;
        Transform.Position += Transform.Up * (Speed * Time.Delta);
        if (TheShip.Transform is not { } ship)
            return;
        Vector2 toShip = ship.Position - Transform.Position;
        if (toShip.Length() < ArrivalDistance || age > MaxAge)
        {
            Pools.Despawn(GameObject);
        }
        else if (age > TurnDelay)
        {
            // The turn limit grows with age, from 225 degrees a second at 0.25 s to 900 at 1 s,
            // which tightens the curve towards the ship.
            float maxTurn = TurnAcceleration * age * Time.Delta;
            Transform.Rotation = Angles.TurnTowards(Transform.Rotation, Angles.FromDirection(toShip) - 90, maxTurn);
        }
    }
}
