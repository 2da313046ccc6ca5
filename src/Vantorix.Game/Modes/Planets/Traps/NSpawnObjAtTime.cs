using System.Collections;

namespace Vantorix.Game;

/// <summary>Spawns an object at regular intervals, unless too many of them exist.</summary>
public sealed class NSpawnObjAtTime : Component
{
    public float timeSpawn = 5;
    public string objTemplate = "";
    public Transform objParent = null!;

    /// <summary>Maximum number of objects at a time.</summary>
    public int maxObj = 3;

    protected override void Start() => StartRoutine(Run());

    IEnumerator Run()
    {
        while (true)
        {
            yield return Wait.Seconds(timeSpawn);
            if (!NTrapController.IsPaused && objParent.ChildCount < maxObj)
                Pools.Spawn(objTemplate, Transform.Position, parent: objParent);
        }
    }
}
