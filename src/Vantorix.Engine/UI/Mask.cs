using System.Numerics;

namespace Vantorix.Engine;

/// <summary>Clips everything below it to its box, both for drawing and for clicks.</summary>
public sealed class Mask : Component, IUIModifier
{
    /// <summary>0 for a box, 1 for a circle or capsule.</summary>
    public float Roundness { get; set; }

    UIRect Rect => GameObject.GetOrAdd<UIRect>();

    void IUIModifier.Modify(ref UIDrawState state)
    {
        Bounds box = Rect.WorldBounds;
        Vector2 low = Vector2.Transform(box.Min, state.View);
        Vector2 high = Vector2.Transform(box.Max, state.View);
        state.NarrowClip(new Bounds(Vector2.Min(low, high), Vector2.Max(low, high)));
        if (Roundness > 0)
            state.Flags = (state.Flags & ~Quad.RoundnessBits) | Quad.PackRoundness(Roundness);
    }

    bool IUIModifier.AcceptsClick(Vector2 world) => Rect.WorldBounds.Contains(world);
}
