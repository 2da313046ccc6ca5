/*
 * Moves the ship straight towards this object each frame, at a speed worked out from their
 * distance and kept between two limits.
 */
namespace Vantorix.Game;

public enum PullType
{
    Constant = 0,
    FasterWhenNear = 1,
    FasterWhenFar = 2,
}

/// <summary>Pulls the ship towards itself while enabled.</summary>
public class ShipPuller : Component
{
    public PullType PullType = PullType.Constant;
    public float BaseSpeed = 1;

    /// <summary>Distance at which the ship is pulled at <see cref="BaseSpeed"/>.</summary>
    public float BaseSpeedDistance = 4;
    public float MinSpeed = 0.1f;
    public float MaxSpeed = 12;
    public float CurrentSpeed;

    protected override void Update()
    {
        if (TheShip.Transform is not { } ship)
            return;
        Vector2 fromShip = Transform.Position - ship.Position;
        float distance = fromShip.Length();
        if (distance < 1e-4f)
            return;
        // At distance 2 with the default 4, FasterWhenNear gives 2 and FasterWhenFar gives 0.5;
        // FasterWhenFar with a zero base distance falls through to 1.
        float speedFactor = PullType switch
        {
            PullType.FasterWhenNear => BaseSpeedDistance / distance,
            PullType.FasterWhenFar when BaseSpeedDistance != 0 => distance / BaseSpeedDistance,
            _ => 1,
        };
        CurrentSpeed = Math.Clamp(BaseSpeed * speedFactor, MinSpeed, MaxSpeed);
        // Capping the step at the distance stops the ship on the centre instead of past it.
        ship.Position += fromShip / distance * Math.Min(distance, CurrentSpeed * Time.Delta);
    }
}
