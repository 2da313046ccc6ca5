using System.Numerics;

namespace Vantorix.Engine;

/// <summary>Base class of everything that is drawn within a UI box.</summary>
public abstract class UIGraphic : Component, ITinted
{
    UIRect? rect;
    ScreenMotion motion = new();

    public Color Color { get; set; } = Color.White;

    /// <summary>Whether a click ends here instead of reaching what lies behind.</summary>
    public bool ReceivesClicks { get; set; }

    public UIRect Rect => rect.Exists() ? rect : rect = GameObject.GetOrAdd<UIRect>();

    protected internal override void Wake() => Rect.UpdateIfChanged();

    protected internal override void OnEnable() => motion.Reset();

    internal virtual void Draw(in UIDrawState state)
    {
        Color tint = Color * state.Tint;
        if (tint.A <= UIDrawState.MaxInvisibleAlpha)
            return;
        Bounds box = Rect.WorldBounds;
        Vector2 center = Vector2.Transform(box.Center, state.View);
        int firstQuad = state.DrawList.Count;
        AddQuads(state, tint);
        state.DrawList.SetCommonFields(firstQuad, motion.Update(center), state.Clip, state.Flags);
    }

    /// <summary>
    /// Adds the quads of this frame. Their motion and clip rectangle are set afterwards.
    /// </summary>
    /// <param name="tint">The graphic's own colour, changed by that of its parents.</param>
    protected virtual void AddQuads(in UIDrawState state, Color tint) { }

    /// <summary>Whether any part of a box in the world can be seen.</summary>
    protected static bool IsVisible(in UIDrawState state, Bounds box)
    {
        Vector2 center = Vector2.Transform(box.Center, state.View);
        Vector2 halfSize = box.Size / 2;
        return state.IsVisible(new Bounds(center - halfSize, center + halfSize));
    }

    /// <summary>Whether a point in the world lies in the box of the graphic.</summary>
    internal bool Contains(Vector2 point)
    {
        Vector2 local = Transform.ToLocal(point);
        Vector2 low = Rect.LowerLeft;
        Vector2 high = Rect.UpperRight;
        return local.X >= low.X
            && local.Y >= low.Y
            && local.X <= high.X
            && local.Y <= high.Y
            && Transform.WorldScale is { X: not 0, Y: not 0 };
    }
}
