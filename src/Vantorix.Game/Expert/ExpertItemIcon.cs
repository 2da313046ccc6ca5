/*
 * Plays a one-shot animation in which an icon and its ring grow, rise and fade together, then
 * deactivates the object until the next Show.
 */
namespace Vantorix.Game;

/// <summary>An icon that pops up, hovers for a moment and fades.</summary>
public sealed class ExpertItemIcon : Component
{
    const float RiseDistance = 0.7f;
    const float HoverSeconds = 0.9f;

    public SpriteRenderer Icon = null!;
    public SpriteRenderer Ring = null!;

    public void Show(Vector2 position, Sprite? sprite, float size)
    {
        // Ends what an earlier Show left running, so that it does not compete with the new
        // animation.
        Tweens.StopAll(GameObject);
        GameObject.SetActive(true);
        Icon.Sprite = sprite;
        Icon.Color = Ring.Color = Color.White;
        Transform.Position = position;
        Transform.LocalScale = new Vector2(0.2f);
        Transform.TweenScale(size, 0.25f).Ease(Ease.OutBack);
        Transform.TweenY(position.Y + RiseDistance, HoverSeconds + 0.4f).Ease(Ease.OutCubic);
        // The fade waits 0.9 s and takes 0.4 s, so it ends with the rise at 1.3 s.
        Tween.Value(1, 0, 0.4f, SetAlpha, this).Delay(HoverSeconds).OnComplete(() => GameObject.SetActive(false));
    }

    void SetAlpha(float alpha) => Icon.Color = Ring.Color = Color.White.WithAlpha(alpha);
}
