using System.Numerics;

namespace Vantorix.Engine;

/// <summary>Base class of everything that is drawn within a UI box.</summary>
public abstract class UIGraphic : Component, ITinted
{
    /// <summary>Used as the last frame if the graphic was not drawn before.</summary>
    const int NotDrawn = -2;

    /// <summary>A larger movement in one frame, in world units, is a jump and not a motion.</summary>
    const float MaxMotion = 1;

    UIRect? rect;
    Vector2 drawnAt;
    int drawnFrame = NotDrawn;

    public Color Color { get; set; } = Color.White;

    /// <summary>Whether a tap ends here instead of reaching what lies behind.</summary>
    public bool TakesTaps { get; set; }

    public UIRect Rect => rect.IsAlive() ? rect : rect = GameObject.GetOrAdd<UIRect>();

    protected internal override void Wake() => Rect.UpdateIfChanged();

    protected internal override void OnEnable() => drawnFrame = NotDrawn;

    internal virtual void Draw(in UIDrawState pen)
    {
        Color tint = Color * pen.Tint;
        if (tint.A <= UIDrawState.MaxInvisibleAlpha)
            return;
        Bounds box = Rect.WorldBounds;
        Vector2 middle = Vector2.Transform(box.Center, pen.View);
        int firstQuad = pen.DrawList.Count;
        AddQuads(pen, tint);
        Vector2 motion = drawnFrame == Time.Frame - 1 ? middle - drawnAt : default;
        if (motion.LengthSquared() > MaxMotion * MaxMotion)
            motion = default;
        drawnAt = middle;
        drawnFrame = Time.Frame;
        pen.DrawList.SetCommonFields(firstQuad, motion, pen.Clip, pen.Flags);
    }

    /// <summary>Adds the quads that show the graphic.</summary>
    protected virtual void AddQuads(in UIDrawState pen, Color tint) { }

    protected static bool IsVisible(in UIDrawState pen, Bounds world)
    {
        Vector2 middle = Vector2.Transform(world.Center, pen.View);
        Vector2 half = world.Size / 2;
        return pen.IsVisible(new Bounds(middle - half, middle + half));
    }

    internal bool Contains(Vector2 world)
    {
        Vector2 local = Transform.ToLocal(world);
        Vector2 low = Rect.LowerLeft;
        Vector2 high = Rect.UpperRight;
        return local.X >= low.X
            && local.Y >= low.Y
            && local.X <= high.X
            && local.Y <= high.Y
            && Transform.WorldScale is { X: not 0, Y: not 0 };
    }
}
