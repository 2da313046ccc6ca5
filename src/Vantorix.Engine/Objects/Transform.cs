/*
 * Stores position, rotation and scale relative to the parent and derives the world values from
 * them. Setting a local value marks the cached matrix of this object and its descendants as stale;
 * reading Matrix rebuilds it on demand, which first brings the parents up to date. World setters
 * convert their value through the parent and then go through the local setters, so that they mark
 * the matrices as well.
 */
using System.Numerics;

namespace Vantorix.Engine;

/// <summary>
/// An object's position, rotation and scale, and its place in the scene tree. Angles are in degrees, counter-clockwise.
/// </summary>
public sealed partial class Transform
{
    Vector2 localPosition;
    Vector2 localScale = Vector2.One;
    float localRotation;
    Matrix3x2 matrix = Matrix3x2.Identity;

    /// <summary>Whether the matrix must be rebuilt before it is used. Then so must those of all children.</summary>
    bool isStale;

    internal Transform(GameObject owner) => GameObject = owner;

    public GameObject GameObject { get; }

    public Vector2 LocalPosition
    {
        get => localPosition;
        set
        {
            localPosition = value;
            MarkStale();
        }
    }

    public Vector2 LocalScale
    {
        get => localScale;
        set
        {
            localScale = value;
            MarkStale();
        }
    }

    public float LocalRotation
    {
        get => localRotation;
        set
        {
            localRotation = value;
            MarkStale();
        }
    }

    /// <summary>Local-to-world matrix.</summary>
    public Matrix3x2 Matrix
    {
        get
        {
            if (isStale)
                Rebuild();
            return matrix;
        }
    }

    public Vector2 Position
    {
        // A root's local position is its world position, so reading it does not rebuild the
        // matrix.
        get => parent == null ? localPosition : Matrix.Translation;
        set => LocalPosition = parent == null ? value : parent.ToLocal(value);
    }

    public float Rotation
    {
        get
        {
            if (parent == null)
                return localRotation;
            // A mirrored parent reverses the sense of its children's turning: parent 30 and local
            // 10 give 20 instead of 40. The setter inverts this, 30 - 20 = 10.
            return parent.Rotation + (parent.IsMirrored ? -localRotation : localRotation);
        }
        set
        {
            if (parent == null)
                LocalRotation = value;
            else if (parent.IsMirrored)
                LocalRotation = parent.Rotation - value;
            else
                LocalRotation = value - parent.Rotation;
        }
    }

    /// <summary>
    /// Multiplied per axis up the tree, without regard to rotation. Setting it divides by the
    /// parent's scale, which must not be 0 on either axis.
    /// </summary>
    public Vector2 WorldScale
    {
        get => parent == null ? localScale : parent.WorldScale * localScale;
        set => LocalScale = parent == null ? value : value / parent.WorldScale;
    }

    bool IsMirrored
    {
        get
        {
            Vector2 scale = WorldScale;
            return scale.X * scale.Y < 0;
        }
    }

    public Vector2 Up
    {
        get => Angles.ToDirection(Rotation + 90);
        set => Rotation = Angles.FromDirection(value) - 90;
    }

    public Vector2 Right
    {
        get => Angles.ToDirection(Rotation);
        set => Rotation = Angles.FromDirection(value);
    }

    public Vector2 ToWorld(Vector2 local) => Vector2.Transform(local, Matrix);

    /// <summary>
    /// Returns zero if the matrix has no inverse, as when a scale is 0.
    /// </summary>
    public Vector2 ToLocal(Vector2 world) =>
        Matrix3x2.Invert(Matrix, out Matrix3x2 inverse) ? Vector2.Transform(world, inverse) : Vector2.Zero;

    public void Place(Vector2 position, float rotation)
    {
        Position = position;
        Rotation = rotation;
    }

    void MarkStale()
    {
        // A stale object has only stale descendants, so the walk can end here. Many changes
        // between two reads thus cost one walk.
        if (isStale)
            return;
        isStale = true;
        for (int i = 0; i < children.Count; i++)
            children[i].MarkStale();
    }

    void Rebuild()
    {
        (float sin, float cos) = localRotation == 0 ? (0, 1) : MathF.SinCos(localRotation * Angles.RadiansPerDegree);
        // Scales first, then rotates, then moves. With scale (2, 1) and 90 degrees, local (1, 0)
        // lands at about (0, 2) from the position.
        matrix = new Matrix3x2(
            localScale.X * cos,
            localScale.X * sin,
            -localScale.Y * sin,
            localScale.Y * cos,
            localPosition.X,
            localPosition.Y
        );
        // Own matrix first, because vectors are rows. Reading the parent's Matrix also rebuilds it
        // if stale, so no current child is left below a stale parent.
        if (parent != null)
            matrix *= parent.Matrix;
        isStale = false;
    }
}
