namespace Vantorix.Game;

/// <summary>Drifts down in a sine wave, in phase with all others of the same frequency.</summary>
public partial class SineWaveMove : Component
{
    public float[] speedRange = [];
    public float[] freqRange = [];
    public float[] magRange = [];
    public Transform? obj;
    public Transform? tRot;
    public float speed = 0.5f;
    public float spdMult = 1;
    public float freq = 4;
    public float mag = 1;
    public Vector2 dir;

    protected override void OnEnable()
    {
        if (speedRange.Length == 2)
            speed = speedRange.GetRandomWithin();
        if (freqRange.Length == 2)
            freq = freqRange.GetRandomWithin();
        if (magRange.Length == 2)
            mag = magRange.GetRandomWithin();
    }

    protected override void Update()
    {
        Transform moved = obj ?? Transform;
        dir =
            moved.Right * ((float)Math.Sin(Time.Now * freq) * mag * Time.Delta)
            - moved.Up * (speed * spdMult * Time.Delta);
        if (tRot.IsAlive() && dir != Vector2.Zero)
            tRot.Rotation +=
                Angles.Delta(tRot.Rotation, EnemyMoves.FrontAngle(Vector2.Zero, dir)) * Math.Min(1, 10 * Time.Delta);
        moved.Position += dir;
    }
}

/// <summary>Flies a figure of eight: two circles, one above the other.</summary>
public partial class MoveFigure8 : Component
{
    public float m_Speed = 1;
    public float m_XScale = 1;
    public float m_YScale = 1;
    public float m_Phase;
    public Vector2 m_Pivot;
    public Vector2 m_PivotOffset;
    public bool m_Invert;

    protected override void OnEnable() => m_Pivot = Transform.LocalPosition;

    protected override void Update()
    {
        m_PivotOffset = new Vector2(0, 2 * m_YScale);
        m_Phase += m_Speed * Time.Delta;
        if (m_Phase > MathF.Tau)
        {
            m_Phase -= MathF.Tau;
            m_Invert = !m_Invert;
        }
        else if (m_Phase < 0)
        {
            m_Phase += MathF.Tau;
        }
        Vector2 circle = new(MathF.Sin(m_Phase) * m_XScale, MathF.Cos(m_Phase) * m_YScale * (m_Invert ? -1 : 1));
        Transform.LocalPosition = m_Pivot + circle + (m_Invert ? m_PivotOffset : Vector2.Zero);
    }
}

/// <summary>Always faces the ship.</summary>
public partial class DirectionToPlayer : Component
{
    protected override void Update()
    {
        if (TheShip.Transform is { } ship)
            Transform.Rotation = SkarvelUtil.GetZAngleFromTwoPositions(Transform.Position, ship.Position) + 180;
    }
}

/// <summary>Turns towards its direction of movement.</summary>
public partial class MGSteerOnMove : Component
{
    /// <summary>Degrees per second.</summary>
    public float speed = 10;
    public Vector2 prevPos;
    public Vector2 dir;

    protected override void LateUpdate()
    {
        Vector2 position = Transform.Position;
        dir = position - prevPos;
        if (prevPos != Vector2.Zero && dir != Vector2.Zero)
            Transform.Rotation = Angles.Towards(Transform.Rotation, Angles.Of(dir) - 90, speed * Time.Delta);
        prevPos = position;
    }
}
