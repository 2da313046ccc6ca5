using System.Numerics;

namespace Vantorix.Engine;

/// <summary>
/// A scrollable view of larger content. It follows the pointer, keeps gliding after release, and stretches a little at
/// the ends. It also works while the game is paused. The visible area is the parent of the content.
/// </summary>
public sealed class ScrollRect : Component, IDraggable
{
    const float Friction = 2.2f;
    const float Pull = 14;
    const float WheelStep = 130;

    Vector2 speed;
    Vector2 wheelDistance;
    Vector2 dragStart;
    Vector2 contentStart;
    Vector2 reportedPosition = new(float.NaN);
    double lastDrag;

    public UIRect? Content { get; set; }
    public bool Horizontal { get; set; }
    public bool Vertical { get; set; } = true;

    /// <summary>Whether the content can be pulled beyond its ends and springs back.</summary>
    public bool Bounces { get; set; } = true;

    public Signal<Vector2> OnScrolled { get; } = new();

    /// <summary>Whether the player is dragging the content.</summary>
    public bool IsDragged { get; private set; }

    /// <summary>Scroll position: 0,0 shows the lower left end, 1,1 the upper right one.</summary>
    public Vector2 NormalizedPosition
    {
        get
        {
            if (!Measure(out Bounds view, out Bounds content))
                return Vector2.UnitY;
            Vector2 room = content.Size - view.Size;
            Vector2 gone = view.Min - content.Min;
            return new Vector2(room.X > 0.01f ? gone.X / room.X : 0, room.Y > 0.01f ? gone.Y / room.Y : 1);
        }
        set
        {
            if (!Measure(out Bounds view, out Bounds content))
                return;
            Vector2 room = Vector2.Max(Vector2.Zero, content.Size - view.Size);
            Vector2 way = view.Min - content.Min - room * value;
            Stop();
            Move(new Vector2(Horizontal ? way.X : 0, Vertical ? way.Y : 0));
            // Start from a valid position, because rows added later extend the content from there.
            Move(Overshoot());
        }
    }

    public void Stop() => (speed, wheelDistance) = (default, default);

    /// <summary>Scrolls just far enough to show a part of the content completely.</summary>
    public void Show(UIRect part)
    {
        if (!Measure(out Bounds view, out _) || !Content.IsAlive() || Content.Transform.Parent is not { } window)
            return;
        Bounds box = part.WorldBounds;
        Vector2 a = window.ToLocal(box.Min);
        Vector2 b = window.ToLocal(box.Max);
        Vector2 way = Vector2.Max(Vector2.Zero, view.Min - a) + Vector2.Min(Vector2.Zero, view.Max - b);
        Stop();
        Move(new Vector2(Horizontal ? way.X : 0, Vertical ? way.Y : 0));
        Move(Overshoot());
    }

    /// <summary>Gets both boxes in the coordinates of the visible area. Returns false if there is no content.</summary>
    bool Measure(out Bounds view, out Bounds content)
    {
        view = content = default;
        if (!Content.IsAlive() || Content.Transform.Parent?.GameObject.Get<UIRect>() is not { } window)
            return false;
        view = new Bounds(window.Low, window.High);
        Vector2 at = Content.Transform.LocalPosition;
        Vector2 scale = Content.Transform.LocalScale;
        content = new Bounds(at + Content.Low * scale, at + Content.High * scale);
        return true;
    }

    void Move(Vector2 way)
    {
        if (way != default && Content.IsAlive())
            Content.Transform.LocalPosition += way;
    }

    /// <summary>
    /// Returns the way back to a valid position. Content smaller than the visible area rests at its upper left.
    /// </summary>
    Vector2 Overshoot()
    {
        if (!Measure(out Bounds view, out Bounds content))
            return default;
        float x =
            content.Min.X > view.Min.X || content.Size.X <= view.Size.X
                ? view.Min.X - content.Min.X
                : Math.Max(0, view.Max.X - content.Max.X);
        float y =
            content.Max.Y < view.Max.Y || content.Size.Y <= view.Size.Y
                ? view.Max.Y - content.Max.Y
                : Math.Min(0, view.Min.Y - content.Min.Y);
        return new Vector2(Horizontal ? x : 0, Vertical ? y : 0);
    }

    protected internal override void LateUpdate()
    {
        if (!IsDragged)
            Glide(Time.UnscaledDelta);
        Vector2 now = NormalizedPosition;
        if (now == reportedPosition)
            return;
        bool first = float.IsNaN(reportedPosition.X);
        reportedPosition = now;
        if (!first)
            OnScrolled.Raise(now);
    }

    void Glide(float seconds)
    {
        Vector2 wheel = wheelDistance * (1 - MathF.Exp(-20 * seconds));
        wheelDistance -= wheel;
        speed *= MathF.Exp(-Friction * seconds);
        if (speed.Length() < 4)
            speed = default;
        Move(speed * seconds + wheel);
        Vector2 back = Overshoot();
        if (back == default)
            return;
        // Beyond an end, the movement slows down quickly and the content is pulled back.
        float left = Bounces ? MathF.Exp(-20 * seconds) : 0;
        if (back.X != 0)
        {
            speed.X = speed.X * left;
            wheelDistance.X = 0;
        }
        if (back.Y != 0)
        {
            speed.Y = speed.Y * left;
            wheelDistance.Y = 0;
        }
        Move(back.Length() < 0.5f || !Bounces ? back : back * (1 - MathF.Exp(-Pull * seconds)));
    }

    public void OnTouch(PointerEvent pointer) => Stop();

    public bool Accepts(Vector2 way) => MathF.Abs(way.X) > MathF.Abs(way.Y) ? Horizontal : Vertical;

    public void OnDragBegin(PointerEvent pointer)
    {
        if (!Content.IsAlive())
            return;
        IsDragged = true;
        dragStart = PointerPosition(pointer);
        contentStart = Content.Transform.LocalPosition;
        speed = default;
        lastDrag = Time.UnscaledNow;
    }

    Vector2 PointerPosition(PointerEvent pointer) =>
        Content!.Transform.Parent!.ToLocal(Canvas.ToWorld(Content.Transform, pointer.Position));

    public void OnDrag(PointerEvent pointer)
    {
        if (!IsDragged || !Content.IsAlive())
            return;
        Vector2 way = PointerPosition(pointer) - dragStart;
        Vector2 before = Content.Transform.LocalPosition;
        Content.Transform.LocalPosition = contentStart + new Vector2(Horizontal ? way.X : 0, Vertical ? way.Y : 0);
        Vector2 back = Overshoot();
        Move(Bounces ? back * new Vector2(Give(back.X), Give(back.Y)) : back);
        // At a low frame rate, the pointer only moves in every second or third update, so use the time since the last
        // one.
        float since = Math.Max(Time.UnscaledDelta, (float)(Time.UnscaledNow - lastDrag));
        Vector2 pace = (Content.Transform.LocalPosition - before) / since;
        speed = Vector2.Lerp(pace, speed, MathF.Pow(0.6f, since / Time.UnscaledDelta));
        lastDrag = Time.UnscaledNow;
    }

    /// <summary>
    /// Returns how much of the overshoot to take back. The farther the content is pulled beyond its end, the less it
    /// follows the pointer.
    /// </summary>
    static float Give(float overshoot) => 1 - 1 / (1 + MathF.Abs(overshoot) / 260);

    public void OnDragEnd(PointerEvent pointer)
    {
        IsDragged = false;
        if (Time.UnscaledNow - lastDrag > 0.08)
            speed = default;
    }

    protected internal override void OnDisable()
    {
        IsDragged = false;
        Stop();
    }

    public bool OnWheel(Vector2 notches)
    {
        if (!Measure(out Bounds view, out Bounds content))
            return false;
        bool down = Vertical && content.Size.Y > view.Size.Y + 1;
        bool across = Horizontal && content.Size.X > view.Size.X + 1;
        Vector2 way = new(across ? notches.X : 0, down ? -notches.Y : 0);
        if (way == default)
            return false;
        speed = default;
        wheelDistance += way * WheelStep;
        return true;
    }
}
