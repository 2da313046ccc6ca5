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
            static i => new Vector4(i.Fill, 0, 0, 0),
            static (i, v) => i.Fill = v.X,
            new Vector4(to, 0, 0, 0)
        );

    public static Tween TweenAnchoredPosition(this UIRect rect, Vector2 to, float seconds) =>
        new ValueTween<UIRect>(
            rect,
            rect,
            seconds,
            static r => new Vector4(r.AnchoredPosition, 0, 0),
            static (r, v) => r.AnchoredPosition = new Vector2(v.X, v.Y),
            new Vector4(to, 0, 0)
        );

    public static Tween TweenSize(this UIRect rect, Vector2 to, float seconds) =>
        new ValueTween<UIRect>(
            rect,
            rect,
            seconds,
            static r => new Vector4(r.SizeDelta, 0, 0),
            static (r, v) => r.SizeDelta = new Vector2(v.X, v.Y),
            new Vector4(to, 0, 0)
        );
}
