using System.Collections;

namespace Vantorix.Game;

/// <summary>
/// Opens two portals that fire for it, and sends small eyes after the ship. The portals close when it is gone.
/// </summary>
public sealed class PortalEye : Component
{
    const int PortalCount = 2;

    // Seconds after which the portals and the small eyes begin to appear.
    const float PortalDelay = 4.5f;
    const float SmallEyeDelay = 15;
    const float SecondsBetweenSmallEyes = 1.5f;

    public int SmallEyeCount = 3;

    /// <summary>Positions for the portals, two of which are drawn at random.</summary>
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
        yield return Wait.Seconds(PortalDelay);
        foreach (Vector2 position in PortalPositions.OrderBy(static _ => GameRandom.Fraction).Take(PortalCount))
        {
            GameObject portal = Pools.Spawn("Battle/BulletPortal", Transform.Position);
            portal.Transform.TweenPosition(position, 0.6f).Ease(Ease.OutBack);
            portal.Get<PatternGun>()!.StartShooting();
            portals.Add(portal);
        }
    }

    IEnumerator ReleaseSmallEyes()
    {
        yield return Wait.Seconds(SmallEyeDelay);
        for (int i = 0; i < SmallEyeCount; i++)
        {
            yield return Wait.Seconds(SecondsBetweenSmallEyes);
            Enemy eye = Pools.Spawn<Enemy>("Enemies/EyeSpark", Transform.Position, parent: Transform.Parent);
            WaveTracker.Enter(eye);
        }
    }
}
