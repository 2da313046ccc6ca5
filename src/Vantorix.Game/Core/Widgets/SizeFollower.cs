namespace Vantorix.Game;

/// <summary>Resizes a box to fit around another one, such as a speech bubble around its text.</summary>
[Unused]
public class SizeFollower : Component
{
    public float PaddingHeight;
    public float PaddingWidth;
    public UIRect Target = null!;
    public UIRect? OwnRect;
    public CornerAlignment? Alignment;

    protected override void EndOfFrame()
    {
        OwnRect ??= Get<UIRect>()!;
        OwnRect.SizeDelta = Target.Size + new Vector2(PaddingWidth, PaddingHeight);
        Alignment?.Align();
    }
}

/// <summary>Aligns a box with a corner of another one.</summary>
[Unused]
public class CornerAlignment : Component
{
    public bool IsRightOfParent;
    public float TopPadding;
    public float RightPadding;
    public float LeftPadding;
    public UIRect AlignmentParent = null!;
    public UIRect? OwnRect;

    public void Align()
    {
        OwnRect ??= Get<UIRect>()!;
        OwnRect.AnchoredPosition = new Vector2(
            AlignmentParent.Size.X + (IsRightOfParent ? RightPadding : -LeftPadding),
            -AlignmentParent.Size.Y - TopPadding
        );
    }
}
