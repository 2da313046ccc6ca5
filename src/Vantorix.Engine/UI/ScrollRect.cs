using System.Numerics;

namespace Vantorix.Engine;

/// <summary>
/// A scrollable view of larger content. It follows the pointer, keeps gliding after release, and stretches a little at
/// the ends. It also works while the game is paused. The visible area is the parent of the content.
/// </summary>
public sealed class ScrollRect : Component, IDraggable
{
    // How quickly something decreases: of a value, exp(-rate * seconds) is left after a time.

    /// <summary>For the speed.</summary>
    const float FrictionRate = 2.2f;

    /// <summary>For the speed while the content is beyond an end.</summary>
    const float FrictionRateBeyondEnd = 20;

    /// <summary>For the distance by which the content is beyond an end.</summary>
    const float SpringBackRate = 14;

    /// <summary>For the distance that the wheel has asked for.</summary>
    const float WheelRate = 20;

    /// <summary>UI units for each notch of the wheel.</summary>
    const float WheelStep = 130;

    /// <summary>Slower movements, in UI units per second, stop.</summary>
    const float MinSpeed = 4;

    /// <summary>Content that is this close to a valid position, in UI units, moves there at once.</summary>
    const float SnapDistance = 0.5f;

    /// <summary>After holding the pointer still for this long, releasing it does not make the content glide.</summary>
    const double MaxReleaseSeconds = 0.08;

    Vector2 speed;

    /// <summary>Distance that the wheel has asked for and that is still to be scrolled.</summary>
    Vector2 wheelDistance;

    /// <summary>Where the pointer was when the player began to drag.</summary>
    Vector2 dragStart;

    /// <summary>Where the content was at that time.</summary>
    Vector2 contentStart;

    /// <summary>When the player last moved the content.</summary>
    double lastDragTime;

    /// <summary>The scroll position of the last frame, or NaN before the first one.</summary>
    Vector2 reportedPosition = new(float.NaN);

    public UIRect? Content { get; set; }
    public bool Horizontal { get; set; }
    public bool Vertical { get; set; } = true;

    /// <summary>Whether the content can be pulled beyond its ends and springs back.</summary>
    public bool Bounces { get; set; } = true;

    /// <summary>Raised with the new scroll position.</summary>
    public Signal<Vector2> Scrolled { get; } = new();

    public bool IsDragged { get; private set; }

    /// <summary>Scroll position: 0,0 shows the lower left end, 1,1 the upper right one.</summary>
    public Vector2 ScrollPosition
    {
        get
        {
            const float MinHidden = 0.01f;
            if (!Measure(out Bounds view, out Bounds content))
                return Vector2.UnitY;
            Vector2 hidden = content.Size - view.Size;
            Vector2 scrolled = view.Min - content.Min;
            float x = hidden.X > MinHidden ? scrolled.X / hidden.X : 0;
            float y = hidden.Y > MinHidden ? scrolled.Y / hidden.Y : 1;
            return new Vector2(x, y);
        }
        set
        {
            if (!Measure(out Bounds view, out Bounds content))
                return;
            Vector2 hidden = Vector2.Max(Vector2.Zero, content.Size - view.Size);
            Vector2 distance = view.Min - content.Min - hidden * value;
            Stop();
            Move(LimitToScrollable(distance));
            // Start from a valid position, because rows added later extend the content from there.
            Move(CalculateCorrection());
        }
    }

    public void Stop()
    {
        speed = default;
        wheelDistance = default;
    }

    /// <summary>Scrolls just far enough to show a part of the content completely.</summary>
    public void ScrollTo(UIRect part)
    {
        if (!Measure(out Bounds view, out _) || !Content.Exists() || Content.Transform.Parent is not { } viewport)
            return;
        Bounds box = part.WorldBounds;
        Vector2 low = viewport.ToLocal(box.Min);
        Vector2 high = viewport.ToLocal(box.Max);
        Vector2 distance = Vector2.Max(Vector2.Zero, view.Min - low) + Vector2.Min(Vector2.Zero, view.Max - high);
        Stop();
        Move(LimitToScrollable(distance));
        Move(CalculateCorrection());
    }

    /// <summary>Returns the part of a distance in the directions in which the content can be scrolled.</summary>
    Vector2 LimitToScrollable(Vector2 distance) => new(Horizontal ? distance.X : 0, Vertical ? distance.Y : 0);

    /// <summary>Gets both boxes in the coordinates of the visible area. Returns false if there is no content.</summary>
    bool Measure(out Bounds view, out Bounds content)
    {
        view = content = default;
        if (!Content.Exists() || Content.Transform.Parent?.GameObject.Get<UIRect>() is not { } viewport)
            return false;
        view = new Bounds(viewport.LowerLeft, viewport.UpperRight);
        Vector2 position = Content.Transform.LocalPosition;
        Vector2 scale = Content.Transform.LocalScale;
        content = new Bounds(position + Content.LowerLeft * scale, position + Content.UpperRight * scale);
        return true;
    }

    void Move(Vector2 distance)
    {
        if (distance != default && Content.Exists())
            Content.Transform.LocalPosition += distance;
    }

    /// <summary>
    /// Returns the distance by which the content must move to be in a valid position. Content smaller than the visible
    /// area rests at its upper left.
    /// </summary>
    Vector2 CalculateCorrection()
    {
        if (!Measure(out Bounds view, out Bounds content))
            return default;
        bool belongsLeft = content.Min.X > view.Min.X || content.Size.X <= view.Size.X;
        bool belongsAtTop = content.Max.Y < view.Max.Y || content.Size.Y <= view.Size.Y;
        float x = belongsLeft ? view.Min.X - content.Min.X : Math.Max(0, view.Max.X - content.Max.X);
        float y = belongsAtTop ? view.Max.Y - content.Max.Y : Math.Min(0, view.Min.Y - content.Min.Y);
        return LimitToScrollable(new Vector2(x, y));
    }

    protected internal override void LateUpdate()
    {
        if (!IsDragged)
            Glide(Time.UnscaledDelta);
        Vector2 position = ScrollPosition;
        if (position == reportedPosition)
            return;
        bool isFirst = float.IsNaN(reportedPosition.X);
        reportedPosition = position;
        if (!isFirst)
            Scrolled.Raise(position);
    }

    /// <summary>Moves the content by itself: by its speed, by the wheel, and back from beyond an end.</summary>
    void Glide(float seconds)
    {
        Vector2 wheelStep = wheelDistance * (1 - MathF.Exp(-WheelRate * seconds));
        wheelDistance -= wheelStep;
        speed *= MathF.Exp(-FrictionRate * seconds);
        if (speed.Length() < MinSpeed)
            speed = default;
        Move(speed * seconds + wheelStep);
        Vector2 back = CalculateCorrection();
        if (back == default)
            return;
        // Beyond an end, the movement slows down quickly and the content is pulled back.
        float slowdown = Bounces ? MathF.Exp(-FrictionRateBeyondEnd * seconds) : 0;
        if (back.X != 0)
        {
            speed.X *= slowdown;
            wheelDistance.X = 0;
        }
        if (back.Y != 0)
        {
            speed.Y *= slowdown;
            wheelDistance.Y = 0;
        }
        bool snapsBack = !Bounces || back.Length() < SnapDistance;
        Move(snapsBack ? back : back * (1 - MathF.Exp(-SpringBackRate * seconds)));
    }

    public void OnPress(PointerEvent pointer) => Stop();

    public bool AcceptsDrag(Vector2 direction) =>
        MathF.Abs(direction.X) > MathF.Abs(direction.Y) ? Horizontal : Vertical;

    public void OnDragBegin(PointerEvent pointer)
    {
        if (!Content.Exists())
            return;
        IsDragged = true;
        dragStart = GetPointerPosition(pointer);
        contentStart = Content.Transform.LocalPosition;
        speed = default;
        lastDragTime = Time.UnscaledNow;
    }

    Vector2 GetPointerPosition(PointerEvent pointer) =>
        Content!.Transform.Parent!.ToLocal(Canvas.ToWorld(Content.Transform, pointer.Position));

    public void OnDrag(PointerEvent pointer)
    {
        if (!IsDragged || !Content.Exists())
            return;
        Vector2 dragged = GetPointerPosition(pointer) - dragStart;
        Vector2 oldPosition = Content.Transform.LocalPosition;
        Content.Transform.LocalPosition = contentStart + LimitToScrollable(dragged);
        Vector2 back = CalculateCorrection();
        if (Bounces)
            back *= new Vector2(CalculateOvershootCorrection(back.X), CalculateOvershootCorrection(back.Y));
        Move(back);
        UpdateDragSpeed(Content.Transform.LocalPosition - oldPosition);
    }

    /// <summary>Measures the speed at which the content will glide on when the player releases it.</summary>
    /// <param name="movement">How far the content has just moved.</param>
    void UpdateDragSpeed(Vector2 movement)
    {
        // How much of the old speed remains after a frame, so that a single jerky movement has little effect.
        const float OldSpeedWeight = 0.6f;
        // At a low frame rate, the pointer only moves in every second or third update, so use the time since the last
        // movement.
        float seconds = Math.Max(Time.UnscaledDelta, (float)(Time.UnscaledNow - lastDragTime));
        Vector2 newSpeed = movement / seconds;
        speed = Vector2.Lerp(newSpeed, speed, MathF.Pow(OldSpeedWeight, seconds / Time.UnscaledDelta));
        lastDragTime = Time.UnscaledNow;
    }

    /// <summary>
    /// Returns how much of the overshoot to take back, from 0 to 1. The farther the content is pulled beyond its end,
    /// the less it follows the pointer.
    /// </summary>
    static float CalculateOvershootCorrection(float overshoot)
    {
        // In UI units. At this distance, half of the overshoot is taken back.
        const float HalfDistance = 260;
        return 1 - 1 / (1 + MathF.Abs(overshoot) / HalfDistance);
    }

    public void OnDragEnd(PointerEvent pointer)
    {
        IsDragged = false;
        if (Time.UnscaledNow - lastDragTime > MaxReleaseSeconds)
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
        // Content that is larger by a rounding error need not be scrolled.
        const float MinHidden = 1;
        bool scrollsVertically = Vertical && content.Size.Y > view.Size.Y + MinHidden;
        bool scrollsHorizontally = Horizontal && content.Size.X > view.Size.X + MinHidden;
        Vector2 steps = new(scrollsHorizontally ? notches.X : 0, scrollsVertically ? -notches.Y : 0);
        if (steps == default)
            return false;
        speed = default;
        wheelDistance += steps * WheelStep;
        return true;
    }
}
