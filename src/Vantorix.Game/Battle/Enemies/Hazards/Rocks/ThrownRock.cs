/*
 * Runs a thrown rock from its flight to its return to the pool. Update counts the time since the
 * rock was enabled and starts the drop, whose end calls Despawn. Contacts go through OnHitBy,
 * which can end the rock earlier. OnEnable must reset both fields, since the pool hands out used
 * rocks.
 */
namespace Vantorix.Game;

/// <summary>
/// A rock that an enemy throws. It flies to a place on the field, hovers there for a moment, and then drops out of the
/// field.
/// </summary>
public partial class ThrownRock : Component, IHitReceiver
{
    public const string Template = "ThrownRock";

    const float FlightSeconds = 0.5f;
    /// <summary>
    /// Includes the flight: if FlyTo is called on enabling, the rock flies for 0.5 s and hovers for
    /// about 1.5 s.
    /// </summary>
    const float SecondsFromThrowToDrop = 2;
    const float DropSeconds = 1.6f;

    float secondsSinceThrow;
    bool isDropping;

    protected override void OnEnable()
    {
        secondsSinceThrow = 0;
        isDropping = false;
    }

    public void FlyTo(Vector2 position) => Transform.TweenPosition(position, FlightSeconds);

    protected override void Update()
    {
        secondsSinceThrow += Time.Delta;
        if (isDropping || secondsSinceThrow < SecondsFromThrowToDrop)
            return;
        // Without this flag, each later frame would start another drop to a new random target.
        isDropping = true;
        Vector2 target = new(GameRandom.Range(-5f, 5f), -9);
        Transform.TweenPosition(target, DropSeconds).OnComplete(Despawn);
    }

    void Despawn() => BattlePool.Despawn(Transform);

    protected override void OnContactBegin(Contact contact) => OnHitBy(contact.Object);

    public void OnHitBy(GameObject other)
    {
        switch (other.Tag)
        {
            case ContactTags.Floor or ContactTags.ClearingBlast:
                Despawn();
                break;
            case ContactTags.ShipShield:
                Explosions.Play("BlueHit", Transform.Position);
                Despawn();
                break;
            case ContactTags.PlayerShot:
                // Shots with a BulletObject component are not despawned here.
                if (other.Get<BulletObject>() == null)
                    BattlePool.Despawn(other.Transform);
                BattleEffects.PlayImpact("BossHit", Transform.Position);
                break;
        }
    }
}
