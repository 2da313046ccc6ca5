using System.Collections;

namespace Vantorix.Game;

/// <summary>Makes one thing after another, as long as there are not too many of them.</summary>
public sealed class NSpawnObjAtTime : Component
{
    public float timeSpawn = 5;
    public string objTemplate = "";
    public Transform objParent = null!;

    /// <summary>That many live at once.</summary>
    public int maxObj = 3;

    protected override void Start() => StartRoutine(Run());

    IEnumerator Run()
    {
        while (true)
        {
            yield return Wait.Seconds(timeSpawn);
            if (!NTrapController.IsQuiet && objParent.ChildCount < maxObj)
                Pools.Spawn(objTemplate, Transform.Position, parent: objParent);
        }
    }
}
