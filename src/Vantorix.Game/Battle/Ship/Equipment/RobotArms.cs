using System.Numerics;

namespace Vantorix.Game;

/// <summary>Two arms that swing out from behind the hull and fold back behind it.</summary>
public sealed class RobotArms : Component
{
    const float UnfoldSeconds = 0.35f;
    const float FoldedScale = 0.3f;
    const float FoldedTurn = 70;

    public SpriteRenderer[] Arms = [];

    bool isOpen;

    protected override void OnEnable()
    {
        isOpen = false;
        foreach (SpriteRenderer arm in Arms)
        {
            Tweens.StopAll(arm);
            arm.Color = arm.Color.WithAlpha(0);
            arm.Transform.LocalScale = new Vector2(FoldedScale * GetSide(arm), FoldedScale);
            arm.Transform.LocalRotation = FoldedTurn * GetSide(arm);
        }
    }

    /// <summary>Returns 1 for the right arm and -1 for the left one, whose sprite is mirrored.</summary>
    static int GetSide(SpriteRenderer arm) => Math.Sign(arm.Transform.LocalPosition.X);

    public void SetOpen(bool shouldOpen)
    {
        if (isOpen == shouldOpen)
            return;
        isOpen = shouldOpen;
        foreach (SpriteRenderer arm in Arms)
        {
            Tweens.StopAll(arm);
            float size = isOpen ? 1 : FoldedScale;
            arm.TweenAlpha(isOpen ? 1 : 0, UnfoldSeconds);
            arm.Transform.TweenScale(new Vector2(size * GetSide(arm), size), UnfoldSeconds)
                .Ease(isOpen ? Ease.OutBack : Ease.InQuad);
            arm.Transform.TweenLocalRotation(isOpen ? 0 : FoldedTurn * GetSide(arm), UnfoldSeconds).Ease(Ease.OutQuad);
        }
    }
}
