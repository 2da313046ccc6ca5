/*
 * Draws a UI box and tests whether points lie in it. Draw skips nearly transparent boxes, lets a
 * derived class's Emit append to the pen's list, then gives the new entries their motion, clip and
 * flags. Motion is the shift of the box's centre since the previous frame, so it needs a draw in
 * both frames.
 */
using System.Numerics;

namespace Vantorix.Engine;

/// <summary>Base class of everything that is drawn within a UI box.</summary>
public abstract class Graphic : Component, ITinted
{
    UIRect? rect;
    Vector2 drawnAt;
    /// <summary>
    /// At frame 0, -1 would equal Time.Frame - 1 and pass for a previous draw; -2 does not.
    /// </summary>
    int drawnFrame = -2;

    public Color Color { get; set; } = Color.White;

    /// <summary>Whether a tap ends here instead of reaching what lies behind.</summary>
    public bool TakesTaps { get; set; }

    public UIRect Rect => rect.IsAlive() ? rect : rect = GameObject.GetOrAdd<UIRect>();

    protected internal override void Wake() => Rect.Sync();

    protected internal override void OnEnable() => drawnFrame = -2;

    internal virtual void Draw(in UIPen pen)
    {
        Color tint = Color * pen.Tint;
        if (tint.A <= 0.002f)
            return;
        Bounds box = Rect.WorldBounds;
        Vector2 middle = Vector2.Transform(box.Center, pen.View);
        int first = pen.List.Count;
        Emit(pen, tint);
        Vector2 motion = drawnFrame == Time.Frame - 1 ? middle - drawnAt : default;
        drawnAt = middle;
        drawnFrame = Time.Frame;
        // A shift longer than 1 is treated as a jump: (0.6, 0.9) has squared length 1.17, so zero
        // is passed.
        pen.List.SetCommonFields(first, motion.LengthSquared() > 1 ? default : motion, pen.Clip, pen.Flags);
    }

    protected virtual void Emit(in UIPen pen, Color tint) { }

    protected static bool IsVisible(in UIPen pen, Bounds world)
    {
        Vector2 middle = Vector2.Transform(world.Center, pen.View);
        Vector2 half = world.Size / 2;
        return pen.IsVisible(new Bounds(middle - half, middle + half));
    }

    /// <summary>
    /// Edges count as inside, but a box scaled to zero on either axis contains nothing.
    /// </summary>
    internal bool Contains(Vector2 world)
    {
        Vector2 at = Transform.ToLocal(world);
        Vector2 low = Rect.Low;
        Vector2 high = Rect.High;
        return at.X >= low.X
            && at.Y >= low.Y
            && at.X <= high.X
            && at.Y <= high.Y
            && Transform.WorldScale is { X: not 0, Y: not 0 };
    }
}
