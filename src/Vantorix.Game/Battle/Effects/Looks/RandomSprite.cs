namespace Vantorix.Game;

/// <summary>Shows a random sprite each time it is activated.</summary>
public class RandomSprite : Component
{
    public Sprite[] Sprites = [];
    public SpriteRenderer SpriteRenderer = null!;

    protected override void OnEnable() => SpriteRenderer.Sprite = GameRandom.Pick(Sprites);
}
