using System.Numerics;

namespace Vantorix.Engine;

/// <summary>
/// A UI box, 100 units of which are one world unit. Its edges hang on two anchors in the parent's box: 0,0 is the lower
/// left corner there, and 1,1 the upper right. If both are the same point, the box has a fixed size; otherwise it
/// stretches with its parent. Moving the transform moves the box as well.
/// </summary>
public sealed class UIRect : Component
{
    /// <summary>Size of the view in UI units. A box without a parent hangs in it.</summary>
    public static readonly Vector2 ScreenSize = new(720, 1280);

    static readonly Vector2 Middle = new(0.5f);

    Vector2 anchorMin = Middle;
    Vector2 anchorMax = Middle;
    Vector2 pivot = Middle;
    Vector2 anchoredPosition;
    Vector2 sizeDelta = new(100);
    Vector2 size = new(100);
    Transform? parent;
    UIRect? parentRect;

    /// <summary>Whether size and position were not calculated yet for this parent.</summary>
    bool hasNewParent = true;

    // The values from which size and position were last calculated.
    Vector2 lastParentSize;
    Vector2 lastParentPivot;

    /// <summary>The calculated position. If the transform is elsewhere, something has moved it.</summary>
    Vector2 lastPosition;

    public Vector2 AnchorMin
    {
        get => anchorMin;
        set => Change(ref anchorMin, value);
    }

    public Vector2 AnchorMax
    {
        get => anchorMax;
        set => Change(ref anchorMax, value);
    }

    /// <summary>The point of the box that lies at the transform's position: 0,0 is the lower left corner.</summary>
    public Vector2 Pivot
    {
        get => pivot;
        set => Change(ref pivot, value);
    }

    /// <summary>Offset of the pivot from the anchors.</summary>
    public Vector2 AnchoredPosition
    {
        get
        {
            UpdateIfChanged();
            return anchoredPosition;
        }
        set => Change(ref anchoredPosition, value);
    }

    /// <summary>
    /// How much larger the box is than the space between its anchors. If these are the same point, this is its size.
    /// </summary>
    public Vector2 SizeDelta
    {
        get => sizeDelta;
        set => Change(ref sizeDelta, value);
    }

    public Vector2 Size
    {
        get
        {
            UpdateIfChanged();
            return size;
        }
    }

    public float Width => Size.X;

    public float Height => Size.Y;

    /// <summary>Sets the current size, whatever the anchors are. The box still stretches with its parent.</summary>
    public void Resize(Vector2 newSize) => SizeDelta += newSize - Size;

    /// <summary>Sets both anchors to the same point.</summary>
    public Vector2 Anchor
    {
        set
        {
            AnchorMin = value;
            AnchorMax = value;
        }
    }

    /// <summary>Whether layout groups leave the box where it is.</summary>
    public bool IgnoreLayout { get; set; }

    /// <summary>The lower left corner, relative to the pivot.</summary>
    public Vector2 LowerLeft => -pivot * Size;

    public Vector2 UpperRight => (Vector2.One - pivot) * Size;

    /// <summary>
    /// The box in world coordinates. These are also view coordinates, unless the canvas moves with the world.
    /// </summary>
    public Bounds WorldBounds
    {
        get
        {
            Vector2 low = LowerLeft;
            Vector2 high = UpperRight;
            Matrix3x2 matrix = Transform.Matrix;
            Vector2 lowerLeft = Vector2.Transform(low, matrix);
            Vector2 upperRight = Vector2.Transform(high, matrix);
            Vector2 upperLeft = Vector2.Transform(new Vector2(low.X, high.Y), matrix);
            Vector2 lowerRight = Vector2.Transform(new Vector2(high.X, low.Y), matrix);
            return new Bounds(
                Vector2.Min(Vector2.Min(lowerLeft, upperRight), Vector2.Min(upperLeft, lowerRight)),
                Vector2.Max(Vector2.Max(lowerLeft, upperRight), Vector2.Max(upperLeft, lowerRight))
            );
        }
    }

    // How a box is updated: whoever reads or changes one of its values calls UpdateIfChanged. This brings the parents
    // up to date first, and then looks whether something outside the box has changed. If so, or if the new value is
    // another one, Recalculate calculates the box, and after it all boxes below.

    /// <summary>Fills the parent except for these margins.</summary>
    public void Stretch(float left = 0, float right = 0, float top = 0, float bottom = 0)
    {
        UpdateIfChanged();
        anchorMin = Vector2.Zero;
        anchorMax = Vector2.One;
        sizeDelta = new Vector2(-left - right, -top - bottom);
        anchoredPosition = new Vector2(left, bottom) * (Vector2.One - pivot) - new Vector2(right, top) * pivot;
        Recalculate();
    }

    /// <summary>Changes one of the settings and updates the box.</summary>
    void Change(ref Vector2 setting, Vector2 value)
    {
        UpdateIfChanged();
        if (setting == value)
            return;
        setting = value;
        Recalculate();
    }

    /// <summary>
    /// Whether a canvas is being drawn. Each box has just been updated then, parents first, so there is no need to do
    /// it again.
    /// </summary>
    internal static bool IsDrawing { get; set; }

    /// <summary>Updates the box if its parent, the size of the parent or its own transform has changed.</summary>
    internal void UpdateIfChanged()
    {
        if (IsDrawing)
            return;
        FindParent();
        parentRect?.UpdateIfChanged();
        ApplyOutsideChanges();
    }

    /// <summary>
    /// Like <see cref="UpdateIfChanged"/>, but for callers that have just updated the parent.
    /// </summary>
    internal void UpdateAfterParent()
    {
        FindParent();
        ApplyOutsideChanges();
    }

    void FindParent()
    {
        if (Transform.Parent != parent || parentRect is { IsDestroyed: true })
        {
            parent = Transform.Parent;
            parentRect = parent?.GameObject.Get<UIRect>();
            hasNewParent = true;
        }
        else if (parentRect == null && parent != null)
        {
            parentRect = parent.GameObject.Get<UIRect>();
        }
    }

    /// <summary>Takes over changes of the parent and movements of the transform.</summary>
    void ApplyOutsideChanges()
    {
        bool hasParentChanged =
            hasNewParent
            || lastParentSize != (parentRect?.size ?? ScreenSize)
            || lastParentPivot != (parentRect?.pivot ?? Middle);
        if (hasParentChanged)
            Recalculate();
        else if (Transform.LocalPosition != lastPosition)
            ApplyTransformMove();
    }

    /// <summary>Takes over a movement of the transform into the anchored position.</summary>
    void ApplyTransformMove()
    {
        anchoredPosition += Transform.LocalPosition - lastPosition;
        lastPosition = Transform.LocalPosition;
    }

    /// <summary>Calculates size and position from the anchors and the parent, and updates the boxes below.</summary>
    void Recalculate()
    {
        if (!hasNewParent && Transform.LocalPosition != lastPosition)
            ApplyTransformMove();
        hasNewParent = false;
        lastParentSize = parentRect?.size ?? ScreenSize;
        lastParentPivot = parentRect?.pivot ?? Middle;
        Vector2 oldSize = size;
        size = Vector2.Max(Vector2.Zero, lastParentSize * (anchorMax - anchorMin) + sizeDelta);
        Vector2 anchor = anchorMin + (anchorMax - anchorMin) * pivot;
        lastPosition = lastParentSize * (anchor - lastParentPivot) + anchoredPosition;
        if (Transform.LocalPosition != lastPosition)
            Transform.LocalPosition = lastPosition;
        for (int i = 0; i < Transform.ChildCount; i++)
            Transform.GetChild(i).GameObject.Get<UIRect>()?.UpdateAfterParent();
        if (oldSize != size)
            SizeChanged?.Invoke();
    }

    internal event Action? SizeChanged;

    protected internal override void Wake() => UpdateIfChanged();
}
