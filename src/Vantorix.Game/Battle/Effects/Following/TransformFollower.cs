namespace Vantorix.Game;

/// <summary>Follows the position or the rotation of another object.</summary>
[Priority(20)]
public class TransformFollower : Component
{
    public Transform? Target;
    public bool ShouldFollowPosition;
    public bool ShouldFollowRotation;

    /// <summary>Fraction of the remaining distance that is covered per second; 0 follows at once.</summary>
    public float MoveRate;

    protected override void LateUpdate()
    {
        if (!Target.Exists())
            return;
        if (ShouldFollowPosition)
        {
            float fraction = MoveRate == 0 ? 1 : Math.Clamp(MoveRate * Time.Delta, 0, 1);
            Transform.Position += (Target.Position - Transform.Position) * fraction;
        }
        if (ShouldFollowRotation)
            Transform.Rotation += Angles.GetShortestTurn(Transform.Rotation, Target.Rotation);
    }
}
