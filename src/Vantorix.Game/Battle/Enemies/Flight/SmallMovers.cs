namespace Vantorix.Game;

/// <summary>Drifts down in a sine wave, in phase with all others of the same frequency.</summary>
public partial class SineWaveMove : Component
{
    public float[] SpeedRange = [];
    public float[] FrequencyRange = [];
    public float[] AmplitudeRange = [];
    public Transform? MovedObject;
    public Transform? TurnedObject;
    public float Speed = 0.5f;
    public float SpeedFactor = 1;
    public float Frequency = 4;
    public float Amplitude = 1;
    public Vector2 LastStep;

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
        Transform moved = MovedObject ?? Transform;
        LastStep =
            moved.Right * ((float)Math.Sin(Time.Now * Frequency) * Amplitude * Time.Delta)
            - moved.Up * (Speed * SpeedFactor * Time.Delta);
        if (TurnedObject.IsAlive() && LastStep != Vector2.Zero)
        {
            float angle = Angles.ShortestTurn(TurnedObject.Rotation, EnemyMoves.FrontAngle(Vector2.Zero, LastStep));
            TurnedObject.Rotation += angle * Math.Min(1, 10 * Time.Delta);
        }
        moved.Position += LastStep;
    }
}

/// <summary>Flies a figure of eight: two circles, one above the other.</summary>
public partial class FigureEightMove : Component
{
    public float Speed = 1;
    public float RadiusX = 1;
    public float RadiusY = 1;
    public float PhaseAngle;
    public Vector2 LowerCircleCentre;
    public Vector2 UpperCircleOffset;
    public bool IsOnUpperCircle;

    protected override void OnEnable() => LowerCircleCentre = Transform.LocalPosition;

    protected override void Update()
    {
        UpperCircleOffset = new Vector2(0, 2 * RadiusY);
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
        Transform.LocalPosition = LowerCircleCentre + circle + (IsOnUpperCircle ? UpperCircleOffset : Vector2.Zero);
    }
}

/// <summary>Always faces the ship.</summary>
public partial class ShipFacing : Component
{
    protected override void Update()
    {
        if (TheShip.Transform is { } ship)
            Transform.Rotation = PatternHelpers.AngleFromTo(Transform.Position, ship.Position) + 180;
    }
}

/// <summary>Turns towards its direction of movement.</summary>
public partial class MovementFacing : Component
{
    /// <summary>Degrees per second.</summary>
    public float TurnSpeed = 10;
    public Vector2 LastPosition;
    public Vector2 LastStep;

    protected override void LateUpdate()
    {
        Vector2 position = Transform.Position;
        LastStep = position - LastPosition;
        if (LastPosition != Vector2.Zero && LastStep != Vector2.Zero)
        {
            float direction = Angles.Of(LastStep) - 90;
            Transform.Rotation = Angles.TurnTowards(Transform.Rotation, direction, TurnSpeed * Time.Delta);
        }
        LastPosition = position;
    }
}
