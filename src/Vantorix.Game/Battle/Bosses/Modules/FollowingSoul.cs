namespace Vantorix.Game;

/// <summary>A light that rises from a destroyed part of a boss and flies to the ship.</summary>
public class FollowingSoul : Component
{
    const float Speed = 9;
    const float ArrivalDistance = 0.3f;
    const float TurnDelay = 0.25f;
    const float TurnAcceleration = 900;

    float age;

    public static void Leave(Vector2 place, int count)
    {
        for (int i = 0; i < count; i++)
            Pools.Spawn("FollowingSoul", place, 360f * i / count + Rng.Range(0, 60));
    }

    protected override void OnEnable()
    {
        age = 0;
        Get<TrailRenderer>()?.Clear();
    }

    protected override void Update()
    {
        age += Time.Delta;
        Transform.Position += Transform.Up * (Speed * Time.Delta);
        if (TheShip.Transform is not { } ship)
            return;
        Vector2 way = ship.Position - Transform.Position;
        if (way.Length() < ArrivalDistance || age > 4)
            Pools.Despawn(GameObject);
        else if (age > TurnDelay)
            Transform.Rotation = Angles.Towards(
                Transform.Rotation,
                Angles.Of(way) - 90,
                TurnAcceleration * age * Time.Delta
            );
    }
}
