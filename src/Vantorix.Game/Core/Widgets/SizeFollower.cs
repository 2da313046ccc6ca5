namespace Vantorix.Game;

/// <summary>Resizes a box to fit around another one, such as a speech bubble around its text.</summary>
[AvailableForTemplates]
public class SizeFollower : Component
{
    public float PaddingHeight;
    public float PaddingWidth;

    /// <summary>The box to fit around.</summary>
    public UIRect Target = null!;
    public UIRect? OwnRect;

    /// <summary>Moves this box after each change of its size.</summary>
    public CornerAlignment? Alignment;

    protected override void EndOfFrame()
    {
        OwnRect ??= Get<UIRect>()!;
        OwnRect.SizeDelta = Target.Size + new Vector2(PaddingWidth, PaddingHeight);
        Alignment?.Align();
    }
}

/// <summary>Places a box at the lower right corner of another one.</summary>
[AvailableForTemplates]
public class CornerAlignment : Component
{
    /// <summary>
    /// Whether the box is shifted outward from the corner, by the right padding. Otherwise it is shifted inward, by the
    /// left one.
    /// </summary>
    public bool IsRightOfParent;
    public float TopPadding;
    public float RightPadding;
    public float LeftPadding;
    public UIRect Target = null!;
    public UIRect? OwnRect;

    public void Align()
    {
        OwnRect ??= Get<UIRect>()!;
        OwnRect.AnchoredPosition = new Vector2(
            Target.Size.X + (IsRightOfParent ? RightPadding : -LeftPadding),
            -Target.Size.Y - TopPadding
        );
    }
}
