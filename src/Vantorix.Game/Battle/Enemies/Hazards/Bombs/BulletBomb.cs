/*
 * Moves a pooled shell by tween and chooses what happens on arrival by the callback given to
 * FlyTo. Fire ends in Burst, which shoots and despawns after a delay through FinalExplosion, while
 * FireSpider leaves its impact and despawns at once.
 */
namespace Vantorix.Game;

/// <summary>
/// A shell that flies to a random position and bursts there into a ring of bullets, or leaves a sticky web.
/// </summary>
public partial class BulletBomb : Component
{
    const float Speed = 7;

    public SkarvelCircleShot? fire;
    public GameObject? effectExplosion;

    /// <summary>
    /// A pending FinalExplosion would otherwise despawn the shell during its next use.
    /// </summary>
    protected override void OnDisable() => CancelInvoke();

    public void Fire() => FlyTo(-4.2f, 2, Burst);

    public void FireSpider() =>
        FlyTo(
            -6.2f,
            -1,
            () =>
            {
                BulletController.SpawnImpact("Bull_StickyBomb", Transform.Position, 0, ImpactType.BulletImpact, false);
                PoolUtils.Despawn(Transform);
            }
        );

    void FlyTo(float lowest, float highest, Action onArrival)
    {
        effectExplosion?.SetActive(false);
        // SpeedBased makes the second argument a speed, so a distance of 14 takes two seconds.
        Transform
            .TweenPosition(new Vector2(Rng.Range(-3.2f, 3.2f), Rng.Range(lowest, highest)), Speed)
            .SpeedBased()
            .OnComplete(onArrival);
    }

    void Burst()
    {
        effectExplosion?.SetActive(true);
        fire?.Shot();
        // Keeps the shell for half a second so that the explosion stays visible.
        Invoke(nameof(FinalExplosion), 0.5f);
    }

    public void FinalExplosion()
    {
        effectExplosion?.SetActive(false);
        PoolUtils.Despawn(Transform);
    }
}
