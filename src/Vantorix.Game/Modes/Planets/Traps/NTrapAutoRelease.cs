using System.Collections;

namespace Vantorix.Game;

/// <summary>Returns its object to the pool after a delay.</summary>
public sealed class NTrapAutoRelease : Component
{
    public float timeRelease = 2;

    protected override void OnEnable() => StartRoutine(Run());

    IEnumerator Run()
    {
        yield return Wait.Seconds(timeRelease);
        SkarvelObjectPool.ReleasePooledObject(GameObject);
    }
}
