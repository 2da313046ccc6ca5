using System.Collections;

namespace Vantorix.Game;

/// <summary>
/// Opens two portals that fire for it, and sends small eyes after the ship. The portals close when it is gone.
/// </summary>
public sealed class PortalEye : Component
{
    const float SpawnInterval = 1.5f;
    const float ReleaseDelay = 15;
    const float EntrySeconds = 3;

    public int SmallEyeCount = 3;

    /// <summary>Possible positions of the portals, at least four.</summary>
    public Vector2[] PortalPositions = [];

    readonly List<GameObject> portals = [];

    protected override void OnEnable()
    {
        StartRoutine(OpenPortals());
        StartRoutine(ReleaseSmallEyes());
    }

    protected override void OnDisable()
    {
        portals.ForEach(static portal => Pools.Despawn(portal));
        portals.Clear();
    }

    IEnumerator OpenPortals()
    {
        yield return Wait.Seconds(EntrySeconds + SpawnInterval);
        foreach (Vector2 position in PortalPositions.OrderBy(static _ => GameRandom.Fraction).Take(2))
        {
            GameObject portal = Pools.Spawn("Battle/BulletPortal", Transform.Position);
            portal.Transform.TweenPosition(position, 0.6f).Ease(Ease.OutBack);
            portal.Get<PatternGun>()!.StartShooting();
            portals.Add(portal);
        }
    }

    IEnumerator ReleaseSmallEyes()
    {
        yield return Wait.Seconds(ReleaseDelay);
        for (int i = 0; i < SmallEyeCount; i++)
        {
            yield return Wait.Seconds(SpawnInterval);
            Enemy eye = Pools.Spawn<Enemy>("Enemies/EyeSpark", Transform.Position, parent: Transform.Parent);
            WaveTracker.Enter(eye);
        }
    }
}
