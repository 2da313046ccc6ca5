namespace Vantorix.Game;

/// <summary>Follows another object, either at once or with a delay.</summary>
[Priority(20)]
public class TransformFollower : Component
{
    public Transform? Target;

    /// <summary>The object that moves; this one if unset.</summary>
    public Transform? MovedObject;

    /// <summary>Fraction of the remaining distance that is covered per second; 0 follows at once.</summary>
    public float MoveRate;
    public float TurnRate;
    public float ScaleRate;
    public Vector2 Offset;
    public bool ShouldFollowPosition;
    public bool ShouldFollowX;
    public bool ShouldFollowY;
    public bool ShouldFollowRotation;
    public bool ShouldFollowScale;

    protected override void LateUpdate()
    {
        if (!Target.IsAlive())
            return;
        Transform moved = MovedObject ?? Transform;
        if (ShouldFollowPosition || ShouldFollowX || ShouldFollowY)
        {
            Vector2 here = moved.Position;
            Vector2 step = (Target.Position + Offset - here) * FractionThisFrame(MoveRate);
            if (!ShouldFollowPosition)
                step *= ShouldFollowY ? Vector2.UnitY : Vector2.UnitX;
            moved.Position = here + step;
        }
        if (ShouldFollowRotation)
            moved.Rotation += Angles.ShortestTurn(moved.Rotation, Target.Rotation) * FractionThisFrame(TurnRate);
        if (ShouldFollowScale)
            moved.LocalScale = Vector2.Lerp(moved.LocalScale, Target.LocalScale, FractionThisFrame(ScaleRate));
    }

    /// <summary>Returns the fraction of the remaining distance that is covered in this frame.</summary>
    static float FractionThisFrame(float speed) => speed == 0 ? 1 : Math.Clamp(speed * Time.Delta, 0, 1);
}
