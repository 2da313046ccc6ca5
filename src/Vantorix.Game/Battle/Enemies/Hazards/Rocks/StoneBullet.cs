/*
 * Sends a thrown rock down after a wait and returns it to its pool on arrival or on certain
 * contacts. The wait counts from OnEnable, not from StartMove, which only moves the rock. OnEnable
 * resets the state because a pooled rock is used again.
 */
namespace Vantorix.Game;

/// <summary>A thrown rock. It hovers for a while where it was thrown, and then drops.</summary>
public partial class StoneBullet : Component, IHitReceiver
{
    const float HoverSeconds = 2;

    public float timeWait;
    public bool isFire;
    public Vector2 target;

    protected override void OnEnable()
    {
        timeWait = 0;
        isFire = false;
    }

    public void StartMove(Vector2 pos) => Transform.TweenPosition(pos, 0.5f);

    protected override void Update()
    {
        timeWait += Time.Delta;
        // Once isFire is set, later frames stop here, so the drop starts only once per life.
        if (isFire || timeWait < HoverSeconds)
            return;
        isFire = true;
        target = new Vector2(Rng.Range(-5f, 5f), -9);
        Transform.TweenPosition(target, 1.6f).OnComplete(End);
    }

    void End() => PoolUtils.Despawn(Transform);

    protected override void OnContactBegin(Contact contact) => OnGetHit(contact.Object);

    public void OnGetHit(GameObject other)
    {
        switch (other.Tag)
        {
            case "flore" or "destroyall":
                End();
                break;
            case "shield":
                GameManager.PlayOneShotExplosion("EffHitBull8", Transform.Position, false, 1);
                End();
                break;
            case "bull":
                // A bullet with a SkarvelBullet component is not despawned here. The rock survives
                // either way.
                if (other.Get<SkarvelBullet>() == null)
                    PoolUtils.Despawn(other.Transform);
                BattleEffects.Impact("EffBossHit", Transform.Position);
                break;
        }
    }
}
