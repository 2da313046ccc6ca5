namespace Vantorix.Game;

/// <summary>Words that rise from where something happened, and fade.</summary>
public class MGFloatUpText : Component
{
    public TextMesh text = null!;

    public void Float(string words, Color color, float seconds, float distance)
    {
        (text.Value, text.Color) = (words, color);
        Transform.LocalScale = Vector2.One;
        Transform.TweenPosition(Transform.Position + new Vector2(0, distance), seconds).Ease(Ease.OutCubic);
        text.TweenAlpha(0, seconds).Ease(Ease.InCubic).OnComplete(() => Pools.Despawn(GameObject));
    }
}
