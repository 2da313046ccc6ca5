using System.Numerics;

namespace Vantorix.Engine;

/// <summary>Lets the player choose a value between two limits. Also serves as a progress bar.</summary>
public sealed class Slider : Control, IDraggable
{
    float value;
    float min;
    float max = 1;
    UIRect? fillRect;
    UIRect? handle;

    public Slider() => PressedScale = 1;

    public Signal<float> Changed { get; } = new();

    public float Min
    {
        get => min;
        set
        {
            min = value;
            Set(this.value, quietly: true);
        }
    }

    public float Max
    {
        get => max;
        set
        {
            max = value;
            Set(this.value, quietly: true);
        }
    }

    public float Value
    {
        get => value;
        set => Set(value, quietly: false);
    }

    public bool WholeNumbers { get; set; }

    /// <summary>Whether the value grows upwards instead of to the right.</summary>
    public bool Vertical { get; set; }

    /// <summary>A box that grows with the value, within its parent.</summary>
    public UIRect? FillRect
    {
        get => fillRect;
        set
        {
            fillRect = value;
            Refresh();
        }
    }

    /// <summary>A box placed at the value, within its parent.</summary>
    public UIRect? Handle
    {
        get => handle;
        set
        {
            handle = value;
            Refresh();
        }
    }

    /// <summary>The value as a fraction of the range, 0 to 1.</summary>
    public float Fraction => max > min ? (value - min) / (max - min) : 0;

    /// <summary>Sets the value without raising Changed.</summary>
    public void SetWithoutEvent(float value) => Set(value, quietly: true);

    void Set(float newValue, bool quietly)
    {
        if (WholeNumbers)
            newValue = MathF.Round(newValue);
        newValue = Math.Clamp(newValue, min, Math.Max(min, max));
        bool changed = newValue != value;
        value = newValue;
        Refresh();
        if (changed && !quietly)
            Changed.Raise(value);
    }

    /// <summary>Moves the fill and the handle to the current value.</summary>
    void Refresh()
    {
        if (fillRect.Exists())
            fillRect.AnchorMax = MoveToValue(fillRect.AnchorMax);
        if (!handle.Exists())
            return;
        handle.AnchorMin = MoveToValue(handle.AnchorMin);
        handle.AnchorMax = MoveToValue(handle.AnchorMax);
    }

    /// <summary>Moves an anchor along the slider to the current value. Its other coordinate stays as it is.</summary>
    Vector2 MoveToValue(Vector2 anchor) => Vertical ? anchor with { Y = Fraction } : anchor with { X = Fraction };

    protected internal override void Wake() => Refresh();

    /// <summary>Sets the value to the position of the pointer.</summary>
    void SetToPointer(PointerEvent pointer)
    {
        if (!IsUsable)
            return;
        UIRect? handleTrack = handle.Exists() ? handle.Transform.Parent?.GameObject.Get<UIRect>() : null;
        UIRect track = handleTrack ?? Rect;
        Vector2 local = track.Transform.ToLocal(Canvas.ToWorld(track.Transform, pointer.Position));
        Vector2 fraction = (local - track.LowerLeft) / Vector2.Max(track.Size, Vector2.One);
        Value = min + (max - min) * Math.Clamp(Vertical ? fraction.Y : fraction.X, 0, 1);
    }

    protected internal override void OnPointerDown(PointerEvent pointer)
    {
        base.OnPointerDown(pointer);
        SetToPointer(pointer);
    }

    public void OnPress(PointerEvent pointer) { }

    public bool AcceptsDrag(Vector2 direction)
    {
        bool isVertical = MathF.Abs(direction.X) <= MathF.Abs(direction.Y);
        return IsUsable && isVertical == Vertical;
    }

    public void OnDragBegin(PointerEvent pointer) => SetToPointer(pointer);

    public void OnDrag(PointerEvent pointer) => SetToPointer(pointer);

    /// <summary>Ends the press, because a control that has been dragged gets no OnPointerUp.</summary>
    public void OnDragEnd(PointerEvent pointer) => base.OnPointerUp(pointer);

    public bool OnWheel(Vector2 notches) => false;
}
