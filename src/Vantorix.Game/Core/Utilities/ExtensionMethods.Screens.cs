namespace Vantorix.Game;

// Extension methods for UI elements. Left, right, top and bottom are insets from the parent, for elements that stretch
// with it.
public static partial class ExtensionMethods
{
    static Vector2 GetLowerOffset(UIRect rect) => rect.AnchoredPosition - rect.SizeDelta * rect.Pivot;

    static Vector2 GetUpperOffset(UIRect rect) => rect.AnchoredPosition + rect.SizeDelta * (Vector2.One - rect.Pivot);

    static void SetOffsets(UIRect rect, Vector2 lower, Vector2 upper)
    {
        rect.SizeDelta = upper - lower;
        rect.AnchoredPosition = lower + rect.SizeDelta * rect.Pivot;
    }

    public static void SetLeftRightTopBottom(this UIRect rect, float left, float right, float top, float bottom) =>
        SetOffsets(rect, new Vector2(left, bottom), new Vector2(-right, -top));

    public static float GetLeft(this UIRect rect) => GetLowerOffset(rect).X;

    public static float GetBottom(this UIRect rect) => GetLowerOffset(rect).Y;

    public static float GetRight(this UIRect rect) => -GetUpperOffset(rect).X;

    public static float GetTop(this UIRect rect) => -GetUpperOffset(rect).Y;

    public static void SetLeft(this UIRect rect, float inset) =>
        SetOffsets(rect, GetLowerOffset(rect) with { X = inset }, GetUpperOffset(rect));

    public static void SetBottom(this UIRect rect, float inset) =>
        SetOffsets(rect, GetLowerOffset(rect) with { Y = inset }, GetUpperOffset(rect));

    public static void SetRight(this UIRect rect, float inset) =>
        SetOffsets(rect, GetLowerOffset(rect), GetUpperOffset(rect) with { X = -inset });

    public static void SetTop(this UIRect rect, float inset) =>
        SetOffsets(rect, GetLowerOffset(rect), GetUpperOffset(rect) with { Y = -inset });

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

    /// <summary>Replaces all listeners by this one.</summary>
    public static void ReplaceListeners(this Signal signal, Action call) => signal.SetOnlyListener(call);

    public static void ReplaceListeners<T>(this Signal<T> signal, Action<T> call) => signal.SetOnlyListener(call);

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
