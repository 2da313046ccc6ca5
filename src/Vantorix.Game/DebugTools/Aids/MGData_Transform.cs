/*
 * Stores a transform's values both relative to its parent and in the world, so that the caller of
 * SetData can choose which position and rotation to restore.
 */
namespace Vantorix.Game;

/// <summary>A saved position, rotation and scale, which can be restored later.</summary>
public sealed class MGData_Transform
{
    public Vector2 localPosition;
    /// <summary>
    /// Starts at one, because SetData on an instance that never read a transform would otherwise
    /// scale the target to zero.
    /// </summary>
    public Vector2 localScale = Vector2.One;
    public Vector2 position;
    public float localRotation;
    public float rotation;

    public MGData_Transform() { }

    public MGData_Transform(Transform transform) => GetData(transform);

    public void GetData(Transform transform)
    {
        localPosition = transform.LocalPosition;
        localRotation = transform.LocalRotation;
        localScale = transform.LocalScale;
        position = transform.Position;
        rotation = transform.Rotation;
    }

    public void SetData(Transform transform, bool isLocal)
    {
        if (isLocal)
        {
            transform.LocalPosition = localPosition;
            transform.LocalRotation = localRotation;
        }
        else
        {
            transform.Position = position;
            transform.Rotation = rotation;
        }
        // Only the local scale is saved, so it is used in both modes. Under a parent with another
        // scale, the object's size in the world differs.
        transform.LocalScale = localScale;
    }
}
