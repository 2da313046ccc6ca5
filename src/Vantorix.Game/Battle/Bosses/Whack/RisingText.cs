namespace Vantorix.Game;

/// <summary>Text that rises from the place of an event and fades.</summary>
public class RisingText : Component
{
    public WorldText Text = null!;

    public void RiseAndFade(string message, Color color, float seconds, float distance)
    {
        Text.Value = message;
        Text.Color = color;
        Transform.LocalScale = Vector2.One;
        Transform.TweenPosition(Transform.Position + new Vector2(0, distance), seconds).Ease(Ease.OutCubic);
        Text.TweenAlpha(0, seconds).Ease(Ease.InCubic).OnComplete(() => Pools.Despawn(GameObject));
    }
}
