namespace Vantorix.Game;

/// <summary>Flies past the ship and out of the field, and returns to the formation from above.</summary>
public sealed class FlyPast(EnemyFlight flight) : FlightMove(flight)
{
    /// <summary>Seconds for which the enemy turns towards the ship.</summary>
    const float HomingSeconds = 4;
    const float TurnSpeed = 200;
    const float Speed = 5;

    /// <summary>Y coordinate, above the screen, from which the enemy returns.</summary>
    const float ReturnStartY = 10;
    const float ReturnSeconds = 1;

    bool isRunning;
    float secondsFlown;

    internal void Reset()
    {
        isRunning = false;
        secondsFlown = 0;
    }

    public override void Start()
    {
        Flight.ReturnPosition = Transform.LocalPosition;
        isRunning = true;
    }

    internal void Update()
    {
        if (!isRunning || Flight.IsStunned || Flight.Enemy.Status.IsFrozen)
            return;
        secondsFlown += Time.Delta;
        // Stops homing once it is past the ship, because the player cannot shoot what comes from behind.
        if (secondsFlown < HomingSeconds && TheShip.Transform is { } ship && ship.Position.Y < Transform.Position.Y)
        {
            float angleToShip = EnemyMoves.GetFacingAngle(Transform.Position, ship.Position);
            Transform.Rotation = Angles.TurnTowards(Transform.Rotation, angleToShip, TurnSpeed * Time.Delta);
        }
        Transform.Position -= Transform.Up * (Speed * Time.Delta);
        Vector2 view = Camera.Main.ToViewFraction(Transform.Position);
        if (view.X is < -0.2f or > 1.2f || view.Y is < -0.2f or > 1.2f)
            Return();
    }

    void Return()
    {
        Reset();
        Transform.Position = new Vector2(Transform.Position.X, ReturnStartY);
        Transform.Rotation = 0;
        Flight.StopMove();
        Flight
            .TrackMove(Transform.TweenLocalPosition(Flight.ReturnPosition, ReturnSeconds))
            .OnComplete(() =>
            {
                if (Data.ShouldRepeatFlyPast)
                    StartLater(Data.SecondsBetweenFlyPasts);
            });
    }
}
