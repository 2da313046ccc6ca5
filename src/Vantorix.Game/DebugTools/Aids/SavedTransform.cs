namespace Vantorix.Game;

/// <summary>A saved position, rotation and scale, which can be restored later.</summary>
public sealed class SavedTransform
{
    public Vector2 LocalPosition;
    public Vector2 LocalScale = Vector2.One;
    public Vector2 Position;
    public float LocalRotation;
    public float Rotation;

    public SavedTransform() { }

    public SavedTransform(Transform transform) => SaveFrom(transform);

    public void SaveFrom(Transform transform)
    {
        LocalPosition = transform.LocalPosition;
        LocalRotation = transform.LocalRotation;
        LocalScale = transform.LocalScale;
        Position = transform.Position;
        Rotation = transform.Rotation;
    }

    /// <param name="isLocal">Whether position and rotation are those relative to the parent.</param>
    public void RestoreTo(Transform transform, bool isLocal)
    {
        if (isLocal)
        {
            transform.LocalPosition = LocalPosition;
            transform.LocalRotation = LocalRotation;
        }
        else
        {
            transform.Position = Position;
            transform.Rotation = Rotation;
        }
        transform.LocalScale = LocalScale;
    }
}
