namespace Vantorix.Game;

/// <summary>A thrown rock: it hangs a while where it was sent, and then comes down.</summary>
public partial class StoneBullet : Component, IHitReceiver
{
    const float Hangs = 2;

    public float timeWait;
    public bool isFire;
    public Vector2 target;

    protected override void OnEnable() => (timeWait, isFire) = (0, false);

    public void StartMove(Vector2 pos) => Transform.TweenPosition(pos, 0.5f);

    protected override void Update()
    {
        timeWait += Time.Delta;
        if (isFire || timeWait < Hangs)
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
                if (other.Get<SkarvelBullet>() == null)
                    PoolUtils.Despawn(other.Transform);
                BattleEffects.Impact("EffBossHit", Transform.Position);
                break;
        }
    }
}

/// <summary>Gives an enemy of a planet that planet's element. Two of them that collide destroy each other.</summary>
public partial class NStone : Component
{
    const int Deadly = 99999999;

    public bool desOnCollsion;

    static readonly Dictionary<GamePlayMode, ElementType> Elements = new()
    {
        [GamePlayMode.Biotox] = ElementType.Ice,
        [GamePlayMode.Hydron] = ElementType.Fire,
        [GamePlayMode.Void] = ElementType.Acid,
        [GamePlayMode.Hellion] = ElementType.Electro,
    };

    protected override void OnEnable()
    {
        if (GameManager.Instance is not { } battle || !Elements.TryGetValue(battle.GetGameMode(), out ElementType element))
            return;
        MGElementalTrail trail = GetOrAdd<MGElementalTrail>();
        trail.elemType = element;
        trail.InitTrail();
        trail.ActivateTrail(true, -1);
    }

    protected override void OnContactBegin(Contact contact)
    {
        if (contact.IsSolid && contact.Tag == "Ebull" && contact.Object.Get<NStone>() != null)
            Get<Enemy>()?.TakeDame(Deadly);
    }
}
