namespace Vantorix.Game;

/// <summary>A thrown rock. It hovers for a while where it was thrown, and then drops.</summary>
public partial class ThrownRock : Component, IHitReceiver
{
    const float HoverSeconds = 2;

    public float HoveredSeconds;
    public bool IsDropping;
    public Vector2 DropTarget;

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
        DropTarget = new Vector2(GameRandom.Range(-5f, 5f), -9);
        Transform.TweenPosition(DropTarget, 1.6f).OnComplete(Despawn);
    }

    void Despawn() => BattlePool.Despawn(Transform);

    protected override void OnContactBegin(Contact contact) => OnGetHit(contact.Object);

    public void OnGetHit(GameObject other)
    {
        switch (other.Tag)
        {
            case "flore" or "destroyall":
                Despawn();
                break;
            case "shield":
                BattleManager.PlayExplosion("EffHitBull8", Transform.Position, false, 1);
                Despawn();
                break;
            case "bull":
                if (other.Get<BulletObject>() == null)
                    BattlePool.Despawn(other.Transform);
                BattleEffects.PlayImpact("EffBossHit", Transform.Position);
                break;
        }
    }
}
