namespace Vantorix.Game;

/// <summary>Charges at the ship and off the screen, returns to its place from above, and charges again.</summary>
public sealed class ChargingMover : PlanetEnemyBehaviour
{
    const float AimSeconds = 4;
    const float TurnRate = 200;
    const float Speed = 5;
    const float ReturnHeight = 10;
    const float ReturnSeconds = 1;
    const float ScreenEdgeX = 4.9f;
    const float ScreenEdgeY = 8.9f;

    bool isCharging = true;
    float secondsSinceChargeStart;
    Vector2 homePosition;

    /// <summary>
    /// An enemy that was just crossing the edge gets a place inside the field. Otherwise it would keep turning back
    /// outside the screen, where it cannot be hit.
    /// </summary>
    protected override void Start() =>
        homePosition = new Vector2(
            Math.Clamp(Transform.LocalPosition.X, -MaxX, MaxX),
            Math.Clamp(Transform.LocalPosition.Y, -MaxY, MaxY)
        );

    protected override void Update()
    {
        if (!isCharging || TheShip.Transform is not { } ship || Get<Enemy>() is not { } enemy)
            return;
        if (enemy.Status.IsFrozen || enemy.Flight is { IsStunned: true })
            return;
        float seconds = Time.Delta * enemy.Status.MoveSpeedFactor;
        secondsSinceChargeStart += seconds;
        // It does not turn back after it has passed the ship.
        bool shouldAim = secondsSinceChargeStart < AimSeconds && ship.Position.Y < Transform.Position.Y;
        if (shouldAim)
        {
            float angleToShip = EnemyMoves.GetFacingAngle(Transform.Position, ship.Position);
            Transform.Rotation = Angles.TurnTowards(Transform.Rotation, angleToShip, TurnRate * seconds);
        }
        Transform.Position -= Transform.Up * (Speed * seconds);
        if (MathF.Abs(Transform.Position.X) > ScreenEdgeX || MathF.Abs(Transform.Position.Y) > ScreenEdgeY)
            ReturnFromAbove();
    }

    void ReturnFromAbove()
    {
        isCharging = false;
        secondsSinceChargeStart = 0;
        Transform.Position = Transform.Position with { Y = ReturnHeight };
        Transform.Rotation = 0;
        Track(Transform.TweenLocalPosition(homePosition, ReturnSeconds)).OnComplete(() => isCharging = true);
    }
}
