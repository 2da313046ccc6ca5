using System.Numerics;

namespace Vantorix.Game;

/// <summary>Two arms that swing out from behind the hull and fold back behind it.</summary>
public sealed class RobotArms : Component
{
    const float Time = 0.35f;
    const float FoldedScale = 0.3f;
    const float FoldedTurn = 70;

    public SpriteRenderer[] arms = [];

    bool isOpen;

    protected override void OnEnable()
    {
        isOpen = false;
        foreach (SpriteRenderer arm in arms)
        {
            Tweens.KillAll(arm);
            arm.Color = arm.Color.WithAlpha(0);
            arm.Transform.LocalScale = new Vector2(FoldedScale * Side(arm), FoldedScale);
            arm.Transform.LocalRotation = FoldedTurn * Side(arm);
        }
    }

    /// <summary>Returns 1 for the right arm and -1 for the left one, whose sprite is mirrored.</summary>
    static int Side(SpriteRenderer arm) => Math.Sign(arm.Transform.LocalPosition.X);

    public void Open(bool open)
    {
        if (isOpen == open)
            return;
        isOpen = open;
        foreach (SpriteRenderer arm in arms)
        {
            Tweens.KillAll(arm);
            float size = open ? 1 : FoldedScale;
            arm.TweenAlpha(open ? 1 : 0, Time);
            arm.Transform.TweenScale(new Vector2(size * Side(arm), size), Time).Ease(open ? Ease.OutBack : Ease.InQuad);
            arm.Transform.TweenLocalRotation(open ? 0 : FoldedTurn * Side(arm), Time).Ease(Ease.OutQuad);
        }
    }
}
