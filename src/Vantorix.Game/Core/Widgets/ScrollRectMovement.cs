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

    protected override void OnPointerUp(PointerEvent e) =>
        (isInTouch, moveStartTime) = (false, Time.UnscaledNow + touchReturnMoveDelay);

    protected override void Update()
    {
        if (isInTouch || Time.UnscaledNow < moveStartTime)
            return;
        float end = Math.Max(0, content.Size.Y - content.Transform.Parent!.GameObject.Get<UIRect>()!.Size.Y);
        Vector2 place = content.AnchoredPosition;
        if (place.Y >= end)
        {
            content.AnchoredPosition = place with { Y = 0 };
            moveStartTime = Time.UnscaledNow + startMoveDelay;
            return;
        }
        content.AnchoredPosition = place with { Y = Math.Min(end, place.Y + autoMoveSpeed * Time.UnscaledDelta) };
        if (content.AnchoredPosition.Y >= end)
            moveStartTime = Time.UnscaledNow + touchReturnMoveDelay;
    }
}
