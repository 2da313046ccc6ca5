using System.Collections;

namespace Vantorix.Game;

/// <summary>A black hole that disappears after three seconds. Its pull comes from <see cref="MGPullPlayer"/>.</summary>
public class BlackHole : Component
{
    const float waitHide = 3;

    public Transform? trap;

    protected override void OnEnable()
    {
        if (trap != null)
            trap.LocalScale = new Vector2(Transform.Position.X > 0 ? -1 : 1, 1);
        StartRoutine(WaitHide());
    }

    IEnumerator WaitHide()
    {
        yield return Wait.Seconds(waitHide);
        PoolUtils.Despawn(Transform);
    }
}
