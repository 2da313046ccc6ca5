using System.Collections;

namespace Vantorix.Game;

/// <summary>Makes a bullet burst into another pattern after a delay.</summary>
public class BurstingBullet : Component
{
    public float[] BurstDelayRange = [0, 0];
    public string BurstTemplate = "";
    public float BurstSpeedFactor = 1;

    protected override void OnSpawned() => BurstSpeedFactor = 1;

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
        BulletBurst burst = Pools.Spawn<BulletBurst>(BurstTemplate, Transform.Position);
        burst.Transform.Rotation = Transform.Rotation;
        // Restarts its components, now that it has the bullet's rotation.
        burst.GameObject.SetActive(false);
        burst.GameObject.SetActive(true);
        burst.Explode(BurstSpeedFactor);
        Despawn();
    }

    public void Despawn() => PatternPool.Release(GameObject);
}
