using System.Collections;

namespace Vantorix.Game;

/// <summary>Makes a bullet of a planet battle burst after a random delay.</summary>
public class PlanetBurstingBullet : Component
{
    public float[] BurstDelayRange = [];
    public string BurstTemplate = "";

    protected override void OnEnable() => StartRoutine(BurstLater());

    IEnumerator BurstLater()
    {
        yield return Wait.Seconds(BurstDelayRange.GetRandomFloatWithin());
        PatternPool.Spawn(BurstTemplate, Transform.Position, Transform.Rotation).Get<PlanetBulletBurst>()!.Explode();
        PatternPool.Release(GameObject);
    }
}

/// <summary>The burst of such a bullet. It fires a shot of its own, and stays until that is over.</summary>
public class PlanetBulletBurst : Component
{
    public BaseShot Shot = null!;
    public float DespawnDelay;

    public void Explode()
    {
        Shot.FireShot();
        StartRoutine(DespawnLater());
    }

    IEnumerator DespawnLater()
    {
        yield return Wait.Seconds(DespawnDelay);
        PatternPool.Release(GameObject);
    }
}
