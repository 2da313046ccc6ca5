namespace Vantorix.Game;

/// <summary>Drifts down in a sine wave, in phase with all others of the same frequency.</summary>
public class SineWaveMove : Component
{
    public float Speed = 0.5f;
    public float Frequency = 4;
    public float Amplitude = 1;

    // If a range is set, the value above is drawn from it each time the object appears.
    public float[] SpeedRange = [];
    public float[] FrequencyRange = [];
    public float[] AmplitudeRange = [];

    /// <summary>A part that turns in the direction of the movement.</summary>
    public Transform? TurnedObject;

    protected override void OnEnable()
    {
        if (SpeedRange.Length == 2)
            Speed = SpeedRange.GetRandomFloatWithin();
        if (FrequencyRange.Length == 2)
            Frequency = FrequencyRange.GetRandomFloatWithin();
        if (AmplitudeRange.Length == 2)
            Amplitude = AmplitudeRange.GetRandomFloatWithin();
    }

    protected override void Update()
    {
        Vector2 step =
            Transform.Right * ((float)Math.Sin(Time.Now * Frequency) * Amplitude * Time.Delta)
            - Transform.Up * (Speed * Time.Delta);
        if (TurnedObject.Exists() && step != Vector2.Zero)
        {
            float angle = Angles.GetShortestTurn(TurnedObject.Rotation, EnemyMoves.GetFacingAngle(Vector2.Zero, step));
            TurnedObject.Rotation += angle * Math.Min(1, 10 * Time.Delta);
        }
        Transform.Position += step;
    }
}

/// <summary>Flies a figure of eight: two circles, one above the other.</summary>
public class FigureEightMove : Component
{
    /// <summary>In radians per second.</summary>
    public float Speed = 1;
    public float RadiusX = 1;
    public float RadiusY = 1;
    public float PhaseAngle;
    public Vector2 LowerCircleCenter;
    public bool IsOnUpperCircle;

    protected override void OnEnable() => LowerCircleCenter = Transform.LocalPosition;

    protected override void Update()
    {
        PhaseAngle += Speed * Time.Delta;
        if (PhaseAngle > MathF.Tau)
        {
            PhaseAngle -= MathF.Tau;
            IsOnUpperCircle = !IsOnUpperCircle;
        }
        else if (PhaseAngle < 0)
        {
            PhaseAngle += MathF.Tau;
        }
        Vector2 circle = new(
            MathF.Sin(PhaseAngle) * RadiusX,
            MathF.Cos(PhaseAngle) * RadiusY * (IsOnUpperCircle ? -1 : 1)
        );
        Vector2 upperCircleOffset = new(0, 2 * RadiusY);
        Transform.LocalPosition = LowerCircleCenter + circle + (IsOnUpperCircle ? upperCircleOffset : Vector2.Zero);
    }
}

/// <summary>Always faces the ship.</summary>
public class ShipFacing : Component
{
    protected override void Update()
    {
        if (TheShip.Transform is { } ship)
            Transform.Rotation = PatternHelpers.GetAngle(Transform.Position, ship.Position) + 180;
    }
}

/// <summary>Turns towards its direction of movement.</summary>
public class MovementFacing : Component
{
    /// <summary>Degrees per second.</summary>
    public float TurnSpeed = 10;
    public Vector2 LastPosition;

    protected override void OnSpawned() => LastPosition = Vector2.Zero;

    protected override void LateUpdate()
    {
        Vector2 position = Transform.Position;
        Vector2 step = position - LastPosition;
        if (LastPosition != Vector2.Zero && step != Vector2.Zero)
        {
            float direction = Angles.FromDirection(step) - 90;
            Transform.Rotation = Angles.TurnTowards(Transform.Rotation, direction, TurnSpeed * Time.Delta);
        }
        LastPosition = position;
    }
}
