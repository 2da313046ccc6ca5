namespace Vantorix.Game;

/// <summary>
/// A shell that flies to a random position and bursts there into a ring of bullets, or leaves a sticky web.
/// </summary>
public partial class BurstingShell : Component
{
    const float Speed = 7;

    public CircleShot? BurstShot;
    public GameObject? ExplosionEffect;

    protected override void OnDisable() => CancelCalls();

    public void Fire() => FlyTo(-4.2f, 2, Burst);

    public void FireWeb() =>
        FlyTo(
            -6.2f,
            -1,
            () =>
            {
                PlayerBullet.SpawnImpact("Bull_StickyBomb", Transform.Position, 0, ImpactType.BulletImpact, false);
                BattlePool.Despawn(Transform);
            }
        );

    void FlyTo(float lowest, float highest, Action onArrival)
    {
        ExplosionEffect?.SetActive(false);
        Transform
            .TweenPosition(new Vector2(GameRandom.Range(-3.2f, 3.2f), GameRandom.Range(lowest, highest)), Speed)
            .SpeedBased()
            .OnComplete(onArrival);
    }

    void Burst()
    {
        ExplosionEffect?.SetActive(true);
        BurstShot?.FireShot();
        CallLater(nameof(EndBurst), 0.5f);
    }

    public void EndBurst()
    {
        ExplosionEffect?.SetActive(false);
        BattlePool.Despawn(Transform);
    }
}
