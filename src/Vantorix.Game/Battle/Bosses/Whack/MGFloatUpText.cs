namespace Vantorix.Game;

/// <summary>Text that rises from the place of an event and fades.</summary>
public class MGFloatUpText : Component
{
    public TextMesh text = null!;

    public void Float(string message, Color color, float seconds, float distance)
    {
        text.Value = message;
        text.Color = color;
        Transform.LocalScale = Vector2.One;
        Transform.TweenPosition(Transform.Position + new Vector2(0, distance), seconds).Ease(Ease.OutCubic);
        text.TweenAlpha(0, seconds).Ease(Ease.InCubic).OnComplete(() => Pools.Despawn(GameObject));
    }
}
