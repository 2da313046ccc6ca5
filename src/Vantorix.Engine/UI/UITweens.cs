/*
 * Each method wraps one property of a UI element in a ValueTween, whose two lambdas pack the
 * property into a Vector4 and write it back.
 */
using System.Numerics;

namespace Vantorix.Engine;

/// <summary>Tweens for UI elements, in addition to those for colours and transforms.</summary>
public static class UITweens
{
    public static Tween TweenFill(this Image image, float to, float seconds) =>
        new ValueTween<Image>(
            image,
            image,
            seconds,
            static image => new Vector4(image.Fill, 0, 0, 0),
            static (image, value) => image.Fill = value.X,
            new Vector4(to, 0, 0, 0)
        );

    /// <summary>
    /// The position travels in X and Y, so a target of (30, -5) becomes (30, -5, 0, 0).
    /// </summary>
    public static Tween TweenAnchoredPosition(this UIRect rect, Vector2 to, float seconds) =>
        new ValueTween<UIRect>(
            rect,
            rect,
            seconds,
            static rect => new Vector4(rect.AnchoredPosition, 0, 0),
            static (rect, value) => rect.AnchoredPosition = new Vector2(value.X, value.Y),
            new Vector4(to, 0, 0)
        );
}
