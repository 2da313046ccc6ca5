namespace Vantorix.Game;

/// <summary>A saved position, rotation and scale, which can be restored later.</summary>
public sealed class MGData_Transform
{
    public Vector2 localPosition;
    public Vector2 localScale = Vector2.One;
    public Vector2 position;
    public float localRotation,
        rotation;

    public MGData_Transform() { }

    public MGData_Transform(Transform transform) => GetData(transform);

    public void GetData(Transform transform)
    {
        (localPosition, localRotation, localScale) = (
            transform.LocalPosition,
            transform.LocalRotation,
            transform.LocalScale
        );
        (position, rotation) = (transform.Position, transform.Rotation);
    }

    public void SetData(Transform transform, bool isLocal)
    {
        if (isLocal)
            (transform.LocalPosition, transform.LocalRotation) = (localPosition, localRotation);
        else
            (transform.Position, transform.Rotation) = (position, rotation);
        transform.LocalScale = localScale;
    }
}
