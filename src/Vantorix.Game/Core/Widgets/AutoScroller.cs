/*
 * Moves Content up by its anchored Y each frame, from 0 to the height that does not fit into its
 * parent. One timestamp, moveStartTime, serves all pauses: at the start, after a touch, at the end
 * and back at the top. Unscaled time keeps it moving while the game is paused.
 */
namespace Vantorix.Game;

/// <summary>
/// Scrolls the content slowly to its end, pauses and starts again from the top. Stops while the pointer is pressed on
/// it.
/// </summary>
public sealed class AutoScroller : Component
{
    public UIRect Content = null!;
    public float StartDelaySeconds = 5;
    public float DelayAfterTouchSeconds = 2;
    public float UnitsPerSecond = 100;

    double moveStartTime;
    bool isPressed;

    protected override void Start() => moveStartTime = Time.UnscaledNow + StartDelaySeconds;

    protected override void OnPointerDown(PointerEvent e) => isPressed = true;

    protected override void OnPointerUp(PointerEvent e)
    {
        isPressed = false;
        moveStartTime = Time.UnscaledNow + DelayAfterTouchSeconds;
    }

    protected override void Update()
    {
        if (isPressed || Time.UnscaledNow < moveStartTime)
            return;
        UIRect viewport = Content.Transform.Parent!.GameObject.Get<UIRect>()!;
        // Content that fits gives an end of 0, so it just stays at the top.
        float end = Math.Max(0, Content.Size.Y - viewport.Size.Y);
        Vector2 position = Content.AnchoredPosition;
        if (position.Y >= end)
        {
            Content.AnchoredPosition = position with { Y = 0 };
            moveStartTime = Time.UnscaledNow + StartDelaySeconds;
            return;
        }
        float y = Math.Min(end, position.Y + UnitsPerSecond * Time.UnscaledDelta);
        Content.AnchoredPosition = position with { Y = y };
        // Without this pause the next frame would jump back to the top at once.
        if (Content.AnchoredPosition.Y >= end)
            moveStartTime = Time.UnscaledNow + DelayAfterTouchSeconds;
    }
}
