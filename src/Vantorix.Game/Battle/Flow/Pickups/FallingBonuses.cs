/*
 * Drives two kinds of collectible. A falling pickup sinks until the ship touches it, which runs
 * the subclass's OnCollected, or until it passes the bottom and despawns without a reward. An
 * event coin needs no touch: a tween carries it to the counter, and its arrival pays out. Both
 * register in Battlefield.Pickups while enabled.
 */
namespace Vantorix.Game;

/// <summary>A pickup that falls straight down and is collected on touch.</summary>
public abstract class FallingPickup : Component
{
    const float Bottom = -10;

    public float Speed = 2.2f;

    protected override void OnEnable() => Battlefield.Pickups.Add(this);

    protected override void OnDisable() => Battlefield.Pickups.Remove(this);

    protected override void Update()
    {
        // A revive offer halts only the fall; the bottom check below and contacts still work.
        if (!BattleManager.IsReviveOffered)
            Transform.Position -= new Vector2(0, Speed * Time.Delta);
        if (Transform.Position.Y <= Bottom)
            Pools.Despawn(GameObject);
    }

    protected override void OnContactBegin(Contact contact)
    {
        if (contact.Tag != "Player")
            return;
        SoundManager.Instance.PlayEffect(Sounds.Coin);
        OnCollected();
        PlayerShip.Instance.PlayPickupEffect();
        Pools.Despawn(GameObject);
    }

    protected abstract void OnCollected();
}

/// <summary>A bomb for the whole screen, or a ship with high power.</summary>
public sealed class BombOrShipPickup : FallingPickup
{
    public const int Bomb = 0;
    public const int StrongShip = 1;

    const int StrongShipNumber = 10;
    const int StrongShipPower = 8;

    /// <summary><see cref="Bomb"/> or <see cref="StrongShip"/>.</summary>
    public int Kind;

    protected override void OnCollected()
    {
        // Any value other than Bomb gives the ship, and an unset Kind is 0, so it acts as a bomb.
        if (Kind == Bomb)
            BombAndShield.Instance.DetonateBomb(isFree: false);
        else
            PlayerShip.Instance.ChangeShipAndSetPower(StrongShipNumber, StrongShipPower);
    }
}

/// <summary>An event coin, which flies to the coin counter.</summary>
public sealed class FlyingEventCoin : Component
{
    static readonly Vector2 CounterPosition = new(1.8f, -6);

    public SpriteRenderer Picture = null!;
    public Sprite?[] Sprites = [];

    protected override void OnEnable()
    {
        Battlefield.Pickups.Add(this);
        // The upper bound is exclusive, so each index is valid; with no sprites the current
        // picture stays.
        if (Sprites.Length > 0)
            Picture.Sprite = Sprites[GameRandom.Range(0, Sprites.Length)];
        Transform
            .TweenPosition(CounterPosition, 1.5f)
            .Ease(Ease.Linear)
            .OnComplete(() =>
            {
                // Counted on arrival, 1.5 seconds after enabling. Without a TrickOrTreat instance
                // nothing is added, but the coin still despawns.
                TrickOrTreat.Instance?.AddSweets(1);
                Pools.Despawn(GameObject);
            });
    }

    protected override void OnDisable() => Battlefield.Pickups.Remove(this);
}
