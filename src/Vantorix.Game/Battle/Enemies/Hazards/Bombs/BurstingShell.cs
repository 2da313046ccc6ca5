namespace Vantorix.Game;

/// <summary>
/// A shell that flies to a random position and bursts there into a ring of bullets, or leaves a sticky web.
/// </summary>
public partial class BurstingShell : Component
{
    public const string Template = "BurstingShell";

    const float Speed = 7;

    public CircleShot? BurstShot;
    public GameObject? ExplosionEffect;

    protected override void OnDisable() => CancelCalls();

    public void Fire() => FlyTo(minY: -4.2f, maxY: 2, Burst);

    public void FireWeb() => FlyTo(minY: -6.2f, maxY: -1, LeaveWeb);

    /// <summary>Flies to a random position between the two heights.</summary>
    void FlyTo(float minY, float maxY, Action onArrival)
    {
        ExplosionEffect?.SetActive(false);
        Vector2 target = new(GameRandom.Range(-3.2f, 3.2f), GameRandom.Range(minY, maxY));
        Transform.TweenPosition(target, Speed).TreatDurationAsSpeed().OnComplete(onArrival);
    }

    void LeaveWeb()
    {
        ImpactEffects.Spawn(StickyWeb.Template, Transform.Position, oneShot: false);
        BattlePool.Despawn(Transform);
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
