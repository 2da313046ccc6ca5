namespace Vantorix.Game;

/// <summary>Shows the name and description of the item under the mouse, as long as the mouse does not move.</summary>
public sealed class Tooltip : Component
{
    const float DelaySeconds = 0.45f;
    const float DistanceToPointer = 40;
    const float HalfWidth = 210;

    /// <summary>The least distance between the tooltip and the edge of the view.</summary>
    const float Margin = 10;
    static readonly Vector2 ViewCentre = new(360, 640);

    /// <summary>From this height on, the tooltip appears below the pointer.</summary>
    const float ShowBelowFromY = 900;
    const float MinTextSize = 18;

    /// <summary>Heights of the panel. The first one in which the text is readable is used.</summary>
    static readonly float[] PossibleHeights = [122, 150, 180, 210, 240, 270];

    public GameObject Panel = null!;
    public Text NameText = null!;
    public Text DescriptionText = null!;

    Vector2 pointerPosition;
    float idleSeconds;
    TooltipTarget? shownTarget;

    /// <summary>
    /// After a click, no tooltip appears until the mouse moves, because the player is looking at what the click has
    /// opened.
    /// </summary>
    bool isHiddenAfterClick;

    protected override void Update()
    {
        if (!IsPointerResting() || HasLostTarget())
        {
            idleSeconds = 0;
            Panel.SetActive(false);
        }
        else if (CompleteWait())
        {
            ShowTarget();
        }
    }

    /// <summary>Returns whether the mouse has not moved since the last frame, and is not in use.</summary>
    bool IsPointerResting()
    {
        bool hasMoved = Input.PointerPosition != pointerPosition;
        pointerPosition = Input.PointerPosition;
        if (Input.IsPointerHeld)
            isHiddenAfterClick = true;
        else if (hasMoved)
            isHiddenAfterClick = false;
        return !hasMoved && !isHiddenAfterClick && !Input.CapturesPointer && !Input.HidesPointer;
    }

    /// <summary>Continues the wait for the tooltip. Returns true only in the frame in which it ends.</summary>
    bool CompleteWait()
    {
        bool wasOver = idleSeconds >= DelaySeconds;
        idleSeconds += Time.UnscaledDelta;
        return !wasOver && idleSeconds >= DelaySeconds;
    }

    /// <summary>Returns whether the item has closed, or has scrolled away under the resting mouse.</summary>
    bool HasLostTarget() =>
        Panel.IsActiveSelf
        && (!shownTarget.Exists() || !shownTarget!.GameObject.IsActive || !IsPointerOver(shownTarget));

    void ShowTarget()
    {
        shownTarget = FindTarget();
        if (shownTarget is { RewardId: not RewardType.None } target)
            Show(target.Info, target.IsPiece);
    }

    /// <summary>Returns the item under the mouse, unless another panel covers it.</summary>
    TooltipTarget? FindTarget()
    {
        Transform? hovered = Input.HoveredControl?.Transform;
        return GameObject
            .FindAll<TooltipTarget>()
            .Where(target => IsPointerOver(target) && (hovered == null || AreNested(hovered, target.Transform)))
            .LastOrDefault();
    }

    static bool AreNested(Transform a, Transform b) => a == b || a.IsPartOf(b) || b.IsPartOf(a);

    bool IsPointerOver(TooltipTarget target)
    {
        Bounds inWorld = target.GameObject.GetOrAdd<UIRect>().WorldBounds;
        Bounds inView = new(Canvas.ToView(target.Transform, inWorld.Min), Canvas.ToView(target.Transform, inWorld.Max));
        return inView.Contains(pointerPosition);
    }

    /// <summary>For a piece, the type is shown as well, because it says that this is only a piece.</summary>
    internal void Show(ItemInfo info, bool isPiece)
    {
        NameText.Value = info.Name;
        DescriptionText.Value = isPiece ? string.Join('\n', info.Type, info.Description).Trim() : info.Description;
        bool isBelowPointer = pointerPosition.Y > ShowBelowFromY;
        UIRect box = Panel.Get<UIRect>()!;
        foreach (float height in PossibleHeights)
        {
            box.SizeDelta = box.SizeDelta with { Y = height };
            if (DescriptionText.ShownSize >= MinTextSize)
                break;
        }
        box.Pivot = new Vector2(0.5f, isBelowPointer ? 1 : 0);
        float maxX = ViewCentre.X - Margin - HalfWidth;
        box.AnchoredPosition = new Vector2(
            Math.Clamp(pointerPosition.X - ViewCentre.X, -maxX, maxX),
            pointerPosition.Y - ViewCentre.Y + (isBelowPointer ? -DistanceToPointer : DistanceToPointer)
        );
        Panel.SetActive(true);
        ControlGroup group = Panel.Get<ControlGroup>()!;
        group.Alpha = 0;
        group.TweenAlpha(1, 0.15f).RunWhilePaused();
    }
}
