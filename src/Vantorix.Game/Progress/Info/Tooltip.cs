namespace Vantorix.Game;

/// <summary>Shows the name and description of the item under the mouse, as long as the mouse does not move.</summary>
public sealed class Tooltip : Component
{
    const float DelaySeconds = 0.45f;
    const float PointerGap = 40;
    const float HalfWidth = 210;
    const float ViewHalfWidth = 350;
    static readonly Vector2 ViewCentre = new(360, 640);
    const float ShowBelowFromY = 900;
    const float MinTextSize = 18;

    /// <summary>Heights of the panel. The first one in which the text is readable is used.</summary>
    static readonly float[] Heights = [122, 150, 180, 210, 240, 270];

    public GameObject panel = null!;
    public Text txtName = null!;
    public Text txtAbout = null!;

    Vector2 at;
    float idleSeconds;
    TooltipTarget? shownTarget;

    /// <summary>
    /// After a click, no tooltip appears until the mouse moves, because the player is looking at what the click has
    /// opened.
    /// </summary>
    bool isPressed;

    protected override void Update()
    {
        bool isStill = Input.Pointer == at;
        isPressed = Input.PointerHeld || (isPressed && isStill);
        bool isResting = isStill && !isPressed && !Input.CapturesPointer && !Input.HidesPointer;
        at = Input.Pointer;
        // The item may scroll away under the resting mouse.
        bool isGone =
            panel.ActiveSelf && (!shownTarget.IsAlive() || !shownTarget!.GameObject.Active || !Covers(shownTarget));
        float previousIdleSeconds = idleSeconds;
        idleSeconds = isResting && !isGone ? idleSeconds + Time.UnscaledDelta : 0;
        if (idleSeconds == 0)
            panel.SetActive(false);
        bool isDue = previousIdleSeconds < DelaySeconds && idleSeconds >= DelaySeconds;
        if (!isDue)
            return;
        shownTarget = FindTarget();
        if (shownTarget is { item: not TypeRewardAll.NONE } target)
            Show(target.Info, target.isPiece);
    }

    /// <summary>Returns the item under the mouse, unless another panel covers it.</summary>
    TooltipTarget? FindTarget()
    {
        Transform? hovered = Input.HoveredControl?.Transform;
        return GameObject
            .FindAll<TooltipTarget>()
            .Where(target =>
                Covers(target)
                && (
                    hovered == null
                    || hovered == target.Transform
                    || hovered.IsBelow(target.Transform)
                    || target.Transform.IsBelow(hovered)
                )
            )
            .LastOrDefault();
    }

    bool Covers(TooltipTarget target)
    {
        Bounds box = target.GameObject.GetOrAdd<UIRect>().WorldBounds;
        return new Bounds(Canvas.ToView(target.Transform, box.Min), Canvas.ToView(target.Transform, box.Max)).Contains(
            at
        );
    }

    /// <summary>For a piece, the type is shown as well, because it says that this is only a piece.</summary>
    internal void Show(ItemInfo info, bool isPiece)
    {
        txtName.Value = info.Name;
        txtAbout.Value = isPiece ? string.Join('\n', info.Kind, info.About).Trim() : info.About;
        bool isHigh = at.Y > ShowBelowFromY;
        UIRect box = panel.Get<UIRect>()!;
        foreach (float height in Heights)
        {
            box.SizeDelta = box.SizeDelta with { Y = height };
            if (txtAbout.ShownSize >= MinTextSize)
                break;
        }
        box.Pivot = new Vector2(0.5f, isHigh ? 1 : 0);
        box.AnchoredPosition = new Vector2(
            Math.Clamp(at.X - ViewCentre.X, HalfWidth - ViewHalfWidth, ViewHalfWidth - HalfWidth),
            at.Y - ViewCentre.Y + (isHigh ? -PointerGap : PointerGap)
        );
        panel.SetActive(true);
        CanvasGroup group = panel.Get<CanvasGroup>()!;
        group.Alpha = 0;
        group.TweenAlpha(1, 0.15f).Unscaled();
    }
}
