/*
 * Lowers a pickup at constant speed and lets the subclass decide in OnCollected what a touch by
 * the player gives, while enabling and disabling keep Battlefield.Pickups up to date.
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
        if (!BattleManager.IsReviveOffered)
            Transform.Position -= new Vector2(0, Speed * Time.Delta);
        // Missed pickups end here without OnCollected; from a height of 1, at speed 2.2, that
        // takes 5 seconds.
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
