using System.Collections;

namespace Vantorix.Game;

/// <summary>Turns an enemy into another, stronger one if the player does not shoot it in time.</summary>
public sealed class GrowingEnemy : Component
{
    /// <summary>Template of the enemy that this one turns into; empty if it stays as it is.</summary>
    public string GrownTemplate = "";
    public float SecondsBeforeGrowth = 10;

    /// <summary>
    /// Health of the new enemy, as a multiple of this one's full health. 0 means the health of its template.
    /// </summary>
    public float HealthFactor;

    /// <summary>Played when another enemy has turned into this one.</summary>
    public ParticleSystem? ArrivalEffect;

    protected override void OnEnable()
    {
        if (GrownTemplate != "")
            StartRoutine(GrowLater());
    }

    IEnumerator GrowLater()
    {
        yield return Wait.Seconds(SecondsBeforeGrowth);
        Grow();
    }

    void Grow()
    {
        Enemy enemy = Get<Enemy>()!;
        Enemy grown = Pools.Spawn(GrownTemplate, Transform.Position, Transform.Rotation).Get<Enemy>()!;
        grown.Transform.SetParent(Transform.Parent);
        grown.Get<GrowingEnemy>()?.ArrivalEffect?.Play();
        if (HealthFactor > 0)
            grown.SetFullHealth(enemy.MaxHealth * HealthFactor);
        if (WaveTracker.Has(enemy))
            WaveTracker.Enter(grown);
        BattlePool.Despawn(Transform);
    }
}
