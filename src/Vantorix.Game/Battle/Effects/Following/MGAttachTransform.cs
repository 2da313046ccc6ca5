namespace Vantorix.Game;

/// <summary>Follows another object, either at once or with a delay.</summary>
[Priority(20)]
public class MGAttachTransform : Component
{
    public Transform? target;

    /// <summary>The object that moves; this one if unset.</summary>
    public Transform? attacher;

    /// <summary>Fraction of the remaining distance that is covered per second; 0 follows at once.</summary>
    public float lerpSpeedPos;
    public float lerpSpeedRot;
    public float lerpSpeedScale;
    public Vector2 offsetPos;
    public bool position;
    public bool posXonly;
    public bool posYonly;
    public bool rotation;
    public bool scale;

    protected override void LateUpdate()
    {
        if (!target.IsAlive())
            return;
        Transform moved = attacher ?? Transform;
        Vector2 here = moved.Position;
        Vector2 toTarget = target.Position + offsetPos - here;
        if (position || posXonly || posYonly)
        {
            Vector2 axes = new(position || !posYonly ? 1 : 0, position || posYonly ? 1 : 0);
            moved.Position = here + toTarget * Part(lerpSpeedPos) * axes;
        }
        if (rotation)
            moved.Rotation += Angles.Delta(moved.Rotation, target.Rotation) * Part(lerpSpeedRot);
        if (scale)
            moved.LocalScale = Vector2.Lerp(moved.LocalScale, target.LocalScale, Part(lerpSpeedScale));
    }

    /// <summary>Returns the fraction of the remaining distance that is covered in this frame.</summary>
    static float Part(float speed) => speed == 0 ? 1 : Math.Clamp(speed * Time.Delta, 0, 1);
}
