/*
 * Moves the content's anchored Y from 0 up to the height that overflows its parent, then puts it
 * back to 0. It uses unscaled time, so the game speed doesn't change the pace. Start, a release of
 * the pointer and both ends of a round set moveStartTime to a later moment, and Update moves
 * nothing until then.
 */
namespace Vantorix.Game;

/// <summary>
/// Scrolls the content slowly to its end, pauses and starts again from the top. Stops while the pointer is pressed on
/// it.
/// </summary>
public sealed class ScrollRectMovement : Component
{
    public UIRect content = null!;
    public float startMoveDelay = 5;
    public float touchReturnMoveDelay = 2;
    public float autoMoveSpeed = 100;

    double moveStartTime;
    bool isInTouch;

    protected override void Start() => moveStartTime = Time.UnscaledNow + startMoveDelay;

    protected override void OnPointerDown(PointerEvent e) => isInTouch = true;

    protected override void OnPointerUp(PointerEvent e)
    {
        isInTouch = false;
        moveStartTime = Time.UnscaledNow + touchReturnMoveDelay;
    }

    protected override void Update()
    {
        if (isInTouch || Time.UnscaledNow < moveStartTime)
            return;
        UIRect viewport = content.Transform.Parent!.GameObject.Get<UIRect>()!;
        // Content of height 500 in a viewport of 300 ends at Y 200. Content that fits gives 0, so
        // it stays at the top.
        float end = Math.Max(0, content.Size.Y - viewport.Size.Y);
        Vector2 position = content.AnchoredPosition;
        if (position.Y >= end)
        {
            content.AnchoredPosition = position with { Y = 0 };
            moveStartTime = Time.UnscaledNow + startMoveDelay;
            return;
        }
        float y = Math.Min(end, position.Y + autoMoveSpeed * Time.UnscaledDelta);
        content.AnchoredPosition = position with { Y = y };
        // With the default values, the content rests 2 seconds at the end, jumps to the top and
        // rests 5 seconds there.
        if (content.AnchoredPosition.Y >= end)
            moveStartTime = Time.UnscaledNow + touchReturnMoveDelay;
    }
}
