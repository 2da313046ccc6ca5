/*
 * Lets bullets turn into further shots, either on a timer or at a wall. PlanetBurstingBullet
 * spawns a PlanetBulletBurst at its own place and rotation and tells it to explode; the burst
 * fires its shot, shows an effect and releases both after a delay. PlanetBouncingBullet triggers
 * the same Explode from its Bounce.
 */
using System.Collections;

namespace Vantorix.Game;

/// <summary>Makes a bullet of a planet battle burst after a delay, once or repeatedly.</summary>
public partial class PlanetBurstingBullet : Component
{
    public float FixedBurstDelay = 1;
    public bool HasRandomDelay;
    public float[] BurstDelayRange = [];
    public string BurstTemplate = "";
    public bool IsBurstingRepeatedly;
    public PlanetBulletBurst? LatestBurst;

    protected override void OnEnable()
    {
        // The range also decides whether the timer runs at all: with the default empty array the
        // bullet bursts only when Explode is called from outside, whatever FixedBurstDelay is.
        bool hasDelay = BurstDelayRange.Length == 2 && BurstDelayRange[0] > 0 && BurstDelayRange[1] > 0;
        if (hasDelay && BurstTemplate != "")
            StartRoutine(BurstLater());
    }

    IEnumerator BurstLater()
    {
        do
        {
            yield return Wait.Seconds(HasRandomDelay ? BurstDelayRange.GetRandomFloatWithin() : FixedBurstDelay);
            Explode();
        } while (IsBurstingRepeatedly);
    }

    public void Explode()
    {
        LatestBurst = PatternPool.Spawn(BurstTemplate, Transform.Position, Transform.Rotation).Get<PlanetBulletBurst>();
        LatestBurst?.Explode();
        // A repeating bullet has to stay active, since its routine goes on to the next wait.
        if (!IsBurstingRepeatedly)
            Despawn();
    }

    public void Despawn() => PatternPool.Release(GameObject);
}

public partial class PlanetBulletBurst : Component
{
    public string EffectTemplate = "";
    public BaseShot? Shot;
    public float DespawnDelay;
    public GameObject? Effect;

    public void Explode()
    {
        Shot?.FireShot();
        Effect =
            EffectTemplate != "" ? PatternPool.Spawn(EffectTemplate, Transform.Position, Transform.Rotation) : null;
        // The effect is handed over as an argument, so the routine releases this one even if a
        // later Explode has replaced the field.
        StartRoutine(DespawnLater(Effect));
    }

    IEnumerator DespawnLater(GameObject? effect)
    {
        yield return Wait.Seconds(DespawnDelay);
        if (effect.IsAlive())
            PatternPool.Release(effect);
        PatternPool.Release(GameObject);
    }
}

/// <summary>A bouncing bullet that shows an impact or bursts at each wall, or ends there.</summary>
public partial class PlanetBouncingBullet : BouncingBullet
{
    public bool ShouldDespawnAtWall;
    public bool ShouldShowImpact;
    public bool ShouldBurstAtWall;
    public string ImpactEffect = "";
    public PlanetBurstingBullet? BurstingBullet;

    public override void Bounce(Vector2 direction)
    {
        // Impact and burst come before base.Bounce, which turns the bullet, so a burst on the same
        // object still faces the way it came in.
        if (ShouldShowImpact && !IsOffscreen())
            BattleEffects.PlayImpact(ImpactEffect, Transform.Position);
        if (ShouldBurstAtWall)
            BurstingBullet?.Explode();
        if (ShouldDespawnAtWall)
            Despawn();
        else
            base.Bounce(direction);
    }

    public void Despawn() => PatternPool.Release(GameObject);
}
