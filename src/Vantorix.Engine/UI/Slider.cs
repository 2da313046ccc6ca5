using System.Numerics;

namespace Vantorix.Engine;

/// <summary>Lets the player choose a value between two limits. Also serves as a progress bar.</summary>
public sealed class Slider : Selectable, IDraggable
{
    float value;
    float min;
    float max = 1;
    UIRect? fillRect,
        handle;

    public Slider() => PressedScale = 1;

    public Signal<float> OnChanged { get; } = new();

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
    public bool Vertical { get; set; }

    /// <summary>A box that grows with the value, within its parent.</summary>
    public UIRect? FillRect
    {
        get => fillRect;
        set
        {
            fillRect = value;
            Show();
        }
    }

    /// <summary>A box placed at the value, within its parent.</summary>
    public UIRect? Handle
    {
        get => handle;
        set
        {
            handle = value;
            Show();
        }
    }

    public float Part => max > min ? (value - min) / (max - min) : 0;

    public void SetQuietly(float to) => Set(to, quietly: true);

    void Set(float to, bool quietly)
    {
        to = Math.Clamp(WholeNumbers ? MathF.Round(to) : to, min, Math.Max(min, max));
        bool changed = to != value;
        value = to;
        Show();
        if (changed && !quietly)
            OnChanged.Raise(value);
    }

    void Show()
    {
        Vector2 along = Vertical ? Vector2.UnitY : Vector2.UnitX;
        Vector2 across = Vector2.One - along;
        if (fillRect.IsAlive())
            fillRect.AnchorMax = fillRect.AnchorMax * across + along * Part;
        if (!handle.IsAlive())
            return;
        handle.AnchorMin = handle.AnchorMin * across + along * Part;
        handle.AnchorMax = handle.AnchorMax * across + along * Part;
    }

    protected internal override void Wake() => Show();

    void Follow(PointerEvent pointer)
    {
        if (!IsUsable)
            return;
        UIRect track = handle.IsAlive() && handle.Transform.Parent?.GameObject.Get<UIRect>() is { } own ? own : Rect;
        Vector2 at = track.Transform.ToLocal(Canvas.ToWorld(track.Transform, pointer.Position));
        Vector2 part = (at - track.Low) / Vector2.Max(track.Size, Vector2.One);
        Value = min + (max - min) * Math.Clamp(Vertical ? part.Y : part.X, 0, 1);
    }

    protected internal override void OnPointerDown(PointerEvent pointer)
    {
        base.OnPointerDown(pointer);
        Follow(pointer);
    }

    public void OnTouch(PointerEvent pointer) { }

    public bool Accepts(Vector2 way) => IsUsable && MathF.Abs(way.X) > MathF.Abs(way.Y) != Vertical;

    public void OnDragBegin(PointerEvent pointer) => Follow(pointer);

    public void OnDrag(PointerEvent pointer) => Follow(pointer);

    public void OnDragEnd(PointerEvent pointer) => base.OnPointerUp(pointer);

    public bool OnWheel(Vector2 notches) => false;
}
