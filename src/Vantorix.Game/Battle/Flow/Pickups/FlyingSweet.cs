namespace Vantorix.Game;

/// <summary>A sweet that an enemy of the event has dropped. It flies to the counter by itself.</summary>
public sealed class FlyingSweet : Component
{
    static readonly Vector2 CounterPosition = new(1.8f, -6);

    public SpriteRenderer Picture = null!;
    public Sprite?[] Sprites = [];

    protected override void OnEnable()
    {
        Battlefield.Pickups.Add(this);
        if (Sprites.Length > 0)
            Picture.Sprite = Sprites[GameRandom.Range(0, Sprites.Length)];
        Transform
            .TweenPosition(CounterPosition, 1.5f)
            .Ease(Ease.Linear)
            .OnComplete(() =>
            {
                TrickOrTreat.Instance?.AddSweets(1);
                Pools.Despawn(GameObject);
            });
    }

    protected override void OnDisable() => Battlefield.Pickups.Remove(this);
}
