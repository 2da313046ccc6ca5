namespace Vantorix.Game;

// Extension methods for UI elements. Left, right, top and bottom are insets from the parent, for elements that stretch
// with it.
public static partial class ExtensionMethods
{
    /// <summary>Returns the lower left corner, relative to the same corner of the parent.</summary>
    static Vector2 GetLowerLeft(UIRect rect) => rect.AnchoredPosition - rect.SizeDelta * rect.Pivot;

    /// <summary>Returns the upper right corner, relative to the same corner of the parent.</summary>
    static Vector2 GetUpperRight(UIRect rect) => rect.AnchoredPosition + rect.SizeDelta * (Vector2.One - rect.Pivot);

    static void SetCorners(UIRect rect, Vector2 lowerLeft, Vector2 upperRight)
    {
        rect.SizeDelta = upperRight - lowerLeft;
        rect.AnchoredPosition = lowerLeft + rect.SizeDelta * rect.Pivot;
    }

    public static void SetLeftRightTopBottom(this UIRect rect, float left, float right, float top, float bottom) =>
        SetCorners(rect, new Vector2(left, bottom), new Vector2(-right, -top));

    public static float GetLeft(this UIRect rect) => GetLowerLeft(rect).X;

    public static float GetBottom(this UIRect rect) => GetLowerLeft(rect).Y;

    public static float GetRight(this UIRect rect) => -GetUpperRight(rect).X;

    public static float GetTop(this UIRect rect) => -GetUpperRight(rect).Y;

    public static void SetLeft(this UIRect rect, float inset) =>
        SetCorners(rect, GetLowerLeft(rect) with { X = inset }, GetUpperRight(rect));

    public static void SetBottom(this UIRect rect, float inset) =>
        SetCorners(rect, GetLowerLeft(rect) with { Y = inset }, GetUpperRight(rect));

    public static void SetRight(this UIRect rect, float inset) =>
        SetCorners(rect, GetLowerLeft(rect), GetUpperRight(rect) with { X = -inset });

    public static void SetTop(this UIRect rect, float inset) =>
        SetCorners(rect, GetLowerLeft(rect), GetUpperRight(rect) with { Y = -inset });

    /// <summary>Returns the size in world units.</summary>
    public static Vector2 GetWorldSize(this UIRect rect) => rect.WorldBounds.Size;

    public static void CopyFrom(this Image image, Image from)
    {
        image.Sprite = from.Sprite;
        image.Color = from.Color;
        image.Rect.SizeDelta = from.Rect.SizeDelta;
        image.ReceivesClicks = from.ReceivesClicks;
        image.DrawMode = from.DrawMode;
        image.FillMethod = from.FillMethod;
        image.Fill = from.Fill;
        image.KeepAspect = from.KeepAspect;
    }

    /// <summary>Calls the handler on every pointer event of that kind on the object.</summary>
    public static PointerTrigger AddPointerHandler(this GameObject target, Action handler, PointerTrigger.Kind kind)
    {
        PointerTrigger trigger = target.GetOrAdd<PointerTrigger>();
        trigger.GetSignal(kind).Add(handler);
        return trigger;
    }

    public static PointerTrigger AddPointerHandler(
        this GameObject target,
        Action<string> handler,
        string param,
        PointerTrigger.Kind kind
    ) => target.AddPointerHandler(() => handler(param), kind);
}
