using System.Collections;

namespace Vantorix.Game;

/// <summary>Makes a bullet burst into another pattern after a delay.</summary>
public partial class MGEBull : Component
{
    public float[] explodeDelayRange = [0, 0];
    public string templateExplosion = "";
    public MGEBullExplosion? explosion;

    /// <summary>Whether the burst ignores the bullet's rotation.</summary>
    public bool useDefRotation;
    public float speedMult = 1;
    public int expBullNumOverride;

    /// <summary>Whether to reuse the same burst object each time this pooled bullet is spawned.</summary>
    public bool reuseExp;

    protected override void OnSpawned()
    {
        speedMult = 1;
        expBullNumOverride = 0;
    }

    /// <summary>
    /// The routine first waits a frame, because the shot that spawned the bullet may still set the delay.
    /// </summary>
    protected override void OnEnable() => StartRoutine(ExplodeLater());

    IEnumerator ExplodeLater()
    {
        yield return null;
        if (
            explodeDelayRange.Length != 2
            || explodeDelayRange[0] <= 0
            || explodeDelayRange[1] <= 0
            || templateExplosion == ""
        )
            yield break;
        yield return Wait.Seconds(explodeDelayRange.GetRandomWithin() - Time.FrameSeconds);
        Explode();
    }

    public void Explode()
    {
        if (!reuseExp || !explosion.IsAlive())
            explosion = Pools.Spawn<MGEBullExplosion>(templateExplosion, Transform.Position);
        explosion.owner = this;
        explosion.Transform.Position = Transform.Position;
        explosion.Transform.Rotation = useDefRotation ? 0 : Transform.Rotation;
        // Restarts the components of a burst that is reused.
        explosion.GameObject.SetActive(false);
        explosion.GameObject.SetActive(true);
        explosion.Explode();
        Destroy();
    }

    public void Destroy() => SkarvelObjectPool.ReleasePooledObject(GameObject);
}
