using System.Collections;

namespace Vantorix.Game;

/// <summary>Spawns an object at regular intervals, unless too many of them exist.</summary>
public sealed class PeriodicSpawner : Component
{
    public float SpawnInterval = 5;
    public string SpawnedTemplate = "";
    public Transform SpawnParent = null!;

    /// <summary>Maximum number of objects at a time.</summary>
    public int MaxObjects = 3;

    protected override void Start() => StartRoutine(SpawnPeriodically());

    IEnumerator SpawnPeriodically()
    {
        while (true)
        {
            yield return Wait.Seconds(SpawnInterval);
            if (!PlanetGroundTraps.IsPaused && SpawnParent.ChildCount < MaxObjects)
                Pools.Spawn(SpawnedTemplate, Transform.Position, parent: SpawnParent);
        }
    }
}
