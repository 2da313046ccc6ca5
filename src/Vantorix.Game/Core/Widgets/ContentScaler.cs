namespace Vantorix.Game;

/// <summary>Resizes a box to fit around another one, such as a speech bubble around its text.</summary>
[Unused]
public class ContentScaler : Component
{
    public float paddingHeight;
    public float paddingWidth;
    public UIRect refRectTransform = null!;
    public UIRect? myTransform;
    public PositionAlign? positionAlign;

    protected override void EndOfFrame()
    {
        (myTransform ??= Get<UIRect>()!).SizeDelta = refRectTransform.Size + new Vector2(paddingWidth, paddingHeight);
        positionAlign?.AlignPosition();
    }
}

/// <summary>Aligns a box with a corner of another one.</summary>
[Unused]
public class PositionAlign : Component
{
    public bool fromLeft;
    public float topPadding;
    public float rightPadding;
    public float leftPadding;
    public UIRect parent = null!;
    public UIRect? myTransform;

    public void AlignPosition() =>
        (myTransform ??= Get<UIRect>()!).AnchoredPosition = new Vector2(
            parent.Size.X + (fromLeft ? rightPadding : -leftPadding),
            -parent.Size.Y - topPadding
        );
}
