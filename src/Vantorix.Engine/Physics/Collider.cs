using System.Numerics;

namespace Vantorix.Engine;

/// <summary>
/// Base class of the shapes used for contacts, casts and overlaps. A changed position, rotation or size applies at
/// once.
/// </summary>
public abstract class Collider : Component
{
    Vector2 offset;

    /// <summary>The collider's place in the world when <see cref="CurrentShape"/> was last read.</summary>
    Shape cachedShape;

    /// <summary>The matrix from which that shape was built.</summary>
    Matrix3x2 builtMatrix;

    /// <summary>Whether the shape has to be built again, even if the matrix is still the same.</summary>
    bool isStale = true;

    /// <summary>Whether the shape is a circle without an offset, which needs no matrix.</summary>
    bool isPlainCircle;

    /// <summary>No point of the shape is farther than this from the object's position, before scaling.</summary>
    float reachFromObject;

    /// <summary>Index in the list of enabled colliders, or -1.</summary>
    internal int ListIndex = -1;

    /// <summary>A new number for each time that the collider is enabled. The oldest collider has the lowest.</summary>
    internal uint Serial;

    public Vector2 Offset
    {
        get => offset;
        set
        {
            offset = value;
            OnShapeChanged();
        }
    }

    /// <summary>
    /// Whether the collider only reports contacts. Two that are not passable push each other apart if one of them has a
    /// free body.
    /// </summary>
    public bool IsPassable { get; set; } = true;

    /// <summary>
    /// The share of its speed that a body keeps when it bounces off, 0 to 1. The higher value of the two colliders
    /// applies.
    /// </summary>
    public float Bounce { get; set; }

    public Bounds Bounds => CurrentShape.Bounds;

    public bool Contains(Vector2 point) => Shape.AreTouching(CurrentShape, Shape.Circle(point, 0));

    public bool Touches(Vector2 center, float radius) => Shape.AreTouching(CurrentShape, Shape.Circle(center, radius));

    public Vector2 GetNearestPoint(Vector2 point) => CurrentShape.GetNearestPoint(point);

    /// <summary>The shape in world coordinates. It is built again only when the object has moved.</summary>
    internal ref readonly Shape CurrentShape
    {
        get
        {
            Transform transform = GameObject.Transform;
            // A plain circle needs no matrix, so it is quicker to build it anew each time.
            if (isPlainCircle && transform.Parent == null)
            {
                Vector2 scale = Vector2.Abs(transform.LocalScale);
                cachedShape = Shape.Circle(transform.LocalPosition, reachFromObject * Math.Max(scale.X, scale.Y));
                // This shape does not belong to the last matrix, which matters once the object has a parent.
                isStale = true;
                return ref cachedShape;
            }
            Matrix3x2 matrix = transform.Matrix;
            if (isStale || matrix != builtMatrix)
            {
                cachedShape = BuildFrom(matrix);
                builtMatrix = matrix;
                isStale = false;
            }
            return ref cachedShape;
        }
    }

    /// <summary>
    /// A bounding box that may be too large, because it ignores rotation. It is cheap, and enough to rule out most
    /// pairs.
    /// </summary>
    internal Bounds RoughBounds
    {
        get
        {
            Transform transform = GameObject.Transform;
            if (transform.Parent != null)
                return CurrentShape.Bounds;
            Vector2 scale = Vector2.Abs(transform.LocalScale);
            Vector2 extent = new(reachFromObject * Math.Max(scale.X, scale.Y));
            Vector2 center = transform.LocalPosition;
            return new Bounds(center - extent, center + extent);
        }
    }

    /// <summary>Takes the centre, the axis and the scale from a matrix, whose rows are the object's axes.</summary>
    Shape BuildFrom(in Matrix3x2 matrix)
    {
        Vector2 center = Vector2.Transform(offset, matrix);
        bool isRotated = matrix.M12 != 0 || matrix.M21 != 0;
        if (!isRotated)
            return Build(center, Vector2.UnitX, new Vector2(MathF.Abs(matrix.M11), MathF.Abs(matrix.M22)));
        Vector2 x = new(matrix.M11, matrix.M12);
        Vector2 y = new(matrix.M21, matrix.M22);
        Vector2 scale = new(x.Length(), y.Length());
        return Build(center, scale.X > 0 ? x / scale.X : Vector2.UnitX, scale);
    }

    /// <param name="axis">The direction in which the shape's width is measured, with a length of 1.</param>
    private protected abstract Shape Build(Vector2 center, Vector2 axis, Vector2 scale);

    /// <summary>Distance from the centre of the shape to its farthest point.</summary>
    private protected abstract float ReachFromCenter { get; }

    private protected void OnShapeChanged()
    {
        isStale = true;
        reachFromObject = ReachFromCenter + offset.Length();
        isPlainCircle = this is CircleCollider && offset == Vector2.Zero;
    }

    protected internal override void OnEnable()
    {
        OnShapeChanged();
        Physics.Add(this);
    }

    protected internal override void OnDisable() => Physics.Remove(this);

    /// <summary>
    /// Empty on purpose. Overriding Start keeps the collider out of contacts until the other components of its object
    /// have started, too.
    /// </summary>
    protected internal override void Start() { }
}

/// <summary>A collider with a width and a height.</summary>
public abstract class SizedCollider : Collider
{
    Vector2 size;

    private protected SizedCollider(Vector2 size) => this.size = size;

    public Vector2 Size
    {
        get => size;
        set
        {
            size = value;
            OnShapeChanged();
        }
    }

    private protected override float ReachFromCenter => size.Length() / 2;
}

public sealed class BoxCollider() : SizedCollider(Vector2.One)
{
    private protected override Shape Build(Vector2 center, Vector2 axis, Vector2 scale) =>
        new(center, axis, Vector2.Abs(Size) * scale / 2, 0);
}

public sealed class CircleCollider : Collider
{
    float radius = 0.5f;

    public float Radius
    {
        get => radius;
        set
        {
            radius = value;
            OnShapeChanged();
        }
    }

    private protected override float ReachFromCenter => MathF.Abs(radius);

    private protected override Shape Build(Vector2 center, Vector2 axis, Vector2 scale) =>
        new(center, Vector2.UnitX, Vector2.Zero, MathF.Abs(radius) * Math.Max(scale.X, scale.Y));
}

/// <summary>A box with semicircles for its short sides.</summary>
public sealed class CapsuleCollider() : SizedCollider(new Vector2(0.5f, 1))
{
    private protected override Shape Build(Vector2 center, Vector2 axis, Vector2 scale)
    {
        Vector2 half = Vector2.Abs(Size) * scale / 2;
        float radius = Math.Min(half.X, half.Y);
        return new Shape(center, axis, half - new Vector2(radius), radius);
    }
}
