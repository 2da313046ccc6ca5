namespace Vantorix.Game;

/// <summary>
/// A rock that an enemy throws. It flies to a place on the field, hovers there for a moment, and then drops out of the
/// field.
/// </summary>
public partial class ThrownRock : Component, IHitReceiver
{
    public const string Template = "ThrownRock";

    /// <summary>Seconds from the throw to the drop.</summary>
    const float HoverSeconds = 2;

    public float HoveredSeconds;
    public bool IsDropping;

    protected override void OnEnable()
    {
        HoveredSeconds = 0;
        IsDropping = false;
    }

    public void FlyTo(Vector2 position) => Transform.TweenPosition(position, 0.5f);

    protected override void Update()
    {
        HoveredSeconds += Time.Delta;
        if (IsDropping || HoveredSeconds < HoverSeconds)
            return;
        IsDropping = true;
        Vector2 target = new(GameRandom.Range(-5f, 5f), -9);
        Transform.TweenPosition(target, 1.6f).OnComplete(Despawn);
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
                if (other.Get<BulletObject>() == null)
                    BattlePool.Despawn(other.Transform);
                BattleEffects.PlayImpact("BossHit", Transform.Position);
                break;
        }
    }
}
