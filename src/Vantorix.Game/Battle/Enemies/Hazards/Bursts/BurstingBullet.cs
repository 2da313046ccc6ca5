using System.Collections;

namespace Vantorix.Game;

/// <summary>Makes a bullet burst into another pattern after a delay.</summary>
public partial class BurstingBullet : Component
{
    public float[] BurstDelayRange = [0, 0];
    public string BurstTemplate = "";
    public BulletBurst? LatestBurst;

    /// <summary>Whether the burst ignores the bullet's rotation.</summary>
    public bool ShouldIgnoreRotation;
    public float BurstSpeedFactor = 1;
    public int BurstBulletCountOverride;

    /// <summary>Whether to reuse the same burst object each time this pooled bullet is spawned.</summary>
    public bool ShouldReuseBurst;

    protected override void OnSpawned()
    {
        BurstSpeedFactor = 1;
        BurstBulletCountOverride = 0;
    }

    protected override void OnEnable() => StartRoutine(ExplodeLater());

    IEnumerator ExplodeLater()
    {
        // The shot that spawned the bullet may still set the delay in this frame.
        yield return null;
        bool hasDelay = BurstDelayRange.Length == 2 && BurstDelayRange[0] > 0 && BurstDelayRange[1] > 0;
        if (!hasDelay || BurstTemplate == "")
            yield break;
        yield return Wait.Seconds(BurstDelayRange.GetRandomFloatWithin() - Time.FrameSeconds);
        Explode();
    }

    public void Explode()
    {
        if (!ShouldReuseBurst || !LatestBurst.IsAlive())
            LatestBurst = Pools.Spawn<BulletBurst>(BurstTemplate, Transform.Position);
        LatestBurst.SourceBullet = this;
        LatestBurst.Transform.Position = Transform.Position;
        LatestBurst.Transform.Rotation = ShouldIgnoreRotation ? 0 : Transform.Rotation;
        // Restarts the components of a burst that is reused.
        LatestBurst.GameObject.SetActive(false);
        LatestBurst.GameObject.SetActive(true);
        LatestBurst.Explode();
        Despawn();
    }

    public void Despawn() => PatternPool.Release(GameObject);
}
