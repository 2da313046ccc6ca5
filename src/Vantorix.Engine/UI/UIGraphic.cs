using System.Numerics;

namespace Vantorix.Engine;

/// <summary>Base class of everything that is drawn within a UI box.</summary>
public abstract class UIGraphic : Component, ITinted
{
    /// <summary>A number that is never that of the previous frame, not even in frame 0.</summary>
    const int NotDrawn = -2;

    /// <summary>A larger movement in one frame, in world units, is a jump and not a motion.</summary>
    const float MaxMotion = 1;

    UIRect? rect;

    /// <summary>Its centre in the view when it was last drawn.</summary>
    Vector2 drawnAt;
    int drawnFrame = NotDrawn;

    public Color Color { get; set; } = Color.White;

    /// <summary>Whether a tap ends here instead of reaching what lies behind.</summary>
    public bool TakesTaps { get; set; }

    public UIRect Rect => rect.IsAlive() ? rect : rect = GameObject.GetOrAdd<UIRect>();

    protected internal override void Wake() => Rect.UpdateIfChanged();

    protected internal override void OnEnable() => drawnFrame = NotDrawn;

    internal virtual void Draw(in UIDrawState state)
    {
        Color tint = Color * state.Tint;
        if (tint.A <= UIDrawState.MaxInvisibleAlpha)
            return;
        Bounds box = Rect.WorldBounds;
        Vector2 center = Vector2.Transform(box.Center, state.View);
        int firstQuad = state.DrawList.Count;
        AddQuads(state, tint);
        bool wasDrawnInLastFrame = drawnFrame == Time.Frame - 1;
        Vector2 motion = wasDrawnInLastFrame ? center - drawnAt : default;
        if (motion.LengthSquared() > MaxMotion * MaxMotion)
            motion = default;
        drawnAt = center;
        drawnFrame = Time.Frame;
        state.DrawList.SetCommonFields(firstQuad, motion, state.Clip, state.Flags);
    }

    protected virtual void AddQuads(in UIDrawState state, Color tint) { }

    protected static bool IsVisible(in UIDrawState state, Bounds world)
    {
        Vector2 center = Vector2.Transform(world.Center, state.View);
        Vector2 halfSize = world.Size / 2;
        return state.IsVisible(new Bounds(center - halfSize, center + halfSize));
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
