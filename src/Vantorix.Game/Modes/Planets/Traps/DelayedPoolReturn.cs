using System.Collections;

namespace Vantorix.Game;

/// <summary>Returns its object to the pool after a delay.</summary>
public sealed class DelayedPoolReturn : Component
{
    public float DelaySeconds = 2;

    protected override void OnEnable() => StartRoutine(ReturnAfterDelay());

    IEnumerator ReturnAfterDelay()
    {
        yield return Wait.Seconds(DelaySeconds);
        PatternPool.Release(GameObject);
    }
}
